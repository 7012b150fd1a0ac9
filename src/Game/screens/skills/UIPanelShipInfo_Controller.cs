using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship can do, in words: its skills, what its stars bring, and with whom it flies best.</summary>
public sealed class UIPanelShipInfo_Controller : IPopupController
{
    private Text textName;
    private TabPages tabsController;
    private UIMountDetailStatusSkillListController skillsController;
    private UIMountDetailStatusBonusEffectsListController bonusController;
    private MountDetailBonusCollection_Controller collectionController;

    /// <param name="callbackOnShip">Leads to the ship, or to its next star.</param>
    public void Init(MountDetail ship, Action? callbackOnShip = null)
    {
        textName.Content = ship.myInfo.mountName;
        var partners = ShipPartners.Of(ship);
        tabsController.Tabs[2].Object.Active = partners != null;
        tabsController.Show(0);
        skillsController.StartShow(ship);
        bonusController.StartShow(ship);
        if (partners != null)
            collectionController.StartShow(partners, callbackOnShip == null ? null : () =>
            {
                Close();
                callbackOnShip();
            });
        TakeBackKey("ShipDetail", Close);
        Show();
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, Refresh);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, Refresh);

    private void Refresh(object[] args)
    {
        if (IsOpen)
            skillsController.StartRefresh();
    }
}
