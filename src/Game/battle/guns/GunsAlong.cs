using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Other guns that fire with a particle gun, as many as its level has: beams, blades that circle, guns of objects.</summary>
public sealed class GunsAlong : GunPart
{
    public List<IGunController> guns = [];

    /// <summary>That fire at each level; the last number is the super level's.</summary>
    public List<int> counts = [1, 1, 2, 2, 3, 3];

    /// <summary>Of what the gun does in a second, for all of them together, at each level.</summary>
    public List<float> shares = [];

    /// <summary>Of the first level's width.</summary>
    public List<float> widths = [];

    /// <summary>Seconds until those that ended by themselves fire again.</summary>
    public float pause = 0.25f;

    private readonly List<Line> lines = [];
    private readonly List<float> widthsOfLines = [];
    private float rest;

    public override void LevelChanged()
    {
        for (int i = 0; i < guns.Count; i++)
        {
            if (i >= Count)
                guns[i].SetUpStopShot();
            // Some have levels of their own.
            if (guns[i].TotalNormalLevel() > 0)
                guns[i].SetGunLevel(Level);
        }
        for (int i = 0; i < lines.Count; i++)
            lines[i].Width = widthsOfLines[i] * (widths.Count > 0 ? widths[Math.Min(Level, widths.Count - 1)] : 1);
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
        LevelChanged();
    }

    protected override void OnFrame()
    {
        if (!IsFiring)
        {
            Stop();
            return;
        }
        bool allRest = true;
        for (int i = 0; i < Count; i++)
            allRest &= guns[i].currentState == IGunController.State.none;
        if (!allRest || (rest += Time.Delta) < pause)
            return;
        rest = 0;
        for (int i = 0; i < Count; i++)
        {
            if (!guns[i].isInstalled)
                Install(guns[i]);
            SetValues(guns[i]);
            guns[i].SetUpShot();
        }
    }

    private int Count => Math.Min(counts[Math.Min(Level, counts.Count - 1)], guns.Count);

    private void Install(IGunController along)
    {
        along.GunValue = gun.GunValue;
        along.Install(gun.whoShot, gun.currentLevelOfBullet);
        along.callbackHitEnemy = (enemy, shot) => gun.callbackHitEnemy?.Invoke(enemy, shot);
        along.callbackKillEnemy = enemy => gun.callbackKillEnemy?.Invoke(enemy);
    }

    /// <summary>Guns of objects keep their own time; the others hurt ten times a second, each time with a tenth.</summary>
    private void SetValues(IGunController along)
    {
        if (along.parameterBonusFromHost != gun.parameterBonusFromHost)
            along.SetParameterBonusFromHost(gun.parameterBonusFromHost);
        if (along.currentElementOfBullet != gun.currentElementOfBullet)
            along.currentElementOfBullet = gun.currentElementOfBullet;
        float share = shares.Count > 0 ? shares[Math.Min(Level, shares.Count - 1)] : 1;
        along.basicDamage = gun.basicDamage * share * (along is GunController ? 1 : gun.currentAttackSpeed / Count);
        along.SetInfoAgain();
    }
}
