using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How often the chest after battles was opened today.</summary>
public partial class GamePlayAdditionalRewardData : IResetOnNewDay
{
    /// <summary>Battles begun since it was last opened.</summary>
    public int countGamePlayDidNotWatchVideo;

    public int numberOfRewardReceived;

    /// <summary>On the device's clock.</summary>
    public DateTime lastReceiveRewardTime;

    /// <summary>Who leaves a result does not want to be told of its chest.</summary>
    public bool dontShowNoticeAgainToday;

    public static GamePlayAdditionalRewardInfo info => GameInformation.instance.gamePlayAdditionalRewardInfo;

    /// <summary>Battles can drop one again. A clock that was set back makes nobody wait longer.</summary>
    public bool hasReward => numberOfRewardReceived < info.maxPerDay && Math.Abs((Now - lastReceiveRewardTime).TotalSeconds) > info.delayBetweenEachReward;

    private static DateTime Now => World.Current.Clock.Device();

    public void LogReceivedReward()
    {
        countGamePlayDidNotWatchVideo = 0;
        numberOfRewardReceived++;
        lastReceiveRewardTime = Now;
    }

    public void ResetOnNewDay()
    {
        countGamePlayDidNotWatchVideo = numberOfRewardReceived = 0;
        dontShowNoticeAgainToday = false;
        lastReceiveRewardTime = default;
    }
}
