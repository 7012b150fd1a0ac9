using System.Globalization;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The board of the fireworks: slots to draw from, prizes for many draws, packs of tokens.</summary>
public class FireBase_MetaEvent_Fireworks_Value : FireBase_Event_Value
{
    /// <summary>With 2 at least two slots stay in play, and all rewards but one can be drawn at once.</summary>
    public int FormatVersion = 1;

    /// <summary>Once, when the player first sees the board: "item:quantity" joined by "/".</summary>
    public string introRewards = "";

    /// <summary>The first purchase of each pack gives twice the tokens. Another version begins anew.</summary>
    public bool activeDoubleFirstBuyToken;

    public int doubleFirstBuyTokenVersion;

    // In tokens.
    public int PriceDraw1 = 1, PriceDraw10 = 10;

    /// <summary>The board can be refilled when no more than this share of it is left.</summary>
    [Limits(0, 100)]
    public float PercentRefillAvailable = 50;

    public List<EventItemDropConfig> DropConfig = [];
    public int DropLimitDaily;
    public List<EventFireworksPackInfo> eventPackInfo = [];

    /// <summary>The first one is the featured reward.</summary>
    [Filled]
    public List<EventFireworksSlotConfig> SlotConfigs = [];

    public List<EventFireworksMilestoneConfig> TotalMilestone = [];

    /// <summary>For the rockets of one day; each day anew.</summary>
    public List<EventFireworksMilestoneConfig> DailyMilestone = [];
}

/// <summary>One place of the board. Its pool is written as <see cref="RewardPool"/> reads it.</summary>
public class EventFireworksSlotConfig : Weightable, IJudged
{
    public OffsetByStage listOffsetValue;

    [Filled, Pool]
    public string randomPools = "";

    /// <summary>What the player can choose instead.</summary>
    [Pool]
    public string wishList_v2 = "";

    /// <summary>How often it can come until the board is refilled.</summary>
    [Limits(0, 1000)]
    public int maxCount = 1;

    public int version = 1;

    /// <summary>Other weights for certain draws: "draw:weight" joined by "/".</summary>
    public string customWeight = "";

    /// <summary>Added after every draw.</summary>
    public float addWeight;

    /// <summary>The first draw at which it can come.</summary>
    public int minPull;

    // For a ship that the player has: its soul stones, and their weight.
    public int shardNum, shardWeight;

    /// <summary>Whoever chooses sees a ship in the sky.</summary>
    public IEnumerable<string> Problems() => wishList_v2 != "" && new PoolAttribute().Refuse(wishList_v2) == null
        && FBUtils.GetListRewardFromPool(RewardPool.Parse(wishList_v2)).Find(static wish => wish.ShipOrStones == IMountInfo.MountType.None) is { } wrong
        ? [$"wishList_v2 has {wrong}, which is neither a ship nor its soul stones"] : [];
}

/// <summary>A prize for a number of draws: "item:quantity" joined by "/".</summary>
public class EventFireworksMilestoneConfig
{
    public int DrawRequired;
    public string rawRewards = "";

    [JsonIgnore]
    public List<WSRewardData> Rewards => ItemText.ReadRewards(rawRewards, '/');
}

public class EventFireworksPackInfo : IJudged
{
    public string packId = "";

    /// <summary>"item:quantity" joined by "&amp;".</summary>
    public string rewardText = "";

    /// <summary>Of the day's first purchase, its second ...: "currency:amount" joined by "/". Empty for a pack of the store.</summary>
    [Prices]
    public string listPrices = "";

    [JsonIgnore]
    public List<WSRewardData> rewards => ItemText.ReadRewards(rewardText, '&');

    public IEnumerable<string> Problems() => listPrices == "" && new ProductAttribute().Refuse(packId) is { } reason ? [$"packId {reason}"] : [];
}

/// <summary>The fortune tree: ways of rewards that are bought one after the other.</summary>
public class FireBase_MetaEvent_RoadGift_Value : FireBase_Event_Value
{
    /// <summary>How many trees follow each other; 0 for no end.</summary>
    public int SeasonLoop;

    /// <summary>The trees, in the order in which they come.</summary>
    [Filled]
    public List<List<EventRoadGiftPathItem>> PathConfig = [];

    public int PathVersion = 1;
    public List<EventItemDropConfig> DropConfig = [];
    public EventSubmarineVolcanoPackInfo eventPackInfo = new();
    public int maxAdsEarnEventPackPerDay;

    // New trees a day.
    [Limits(0, 1000)]
    public int freeRefreshDaily, maxRefreshDaily;

    public DailyShopInfo exchangeShop = new();
    public TradedShips tradedShips = new();
}

/// <summary>One fruit of the tree.</summary>
public class EventRoadGiftPathItem
{
    public bool isEnd;

    /// <summary>Ten times its row, plus its place in the row from 0 to 9. Rows count from 1.</summary>
    public int node;

    [Pool]
    public string randomPools = "";

    /// <summary>One price for each row of the pool.</summary>
    [Prices]
    public string price = "";

    public OffsetByStage listOffsetValue;

    /// <summary>What it opens.</summary>
    public List<int> nextNode = [];

    public int version = 1;
}

/// <summary>What enemies drop for an event.</summary>
public class EventItemDropConfig
{
    public ItemInfo.ItemID ItemID;

    /// <summary>Holds one of the words "story", "league", "toweroftrial", "dungeon" and "expedition".</summary>
    public string mode = "";

    /// <summary>Bosses, monsters and magic chests, joined by "/": the chance from 0 to 1, the least and the most, as in "1:2:3".</summary>
    public string config = "";

    public int limitPerWave;
    public int limitPerDay = -1;
    public int startStage = -1;

    /// <summary>Seconds of battle in a day, from and to: "0/3600". Without it the token drops at any time.</summary>
    public string timeBattle = "";

    private MapDetail.ItemDropConfig? drops;

    [JsonIgnore]
    public GamePlayMode GamePlayMode => modes.Find(known => mode.Contains(known.Word, StringComparison.OrdinalIgnoreCase)).Mode;

    [JsonIgnore]
    public RandomValue? LimitTimeBattle => ReadRange(timeBattle.Split('/'), 0);

    /// <summary>Null where the text does not tell all three.</summary>
    [JsonIgnore]
    public MapDetail.ItemDropConfig? DropConfig => drops ??= ReadDrops();

    private static readonly List<(string Word, GamePlayMode Mode)> modes =
    [
        ("story", GamePlayMode.StoryMode), ("league", GamePlayMode.Endless), ("toweroftrial", GamePlayMode.TowerOfTrials),
        ("dungeon", GamePlayMode.ShipDungeon), ("expedition", GamePlayMode.Expeditionary), ("", GamePlayMode.None),
    ];

    private MapDetail.ItemDropConfig? ReadDrops()
    {
        if (config.Split('/') is not [var boss, var monster, var chest, ..])
            return null;
        var read = new MapDetail.ItemDropConfig();
        (read.bossDropPercent, read.bossDropLimit) = ReadDrop(boss);
        (read.monsterPercent, read.monsterDropLimit) = ReadDrop(monster);
        (read.magicChestDropPercent, read.magicChestDropLimit) = ReadDrop(chest);
        // An expedition without a chance for its bosses is a slip of the operators.
        if (GamePlayMode == GamePlayMode.Expeditionary && read.bossDropPercent <= 0)
            read.bossDropPercent = 1;
        return read;
    }

    private static (float Chance, RandomValue Amount) ReadDrop(string text)
    {
        string[] fields = text.Split(':');
        return ReadRange(fields, 1) is { } amount && float.TryParse(fields[0], CultureInfo.InvariantCulture, out float chance) ? (chance, amount) : (0, new());
    }

    private static RandomValue? ReadRange(string[] fields, int first) =>
        fields.Length > first + 1 && float.TryParse(fields[first], CultureInfo.InvariantCulture, out float min) && float.TryParse(fields[first + 1], CultureInfo.InvariantCulture, out float max)
            ? new(min, max)
            : null;
}

/// <summary>Packs of an event that follow each other; each can be bought, or earned with videos.</summary>
public class EventSubmarineVolcanoPackInfo
{
    public List<EventSubmarineVolcanoPackLevelInfo> levels = [];

    /// <summary>Another one begins at the first pack again.</summary>
    public string eventDungeonPackEventId = "";
}

public class EventSubmarineVolcanoPackLevelInfo
{
    /// <summary>"item:quantity" joined by "&amp;".</summary>
    public string rewardText = "";

    public string packId = "";

    [Product]
    public string iapPackId = "";

    /// <summary>Videos that open it; 0 for none.</summary>
    public int adsRequire;

    public string saleText = "";

    [Product]
    public string overwriteAndroidPackId = "";

    [JsonIgnore]
    public string IAPPackId => overwriteAndroidPackId != "" ? overwriteAndroidPackId : iapPackId;

    [JsonIgnore]
    public List<WSRewardData> rewards => ItemText.ReadRewards(rewardText, '&');
}

public class PiggyConfigData
{
    public int diamondLimit;

    /// <summary>Of the diamonds that the player spends.</summary>
    [Limits(0, 100)]
    public int percentOfDiamondSaved;

    /// <summary>What the pack is worth, as its screen shows it.</summary>
    public float multiplyValue;

    [Product]
    public string packId = "";
    public int vipPoint;
}

/// <summary>The quest of a new player's first days.</summary>
public class EventNewbieQuestSO
{
    public List<EventNewbieQuestDayData> dayData = [];
    public List<EventNewbieQuestMilestoneData> milestoneData = [];
}

public class EventNewbieQuestDayData
{
    public List<MissionInfomation> missionList = [];
}

/// <summary>A mission of the first days.</summary>
public class EventNewbieQuest_MissionInformation : MissionInfomation
{
    /// <summary>Only what is done on its own day counts.</summary>
    public bool isDailyQuest;

    /// <summary>A new target also holds for who has it already.</summary>
    public bool isForceUpdate;
}

public class EventNewbieQuestMilestoneData
{
    /// <summary>Tokens of the quest.</summary>
    public int tokenRequire;

    public List<WSRewardData> rewards = [];
}

public partial class GameInformation
{
    private EventNewbieQuestSO newbieQuest;

    public EventNewbieQuestSO EventNewbieQuestConfig => newbieQuest ??= new()
    {
        dayData = MissionCatalogue.QuestDays().ConvertAll(missions => new EventNewbieQuestDayData { missionList = missions }),
        milestoneData = MissionCatalogue.QuestPrizes(),
    };
}
