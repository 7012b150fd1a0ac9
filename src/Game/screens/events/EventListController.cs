using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The festival: every event that runs now. The one where something waits comes first, and is the largest.</summary>
public sealed class EventListController : PanelController
{
    /// <summary>Seconds between one card and the next, and that each takes to come.</summary>
    private const float step = 0.05f, coming = 0.2f;

    private EventListRowController great;
    private SceneObject cards, bonuses;
    private Template rowEventPrefab, bonusPrefab;
    private Text txtNext;
    private List<EventListRowController> rows = [], bonusRows = [];

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        var events = new EventNotices(DataManager.Instance).Running.ToList();
        var played = events.Where(record => !record.Info!.IsBonus).OrderByDescending(record => record.Notice == NoticeBadgeType.Red).ToList();
        great.Object.Active = played.Count > 0;
        if (played.Count > 0)
            great.SetData(played[0]);
        rows.Show(Math.Max(played.Count - 1, 0), rowEventPrefab, cards, (row, i) => row.SetData(played[i + 1]));
        var small = events.FindAll(record => record.Info!.IsBonus);
        bonusRows.Show(small.Count, bonusPrefab, bonuses, (row, i) => row.SetData(small[i]));
        (cards.Active, bonuses.Active) = (played.Count > 1, small.Count > 0);
        ShowNext(events.Count == 0);
        int place = 0;
        foreach (var row in rows.Concat(bonusRows).Prepend(great).Where(row => row.Object.Active))
            Rise(row.Object, place++ * step);
    }

    public void OnCloseClick() => MainMenuScreenController.instance.GoBack();

    private void ShowNext(bool isEmpty)
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        txtNext.Object.Active = isEmpty;
        txtNext.Content = isEmpty && GameInformation.instance.Festival.NextStart(now) is { } next
            ? TimeLeft.Text("Events/NextEvent", next - now, TimeForm.DaysAndHours) : Terms.Get("UI/NoEventUnlockShip");
    }

    private static void Rise(SceneObject card, float delay)
    {
        Tween.KillAll(card);
        card.LocalScale = new(0.9f);
        Tween.Scale(card, 1, coming).Eased(Ease.OutBack).After(delay).InRealTime();
    }
}
