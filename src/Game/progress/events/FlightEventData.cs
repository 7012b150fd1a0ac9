namespace Cindertide.Game;

/// <summary>A flight without end under rules of its own, for some days. Each one takes a ticket, and tickets come back with time.</summary>
public abstract class FlightEventData : DungeonEventData, IDeals
{
    [NotSaved] private WSDungeonEventData settings = new();

    protected FlightEventData() => currentKey = maxCurrentKey;

    protected FlightEventData(WSEventData description) : base(description)
    {
    }

    public override string Name => settings.myName != "" ? settings.myName : base.Name;

    protected override string OwnSlogan => settings.mySlogan != "" ? settings.mySlogan : base.OwnSlogan;

    public string About => settings.myDescription != "" ? settings.myDescription : Info?.myDescription ?? "";

    public override int maxCurrentKey => settings.maxCurrentKey;

    /// <summary>Fuel for a flight, besides the ticket.</summary>
    public int staminaCost => settings.staminaCost;

    /// <summary>Diamonds, for one revival after the other.</summary>
    public List<int> diamondForRevive => settings.diamondForRevive;

    /// <summary>Maps of the story that have to be won.</summary>
    public virtual int stageUnlocked => 100;

    public override bool IsEventUnlocked => DataManager.Instance.storyModeData.currentMap >= stageUnlocked;

    protected override int timeFor1Key => settings.timeFor1Key;

    /// <summary>All at once.</summary>
    public Deal MoreTickets => new("event-tickets", myType)
    {
        Price = [new(ItemInfo.ItemID.diamond, settings.diamondNeedToRestoreFullKey)],
        Changes = [new("Events/Tickets", () => currentKey, maxCurrentKey)],
        Left = () => isStillActive && currentKey < maxCurrentKey ? 1 : 0,
        Mark = () => currentKey = maxCurrentKey,
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.EventRecords.OfType<FlightEventData>().Select(run => run.MoreTickets);

    static void IDeals.Prepare()
    {
        foreach (var run in DataManager.Instance.EventRecords.OfType<FlightEventData>())
            run.currentKey = 0;
    }

    public override void Begin(WSEventData description)
    {
        base.Begin(description);
        currentKey = maxCurrentKey;
    }

    public override void Prepare() => RecalculateEventKey();

    public override void ValidateData() => Prepare();

    public override void InitDataFromJsonString() => Take(ReadData<WSDungeonEventData>());

    protected void Take(WSDungeonEventData? read) => settings = read ?? new();
}

/// <summary>Bare Wings: one hit is the end.</summary>
public sealed class DungeonEvent_00_Data : FlightEventData
{
    public DungeonEvent_00_Data()
    {
    }

    public DungeonEvent_00_Data(WSEventData description) : base(description)
    {
    }

    public override int stageUnlocked => GameInformation.instance.firefliesUnlockLevel;
}
