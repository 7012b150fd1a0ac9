using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The fortune tree: whoever picks a fruit opens those above it, and the top leads to the next tree.</summary>
public partial class MetaEvent_RoadGiftData : SeasonalEventData, IGreatEvent
{
    public enum STATUS
    {
        NONE,
        LOCKED,
        AVAILABLE,
        PURCHASED,
    }

    public bool playedTutorialEvent;

    /// <summary>The player has heard how it goes.</summary>
    public bool givedFirstReward;

    private EventSubmarineVolcanoPackData packData = new();

    public MetaEvent_RoadGiftData() { }

    public MetaEvent_RoadGiftData(WSEventData description) : base(description) { }

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    public override string Name => GameInformation.instance.GetFortuneTreeTitle();

    protected override string OwnSlogan => HasRipeFruit ? Terms.Get("Events/TreeFruitRipe") : base.OwnSlogan;

    /// <summary>Each day brings new trees.</summary>
    public override NoticeBadgeType Notice => FirstDailyOpenEvent || HasRipeFruit ? NoticeBadgeType.Red : base.Notice;

    public override int NewsCount => (HasRipeFruit ? 1 : 0) + (HasMissionReward ? 1 : 0);

    /// <summary>A season can have a text of its own.</summary>
    protected override string RulesTerm =>
        GameInformation.instance.MiniFortuneTreeConfig.GetSeason(DataManager.Instance.FortuneTreeOperatingSeason) is { AliasDesc: { Length: > 0 } own } ? own : base.RulesTerm;

    /// <summary>The season's trees.</summary>
    public FireBase_MetaEvent_RoadGift_Value RemoteConfig { get; private set; } = new();

    /// <summary>The table of features names the map, as for the way there.</summary>
    public override bool IsEventUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Fortune_tree);

    public override EventSubmarineVolcanoPackInfo PackInfo => RemoteConfig.eventPackInfo;

    public override EventSubmarineVolcanoPackData PackData => packData;

    public List<EventItemDropConfig> EventDropConfig => RemoteConfig.DropConfig;

    public override string ReportedAs => "fortune-tree";

    public override IEnumerable<EventItemDropConfig> Drops => EventDropConfig;

    public override void InitDataFromJsonString()
    {
        RemoteConfig = ReadData<FireBase_MetaEvent_RoadGift_Value>() ?? RemoteConfig;
        if (RemoteConfig.stageUnlock != 0)
            World.Current.Log.Info("StageUnlockEventGiftedRoad overwrite stage unlock! The table of features decides all the same.");
    }

    public override void ValidateData() => CheckTree();
}
