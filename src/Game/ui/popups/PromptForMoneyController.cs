#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells a player who cannot pay how much is missing, and where there is more. Who is short of a ship's gold may be offered it.</summary>
public sealed class PromptForMoneyController : IPopupController
{
    private Text textTitle;
    private Image imageResource;
    private Text textMissing;
    private Text textAbout;
    private Button buttonShop;

    private SceneObject offerCard;
    private Text textOffer;
    private Button buttonTake;
    private CDTimeView offerClock;

    private ScreenID shop;
    private OfferSaveData offer;

    /// <summary>Of the offer, in diamonds.</summary>
    private int Price => DOOfferLevelupDesign.Instance.PriceOf(offer.offerData.productPackId);

    /// <param name="ship">Whose level the gold is for.</param>
    public void Init(bool isGold, int missing, bool showShop, MountDetail ship = null)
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
        ShowOffer(ship);
    }

    public void TakeOffer()
    {
        if (!IsOpen || offer is not { isBought: false, offerData: { } pack })
            return;
        var player = DataManager.Instance.playerData;
        if (player.diamond < Price)
        {
            ApplicationManager.PromptForBuyDiamond(Price, showShop: false);
            return;
        }
        DataHelper.UpdateBalance(player, PriceInfo.Currency.diamond, -Price, "ship-level-offer", pack.productPackId, "buy", "null");
        List<WSRewardData> rewards = [.. pack.rewards, new(new StackableItemData(ItemInfo.ItemID.vipPoint, pack.vipPoint))];
        var given = ClaimRewardHelper.Instance.StartClaimReward(rewards, onlyReceive: false, () =>
        {
            offer.isBought = true;
            player.lastTimeBuyLevelShipOffer = DateTimeHelper.Instance.GetTimeNow();
        }, new("ship-level-offer", pack.productPackId, "claim-reward"));
        Close();
        ClaimRewardHelper.Instance.ShowClaimRewardUi(given, null);
    }

    private void ShowOffer(MountDetail ship)
    {
        offer = ship == null ? null : DataManager.Instance.playerData.GetLevelupShipOffer(ship, canCreateNew: true);
        // Never for nothing: a table of the operators may know no price.
        if (offer != null && Price <= 0)
            offer = null;
        offerCard.Active = offer != null;
        if (offer == null)
            return;
        string gold = AbbrevationUtility.AbbreviateAmount(offer.offerData.rewards.Sum(reward => reward.item?.quantity ?? 0));
        textOffer.Content = FBUtils.SafeStringFormat(Terms.Get("Offer/LevelsAbout"), ship.myInfo.mountName) + $": <b>{Markup.Coloured($"+{gold}", Markup.Gain)}</b>";
        buttonTake.Caption = Markup.Price("diamond", Price, DataManager.Instance.playerData.diamond);
        offerClock.Load(offer.endTime, () => offerCard.Active = false);
        offerClock.Play();
    }

    public void OnButtonShopClicked()
    {
        Close();
        MainMenuScreenController.instance?.GoToScreen(shop);
    }
}
