using Cindertide.Engine;

namespace Cindertide.Game;

// The week of the league turns by itself, and its board is asked for here.
public partial class ApplicationManager
{
    private Action<LeaderboardDataV2>? onLoadLeaderboardFinished;
    private Routine leagueBoard;

    /// <summary>Requests for it: how many there were, and the last one that was answered.</summary>
    private int boardsAsked, boardAnswered;

    /// <summary>At home and at midnight: what a week has left is paid, and the next one begins when it is over.</summary>
    public static void TurnLeague()
    {
        if (!StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.League))
            return;
        DataManager.Instance.leaderboardDataV2.PayPrize();
        instance.CheckAndLoadLeaderboard(instance.onLoadLeaderboardFinished);
    }

    /// <summary>Builds the board of the week anew. A second call takes the place of the first.</summary>
    /// <param name="onFinished">Called again when the service has more to say.</param>
    public void CheckAndLoadLeaderboard(Action<LeaderboardDataV2>? onFinished)
    {
        onLoadLeaderboardFinished = onFinished;
        var save = DataManager.Instance;
        bool isAnswered = false;
        int number = ++boardsAsked;
        WebserviceHelper.Instance.LoadLeagueLeaderboardV2(save.bestScoreInWeek2, DeviceInfo.UniqueIdentifier, save.playerData.socialId, VersionInfoData.fullVersionCode, (_, _, reply) =>
        {
            isAnswered = true;
            // An older answer that was slower can be of the week before, which would end this one.
            if (DataManager.Instance != save || number < boardAnswered)
                return;
            boardAnswered = number;
            BuildBoard(save, reply);
        });
        // A service can take a minute. Until then the board is made of what is here.
        if (!isAnswered && save.leaderboardDataV2.leaderboards.Count == 0)
            BuildBoard(save, null);
    }

    private void BuildBoard(DataManager save, WSLeagueLeaderboardV2Response? reply)
    {
        leagueBoard?.Stop();
        leagueBoard = World.Current.Routines.Start(new LeagueBoard(save).Build(reply, () => onLoadLeaderboardFinished?.Invoke(save.leaderboardDataV2)));
    }

    /// <summary>For a screen that goes before the board is there. It is built all the same.</summary>
    public void ClearLoadLeaderboardOnFinishedCallback() => onLoadLeaderboardFinished = null;
}
