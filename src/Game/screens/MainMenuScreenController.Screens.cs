using Cindertide.Engine;

namespace Cindertide.Game;

// The screens that open over the home panel, one at a time. Each is made from its template when it is first opened and
// stays as long as the home scene.
public sealed partial class MainMenuScreenController
{
    /// <summary>Where the way back leads: to a screen, null for home, with the popups that were open there and the button that the keys had chosen.</summary>
    private sealed record Step(ScreenRow? Screen, List<IPopupController> Popups, Selectable? Marked);

    private const string Placement = "home_icon";
    private const string BackKey = "MainMenuScreenController_GoBack";

    private static KeyFocus Keys => World.Current.Get<KeyFocus>();

    /// <summary>By their templates.</summary>
    private readonly Dictionary<string, PanelController> screens = [];

    /// <summary>From home on; empty there.</summary>
    private readonly List<Step> way = [];

    private PanelController? screen;

    private bool isUnasked;

    /// <summary>What the next screen shows may have ended: it then leads back once it stands.</summary>
    private bool isShowing, turnsBack;

    /// <summary>What lies over the home panel.</summary>
    public ScreenRow? Place { get; private set; }

    /// <summary>Whether anything is to be seen there. What leads to a screen that does not exist is not shown.</summary>
    public static bool HasScreen(ScreenID screenId) => ScreenTable.Of(screenId) is { Exists: true };

    /// <summary>The player can be led there now.</summary>
    public static bool CanGoTo(ScreenID screenId) => ScreenTable.Of(screenId) is { Exists: true, Refusal: null };

    public static bool IsOpen(ScreenID screenId) => ScreenTable.Of(screenId) is { IsOpen: true };

    /// <summary>
    /// Leads to any screen or popup, from wherever the player is in the home scene, or says why it cannot be seen now. Where the template
    /// is missing the player stays. The way out leads back to where he was.
    /// </summary>
    /// <param name="forceSetTab">The screen begins at its first place, wherever it was left.</param>
    /// <param name="callback">Called when the screen stands.</param>
    /// <param name="leadsBack">False for the places of the footer: they lie side by side, and the way out of each leads home.</param>
    public void GoToScreen(ScreenID screenId, bool forceSetTab = false, Action? callback = null, bool leadsBack = true)
    {
        if (ScreenTable.Of(screenId) is not { Exists: true } row)
            return;
        if (!leadsBack && screens.GetValueOrDefault(row.Template) is IScreenPlaces { LeftAt: { } left })
            (screenId, row) = (left, ScreenTable.Of(left)!);
        if (row.Refusal is { } reason)
        {
            PopupManager.Instance.CreateToast(reason);
            return;
        }
        if (screenId == ScreenID.Home)
            GoHome();
        else if (row.IsPopup)
            Open(row);
        else
            Open<PanelController>(row, next => (next as IScreenPlaces)?.GoTo(screenId, forceSetTab), leadsBack);
        callback?.Invoke();
    }

    /// <summary>To a place that has a ship. Where an event trades it, its page of goods comes first.</summary>
    public void GoToShipOf(ScreenID screenId)
    {
        if (CanGoTo(screenId) && ScreenTable.Of(screenId)!.Event is { IsEventActive: true })
            OpensWithPage = "Trade";
        GoToScreen(screenId);
    }

    /// <summary>What opens by itself; reports tell it from what the player has opened.</summary>
    private void ShowUnasked(ScreenID screenId)
    {
        isUnasked = true;
        GoToScreen(screenId);
        isUnasked = false;
    }

    /// <summary>Shows a screen that has no id of its own: "screens/league/prizes".</summary>
    /// <param name="setUp">Called before it fills itself.</param>
    public T Open<T>(string template, Action<T>? setUp = null) where T : PanelController => Open(ScreenTable.Of(template), setUp, leadsBack: true);

    /// <summary>The screen that stands open has turned to another of its places.</summary>
    internal void MoveTo(ScreenID place) => Place = ScreenTable.Of(place) ?? Place;

    /// <summary>Escape takes the screen's own way back.</summary>
    private void TakeBackKey()
    {
        if (screen == null || !WayBack.Press(screen.Object))
            GoBack();
    }

    /// <summary>Where the way back of every screen leads. The player finds it as he has left it.</summary>
    public void GoBack()
    {
        if (isShowing)
        {
            turnsBack = true;
            return;
        }
        if (way.Count == 0)
            return;
        var step = way[^1];
        // They are not forgotten with the way.
        way[^1] = step with { Popups = [] };
        if (step.Screen == null)
            GoHome();
        else
        {
            ForgetWay(way.Count - 1);
            Show(step.Screen, step.Marked, isBack: true);
        }
        PopupManager.Instance.BringBack(step.Popups);
        UpdateCashValue();
    }

    public void GoHome()
    {
        if (screen == null)
            return;
        Leave();
        HideAllBut(screen);
        (screen, Place) = (null, null);
        PlayMusic();
        var marked = way[0].Marked;
        ForgetWay(0);
        PressBackKeyController.instance.RemoveCallback(BackKey);
        homePanel.Object.Active = true;
        Keys.Set(null);
        DismissPanel(animated: true, () => Keys.GoBackTo(marked));
    }

    private void Open(ScreenRow row)
    {
        if (PopupManager.Instance.OpenFeature<IPopupController>(row.Template, () => TallyHiveController.Instance.LogFeatureClose(row.Name, Placement)) != null)
            Note(row);
    }

    private T Open<T>(ScreenRow row, Action<T>? setUp, bool leadsBack) where T : PanelController
    {
        var next = (T)Made(row);
        setUp?.Invoke(next);
        if (next == screen)
        {
            PopupManager.Instance.CloseAll();
            next.PanelWillOpen();
            next.PanelWillAppear();
            return next;
        }
        // Who comes to a screen again goes on from there: no way leads in circles.
        int before = way.FindIndex(step => step.Screen?.Template == row.Template);
        if (before >= 0)
            ForgetWay(before);
        else if (leadsBack || way.Count == 0)
        {
            var marked = Keys.Marked;
            way.Add(new(Place, PopupManager.Instance.PutAside(), marked));
        }
        else
            ForgetWay(1);
        PopupManager.Instance.CloseAll();
        if (screen == null)
            homePanel.HideScreenElements();
        Show(row, null, isBack: false);
        return next;
    }

    /// <summary>Nobody comes back there any more.</summary>
    private void ForgetWay(int from)
    {
        var popups = way.Skip(from).SelectMany(static step => step.Popups).ToList();
        way.RemoveRange(from, way.Count - from);
        PopupManager.Instance.Forget(popups);
    }

    private PanelController Made(ScreenRow row)
    {
        if (!screens.TryGetValue(row.Template, out var made))
            screens.Add(row.Template, made = Assets.Load<Template>(row.Template)!.Instantiate<PanelController>(Object));
        return made;
    }

    private void Show(ScreenRow row, Selectable? marked, bool isBack)
    {
        Leave();
        Keys.Set(null);
        var next = Made(row);
        // What it shows is made before it is told to appear.
        next.Object.Active = true;
        // What it opens by itself as it appears is closed before it.
        PressBackKeyController.instance.RegisterCallback(this, BackKey, TakeBackKey);
        isShowing = true;
        // What it covers stays until then.
        PresentPanel(next, animated: true, () =>
        {
            // The player may have gone on already.
            if (screen != next)
                return;
            HideAllBut(next);
            homePanel.Object.Active = false;
            Keys.GoBackTo(marked);
        }, isBack);
        isShowing = false;
        (screen, Place) = (next, row);
        Note(row);
        if (turnsBack)
        {
            turnsBack = false;
            GoBack();
        }
        else
            PlayMusic();
    }

    /// <summary>That of the screen in front. The one that it covers is still there for a while, and others are made ready unseen.</summary>
    private void PlayMusic()
    {
        if (screen?.Object.Get<ScreenMusic>() is { } own)
            AudioManager.PlayMusic(own.music, goesOn: true);
        else
            AudioManager.PlayHomeMusic();
    }

    /// <summary>The player has come there.</summary>
    private void Note(ScreenRow row)
    {
        TallyHiveController.Instance.LogFeatureOpen(row.Name, Placement, isUnasked ? "popup" : "click");
        TallyHiveController.Instance.LogIAPShow(row.Name);
        // Who has found it alone needs no news of it.
        if (!DataManager.Instance.playerData.IsPlayedAnimUnlock(row.Template))
            DataManager.Instance.playerData.RememberWay(row.Template, hasLooked: true);
        if (row.Event is IGreatEvent { HasWelcomed: false } great)
        {
            great.HasWelcomed = true;
            ApplicationManager.enableSave = true;
        }
        Safely.Do(row.Look);
    }

    private void HideAllBut(PanelController shown)
    {
        foreach (var other in screens.Values.Where(other => other != shown))
            other.Object.Active = false;
    }

    /// <summary>Before the home panel looks for news.</summary>
    private void Leave()
    {
        if (Place != null)
            TallyHiveController.Instance.LogFeatureClose(Place.Name, Placement);
        (screen as UIUpgradeScreen)?.ForgetNews();
        Safely.Do(() => Place?.Look());
        PopupManager.Instance.LeaveToast();
        // Each place has other things below it.
        InGameNotiController.Instance?.GiveWay();
    }
}

/// <summary>A screen that stands for several ids.</summary>
public interface IScreenPlaces
{
    /// <summary>The footer leads to where the player was; null for a screen that begins anew.</summary>
    ScreenID? LeftAt => null;

    /// <summary>Called before the screen appears, also when it is open already.</summary>
    void GoTo(ScreenID place, bool forceSetTab);
}
