namespace Cindertide.Game;

public partial class TreasureHuntV2Data : IHomeFeature, IDeals
{
    private static readonly ResourceLogParams log = new("treasure_hunt", "null", "earn_rewards", "null");

    public NoticeBadgeType Notice =>
        !IsFeatureUnlocked ? NoticeBadgeType.None : TreasureLandDatas.Exists(land => land.IsOver) ? NoticeBadgeType.Red : HasNews || HasNewPlace ? NoticeBadgeType.Green : NoticeBadgeType.None;

    /// <summary>New isles come every day.</summary>
    public int NewsCount => IsFeatureUnlocked ? TreasureLandDatas.Count(land => land.IsOver) + (HasNewPlace ? 1 : 0) : 0;

    /// <summary>What the drones have found.</summary>
    public Deal Collect(TreasureLandV2Data land) => new("hunt", land.LandID)
    {
        Goods = land.Goods,
        Left = () => land.IsOver && TreasureLandDatas.Contains(land) ? 1 : 0,
        Mark = () => Finish(land),
        Log = log,
    };

    /// <summary>The same before its time.</summary>
    public Deal FinishNow(TreasureLandV2Data land)
    {
        int cost = land.GetRefreshCost();
        return new("hunt-now", land.LandID)
        {
            Price = [new(ItemInfo.ItemID.diamond, cost)],
            Goods = land.Goods,
            Left = () => land.IsHunting && TreasureLandDatas.Contains(land) ? 1 : 0,
            Mark = () =>
            {
                if (cost > 0)
                    ApplicationManager.LogEvent("treasure_hunt_speed_up", ("treasure_hunt_speed_up_cost", cost), ("treasure_hunt_time_remain", land.TimeLeft.TotalSeconds));
                Finish(land);
            },
            Log = new("treasure_hunt", "null", "finish_hunt", "null"),
            SpentOn = "treasure_speedup",
        };
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var hunt = DataManager.Instance.treasureHuntV2Data;
        return [.. hunt.TreasureLandDatas.Select(hunt.Collect), .. hunt.TreasureLandDatas.Select(hunt.FinishNow)];
    }

    /// <summary>One hunt is over, another one runs.</summary>
    static void IDeals.Prepare()
    {
        var hunt = DataManager.Instance.treasureHuntV2Data;
        hunt.CheckAndRefreshTreasureHuntIfNeeded();
        hunt.TreasureLandDatas.ForEach(land => land.StartHunt([]));
        hunt.TreasureLandDatas.FirstOrDefault()?.FinishHunt();
    }

    private void Finish(TreasureLandV2Data land)
    {
        land.FinishHunt();
        Leave(land);
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.FinishTreasureHunt, 1);
        ApplicationManager.LogEvent("treasure_hunt_collect_reward", ("treasure_hunt_location_id", land.LocationID));
    }
}
