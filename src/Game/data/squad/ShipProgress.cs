using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship's levels cost; the index is the level.</summary>
public class DOShipDataConfig : DataAsset
{
    public const string PATH_FILE = "DataObject/Ship/Ship Data Config";

    public List<int> goldNeedToUpLevel = [];

    public static DOShipDataConfig Instance => Assets.Load<DOShipDataConfig>(PATH_FILE)!;
}

/// <summary>The shards of its element that a ship's levels and stars take; above a table its last entry holds.</summary>
public class EvolveUpgradeCostData : DataAsset
{
    public const string PATH_FILE = "DataObject/EvolveUpgradeCostData";

    /// <summary>By the level that is reached.</summary>
    public List<int> upgradeShardCost = [];

    /// <summary>Entry i belongs to i + 1 stars.</summary>
    public List<int> evolveShardCost = [];

    public int GetUpgradeShardCost(int nextLevel) => upgradeShardCost[Math.Clamp(nextLevel, 0, upgradeShardCost.Count - 1)];

    public int GetEvolveeShardCost(int nextStar) => evolveShardCost[Math.Clamp(nextStar - 1, 0, evolveShardCost.Count - 1)];
}

/// <summary>Groups the evolution levels into rows of stars of one colour.</summary>
public class StarEvolutionSO : DataAsset
{
    public List<StarEvolutionDefine> ListStarDefs = [];

    /// <summary>Null above the last group.</summary>
    public StarEvolutionDefine? GetStarDefine(int levelEvolution)
    {
        int sum = 0;
        foreach (var group in ListStarDefs)
        {
            sum += group.StarCap;
            if (sum >= levelEvolution)
                return group;
        }
        return null;
    }

    /// <summary>The stars within the group.</summary>
    public int GetLevelEvolutionRatio(int levelEvolution)
    {
        foreach (var group in ListStarDefs)
        {
            if (group.StarCap >= levelEvolution)
                break;
            levelEvolution -= group.StarCap;
        }
        return levelEvolution;
    }
}

public class StarEvolutionDefine
{
    public Picture starImg;
    public int StarCap = 5;
}

public enum UnlockShipType
{
    None,
    VIP,
    Story_Mode,
    Combine_Ship,
    League,
}

/// <summary>How one ship is unlocked.</summary>
public class UnlockShipData
{
    public IMountInfo.MountType targetMount;
    public UnlockShipType unlockType;
    public int vipLevel;

    /// <summary>Index of the story map.</summary>
    public int storyStage;

    /// <summary>The ships to combine.</summary>
    public List<BonusCollectionMountData> sources = [];

    public PriceInfo.Currency costItem = PriceInfo.Currency.none;
    public int costValue;

    /// <summary>Beside the condition.</summary>
    public List<WSRewardData> Price => costValue == 0 ? [] : [new(PriceInfo.CurrencyToItemId(costItem), costValue)];

    public bool IsVip => unlockType == UnlockShipType.VIP;

    public bool IsStoryMode => unlockType == UnlockShipType.Story_Mode;

    public bool IsCombineShip => unlockType == UnlockShipType.Combine_Ship;

    public bool IsLeague => unlockType == UnlockShipType.League;

    /// <summary>Whether the player meets the condition now.</summary>
    public bool CanUnlock()
    {
        var save = DataManager.Instance;
        return unlockType switch
        {
            UnlockShipType.VIP => save.playerData.vipData.vipLevel >= vipLevel,
            UnlockShipType.Story_Mode => save.storyModeData.currentMap >= storyStage,
            UnlockShipType.Combine_Ship => sources.TrueForAll(source =>
                save.mountData.GetMountDetail(source.mountType) is { hasSummoned: true } ship && ship.levelEvolution >= source.star),
            UnlockShipType.League => save.mountData.GetMountDetail(targetMount) is { hasSummoned: false } ship && ship.soulStone >= ship.numSoulStonesNeedToSummon,
            _ => false,
        };
    }
}

/// <summary>A ship with the stars that something asks for.</summary>
public class BonusCollectionMountData
{
    public IMountInfo.MountType mountType;
    public int star;
}

public class UnlockShipDataSO : DataAsset
{
    public List<UnlockShipData> datas = [];
    private List<UnlockShipData> _shipUnlockedByStage;

    public List<UnlockShipData> ShipUnlockByStage => _shipUnlockedByStage ??= datas.FindAll(data => data.IsStoryMode);

    public UnlockShipData? GetMergeShipData(IMountInfo.MountType shipType) => datas.Find(data => data.targetMount == shipType);

    /// <summary>The ship that exactly this story map unlocks, or null.</summary>
    public UnlockShipData? CheckStageUnlockShip(int mapIndex) => ShipUnlockByStage.Find(data => data.storyStage == mapIndex);
}
