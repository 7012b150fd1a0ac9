using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>In the super level they draw in whoever comes near, and hold him there.</summary>
public sealed class GunWells : GunPart
{
    private const float TimeBetweenPulls = 0.1f;

    public List<GravityInfo> wells = [];

    /// <summary>Units around each of them.</summary>
    public float reach = 2.4f;

    private readonly Collider[] found = new Collider[20];
    private float untilPull;

    /// <summary>Whom a well held flies on when it closes.</summary>
    protected override void OnFrame()
    {
        bool isOpen = IsFiring && gun.shotState == IGunController.ShotState.SUPER_LEVEL;
        foreach (var well in wells)
            well.Object.Active = isOpen;
        if (!isOpen || (untilPull -= Time.Delta) > 0)
            return;
        untilPull = TimeBetweenPulls;
        foreach (var well in wells)
        {
            if (well.Object.ActiveInScene)
                Pull(well);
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
