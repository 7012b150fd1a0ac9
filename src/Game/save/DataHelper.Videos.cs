/*
 * Counts watched videos per ship, unlocks a ship once enough were seen, and tells how many may
 * still be watched today. Videos for unlocking and for shards have separate histories, in which
 * Today finds or adds the entry of the current date; daily limits thus start afresh while the
 * total spans all entries. The counting methods do not check the limits themselves. Some short
 * lookups for the VIP box, letters and piggy banks stand beside them.
 */
using System.Globalization;

namespace Cindertide.Game;

// Ships and shards for watched videos, and what else counts videos.
public static partial class DataHelper
{
    /// <summary>Names today in the player's calendar; a new day needs no reset.</summary>
    public static string GetMountAdsKey() => DateTimeHelper.Instance.GetTimeNow().ToString("ddMMyyyy", CultureInfo.InvariantCulture);

    /// <summary>Counts one video towards the ship. Ask <see cref="GetRemainAdsToday"/> first.</summary>
    public static void IncreaseAdsUnlockMount(MountDetail data)
    {
        if (data == null)
            return;
        // The video must be in the history before the total is checked, and the unlock done before
        // the save and before listeners are told.
        Today(Progress(data).wacthAdsHistory ??= []).listWatchedAds.Add(DateTimeHelper.Instance.GetTimeNow());
        CheckAndUnlockAdsMount(data);
        DataManager.Save(true, false);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnWatchAdsUnlockShip);
    }

    public static void CheckAndUnlockAdsMount(MountDetail data)
    {
        if (data == null)
            return;
        // Record runs before the possible unlock and CheckUpdate after it, even if nothing is
        // unlocked; keep the unlock between them.
        CalculateDps.Record();
        // Days add up: with a requirement of 5, 3 videos yesterday and 2 today are enough.
        if (GetTotalAdsWatched(data) >= data.myInfo.AdsRequirement)
            data.SetHasSummoned();
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>
    /// Changes nothing, and also demands supportUnlockByAds, which CheckAndUnlockAdsMount does not
    /// look at.
    /// </summary>
    public static bool CanSummonAdsMount(MountDetail data) =>
        data?.myInfo is { supportUnlockByAds: true } info && GetTotalAdsWatched(data) >= info.AdsRequirement;

    /// <summary>On all days.</summary>
    public static int GetTotalAdsWatched(MountDetail data) => data?.mountUnlockByAdsProgress?.wacthAdsHistory?.Sum(day => day.listWatchedAds.Count) ?? 0;

    public static int GetRemainAdsToday(MountDetail data) =>
        data == null ? 0 : Remaining(Progress(data).wacthAdsHistory ??= [], data.myInfo.AdsDailyLimit);

    /// <summary>Counts one video that gives shards. Ask <see cref="GetRemainAdsGainShardToday"/> first.</summary>
    public static void CountAdsGainShards(MountDetail data) => Today(Progress(data).gainShardHistory ??= []).listWatchedAds.Add(DateTimeHelper.Instance.GetTimeNow());

    public static int GetRemainAdsGainShardToday(MountDetail data) =>
        data == null ? 0 : Remaining(Progress(data).gainShardHistory ??= [], data.myInfo.AdsDailyLimitTimeForShards);

    /// <summary>The video box of a battle's result opens by itself.</summary>
    public static bool CanOpenVipAutoRVBox(VipData data, VipLevelInfo? _info) =>
        data != null && _info is { isAutoOpenVideoReward: true }
        && (_info.numAutoOpenVideoRewardDaily < 0 || DataManager.Instance.dayCounts[DayCounts.VipChest] < _info.numAutoOpenVideoRewardDaily);

    public static bool IsClaimedTYLetter(ThankYouLetterHistory data, string _mailId) =>
        data?.ListClaimedMails?.Exists(letter => letter.Id == _mailId) ?? false;

    public static MetaEvent_PiggyBank_Stage? GetMetaPiggyBankStage(IEventData.Type type) =>
        DataManager.Instance.metaEvent_PiggyBankStages?.Find(stage => stage.myType == type);

    private static MountUnlockByAdsProgress Progress(MountDetail ship) => ship.mountUnlockByAdsProgress ??= new();

    /// <summary>
    /// Never below zero: a limit of 3 leaves 2 after one video and 0 after four. Asking also adds
    /// an empty entry for today, which leaves the total unchanged.
    /// </summary>
    private static int Remaining(List<MountUnlockByAdsElement> history, int limit) => Math.Max(limit - Today(history).listWatchedAds.Count, 0);

    /// <summary>
    /// Returns the entry that is in the list, so what callers add to it stays in the history.
    /// </summary>
    private static MountUnlockByAdsElement Today(List<MountUnlockByAdsElement> history)
    {
        string key = GetMountAdsKey();
        var today = history.Find(day => day.dateKey == key);
        if (today == null)
            history.Add(today = new() { dateKey = key });
        return today;
    }
}
