using Cindertide.Engine;

namespace Cindertide.Game;

// From a button that offers something for a video to what it brings.
public static partial class RewardAdHelper
{
    private static readonly HashSet<RewardAd_Type> freeWithCard =
    [
        RewardAd_Type.VideoRewardBox, RewardAd_Type.Buy_Stamina, RewardAd_Type.Buy_Gold, RewardAd_Type.Buy_Diamond, RewardAd_Type.Buy_Resource_From_Prompt,
        RewardAd_Type.QuickPatrol, RewardAd_Type.PiggyBank, RewardAd_Type.Special_Offer, RewardAd_Type.DroneChest, RewardAd_Type.EquipmentChest,
        RewardAd_Type.Premium_DroneChest, RewardAd_Type.Premium_EquipmentChest, RewardAd_Type.DailyShop, RewardAd_Type.LuckyWheel,
    ];

    /// <summary>There the card does not help, only a ticket.</summary>
    private static readonly HashSet<string> seenByAll =
    [
        "coin_drop_story_mode", FreeOffers.MoreShells.Placement!, "remove_egg", "skip_time_time_box", "event_pack", "event-tokens", "daily_x2_reward",
        "shop_ship_shard", "reset_daily_shop", "unlock_ship", "earn_ship_shard", "expedition_repair_ship", "expedition_repair_drone", "fortune_tree_reset",
    ];

    private static int Tickets => DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Skip_Rv_Ads);

    /// <summary>Whoever holds the super card sees no film on such buttons.</summary>
    public static bool CanSkipWithSuperMonthlyCard(RewardAd_Type type) => freeWithCard.Contains(type);

    /// <summary>What stands before the button's words: a film, a ticket in its place, or nothing where nothing is shown.</summary>
    public static string SignOf(RewardAd_Type type) => Sign(isSkipped: CanSkipWithSuperMonthlyCard(type) && DataHelper.ShouldRemoveAllRV(DataManager.Instance));

    /// <summary>The same for a place; null where no video stands.</summary>
    public static string SignOf(string? placement) => Sign(isSkipped: placement == null || IsSpared(placement));

    private static string Sign(bool isSkipped)
    {
        var signs = GameInformation.instance.commonSprites;
        return isSkipped || !QvAdsHelper.HasAdverts ? "" : $"<icon={(Tickets > 0 ? signs.skipAdTicketIcon : signs.adIcon).Path}> ";
    }

    private static bool IsSpared(string placement) => !seenByAll.Contains(placement) && DataHelper.ShouldRemoveAllRV(DataManager.Instance);

    /// <summary>Pays for a reward with a video, or with the card or the ticket that take its place. Here there are no videos: it comes at once.</summary>
    /// <param name="forceShow">The card does not help.</param>
    public static void ShowRv(Action rewarded, string placement, bool forceShow = false, Action? notRewarded = null)
    {
        if (!QvAdsHelper.HasAdverts)
        {
            rewarded();
            return;
        }
        World.Current.Log.Info($"[ADS] ShowRv > PlacementId: {placement}");
        ApplicationManager.CheckInternetGameAction(isOnline =>
        {
            if (!isOnline)
                notRewarded?.Invoke();
            else if (!forceShow && IsSpared(placement))
                rewarded();
            else if (Tickets > 0)
                PopupManager.Instance.ShowPopupUseSkipAdTicket(UseTicket);
            else
                Watch();
        }, CHECK_INTERNET_SOURCE.OTHER_FEATURES, showLoading: true);

        void UseTicket(bool isUsed)
        {
            if (!isUsed || Tickets < 1)
            {
                Watch();
                return;
            }
            DataManager.Instance.playerData.MinusStackableItemNum(ItemInfo.ItemID.Skip_Rv_Ads, 1);
            rewarded();
        }

        void Watch() => QvAdsHelper.Instance.Show(AdKind.Rewarded, placement, result =>
        {
            if (result == AdResult.Rewarded)
            {
                rewarded();
                return;
            }
            notRewarded?.Invoke();
            if (result != AdResult.Closed)
                PopupManager.Instance.CreateToast(Terms.Get(DateTimeHelper.Instance.InternetReachability() ? "Error/AdNotReady" : "UI/NoInternetConnection"));
        });
    }
}
