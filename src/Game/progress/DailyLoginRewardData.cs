namespace Cindertide.Game;

/// <summary>A gift for every day on which the player comes. A missed day loses nothing: the next visit brings what stood there.</summary>
public class DailyLoginRewardData : IHomeFeature, IDeals, IHasDates
{
    /// <summary>Numbers of gifts that are reported once more.</summary>
    private static readonly int[] milestones = [1, 3, 7, 14, 30];

    private const string PlaceOfVideo = "daily_x2_reward";

    /// <summary>A day at midnight; the minimum date before the first one.</summary>
    public DateTime lastReceiveRewardDate;

    public int numberOfRewardReceived;

    /// <summary>The calendar has to be chosen anew. It is when another game has taken the place of the one before.</summary>
    [NotSaved] public bool IsDirty = true;

    public int NumberOfRewardReceived
    {
        get => numberOfRewardReceived;
        set
        {
            IsDirty = true;
            numberOfRewardReceived = value;
        }
    }

    public static List<DailyRewardInfoV2> Calendar => GameInformation.instance.loginRewardInfo!.dailyRewardInfos;

    /// <summary>Whose gift comes next, counted from 0.</summary>
    public int Day => numberOfRewardReceived % Calendar.Count;

    /// <summary>Today's reward was taken.</summary>
    public bool IsReceivedLastestReward => lastReceiveRewardDate >= DateTimeHelper.Instance.GetTimeNow().Date;

    /// <summary>The first visit to the game has gifts enough.</summary>
    public bool IsOnHome => DataManager.Instance.loginCount > 1;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.DailyLogin);

    /// <summary>Today's gift.</summary>
    public Deal Gift => Make(Calendar[Day].reward, 1);

    /// <summary>The same gift two times over, but on special days.</summary>
    public Deal GiftTwice => Make(Calendar[Day].reward, 2);

    public void Init()
    {
        numberOfRewardReceived = 0;
        lastReceiveRewardDate = DateTime.MinValue;
    }

    /// <summary>A day that came too early is the one that the player's calendar has now.</summary>
    public void CheckAndFixDateTimeBug()
    {
        if (lastReceiveRewardDate > DateTimeHelper.Instance.GetTimeNow().Date)
            lastReceiveRewardDate = DateTimeHelper.Instance.GetTimeNow().Date;
    }

    static IEnumerable<Deal> IDeals.All() => [DataManager.Instance.dailyLoginRewardData.Gift, DataManager.Instance.dailyLoginRewardData.GiftTwice];

    private Deal Make(RewardInfo reward, int times) => new(times == 1 ? "daily-gift" : "daily-gift-twice", Day + 1)
    {
        Goods = new RewardInfo(reward) { quantity = reward.quantity * times }.SelfValidate().Convert() is { } gift ? [gift] : [],
        Left = () => IsReceivedLastestReward || times > 1 && Calendar[Day].isSpecial ? 0 : 1,
        Mark = () => Mark(times),
        Film = times > 1 ? PlaceOfVideo : null,
        Log = new("daily-login", FormattableString.Invariant($"day-{Day + 1}"), "claim-reward", "null"),
    };

    private void Mark(int times)
    {
        NumberOfRewardReceived++;
        lastReceiveRewardDate = DateTimeHelper.Instance.GetTimeNow().Date;
        if (times > 1)
            RewardAdHelper.LogFreeReward(PlaceOfVideo);
        int count = ++CountAdjustStorage.Instance.Data.countLoginReward;
        if (milestones.Contains(count))
            ApplicationManager.LogEvent($"login_reward_{count}");
        ApplicationManager.LogEvent("login_reward", ("day", numberOfRewardReceived), ("player_lv", DataManager.Instance.playerData.level));
    }
}
