using System.Globalization;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gacha wheel: each entry puts twenty rewards on it, which spins take off again.</summary>
public class GachaWheelConfigSO : DataAsset
{
    public const string PATH_FILE = "DataObject/GachaWheel/GachaWheelConfig";

    /// <summary>Tokens for one entry, or diamonds when they are missing.</summary>
    public int TicketEnterFee = 1, DiamondEnterFee = 100;

    public int DiamondSpin = 100;
    public int ExpGainPerSpin = 5;

    /// <summary>Spins at once.</summary>
    public int NumGachaPerTime = 5;

    /// <summary>A spin takes any of the prizes that hang in front, not the next ones in their order.</summary>
    public bool SpinsByLayers;

    /// <summary>Level 1 first.</summary>
    public List<GachaWheelLevelDefine> GachaWheelLevels = [];

    /// <summary>What completes the level at the index; past the end, the last one. -1 below it.</summary>
    public int GetRequiredExp(int levelIdx) => levelIdx < 0 || GachaWheelLevels.Count == 0 ? -1 : GachaWheelLevels[Math.Min(levelIdx, GachaWheelLevels.Count - 1)].MilestoneConfig[^1].ExpRequired;

    /// <summary>Puts the operators' rewards and milestones into the levels.</summary>
    public void MergeWithRemote()
    {
        for (int i = 0; i < GachaWheelLevels.Count; i++)
            GachaWheelLevels[i].ImportJson(FirebaseInit.GetValueRemoteConfig(string.Format(CultureInfo.InvariantCulture, FirebaseRemoteConfigKey.kLevelGachaWheelConfig, i + 1)));
    }

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var (level, number) in GachaWheelLevels.Select((level, i) => (level, i + 1)))
        {
            flaws.Expect(level.GenerateGachaResult() is { Count: GachaWheelLevelDefine.TotalSlot }, $"level {number} of the gacha wheel cannot fill its {GachaWheelLevelDefine.TotalSlot} places");
            flaws.Rewards(level.WheelPools.SelectMany(pool => pool.Rewards).Select(reward => reward.ConvertToWSReward()), $"level {number} of the gacha wheel");
            foreach (var milestone in level.MilestoneConfig)
                flaws.Rewards(milestone.Rewards, $"level {number} of the gacha wheel");
        }
        return flaws;
    }
}

public class GachaWheelLevelDefine
{
    /// <summary>Pools that one round draws from, once each.</summary>
    public const int GACHA_STEP = 5;

    public const int TotalSlot = 20;

    /// <summary>The last one completes the level.</summary>
    public List<MilestoneConfig> MilestoneConfig = [];

    public List<GachaWheelPool> WheelPools = [];

    /// <summary>The rewards of an entry in the order of their places; null when there are too few pools.</summary>
    public List<GachaRewardItem>? GenerateGachaResult()
    {
        if (WheelPools.Count < GACHA_STEP)
        {
            World.Current.Log.Error($"The gacha wheel has {WheelPools.Count} pools on one level, but needs {GACHA_STEP}");
            return null;
        }
        WheelPools.ForEach(pool => pool.ClearHistory());
        var rewards = new List<GachaRewardItem>();
        for (int i = 0; i < TotalSlot; i++)
        {
            var pool = WheelPools[i % GACHA_STEP];
            if (pool.Radomize() is { } reward)
                rewards.Add(reward);
            else
                World.Current.Log.Error($"The pool {pool.name} of the gacha wheel has too few rewards");
        }
        return rewards;
    }

    /// <summary>A text that cannot be read is reported and changes nothing.</summary>
    public void ImportJson(string rawJson)
    {
        if (!GameJson.TryRead(rawJson, "A level of the gacha wheel", out GachaWheelLevelDefine? remote))
            return;
        if (remote.MilestoneConfig is { Count: > 0 } milestones)
            AuthorsTables.Change(this, table => table.MilestoneConfig = milestones);
        foreach (var pool in remote.WheelPools ?? [])
        {
            if (pool is { Rewards.Count: > 0 } && WheelPools.Find(own => own.name == pool.name) is { } own)
                AuthorsTables.Change(own, table => table.Rewards = pool.Rewards);
        }
    }
}

public class GachaWheelPool
{
    public string name = "";
    public List<GachaRewardItem> Rewards = [];

    private readonly HashSet<GachaRewardItem> drawn = [];

    /// <summary>One that has not come since the history was cleared; null when there is none left.</summary>
    public GachaRewardItem? Radomize()
    {
        var reward = Weightable.Randomize(Rewards.FindAll(reward => reward.weight > 0 && !drawn.Contains(reward)));
        if (reward != null)
            drawn.Add(reward);
        return reward;
    }

    public void ClearHistory() => drawn.Clear();
}

public class GachaRewardItem : Weightable
{
    /// <summary>Its extent is the number of gold packs, for gold.</summary>
    public WSItemNum RewardItem = new();

    public WSRewardData ConvertToWSReward()
    {
        int quantity = RewardItem.quantity;
        if (RewardItem.itemId == ItemInfo.ItemID.gold)
        {
            float packs = float.TryParse(RewardItem.ExtentData, CultureInfo.InvariantCulture, out float factor) && factor > 0 ? factor : 1;
            quantity = (int)MathF.Round(packs * GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop);
        }
        return new(new StackableItemData(RewardItem.itemId, quantity, RewardItem.ExtentData));
    }
}

/// <summary>A prize for experience with the wheel.</summary>
public class MilestoneConfig
{
    public int ExpRequired;

    /// <summary>"item:quantity" joined by "/". Soul stones of any ship are those that the fireworks feature.</summary>
    public string rawRewards = "";

    [JsonIgnore]
    public List<WSRewardData> Rewards
    {
        get
        {
            var rewards = ItemText.ReadRewards(rawRewards, '/');
            if (DataManager.Instance?.metaEvent_Fireworks is { MainMount: not IMountInfo.MountType.None and var featured })
            {
                foreach (var reward in rewards.FindAll(reward => ItemInfo.IsShipShardItem(reward.item.infoId)))
                    reward.item.infoId = ItemInfo.ItemIdFromMountType(featured);
            }
            return rewards;
        }
    }
}

public partial class GameInformation
{
    public GachaWheelConfigSO GachaWheelConfig => Assets.Load<GachaWheelConfigSO>(GachaWheelConfigSO.PATH_FILE)!;
}
