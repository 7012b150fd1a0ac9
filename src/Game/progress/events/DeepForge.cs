#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The Deep Forge: five dives lead through each region.</summary>
public partial class DungeonEvent_SubmarineVolcano_Data : RoadEventData, IGreatEvent, IDeals
{
    /// <summary>From here on a map can have another one beside it.</summary>
    private const int firstWithExtra = 2;

    /// <summary>The maps beside the road that are won.</summary>
    public List<bool> listExtraStatusPassed = [];

    /// <summary>For each map the one beside it, a place in the event's table; -1 for none.</summary>
    public List<int> listExtraMapId = [];

    /// <summary>Which of the ways leads through this region.</summary>
    public int mapLayout;

    public bool playedTutorialEventSubmarine;

    private EventSubmarineVolcanoPackData eventSubmarineVolcanoPackData = new();

    public DungeonEvent_SubmarineVolcano_Data() { }

    public DungeonEvent_SubmarineVolcano_Data(WSEventData description) : base(description) { }

    bool IGreatEvent.HasWelcomed { get => playedTutorialEventSubmarine; set => playedTutorialEventSubmarine = value; }

    public override bool IsEventUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Event_SubmarineVolcano);

    public override string ReportedAs => "submarine-volcano";

    public override bool IsForgottenAtItsEnd => false;

    /// <summary>A later one must prove its number.</summary>
    public override bool Continues(WSEventData description) =>
        string.IsNullOrEmpty(description.eventHash) || description.eventHash != FBUtils.CalculateMD5(description.eventId)
        || DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId);

    public override EventSubmarineVolcanoPackInfo PackInfo => Region.eventPackInfo;

    public override EventSubmarineVolcanoPackData PackData => eventSubmarineVolcanoPackData;

    private static MapSubmarineVolcanoInfo Region => GameInformation.instance.mapSubmarineVolcanoInfo;

    protected override MapEventModeInfo Design => Region;

    /// <summary>As players count the maps, from 1 through all regions.</summary>
    public int NumberOf(int map) => resetCount * listMapId.Count + map + 1;

    public bool CanPlayExtra(int map) => ExtraAt(map) != null && map < currentMap && !listExtraStatusPassed[map];

    /// <summary>Null for a map that stands alone.</summary>
    public MapInfo ExtraAt(int map) => map >= 0 && map < listExtraMapId.Count ? Region.listExtraMapInfo.ElementAtOrDefault(listExtraMapId[map]) : null;

    public override List<WSRewardData> currentRewards =>
        GameSetting.ParentOfExtraSubmarineMapId is >= 0 and var parent ? ExtraAt(parent)?.GetRewards() ?? [] : base.currentRewards;

    /// <summary>The way behind this region's.</summary>
    public Deal NextRegion => new("region_reset")
    {
        Price = [new(ItemInfo.ItemID.diamond, GetDiamondNeedToRefresh())],
        Changes = [new("UI/ProceedToNextRegion", () => resetCount, resetCount + 1)],
        Left = () => isStillActive ? 1 : 0,
        Mark = GoOn,
        Log = new("submarine-volcano", "null", "next-region", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.SubmarineVolcanoData is { } volcano ? [volcano.NextRegion] : [];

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
        int parent = random.Range(firstWithExtra, listMapId.Count);
        listExtraMapId = [.. listMapId.Select((_, place) => place == parent ? random.Pick(Region.poolExtraIdInfo[place].mapId) : -1)];
        listExtraStatusPassed = [.. listMapId.Select(_ => false)];
    }

    /// <summary>The map beside the chosen one, when the player has picked that.</summary>
    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        if (GameSetting.ParentOfExtraSubmarineMapId == map && CanPlayExtra(map))
            mapInfoSelected = ExtraAt(map);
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
