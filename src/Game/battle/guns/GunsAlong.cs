using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Other guns that fire with a particle gun, as many as its level has: beams, blades that circle, guns of objects.</summary>
public sealed class GunsAlong : GunPart
{
    public List<IGunController> guns = [];

    /// <summary>How many fire at each level; the last number is the super level's.</summary>
    public List<int> counts = [1, 1, 2, 2, 3, 3];

    /// <summary>The first one stands in the middle: an even number does without it.</summary>
    public bool firstInMiddle;

    /// <summary>With a new level all of them begin anew; the super level does not interrupt them.</summary>
    public bool restarts;

    /// <summary>Share of what the gun does in a second, for all of them together, at each level.</summary>
    public List<float> shares = [];

    /// <summary>Width at each level, as a multiple of the first level's.</summary>
    public List<float> widths = [];

    /// <summary>Size and ring of what circles at each level, as a multiple of the first level's.</summary>
    public List<float> sizes = [];

    /// <summary>Way that beams sweep at each level, as a multiple of the first one.</summary>
    public List<float> sweeps = [];

    /// <summary>Seconds until those that ended by themselves fire again.</summary>
    public float pause = 0.25f;

    private readonly List<Line> lines = [];
    private readonly List<float> widthsOfLines = [];
    private readonly List<float> sweepsOfBeams = [];
    private float rest;
    private int levelBefore = -1;

    public override void LevelChanged()
    {
        bool isNew = restarts && gun.currentLevel != levelBefore;
        levelBefore = gun.currentLevel;
        for (int i = 0; i < guns.Count; i++)
        {
            if (isNew || i < First || i >= First + Count)
                guns[i].SetUpStopShot();
            // Some have levels of their own.
            if (guns[i].TotalNormalLevel() > 0)
                guns[i].SetGunLevel(Level);
            if (sizes.Count > 0)
                guns[i].Object.LocalScale = new(AtLevel(sizes));
        }
        for (int i = 0; i < lines.Count; i++)
            lines[i].Width = widthsOfLines[i] * AtLevel(widths);
        for (int i = 0; i < sweepsOfBeams.Count; i++)
            ((GunLaserController)guns[i]).sweep = sweepsOfBeams[i] * AtLevel(sweeps);
        ValuesChanged();
    }

    public override void ValuesChanged()
    {
        foreach (var along in guns)
        {
            if (along.isInstalled)
                SetValues(along);
        }
    }

    public override void Stop()
    {
        foreach (var along in guns)
            along.SetUpStopShot();
    }

    protected override void OnStarted()
    {
        Object.GetAllInChildren(lines, includeInactive: true);
        widthsOfLines.AddRange(lines.Select(line => line.Width));
        if (sweeps.Count > 0)
            sweepsOfBeams.AddRange(guns.Cast<GunLaserController>().Select(beam => beam.sweep));
        LevelChanged();
    }

    /// <summary>Put away, none of them can go on by itself.</summary>
    protected override void OnDisabled() => Stop();

    protected override void OnFrame()
    {
        if (gun.currentState != IGunController.State.shot)
            return;
        bool holds = !IsFiring;
        foreach (var along in guns)
        {
            if (holds)
                along.PauseShot();
            else
                along.ResumeShot();
        }
        if (holds)
            return;
        bool allRest = true;
        for (int i = First; i < First + Count; i++)
            allRest &= guns[i].currentState == IGunController.State.none;
        if (!allRest || (rest += Time.Delta) < pause)
            return;
        rest = 0;
        for (int i = First; i < First + Count; i++)
        {
            if (!guns[i].isInstalled)
                Install(guns[i]);
            SetValues(guns[i]);
            guns[i].SetUpShot();
        }
    }

    private float AtLevel(List<float> factors) => factors.Count > 0 ? factors[Math.Min(Level, factors.Count - 1)] : 1;

    private int Count => Math.Min(counts[Math.Min(Level, counts.Count - 1)], guns.Count);

    private int First => firstInMiddle && Count % 2 == 0 ? 1 : 0;

    private void Install(IGunController along)
    {
        along.GunValue = gun.GunValue;
        along.Install(gun.whoShot, gun.currentLevelOfBullet);
        // Each kill and each turn counts once.
        along.isFiredByAnother = true;
        along.callbackHitEnemy = (enemy, shot) => gun.callbackHitEnemy?.Invoke(enemy, shot);
        along.callbackKillEnemy = enemy => gun.callbackKillEnemy?.Invoke(enemy);
    }

    /// <summary>
    /// Guns of objects keep their own time; the others hurt ten times a second, each time with a tenth, and get stronger with
    /// the ship's speed by themselves. A dual gun has no second one of them: each is worth two.
    /// </summary>
    private void SetValues(IGunController along)
    {
        if (along.parameterBonusFromHost != gun.parameterBonusFromHost)
            along.SetParameterBonusFromHost(gun.parameterBonusFromHost);
        if (along.currentElementOfBullet != gun.currentElementOfBullet)
            along.currentElementOfBullet = gun.currentElementOfBullet;
        (along.attackSpeedMultiplier, along.speedOfBulletMultiplier, along.bulletScale) = (gun.attackSpeedMultiplier, gun.speedOfBulletMultiplier, gun.bulletScale);
        float turns = along is GunController ? 1 : gun.basicAttackSpeed * gun.attackSpeedMultiplier / Count;
        along.basicDamage = gun.basicDamage * AtLevel(shares) * turns * gun.numGunActive;
        along.TakeStatusEffects(gun);
        along.SetInfoAgain();
    }
}
