using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One event of the festival's list. A press leads there.</summary>
public sealed class EventListRowController : Component
{
    /// <summary>That "ui/events" fill at their own size.</summary>
    private static readonly Vector2 viewSize = new(520, 252);

    private Text txtName, txtDescription;
    private CDTimeView? time;
    private Image? imgIcon;
    private NoticeBadgeController? badge;
    private Button? btnPlay;

    /// <summary>What the event looks like; larger cards show more of it.</summary>
    private SceneObject? window;

    private IEventData eventData;
    private readonly Countdown beginning = new();
    private Template? shown;
    private SceneObject? view;

    public void SetData(IEventData data)
    {
        eventData = data;
        var info = data.Info!;
        // Nobody opens a bonus to learn what it is good for.
        (txtName.Content, txtDescription.Content) = (data.Name, info is { IsBonus: true, steps: [] } && data.Lines is [var effect, ..] ? effect.Words : data.Slogan);
        imgIcon?.Picture = info.eventIcon;
        var notice = ((IHomeFeature)data).NoticeWithGifts;
        badge?.Object.Active = notice != NoticeBadgeType.None;
        badge?.SetData(notice, 0);
        btnPlay?.Role = data.IsDone ? "secondary" : "primary";
        time?.Object.Active = true;
        time?.Load(data.timeToInActive, () => Moment.Play("card-folds", Object, () => Object.Active = eventData.IsEventActive));
        time?.Play();
        if (window == null || info.view == shown)
            return;
        view?.DestroyNow();
        (shown, view) = (info.view, MakeView(info, window, Object.Frame!.Size));
    }

    /// <summary>One that has not begun.</summary>
    public void SetComing(IEventInfo info, DateTime start)
    {
        txtName.Content = info.myName;
        imgIcon?.Picture = info.eventIcon;
        time?.Object.Active = false;
        beginning.Start(this, start, left => txtDescription.Content = TimeLeft.Text("Events/BeginsIn", left));
    }

    /// <summary>What an event looks like, large enough for the place.</summary>
    public static SceneObject? MakeView(IEventInfo info, SceneObject window, Vector2 size)
    {
        var made = info.view?.Instantiate(window);
        made?.LocalScale = new(MathF.Max(size.X / viewSize.X, size.Y / viewSize.Y));
        return made;
    }

    protected override void OnCreated() => btnPlay?.Click = OnClick;

    public void OnClick() => Open(eventData);

    /// <summary>The event's own screen, or what it changes.</summary>
    public static void Open(IEventData record)
    {
        string place = record.Info!.eventDetailPrefab!.Path;
        if (record.Info!.IsBonus)
            PopupManager.Instance.Open<EventDetailController>(place, popup => popup.InitData(record));
        else
            MainMenuScreenController.Current.Open<PanelController>(place, screen => (screen as BattleController)?.Seek(record));
    }
}
