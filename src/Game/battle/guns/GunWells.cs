using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>In the super level they draw in whoever comes near, and hold him there.</summary>
public sealed class GunWells : GunPart
{
    private const float TimeBetweenPulls = 0.1f;
    private const float LightWhileOpen = 0.1f, TimeToPale = 0.15f;

    public List<GravityInfo> wells = [];

    /// <summary>Their bodies pale as long as the wells are open.</summary>
    public List<GunOrbitController> blades = [];

    /// <summary>Units around each of them.</summary>
    public float reach = 2.4f;

    private readonly Collider[] found = new Collider[20];
    private float light = 1;
    private float untilPull;

    /// <summary>Whom a well held flies on when it closes.</summary>
    protected override void OnFrame()
    {
        bool isOpen = IsFiring && gun.shotState == IGunController.ShotState.SUPER_LEVEL;
        Show(isOpen);
        ShowBlades(isOpen ? LightWhileOpen : 1);
        if (!isOpen || (untilPull -= Time.Delta) > 0)
            return;
        untilPull = TimeBetweenPulls;
        foreach (var well in wells)
        {
            if (well.Object.ActiveInScene)
                Pull(well);
        }
    }

    /// <summary>Put away, it comes back without them.</summary>
    protected override void OnDisabled() => Show(false);

    private void Show(bool isOpen)
    {
        foreach (var well in wells)
            well.Object.Active = isOpen;
    }

    private void ShowBlades(float wanted)
    {
        if (light == wanted)
            return;
        light += Math.Clamp(wanted - light, -Time.Delta / TimeToPale, Time.Delta / TimeToPale);
        foreach (var ring in blades)
        {
            foreach (var blade in ring.bodies)
                blade.mySprite?.Color = blade.mySprite.Color with { A = light };
        }
    }

    private void Pull(GravityInfo well)
    {
        int count = Contacts.Circle(well.Object.Position, reach, World.Layers.MaskOf(gun.emitter.Object.Layer), found);
        for (int i = 0; i < count; i++)
        {
            if (found[i].IsRunning && found[i].Owner<IEnemyController>() is { canBeDamaged: true } enemy)
                enemy.SetUpGravitated(well);
        }
    }
}
