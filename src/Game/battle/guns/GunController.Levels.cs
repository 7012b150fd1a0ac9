using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a level of a gun that sends objects is made of.</summary>
public class GunStep
{
    /// <summary>Each time, and how often in a turn.</summary>
    public int bullets = 1;

    public int waves = 1;

    /// <summary>Share of the gun's damage that each bullet does.</summary>
    public float damageRatio = 1;

    /// <summary>Of the gun's rate.</summary>
    public float shotSpeedRatio = 1;

    /// <summary>Seconds between two turns, however fast the ship shoots: faster ones hit harder instead. 0 goes with the ship.</summary>
    public float pause;

    public float scale = 1;

    /// <summary>From this level on.</summary>
    public Template bullet;

    /// <summary>Where the bullets of a mortar come down, from the gun.</summary>
    public List<Vector2> marks = [];
}

/// <summary>Ships carry such guns too: theirs grow through levels, and burn for a while past the last one.</summary>
public abstract partial class GunController
{
    public List<GunStep> listLevel = [];
    public GunStep? superLevel;

    /// <summary>Seconds.</summary>
    public float timeSuper = GamePlayManager.GeneralOverClockTime;

    /// <summary>The level in use.</summary>
    protected GunStep StepOfLevel { get; private set; }
    private Template bulletOfLevel;
    private RoutineSlot superLevelEnds;

    public override float currentAttackSpeed => base.currentAttackSpeed * (StepOfLevel?.shotSpeedRatio ?? 1);

    /// <summary>What a gun that has to wait puts into each of its bullets: for a pause that is the same for all, or for rows that its host cannot hurry.</summary>
    private float SavedUp =>
        StepOfLevel is { pause: > 0 } step ? step.pause * currentAttackSpeed * attackSpeedMultiplier
        : KeepsPace || Haste == 1 ? 1
        : Haste * TurnWith(timeDelayToShot) / TurnWith(DelayAt(currentAttackSpeed / Haste));

    private float ScaleOfLevel => StepOfLevel?.scale ?? 1;

    public override int TotalNormalLevel() => listLevel.Count;

    public override void IncreaseLevel()
    {
        if (listLevel.Count == 0)
            return;
        bool isPastLast = ++currentLevel >= listLevel.Count;
        currentLevel = Math.Min(currentLevel, listLevel.Count - 1);
        if (isPastLast && superLevel != null && Object.ActiveInScene)
        {
            shotState = ShotState.SUPER_LEVEL;
            Use(superLevel);
            superLevelEnds.Restart(this, BurnOut());
        }
        else
            EndSuperLevel();
    }

    /// <summary>What the last level has left in the air or around the gun.</summary>
    protected virtual void LevelChanged()
    {
    }

    /// <summary>Put away, it comes back without the super level and without what it was gathering.</summary>
    protected override void OnDisabled()
    {
        StopCharge();
        if (shotState == ShotState.SUPER_LEVEL)
            EndSuperLevel();
    }

    private void EndSuperLevel()
    {
        superLevelEnds.Stop();
        shotState = ShotState.NORMAL;
        if (currentLevel >= 0 && listLevel.Count > 0)
            Use(listLevel[currentLevel]);
    }

    private IEnumerator BurnOut()
    {
        for (float left = timeSuper; left > 0; left -= whoShot is IMountController { DoGunsRest: true } ? 0 : Time.Delta)
            yield return null;
        EndSuperLevel();
    }

    private void Use(GunStep next)
    {
        if (StepOfLevel == next)
            return;
        StepOfLevel = next;
        (numerOfBulletPerWave, numWavePerShot, damageRatio) = (next.bullets, next.waves, next.damageRatio);
        bulletPrefab = bulletOfLevel = next.bullet ?? listLevel.Take(currentLevel + 1).LastOrDefault(static level => level.bullet != null)?.bullet ?? bulletPrefab;
        LevelChanged();
    }
}
