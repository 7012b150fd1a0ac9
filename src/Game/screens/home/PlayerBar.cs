using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Who plays and what the purses hold, at the head of the home panel and of the places in its footer.</summary>
public sealed class PlayerBar : PanelController
{
    private Text txtName;
    private PlayerPortrait portrait;
    private LevelBarController levelBar;

    /// <summary>Where the shop is open.</summary>
    private List<SceneObject> plusOfShop = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Show();
    }

    public void Show()
    {
        var player = DataManager.Instance.playerData;
        txtName.Content = player.hasCreatedAccount ? player.name : Terms.Get("UI/NewPilot");
        portrait.Show();
        // What was gained flies out of the middle of the screen.
        levelBar.Show(player, Object.Parent!.Position);
        bool canShop = MainMenuScreenController.HasScreen(ScreenID.ShopGold) && MainMenuScreenController.IsOpen(ScreenID.ShopGold);
        plusOfShop.ForEach(plus => plus.Active = canShop);
    }

    public void OnButtonAvatarClicked() => PopupManager.Instance.CreatePopupChangeAvatar();

    public void OnButtonStaminaClicked() => ApplicationManager.PromptForBuyStamina(0);

    public void OnButtonGoldClicked() => SayWhereFrom(ScreenID.ShopGold, "UI/Gold", "UI/GoldComes");

    public void OnButtonDiamondClicked() => SayWhereFrom(ScreenID.ShopDiamond, "UI/Diamond", "UI/DiamondComes");

    /// <summary>The shop, once it is open.</summary>
    private static void SayWhereFrom(ScreenID shop, string name, string about)
    {
        if (MainMenuScreenController.HasScreen(shop) && MainMenuScreenController.IsOpen(shop))
            MainMenuScreenController.instance.GoToScreen(shop);
        else
            PopupManager.Instance.CreatePopupMessage(Terms.Get(name), Terms.Get(about));
    }
}
