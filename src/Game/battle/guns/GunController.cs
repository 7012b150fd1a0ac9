using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Guns that send bullet objects in turns: a turn has waves, a wave has bullets. One routine serves them all; a pattern only
/// says where the bullets of a wave go.
/// </summary>
public abstract partial class GunController : IGunController
{
    private const float TimeToCharge = 0.5f;
    private const float TimeToGrowCharge = 0.15f;
    private const float FirstScaleOfCharge = 0.3f;

    /// <summary>Shown at the gun when a wave leaves it.</summary>
    public Template? effShot;

    public float speedOfBullet = 5;

    public float rangeShot = 12;

    /// <summary>Turns until the gun stops by itself; negative for ever.</summary>
    public int numberOfShot = -1;

    public int numWavePerShot = 1;
    public int numerOfBulletPerWave = 1;

    /// <summary>Share of the gun's damage that each bullet does.</summary>
    public float damageRatio = 1;

    /// <summary>Seconds.</summary>
    public float timeDelayForEachWave;

    /// <summary>Seconds from each start to the first bullet.</summary>
    public float waitFirstTurn;

    /// <summary>A bullet grows from one share of its size to the other; without a time it has its size at once.</summary>
    public Vector2 scaleRange = new(0, 1);

    /// <summary>Seconds at the table's attack speed.</summary>
    public float scaleTime;

    /// <summary>Name of the event that tells of each new bullet; empty tells nobody.</summary>
    public string announcement = "";

    /// <summary>It turns to its target before it shoots.</summary>
    public bool orientate;

    public FindTargetController? findTargetController;
    public SceneObject? targetLocked;
    public SceneObject? parentOfBullet;

    /// <summary>Turns since the last start; only counted when their number is limited.</summary>
    protected int countTimeShot;

    /// <summary>What the waves of this turn have taken of the time to the next one.</summary>
    private float timeSpent;

    /// <summary>What the present turn was late, as turns begin with a frame: the next one makes up for it, or a little more speed would be worth nothing.</summary>
    private float late;

    /// <summary>Seconds that the rows of the last turn took.</summary>
    private float rowsTook;

    private double startedAt;
    private double waitsSince;

    private RoutineSlot shotAction;
    [NotCopied] private ShotSteps steps;
    private SceneObject chargeBullet;
    private readonly List<IBulletController> listBulletSaved = [];
    [NotCopied] private Wait untilNextTurn;
    [NotCopied] private Wait untilNextWave;
    [NotCopied] private Wait untilNextBullet;

    /// <summary>Of those that it keeps a list of.</summary>
    public int BulletsInAir => listBulletSaved.Count;

    /// <summary>The bullet of the level in use.</summary>
    public Template bulletPrefab { get; set; }

    /// <summary>Of the wait for the next turn, from 0 to 1.</summary>
    public float ShareOfWait => currentState == State.shot ? Math.Clamp((float)(Time.Now - waitsSince) / MathF.Max(TimeToNextTurn, 0.01f), 0, 1) : 0;

    private float TimeToNextTurn => (StepOfLevel is { pause: > 0 } step ? step.pause - timeSpent : (timeDelayToShot - timeSpent) / attackSpeedMultiplier) - late;

    /// <summary>Seconds from one turn to the next.</summary>
    private float TurnWith(float delay) => rowsTook + MathF.Max(delay - rowsTook, 0) / attackSpeedMultiplier;

    public override float currentRangeShot { get => rangeShot; set => rangeShot = value; }

    public override float currentSpeedOfBullet { get => speedOfBullet * speedOfBulletMultiplierByLevel; set => speedOfBullet = value; }

    /// <summary>A turn is left out while this is false. Beams and blows need no bullet.</summary>
    protected virtual bool IsReadyToShoot => bulletPrefab != null;

    protected virtual float TimeBetweenWaves => timeDelayForEachWave;

    /// <summary>Seconds between two bullets of a wave; 0 sends them together.</summary>
    protected virtual float TimeBetweenBullets => 0;

    public void SetTarget(SceneObject? target) => targetLocked = target;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        bulletPrefab = bulletOfLevel ?? Row?.bulletPrefab!;
        currentSizeOfBulletIncrease = Row?.sizeOfBulletIncrease ?? 0;
    }

    public override void ResetData()
    {
        base.ResetData();
        if (shotState == ShotState.SUPER_LEVEL)
            EndSuperLevel();
        listBulletSaved.Clear();
        bulletScale = 1;
    }

    public override void SetUpShot() => SetUpShot(Ease.Linear);

    /// <summary>The bullets take the ease for their way.</summary>
    public void SetUpShot(Ease ease)
    {
        if (!isInstalled)
            return;
        SetCheckCallBackForGun();
        if (currentState == State.shot && shotAction.IsRunning)
            return;
        currentState = State.shot;
        canShot = true;
        if (numberOfShot >= 0)
            countTimeShot = 0;
        startedAt = Time.Now;
        BeginShooting();
        if (steps is not { IsFree: true })
            steps = new(this);
        steps.Begin(ease);
        shotAction.RestartSteps(this, steps);
    }

    public override void SetUpStopShot()
    {
        if (!isInstalled || currentState != State.shot)
            return;
        currentState = State.none;
        canShot = false;
        shotAction.Stop();
        StopCharge();
    }

    /// <summary>Less than a frame; enemies keep to whole ones.</summary>
    private float PartOfFrame(float time) => !isGunOfEnemy && time > 0 && time < Time.Delta ? time : 0;

    /// <summary>Turns the gun to its target, if it is one that aims. Without a target it keeps its direction.</summary>
    public void SetUpOrientate()
    {
        if (!orientate)
            return;
        if (findTargetController != null)
            targetLocked = Target();
        if (targetLocked.IsThere())
            Object.Rotation = Angles.Of(targetLocked.PlaceToHit() - Object.Position) - 90;
    }

    public override void AddBulletToSaveList(IBulletController bullet) => listBulletSaved.Add(bullet);

    public override void RemoveBulletFromSaveList(IBulletController bullet) => listBulletSaved.Remove(bullet);

    public override void RemoveAllBulletFromSaveList()
    {
        while (listBulletSaved.Count > 0)
        {
            var bullet = listBulletSaved[0];
            listBulletSaved.RemoveAt(0);
            bullet.bulletInfo.callbackRemoveFromSaveListBulletOfGun = null;
            bullet.SelfDestruction();
        }
    }

    /// <summary>The squad wipes away all that this gun has in the air.</summary>
    public void StartClearAllBullets(CauldronBurstController? alchemy = null)
    {
        for (int i = 0; i < listBulletSaved.Count; i++)
        {
            if (alchemy == null && i < GamePlayManager.MostSparks)
                GamePlayManager.instance?.ShowFizzle(listBulletSaved[i].Object.Position);
            listBulletSaved[i].Spend(alchemy);
        }
        RemoveAllBulletFromSaveList();
    }

    /// <summary>Bullets in flight turn to another target.</summary>
    public void ChangeCurrentTarget(SceneObject? target)
    {
        foreach (var bullet in listBulletSaved)
            (bullet as BulletController)?.SetupChangeTarget(target);
    }

    /// <summary>A growing ball at the muzzle, where the level's row has one.</summary>
    public override void SetUpCharge()
    {
        if (Row?.bulletChargePrefab is not { } template)
            return;
        if (!chargeBullet.Alive())
        {
            chargeBullet = template.Instantiate(Object);
            if (chargeBullet.Get<Sprite>() is { } ball)
                ball.Palette = currentElementOfBullet.Palette();
        }
        chargeBullet.Active = true;
        chargeBullet.LocalScale = new(FirstScaleOfCharge * bulletScale);
        Tween.Scale(chargeBullet, bulletScale, TimeToGrowCharge).Eased(Ease.InOutSine);
    }

    public override void StopCharge()
    {
        if (!chargeBullet.Alive())
            return;
        Tween.KillAll(chargeBullet);
        chargeBullet.Active = false;
    }

    protected override void OnCreated()
    {
        untilNextTurn = Wait.Elapsed(() => TimeToNextTurn);
        untilNextWave = Wait.Elapsed(() => TimeBetweenWaves);
        untilNextBullet = Wait.Elapsed(() => TimeBetweenBullets);
        ResetData();
    }

    protected SceneObject? Target() =>
        findTargetController == null ? targetLocked : findTargetController.HasLockedTarget ? findTargetController.targetLocked : findTargetController.FindTarget();

    // What makes a pattern.

    /// <summary>Before the first turn after a start.</summary>
    protected virtual void BeginShooting()
    {
    }

    protected virtual void BeginTurn() => SetUpOrientate();

    protected virtual void BeginWave(int wave)
    {
    }

    protected virtual int BulletsInWave(int wave) => numerOfBulletPerWave;

    /// <summary>False holds the fire: it asks again in the next frame.</summary>
    protected virtual bool IsReadyForBullet() => Time.Now >= startedAt + waitFirstTurn;

    /// <summary>False while it is still at its last shot: the pause begins after that.</summary>
    protected virtual bool IsTurnOver => true;

    protected abstract void ShootBullet(int wave, int index, Ease ease);

    protected virtual void EndTurn()
    {
    }

    /// <summary>Guns that fire others in turn count when all have fired.</summary>
    protected virtual bool CountsTurn => true;

    /// <summary>It has fired as often as it should.</summary>
    protected virtual void RunOut() => SetUpStopShot();

    /// <summary>From the pool, installed, not moving yet. The heading is in degrees, 0 is up.</summary>
    protected BulletController CreateBullet(int indexOfBullet, Vector2 position, float heading) => CreateBullet(indexOfBullet, position, heading, this);

    /// <summary>With the bullet and the values of another gun, which may be part of this one.</summary>
    protected BulletController CreateBullet(int indexOfBullet, Vector2 position, float heading, GunController source)
    {
        var bullet = PoolOfBullets.Spawn<BulletController>(source.bulletPrefab, position, heading, parentOfBullet);
        bullet.Object.LocalScale *= bulletScale * ScaleOfLevel;
        bullet.indexOfBullet = indexOfBullet;
        bullet.Install(source, position + Angles.Rotate(new(0, currentRangeShot), heading));
        bullet.bulletInfo.SetRatioDamage(damageRatio * SavedUp);
        bullet.explosionBonusCustomScale *= bulletScale * ScaleOfLevel;
        if (styleOfBullet is { } style)
            bullet.bulletInfo.style = style;
        bullet.isBulletOfEnemy = isGunOfEnemy;
        if (scaleTime > 0)
            Grow(bullet);
        if (announcement != "")
            EventSystemServiceStatic.DispatchAll(announcement, bullet);
        return bullet;
    }

    protected Pool PoolOfBullets => Pools.Of(isGunOfEnemy ? Constant.poolNameBulletsOfEnemy : Constant.poolNameBulletsOfPlayer);

    /// <summary>The bullet's box at the gun's scale.</summary>
    protected Vector2 SizeOfBullet() => (bulletPrefab?.Prototype.Get<BulletController>()?.currentBodySize ?? Vector2.Zero) * bulletScale;

    private void Grow(BulletController bullet)
    {
        var full = bullet.Object.LocalScale;
        bullet.Object.LocalScale = full * scaleRange.X;
        Tween.Scale(bullet.Object, full * scaleRange.Y, scaleTime * (GunValue?.atkSpeed ?? 1) / MathF.Max(currentAttackSpeed, 0.01f));
    }

    protected void ShowShot()
    {
        if (sfxShot != null && Time.Scale > 0)
            AudioManager.PlaySound(sfxShot);
        if (effShot != null)
            GamePlayManager.instance?.effectManager?.CreateEffect(effShot, Object.Position)?.Get<Effect>()?.SetPalette(currentElementOfBullet.Palette());
    }
}
