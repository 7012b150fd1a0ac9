/*
 * Adapts the shared tab classes to single pages: the two folding tabs differ only in the constant
 * they return from Closing, and the equipment classes replace the click handlers.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The two sides of a ship's page.</summary>
public sealed class UIShipTabController : UITabShipPartController;

public sealed class UITabSkill : TabThatFoldsItself
{
    protected override string Closing => GameConstant.OnClickShipCloseSkill;
}

public sealed class UITabBonusEffect : TabThatFoldsItself
{
    protected override string Closing => GameConstant.OnClickShipCloseBonusEffect;
}

/// <summary>Tells of presses, and does not open yet.</summary>
public sealed class UIEquipmentTab : UITabShipPart
{
    public override void OnButtonClicked() => callBackOnClick?.Invoke();
}

public sealed class UIEquipmentTabController : UITabShipPartController
{
    /// <summary>
    /// The base handler is not called, so a press on either side only shows the toast.
    /// </summary>
    public override void OnClickTabLeft() => PopupManager.Instance.CreateToast(Terms.Get("UI/ComingSoon"));

    public override void OnClickTabRight() => OnClickTabLeft();
}
