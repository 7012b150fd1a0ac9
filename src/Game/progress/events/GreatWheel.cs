namespace Cindertide.Game;

/// <summary>The great wheel: when it turns, and what enemies drop for it. How far the player has come with it is kept in <see cref="GachaWheelData"/>.</summary>
public partial class MetaEvent_GachaWheelData : IEventData, IGreatEvent
{
    public bool playedTutorialEvent;

    /// <summary>What hung on the wheel, while this is laid aside.</summary>
    private List<GachaWheelSlotData> prizesLaidAside = [];

    public MetaEvent_GachaWheelData() { }

    public MetaEvent_GachaWheelData(WSEventData description) : base(description) { }

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    public FireBase_MetaEvent_GachaWheel_Value RemoteConfig { get; private set; } = new();

    /// <summary>Operators can name a later map.</summary>
    public override bool IsEventUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Great_wheel) && DataManager.Instance.storyModeData.currentMap >= RemoteConfig.stageUnlock;

    public override IEnumerable<EventItemDropConfig> Drops => RemoteConfig.DropConfig;

    public override string ReportedAs => "great-wheel";

    public override IEnumerable<Deal> Prizes => [Wheel.Milestones];

    public override bool IsForgottenAtItsEnd => false;

    private static GachaWheelData Wheel => DataManager.Instance.GachaWheelData;

    /// <summary>Operators call it by dates that prove themselves, or by the number of a season.</summary>
    public override bool Continues(WSEventData description) => description.eventHash == ApplicationManager.SeasonHash
        ? eventHash == description.eventHash && DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId) : IsLatest(description);

    /// <summary>A ticket waits.</summary>
    public override NoticeBadgeType Notice => Wheel.HasTicket ? NoticeBadgeType.Red : base.Notice;

    /// <summary>Each time brings a new wheel.</summary>
    public override void Begin(WSEventData description)
    {
        base.Begin(description);
        Wheel.Renew();
    }

    public override void TakeAlong() => prizesLaidAside = Wheel.currentSessionPool;

    public override void PutBack() => (Wheel.currentSessionPool, prizesLaidAside) = (prizesLaidAside, []);

    /// <summary>The program may have ended before the last prizes of a wheel were seen.</summary>
    public override void ValidateData()
    {
        if (Wheel.PrizesLeft == 0)
            Wheel.Renew();
    }

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_GachaWheel_Value>() ?? RemoteConfig;
}
