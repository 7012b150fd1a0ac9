using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Escape leads out of what lies in front. Whatever can be left so puts its way out on the stack when it opens and
/// takes it off on every path that closes it; the key itself takes nothing off.
/// </summary>
public sealed class PressBackKeyController : WorldSystem
{
    private const string HomeScreen = "MainMenuScreenController_ShowQuit";

    /// <summary>In every identifier whose way out leaves the game.</summary>
    private const string QuitPrompt = "ShowQuit";

    /// <summary>Seconds of real time after a press in which another one is lost.</summary>
    private const float Pause = 0.2f;

    /// <summary>Seconds of real time. Whoever presses again within them wants out, whatever comes.</summary>
    private const float TimeOfRow = 1;

    private const float UnwindPause = 0.35f;

    /// <summary>From back to front, as the canvases lie. Some of a screen's come late, when a popup lies over it already.</summary>
    private readonly List<(string Identifier, Action Action, long Depth)> onKeyBackClicked = [];
    private double lockedUntil;

    /// <summary>What lies in front, and since when.</summary>
    private string? front;
    private double frontSince = double.NegativeInfinity;

    private double lastLeft = double.NegativeInfinity;

    public static PressBackKeyController instance => World.Current.Get<PressBackKeyController>();

    public override FramePhase Phase => FramePhase.Input;

    /// <summary>Off while a press must not interrupt what is going on.</summary>
    public bool enableCheckBackKey { get; set; } = true;

    /// <summary>Escape does this meanwhile.</summary>
    public Hold HoldKey(Component owner, string identifier, Action action) => new(owner, () => RegisterCallback(owner, identifier, action), () => RemoveCallback(identifier));

    /// <summary>An identifier that is on the stack already keeps its place and its action.</summary>
    /// <param name="owner">What it leads out of.</param>
    public void RegisterCallback(Component owner, string identifier, Action action)
    {
        if (!HasCallback(identifier))
            Add(identifier, action, Screens.DepthOfCanvas(owner.Object));
    }

    /// <summary>Out of a whole scene: behind all that opens in it.</summary>
    public void RegisterCallback(string identifier, Action action)
    {
        if (!HasCallback(identifier))
            Add(identifier, action, long.MinValue);
    }

    /// <summary>Always adds one. Gives the name under which it can be taken off: a second of its kind gets a number.</summary>
    public string RegisterAnother(Component owner, string identifier, Action action)
    {
        string free = identifier;
        for (int number = 2; HasCallback(free); number++)
            free = identifier + number;
        Add(free, action, Screens.DepthOfCanvas(owner.Object));
        return free;
    }

    public void RemoveCallback(string identifier)
    {
        int index = IndexOf(identifier);
        if (index < 0)
            return;
        onKeyBackClicked.RemoveAt(index);
        if (onKeyBackClicked.Count == 1)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnGoHome);
    }

    public void RemoveLastInsertedCallback()
    {
        if (onKeyBackClicked.Count > 0)
            onKeyBackClicked.RemoveAt(onKeyBackClicked.Count - 1);
    }

    public void ClearAllCallback() => onKeyBackClicked.Clear();

    public bool HasCallback(string identifier) => IndexOf(identifier) >= 0;

    /// <summary>From bottom to top.</summary>
    public string GetCurrentKeyBackStack() => string.Join(';', onKeyBackClicked.Select(entry => entry.Identifier));

    public bool IsOnHomeScreen() => onKeyBackClicked is [(HomeScreen, _, _)];

    /// <summary>Closes everything that lies over the home screen, one after another.</summary>
    public void NavigateToHomeScreen(Action callback, bool hideLoadingAfterFinish) =>
        World.Routines.Start(NavigateToHomeScreenRoutine(callback, hideLoadingAfterFinish));

    public override void Run()
    {
        double now = World.Clock.RealNow;
        string? inFront = onKeyBackClicked.Count > 0 ? onKeyBackClicked[^1].Identifier : null;
        if (inFront != front)
            (front, frontSince) = (inFront, now);
        // A letter that was claimed closes by itself: the key was meant for that, and not for the screen behind it.
        bool isSeen = World.Get<Touches>().HasSeen(frontSince) || now < lastLeft + TimeOfRow;
        if (!isSeen || now < lockedUntil || !World.Get<Input>().IsReleased(Key.Escape) || !enableCheckBackKey || onKeyBackClicked.Count == 0
            || LoadingCanvas.Instance.IsShowing() || ScreenOverlayCanvasManager.Instance.IsVisible || Dialogue_Manager.IsSpeaking)
            return;
        (lockedUntil, lastLeft) = (now + Pause, now);
        var (identifier, action, _) = onKeyBackClicked[^1];
        try
        {
            action?.Invoke();
        }
        catch (Exception error)
        {
            // It would take every later press too.
            World.Log.Error($"The way out of {identifier} failed", error);
            RemoveCallback(identifier);
        }
    }

    private IEnumerator NavigateToHomeScreenRoutine(Action callback, bool hideLoadingAfterFinish)
    {
        if (!IsOnHomeScreen() && onKeyBackClicked.Count > 0)
            PopupManager.Instance.ShowPopupLoading(true, true, true, 10);
        // A question that wants an answer would not give way to the key.
        if (PopupManager.Instance.CloseAll())
            yield return Wait.RealSeconds(UnwindPause);
        while (!IsOnHomeScreen() && onKeyBackClicked.Count > 0)
        {
            var (identifier, action, _) = onKeyBackClicked[^1];
            RemoveLastInsertedCallback();
            try
            {
                if (!identifier.Contains(QuitPrompt, StringComparison.Ordinal))
                    action?.Invoke();
            }
            catch (Exception error)
            {
                World.Log.Error("Back error", error);
            }
            yield return Wait.RealSeconds(UnwindPause);
        }
        PopupManager.Instance.CloseAll();
        if (hideLoadingAfterFinish)
            PopupManager.Instance.ShowPopupLoading(false, true);
        yield return null;
        callback?.Invoke();
    }

    /// <summary>The newest in front of its like.</summary>
    private void Add(string identifier, Action action, long depth) =>
        onKeyBackClicked.Insert(onKeyBackClicked.FindLastIndex(entry => entry.Depth <= depth) + 1, (identifier, action, depth));

    private int IndexOf(string identifier) => onKeyBackClicked.FindIndex(entry => entry.Identifier == identifier);
}
