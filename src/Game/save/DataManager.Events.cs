using Cindertide.Engine;

namespace Cindertide.Game;

// Turns the list of events that run into the records that the player's progress is kept in.
public partial class DataManager
{
    /// <summary>All events that operators can send. A new one needs a row, and a field of <see cref="DataManager"/> if the save keeps it; what it does stands in its record.</summary>
    private static readonly EventRow[] eventRows =
    [
        new PassingEventRow(IEventData.Type.EventInGame_00, EventList.InGame, static text => new BattleRuleEventData(text)),
        new PassingEventRow(IEventData.Type.EventInGame_01, EventList.InGame, static text => new BattleRuleEventData(text)),
        new PassingEventRow(IEventData.Type.EventInGame_02, EventList.InGame, static text => new BattleRuleEventData(text)),
        new PassingEventRow(IEventData.Type.EventInGame_03, EventList.InGame, static text => new BattleRuleEventData(text)),
        new PassingEventRow(IEventData.Type.EventInGame_06, EventList.InGame, static text => new BattleRuleEventData(text)),
        new PassingEventRow(IEventData.Type.EventInGame_07, EventList.InGame, static text => new BattleRuleEventData(text)),
        new EventRow<EventInGame_04_Data>(IEventData.Type.EventInGame_04, EventList.InGame, static save => ref save.eventInGame_04_Data, static text => new(text)),
        new PassingEventRow(IEventData.Type.MetaEvent_00, EventList.Meta, static text => new PercentEventData(text)),
        new PassingEventRow(IEventData.Type.MetaEvent_03, EventList.Meta, static text => new PercentEventData(text)),
        new PassingEventRow(IEventData.Type.MetaEvent_09, EventList.Meta, static text => new PercentEventData(text)),
        new EventRow<MetaEvent_04_Data>(IEventData.Type.MetaEvent_04, EventList.Meta, static save => ref save.metaEvent_04_Data, static text => new(text)),
        new EventRow<MetaEvent_05_Data>(IEventData.Type.MetaEvent_05, EventList.Meta, static save => ref save.metaEvent_05_Data, static text => new(text)),
        new EventRow<MetaEvent_06_Data>(IEventData.Type.MetaEvent_06, EventList.Meta, static save => ref save.metaEvent_06_Data, static text => new(text)),
        new EventRow<MetaEvent_13_Data>(IEventData.Type.MetaEvent_13, EventList.Meta, static save => ref save.metaEvent_13_Data, static text => new(text)),
        new EventRow<MetaEvent_18_Data>(IEventData.Type.MetaEvent_18, EventList.Meta, static save => ref save.metaEvent_18_Data, static text => new(text)),
        new EventRow<MetaEvent_19_Data>(IEventData.Type.MetaEvent_19, EventList.Meta, static save => ref save.metaEvent_19_Data, static text => new(text)),
        new EventRow<MetaEvent_20_Data>(IEventData.Type.MetaEvent_20, EventList.None, static save => ref save.metaEvent_20_Data, static text => new(text)),
        new EventRow<MetaEvent_21_Data>(IEventData.Type.MetaEvent_21, EventList.Meta, static save => ref save.metaEvent_21_Data, static text => new(text)),
        new EventRow<MetaEvent_22_Data>(IEventData.Type.MetaEvent_22, EventList.Meta, static save => ref save.metaEvent_22_Data, static text => new(text)),
        new EventRow<MetaEvent_DoubleFirstBuyDiamond>(IEventData.Type.MetaEvent_DoubleFirstBuyDiamond, EventList.None,
            static save => ref save.metaEvent_DoubleFirstBuyDiamond, static text => new(text)),
        new EventRow<MetaEvent_ShipShardChest>(IEventData.Type.MetaEvent_ShipShardChest, EventList.None, static save => ref save.metaEvent_ShipShardChest, static text => new(text)),
        new EventRow<MetaEvent_ShipShardChest>(IEventData.Type.MetaEvent_RefinedShipShardChest, EventList.None, static save => ref save.metaEvent_RefinedShipShardChest, static text => new(text)),
        new PiggyBankRow(IEventData.Type.MetaEvent_PiggyBankStage_1),
        new PiggyBankRow(IEventData.Type.MetaEvent_PiggyBankStage_2),
        new PiggyBankRow(IEventData.Type.MetaEvent_PiggyBankStage_3),
        new EventRow<MetaEvent_RoadGiftData>(IEventData.Type.EventInGame_GiftRoad, EventList.None, static save => ref save.metaEvent_RoadGift, static text => new(text)),
        new EventRow<MetaEvent_FireworksData>(IEventData.Type.EventInGame_Fireworks, EventList.None, static save => ref save.metaEvent_Fireworks, static text => new(text)),
        new EventRow<MetaEvent_GachaWheelData>(IEventData.Type.EventInGame_GachaWheel, EventList.None, static save => ref save.metaEvent_GachWheel, static text => new(text)),
        new EventRow<DungeonEvent_00_Data>(IEventData.Type.DungeonEvent_00, EventList.Dungeon, static save => ref save.dungeonEvent_00_Data, static text => new(text)),
        new EventRow<DungeonEvent_01_Data>(IEventData.Type.DungeonEvent_01, EventList.Dungeon, static save => ref save.dungeonEvent_01_Data, static text => new(text)),
        new EventRow<DungeonEvent_02_Data>(IEventData.Type.DungeonEvent_02, EventList.Dungeon, static save => ref save.dungeonEvent_02_Data, static text => new(text)),
        new EventRow<DungeonEvent_03_Data>(IEventData.Type.DungeonEvent_03, EventList.Dungeon, static save => ref save.dungeonEvent_03_Data, static text => new(text)),
        new EventRow<DungeonEvent_SubmarineVolcano_Data>(IEventData.Type.DungeonEvent_SubmarineVolcano, EventList.Dungeon, static save => ref save.SubmarineVolcanoData, static text => new(text)),
    ];

    /// <summary>Nobody's date may be known for years. Of those who know it, what is over is forgotten with each start.</summary>
    private const int MostLaidAside = 40;

    // Made anew with each list.
    [NotSaved] private List<IEventData> _listGlobalEventData = [];
    [NotSaved] private List<IEventData> _listMetaEventData = [];
    [NotSaved] private List<IEventData> _listEventInGameData = [];
    [NotSaved] private List<DungeonEventData> _listDungeonEventData = [];

    /// <summary>Of events that leave nothing behind.</summary>
    [NotSaved] internal readonly Dictionary<IEventData.Type, IEventData> passingEvents = [];

    /// <summary>The events of the next battle, or null.</summary>
    [NotSaved] public EventInGameData? eventInGameData;

    /// <summary>Of a battle that was paid for and not begun yet, or that is decided and whose result is not written yet.</summary>
    public BattlePromise? openBattle;

    /// <summary>Nobody has come back from the last battle yet, nor seen its end.</summary>
    public bool isFlying;

    /// <summary>When the next one begins or ends. Operators can let that be at any hour.</summary>
    [NotSaved] public DateTime nextTurnOfEvents = DateTime.MaxValue;

    /// <summary>The dungeon event that is played.</summary>
    [NotSaved] public DungeonEventData? currentDungeonEventData;

    /// <summary>What the event screens list.</summary>
    public List<IEventData> listGlobalEventData { get => _listGlobalEventData; set => _listGlobalEventData = value; }

    public List<IEventData> listMetaEventData { get => _listMetaEventData; set => _listMetaEventData = value; }

    public List<IEventData> listEventInGameData { get => _listEventInGameData; set => _listEventInGameData = value; }

    public List<DungeonEventData> listDungeonEventData { get => _listDungeonEventData; set => _listDungeonEventData = value; }

    public int FortuneTreeOperatingSeason => metaEvent_RoadGift?.OperatingSeason ?? 1;

    public int FireworksOperatingSeason => metaEvent_Fireworks?.OperatingSeason ?? 1;

    public int PiggyBankOperatingSeason => metaEvent_20_Data?.OperatingSeason ?? 1;

    /// <summary>Those that a calendar or operators can call.</summary>
    public static IEnumerable<IEventData.Type> EventTypes => eventRows.Select(row => row.Type);

    /// <summary>Those that the festival lists. The others are seasons, or always there, or wait for the operators.</summary>
    public static IEnumerable<IEventData.Type> FestivalTypes => eventRows.Where(row => row.List != EventList.None).Select(row => row.Type);

    /// <summary>Whatever the save knows of timed events, running or not.</summary>
    public IEnumerable<IEventData> EventRecords => eventRows.Select(row => row.RecordIn(this)).Append(dungeonTowerOfTrialsData).Append(eventExpeditionaryData).Where(record => record != null)!;

    /// <summary>Those that the player can take part in now.</summary>
    public IEnumerable<IEventData> ActiveEvents => EventRecords.Where(record => record.IsEventActive);

    /// <summary>Null while there is none, whether it would run or not.</summary>
    public IEventData? EventOf(IEventData.Type type) => EventRecords.FirstOrDefault(record => record.myType == type);

    /// <summary>Where this ship can be won now; null when nowhere.</summary>
    public IEventData? EventWith(IMountInfo.MountType ship) => ActiveEvents.FirstOrDefault(record => record.HasShip(ship));

    public void InitEventData(List<WSEventData> listEventData)
    {
        CheckAndRemoveInactiveEvent();
        listGlobalEventData = [];
        listMetaEventData = [];
        listEventInGameData = [];
        listDungeonEventData = [dungeonTowerOfTrialsData, .. Records(EventList.Dungeon).Cast<DungeonEventData>()];
        eventInGameData = null;
        currentDungeonEventData = null;
        if (listEventData is not { Count: > 0 })
            return;

        foreach (var description in listEventData)
        {
            try
            {
                Array.Find(eventRows, row => row.Type == description.eventType)?.Take(this, description);
            }
            catch (Exception error)
            {
                World.Current.Log.Error($"The event {description.eventType} {description.eventId} cannot be read", error);
            }
        }
        // Those that are still to come are forgotten again below.
        var now = DateTimeHelper.Instance.GetTimeNow();
        nextTurnOfEvents = EventRecords.SelectMany(static record => new[] { record.timeToActive, record.timeToInActive }).Where(turn => turn > now).DefaultIfEmpty(DateTime.MaxValue).Min();
        CheckAndRemoveInactiveEvent();
        listEventInGameData.AddRange(Records(EventList.InGame));
        listEventInGameData.ForEach(record => Safely.Do(record.CheckWhenLogin));
        listMetaEventData.AddRange(Records(EventList.Meta));
        listGlobalEventData.AddRange(listEventInGameData.Concat(listMetaEventData));
        LogEventsData();
    }

    /// <summary>Forgets what is over. Events that come again keep what their season left.</summary>
    public void CheckAndRemoveInactiveEvent()
    {
        foreach (var row in eventRows)
            Safely.Do(() => row.CheckEnd(this));
        eventsLaidAside.RemoveRange(0, Math.Max(eventsLaidAside.Count - MostLaidAside, 0));
    }

    public void ForgetEvent(IEventData.Type type) => Array.Find(eventRows, row => row.Type == type)?.Forget(this);

    /// <summary>Just before a battle is loaded.</summary>
    public void InitEventInGameData() => eventInGameData = listEventInGameData.Count > 0 ? new(listEventInGameData) : null;

    /// <summary>Null when it is not running.</summary>
    public IEventData? GetAvailableMetaEventWithType(IEventData.Type type) =>
        listMetaEventData.Find(item => item.myType == type) is { isStillActive: true } found ? found : null;

    /// <summary>What enemies drop for the events that run.</summary>
    public List<EventItemDropConfig> GetAvailableEventDropconfig() =>
        [.. ActiveEvents.SelectMany(record => record.Drops)];

    public void LogEventsData()
    {
        string running = string.Join(',', EventRecords.Where(record => record is { ReportedAs: not null, isStillActive: true, IsEventPause: false })
            .OrderBy(record => record.myType).Select(record => record.ReportedAs));
        TallyHiveController.Instance.SetProperty("event_current", running == "" ? "null" : running);
    }

    private IEnumerable<IEventData> Records(EventList list) => eventRows.Where(row => row.List == list).Select(row => row.RecordIn(this)).Where(record => record != null)!;
}
