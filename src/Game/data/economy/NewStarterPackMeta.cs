using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The gifts for new players: each stands for a while, and leads to the next ones when it is taken or has gone. Operators can replace all of it.</summary>
public sealed class NewStarterPackMeta : IJudged
{
    /// <summary>Every player gets these.</summary>
    public List<string> startNodeIds = [];

    public List<NewStarterPackNodeDesign> nodeDatas = [];
    public List<NewStarterPackReward> rewardNodeDatas = [];

    public static NewStarterPackMeta Current => RemoteTables.Get<NewStarterPackMeta>(FirebaseRemoteConfigKey.kNewStarterpackData);

    public IEnumerable<string> Problems() =>
        nodeDatas.Where(node => !rewardNodeDatas.Exists(content => content.nodeId == node.nodeId)).Select(node => $"rewardNodeDatas has nothing for {node.nodeId}");

    public NewStarterPackNodeDesign? GetNodeDesignFromId(string id) => nodeDatas.Find(node => node.nodeId == id);
}

public sealed class NewStarterPackNodeDesign
{
    /// <summary>Stays until it is taken.</summary>
    private const int Forever = -1;

    public string nodeId = "";

    /// <summary>A term.</summary>
    public string nodeName = "";

    /// <summary>The furthest map of the story, and the player's level, from which it can open.</summary>
    public int unlockStage, unlockLevel;

    public int dayFromLastPay;

    /// <summary>It opens by itself with its map, whatever else it asks for.</summary>
    public bool triggerByStage;

    public bool requireNonPayingUser;

    /// <summary>Seconds.</summary>
    public int duration = Forever;

    /// <summary>Seconds until one that it leads to can open.</summary>
    public int nextPackCooldown;

    public List<string> ifExpireNodeIds = [], ifBuyNodeIds = [];

    [Product]
    public string androidPackId = "";

    public bool IsForever => duration == Forever;

    public string Name => Terms.Get(nodeName);

    public bool IsReachRequire
    {
        get
        {
            var save = DataManager.Instance;
            return (DateTimeHelper.Instance.GetTimeNow() - save.playerData.GetLastPurchaseIapTime).Days >= dayFromLastPay
                && save.storyModeData.currentMap >= unlockStage && save.playerData.level >= unlockLevel && !(requireNonPayingUser && save.isPayingUser);
        }
    }

    private NewStarterPackReward? Content => NewStarterPackMeta.Current.rewardNodeDatas.Find(content => content.nodeId == nodeId);

    /// <summary>What it is worth, in percent of its price; 0 says nothing about it.</summary>
    public int Sale => Content?.sale ?? 0;

    public List<WSRewardData> GetReward() => Content?.GetReward() ?? [];
}

/// <summary>What is in one of them.</summary>
public sealed class NewStarterPackReward : IJudged
{
    public string nodeId = "";

    /// <summary>"item:quantity&amp;item:quantity".</summary>
    [Items('&')]
    public string rewards = "";

    public ShipRewardDesignData? shipRewardData;
    public List<DroneRewardDesignData> droneRewardDatas = [];
    public List<EquipmentRewardDesignData> equipmentDatas = [];
    public int sale;

    /// <summary>Drones and gear are drawn once: what is shown is what comes.</summary>
    private List<WSRewardData>? drawn;

    public IEnumerable<string> Problems() =>
        rewards == "" && shipRewardData is not { shipId: not IMountInfo.MountType.None, star: > 0 } && droneRewardDatas.Count + equipmentDatas.Count == 0 ? ["nothing is in the pack"] : [];

    /// <summary>The ship first; its soul stones for who has it.</summary>
    public List<WSRewardData> GetReward()
    {
        drawn ??=
        [
            .. droneRewardDatas.Select(drone => UtilitiesForWebserviceOffline.CreateRewardPet((IPetInfo.PetType)(drone.petId + 1), drone.star, null)).OfType<WSRewardData>(),
            .. equipmentDatas.Select(gear => UtilitiesForWebserviceOffline.CreateRewardEquipment(gear.Id, gear.Rarity, null)).OfType<WSRewardData>(),
        ];
        List<WSRewardData> all = [.. drawn.Select(reward => FBUtils.DeepClone(reward)!), .. ItemText.ReadRewards(rewards, '&')];
        if (shipRewardData is { shipId: not IMountInfo.MountType.None, star: > 0 } ship)
            all.Insert(0, ship.Reward);
        return all;
    }
}

public sealed class ShipRewardDesignData
{
    public IMountInfo.MountType shipId;
    public int star, level = 1;

    /// <summary>Soul stones for who has the ship.</summary>
    public int shardReplace;

    public WSRewardData Reward => DataManager.Instance.mountData.GetMountDetail(shipId) is { hasSummoned: true }
        ? new(GameInformation.instance.GetMountShardId(shipId), shardReplace)
        : new() { rewardMount = shipId, extendData = Markup.Number(star), extendData2 = Markup.Number(level) };
}

public sealed class DroneRewardDesignData
{
    /// <summary>One less than the kind.</summary>
    [Drone(IPetInfo.PetType.Pet_00)]
    public int petId;

    public int star;
}

public sealed class EquipmentRewardDesignData
{
    [Gear]
    public ItemInfo.ItemID Id;

    public Rarity Rarity;
}
