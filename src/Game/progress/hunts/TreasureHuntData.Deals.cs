namespace Cindertide.Game;

public partial class TreasureHuntData : IDeals
{
    private static readonly ResourceLogParams log = new("treasure-hunt", "null", "claim-reward", "null");

    /// <summary>Other lands at once.</summary>
    public Deal Refresh => new("ship-hunt-refresh")
    {
        Price = Table.refreshPrice.Things(),
        Changes = [new("TreasureHunt/MayHold", () => idCount, idCount + treasureLandDatas.Count(land => land.status == TreasureLandData.Status.New))],
        Left = () => treasureLandDatas.Count(land => land.status == TreasureLandData.Status.New),
        Mark = () =>
        {
            ApplicationManager.LogEvent("treasure_hunt_refresh", ("player_lv", DataManager.Instance.playerData.level));
            RefreshNewTreasureLand();
        },
    };

    /// <summary>A place for one more ship; it stays open.</summary>
    public Deal Unlock(TreasureLandData land) => new("ship-hunt-place", treasureLandDatas.IndexOf(land))
    {
        Price = Table.PriceOf(treasureLandDatas.IndexOf(land)).Things(),
        Changes = [new("TreasureHunt/StaysOpen", () => land.isUnlocked ? 1 : 0, 1)],
        Left = () => land.isUnlocked ? 0 : 1,
        Mark = () =>
        {
            land.isUnlocked = true;
            ApplicationManager.LogEvent("treasure_hunt_unlock", ("slot_id", treasureLandDatas.IndexOf(land)), ("player_lv", DataManager.Instance.playerData.level));
        },
    };

    /// <summary>What the ship has found; before its time for diamonds.</summary>
    public Deal Claim(TreasureLandData land)
    {
        var status = land.status;
        double seconds = status == TreasureLandData.Status.Hunting ? Math.Max(0, (land.endTime - Now).TotalSeconds) : 0;
        int price = (int)Math.Ceiling(seconds / GameInformation.instance.timeFor1DiamondInTreasureHunt);
        return new("ship-hunt", treasureLandDatas.IndexOf(land))
        {
            Price = [new(ItemInfo.ItemID.diamond, price)],
            Goods = land.Goods,
            // A ship that has come back while the player thought about the price brings it for nothing.
            Left = () => status is TreasureLandData.Status.Hunting or TreasureLandData.Status.FinishHunting && land.status == status && treasureLandDatas.Contains(land) ? 1 : 0,
            Mark = () =>
            {
                int place = treasureLandDatas.IndexOf(land);
                var stone = land.rewards.Find(ItemInfo.IsShipShardItem);
                // Spelt as those who read it know it.
                ApplicationManager.LogEvent(
                    status == TreasureLandData.Status.Hunting ? "treasure_hunt_complete" : "treasture_hunt_complete", ("slot_id", place), ("element", land.element),
                    ("soulstone", (int)stone), ("player_lv", DataManager.Instance.playerData.level), ("price", price));
                DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.FinishTreasureHunt, 1);
                treasureLandDatas[place] = GenerateLand();
            },
            Log = log,
        };
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var hunt = DataManager.Instance.treasureHuntData;
        return [hunt.Refresh, .. hunt.treasureLandDatas.Select(hunt.Unlock), .. hunt.treasureLandDatas.Select(hunt.Claim)];
    }

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        save.treasureHuntData.RefreshData();
        save.treasureHuntData.treasureLandDatas[0].StartHunting(save.mountData.currentMountDetail, 3000);
    }
}
