using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Makes a purse lead to where there is more: to the shop once it is open, else to a word about it.</summary>
public sealed class ShopPurse : Component
{
    private ScreenID shop;

    // Terms of its explanation.
    private string about = "";
    private string name = "";

    /// <summary>Shown where the shop is open.</summary>
    private Button plus;

    private bool CanShop => MainMenuScreenController.instance != null && MainMenuScreenController.CanGoTo(shop);

    protected override void OnCreated() => Get<Button>()!.Click = plus.Click = Open;

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, Refresh);
        Refresh([]);
    }

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, Refresh);

    private void Open()
    {
        if (CanShop)
            MainMenuScreenController.instance?.GoToScreen(shop);
        else
            PopupManager.Instance.CreatePopupMessage(Terms.Get(name), Terms.Get(about));
    }

    private void Refresh(object[] args) => plus.Object.Active = CanShop;
}
