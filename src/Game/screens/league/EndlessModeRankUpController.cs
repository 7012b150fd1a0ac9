using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's new place on a board: their row climbs over those that the score has passed.</summary>
public sealed class EndlessModeRankUpController : Celebration
{
    public enum RankUpType
    {
        League,
        Friend,
        Global,
    }

    private const float StepTime = 0.12f;

    /// <summary>Runs once, before the panel closes.</summary>
    public Action? callbackButtonNextClicked;

    /// <summary>Whether Next closes the panel; otherwise whoever was called does.</summary>
    public bool DestroyOnNext = true;

    internal RankUpType type;
    internal WSRankChanged? change;

    private Text txtTitle;
    private Text txtBefore;
    private Text txtGoal;
    private FormationUiLoader squad;
    private LeagueRow me;
    private List<LeagueRow> below = [];
    [NotCopied] private List<float> places;

    /// <summary>The player's row, then those that are shown below it.</summary>
    private IEnumerable<LeagueRow> Rows => below.Where(row => row.Object.Active).Prepend(me);

    public override void StartShow()
    {
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("Leaderboard/Place"), change!.rankMe);
        txtBefore.Content = change.HasBetterNumber ? FBUtils.SafeStringFormat(Terms.Get("Leaderboard/Before"), change.rankBefore)
            : FBUtils.SafeStringFormat(Terms.Get("Leaderboard/Passed"), change.passed);
        txtGoal.Content = change.above is { } next
            ? FBUtils.SafeStringFormat(Terms.Get("Leaderboard/NextPlace"), change.rankMe - 1, Markup.Score(next.score - change.me.score + 1))
            : "";
        squad.Load();
        places ??= [.. below.Prepend(me).Select(row => row.Object.Frame!.AnchoredPosition.Y)];
        change.me.rank = change.rankMe;
        me.SetData(change.me);
        for (int i = 0; i < below.Count; i++)
        {
            below[i].Object.Active = i < change.fourBelow.Count;
            if (i >= change.fourBelow.Count)
                continue;
            below[i].SetData(change.fourBelow[i]);
            below[i].ShowRank(change.rankMe + i);
            PutAt(below[i], i);
        }
        int passed = Rows.Count() - 1;
        PutAt(me, passed);
        me.ShowRank(change.rankMe + passed);
        Begin("EndlessModeRankUpController_OnButtonNextClicked");
    }

    public override void Close()
    {
        if (isClosing)
            return;
        var next = callbackButtonNextClicked;
        callbackButtonNextClicked = null;
        next?.Invoke();
        if (DestroyOnNext)
            base.Close();
    }

    protected override IEnumerator Move()
    {
        for (int place = Rows.Count() - 2; place >= 0; place--)
        {
            AudioManager.PlaySound("ui/place-climb");
            Glide(me, place);
            Glide(below[place], place + 1);
            me.ShowRank(change!.rankMe + place);
            below[place].ShowRank(change.rankMe + place + 1);
            yield return Wait.RealSeconds(StepTime);
        }
    }

    protected override void Settle()
    {
        int place = 0;
        foreach (var row in Rows)
        {
            row.ShowRank(change!.rankMe + place);
            Glide(row, place++);
        }
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        callbackButtonNextClicked = null;
        DestroyOnNext = true;
    }

    private void PutAt(LeagueRow row, int place) => row.Object.Frame!.AnchoredPosition = row.Object.Frame.AnchoredPosition with { Y = places[place] };

    private void Glide(LeagueRow row, int place)
    {
        Tween.KillAll(row);
        float from = row.Object.Frame!.AnchoredPosition.Y;
        Tween.Value(from, places[place], StepTime, y => row.Object.Frame.AnchoredPosition = row.Object.Frame.AnchoredPosition with { Y = y }).InRealTime().LinkTo(row);
    }
}
