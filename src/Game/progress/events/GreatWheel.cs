namespace Cindertide.Game;

/// <summary>The great wheel: when it turns, and what enemies drop for it. How far the player has come with it is kept in <see cref="GachaWheelData"/>.</summary>
public partial class MetaEvent_GachaWheelData : IEventData, IGreatEvent
{
    public bool playedTutorialEvent;

    public MetaEvent_GachaWheelData() { }

    public MetaEvent_GachaWheelData(WSEventData description) : base(description) { }

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    public FireBase_MetaEvent_GachaWheel_Value RemoteConfig { get; private set; } = new();

    /// <summary>Operators can name a later map.</summary>
    public override bool IsEventUnlocked => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Great_wheel) && DataManager.Instance.storyModeData.currentMap >= RemoteConfig.stageUnlock;

    public override IEnumerable<EventItemDropConfig> Drops => RemoteConfig.DropConfig;

    public override string ReportedAs => "great-wheel";

    public override IEnumerable<Deal> Prizes => [DataManager.Instance.GachaWheelData.Milestones];

    public override bool IsForgottenAtItsEnd => false;

    /// <summary>Operators call it by dates that prove themselves, or by the number of a season.</summary>
    public override bool Continues(WSEventData description) => description.eventHash == ApplicationManager.SeasonHash
        ? eventHash == description.eventHash && DataHelper.ReadInt(eventId) >= DataHelper.ReadInt(description.eventId) : IsLatest(description);

    /// <summary>A ticket waits.</summary>
    public override NoticeBadgeType Notice => DataManager.Instance.GachaWheelData.HasTicket ? NoticeBadgeType.Red : base.Notice;

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_GachaWheel_Value>() ?? RemoteConfig;
}
