using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of one ship.</summary>
public class IMountInfo : DataAsset
{
    public enum MountType
    {
        None,
        Pombrel_00, Pombrel_01, Pombrel_02, Pombrel_03, Pombrel_04, Pombrel_05, Pombrel_06, Pombrel_07, Pombrel_08, Pombrel_09,
        Pombrel_12, Pombrel_13, Pombrel_14, Pombrel_15, Pombrel_16, Pombrel_17, Pombrel_18, Pombrel_19, Pombrel_20, Pombrel_21,
        Pombrel_22, Pombrel_23,
        PombrelLegendary_06 = 10000,
        Ship_Bluefin,
        Ship_JadeTurtle,
    }

    public MountType mountType;
    public string mountNameTerm = "";
    public int OrderInList;

    public Picture? AvatarIcon;
    public int basicRarity;
    public string descriptionTerm = "";
    public ICharacterController.Element element;
    public int basicLevel = 1;

    /// <summary>The stars of a new ship; it never has fewer.</summary>
    public int basicLevelEvolution = 1;

    /// <summary>Level-up pickups that count in one battle.</summary>
    public int maxItemLevelUpCanCollect = 10;

    /// <summary>Entry i belongs to i + 1 stars. A ship has at most that many stars.</summary>
    public List<ModelInfo> models = [];

    public GunInfo gunInfo;
    public ActiveSkillData activeSkill;
    public PassiveSkillData passiveSkill;
    public BonusEffectData bonusEffectData;

    /// <summary>The ship exists in the game.</summary>
    public bool canEnable = true;

    /// <summary>Of the store; empty when it is not sold.</summary>
    public string iapProductID = "";

    // For watched videos.
    public bool supportUnlockByAds;
    public int AdsRequirement;
    public int AdsDailyLimit;
    public bool supportUnlockShards;
    public int ShardPerAds;
    public int AdsDailyLimitTimeForShards;

    // For diamonds, offered from a story map on.
    public bool supportUnlockByStage;
    public int diamondUnlock;

    // For event tokens.
    public bool supportTokenEvent;
    public int tokenRequired;
    public bool supportTokenEventAndShard;

    private Picture? cacheBigAvatar;

    /// <summary>For those who know that it is in the game; see <see cref="DOListShip.GetMountInfo"/>.</summary>
    public static IMountInfo Of(MountType type) => DOListShip.Instance.GetMountInfo(type) ?? throw new KeyNotFoundException($"There is no ship {type}");

    public string mountName => Terms.Get(mountNameTerm);

    public string description => Terms.Get(descriptionTerm);

    /// <summary>The picture of the first model that has one.</summary>
    public Picture? GetBigAvatar() => cacheBigAvatar ??= models.Select(model => model.icon).FirstOrDefault(icon => icon != null);

    public void SyncWithRemote(ShipCustomInfo custom)
    {
        if (custom == null)
            return;
        AuthorsTables.Change(this, ship =>
        {
            ship.supportUnlockByAds = custom.supportUnlockByAds;
            ship.AdsRequirement = custom.AdsRequirement;
            ship.AdsDailyLimit = custom.AdsDailyLimit;
            ship.supportUnlockShards = custom.supportUnlockShards;
            ship.ShardPerAds = custom.ShardPerAds;
            ship.AdsDailyLimitTimeForShards = custom.AdsDailyLimitTimeForShards;
        });
    }
}

/// <summary>What the remote value "customShipInfo" says about one ship.</summary>
public class ShipCustomInfo
{
    public IMountInfo.MountType shipId;
    public bool supportUnlockByAds;
    public int AdsRequirement;
    public int AdsDailyLimit;
    public bool supportUnlockShards;
    public int ShardPerAds;
    public int AdsDailyLimitTimeForShards;
}

/// <summary>What the remote value "customShipShardData" says about one ship.</summary>
public class ShipShardCustomData
{
    /// <summary>The name of the type.</summary>
    public string shipId;

    public int shardNeedToUnlock;

    /// <summary>By the stars that the ship has.</summary>
    public List<int> shardNeedToEvolve;

    /// <summary>Null for a ship with the usual prices.</summary>
    public static ShipShardCustomData? GetCustomShardData(IMountInfo.MountType mountType) =>
        RemoteTables.Get<List<ShipShardCustomData>>(FirebaseRemoteConfigKey.kCustomShipShardData).Find(ship => ship.shipId == mountType.ToString());
}
