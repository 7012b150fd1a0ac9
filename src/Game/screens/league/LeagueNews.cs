using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What an endless flight has changed in the league, told one after another: the new place, then the new league.</summary>
public static class LeagueNews
{
    /// <param name="then">Called when all has been seen, at once when there is nothing to tell.</param>
    public static void Tell(DataSubmitScoreEndlessMode result, Action then)
    {
        if (result?.leagueRankChanged is { } rise)
            PopupManager.Instance.CreatePopupRankUp(EndlessModeRankUpController.RankUpType.League, rise, TellLeague);
        else
            TellLeague();

        void TellLeague()
        {
            if (LeaderboardDataV2.IsLeagueUp())
                PopupManager.Instance.CreatePopupLeagueUp(then);
            else
                then();
        }
    }
}
