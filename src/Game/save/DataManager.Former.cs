/*
 * Carries the day's counts that older saves kept in separate sections over into dayCounts, where
 * each is stored under the name of its offer or count. SaveFormat.TakeFormer looks up the old
 * field, and when it returns null the present count stays as it is. Counts that once ran down are
 * turned round by subtracting what was left from the day's allowance.
 */
using System.Text.Json;

namespace Cindertide.Game;

// What earlier versions of the game saved elsewhere.
public partial class DataManager
{
    /// <summary>Each feature once counted its day by itself.</summary>
    private void TakeFormerCounts()
    {
        Take(videoAdData, "earnedWingCount", FreeOffers.Fuel.Name);
        Take(videoAdData, "earnedLuckyWheelCount", FreeOffers.WheelSpin.Name);
        Take(videoAdData, "coinDropRVCount", FreeOffers.MoreGold.Name);
        Take(gamePlayAdditionalRewardData, "numberOfRewardReceived", FreeOffers.BattleChest.Name);
        Take(endlessModeRewardData, "receivedRewardToday", DayCounts.GiftBox);
        Take(playerData, "usedFreeReviveSkipRvCount", FreeOffers.Revive.Name);
        Take(playerData, "usedFreeReviveCount", DayCounts.VipRevive);
        Take(playerData.vipData, "vipAutoOpenVideoRewardDailyCount", DayCounts.VipChest);
        // These two were counted down.
        if (SaveFormat.TakeFormer(luckyWheelData, "numberOfFreeRoll") is { } rolls)
            dayCounts[FreeOffers.WheelRoll.Name] = GameInformation.instance.luckyWheelInfo.numberOfFreeRollPerDay - rolls.GetInt32();
        if (SaveFormat.TakeFormer(this, "_freeDailyData") is { } gifts)
        {
            // With no row for the wheel, FirstOrDefault gives an element of kind Undefined, and
            // nothing counts as left. With an allowance of 3, a row with num 1 gives 2 used, and
            // no row gives 3.
            var wheel = gifts.GetProperty("lists").EnumerateArray().FirstOrDefault(row => row.GetProperty("type").ValueEquals(nameof(FreeDailyType.LuckyWheel)));
            dayCounts[$"{FreeOffers.WheelSpin.Name}.gift"] = FreeDailyData.Of(FreeDailyType.LuckyWheel) - (wheel.ValueKind == JsonValueKind.Object ? wheel.GetProperty("num").GetInt32() : 0);
        }
        if (SaveFormat.TakeFormer(this, "_listDropTokenTracker") is { } drops)
        {
            // Each item has its own key, so a second row with the same ItemId would replace the
            // first.
            foreach (var token in drops.EnumerateArray())
                dayCounts[DayCounts.DropsOf((ItemInfo.ItemID)token.GetProperty("ItemId").GetInt32())] = token.GetProperty("Count").GetInt32();
        }

        void Take(object record, string field, string name)
        {
            if (SaveFormat.TakeFormer(record, field) is { } count)
                dayCounts[name] = count.GetInt32();
        }
    }
}
