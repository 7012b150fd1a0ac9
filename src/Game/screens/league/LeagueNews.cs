namespace Cindertide.Game;

/// <summary>What an endless flight has changed in the league, told one after another: the new place, then the new league.</summary>
public static class LeagueNews
{
    /// <param name="then">Called when all has been seen, at once when there is nothing to tell.</param>
    public static void Tell(DataSubmitScoreEndlessMode? result, Action then)
    {
        if (result?.leagueRankChanged is { } rise)
            OfferName(PopupManager.Instance.CreatePopupRankUp(EndlessModeRankUpController.RankUpType.League, rise, TellLeague));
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

    /// <summary>With the first higher league others read the player's name: a guest can choose one.</summary>
    private static void OfferName(EndlessModeRankUpController? panel)
    {
        var player = DataManager.Instance.playerData;
        if (panel == null || !LeaderboardDataV2.IsLeagueUp() || player.timeLeagueUp > 0 || player.changeNameCount > 0 || ApplicationManager.LoginKind != LoginType.Guest)
            return;
        panel.DestroyOnNext = false;
        panel.callbackButtonNextClicked = () =>
        {
            player.timeLeagueUp = 1;
            ApplicationManager.enableSave = true;
            PopupManager.Instance.CreatePopupChangeNameInvite(() =>
            {
                panel.DestroyOnNext = true;
                panel.Close();
            });
        };
    }
}
