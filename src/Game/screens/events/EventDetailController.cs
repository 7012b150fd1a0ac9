using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What there is to know of an event: how to play or what it changes, from when to when, and how likely its prizes are.</summary>
public class EventDetailController : IPopupController
{
    private SceneObject window;
    private Text txtTitle, txtEventName, txtEndOn;
    private List<EventStep> steps = [];
    private TabPages pages;
    private SceneObject rules, chances;
    private Template chancePrefab;
    private List<RectFrame> chanceRows = [];

    /// <summary>What lies behind the glass.</summary>
    private SceneObject? view;

    protected TabPages Pages => pages;

    public virtual void InitData(IEventData? data)
    {
        // A bonus has no screen that has told its name already.
        (txtTitle.Content, txtEventName.Content) = data!.Info!.IsBonus ? (data.Name, data.Headline) : (Terms.Get("Events/HowToPlay"), data.Name);
        view?.DestroyNow();
        view = EventListRowController.MakeView(data.Info, window, window.Frame!.Size);
        var lines = data.Lines;
        steps.Show(lines.Count, Assets.Load<Template>("ui/event-step")!, rules, (step, i) => step.Show(lines[i]));
        txtEndOn.Content = FBUtils.SafeStringFormat(Terms.Get("Events/FromTo"), FBUtils.MomentText(data.timeToActive), FBUtils.MomentText(data.timeToInActive));
        var likely = Likely(data);
        pages.Object.Active = likely.Count > 0;
        pages.Show(0);
        chanceRows.Show(likely.Count, chancePrefab, chances, (row, i) =>
        {
            row.Object.GetInChildren<RewardCellController_v2>()!.SetData(likely[i].Reward);
            row.Object.Find("Chance")!.Get<Text>()!.Content = string.Create(Terms.Culture, $"{likely[i].Chance * 100:0.##}%");
        });
        TakeBackKey("EventDetailController_OnCloseClick", Close);
        Show();
    }

    /// <summary>What the grid of chances shows.</summary>
    protected virtual IReadOnlyList<(WSRewardData Reward, float Chance)> Likely(IEventData data) => data.Chances;
}

/// <summary>One thing to know, with its picture.</summary>
public sealed class EventStep : Component
{
    private Image picture;
    private Text txtWords, txtNumber;

    public void Show(EventLine line)
    {
        picture.Picture = line.Picture;
        (txtWords.Content, txtNumber.Content) = (line.Words, line.Number);
        txtWords.Object.Frame!.Fill(148, 4, line.Number == "" ? 0 : 170, 4);
    }
}
