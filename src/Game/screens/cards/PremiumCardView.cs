using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A card: what it brings, and how long the player still has it.</summary>
public sealed class PremiumCardView : Component
{
    private const int SecondsOfDay = 86400;

    /// <summary>The same lines stand on every card, pale where it does not have them. The texts below "Cards" take the number; those with "No" go without.</summary>
    private static readonly (ItemInfo.ItemID Item, string Icon, string Term)[] lines =
    [
        (ItemInfo.ItemID.diamond, "diamond", "Cards/AtOnce"),
        (ItemInfo.ItemID.DailyDiamond, "items/30008", "Cards/EveryDay"),
        (ItemInfo.ItemID.BonusMaxFuel, "items/30009", "Cards/Tank"),
        (ItemInfo.ItemID.IncreaseSlotTimeBoxPerk, "egg-drone", "Cards/OneMoreEgg"),
        (ItemInfo.ItemID.SPEED_UP_PATROL_LIMIT, "items/30006", "Cards/Patrols"),
        (ItemInfo.ItemID.vipPoint, "vip-point", "Cards/VipPoints"),
        (ItemInfo.ItemID.REMOVE_RV_ADS, "video-ad", "UI/PremiumPerkAdFreeReward"),
    ];

    /// <summary>Between lines, where videos bring two more.</summary>
    private const float TightGap = -6;

    private Text txtTitle, txtValidateFor, txtWorth, txtToday;
    private SceneObject card;
    private Template rowPrefab;
    private SceneObject rectRewards;
    private readonly List<CardRewardView> listRWViews = [];
    private Button btnPurchase;

    /// <summary>Shown while the player has the card.</summary>
    private SceneObject goPurchased;

    private CDTimeView txtEndIn;
    private PremiumCardInfo info;
    private Action changed;

    private static DataManager Save => DataManager.Instance;

    /// <summary>Where the card takes the place of so many videos a day and no more.</summary>
    private List<(string Icon, string Term, int Quantity)> WithoutVideos => !QvAdsHelper.HasAdverts || QuantityOf(ItemInfo.ItemID.REMOVE_RV_ADS) < 1 ? [] :
        [("ticket", "UI/AdFreeSpinPerDay", GameInformation.instance.freeAdsLuckyWheelPerDay), ("revive", "UI/AdFreeRevivePerDay", GameInformation.instance.freeAdsRevivePerDay)];

    /// <param name="changed">The player has got a card, or one is over.</param>
    public void Load(PremiumCardInfo info, Action changed)
    {
        (this.info, this.changed) = (info, changed);
        int days = (int)(info.ActiveDuration / SecondsOfDay);
        txtTitle.Content = Terms.Get(info.LocalizedName);
        txtValidateFor.Content = FBUtils.SafeStringFormat(Terms.Get("UI/HireDurationFormat"), days);
        txtWorth.Content = FBUtils.SafeStringFormat(Terms.Get("UI/BattlePassPremiumRewardValue"), info.totalDiamondsWorth);
        // What spares one the videos is worth nothing where there are none.
        var shown = Array.FindAll(lines, line => line.Item != ItemInfo.ItemID.REMOVE_RV_ADS || QvAdsHelper.HasAdverts);
        List<(string Icon, string Term, int Quantity)> rows = [.. shown.Select(line => (line.Icon, line.Term, QuantityOf(line.Item))), .. WithoutVideos];
        // The same height on all cards, so that they can be compared.
        if (QvAdsHelper.HasAdverts)
            rectRewards.Get<Column>()!.Spacing = new(0, TightGap);
        listRWViews.Show(rows.Count, rowPrefab, rectRewards, (row, i) => row.Load(rows[i].Icon, rows[i].Term, rows[i].Quantity));

        bool isHeld = DataHelper.IsPurchasedCardAndAvailable(Save, info.CardId);
        btnPurchase.Object.Active = !isHeld;
        goPurchased.Active = isHeld;
        txtToday.Content = isHeld ? Today() : FBUtils.SafeStringFormat(Terms.Get("Cards/Price"), days);
        if (!isHeld || DataHelper.GetPremiumCardData(Save, info.CardId) is not { } held)
            return;
        txtEndIn.Load(held.DisplayExpireDate, changed);
        txtEndIn.Play();
    }

    protected override void OnCreated() => btnPurchase.Click = OnPurchase;

    private void OnPurchase() => Purchase.Start(StoreGoods.Find(info.IapPackId)!, given =>
    {
        if (given == null)
            return;
        GoodsFlight.Play(given, card, GoodsFlight.PursesBeside(Object));
        Moment.Play("row-turns", card, changed);
    }, shows: false);

    /// <summary>The day's diamonds come as a letter, from the day after on.</summary>
    private string Today()
    {
        bool hasCome = DataHelper.GetPremiumCardData(Save, info.CardId)?.PurchaseDate.Date < DateTimeHelper.Instance.GetTimeNow().Date;
        return $"{Markup.Icon("diamond")} {FBUtils.SafeStringFormat(Terms.Get(hasCome ? "Cards/CameToday" : "Cards/ComeTomorrow"), QuantityOf(ItemInfo.ItemID.DailyDiamond))}";
    }

    private int QuantityOf(ItemInfo.ItemID item) => item != ItemInfo.ItemID.IncreaseSlotTimeBoxPerk ? info.Rewards.Find(reward => reward.itemId == item)?.quantity ?? 0
        : DOTimeBoxConfig.Instance.GetConfig() is var nests && info.CardId == GameConstant.CARD_SUPER_PREMIUM_ID ? nests.superMonthlyCardAddSlot : nests.monthlyCardAddSlot;
}

/// <summary>One line of a card.</summary>
public sealed class CardRewardView : Component
{
    private const string Pale = "#8A83C4";

    private Image icon;
    private Text txtRewardDesc;

    public void Load(string picture, string term, int quantity)
    {
        icon.Picture = Assets.Load<Picture>($"ui/icons/{picture}");
        icon.Color = Color.White.Faded(quantity > 0 ? 1 : 0.3f);
        icon.Grey = quantity > 0 ? 0 : 0.7f;
        txtRewardDesc.Content = quantity > 0 ? FBUtils.SafeStringFormat(Terms.Get(term), quantity) : Markup.Coloured(Terms.Get(term + "_None"), Pale);
    }
}
