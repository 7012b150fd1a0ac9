namespace Cindertide.Game;

/// <summary>What rewarded videos bring at the player's stage: more of them a day, and shorter waits for free chests.</summary>
public static partial class RewardAdHelper
{
    /// <summary>There are no videos here: what one would bring is given at once, and is told as one.</summary>
    public static void LogFreeReward(string placement, bool hasMilestones = true, bool countsForMissions = false)
    {
        if (hasMilestones && ++CountAdjustStorage.Instance.Data.countAdComplete is 1 or 10 or 20 or 50)
            ApplicationManager.LogEvent($"ad_complete_{CountAdjustStorage.Instance.Data.countAdComplete}");
        ApplicationManager.LogEvent("ad_complete", ("placement", placement));
        InterstitialAdHelper.Instance.Watched(placement);
        if (countsForMissions)
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.WatchAd, 1);
    }

    /// <summary>The first rule that reaches as far as the player has come, else the last one for the player's kind.</summary>
    public static RewardRule GetCurrentRule()
    {
        if (DataManager.Instance is not { } save)
            return Default();
        int map = save.storyModeData.currentMap;
        var rules = RemoteTables.Get<List<RewardRule>>(FirebaseRemoteConfigKey.kCustomRewardRuleByStage);
        return rules.Find(rule => rule.toStage >= map && rule.userType == save.userType) ?? rules.FindLast(rule => rule.userType == save.userType) ?? Default();
    }

    private static RewardRule Default()
    {
        var shop = GameInformation.instance.shopInfo;
        return new()
        {
            timeChestDroneNormal = shop.freeEggDroneCountdownTime,
            timeChestEquipmentNormal = shop.freeEggEquipmentCountdownTime,
            timeChestDronePremium = shop.freePremiumEggDroneCountdownTime,
            timeChestEquipmentPremium = shop.freePremiumEggEquipmentCountdownTime,
            timeChestShipShard = shop.freePremiumEggDroneCountdownTime,
        };
    }
}

/// <summary>The rule up to one map of the story, for players who have paid something or for the others.</summary>
public class RewardRule
{
    public string userType = "";
    public int toStage;

    // More videos a day.
    public int addGoldTurn, addGemTurn, addEnergyTurn, addLuckyWheelTurn, addQuickPatrolTurn;

    // Seconds.
    public int timeChestDroneNormal, timeChestEquipmentNormal, timeChestDronePremium, timeChestEquipmentPremium, timeChestShipShard;

    // Free chests until their wait begins.
    public int numAddFreeNormalDroneChest = 1, numAddFreeNormalEquipmentChest = 1, numAddFreePremimumDroneChest = 1, numAddFreePremimumEquipmentChest = 1, numAddFreeShipShardChest = 1;
}
