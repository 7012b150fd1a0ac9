/*
 * Presents the player's piggy bank as an event. The progress itself, level index and spent list,
 * lives in PlayerData, and the limits, shares and products come from the configured levels; this
 * class joins them for IPiggyBank, which derives fullness, gifts and deals. Begin starts the
 * progress anew, while TakeAlong and PutBack carry it over a time when the event is laid aside.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The piggy bank: it saves a share of the diamonds that the player spends, level by level.</summary>
public partial class MetaEvent_20_Data : IEventData, IPiggyBank, IDeals
{
    public bool didBuyPiggyBank;

    /// <summary>The player was told that it has come.</summary>
    public bool wasTold;

    /// <summary>The bank that filled, and what all held, while this is laid aside.</summary>
    private int levelLaidAside;
    private List<PiggySpentTracker> spentLaidAside = [];

    public MetaEvent_20_Data() { }

    public MetaEvent_20_Data(WSEventData description) : base(description) { }

    public int OperatingSeason => 1;

    public string Title => $"{Terms.Get("Events/PiggyBank_Title")} {Number}";

    /// <summary>
    /// Place counts from 0 and goes one past the last level. With 5 levels, place 0 gives 1, and
    /// places 4 and 5 both give 5. The inner Max keeps the upper bound at 1 without levels, since
    /// Clamp throws when it lies below the lower one.
    /// </summary>
    public int? Number => Math.Clamp(Place + 1, 1, Math.Max(MaxPiggyLevel, 1));

    /// <summary>
    /// Once all levels are open, the last one's share is still told; without levels the index is
    /// -1, which gives 0.
    /// </summary>
    public string How => FBUtils.SafeStringFormat(Terms.Get("Events/PiggyBank_Description"), PercentOfDiamondSaved(Math.Min(Place, MaxPiggyLevel - 1)));

    DateTime IPiggyBank.Ends => timeToInActive;

    public float Saved => Player.CurrentPiggyBankSpent;

    public IReadOnlyList<int> Limits => [.. Levels.Select(level => level.diamondLimit)];

    public int Place => Player.piggyLevelIndex;

    public float Worth => Levels.ElementAtOrDefault(Place)?.multiplyValue ?? 0;

    public string Product => Levels.ElementAtOrDefault(Place)?.packId ?? "";

    public FreeOffer Gift => FreeOffers.PiggyBank;

    public int GiftSize => GameInformation.instance.videoAdInfo.PiggyAdsEarn;

    public override IEnumerable<Deal> Prizes => [IPiggyBank.Opening(this, Player.OnPurchasePiggyBankSuccess)];

    public override IEnumerable<Deal> Gifts => [IPiggyBank.GiftOf(this)];

    /// <summary>
    /// The cast is needed because members with a body in the interface can't be reached through the
    /// class.
    /// </summary>
    public override NoticeBadgeType Notice => ((IPiggyBank)this).NoticeAs(RewardAd_Type.PiggyBank);

    public override int NewsCount => ((IPiggyBank)this).IsFull ? 1 : 0;

    public virtual int MaxPiggyLevel => Levels.Count;

    /// <summary>All levels are broken.</summary>
    public bool IsEventFinished => didBuyPiggyBank || Player.piggyLevelIndex >= MaxPiggyLevel;

    private static PlayerData Player => DataManager.Instance.playerData;

    private static List<PiggyConfigData> Levels => GameInformation.instance.PiggyBankLevels;

    /// <summary>
    /// Until the player is told it is always due; after that only a full bank that the player data
    /// still wants to show.
    /// </summary>
    public bool IsDueToShow => !wasTold || Player.willShowPiggyBank && Player.IsPiggyBankFull;

    public override void Begin(WSEventData description)
    {
        Player.piggyLevelIndex = 0;
        // A new list instead of a cleared one, since TakeAlong may be holding the old one.
        Player.listPiggySpent = [];
    }

    public override void TakeAlong() => (levelLaidAside, spentLaidAside) = (Player.piggyLevelIndex, Player.listPiggySpent ?? []);

    /// <summary>
    /// Needs an earlier TakeAlong, or level 0 and an empty list replace the progress. The right
    /// side is read before anything is written, so the fields can be emptied in the same step.
    /// </summary>
    public override void PutBack() => (Player.piggyLevelIndex, Player.listPiggySpent, levelLaidAside, spentLaidAside) = (levelLaidAside, spentLaidAside, 0, []);

    public bool TakeGifts(int times) => Player.OnWatchedAdsPiggyBank(times);

    /// <summary>0 for a level that does not exist.</summary>
    public virtual float DiamondLimit(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.diamondLimit ?? 0;

    /// <inheritdoc cref="DiamondLimit"/>
    public virtual float PercentOfDiamondSaved(int levelIndex) => Levels.ElementAtOrDefault(levelIndex)?.percentOfDiamondSaved ?? 0;

    /// <summary>
    /// Covers the banks of every kind among the event records, not just this one.
    /// </summary>
    static IEnumerable<Deal> IDeals.All() =>
        DataManager.Instance.EventRecords.OfType<IPiggyBank>().Where(bank => !bank.IsOver).Select(IPiggyBank.GiftOf);

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        // An existing record is kept; a new one lasts three days. The spent list is emptied in
        // both cases, but the level stays.
        save.metaEvent_20_Data ??= new() { myType = Type.MetaEvent_20, timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(3) };
        Player.listPiggySpent = [];
    }
}
