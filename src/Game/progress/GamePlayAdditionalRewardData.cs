namespace Cindertide.Game;

/// <summary>The chest that battles drop now and then.</summary>
public partial class GamePlayAdditionalRewardData : IResetOnNewDay
{
    /// <summary>Battles begun since it was last opened.</summary>
    public int countGamePlayDidNotWatchVideo;

    /// <summary>Who leaves a result does not want to be told of its chest.</summary>
    public bool dontShowNoticeAgainToday;

    public static GamePlayAdditionalRewardInfo? info => GameInformation.instance.gamePlayAdditionalRewardInfo;

    /// <summary>Battles can drop one again.</summary>
    public bool hasReward => FreeOffers.BattleChest.IsOpen;

    public void LogReceivedReward()
    {
        countGamePlayDidNotWatchVideo = 0;
        FreeOffers.BattleChest.Use();
    }

    public void ResetOnNewDay()
    {
        countGamePlayDidNotWatchVideo = 0;
        dontShowNoticeAgainToday = false;
    }
}
