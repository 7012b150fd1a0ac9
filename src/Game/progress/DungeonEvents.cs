using Cindertide.Engine;

namespace Cindertide.Game;

public partial class DungeonEventData : IEventData
{
    public WSStaminaInfo EventStamina = new();

    public DungeonEventData() { }

    public DungeonEventData(WSEventData description) : base(description) { }

    public void ReCaculateStamina()
    {
    }
}

/// <summary>One ship after the other.</summary>
public partial class DungeonEvent_01_Data : DungeonEventData
{
    /// <summary>Those that wait while the first one flies.</summary>
    public List<MountDetail> listMountInterChange = [];
}

/// <summary>The same squad for everybody.</summary>
public partial class DungeonEvent_03_Data : DungeonEventData
{
    public MountDetail mount;
    public PetDetail leftPet, rightPet;
}

/// <summary>One of the elemental lands.</summary>
public partial class DungeonEvent_02_Data : DungeonEventData
{
    public enum ElementLand
    {
        Fire,
        Wood,
        Water,
    }

    public ElementLand elementalLand;
}

/// <summary>The tower of trials. It is made on the device.</summary>
public partial class DungeonEvent_04_Data : DungeonEventData
{
    public void InitOfflineData() => (myType, eventId) = (Type.DungeonEvent_04, "TowerOfTrials");
}

public partial class DungeonEvent_SubmarineVolcano_Data : DungeonEventData
{
    public DungeonEvent_SubmarineVolcano_Data() { }

    public DungeonEvent_SubmarineVolcano_Data(WSEventData description) : base(description) { }

    public bool IsEventActive => isStillActive && !IsEventPause;

    public override string ReportedAs => "submarine-volcano";

    public override bool IsForgottenAtItsEnd => false;

    /// <summary>A later one must prove its number.</summary>
    public override bool Continues(WSEventData description) =>
        string.IsNullOrEmpty(description.eventHash) || description.eventHash != FBUtils.CalculateMD5(description.eventId)
        || DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId);
}

public partial class EventExpeditionData : DungeonEventData
{
    public List<ExpeditionSquadData> listSquadInterchange = [];

    /// <summary>One for each map.</summary>
    public List<ExpeditionStarData> listStarData = [];

    public List<ExpeditionPurchaseNodeTracker> NodePurchaseTracker = [];

    /// <summary>Maps whose chest was claimed.</summary>
    public List<int> claimedChestIndex = [];

    public DateTime timeToRegainMaxKey;

    /// <summary>Null while no battle was lost.</summary>
    public MapResumeData MapResumeData;

    private sealed class Turns
    {
        public int Ship;
        public int Drone;
    }

    /// <summary>Whose turn it is to be replaced when all squads are full. Both start anew when the squads are opened.</summary>
    public static int ShipCounterIndex { get => World.Current.Get<Turns>().Ship; set => World.Current.Get<Turns>().Ship = value; }

    public static int DroneCounterIndex { get => World.Current.Get<Turns>().Drone; set => World.Current.Get<Turns>().Drone = value; }

    public List<EventItemDropConfig> EventDropConfig => [];

    public override IEnumerable<EventItemDropConfig> Drops => EventDropConfig;

    public ExpeditionEventConfig EventConfig => new();
}

public partial class ExpeditionEventConfig
{
    /// <summary>Seconds until a lost unit comes back; below 1 it never does.</summary>
    public int TimeAutoRepair;
}

/// <summary>One place of an event's road where something can be bought.</summary>
public class EventRoadGiftTracker
{
    public bool IsEndPath;
    public int Node;
    public List<WSRewardData> Item = [];
    public PriceInfo Price;
    public MetaEvent_RoadGiftData.STATUS Status;
    public int Version;
    public List<int> NextNode = [];
}

public class ExpeditionPurchaseNodeTracker : EventRoadGiftTracker
{
    public int MapId;
}
