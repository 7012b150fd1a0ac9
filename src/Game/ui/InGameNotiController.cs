using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The later ones are the more important ones.</summary>
public enum IN_GAME_NOTI
{
    NONE,
    PIGGY,
    BATTLE_PASS,
    PIGGY_STAGE,
    SPECIAL_EVENT_MISSION,
    NEWBIE_QUEST_EVENT_MISSION,
}

/// <summary>
/// A small notice below the head of the home scene's screens, one at a time. It waits below popups, goes by itself once it could
/// be read, and a press on it leads where it comes from.
/// </summary>
public sealed class InGameNotiController : Component, IDragTarget
{
    private const float MoveTime = 0.25f, FillTime = 0.5f, Stay = 2.5f, TimeToRead = 1, Hidden = 260;

    /// <summary>Over the head of a screen, whose first line is read; home has its missions below the head.</summary>
    private const float OverHead = 112;

    private RectFrame notice;
    private Image icon;
    private Text title;
    private Slider progress;
    private Text count;
    private Image fill;
    private SceneObject done;

    private IN_GAME_NOTI shown;
    private float share;

    /// <summary>Seconds in which it lay free.</summary>
    private float seen;

    private Action? callback;
    private RoutineSlot showing;

    /// <summary>Null while nothing can be shown.</summary>
    public static InGameNotiController? Instance => MainMenuScreenController.instance == null ? null : AppWide<InGameNotiController>.Get("app/notices");

    /// <summary>Nothing lies over the home scene, and home has told its news.</summary>
    public static bool HasRoom => MainMenuScreenController.instance is { } menu && (menu.completedStartIe || menu.Place != null)
        && !SceneLoader.Instance.isLoading && !PopupManager.Instance.HasActivePopup && !Dialogue_Manager.isShow && !StepByStepTutorialController.isPlaying
        && !menu.IsOpeningEgg && !Moment.IsAnyShown;

    /// <summary>The squad's new power is told in the same place.</summary>
    private static bool IsFree => HasRoom && !CanvasDps.Instance.IsTelling;

    /// <summary>One that is shown gives way only to a more important one, or when the same has come further; one that still waits also to a newer one of its kind.</summary>
    /// <param name="callback">What a press does, in place of the way there.</param>
    /// <param name="args">What it is about, if the kind does not say it, how far it is, and how far it goes.</param>
    public void SpawnView(IN_GAME_NOTI kind, Action? callback, params object[] args)
    {
        string words = args is [string text, _, _] ? text : Terms.Get("Notice/Piggy");
        if (args is not [.., var value, var target] || notice.Object.Active && (shown > kind || shown == kind && notice.Y < Hidden && title.Content != words))
            return;
        (shown, this.callback) = (kind, callback);
        title.Content = words;
        icon.Picture = Assets.Load<Picture>(kind switch
        {
            IN_GAME_NOTI.BATTLE_PASS => "ui/icons/battle-pass",
            IN_GAME_NOTI.SPECIAL_EVENT_MISSION => "ui/icons/events",
            IN_GAME_NOTI.NEWBIE_QUEST_EVENT_MISSION => "ui/icons/missions",
            _ => "ui/icons/diamond-pack-2",
        });
        Fill(Convert.ToSingle(value, CultureInfo.InvariantCulture), Convert.ToSingle(target, CultureInfo.InvariantCulture));
        notice.Object.Active = true;
        notice.Y = Hidden;
        showing.Restart(this, Show());
    }

    public void OnClick()
    {
        var screen = shown switch
        {
            IN_GAME_NOTI.PIGGY => ScreenID.PiggyBank,
            IN_GAME_NOTI.PIGGY_STAGE => ScreenID.SmallPiggy,
            IN_GAME_NOTI.BATTLE_PASS => ScreenID.BattlePass,
            IN_GAME_NOTI.NEWBIE_QUEST_EVENT_MISSION => ScreenID.FirstWeek,
            IN_GAME_NOTI.SPECIAL_EVENT_MISSION => ScreenID.Events,
            _ => ScreenID.Mission,
        };
        if (callback != null)
            callback();
        else if (shown == IN_GAME_NOTI.SPECIAL_EVENT_MISSION && EventOf(title.Content) is { } record)
            EventScreen.OpenAt("Missions", record);
        else if (MainMenuScreenController.HasScreen(screen))
            MainMenuScreenController.instance?.GoToScreen(screen);
        showing.Restart(this, Leave());
    }

    /// <summary>Where its prize waits. Several events can ask for the same deed.</summary>
    private static IEventData? EventOf(string mission) => DataManager.Instance.ActiveEvents.Where(static record => record.HasMissionReward)
        .MaxBy(record => record.EventMissions.Exists(done => done.GetLocalizedDesc() == mission));

    /// <summary>Something below it is needed now, or the player leaves the home scene. What he could not read yet comes again.</summary>
    public void GiveWay()
    {
        if (notice.Object.Active && notice.Y < Hidden)
            showing.Restart(this, seen < TimeToRead ? ComeAgain() : Leave());
    }

    /// <summary>Behind the title another language is spoken, or another game goes on: whatever it says is over.</summary>
    public void Forget()
    {
        if (notice.Object.Active)
            showing.Restart(this, Leave());
    }

    public void OnBeginDrag(PointerEvent pointer) => showing.Restart(this, Leave());

    public void OnDrag(PointerEvent pointer)
    {
    }

    public void OnEndDrag(PointerEvent pointer)
    {
    }

    private void Fill(float value, float target)
    {
        bool isDone = value >= target;
        done.Active = isDone;
        fill.Palette = isDone ? "confirm" : "primary";
        share = target > 0 ? Math.Min(value / target, 1) : 1;
        count.Content = $"{AbbrevationUtility.AbbreviateAmount((int)value)}/{AbbrevationUtility.AbbreviateAmount((int)target)}";
    }

    private IEnumerator Show()
    {
        progress.SetSilently(0);
        seen = 0;
        while (!IsFree)
            yield return null;
        AudioManager.PlaySound("ui/notice");
        yield return Move(MainMenuScreenController.instance?.Place == null ? 0 : OverHead, Ease.OutBack);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.missionProgress);
        yield return Tween.Value(0, share, FillTime, value => progress.SetSilently(value)).Eased(Ease.OutCubic).LinkTo(this);
        // A treasure or a card can come over it meanwhile.
        for (; seen < Stay; seen += IsFree ? Time.Delta : 0)
            yield return null;
        yield return Leave();
    }

    private IEnumerator ComeAgain()
    {
        yield return Move(Hidden, Ease.InCubic);
        yield return Show();
    }

    private IEnumerator Leave()
    {
        yield return Move(Hidden, Ease.InCubic);
        notice.Object.Active = false;
    }

    private Tween Move(float y, Ease ease) => Tween.Value(notice.Y, y, MoveTime, place => notice.Y = place).Eased(ease).LinkTo(this);
}
