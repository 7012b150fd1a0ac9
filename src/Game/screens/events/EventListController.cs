using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The festival: every event that runs now. The one where something waits comes first, and is the largest; those that are done go last.</summary>
public sealed class EventListController : PanelController
{
    /// <summary>Seconds between one card and the next, and that each takes to come.</summary>
    private const float Step = 0.05f, Arrival = 0.2f;

    private const int MostComing = 4;

    private EventListRowController great;

    /// <summary>Has a row to itself when their number is odd.</summary>
    private EventListRowController last;

    private SceneObject cards, bonuses;
    private Template rowEventPrefab, bonusPrefab;

    /// <summary>What the next days will bring.</summary>
    private SceneObject heading, coming;

    private Template comingPrefab;
    private List<EventListRowController> rows = [], bonusRows = [], comingRows = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Soon(Fill);
    }

    protected override void ShowChanges() => Fill();

    public void OnCloseClick() => MainMenuScreenController.Current.GoBack();

    private void Fill()
    {
        var events = new EventNotices(DataManager.Instance).Running.ToList();
        var played = events.Where(record => !record.Info!.IsBonus).OrderBy(record => record.Notice == NoticeBadgeType.Red ? 0 : record.IsDone ? 2 : 1).ToList();
        great.Object.Active = played.Count > 0;
        if (played.Count > 0)
            great.SetData(played[0]);
        int others = Math.Max(played.Count - 1, 0), inPairs = others - others % 2;
        rows.Show(inPairs, rowEventPrefab, cards, (row, i) => row.SetData(played[i + 1]));
        last.Object.Active = others > inPairs;
        if (last.Object.Active)
            last.SetData(played[^1]);
        var small = events.FindAll(record => record.Info!.IsBonus);
        bonusRows.Show(small.Count, bonusPrefab, bonuses, (row, i) => row.SetData(small[i]));
        (cards.Active, bonuses.Active) = (inPairs > 0, small.Count > 0);
        var next = GameInformation.instance.Festival.Coming(DateTimeHelper.Instance.GetTimeNow()).Take(MostComing).ToList();
        comingRows.Show(next.Count, comingPrefab, coming, (row, i) => row.SetComing(next[i].Event, next[i].Start));
        (heading.Active, coming.Active) = (next.Count > 0, next.Count > 0);
        int place = 0;
        foreach (var row in rows.Append(last).Concat(bonusRows).Concat(comingRows).Prepend(great).Where(row => row.Object.Active))
            Rise(row.Object, place++ * Step);
    }

    private static void Rise(SceneObject card, float delay)
    {
        Tween.KillAll(card);
        card.LocalScale = new(0.9f);
        Tween.Scale(card, 1, Arrival).Eased(Ease.OutBack).After(delay).InRealTime();
    }
}
