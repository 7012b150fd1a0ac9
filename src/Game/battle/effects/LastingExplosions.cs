using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A blast that stays and knows which enemies are inside. Its area is a collider without a tag, so that enemies do not take
/// the touch for a hit: what happens to them is up to the kinds. The clip "Close" and dry emitters end it.
/// </summary>
public abstract class LastingExplosionController : ExplosionController
{
    private const string Close = "Close";

    /// <summary>Seconds that it works; negative until somebody ends it.</summary>
    public float timeDuration = 3;

    /// <summary>Seconds for its looks to go.</summary>
    public float timeToFade = 0.3f;

    public Animator? myAnimator;
    public List<ParticleEmitter> myParticleSystem = [];

    /// <summary>Raised once when it stops working.</summary>
    public Action? onFinished;

    private readonly EnemiesInside inside = new();
    private float timeLeft;

    protected bool IsWorking { get; private set; }

    public override void SetUpExplode()
    {
        if (IsWorking)
            return;
        IsWorking = true;
        timeLeft = timeDuration;
        Begin();
    }

    /// <summary>This one works some seconds more. Returns how many are left.</summary>
    public float Prolong(float seconds) => timeLeft += seconds;

    /// <summary>Before its time.</summary>
    public void ForcedFinish()
    {
        if (IsWorking)
            Finish();
    }

    protected virtual void Enter(IEnemyController enemy)
    {
    }

    protected virtual void Leave(IEnemyController enemy)
    {
    }

    protected virtual void Work()
    {
    }

    /// <summary>False when nobody was there.</summary>
    protected bool HitInside(int most)
    {
        var struck = inside.Fighting();
        for (int i = 0; i < struck.Count && i < most; i++)
        {
            struck[i].SetUpHit(bulletInfo, Object.Position);
            // Each hit has a critical roll of its own.
            bulletInfo.hasSetCritical = false;
        }
        return struck.Count > 0;
    }

    protected override void OnContactEnter(Collider other)
    {
        if (IsWorking && other.Object.Tag == Constant.tagEnemy && other.Owner<IEnemyController>() is { } enemy && inside.Add(enemy))
            Enter(enemy);
    }

    protected override void OnContactExit(Collider other)
    {
        if (other.Owner<IEnemyController>() is not { } enemy || !inside.Remove(enemy))
            return;
        bulletInfo.Leave(enemy);
        Leave(enemy);
    }

    protected override void OnFrame()
    {
        timeLeft -= Time.Delta;
        if (!IsWorking)
        {
            if (timeLeft <= 0)
                SelfDestruction();
            return;
        }
        Work();
        if (IsWorking && timeLeft <= 0 && timeDuration >= 0)
            Finish();
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        IsWorking = false;
        onFinished = null;
        inside.Clear();
        Tween.KillAll(Object);
    }

    protected virtual void Finish()
    {
        IsWorking = false;
        timeLeft = timeToFade;
        while (inside.Last is { } last)
        {
            if (inside.Remove(last))
                Leave(last);
        }
        foreach (var emitter in myParticleSystem)
            emitter.FadeOut(timeToFade);
        if (myAnimator != null && myAnimator.HasState(Close))
            myAnimator.Play(Close);
        var finished = onFinished;
        onFinished = null;
        finished?.Invoke();
    }
}

/// <summary>Hurts everybody inside ten times a second. It can travel, or hunt an enemy.</summary>
public class ExplosionType02Controller : LastingExplosionController
{
    private const float SmoothTime = 0.1f;

    public float deltaTimeDamaged = 0.1f;

    private Held<IEnemyController> followed;
    private float timeToHit;

    /// <summary>One without a time of its own ends where it arrives.</summary>
    public override void SetUpMove(Vector2 destination, float speed)
    {
        var way = Tween.Move(Object, destination, Vector2.Distance(Object.Position, destination) / MathF.Max(speed, 0.01f)).LinkTo(this);
        if (timeDuration < 0)
            way.OnComplete(ForcedFinish);
    }

    public override void SetUpFollow(IEnemyController target) => followed = new(target);

    protected override void Work()
    {
        if (followed.Current is { Object.ActiveInScene: true, IsInsideView: true } target)
            Object.Position = Vector2.Lerp(Object.Position, target.bodyCentre, 1 - MathF.Exp(-Time.Delta / SmoothTime));
        if ((timeToHit -= Time.Delta) > 0)
            return;
        timeToHit += deltaTimeDamaged;
        HitInside(int.MaxValue);
    }

    protected override void OnSpawned() => (timeToHit, followed) = (0, default);
}

/// <summary>Opens in the ground and burns one of those who stand in it at a time.</summary>
public class FireHoleController : LastingExplosionController
{
    public float deltaTimeDamaged = 0.5f;

    private float timeToHit;

    protected override void Work()
    {
        timeToHit -= Time.Delta;
        if (timeToHit > 0)
            return;
        bulletInfo.countEnemyHit = 0;
        // Whoever comes into an empty hole burns at once.
        if (HitInside(1))
            timeToHit = deltaTimeDamaged;
    }

    protected override void OnSpawned() => timeToHit = deltaTimeDamaged;
}

/// <summary>Poisons whoever comes in, as long as he stays and for a while after. It does no other harm.</summary>
public class PoisonGasController : LastingExplosionController
{
    protected override void Enter(IEnemyController enemy)
    {
        if (!enemy.canBeDamaged)
            return;
        if (enemy.currentPoisonResistance >= 100)
            enemy.CreateEffectAntiPoison();
        else
            enemy.SetUpPoison(this, bulletInfo, bulletInfo.valueDetail.timePoison, enemy.GetActuallyDamagedByPoison(bulletInfo.valueDetail.damagePoison));
    }

    protected override void Leave(IEnemyController enemy) => enemy.SetUpOutOfPoisonGas(this);
}

/// <summary>Draws monsters in, holds them, and bursts among them.</summary>
public class DarkHoleController : LastingExplosionController
{
    private const float PauseBeforeBurst = 0.1f;

    public GravityInfo gravityInfo;

    /// <summary>The part with the collider that hits; off until the hole bursts.</summary>
    public SceneObject burst;

    public override void SetUpExplode()
    {
        base.SetUpExplode();
        gravityInfo.canMagnet = true;
        burst.Active = false;
    }

    protected override void Enter(IEnemyController enemy) => enemy.SetUpGravitated(gravityInfo);

    protected override void Finish()
    {
        base.Finish();
        Tween.Call(PauseBeforeBurst, Burst).LinkTo(this);
    }

    private void Burst()
    {
        gravityInfo.canMagnet = false;
        burst.Active = true;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.explosionBomb);
    }
}

/// <summary>
/// A mark on a poisoned enemy, beside the <see cref="EffectController"/> of its effect: if he dies in time, poison bursts
/// out of him. Hit again, he keeps it longer.
/// </summary>
public class PoisonFlagController : Component
{
    public Template prefabPoisonExplosion;
    public float timePoisonFlag = 3;

    private readonly IBulletInfo shot = new();
    private Held<IEnemyController> marked;
    private float timeLeft;

    public void Install(float timePoisonFlag, IEnemyController enemy, IBulletInfo bulletInfo)
    {
        this.timePoisonFlag = timePoisonFlag;
        marked = new(enemy);
        shot.Init(bulletInfo);
        ResetTimer();
        Get<EffectController>()!.SetFollow(enemy.Object, enemy.bodyCharInfo.centerPos);
    }

    public void ResetTimer() => timeLeft = timePoisonFlag;

    protected override void OnFrame()
    {
        timeLeft -= Time.Delta;
        var enemy = marked.Current;
        bool hasDied = enemy is { state: IEnemyController.State.die };
        if (hasDied && timeLeft >= 0)
            GamePlayManager.instance?.explosionManager?.CreateExplosion(prefabPoisonExplosion, Object.Position, shot);
        if (hasDied || timeLeft < 0 || enemy is not { Object.ActiveInScene: true })
            Get<EffectController>()!.SelfDestruction();
    }

    protected override void OnDespawned()
    {
        marked = default;
        shot.ResetData();
    }
}
