using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The expedition: three squads share a long way.</summary>
public partial class EventExpeditionData : RoadEventData, IGreatEvent
{
    public List<ExpeditionSquadData> listSquadInterchange = [];

    /// <summary>One for each map.</summary>
    public List<ExpeditionStarData> listStarData = [];

    public List<ExpeditionPurchaseNodeTracker> NodePurchaseTracker = [];

    /// <summary>Maps whose chest was claimed.</summary>
    public List<int> claimedChestIndex = [];

    public bool playedTutorialEvent;

    /// <summary>The player has been greeted here: nobody explains the way any more, and from the next visit on nobody says which squad comes first.</summary>
    public bool showedFocusFirstSquad;

    /// <summary>Null while no battle was lost.</summary>
    public MapResumeData? MapResumeData;

    private EventSubmarineVolcanoPackData packData = new();

    private sealed class Turns
    {
        public int Ship;
        public int Drone;
    }

    /// <summary>Whose turn it is to be replaced when all squads are full. Both start anew when the squads are opened.</summary>
    public static int ShipCounterIndex { get => World.Current.Get<Turns>().Ship; set => World.Current.Get<Turns>().Ship = value; }

    public static int DroneCounterIndex { get => World.Current.Get<Turns>().Drone; set => World.Current.Get<Turns>().Drone = value; }

    public EventExpeditionData() => EventStamina.StaminaID = ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION;

    /// <summary>Its oil never comes by itself.</summary>
    public override int maxStamina => 0;

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    [NotSaved] public List<EventItemDropConfig> EventDropConfig = [];

    public override IEnumerable<EventItemDropConfig> Drops => EventDropConfig;

    [NotSaved] public ExpeditionEventConfig EventConfig = new();

    public override EventSubmarineVolcanoPackInfo PackInfo => Design.eventPackInfo;

    public override EventSubmarineVolcanoPackData PackData => packData;

    protected override IEnumerable<Deal> MoreFuel => [FreeOffers.ExpeditionFuel.Deal()];

    protected override int PackStepsPerDay => Design.maxAdsEarnEventPackPerDay;

    protected override MapEventModeInfo Design => GameInformation.instance.mapExpeditionInfo;

    /// <summary>With the keys come those whom no time of their own brings back.</summary>
    public override void RecalculateEventKey()
    {
        bool isTime = timeToRegainMaxKey < DateTimeHelper.Instance.GetTimeNow();
        base.RecalculateEventKey();
        foreach (var unit in Units.Where(unit => isTime && unit.IsLost && unit.State!.NextRepair == DateTime.MaxValue))
            unit.State!.IsDie = false;
    }

    /// <summary>Nothing of the way before counts on it.</summary>
    public override void DrawMaps()
    {
        base.DrawMaps();
        listStarData = [.. listMapId.Select(_ => new ExpeditionStarData())];
        claimedChestIndex = [];
        MapResumeData = null;
        DataHelper.ResetNodeStatus(this);
    }

    /// <summary>Makes a way longer that ends before the table does.</summary>
    public void AddNewMapExpedition(List<int> way, int startIndex) => way.AddRange(DrawFrom(startIndex));

    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        GameSetting.CurrentMapExpedition = map;
        return true;
    }
}

public partial class ExpeditionEventConfig
{
    /// <summary>Seconds until a lost unit comes back; below 1 it never does.</summary>
    public int TimeAutoRepair = 14400;
}

/// <summary>One place of an event's road where something can be bought.</summary>
public class EventRoadGiftTracker
{
    public bool IsEndPath;
    public int Node;
    public List<WSRewardData> Item = [];
    public PriceInfo? Price;
    public MetaEvent_RoadGiftData.STATUS Status;
    public int Version;
    public List<int> NextNode = [];
}

public class ExpeditionPurchaseNodeTracker : EventRoadGiftTracker
{
    public int MapId;
}
