using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// An enemy that can be pushed and pulled about. What a kind does besides flying (shooting, healing, leaving a trail) are
/// <see cref="MonsterBehaviour"/>s on its template; a <see cref="VantorEventScheduler"/> there runs through its life.
/// </summary>
public class IMonsterController : IEnemyController
{
    private const float TimeToSlot = 0.05f;

    /// <summary>Its place in the catalogue of enemies.</summary>
    public TypeEnemy kind;

    /// <summary>The next one of a chain.</summary>
    public IMonsterController? nextMonster;

    [NotCopied] private List<MonsterBehaviour> behaviours;
    private VantorEventScheduler? plan;

    private Vector2 pushedFrom;
    private Vector2 pushedTo;
    private float pushTime;
    private float pushPassed;
    private float timeParalyzed;

    /// <summary>Of a bullet, mostly: the gun's next one can be the same object in the same frame, at another place.</summary>
    private Held<GravityInfo> hole;

    private Vector2 lastPlaceOfHole;
    private Vector2 slotInHole;
    private float timeToGetOut;

    public override TypeEnemy typeEnemy => kind;

    public bool isKnockBack => pushTime > 0;

    public bool isGravitated { get; private set; }

    public bool isParalyzed => timeParalyzed > 0;

    /// <summary>It is out of control: pushed, pulled or stunned for an instant.</summary>
    public bool IsHeld => isKnockBack || isGravitated || isParalyzed;

    /// <summary>It has something better to do than to fly on.</summary>
    public bool isPaused { get; private set; }

    /// <summary>Shot down, it still has something to do before it dies. Nobody moves, holds, hurts or sends it away any more.</summary>
    public bool IsFalling { get; private set; }

    /// <summary>Its guns wait, and then go on where they were.</summary>
    public bool HoldsFire => behaviours.Exists(static behaviour => behaviour.HoldsFire);

    /// <summary>Nobody but its own way has it.</summary>
    protected bool IsOnWay { get; private set; } = true;

    /// <summary>Before the installation. Those that don't fly along ways ignore it.</summary>
    public virtual void SetRoute(MonsterRoute route)
    {
    }

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        if (plan.Alive())
            plan.speed = attackSpeedMulplierThisLevel;
        foreach (var behaviour in behaviours)
            behaviour.Install();
    }

    public override void Run()
    {
        base.Run();
        foreach (var behaviour in behaviours)
            behaviour.Run();
        if (plan.Alive())
            plan.Run();
    }

    public override void Retreat()
    {
        if (!CanRetreat())
            return;
        base.Retreat();
        foreach (var behaviour in behaviours)
            behaviour.Stop();
        ResumeMoving();
    }

    protected bool CanRetreat()
    {
        if (state == State.die || IsFalling)
            return false;
        foreach (var behaviour in behaviours)
        {
            if (behaviour.HoldsRetreat())
                return false;
        }
        return true;
    }

    /// <summary>Nothing hurts it before it is in sight.</summary>
    public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (state == State.intro || IsFalling)
            return;
        foreach (var behaviour in behaviours)
            behaviour.OnHit(bulletInfo, posOfHit);
        base.SetUpHit(bulletInfo, posOfHit);
    }

    /// <summary>
    /// A behaviour may have something to do first; it then calls <see cref="DieNow"/>. Whoever still waits for his turn is not
    /// there to die: his start would break off the show, and nothing would ever end it.
    /// </summary>
    public override void SetUpDie()
    {
        if (!IsFighting || IsFalling || !Object.IsThere())
            return;
        foreach (var behaviour in behaviours)
        {
            if (!IsInsideView || !behaviour.HoldsDeath())
                continue;
            IsFalling = true;
            canBeDamaged = false;
            LetGo();
            ClearAllStatusEffect();
            behaviour.Fall();
            return;
        }
        base.SetUpDie();
    }

    public virtual void DieNow() => base.SetUpDie();

    public override void DestroyEnemy()
    {
        if (state == State.die && isInstalled && Object.IsThere())
        {
            foreach (var behaviour in behaviours)
                behaviour.OnDied();
            foreach (var behaviour in behaviours)
            {
                if (!behaviour.HoldsRemoval())
                    continue;
                HideFromBattle();
                Object.Active = false;
                return;
            }
        }
        base.DestroyEnemy();
    }

    /// <summary>The end of a life that waited out of sight.</summary>
    public void Leave()
    {
        if (Object.Alive() && !Object.Active && state == State.die)
        {
            Object.Active = true;
            base.DestroyEnemy();
        }
    }

    public override void ResetData()
    {
        base.ResetData();
        nextMonster = null;
        pushTime = timeParalyzed = 0;
        isGravitated = isPaused = IsFalling = false;
        IsOnWay = true;
        if (plan.Alive())
            plan.Reset();
        foreach (var behaviour in behaviours)
            behaviour.Reset();
    }

    public override void SetUpSlow(float time, float percentSpeedSlow)
    {
        if (!IsFalling)
            base.SetUpSlow(time, percentSpeedSlow);
    }

    public override void SetUpFreeze(float time, bool hasStunnedEffect)
    {
        if (!IsFalling)
            base.SetUpFreeze(time, hasStunnedEffect);
    }

    public override void SetUpPoison(Component toxicSmoke, IBulletInfo bulletInfo, float timePoison, float damagePoison)
    {
        if (!Absorbs(bulletInfo) && !IsFalling)
            base.SetUpPoison(toxicSmoke, bulletInfo, timePoison, damagePoison);
    }

    public override void SetUpKnockBack(float time, Vector2 knockBackRange)
    {
        if (!CanBeHeld() || time <= 0)
            return;
        pushedFrom = Object.Position;
        pushedTo = pushedFrom + knockBackRange;
        // Who leaves may be out of the view already: nobody pushes him back in.
        if (state != State.retreat)
            pushedTo = Constant.ClaimPositionInsideSceneGamePlay(pushedTo);
        (pushTime, pushPassed) = (time, 0);
        HandOver();
    }

    public override void SetUpParalyzed(float time)
    {
        if (!CanBeHeld() || isKnockBack)
            return;
        timeParalyzed = time;
        HandOver();
    }

    public override void SetUpGravitated(GravityInfo gravityInfo)
    {
        if (isBoss || !CanBeHeld())
            return;
        pushTime = timeParalyzed = 0;
        (hole, isGravitated) = (new(gravityInfo), true);
        slotInHole = gravityInfo.GetRandomFrontPosition(gravityInfo.magnetRadius, 90);
        lastPlaceOfHole = gravityInfo.Object.Position;
        timeToGetOut = gravityInfo.letEnemyOut ? gravityInfo.rangeTimeGetOut.Random() : float.PositiveInfinity;
        HandOver();
    }

    public override void FinishGravitated()
    {
        isGravitated = false;
        HandOver();
    }

    /// <summary>Whatever pushes, pulls or stuns it ends at once.</summary>
    public void LetGo()
    {
        pushTime = timeParalyzed = 0;
        FinishGravitated();
    }

    /// <summary>It leaves alive.</summary>
    public virtual void Escape()
    {
        if (!IsFighting || IsFalling)
            return;
        Battle?.collectionInfo.CountLeaveEnemyAlive();
        DestroyEnemy();
    }

    /// <summary>A behaviour takes it from its way.</summary>
    public void PauseMoving()
    {
        isPaused = true;
        HandOver();
    }

    /// <summary>The behaviour has done with it.</summary>
    public void ResumeMoving()
    {
        isPaused = false;
        HandOver();
    }

    /// <summary>Somebody else has it from now on.</summary>
    protected virtual void LeaveWay()
    {
    }

    /// <summary>Nobody else has it any more: it goes on, wherever it is now.</summary>
    protected virtual void ReturnToWay()
    {
    }

    protected override void SetDamaged(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (Absorbs(bulletInfo))
            return;
        float before = hp;
        base.SetDamaged(bulletInfo, posOfHit);
        if (hp >= before)
            return;
        foreach (var behaviour in behaviours)
            behaviour.OnDamaged();
    }

    // What happens on its way, told to its behaviours.

    protected void LegBegins(int leg)
    {
        foreach (var behaviour in behaviours)
            behaviour.LegBegins(leg);
    }

    protected void LegEnded(int leg, float delay)
    {
        foreach (var behaviour in behaviours)
            behaviour.LegEnded(leg, delay);
    }

    protected void Arrived()
    {
        foreach (var behaviour in behaviours)
            behaviour.Arrived();
    }

    protected override void SetUpKnockBack(float time, float knockBackDistance, IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        var away = Object.Position - posOfHit;
        var direction = bulletInfo.style switch
        {
            IBulletInfo.BulletStyle.explosion => away == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(away),
            IBulletInfo.BulletStyle.Shotgun => Vector2.UnitY,
            _ => bulletInfo.myCompass?.Up ?? bulletInfo.heading,
        };
        SetUpKnockBack(time, direction * knockBackDistance);
    }

    protected override void PaceChanged()
    {
        base.PaceChanged();
        if (plan.Alive())
        {
            plan.SetSpeedScale(pace);
            if (isFreeze)
                plan.Pause();
            else
                plan.Resume();
        }
        foreach (var behaviour in behaviours)
            behaviour.PaceChanged();
    }

    protected override void BeganToDie()
    {
        foreach (var behaviour in behaviours)
            behaviour.Stop();
        if (plan.Alive())
            plan.Reset();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.GetAllInChildren(behaviours = [], includeInactive: true);
        foreach (var behaviour in behaviours)
            behaviour.monster = this;
        plan = Get<VantorEventScheduler>();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting)
            return;
        if (state == State.intro && IsInsideView)
            state = State.attack;
        if (isKnockBack)
            MovePushed();
        else if (isGravitated)
            MovePulled();
        else if (isParalyzed && (timeParalyzed -= Time.Delta) <= 0)
            HandOver();
    }

    /// <summary>
    /// Who moves it: first its death, then whatever pushes, pulls or stuns it, then what it does by itself, and its way only when
    /// all these have let go. So each of them finds it again as it left it.
    /// </summary>
    private void HandOver()
    {
        bool isFree = !IsFalling && !IsHeld && !isPaused;
        if (isFree == IsOnWay || !IsFighting)
            return;
        IsOnWay = isFree;
        if (isFree)
            ReturnToWay();
        else
            LeaveWay();
    }

    private bool CanBeHeld()
    {
        if (!IsFighting || IsFalling || isGravitated || cannotBePushed)
            return false;
        foreach (var behaviour in behaviours)
        {
            if (behaviour.StandsFirm)
                return false;
        }
        return true;
    }

    private bool Absorbs(IBulletInfo shot)
    {
        foreach (var behaviour in behaviours)
        {
            if (behaviour.Absorbs(shot))
                return true;
        }
        return false;
    }

    /// <summary>Fast at first. Near the upper edge it gets away.</summary>
    private void MovePushed()
    {
        pushPassed += Time.Delta;
        float left = MathF.Max(0, 1 - pushPassed / pushTime);
        Object.Position = Vector2.Lerp(pushedTo, pushedFrom, left * left * left * left);
        if (left > 0 && Object.Position.Y < Constant.CameraTopRight().Y - 1)
            return;
        pushTime = 0;
        HandOver();
    }

    private void MovePulled()
    {
        timeToGetOut -= Time.Delta;
        if (timeToGetOut <= 0 || hole.Current is not { canMagnet: true, Object.ActiveInScene: true } well)
        {
            FinishGravitated();
            return;
        }
        var place = well.Object.Position;
        if (well.hasDraggedOn)
            Object.Position += place - lastPlaceOfHole;
        lastPlaceOfHole = place;
        Object.Position = Vector2.Lerp(Object.Position, place + slotInHole, 1 - MathF.Exp(-Time.Delta / TimeToSlot));
    }
}
