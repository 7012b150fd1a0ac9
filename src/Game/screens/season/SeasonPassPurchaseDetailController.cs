using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What one of the two passes is worth, what it brings at once and what comes on the way.</summary>
public sealed class SeasonPassPurchaseDetailController : IPopupController
{
    private const int FirstShown = 3, BestShown = 8;

    private Text txtTitle;
    private Text totalPremiumValueText;
    private Text vipPoinText;
    private List<Image> coloured = [];
    private SceneObject nowHolder;
    private SceneObject bestHolder;
    private SceneObject bestWords;
    private Template cellPrefab;
    private Button buyBtn;
    private SceneObject purchased;

    private readonly List<RewardCellController_v2> now = [], best = [];
    private SeasonTrack passType;
    private Action<SeasonTrack>? bought;

    private static SeasonPassData Pass => DataManager.Instance.playerData.seasonPassData;

    private Deal Deal => Pass.PassOf(passType);

    /// <param name="whenBought">Told when the pass is the player's and the popup has gone.</param>
    public void Init(SeasonTrack track, Action<SeasonTrack>? whenBought = null)
    {
        (passType, bought) = (track, whenBought);
        Fill();
        TakeBackKey("SeasonPassPurchaseDetailController_Hide", Close);
        Show();
        ApplicationManager.LogEvent("battle_pass_purchase_popup_open", ("battle_pass_season_id", Pass.ID));
    }

    /// <summary>Another season can have begun meanwhile: what it sells is another pass.</summary>
    protected override void ShowChanges() => Fill();

    public void OnBuySeasonPass() => Purchase.Start(Deal, given =>
    {
        if (given == null)
            return;
        var told = bought;
        Close();
        told?.Invoke(passType);
    }, shows: false);

    private void Fill()
    {
        bool isSuper = passType == SeasonTrack.SuperPremium, isOwned = Pass.Owns(passType);
        txtTitle.Content = SeasonPassPanel.NameOf(passType);
        coloured.ForEach(image => image.Palette = isSuper ? "danger" : "primary");

        var all = Pass.rewards.Select(step => step.On(passType)).Where(reward => reward != null).ToList();
        const int round = 100;
        int worth = SeasonPassItemValue.InDiamonds([.. all.SelectMany(reward => ApplicationManager.RewardsOf(reward!))]);
        totalPremiumValueText.Content = $"<icon=ui/icons/diamond> {((worth + round - 1) / round * round).ToString("N0", Terms.Culture)}";
        var list = GameInformation.instance.GetCurrentSeasonRewardList();
        vipPoinText.Content = $"<icon=ui/icons/vip-point> {FBUtils.SafeStringFormat(Terms.Get("Season/VipPoints"), isSuper ? list!.vipPointSeasonPassSuper : list!.vipPointSeasonPass)}";

        // All that lies behind the player comes at once. On the last level that is everything, and fills both rows.
        List<WSRewardData> waiting = [.. Merge(Pass.rewards.Where(step => step.Index < Pass.currentStep).Select(step => step.On(passType)))];
        RewardCellController_v2.ShowAll([.. waiting.Take(FirstShown)], now, cellPrefab, nowHolder);
        List<WSRewardData> ahead = [.. Merge(Pass.rewards.Where(step => step.Index >= Pass.currentStep).Select(step => step.On(passType)), list.PromoOf(passType)).Take(BestShown)];
        RewardCellController_v2.ShowAll(ahead.Count > 0 ? ahead : [.. waiting.Skip(FirstShown).Take(BestShown)], best, cellPrefab, bestHolder);
        bestWords.Active = ahead.Count > 0;

        buyBtn.Object.Active = !isOwned;
        purchased.Active = isOwned;
        buyBtn.ShowPrice(Terms.Get("Season/GetThePass"), Deal);
    }

    /// <summary>Things of a kind together: what is promoted, then perks, then what is worth most.</summary>
    private static IEnumerable<WSRewardData> Merge(IEnumerable<RewardInfo?> rewards, List<ItemInfo.ItemID>? promoted = null) =>
        rewards.Where(reward => reward != null).GroupBy(reward => reward!.reward)
        .Select(kind => (Reward: new RewardInfo(kind.First()!) { quantity = kind.Sum(reward => reward!.quantity) }, IsPerk: ItemInfo.IsItemAPerk(kind.Key)))
        .OrderBy(kind => promoted?.IndexOf(kind.Reward.reward) is >= 0 and var place ? place : int.MaxValue).ThenByDescending(kind => kind.IsPerk)
        .ThenByDescending(kind => SeasonPassItemValue.Instance.dataValues.GetValueOrDefault(kind.Reward.reward) * kind.Reward.quantity)
        .Select(kind => kind.Reward.Convert()).OfType<WSRewardData>();
}
