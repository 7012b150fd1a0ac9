namespace Cindertide.Game;

// New maps for diamonds.
public partial class DungeonEvent_04_Data : IDeals
{
    /// <summary>Other floors from the first one, for one of the keys.</summary>
    public Deal OtherTower => new("tower_reset")
    {
        Price = [new(ItemInfo.ItemID.diamond, GameInformation.instance.mapTowerOfTrialsInfo.diamondNeedToRefresh)],
        Changes = [new("Dungeons/TowerStartOver", () => currentKey, currentKey - 1)],
        Left = () => CanReset ? currentKey : 0,
        Mark = () =>
        {
            StartOver();
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.ResetTowerTrialByDiamond, 1);
        },
        Log = new("tower-of-trial", "null", "reset", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => [DataManager.Instance.dungeonTowerOfTrialsData.OtherTower];

    static void IDeals.Prepare()
    {
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.MoveOn();
    }
}

public partial class DungeonEvent_SubmarineVolcano_Data : IDeals
{
    /// <summary>The way behind this region's.</summary>
    public Deal NextRegion => new("region_reset")
    {
        Price = [new(ItemInfo.ItemID.diamond, GetDiamondNeedToRefresh())],
        Changes = [new("UI/ProceedToNextRegion", () => resetCount, resetCount + 1)],
        Left = () => isStillActive ? 1 : 0,
        Mark = GoOn,
        Log = new("submarine-volcano", "null", "next-region", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.SubmarineVolcanoData is { } volcano ? [volcano.NextRegion] : [];
}
