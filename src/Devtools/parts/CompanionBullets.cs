using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A shot of small helpers that can play any of their roles.</summary>
public sealed class MiniPet04BulletController : BulletController
{
    public enum Role
    {
        /// <summary>Straight to its destination.</summary>
        Lightning,

        /// <summary>Round its host, and with each hit a web opens.</summary>
        Sword,

        /// <summary>Upwards, from side to side.</summary>
        Weave,

        /// <summary>To a place, where it shows its hit.</summary>
        Strike,
    }

    private const float SizeOfWeave = 0.4f;

    public Role currentActiveGun;
    public SceneObject? host;

    /// <summary>What opens where a sword hits.</summary>
    public Template? explosionEffect;

    /// <summary>Units, and degrees a second.</summary>
    public float distanceOffset = 2;

    public float rotateSpeedGun4 = 200;

    /// <summary>Degrees from which a sword sets out.</summary>
    public float startAngle;

    /// <summary>Units from one side to the other, and how often a second it covers one.</summary>
    public float offsetMoveX = 4;

    public float rotateSpeed = 10;
    public Vector2 destinationHit;

    private float age;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (currentActiveGun == Role.Strike)
            SetDestination(destinationHit);
        if (currentActiveGun is Role.Lightning or Role.Strike)
        {
            base.SetUpMove(ease);
            return;
        }
        if (!BeginMove())
            return;
        age = 0;
        if (currentActiveGun == Role.Weave)
            Object.LocalScale = new(SizeOfWeave);
    }

    public override void AddEffectHit(SceneObject? target, Vector2 posOfHit, IEnemyController? enemy)
    {
        if (currentActiveGun == Role.Sword)
            GamePlayManager.instance?.explosionManager?.CreateExplosion(explosionEffect, posOfHit, bulletInfo);
        else
            base.AddEffectHit(target, posOfHit, enemy);
    }

    protected override void EndFlight()
    {
        if (currentActiveGun == Role.Strike)
            AddEffectHit(null, Object.Position, null);
        base.EndFlight();
    }

    protected override void Fly(float delta)
    {
        if (state != State.move || currentActiveGun is Role.Lightning or Role.Strike)
            return;
        age += delta;
        if (currentActiveGun == Role.Sword)
        {
            float at = startAngle + rotateSpeedGun4 * age;
            Object.Position = (host ?? Object.Parent!).Position + Angles.Direction(at) * distanceOffset;
            Object.Rotation = at - 90;
            return;
        }
        float way = age * rotateSpeed % (2 * offsetMoveX), aside = MathF.Min(way, 2 * offsetMoveX - way) - offsetMoveX / 2;
        Object.Position += new Vector2(aside, speed) * delta;
        Object.Rotation = -Angles.Of(new(speed, aside));
    }
}

/// <summary>An edge whose points take their places one after the other.</summary>
public sealed class EdgeColliderController : Component
{
    public EdgeCollider? edgeCollider;

    /// <summary>Seconds for the whole shape.</summary>
    public float showTime = 1;

    /// <summary>Whenever it appears.</summary>
    public bool startOnEnable;

    private Vector2[] points = [];
    private RoutineSlot growing;

    public void SetPointsCollider() => growing.Restart(this, SetPointsColliderRoutine());

    public void ResetPointsCollider()
    {
        if (edgeCollider != null)
            edgeCollider.Points = new Vector2[points.Length];
    }

    protected override void OnCreated()
    {
        points = edgeCollider?.Points ?? [];
        ResetPointsCollider();
    }

    protected override void OnEnabled()
    {
        if (startOnEnable)
            SetPointsCollider();
    }

    protected override void OnDisabled()
    {
        growing.Stop();
        ResetPointsCollider();
    }

    private IEnumerator SetPointsColliderRoutine()
    {
        for (int i = 0; i < points.Length && edgeCollider != null; i++)
        {
            edgeCollider.Points = [.. points.Select((_, j) => points[Math.Min(i, j)])];
            yield return Wait.Seconds(showTime / points.Length);
        }
    }
}

/// <summary>Draws an edge, as nobody sees a collider.</summary>
public sealed class EdgeView : Component
{
    private EdgeCollider edge;
    private Line line;

    protected override void OnAfterFrame()
    {
        line.Points.Clear();
        line.Points.AddRange(edge.Points);
    }
}

/// <summary>A second gun that does what a ship's gun does, or half as fast.</summary>
public sealed class SuperGunController : Component
{
    public enum State
    {
        None,
        Shot,
    }

    private const float Slow = 0.5f;

    public GunParticleController myGunController;
    public GunParticleController gunOfHost;

    private bool isInstalled;

    public State currentState { get; private set; }

    public bool isUsing => currentState == State.Shot;

    public void Install(GunParticleController gun, GunInfo? gunInfo)
    {
        if (isInstalled)
            return;
        gunOfHost = gun;
        myGunController.SetParameterBonusFromHost(gun.parameterBonusFromHost!);
        myGunController.Install(gun.whoShot, gun.currentLevelOfBullet, gunInfo);
        isInstalled = true;
        InstallAgain();
    }

    /// <summary>Whatever the host's gun has become meanwhile.</summary>
    public void InstallAgain()
    {
        if (!isInstalled)
            return;
        myGunController.basicDamage = gunOfHost.basicDamage;
        myGunController.SetGunLevel(Math.Max(gunOfHost.currentLevel, 0));
        RefreshCurrentBullet();
    }

    public void RefreshCurrentBullet()
    {
        if (!isInstalled)
            return;
        myGunController.currentElementOfBullet = gunOfHost.currentElementOfBullet;
        myGunController.SetInfoAgain();
    }

    public void SetUpShot()
    {
        if (!isInstalled || isUsing)
            return;
        currentState = State.Shot;
        RefreshCurrentBullet();
        if (myGunController.currentState == IGunController.State.none)
            myGunController.SetUpShot();
        else
            myGunController.ResumeShot();
    }

    /// <summary>It only pauses: the next start goes on from there.</summary>
    public void SetUpStopShot()
    {
        if (!isUsing)
            return;
        currentState = State.None;
        myGunController.PauseShot();
    }

    public void SetUpPauseShot()
    {
        if (isUsing)
            myGunController.PauseShot();
    }

    public void SetUpResumeShot()
    {
        if (isUsing)
            myGunController.ResumeShot();
    }

    /// <summary>Rate and bullets; these fly as far as before.</summary>
    public void SetUpShotSlowly() => SetPace(Slow);

    public void SetUpShotNormal() => SetPace(1);

    public void ResetData()
    {
        currentState = State.None;
        isInstalled = false;
    }

    private void SetPace(float ratio)
    {
        myGunController.SetAttackSpeedMultiplier(ratio);
        myGunController.SetSpeedOfBulletMultiplier(ratio);
        myGunController.ApplySpeedOfBulletMultiplier();
    }
}
