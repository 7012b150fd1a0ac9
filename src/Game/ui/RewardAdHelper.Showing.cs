using Cindertide.Engine;

namespace Cindertide.Game;

// From a button that offers something for a video to what it brings.
public static partial class RewardAdHelper
{
    /// <summary>The one list of who is spared what: in these places the card does not help, only a ticket.</summary>
    private static readonly HashSet<string> seenByAll =
    [
        "coin_drop_story_mode", "odyssey_thalvane_double_medal", "odyssey_stamina", "expedition_stamina", "remove_egg", "skip_time_time_box", "event_pack", "event-tokens",
        "daily_x2_reward", "shop_ship_shard", "reset_daily_shop", "unlock_ship", "earn_ship_shard", "expedition_repair_ship", "expedition_repair_drone", "fortune_tree_reset",
    ];

    private static int Tickets => DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.Skip_Rv_Ads);

    /// <summary>Whoever holds the super card sees no film there.</summary>
    public static bool CanSkipWithSuperMonthlyCard(string placement) => !seenByAll.Contains(placement);

    /// <summary>What stands before the button's words: a film, a ticket in its place, or nothing where nothing is shown.</summary>
    /// <param name="film">Null where no video stands.</param>
    public static string SignOf(Film? film)
    {
        var signs = GameInformation.instance.commonSprites;
        return film == null || !QvAdsHelper.HasAdverts || IsSpared(film.Place) ? "" : $"<icon={(Tickets > 0 ? signs.skipAdTicketIcon : signs.adIcon).Path}> ";
    }

    /// <summary>At the wheel the card helps so often a day.</summary>
    private static bool IsSpared(string placement) => CanSkipWithSuperMonthlyCard(placement) && DataHelper.ShouldRemoveAllRV(DataManager.Instance)
        && (placement != FreeOffers.WheelSpin.FilmPlace || DataManager.Instance.dayCounts[FreeOffers.WheelSpin.Name] < GameInformation.instance.freeAdsLuckyWheelPerDay);

    /// <summary>Pays for a reward with a video, or with the card or the ticket that take its place. Here there are no videos: it comes at once.</summary>
    /// <param name="forceShow">The card does not help.</param>
    public static void ShowRv(Action rewarded, Film film, bool forceShow = false, Action? notRewarded = null)
    {
        if (!QvAdsHelper.HasAdverts)
        {
            rewarded();
            return;
        }
        World.Current.Log.Info($"[ADS] ShowRv > PlacementId: {film.Place}");
        ApplicationManager.CheckInternetGameAction(isOnline =>
        {
            if (!isOnline)
                notRewarded?.Invoke();
            else if (!forceShow && IsSpared(film.Place))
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

        void Watch() => QvAdsHelper.Instance.Show(AdKind.Rewarded, film, result =>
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
