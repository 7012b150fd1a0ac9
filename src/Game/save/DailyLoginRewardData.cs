namespace Cindertide.Game;

public class DailyLoginRewardData : IHomeFeature
{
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

    /// <summary>Today's reward was taken.</summary>
    public bool IsReceivedLastestReward => lastReceiveRewardDate == DateTimeHelper.Instance.GetTimeNow().Date;

    /// <summary>The first visit to the game has gifts enough.</summary>
    public bool IsOnHome => DataManager.Instance.loginCount > 1;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.DailyLogin);

    public void Init()
    {
        numberOfRewardReceived = 0;
        lastReceiveRewardDate = DateTime.MinValue;
    }
}
