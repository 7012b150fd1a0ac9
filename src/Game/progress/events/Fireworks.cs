namespace Cindertide.Game;

public partial class MetaEvent_FireworksData : SeasonalEventData, IGreatEvent
{
    public bool playedTutorialEvent;

    public MetaEvent_FireworksData() { }

    public MetaEvent_FireworksData(WSEventData description) : base(description) { }

    public override bool IsEventUnlocked => IsReached(RemoteConfig.stageUnlock);

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    /// <summary>The season's board.</summary>
    public FireBase_MetaEvent_Fireworks_Value RemoteConfig { get; private set; } = new();

    /// <summary>The ship that the board features.</summary>
    public IMountInfo.MountType MainMount => RemoteConfig.MainMount;

    public override IMountInfo.MountType FeaturedShip => MainMount;

    public override string ReportedAs => "fireworks";

    public override IEnumerable<EventItemDropConfig> Drops
    {
        get
        {
            RemoteConfig.DropConfig.ForEach(drop => drop.limitPerDay = RemoteConfig.DropLimitDaily);
            return RemoteConfig.DropConfig;
        }
    }

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_Fireworks_Value>() ?? RemoteConfig;
}
