using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A piggy bank that fills with the story's battles. Three can follow each other, or stand side by side; opening one ends those after it.</summary>
public partial class MetaEvent_PiggyBank_Stage : IEventData, IPiggyBank
{
    // Diamonds for a battle, and how many there is room for.
    public int winScore, loseScore, diamondLimit;

    /// <summary>The map of the story from which it shows.</summary>
    public int unlockAtStage;

    public float multiplyValue;
    public string iapPackId = "";
    public int vipPoint;

    // Counted from when the player first meets it.
    public long showAfterSeconds, hideAfterSeconds;

    public float diamondAdded;
    public bool bought;

    /// <summary>The two dates stand; no later description moves them.</summary>
    public bool startedCounterShow;

    public DateTime showTimeDate, hideTimeDate;

    /// <summary>It came before the player had paid for anything.</summary>
    public bool hadShowed;

    public MetaEvent_PiggyBank_Stage() { }

    public MetaEvent_PiggyBank_Stage(WSEventData description) : base(description) { }

    public string Title => $"{Terms.Get("Events/PiggyBank_Welcome_Title")} {Number}".TrimEnd();

    public int? Number => Shown.Skip(1).Any() ? myType - Type.MetaEvent_PiggyBankStage_1 + 1 : null;

    protected override string LetterTitle => "localize:Events/PiggyBank_Welcome_Title";

    public string How => FBUtils.SafeStringFormat(Terms.Get("Events/PiggyBank_Welcome_How"), winScore, loseScore);

    public override DateTime? Ends => hideTimeDate < timeToInActive ? hideTimeDate : timeToInActive;

    DateTime IPiggyBank.Ends => Ends!.Value;

    public float Saved => diamondAdded;

    public IReadOnlyList<int> Limits => [diamondLimit];

    public int Place => bought ? 1 : 0;

    float IPiggyBank.Worth => multiplyValue;

    public string Product => iapPackId;

    public FreeOffer Gift => FreeOffers.PiggyBankOfStages;

    public int GiftSize => GameInformation.instance.videoAdInfo.PiggyStageAdsEarn;

    /// <summary>One of those that stand side by side is paid: at their end the last full one.</summary>
    public override IEnumerable<Deal> Prizes => IsEnding && All.Exists(other => other.myType > myType && other is { hasStarted: true, bought: false } && other.IsFull()) ? [] : [IPiggyBank.Opening(this, Open)];

    /// <summary>That the player can see now, the full ones first.</summary>
    public static IEnumerable<MetaEvent_PiggyBank_Stage> Shown => All.Where(bank => bank.canShow).OrderByDescending(bank => bank.IsFull()).ThenBy(bank => bank.myType);

    private static List<MetaEvent_PiggyBank_Stage> All => DataManager.Instance.metaEvent_PiggyBankStages;

    public override IEnumerable<Deal> Gifts => [IPiggyBank.GiftOf(this)];

    public override NoticeBadgeType Notice => ((IPiggyBank)this).NoticeAs(RewardAd_Type.PiggyBank_Stage);

    public override int NewsCount => ((IPiggyBank)this).IsFull ? 1 : 0;

    /// <summary>Once the two dates stand, the player's own time counts, too.</summary>
    public override bool isStillActive => base.isStillActive && startedCounterShow && (IsEnding || DateTimeHelper.Instance.GetTimeNow() < hideTimeDate);

    public override bool IsEventUnlocked => DataManager.Instance.storyModeData.currentMap >= unlockAtStage;

    /// <summary>The player can see it, and battles fill it.</summary>
    public bool canShow => IsEventActive && !bought && (hadShowed || !DataManager.Instance.IsPayingUser)
        && DateTimeHelper.Instance.GetTimeNow() >= showTimeDate && !All.Exists(other => other.myType < myType && other.bought);

    /// <summary>The player has what is in it.</summary>
    public void Open() => All.FindAll(bank => bank.myType >= myType).ForEach(bank => bank.bought = true);

    public bool IsFull() => diamondAdded >= diamondLimit;

    /// <summary>The greatest is paid for all: with it the smaller ones are done.</summary>
    public override void SendPrizes()
    {
        bool isDue = IPiggyBank.Opening(this, Open).IsOpen;
        base.SendPrizes();
        bought |= isDue;
    }

    public bool TakeGifts(int times) => DataManager.Instance.playerData.OnWatchedAdsPiggyBankStage(myType, times);

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_PiggyBankStage_Value>() is not { } settings)
            return;
        (winScore, loseScore, diamondLimit, unlockAtStage) = (settings.winScore, settings.loseScore, settings.diamondLimit, settings.unlockAtStage);
        (multiplyValue, iapPackId, vipPoint) = (settings.multiplyValue, settings.iapPackId, settings.vipPoint);
        (showAfterSeconds, hideAfterSeconds) = (settings.showAfterSeconds, settings.hideAfterSeconds);
    }

    /// <summary>Met too early: the next time counts.</summary>
    public override void CheckAndFixDateTimeBug()
    {
        base.CheckAndFixDateTimeBug();
        startedCounterShow &= showTimeDate.AddSeconds(-showAfterSeconds).DaysAhead() == TimeSpan.Zero;
    }

    public override void ValidateData()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (!startedCounterShow && base.isStillActive)
        {
            startedCounterShow = true;
            showTimeDate = now.AddSeconds(showAfterSeconds);
            hideTimeDate = showTimeDate.AddSeconds(hideAfterSeconds);
        }
        hadShowed |= hasStarted && isStillActive && now > showTimeDate && !DataManager.Instance.IsPayingUser;
    }
}
