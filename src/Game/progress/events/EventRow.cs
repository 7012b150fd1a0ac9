namespace Cindertide.Game;

/// <summary>Where the save keeps the record of a timed event, and how one is made.</summary>
internal abstract class EventRow(IEventData.Type type, EventList list)
{
    public IEventData.Type Type => type;

    public EventList List => list;

    /// <summary>Null while there is none.</summary>
    public abstract IEventData? RecordIn(DataManager save);

    protected abstract void Put(DataManager save, IEventData? record);

    protected abstract IEventData Make(WSEventData description);

    /// <summary>Null where the save keeps nothing of it.</summary>
    protected virtual IEventData? Read(EventLaidAside former) => null;

    public void Take(DataManager save, WSEventData description)
    {
        var record = RecordIn(save);
        if (!IsForThisBuild(description))
        {
            record?.IsEventPause = true;
            return;
        }
        // Older saves do not know it.
        if (record is { begunAs: "" })
            record.begunAs = record.eventId;
        bool isBack = record?.begunAs == description.eventId;
        if (!isBack && record?.eventId != description.eventId && TakeUp(save, description.eventId) is { } former)
            record = former;
        if (record != null && (isBack || record.Continues(description)))
        {
            record.InitData(description);
        }
        else
        {
            LayAside(save);
            record?.SaveBeforeReset();
            record = Make(description);
            (record.myType, record.begunAs) = (type, description.eventId);
            record.Begin(description);
            Put(save, record);
        }
        record.ValidateData();
        record.BeginMissions();
    }

    public void Forget(DataManager save)
    {
        LayAside(save);
        Put(save, null);
    }

    public void CheckEnd(DataManager save)
    {
        if (RecordIn(save) is not { } record || record is { hasStarted: true, isStillActive: true })
            return;
        if (record.IsForgottenAtItsEnd)
        {
            Forget(save);
            return;
        }
        if (record.hasStarted)
            record.SendPrizes();
        record.SaveBeforeReset();
    }

    private void LayAside(DataManager save)
    {
        if (RecordIn(save) is not { } record)
            return;
        // Nobody knows whether it comes back.
        if (record.hasStarted)
            record.SendPrizes();
        if (record.eventId == "" || this is PassingEventRow)
            return;
        save.eventsLaidAside.RemoveAll(other => other.IsOf(type, record.eventId));
        save.eventsLaidAside.Add(new(type, record));
    }

    /// <summary>What stands in its place is laid aside itself.</summary>
    private IEventData? TakeUp(DataManager save, string eventId)
    {
        if (save.eventsLaidAside.Find(other => other.IsOf(type, eventId) && !other.IsOver) is not { } former || Read(former) is not { } record)
            return null;
        LayAside(save);
        save.eventsLaidAside.Remove(former);
        Put(save, record);
        record.PutBack();
        record.CheckAndFixDateTimeBug();
        former.GiveTokens();
        return record;
    }

    private static bool IsForThisBuild(WSEventData description) =>
        ApplicationManager.VersionCodeAsInt is var version && version >= description.fromVersion && !(description.excludeVersion?.Contains(version) ?? false);
}

/// <summary>Where screens and battles look for an event.</summary>
internal enum EventList
{
    None,
    Meta,
    InGame,
    Dungeon,
}

/// <summary>An event with a field of its own.</summary>
internal sealed class EventRow<T>(IEventData.Type type, EventList list, EventRow<T>.Place place, Func<WSEventData, T> make) : EventRow(type, list) where T : IEventData
{
    public delegate ref T? Place(DataManager save);

    public override IEventData? RecordIn(DataManager save) => place(save);

    protected override void Put(DataManager save, IEventData? record) => place(save) = (T?)record;

    protected override IEventData Make(WSEventData description) => make(description);

    protected override IEventData? Read(EventLaidAside former) => former.Read<T>();
}

/// <summary>An event that only changes something while it runs. The save keeps nothing of it.</summary>
internal sealed class PassingEventRow(IEventData.Type type, EventList list, Func<WSEventData, IEventData> make) : EventRow(type, list)
{
    public override IEventData? RecordIn(DataManager save) => save.passingEvents.GetValueOrDefault(Type);

    protected override void Put(DataManager save, IEventData? record)
    {
        if (record == null)
            save.passingEvents.Remove(Type);
        else
            save.passingEvents[Type] = record;
    }

    protected override IEventData Make(WSEventData description) => make(description);
}

/// <summary>The piggy banks that fill with battles stand in one list.</summary>
internal sealed class PiggyBankRow(IEventData.Type type) : EventRow(type, EventList.None)
{
    public override IEventData? RecordIn(DataManager save) => save.metaEvent_PiggyBankStages?.Find(stage => stage.myType == Type);

    protected override void Put(DataManager save, IEventData? record)
    {
        var stages = save.metaEvent_PiggyBankStages ??= [];
        stages.RemoveAll(stage => stage.myType == Type);
        if (record != null)
            stages.Add((MetaEvent_PiggyBank_Stage)record);
    }

    protected override IEventData Make(WSEventData description) => new MetaEvent_PiggyBank_Stage(description);

    protected override IEventData? Read(EventLaidAside former) => former.Read<MetaEvent_PiggyBank_Stage>();
}
