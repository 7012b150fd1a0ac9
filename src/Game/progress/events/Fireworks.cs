using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The Fireworks Festival: tokens fire rockets, and each rocket takes a prize off a board.</summary>
public partial class MetaEvent_FireworksData : SeasonalEventData, IGreatEvent
{
    public bool playedTutorialEvent;

    /// <summary>The player does not want to watch the rockets.</summary>
    public bool isSkipAnimation;

    /// <summary>The player has chosen a great prize.</summary>
    public bool isChangedReward;

    /// <summary>The packs of tokens have opened by themselves.</summary>
    public bool autoShowedPopupIap;

    /// <summary>Which start of the game the first visit belongs to; -1 before.</summary>
    public int firstSession = -1;

    public MetaEvent_FireworksData() { }

    public MetaEvent_FireworksData(WSEventData description) : base(description) { }

    public override bool IsEventUnlocked => IsReached(RemoteConfig.stageUnlock);

    bool IGreatEvent.HasWelcomed { get => playedTutorialEvent; set => playedTutorialEvent = value; }

    /// <summary>The season's board.</summary>
    public FireBase_MetaEvent_Fireworks_Value RemoteConfig { get; private set; } = new();

    /// <summary>The ship of the great prize, given whole or as soul stones. None where operators give something else.</summary>
    public IMountInfo.MountType MainMount => SlotDatas is [{ Rewards: [var prize, ..] }, ..] ? prize.ShipOrStones : IMountInfo.MountType.None;

    /// <summary>What the great prize is called.</summary>
    public string MainName => DOListShip.Instance.GetMountInfo(MainMount)?.mountName ?? SlotDatas.FirstOrDefault()?.Rewards.FirstOrDefault()?.item?.myInfo?.myName ?? "";

    public override IMountInfo.MountType FeaturedShip => MainMount;

    public override string ReportedAs => "fireworks";

    protected override string OwnSlogan => HasGiftOf(Token) ? Terms.Get("Events/RocketWaiting") : base.OwnSlogan;

    public override NoticeBadgeType Notice => Milestones.Any(milestone => milestone.IsOpen) ? NoticeBadgeType.Red : base.Notice;

    public override int NewsCount => Milestones.Count(milestone => milestone.IsOpen) + (HasMissionReward ? 1 : 0);

    protected override object[] RuleNumbers => [MainName];

    /// <summary>The great prize is a ship, and its friends can be tried out with it.</summary>
    public override IReadOnlyList<EventLine> Lines => [.. base.Lines, new(Terms.Get("UI/SquadronBonusUIReward"), Assets.Load<Picture>("ui/icons/friends"))];

    public override IEnumerable<EventItemDropConfig> Drops
    {
        get
        {
            RemoteConfig.DropConfig.ForEach(drop => drop.limitPerDay = RemoteConfig.DropLimitDaily);
            return RemoteConfig.DropConfig;
        }
    }

    /// <summary>Or instead of what is featured now: the player has a choice.</summary>
    public override bool HasShip(IMountInfo.MountType ship) =>
        base.HasShip(ship) || SlotDatas.Count > 0 && SlotDatas[0].WishlistRewards.Exists(wish => wish.rewardMount == ship);

    /// <summary>The board can close them for a while.</summary>
    public override void InitData(WSEventData description)
    {
        base.InitData(description);
        IsEventPause |= RemoteConfig.IsEventPause;
    }

    public override void InitDataFromJsonString() => RemoteConfig = ReadData<FireBase_MetaEvent_Fireworks_Value>() ?? RemoteConfig;

    public override void ValidateData()
    {
        CheckBoard();
        if (doubleFirstBuyTokenVersion != RemoteConfig.doubleFirstBuyTokenVersion)
            (doubleFirstBuyTokenVersion, purchasedPackIds) = (RemoteConfig.doubleFirstBuyTokenVersion, []);
    }
}
