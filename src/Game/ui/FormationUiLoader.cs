using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A squad on a screen: the ship between its drones, alive. A side without a drone stays empty.</summary>
public sealed class FormationUiLoader : Component
{
    private FormationPrefabHolder mainShipHolder = null!;
    private FormationPrefabHolder? leftDroneHolder;
    private FormationPrefabHolder? rightDroneHolder;

    // Where a drone is still to come.
    private SceneObject? leftShadow;
    private SceneObject? rightShadow;

    /// <summary>Lies behind the ship in the colours of its element.</summary>
    private Image? glow;

    /// <summary>Of the ship's skills.</summary>
    private SkillMarks? marks;

    /// <summary>The squad in force.</summary>
    public void Load()
    {
        var save = DataManager.Instance;
        Load(save.mountData.currentMountDetail, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail);
    }

    public void Load(MountDetail ship, PetDetail? left, PetDetail? right)
    {
        mainShipHolder.Show(ship.GetCurrentModelInfo(), ship.hasSummoned || ship.CanSummonV2());
        glow?.Palette = ship.element.ToString();
        marks?.Show(ship);
        Show(leftDroneHolder, leftShadow, left);
        Show(rightDroneHolder, rightShadow, right);
    }

    private static void Show(FormationPrefabHolder? side, SceneObject? shadow, PetDetail? drone)
    {
        shadow?.Active = drone == null;
        if (side == null)
            return;
        side.Object.Parent!.Active = drone != null;
        side.Show(drone?.GetCurrentModelInfo());
    }
}
