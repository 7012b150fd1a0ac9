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

/// <summary>An event whose maps can be left behind for new ones, for diamonds.</summary>
public abstract class RoadEventData : DungeonEventData
{
    /// <summary>Roads left behind. Maps are counted on through all of them.</summary>
    public int resetCount;

    /// <summary>Of them today: the first one costs less.</summary>
    public int resetsToday;

    /// <summary>Nobody has set out today.</summary>
    public bool FirstDailyBattle = true;

    protected RoadEventData() { }

    protected RoadEventData(WSEventData description) : base(description) { }

    /// <summary>What reports call it.</summary>
    public abstract string ReportId { get; }

    public override List<MapInfo> Table => Info.listMapInfo;

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => Info.poolIdInfo;

    protected abstract MapEventModeInfo Info { get; }

    public int GetDiamondNeedToRefresh() => resetsToday == 0 ? Info.diamondNeedToRefreshFirstTimeInDay : Info.diamondNeedToRefresh;

    /// <summary>The player has paid for it.</summary>
    public void GoOn()
    {
        ApplicationManager.LogEvent("event_reset_levels", ("event_id", ReportId), ("price", GetDiamondNeedToRefresh()));
        resetCount++;
        resetsToday++;
        DrawMaps();
    }

    public override void ResetOnNewDay()
    {
        resetsToday = 0;
        FirstDailyBattle = true;
    }
}

public partial class DungeonEvent_SubmarineVolcano_Data : RoadEventData
{
    public DungeonEvent_SubmarineVolcano_Data() { }

    public DungeonEvent_SubmarineVolcano_Data(WSEventData description) : base(description) { }

    public bool IsEventActive => isStillActive && !IsEventPause;

    public override string ReportedAs => "submarine-volcano";

    public override string ReportId => "odyssey_thalvane";

    public override bool IsForgottenAtItsEnd => false;

    /// <summary>A later one must prove its number.</summary>
    public override bool Continues(WSEventData description) =>
        string.IsNullOrEmpty(description.eventHash) || description.eventHash != FBUtils.CalculateMD5(description.eventId)
        || DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId);
}

public partial class EventExpeditionData : RoadEventData
{
    public override string ReportId => "expedition";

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
