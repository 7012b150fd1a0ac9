using System.Numerics;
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

    /// <summary>Heard when its super level begins.</summary>
    public AudioClip sfxSuper;

    /// <summary>Bullets side by side from each barrel; more than one while the ship has a dual gun.</summary>
    public int numGunActive = 1;

    /// <summary>What it has besides its barrels: beams, helpers, gates.</summary>
    public List<GunPart> parts = [];

    /// <summary>By which the muzzle flashes larger with each level.</summary>
    private const float FlashOfLevel = 0.25f;

    private readonly List<Turn> turns = [];
    private readonly List<DOStraightGunElement> barrels = [];
    private float superLevelLeft;

    private int model = 1;

    public override TypeGun typeGun => TypeGun.particle;

    internal GunHelpers? Helpers { get; private set; }

    /// <summary>The barrels in use; none before the first level.</summary>
    public IReadOnlyList<DOStraightGunElement> Barrels => barrels;

    public override float currentSpeedOfBullet => barrels.Count > 0 ? BulletOf(barrels[0]).speed * speedOfBulletMultiplierByLevel : 0;

    public override Picture? IconOfShot => sprIconItemGun ?? gunData?.bullet.picture;

    public override int TotalNormalLevel() => gunData?.listLevel.Count ?? 0;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        currentSizeOfBulletIncrease = Row?.sizeOfBulletIncrease ?? 0;
    }

    /// <summary>Its level and its bullets in flight stay.</summary>
    public override void ResetData()
    {
        base.ResetData();
        EndSuperLevel();
        foreach (var part in parts)
            part.Stop();
    }

    public override void SetInfoAgain()
    {
        foreach (var part in parts)
            part.ValuesChanged();
    }

    /// <summary>Grander ships also have more barrels.</summary>
    public override void SetModel(int model)
    {
        base.SetModel(model);
        this.model = model;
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
        if (sfxSuper != null)
            AudioManager.PlaySound(sfxSuper);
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
        foreach (var part in parts)
            part.Stop();
    }

    public override void SetUpShotWithNumGun(int count, bool startNow)
    {
        numGunActive = Math.Max(1, count);
        SetInfoAgain();
    }

    public override void SetAttackSpeedMultiplier(float ratio)
    {
        if (ratio > 0)
            base.SetAttackSpeedMultiplier(ratio);
    }

    public override void ApplyAttackSpeedMultiplier() => SetInfoAgain();

    public override void ApplySpeedOfBulletMultiplier() => SetInfoAgain();

    protected override void OnCreated()
    {
        foreach (var part in parts)
        {
            part.gun = this;
            Helpers ??= part as GunHelpers;
        }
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
        if (Time.Delta <= 0)
            return;
        if (shotState == ShotState.SUPER_LEVEL && whoShot is not IMountController { DoGunsRest: true } && (superLevelLeft -= Time.Delta) <= 0)
            EndSuperLevel();
        if (currentState != State.shot)
            return;
        bool canAttack = CheckLogicGamePlay.CanAttack(this);
        for (int i = 0; i < turns.Count; i++)
        {
            var turn = turns[i];
            turn.Due -= Time.Delta;
            // A beam is whole: it waits for its turn, and a silence does not cut it.
            bool isBeam = BulletOf(barrels[i]).tail != null;
            if (isBeam && turn.Shots == 0 && !canAttack)
                turn.Due = MathF.Max(turn.Due, Time.Delta);
            if (turn.Due <= 0 && turn.Shots == 0)
                turn.Muzzle = Object.Position;
            turns[i] = turn;
            if (turn.Due > 0)
                continue;
            if (canAttack || isBeam)
                Shoot(i, late: -turn.Due);
            turns[i] = AfterShot(turn, barrels[i]);
        }
    }

    private Turn AfterShot(Turn turn, DOStraightGunElement barrel)
    {
        bool isOver = ++turn.Shots >= barrel.shots;
        float whole = MathF.Max(timeDelayToShot / attackSpeedMultiplier / barrel.shotSpeedRatio, barrel.leastPause);
        // A series closes up as the ship gets faster.
        float between = MathF.Min(barrel.timeBetweenShots, whole / barrel.shots), pause = isOver ? whole - (barrel.shots - 1) * between : between;
        // What a frame was late is made up for, but never with a second shot in one frame.
        turn.Due = MathF.Max(turn.Due + pause, 0);
        if (!isOver)
            return turn;
        if (barrel.share > 0)
            turn.Due = NextAfterFirst(barrel, pause);
        float pace = basicAttackSpeed > 0 ? currentAttackSpeed / basicAttackSpeed * attackSpeedMultiplier : 1;
        turn.Due += (gunData.randomDelayTimeShot.Random() + gunData.randomDelayTimeShot.Random()) / pace;
        return turn with { Shots = 0, Volleys = turn.Volleys + 1 };
    }

    /// <summary>From the first barrel's next shot, so that both keep their distance when the rate changes.</summary>
    private float NextAfterFirst(DOStraightGunElement barrel, float pause)
    {
        float due = turns[0].Due + pause * barrel.share + barrel.delayTime - barrels[0].delayTime;
        return due - pause * MathF.Round(due / pause - 1);
    }

    private void EndSuperLevel()
    {
        shotState = ShotState.NORMAL;
        if (gunData != null && currentLevel >= 0)
            UseBarrels(gunData.listLevel[Math.Min(currentLevel, TotalNormalLevel() - 1)]);
    }

    private void UseBarrels(List<DOStraightGunElement> next)
    {
        barrels.Clear();
        barrels.AddRange(next);
        if (model > 1 && gunData.listEscort.Count > 0)
            barrels.AddRange(gunData.listEscort[Math.Min(model - 1, gunData.listEscort.Count) - 1]);
        if (muzzle != null)
            muzzle.Object.LocalScale = new(1 + FlashOfLevel * (shotState == ShotState.SUPER_LEVEL ? TotalNormalLevel() : currentLevel));
        turns.Clear();
        foreach (var barrel in barrels)
            turns.Add(new() { Due = barrel.delayTime + barrel.share * timeDelayToShot / barrel.shotSpeedRatio / attackSpeedMultiplier });
        foreach (var part in parts)
            part.LevelChanged();
    }

    /// <summary>
    /// Where a barrel is in its turn: seconds to its next shot, the shots that it has fired, the turns before, and where the
    /// gun was at the first of them.
    /// </summary>
    private record struct Turn(float Due, int Shots, int Volleys, Vector2 Muzzle);
}
