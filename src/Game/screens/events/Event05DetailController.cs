using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Egg Points: what eggs and chests of the shop bring, and the rewards that the points buy.</summary>
public sealed class Event05DetailController : EventScreen<MetaEvent_04_Data>
{
    private const string Icon = "token-16";

    /// <summary>And where the shop has them.</summary>
    private static readonly (ItemInfo.ItemID Id, ScreenID Place)[] eggs =
    [
        (ItemInfo.ItemID.petEgg1, ScreenID.ShopCommonEgg), (ItemInfo.ItemID.petEgg2, ScreenID.ShopPet),
        (ItemInfo.ItemID.equipmentEgg1, ScreenID.ShopCommonChest), (ItemInfo.ItemID.equipmentEgg2, ScreenID.ShopEquipment),
    ];

    private PrizeWay way;

    /// <summary>A cell for each kind, in the order of eggs.</summary>
    private List<SceneObject> kinds = [];

    private SceneObject rewardItemContainer;
    private Template rewardPrefab;
    private List<RewardCellController_v2> rewards = [];
    private Text txtExchanged, txtTotalPoint;
    private Button btnClaimReward;

    public void OnBtnClaimRewardClicked() => Purchase.Start(Event!.Trade, given =>
    {
        if (given != null)
            Moment.Play("prize-taken", way.Steps[Event.exchangedRewardCount - 1].Object, Show);
    });

    protected override void Refresh()
    {
        var points = Event!;
        int need = points.pointNeedToClaimReward, traded = points.exchangedRewardCount;
        way.Claimed = _ => OnBtnClaimRewardClicked();
        way.Show([.. Enumerable.Range(0, points.maxExchangeReward).Select(i => PrizeAt(points, i))], points.totalPoint + traded * need);
        for (int i = 0; i < kinds.Count; i++)
        {
            var (id, place) = eggs[i];
            var info = ItemInfo.Of(id);
            kinds[i].Active = !points.IsDone;
            kinds[i].Get<Button>()!.Click = () => MainMenuScreenController.Current.GoToScreen(place);
            kinds[i].Find("Egg")!.Get<Image>()!.Picture = info.icon;
            kinds[i].Find("Name")!.Get<Text>()!.Content = info.myName;
            kinds[i].Find("Points")!.Get<Text>()!.Content = $"{Markup.Icon(Icon)} +{points.PointsFor(id)}";
        }
        RewardCellController_v2.ShowAll(points.rewards, rewards, rewardPrefab, rewardItemContainer);
        txtExchanged.Content = FBUtils.SafeStringFormat(Terms.Get("Events/LettersTraded"), traded, points.maxExchangeReward);
        txtTotalPoint.Content = AbbrevationUtility.AbbreviateAmount(points.totalPoint);
        btnClaimReward.Interactable = points.Trade.IsOpen;
        if (points.IsDone)
            btnClaimReward.Caption = Terms.Get("Events/SoldOut");
        else
            btnClaimReward.ShowPrice(Terms.Get("Events/Trade"), Markup.Price(Icon, need, points.totalPoint), need <= points.totalPoint);
    }

    private static Prize PrizeAt(MetaEvent_04_Data points, int place)
    {
        int need = points.pointNeedToClaimReward, missing = (place - points.exchangedRewardCount + 1) * need - points.totalPoint;
        var state = place < points.exchangedRewardCount ? PrizeState.Taken : missing <= 0 ? PrizeState.Ready : PrizeState.Ahead;
        // Only the next one says how far it is.
        return new((place + 1) * need, points.rewards, state, state switch
        {
            PrizeState.Ready => Terms.Get("Events/TradeReady"),
            PrizeState.Ahead when missing <= need => FBUtils.SafeStringFormat(Terms.Get("Events/PointsMore"), missing),
            _ => "",
        });
    }
}
