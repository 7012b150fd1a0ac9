using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How eggs hatch: what can be sped up, and where more nests come from.</summary>
public class TimeBoxConfig
{
    /// <summary>Speed-ups a day.</summary>
    [Limits(0, 1000)]
    public int maxSkipTimePerDay;

    /// <summary>That one speed-up takes off.</summary>
    public int skipTimeInSeconds;

    /// <summary>Days that a hired nest lasts.</summary>
    [Limits(1, 3650)]
    public int dayHireSlot;

    public int diamondHireSlot;
    public int monthlyCardAddSlot;
    public int superMonthlyCardAddSlot;
    public int battlePassPremiumAddSlot;

    /// <summary>Store packs that add a nest for good.</summary>
    public List<IAPGainOpenerDefine> IAPPacks = [];
}

public class IAPGainOpenerDefine
{
    public EggStoreData.ESOURCE_INCREASE_SLOT source;

    [Product]
    public string androidPackId = "";

    public string PackID => androidPackId;
}

public class DOTimeBoxConfig : DataAsset
{
    public const string PATH_FILE = "DataObject/DOTimeBoxConfig";

    public TimeBoxConfig defaultDesign = new();

    public static DOTimeBoxConfig Instance => Assets.Load<DOTimeBoxConfig>(PATH_FILE)!;

    /// <summary>The operators' design, if there is one; else the built-in one.</summary>
    public TimeBoxConfig GetConfig() => RemoteTables.Get(FirebaseRemoteConfigKey.kTimeBoxConfig, defaultDesign);
}

/// <summary>What one kind of egg or box gives: one reward from each pool.</summary>
public class TimeBoxRewardSO : DataAsset
{
    public List<TimeBoxPoolRewardData> pool = [];

    /// <summary>Terms, one for each pool.</summary>
    public List<string> poolName = [];
}

public class TimeBoxPoolRewardData
{
    public List<RewardTimeBoxWeightData> rewards = [];

    public float GetTotalWeight() => rewards.Sum(reward => reward.WeightGetter);
}

public class RewardTimeBoxWeightData : Weightable
{
    /// <summary>The square of a stage is divided by it to get the growth's exponent.</summary>
    private const float StageSquare = 773.1239f;

    public WSRewardData reward = new();

    /// <summary>How fast the quantity grows with the story; 0 for not at all.</summary>
    public float growthRate;

    /// <summary>What the entry gives at the stage that the player has reached. Don't change it: it may be the table's own.</summary>
    public WSRewardData GetCurrentReward()
    {
        if (reward.equipmentCount >= 2)
            return UtilitiesForWebserviceOffline.CreateRewardEquipment(reward.equipment.infoId, reward.equipment.rarity, null) ?? reward;
        if (reward.petCount >= 2)
            return UtilitiesForWebserviceOffline.CreateRewardPet(reward.pet.petType, reward.pet.levelEvolution, null) ?? reward;
        if (reward.type != WSRewardData.RewardType.item)
            return reward;
        if (reward.item.infoId == ItemInfo.ItemID.gold)
            return reward.ConvertIfGold();
        if (growthRate <= 0)
            return reward;
        float stage = DataManager.Instance?.storyModeData.currentMap ?? 0;
        int quantity = (int)(MathF.Pow(1 + growthRate, stage * stage / StageSquare) * reward.item.quantity);
        if (reward.minMaxValue is { max: not 0 } range && range.max < quantity)
            quantity = (int)range.max;
        var grown = DeepCopy.Of(reward);
        grown.item.quantity = quantity;
        return grown;
    }
}
