using Cindertide.Engine;

namespace Cindertide.Game;

// Turns the list of events that run into the records that the player's progress is kept in.
public partial class DataManager
{
    // Made anew with each list.
    [NotSaved] private List<IEventData> _listGlobalEventData = [];
    [NotSaved] private List<IEventData> _listMetaEventData = [];
    [NotSaved] private List<IEventData> _listEventInGameData = [];
    [NotSaved] private List<DungeonEventData> _listDungeonEventData = [];

    /// <summary>The events of the next battle, or null.</summary>
    [NotSaved] public EventInGameData eventInGameData;

    /// <summary>The dungeon event that is played.</summary>
    [NotSaved] public DungeonEventData currentDungeonEventData;

    /// <summary>What the event screens list.</summary>
    public List<IEventData> listGlobalEventData { get => _listGlobalEventData; set => _listGlobalEventData = value; }

    public List<IEventData> listMetaEventData { get => _listMetaEventData; set => _listMetaEventData = value; }

    public List<IEventData> listEventInGameData { get => _listEventInGameData; set => _listEventInGameData = value; }

    public List<DungeonEventData> listDungeonEventData { get => _listDungeonEventData; set => _listDungeonEventData = value; }

    public int FortuneTreeOperatingSeason => metaEvent_RoadGift?.OperatingSeason ?? 1;

    public int FireworksOperatingSeason => metaEvent_Fireworks?.OperatingSeason ?? 1;

    public int PiggyBankOperatingSeason => metaEvent_20_Data?.OperatingSeason ?? 1;

    public void InitEventData(List<WSEventData> listEventData)
    {
        CheckAndRemoveInactiveEvent();
        listGlobalEventData = [];
        listMetaEventData = [];
        listEventInGameData = [];
        listDungeonEventData = [dungeonTowerOfTrialsData];
        if (SubmarineVolcanoData != null)
            listDungeonEventData.Add(SubmarineVolcanoData);
        eventInGameData = null;
        currentDungeonEventData = null;
        if (listEventData is not { Count: > 0 })
            return;

        foreach (var description in listEventData)
        {
            try
            {
                Take(description);
            }
            catch (Exception error)
            {
                World.Current.Log.Error($"The event {description.eventType} {description.eventId} cannot be read", error);
            }
        }
        CheckAndRemoveInactiveEvent();
        if (eventInGame_04_Data != null)
        {
            eventInGame_04_Data.CheckWhenLogin();
            listEventInGameData.Add(eventInGame_04_Data);
        }
        IEventData[] metaEvents = [metaEvent_04_Data, metaEvent_05_Data, metaEvent_06_Data, metaEvent_18_Data, metaEvent_19_Data, metaEvent_21_Data, metaEvent_22_Data];
        listMetaEventData.AddRange(metaEvents.Where(item => item != null));
        listGlobalEventData.AddRange(listEventInGameData.Concat(listMetaEventData));
        LogEventsData();
    }

    /// <summary>Forgets what is over. Events that come again keep what their season left.</summary>
    public void CheckAndRemoveInactiveEvent()
    {
        DropEnded(ref eventInGame_04_Data);
        DropEnded(ref metaEvent_04_Data);
        DropEnded(ref metaEvent_05_Data);
        DropEnded(ref metaEvent_06_Data);
        DropEnded(ref metaEvent_18_Data);
        DropEnded(ref metaEvent_19_Data);
        DropEnded(ref metaEvent_20_Data);
        DropEnded(ref metaEvent_21_Data);
        DropEnded(ref metaEvent_22_Data);
        DropEnded(ref metaEvent_DoubleFirstBuyDiamond);
        metaEvent_PiggyBankStages?.RemoveAll(stage => !Runs(stage));
        if (metaEvent_RoadGift != null && !Runs(metaEvent_RoadGift))
            metaEvent_RoadGift.SaveBeforeReset();
        if (metaEvent_Fireworks != null && !Runs(metaEvent_Fireworks))
            metaEvent_Fireworks.SaveBeforeReset();
        if (SubmarineVolcanoData != null && !Runs(SubmarineVolcanoData))
            SubmarineVolcanoData.SaveBeforeReset();
    }

    /// <summary>Just before a battle is loaded.</summary>
    public void InitEventInGameData() => eventInGameData = listEventInGameData.Count > 0 ? new(listEventInGameData) : null;

    /// <summary>Null when it is not running.</summary>
    public IEventData GetAvailableMetaEventWithType(IEventData.Type type) =>
        listMetaEventData.Find(item => item.myType == type) is { isStillActive: true } found ? found : null;

    /// <summary>What enemies drop for the events that run.</summary>
    public List<EventItemDropConfig> GetAvailableEventDropconfig()
    {
        var drops = new List<EventItemDropConfig>();
        if (metaEvent_RoadGift is { isStillActive: true, IsEventUnlocked: true })
            drops.AddRange(metaEvent_RoadGift.EventDropConfig ?? []);
        if (metaEvent_Fireworks is { isStillActive: true, IsEventUnlocked: true })
        {
            var config = metaEvent_Fireworks.RemoteConfig;
            foreach (var drop in config.DropConfig ?? [])
            {
                drop.limitPerDay = config.DropLimitDaily;
                drops.Add(drop);
            }
        }
        if (eventExpeditionaryData is { isStillActive: true })
            drops.AddRange(eventExpeditionaryData.EventDropConfig ?? []);
        return drops;
    }

    public void LogEventsData()
    {
        var running = new List<string>();
        if (SubmarineVolcanoData is { IsEventActive: true })
            running.Add("submarine-volcano");
        if (metaEvent_RoadGift is { IsEventActive: true })
            running.Add("fortune-tree");
        if (metaEvent_Fireworks is { IsEventActive: true })
            running.Add("fireworks");
        TallyHiveController.Instance.SetProperty("event_current", running.Count > 0 ? string.Join(',', running) : "null");
    }

    private static bool Runs(IEventData record) => record.hasStarted && record.isStillActive;

    private static void DropEnded<T>(ref T record) where T : IEventData
    {
        if (record != null && !Runs(record))
            record = null;
    }

    private void Take(WSEventData description)
    {
        switch (description.eventType)
        {
            case IEventData.Type.EventInGame_04:
                Take(ref eventInGame_04_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_04:
                Take(ref metaEvent_04_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_05:
                Take(ref metaEvent_05_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_06:
                Take(ref metaEvent_06_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_18:
                Take(ref metaEvent_18_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_19:
                Take(ref metaEvent_19_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_20:
                if (Take(ref metaEvent_20_Data, description, static text => new(text)))
                {
                    playerData.piggyLevelIndex = 0;
                    playerData.listPiggySpent = [];
                }
                break;
            case IEventData.Type.MetaEvent_21:
                Take(ref metaEvent_21_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_22:
                Take(ref metaEvent_22_Data, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_DoubleFirstBuyDiamond:
                Take(ref metaEvent_DoubleFirstBuyDiamond, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_ShipShardChest:
                Take(ref metaEvent_ShipShardChest, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_RefinedShipShardChest:
                Take(ref metaEvent_RefinedShipShardChest, description, static text => new(text));
                break;
            case IEventData.Type.MetaEvent_PiggyBankStage_1 or IEventData.Type.MetaEvent_PiggyBankStage_2 or IEventData.Type.MetaEvent_PiggyBankStage_3:
                TakePiggyBankStage(description);
                break;
            case IEventData.Type.EventInGame_GiftRoad:
                TakeSeason(ref metaEvent_RoadGift, description, static text => new(text));
                metaEvent_RoadGift.ValidateShop();
                break;
            case IEventData.Type.EventInGame_Fireworks:
                TakeSeason(ref metaEvent_Fireworks, description, static text => new(text));
                break;
            case IEventData.Type.EventInGame_GachaWheel:
                TakeSeason(ref metaEvent_GachWheel, description, static text => new(text));
                break;
            case IEventData.Type.DungeonEvent_SubmarineVolcano:
                TakeVolcano(description);
                break;
        }
    }

    /// <summary>The same occurrence goes on with the player's progress; another one begins anew. Says whether it is new.</summary>
    private static bool Take<T>(ref T record, WSEventData description, Func<WSEventData, T> make) where T : IEventData
    {
        if (record != null && record.eventId == description.eventId)
        {
            record.InitData(description);
            return false;
        }
        record = make(description);
        record.myType = description.eventType;
        return true;
    }

    private void TakePiggyBankStage(WSEventData description)
    {
        var stages = metaEvent_PiggyBankStages ??= [];
        int place = stages.FindIndex(stage => stage.myType == description.eventType);
        var stage = place < 0 ? null : stages[place];
        if (!Take(ref stage, description, static text => new(text)))
            return;
        if (place < 0)
            stages.Add(stage);
        else
            stages[place] = stage;
    }

    private static void TakeSeason<T>(ref T record, WSEventData description, Func<WSEventData, T> make) where T : SeasonalEventData
    {
        int season = DataHelper.ReadInt(description.eventId);
        if (record is { eventHash: ApplicationManager.SeasonHash } && record.OperatingSeason >= season)
        {
            record.InitData(description);
        }
        else
        {
            record?.SaveBeforeReset();
            record = make(description);
            record.SetOperatingSeason(season);
        }
        record.ValidateData();
    }

    private void TakeVolcano(WSEventData description)
    {
        if (SubmarineVolcanoData == null)
        {
            SubmarineVolcanoData = new(description);
            return;
        }
        int version = ApplicationManager.VersionCodeAsInt;
        if (version < description.fromVersion || (description.excludeVersion?.Contains(version) ?? false))
        {
            SubmarineVolcanoData.IsEventPause = true;
            return;
        }
        bool isProven = !string.IsNullOrEmpty(description.eventHash) && description.eventHash == FBUtils.CalculateMD5(description.eventId);
        if (isProven && DataHelper.ReadInt(SubmarineVolcanoData.eventId) < DataHelper.ReadInt(description.eventId))
        {
            SubmarineVolcanoData.SaveBeforeReset();
            SubmarineVolcanoData = new(description);
            return;
        }
        SubmarineVolcanoData.InitData(description);
        SubmarineVolcanoData.ValidateData();
    }
}
