#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship between its drones, as the screens show them. A side without a drone stays empty.</summary>
public sealed class FormationUiLoader : Component
{
    private Image mainShip;
    private Image leftDrone;
    private Image rightDrone;

    // Where a drone is still to come.
    private SceneObject leftShadow;
    private SceneObject rightShadow;

    /// <summary>Lies behind the ship in the colours of its element.</summary>
    private Image glow;

    /// <summary>Of the ship's skills.</summary>
    private SkillMarks marks;

    /// <summary>The squad in force.</summary>
    public void Load()
    {
        var save = DataManager.Instance;
        Load(save.mountData.currentMountDetail, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail);
    }

    public void Load(MountDetail ship, PetDetail left, PetDetail right)
    {
        mainShip.Picture = ship.GetCurrentModelInfo().modelSprite;
        mainShip.Grey = ship.hasSummoned || ship.CanSummonV2() ? 0 : 1;
        if (glow != null)
            glow.Palette = ship.element.ToString();
        marks?.Show(ship);
        Show(leftDrone, leftShadow, left);
        Show(rightDrone, rightShadow, right);
    }

    private static void Show(Image side, SceneObject shadow, PetDetail drone)
    {
        if (shadow != null)
            shadow.Active = drone == null;
        if (side == null)
            return;
        side.Object.Parent.Active = drone != null;
        side.Picture = drone?.GetCurrentModelInfo()?.modelSprite;
    }
}
