using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells a player who cannot pay how much is missing, what would bring it at once, and where there is more. Who is short of a ship's gold may be offered it.</summary>
public sealed class PromptForMoneyController : IPopupController
{
    private Text textTitle;
    private Image imageResource;
    private Text textMissing;
    private Text textAbout;
    private Button buttonShop;
    private Button buttonOk;

    private SceneObject buyContainer;
    private Image imageBuy;
    private Text txtBuyRewardAmount;
    private ShopBuyButton btnBuy;

    private SceneObject offerCard;
    private Text textOffer;
    private Button buttonTake;
    private CDTimeView offerClock;

    private ScreenID shop;
    private ItemInfo.ItemID money;

    /// <summary>That there has to be; 0 for who lacks nothing.</summary>
    private int needed;

    private OfferSaveData? offer;

    /// <summary>Who goes on looks for it elsewhere.</summary>
    protected internal override bool ComesBack => false;

    protected override bool IsServed => needed > 0 && Missing == 0;

    private int Missing => Math.Max(needed - Purse.Of(money), 0);

    /// <param name="ship">Whose level the gold is for.</param>
    public void Init(ItemInfo.ItemID item, int missing, bool showShop, MountDetail? ship = null)
    {
        (money, needed) = (item, missing > 0 ? DataHelper.Sum(Purse.Of(item), missing) : 0);
        shop = item == ItemInfo.ItemID.gold ? ScreenID.ShopGold : ScreenID.ShopDiamond;
        var info = DOListItem.Instance.GetItemInfo(item);
        (textTitle.Content, imageResource.Picture, textAbout.Content) = item switch
        {
            ItemInfo.ItemID.gold => (Terms.Get("UI/LacksGold"), Assets.Load<Picture>("ui/icons/gold-pack-3"), Terms.Get("UI/GoldComes")),
            ItemInfo.ItemID.diamond => (Terms.Get("UI/LacksDiamonds"), Assets.Load<Picture>("ui/icons/diamond-pack-3"), Terms.Get("UI/DiamondComes")),
            _ => (info!.myName, info.icon, info.description),
        };
        bool canShop = showShop && MainMenuScreenController.instance != null && MainMenuScreenController.CanGoTo(shop);
        buttonShop.Object.Active = canShop;
        ShowWayToPay();
        TakeBackKey("PromptForMoneyController_Close", Close);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.popupMessage);
        Show();
        ShowOffer(ship);
    }

    public void TakeOffer()
    {
        if (IsOpen && offer != null)
            Purchase.Start(PlayerData.LevelOffer(offer), given =>
            {
                if (given != null)
                    Close();
            });
    }

    /// <summary>An event can bring more for the same price, and some may have come meanwhile.</summary>
    protected override void ShowChanges() => ShowWayToPay();

    private void ShowWayToPay()
    {
        textMissing.Content = FBUtils.SafeStringFormat(Terms.Get("UI/MoreNeeded"), AbbrevationUtility.AbbreviateAmount(Missing));
        var deal = CashShop.WayTo(money, Missing);
        buyContainer.Active = deal != null;
        // Nobody is led past a gift.
        btnBuy.IsMain = deal is { IsGift: true };
        (buttonOk.IsMain, buttonOk.Role) = deal is { IsGift: true } ? (false, "secondary") : (true, "primary");
        if (deal == null)
            return;
        string kind = money == ItemInfo.ItemID.gold ? "gold" : "diamond";
        imageBuy.Picture = Assets.Load<Picture>($"ui/icons/{kind}-pack-2");
        txtBuyRewardAmount.Content = $"{Markup.Icon(kind)} {AbbrevationUtility.AbbreviateAmount(deal.Goods[0].item.quantity)} {PackItemUi.Points(PackItemUi.PointsIn(deal.Goods), usual: 0)}".TrimEnd();
        btnBuy.Load(deal, () => Purchase.Start(deal, given =>
        {
            if (given != null)
                Close();
        }));
    }

    private void ShowOffer(MountDetail? ship)
    {
        offer = ship == null ? null : DataManager.Instance.playerData.GetLevelupShipOffer(ship, canCreateNew: true);
        offerCard.Active = offer != null && PlayerData.LevelOffer(offer).IsOpen;
        if (!offerCard.Active)
            return;
        string gold = AbbrevationUtility.AbbreviateAmount(offer!.offerData.rewards.Sum(reward => reward.item?.quantity ?? 0));
        textOffer.Content = FBUtils.SafeStringFormat(Terms.Get("Offer/LevelsAbout"), ship!.myInfo.mountName, ship.LevelWithinReach) + $": <b>{Markup.Coloured($"+{gold}", Markup.Gain)}</b>";
        buttonTake.ShowPrice("", PlayerData.LevelOffer(offer));
        offerClock.Load(offer.endTime, () => offerCard.Active = false);
        offerClock.Play();
    }

    public void OnButtonShopClicked()
    {
        Close();
        MainMenuScreenController.instance?.GoToScreen(shop);
    }
}
