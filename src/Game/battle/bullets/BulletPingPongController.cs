using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Hops from enemy to enemy. Its shot has to penetrate.</summary>
public class BulletPingPongController : BulletController
{
    /// <summary>Seconds in which it leaves the body that it has hit.</summary>
    private const float TimeToLeave = 0.1f;

    /// <summary>How far it looks for the next one, and how often it hops.</summary>
    public float radiusFindNextTarget = 3;

    public int maxCountPingPong = 3;

    /// <summary>Seconds after a hop in which it passes through everybody.</summary>
    public float delayHitTime;

    /// <summary>What it leaves on those whom it hits.</summary>
    public Template? prefabPoisonBubble;

    public float timePoisonFlag = 3;

    /// <summary>Share of the damage that is left with each hop.</summary>
    public float PingPongDmgMultiplier = 1;

    private readonly List<SceneObject> listTraveled = [];
    private readonly List<SceneObject> except = [];
    private SceneObject? lastEnemy;
    private int countPingPong;
    private double leaves;
    [NotCopied] private Action<SceneObject> hop;

    protected override void Prepare(IGunController gun)
    {
        if (gun is GunPingPongController { maxCountPingPong: >= 0 } settings)
            (maxCountPingPong, radiusFindNextTarget) = (settings.maxCountPingPong, settings.radiusFindNextTarget);
        (countPingPong, lastEnemy) = (0, null);
        listTraveled.Clear();
        bulletInfo.canPenetrated = true;
        bulletInfo.callbackHitOfBullet = hop ??= SetUpPingPong;
    }

    public override bool CanHit(IEnemyController enemy) => (enemy.Object != lastEnemy || Time.Now > leaves) && base.CanHit(enemy);

    /// <summary>In the middle of the enemy's own hit. One that is still held by its gun stays there.</summary>
    private void SetUpPingPong(SceneObject target)
    {
        var enemy = target.Get<IEnemyController>();
        if (prefabPoisonBubble != null && enemy is { currentPoisonResistance: < 100 })
            LeaveBubble(enemy);
        if (state != State.move)
            return;
        if (target == lastEnemy)
        {
            SelfDestruction();
            return;
        }
        if (countPingPong >= maxCountPingPong || NextAfter(target) is not { } next)
        {
            // Too late for the enemy to ask for it.
            AddEffectHit(null, Object.Position, enemy);
            SelfDestruction();
            return;
        }
        bulletInfo.valueDetail.damageBasic *= PingPongDmgMultiplier;
        (lastEnemy, leaves) = (target, Time.Now + delayHitTime + TimeToLeave);
        countPingPong++;
        state = State.none;
        Tween.KillAll(Object);
        Object.Rotation = Angles.Of(next.PlaceToHit() - Object.Position) - 90;
        PassThrough();
        SetUpFollow(null);
    }

    /// <summary>Switched on again it also meets those over whom it already lies.</summary>
    private void PassThrough()
    {
        if (bulletInfo.mainCollider is not { } collider)
            return;
        collider.Enabled = false;
        if (delayHitTime > 0)
            EnableLater(collider);
        else
            collider.Enabled = true;
    }

    private void EnableLater(Collider collider) => Tween.Call(delayHitTime, () => collider.Enabled = true).LinkTo(this);

    /// <summary>The nearest one that it has not been to; when it knows them all, it begins anew.</summary>
    private SceneObject? NextAfter(SceneObject target)
    {
        except.Clear();
        except.Add(target);
        var next = FindTargetController.FindEnemyInArea(Object.Position, radiusFindNextTarget, except);
        if (next != null && listTraveled.Contains(next))
        {
            except.Add(next);
            next = FindTargetController.FindEnemyInArea(Object.Position, radiusFindNextTarget, except);
            listTraveled.Clear();
        }
        else if (next != null)
            listTraveled.Add(next);
        return next;
    }

    private void LeaveBubble(IEnemyController enemy)
    {
        if (enemy.Object.Get<BubbleMark>() is { } mark && mark.Flag.Current is { } flag)
        {
            flag.ResetTimer();
            return;
        }
        if (GamePlayManager.instance?.effectManager?.CreateEffect(prefabPoisonBubble, enemy.bodyCentre)?.Get<PoisonFlagController>() is not { } made)
            return;
        made.Install(timePoisonFlag, enemy, bulletInfo);
        enemy.Object.GetOrAdd<BubbleMark>().Flag = new(made);
    }

    /// <summary>An enemy carries one bubble at a time.</summary>
    private sealed class BubbleMark : Component
    {
        public Held<PoisonFlagController> Flag;
    }
}
