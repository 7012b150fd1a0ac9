using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The Deep Forge: five dives lead through each region.</summary>
public partial class DungeonEvent_SubmarineVolcano_Data : RoadEventData, IGreatEvent, IDeals
{
    /// <summary>From here on a map can have another one beside it.</summary>
    private const int FirstWithExtra = 3;

    /// <summary>A side door never leads into a map of the road itself, if that can be had.</summary>
    private const int TriesForExtra = 100;

    /// <summary>The maps beside the road that are won.</summary>
    public List<bool> listExtraStatusPassed = [];

    /// <summary>For each map the one beside it, a place in the event's table; -1 for none.</summary>
    public List<int> listExtraMapId = [];

    /// <summary>Which of the ways leads through this region.</summary>
    public int mapLayout;

    public bool playedTutorialEventSubmarine;

    private EventSubmarineVolcanoPackData eventSubmarineVolcanoPackData = new();

    public DungeonEvent_SubmarineVolcano_Data() => EventStamina.StaminaID = ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO;

    public DungeonEvent_SubmarineVolcano_Data(WSEventData description) : base(description) => EventStamina.StaminaID = ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO;

    bool IGreatEvent.HasWelcomed { get => playedTutorialEventSubmarine; set => playedTutorialEventSubmarine = value; }

    public override bool IsEventUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Event_SubmarineVolcano);

    public override string ReportedAs => "submarine-volcano";

    public override bool IsForgottenAtItsEnd => false;

    public override bool Continues(WSEventData description) => IsLatest(description);

    public override EventSubmarineVolcanoPackInfo PackInfo => Region.eventPackInfo;

    public override EventSubmarineVolcanoPackData PackData => eventSubmarineVolcanoPackData;

    protected override IEnumerable<Deal> MoreFuel => [FreeOffers.VolcanoFuel.Deal()];

    private static MapSubmarineVolcanoInfo Region => GameInformation.instance.mapSubmarineVolcanoInfo;

    protected override MapEventModeInfo Design => Region;

    /// <summary>Who came late is not told of a gate that never opens for him.</summary>
    protected override object[] RuleNumbers =>
        [Region.diamondNeedToRefreshFirstTimeInDay, Region.diamondNeedToRefresh, canRefreshFree || Reaches(timeToRegainMaxKey) ? Terms.Get("Events/GateWeek") : ""];

    /// <summary>As players count the maps, from 1 through all regions: "3", and "3-A" for the one beside it.</summary>
    public string NameOf(int map, bool isBeside = false) =>
        string.Create(CultureInfo.InvariantCulture, $"{resetCount * listMapId.Count + map + 1}{(isBeside ? "-A" : "")}");

    /// <summary>The place of the map that has another one beside it; -1 for none.</summary>
    public int SideDoor => listExtraMapId.FindIndex(static id => id >= 0);

    /// <summary>Where to dive now: through the side door as soon as it is open, since the best prize of the region lies behind it. Null when nothing is left here.</summary>
    public (int Map, bool IsBeside)? NextDive => CanPlayExtra(SideDoor) ? (SideDoor, true) : IsClearAllMap ? null : (currentMap, false);

    public override bool CanFlyOn => NextDive != null || CanReset;

    public override IEnumerable<(MapInfo Map, bool IsBeside)> Unwon =>
        SideDoor is >= 0 and var door && !listExtraStatusPassed[door] ? base.Unwon.Append((ExtraAt(door)!, true)) : base.Unwon;

    public bool CanPlayExtra(int map) => ExtraAt(map) != null && map < currentMap && !listExtraStatusPassed[map];

    /// <summary>The map that has the picked one beside it, or the only one that is left; -1 for none. What was picked in a run before this one counts no more.</summary>
    public int PickedExtra => CanPlayExtra(SideDoor) && (IsClearAllMap || GameSetting.ParentOfExtraSubmarineMapId == SideDoor) ? SideDoor : -1;

    /// <summary>Null for a map that stands alone.</summary>
    public MapInfo? ExtraAt(int map) => map >= 0 && map < listExtraMapId.Count ? Region.listExtraMapInfo.ElementAtOrDefault(listExtraMapId[map]) : null;

    public override List<WSRewardData> currentRewards =>
        PickedExtra is >= 0 and var parent ? ExtraAt(parent)!.GetRewards() : base.currentRewards;

    /// <summary>Of the event's own fuel; what gives the player more of his own adds here as well.</summary>
    public override int maxStamina => Region.maxStamina + DataManager.Instance.playerData.bonusMaxStamina + Region.maxStaminaIncreasePerLevel * (DataManager.Instance.playerData.level - 1);

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.SubmarineVolcanoData is { } volcano ? [volcano.NextRegion, volcano.Welcome, .. volcano.TokenShop.All, .. volcano.MoreTokens.Where(static pack => pack.Product == null)] : [];

    static void IDeals.Prepare()
    {
        if (DataManager.Instance.SubmarineVolcanoData is not { } volcano)
            return;
        volcano.Prepare();
        (volcano.currentMap, volcano.givedFirstReward) = (volcano.listMapId.Count, false);
    }

    public override void ValidateData() => Prepare();

    public override void Prepare()
    {
        base.Prepare();
        // A side door of a newer version leads nowhere.
        for (int place = 0; place < listExtraMapId.Count; place++)
        {
            if (ExtraAt(place) == null)
                listExtraMapId[place] = -1;
        }
        if (listExtraStatusPassed.Count != listExtraMapId.Count)
            listExtraStatusPassed = [.. listExtraMapId.Select(static _ => false)];
        // Nobody can use what others would bring when it is over.
        if (isStillActive && (EventMissions.Count == 0 || DateTimeHelper.Instance.GetTimeNow() >= DateMissionExpired))
            ResetEventMissionData();
    }

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_SubmarineVolcano_Value>() is { } settings)
            Region.Take(settings);
    }

    public override void DrawMaps()
    {
        base.DrawMaps();
        var random = World.Current.Random;
        mapLayout = random.Range(0, Region.mapLayout.Count);
        int parent = random.Range(Math.Min(FirstWithExtra, listMapId.Count - 1), listMapId.Count);
        int extra = -1;
        for (int i = 0; i < TriesForExtra && (extra < 0 || listMapId.Exists(id => Table[id].mapDetail == Region.listExtraMapInfo[extra].mapDetail)); i++)
            extra = random.Pick(Region.poolExtraIdInfo[parent].mapId);
        listExtraMapId = [.. listMapId.Select((_, place) => place == parent ? extra : -1)];
        listExtraStatusPassed = [.. listMapId.Select(_ => false)];
    }

    /// <summary>The map beside the chosen one, when the player has picked that.</summary>
    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        if (PickedExtra == map)
            (GameSetting.ParentOfExtraSubmarineMapId, mapInfoSelected) = (map, ExtraAt(map));
        else
            GameSetting.ParentOfExtraSubmarineMapId = -1;
        return true;
    }

    public override void MoveOn()
    {
        int extra = GameSetting.ParentOfExtraSubmarineMapId;
        if (extra == -1)
            base.MoveOn();
        else if (extra >= 0 && extra < listExtraStatusPassed.Count)
            listExtraStatusPassed[extra] = true;
        GameSetting.ParentOfExtraSubmarineMapId = -1;
    }
}
