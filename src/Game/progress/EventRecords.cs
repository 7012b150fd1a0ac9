namespace Cindertide.Game;

/// <summary>An event that comes again each season and keeps what an ended season left.</summary>
public abstract partial class SeasonalEventData : IEventData
{
    private int _operatingSeason = 1;

    protected SeasonalEventData()
    {
    }

    protected SeasonalEventData(WSEventData description) : base(description)
    {
    }

    public int OperatingSeason => _operatingSeason;

    public virtual bool IsEventActive => isStillActive && !IsEventPause;

    public override bool IsForgottenAtItsEnd => false;

    public void SetOperatingSeason(int season) => _operatingSeason = season;

    /// <summary>The id is the number of the season. A later one that the save knows is not taken back.</summary>
    public override bool Continues(WSEventData description) => eventHash == ApplicationManager.SeasonHash && OperatingSeason >= DataHelper.ReadInt(description.eventId);

    public override void Begin(WSEventData description) => SetOperatingSeason(DataHelper.ReadInt(description.eventId));
}

public partial class MetaEvent_04_Data : IEventData
{
    public MetaEvent_04_Data() { }

    public MetaEvent_04_Data(WSEventData description) : base(description) { }
}

public partial class MetaEvent_05_Data : IEventData
{
    public MetaEvent_05_Data() { }

    public MetaEvent_05_Data(WSEventData description) : base(description) { }
}

public partial class MetaEvent_18_Data : IEventData
{
    public MetaEvent_18_Data() { }

    public MetaEvent_18_Data(WSEventData description) : base(description) { }
}

public partial class MetaEvent_19_Data : IEventData
{
    public MetaEvent_19_Data() { }

    public MetaEvent_19_Data(WSEventData description) : base(description) { }
}

/// <summary>The piggy bank: it saves a share of the diamonds that the player spends, level by level.</summary>
public partial class MetaEvent_20_Data : IEventData
{
    public bool didBuyPiggyBank;

    public MetaEvent_20_Data() { }

    public MetaEvent_20_Data(WSEventData description) : base(description) { }

    public int OperatingSeason => 1;

    public override void Begin(WSEventData description)
    {
        DataManager.Instance.playerData.piggyLevelIndex = 0;
        DataManager.Instance.playerData.listPiggySpent = [];
    }

    public virtual int MaxPiggyLevel => Levels.Count;

    /// <summary>All levels are broken.</summary>
    public bool IsEventFinished => didBuyPiggyBank || DataManager.Instance.playerData.piggyLevelIndex >= MaxPiggyLevel;

    private static List<PiggyConfigData> Levels => GameInformation.instance.PiggyBankLevels;

    /// <summary>0 for a level that does not exist.</summary>
    public virtual float DiamondLimit(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.diamondLimit ?? 0;

    /// <inheritdoc cref="DiamondLimit"/>
    public virtual float PercentOfDiamondSaved(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.percentOfDiamondSaved ?? 0;
}

/// <summary>A piggy bank that fills with the story's battles.</summary>
public partial class MetaEvent_PiggyBank_Stage : IEventData
{
    public float diamondAdded;
    public int diamondLimit;
    public bool bought;
    public int winScore;
    public int loseScore;

    public MetaEvent_PiggyBank_Stage() { }

    public MetaEvent_PiggyBank_Stage(WSEventData description) : base(description) { }
}

/// <summary>The first purchase of each diamond pack counts twice.</summary>
public partial class MetaEvent_DoubleFirstBuyDiamond : IEventData
{
    public int isActive;
    public List<string> boughtPack = [];

    public MetaEvent_DoubleFirstBuyDiamond() { }

    public MetaEvent_DoubleFirstBuyDiamond(WSEventData description) : base(description) { }

    public bool CanBuyX2(string packId) => !boughtPack.Contains(packId);
}

public partial class MetaEvent_ShipShardChest : IEventData
{
    public MetaEvent_ShipShardChest() { }

    public MetaEvent_ShipShardChest(WSEventData description) : base(description) { }
}

/// <summary>The fortune tree.</summary>
public partial class MetaEvent_RoadGiftData : SeasonalEventData
{
    public enum STATUS
    {
        NONE,
        LOCKED,
        AVAILABLE,
        PURCHASED,
    }

    public MetaEvent_RoadGiftData() { }

    public MetaEvent_RoadGiftData(WSEventData description) : base(description) { }

    /// <summary>The season's trees.</summary>
    public FireBase_MetaEvent_RoadGift_Value RemoteConfig { get; private set; } = new();

    public bool IsEventUnlocked => RemoteConfig.stageUnlock is > 0 and var stage && DataManager.Instance.storyModeData.currentMap >= stage;

    public List<EventItemDropConfig> EventDropConfig => RemoteConfig.DropConfig;

    public override string ReportedAs => "fortune-tree";

    public override IEnumerable<EventItemDropConfig> Drops => IsEventUnlocked ? EventDropConfig ?? [] : [];

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_RoadGift_Value>() ?? RemoteConfig;

    public override void ValidateData() => ValidateShop();

    public void ValidateShop()
    {
    }
}

public partial class MetaEvent_FireworksData : SeasonalEventData
{
    public MetaEvent_FireworksData() { }

    public MetaEvent_FireworksData(WSEventData description) : base(description) { }

    public bool IsEventUnlocked => RemoteConfig.stageUnlock is > 0 and var stage && DataManager.Instance.storyModeData.currentMap >= stage;

    /// <summary>The season's board.</summary>
    public FireBase_MetaEvent_Fireworks_Value RemoteConfig { get; private set; } = new();

    /// <summary>The ship that the board features.</summary>
    public IMountInfo.MountType MainMount => RemoteConfig.MainMount;

    public override string ReportedAs => "fireworks";

    public override IEnumerable<EventItemDropConfig> Drops
    {
        get
        {
            var drops = IsEventUnlocked ? RemoteConfig.DropConfig ?? [] : [];
            drops.ForEach(drop => drop.limitPerDay = RemoteConfig.DropLimitDaily);
            return drops;
        }
    }

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_Fireworks_Value>() ?? RemoteConfig;
}

public partial class MetaEvent_GachaWheelData : SeasonalEventData
{
    public MetaEvent_GachaWheelData() { }

    public MetaEvent_GachaWheelData(WSEventData description) : base(description) { }
}

public partial class MetaEvent_NewbieQuest
{
    public void ValidateData()
    {
    }
}

/// <summary>Enemies drop the letters of a word.</summary>
public partial class EventInGame_04_Data : IEventData
{
    private const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>In capitals, without spaces.</summary>
    public string wordEvent = "";

    // 0 to 100.
    public float percentDropRateFromMagicChest;
    public float percentDropRateFromBoss;

    /// <summary>Letters that the player has, from A to Z.</summary>
    public List<int> listGlobalQuantity = [.. new int[Alphabet.Length]];

    public EventInGame_04_Data() { }

    public EventInGame_04_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        if (ReadData<Settings>() is not { } settings)
            return;
        wordEvent = settings.wordEvent.ToUpperInvariant().Replace(" ", "");
        (percentDropRateFromMagicChest, percentDropRateFromBoss) = (settings.percentDropRateFromMagicChest, settings.percentDropRateFromBoss);
    }

    /// <summary>After a battle.</summary>
    public void SetWordItemCollected(string letters)
    {
        foreach (char letter in letters.ToUpperInvariant())
        {
            if (Alphabet.IndexOf(letter) is >= 0 and var place)
                listGlobalQuantity[place]++;
        }
    }

    private sealed class Settings
    {
        public string wordEvent = "";
        public float percentDropRateFromMagicChest;
        public float percentDropRateFromBoss;
    }
}

/// <summary>The events that the next battle takes part in.</summary>
public partial class EventInGameData
{
    public readonly List<IEventData> events;

    /// <summary>Enemies that an event counts, and those that it sends.</summary>
    public readonly List<IEnemyController.TypeEnemy> listTypeEnemyCheckToAddEventCurrency = [], listTypeSpecialEnemyAppear = [];

    public EventInGameData(List<IEventData> events) => this.events = events.FindAll(item => item.hasStarted && item.isStillActive);

    public bool haveEventCollectWord => events.Exists(item => item is EventInGame_04_Data { wordEvent.Length: > 0 });
}
