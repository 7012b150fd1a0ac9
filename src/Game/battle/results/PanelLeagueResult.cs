/*
 * Turns the player's best score into a league, a place and a bar. Install has to come first: it
 * looks up the league reached and the one after it, sets pictures and texts, and keeps the bar's
 * goal in share while the bar itself stays empty. Show then runs the bar up to that goal.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a flight has meant in the league: the player's place, and how far the next league is.</summary>
public class PanelLeagueResult : Component
{
    private const float TimeOfFill = 0.5f;

    public Image imgLeague;
    public Image imgNextLeague;
    public Text txtPlace;
    public Text txtPlacesWon;
    public SceneObject markOfRise;
    public Slider way;
    public Text txtWay;

    private float share;

    /// <param name="rise">Null without a better place.</param>
    /// <param name="isOfLastWeek">The week has ended with the flight, which still counts there.</param>
    public void Install(WSRankChanged? rise, bool isOfLastWeek)
    {
        var league = DataManager.Instance.leaderboardDataV2;
        var leagues = SeasonV2PrizeInfos.Instance.prizes;
        float best = league.Best(isOfLastWeek);
        var reached = SeasonV2PrizeInfos.Instance.Reached(best) ?? leagues[0];
        // From the last league the index points past the end and gives null, which means no next
        // picture and a full bar.
        var next = leagues.ElementAtOrDefault(leagues.IndexOf(reached) + 1);
        int place = rise?.rankMe ?? league.Place(isOfLastWeek);
        imgLeague.Picture = reached.icon;
        imgNextLeague.Object.Active = next != null;
        imgNextLeague.Picture = next?.icon;
        // A change without a better number comes first, then a known place above zero; failing
        // both, the league's name stands in.
        txtPlace.Content = rise is { HasBetterNumber: false } ? FBUtils.SafeStringFormat(Terms.Get("Leaderboard/Passed"), rise.passed)
            : place > 0 ? FBUtils.SafeStringFormat(Terms.Get("Battle/PlaceInLeague"), place) : reached.myName;
        markOfRise.Active = rise is { HasBetterNumber: true };
        txtPlacesWon.Content = markOfRise.Active ? (rise!.rankBefore - place).ToString() : "";
        // With leagues from 1000 and 3000, a best of 1500 gives 500 / 2000 = 0.25. The clamp keeps
        // a score below the first league at 0.
        share = next == null ? 1 : Math.Clamp((best - reached.minScore) / (next.minScore - reached.minScore), 0, 1);
        txtWay.Content = next == null ? reached.myName : $"{AbbrevationUtility.AbbreviateAmount((long)best)}/{AbbrevationUtility.AbbreviateAmount((long)next.minScore)}";
        way.SetSilently(0);
    }

    public IEnumerator Show()
    {
        yield return Tween.Value(0, share, TimeOfFill, way.SetSilently).Eased(Ease.OutQuad).LinkTo(this);
    }
}
