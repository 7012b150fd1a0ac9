using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells a player who cannot pay how much is missing, and where there is more.</summary>
public sealed class PromptForMoneyController : IPopupController
{
    private Text textTitle;
    private Image imageResource;
    private Text textMissing;
    private Text textAbout;
    private Button buttonShop;

    private ScreenID shop;

    public void Init(bool isGold, int missing, bool showShop)
    {
        shop = isGold ? ScreenID.ShopGold : ScreenID.ShopDiamond;
        textTitle.Content = Terms.Get(isGold ? "UI/LacksGold" : "UI/LacksDiamonds");
        imageResource.Picture = Assets.Load<Picture>(isGold ? "ui/icons/gold-pack-3" : "ui/icons/diamond-pack-3");
        textMissing.Content = FBUtils.SafeStringFormat(Terms.Get("UI/MoreNeeded"), AbbrevationUtility.AbbreviateAmount(Math.Max(missing, 0)));
        textAbout.Content = Terms.Get(isGold ? "UI/GoldComes" : "UI/DiamondComes");
        buttonShop.Object.Active = showShop && MainMenuScreenController.instance != null && MainMenuScreenController.HasScreen(shop);
        TakeBackKey("PromptForMoneyController_Close", Close);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
    }

    public void OnButtonShopClicked()
    {
        Close();
        MainMenuScreenController.instance?.GoToScreen(shop);
    }
}
