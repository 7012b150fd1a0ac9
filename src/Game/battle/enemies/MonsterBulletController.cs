using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A shot of the enemies that can be shot down: it flies like any bullet and carries a small monster.</summary>
public class BulletContainMonsterController : BulletController
{
    public Template monsterPrefab;

    /// <summary>At its destination it bursts as if it had been shot down.</summary>
    public bool burstsAtDestination;

    /// <summary>At its destination it stands still until its monster has had its time.</summary>
    public bool staysAtDestination;

    /// <summary>A straight flight becomes a throw, which lasts as long as the straight way would.</summary>
    public bool isAffectedByGravity;

    /// <summary>Units a second squared, upwards, at the speed that the gun's template names.</summary>
    public float gravity = -10;

    private Held<MonsterBulletController> monster;
    private float fullSpeed;
    private float pull;
    private float timeOfThrow;
    private Vector2 veclocity;

    /// <summary>Seconds to its destination.</summary>
    public float timeToMove { get; private set; }

    protected override void Prepare(IGunController gun)
    {
        fullSpeed = speed;
        timeToMove = speed > 0 ? Vector2.Distance(Object.Position, destination) / speed : 0;
        // A faster throw keeps its arc.
        float factor = gun is GunController { speedOfBullet: > 0 and var plain } ? speed / plain : 1;
        pull = gravity * factor * factor;
        timeOfThrow = 0;
        var waves = GamePlayManager.instance?.waveManager;
        var made = Pools.Of(Constant.poolNameMonster).Spawn<MonsterBulletController>(monsterPrefab, Object.Position, 0, Object);
        monster = new(made);
        made.carrier = this;
        made.Install(waves?.waveHpLevel ?? 1, waves?.waveAttackLevel ?? 1, 1000 - 10 * indexOfBullet);
        made.Run();
    }

    /// <summary>Slow and freeze of the monster hold the shot.</summary>
    public void SetSpeedMultiplier(float value) => ChangeSpeed(fullSpeed, value);

    /// <summary>Its monster was pushed: from there it flies on, to the same destination unless it follows somebody.</summary>
    public void GoOnFrom(Vector2 place)
    {
        bool isThrown = timeOfThrow > 0;
        Object.Position = place;
        if (state == State.none || styleMove == StyleMove.follow || isThrown)
            return;
        Tween.KillAll(Object);
        state = State.none;
        speed = fullSpeed;
        SetUpMove();
    }

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!isAffectedByGravity)
        {
            base.SetUpMove(ease);
            return;
        }
        if (!BeginMove())
            return;
        timeOfThrow = timeToMove;
        veclocity = destination == Object.Position ? default : Vector2.Normalize(destination - Object.Position) * speed;
    }

    protected override void Fly(float delta)
    {
        if (timeOfThrow <= 0)
        {
            base.Fly(delta);
            return;
        }
        delta *= speed / fullSpeed;
        veclocity.Y += pull * delta;
        Object.Position += veclocity * delta;
        if ((timeOfThrow -= delta) <= 0)
            EndFlight();
    }

    protected override void EndFlight()
    {
        if (staysAtDestination)
            state = State.none;
        else if (burstsAtDestination && monster.Current is { } carried)
            carried.SetUpDie();
        else
            base.EndFlight();
    }

    public override void SelfDestruction()
    {
        var carried = monster.Current;
        monster = default;
        if (carried != null)
            carried.DestroyEnemy();
        base.SelfDestruction();
    }
}

/// <summary>What such a shot carries. It bursts when it is shot down and when it touches the ship.</summary>
public class MonsterBulletController : IMonsterController
{
    public BulletContainMonsterController? carrier { get; set; }

    public MonsterBulletController()
    {
        countsAs = Tally.Bullet;
        SkipCountEnemyKilled = true;
    }

    /// <summary>At the end of its way it bursts like one that was shot down, but nobody has killed it.</summary>
    public override void DieNow()
    {
        if (hp > 0)
            Burst();
        else
            base.DieNow();
    }

    protected override void CountTotalEnemiesKilled() => carrier?.Spend();

    public override void DestroyEnemy()
    {
        var shot = carrier;
        carrier = null;
        base.DestroyEnemy();
        shot?.SelfDestruction();
    }

    public override void ResetData()
    {
        base.ResetData();
        carrier = null;
    }

    protected override void LeaveWay() => TakePace();

    protected override void ReturnToWay()
    {
        if (carrier != null && Object.LocalPosition is var pushed && pushed != default)
        {
            carrier.GoOnFrom(Object.Position);
            Object.LocalPosition = default;
        }
        TakePace();
    }

    protected override void PaceChanged()
    {
        base.PaceChanged();
        TakePace();
    }

    protected override void BeganToDie()
    {
        base.BeganToDie();
        carrier?.SetSpeedMultiplier(0);
    }

    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Layer == World.Layers[BattleLayers.Player] && state == State.attack)
        {
            Burst();
        }
        else if (other.Owner<CauldronBurstController>() is { } alchemy)
        {
            carrier?.Spend(alchemy);
            DestroyEnemy();
        }
        else
        {
            base.OnContactEnter(other);
        }
    }

    private void Burst()
    {
        ShowDeath();
        DestroyEnemy();
    }

    private void TakePace() => carrier?.SetSpeedMultiplier(IsOnWay ? pace : 0);
}

/// <summary>
/// A bubble that stays where it was sent. On its way it is a glow that grows and touches nothing; there it opens with a flash, and
/// after its time it goes out.
/// </summary>
public class MonsterBubbleController : MonsterBulletController
{
    // Seconds of the flash: it grows, the bubble appears, and it is gone.
    private const float TimeToOpen = 0.1f;
    private const float TimeToFade = 0.2f;
    private const float LeastFlash = 0.5f;
    private const float MostFlash = 1.5f;

    /// <summary>Seconds from the muzzle to its end.</summary>
    public float exitsTime = 8;

    public Template effTimeOutPrefab;
    public SceneObject glow;
    public SceneObject bullet;
    public Sprite explosion;

    /// <summary>Seconds before its arrival at which it opens.</summary>
    public float timeMoveDiff = 0.3f;

    private float age;

    public override void Run()
    {
        base.Run();
        age = 0;
        Show();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting || IsFalling)
            return;
        age += Time.Delta * pace;
        Show();
        if (age < exitsTime)
            return;
        Battle?.effectManager?.CreateEffectPoolOfEnemy(effTimeOutPrefab, Object.Position);
        DestroyEnemy();
    }

    private void Show()
    {
        float whole = MathF.Max((carrier?.timeToMove ?? 0) - timeMoveDiff, 0.01f), opened = age - whole;
        glow.Active = opened < 0;
        glow.LocalScale = new(MathF.Min(age / whole, 1));
        bullet.Active = opened >= TimeToOpen;
        if (bullet.Active)
            TurnOnMainCollider();
        else
            TurnOffMainCollider();
        explosion.Object.Active = opened is >= 0 and < TimeToFade;
        explosion.Object.LocalScale = new(float.Lerp(LeastFlash, MostFlash, Math.Clamp(opened / TimeToOpen, 0, 1)));
        explosion.Color = Color.White with { A = Math.Clamp(1 - opened / TimeToFade, 0, 1) };
    }
}
