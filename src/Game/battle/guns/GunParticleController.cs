using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Guns whose shots are particles of a <see cref="BulletEmitter"/>. One routine with switches serves all of them: a level is
/// a row of barrels in the gun's data, and each barrel keeps its own time.
/// </summary>
public partial class GunParticleController : IGunController
{
    public DOStraightGun gunData;

    /// <summary>The style and the flags of its shots.</summary>
    public IBulletInfo myBulletInfo = new();

    /// <summary>Bullets side by side from each barrel; more than one while the ship has a dual gun.</summary>
    public int numGunActive = 1;

    private readonly List<float> due = [];
    private List<DOStraightGunElement> barrels = [];
    private float superLevelLeft;

    public override TypeGun typeGun => TypeGun.particle;

    /// <summary>The barrels in use; none before the first level.</summary>
    public IReadOnlyList<DOStraightGunElement> Barrels => barrels;

    public override float currentSpeedOfBullet => barrels.Count > 0 ? (barrels[0].bullet ?? gunData.bullet).speed * speedOfBulletMultiplierByLevel : 0;

    public override int TotalNormalLevel() => gunData?.listLevel.Count ?? 0;

    public override void Install(ICharacterController host, int levelOfBullet, GunInfo gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        sprIconItemGun ??= gunData?.bullet.picture;
        currentSizeOfBulletIncrease = Row?.sizeOfBulletIncrease ?? 0;
    }

    /// <summary>Its level and its bullets in flight stay.</summary>
    public override void ResetData()
    {
        base.ResetData();
        EndSuperLevel();
    }

    public override void IncreaseLevel()
    {
        if (TotalNormalLevel() == 0)
            return;
        currentLevel++;
        if (currentLevel < TotalNormalLevel())
        {
            EndSuperLevel();
            return;
        }
        currentLevel = TotalNormalLevel() - 1;
        if (!Object.ActiveInScene)
            return;
        shotState = ShotState.SUPER_LEVEL;
        superLevelLeft = gunData.timeSuper;
        UseBarrels(gunData.listGunSuperLevel);
    }

    /// <summary>Also restarts a gun that shoots: its first shots leave in the next frame.</summary>
    public override void SetUpShot()
    {
        if (!isInstalled)
            return;
        currentState = State.shot;
        canShot = true;
        SetCheckCallBackForGun();
        EndSuperLevel();
    }

    /// <summary>What flies flies on.</summary>
    public override void SetUpStopShot()
    {
        if (!isInstalled || currentState != State.shot)
            return;
        currentState = State.none;
        canShot = false;
    }

    public override void SetUpShotWithNumGun(int count, bool startNow) => numGunActive = Math.Max(1, count);

    public override void SetAttackSpeedMultiplier(float ratio)
    {
        if (ratio > 0)
            base.SetAttackSpeedMultiplier(ratio);
    }

    protected override void OnCreated()
    {
        PrepareShots();
        ResetData();
    }

    protected override void OnDisabled() => EndSuperLevel();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (emitter.Alive())
            emitter.Object.Destroy();
    }

    protected override void OnFrame()
    {
        float delta = Time.Delta;
        if (delta <= 0)
            return;
        SteerBullets(delta);
        if (shotState == ShotState.SUPER_LEVEL && (superLevelLeft -= delta) <= 0)
            EndSuperLevel();
        if (currentState != State.shot)
            return;
        float turn = timeDelayToShot / attackSpeedMultiplier;
        bool canAttack = CheckLogicGamePlay.CanAttack(this);
        for (int i = 0; i < due.Count; i++)
        {
            due[i] -= delta;
            if (due[i] > 0)
                continue;
            if (canAttack)
                Shoot(i, late: -due[i]);
            // What a frame was late is made up for, but never with a second shot in one frame.
            due[i] = MathF.Max(due[i] + turn / barrels[i].shotSpeedRatio, 0) + gunData.randomDelayTimeShot.Random() + gunData.randomDelayTimeShot.Random();
        }
    }

    private void EndSuperLevel()
    {
        shotState = ShotState.NORMAL;
        if (gunData != null && currentLevel >= 0)
            UseBarrels(gunData.listLevel[Math.Min(currentLevel, TotalNormalLevel() - 1)]);
    }

    private void UseBarrels(List<DOStraightGunElement> next)
    {
        barrels = next;
        due.Clear();
        foreach (var barrel in barrels)
            due.Add(barrel.delayTime);
    }
}
