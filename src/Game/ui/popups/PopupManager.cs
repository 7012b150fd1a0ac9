using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Opens every popup of the game, the newest in front, and knows which are open. A new kind needs a template below
/// templates/popups, a class derived from <see cref="IPopupController"/> and a creator that calls <see cref="Open"/>.
/// </summary>
public sealed partial class PopupManager : Component
{
    private const float LoadingFadeTime = 0.25f;

    /// <summary>What changes by itself while the player looks on.</summary>
    private static readonly string[] turns = [GameConstant.OnNewDay, GameConstant.OnTurn, GameConstant.OnChangeSeasonEndTime];

    /// <summary>What holds the popups.</summary>
    private SceneObject popups;

    /// <summary>Lies behind popups that follow each other: without it the screen would flash up between them.</summary>
    private SceneObject ground;

    private CanvasGroup overlayLoading;
    private SceneObject overlayBlockingTouch;
    private List<IPopupController> popupsActive = [];

    /// <summary>They were open when the player went on from there, and wait out of sight for him to come back.</summary>
    private readonly List<IPopupController> popupsAside = [];
    private Tween hideTween;
    private Tween _tweenTimeoutBlocking;

    /// <summary>Of <see cref="DataManager.Changes"/>: what lies below the popups knows so many.</summary>
    private int changesShown;

    private RoutineSlot looking;
    private RoutineSlot turning;
    private RoutineSlot grounding;

    public static PopupManager Instance => AppWide<PopupManager>.Get("app/popup-manager");

    public bool HasActivePopup => popupsActive.Count > 0;

    /// <summary>Null, and an error line, when the popup cannot be made or set up. Then it counts as closed, so that nobody waits for it.</summary>
    /// <param name="otherwise">Called then in place of its <see cref="IPopupController.onClose"/>.</param>
    public T? Open<T>(string template, Action<T>? setUp = null, Action? otherwise = null) where T : IPopupController
    {
        T? popup = null;
        try
        {
            popup = Pools.Of(Constant.poolNamePopup).Spawn(Assets.Load<Template>(template)!, popups).Get<T>();
            AddPopupActive(popup);
            setUp?.Invoke(popup!);
            return popup;
        }
        catch (Exception error)
        {
            World.Log.Error($"{template} cannot be opened", error);
            otherwise ??= popup?.onClose;
            popup?.SelfDestruction();
            otherwise?.Invoke();
            return null;
        }
    }

    /// <summary>Closes all popups, the newest first, as a player would who has no answer for them. False when there are none.</summary>
    public bool CloseAll()
    {
        if (!HasActivePopup)
            return false;
        foreach (var popup in popupsActive.AsEnumerable().Reverse().ToArray())
        {
            if (popup.IsOpen)
                popup.Close();
        }
        return true;
    }

    /// <summary>The player goes on to a screen. What he has not answered or closed waits, as it is, until he comes back.</summary>
    internal List<IPopupController> PutAside()
    {
        var left = popupsActive.FindAll(static popup => popup is { IsOpen: true, ComesBack: true });
        foreach (var popup in left)
        {
            popupsActive.Remove(popup);
            popupsAside.Add(popup);
            popup.PutAside();
        }
        return left;
    }

    internal void BringBack(List<IPopupController> left)
    {
        foreach (var popup in left.Where(popupsAside.Remove).ToArray())
        {
            AddPopupActive(popup);
            popup.BringBack();
        }
    }

    /// <summary>The player does not come back to them.</summary>
    internal void Forget(List<IPopupController> left)
    {
        foreach (var popup in left.Where(popupsAside.Remove).Reverse().ToArray())
            Safely.Do(popup.Finish);
    }

    /// <summary>Takes all popups away without a call to anybody: their scene is over.</summary>
    public void UnActiveAllPopups()
    {
        popupsActive.AddRange(popupsAside);
        popupsAside.Clear();
        while (popupsActive.Count > 0)
        {
            var popup = popupsActive[0];
            popup.SelfDestruction();
            Forget(popup);
        }
    }

    /// <param name="isForce">Hides it at once; else it fades.</param>
    /// <param name="autoHideTime">Seconds of real time.</param>
    public void ShowPopupLoading(bool isShow, bool isForce = false, bool autoHide = false, float autoHideTime = 1.5f)
    {
        Tween.KillAll(overlayLoading);
        if (isShow)
        {
            overlayLoading.Object.Active = true;
            overlayLoading.Alpha = 1;
            if (!autoHide)
                return;
            hideTween.Kill();
            hideTween = Tween.Call(autoHideTime, () => overlayLoading.Object.Active = false).InRealTime().LinkTo(this);
        }
        else if (isForce)
        {
            overlayLoading.Object.Active = false;
        }
        else
        {
            Tween.Value(overlayLoading.Alpha, 0, LoadingFadeTime, alpha => overlayLoading.Alpha = alpha).LinkTo(overlayLoading)
                .OnComplete(() => overlayLoading.Object.Active = false);
        }
    }

    /// <summary>Swallows touches, for at most some seconds of real time.</summary>
    public void ShowPopupBlockingTouch(bool isShow, float timeOut = 10)
    {
        overlayBlockingTouch.Active = isShow;
        _tweenTimeoutBlocking.Kill();
        if (isShow)
            _tweenTimeoutBlocking = Tween.Call(timeOut, () => overlayBlockingTouch.Active = false).InRealTime().LinkTo(this);
    }

    protected override void OnEnabled()
    {
        foreach (string turn in turns)
            EventSystemServiceStatic.AddListener(this, turn, Turn);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnNewMail, LookAgainLater);
    }

    protected override void OnDisabled()
    {
        foreach (string turn in turns)
            EventSystemServiceStatic.RemoveListener(this, turn, Turn);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnNewMail, LookAgainLater);
    }

    internal void Turn(object[] args)
    {
        World.Get<Touches>().Surprise();
        LookAgainLater(args);
    }

    /// <summary>Once for all that come in the same moment.</summary>
    private void LookAgainLater(object[] args)
    {
        turning.Restart(this, Later());

        IEnumerator Later()
        {
            yield return null;
            LookAgain();
        }
    }

    /// <summary>A popup has closed, or something has turned. All that lies open shows what has changed, as soon as nothing flies or turns there any more.</summary>
    internal void LookAgain()
    {
        if (DataManager.Changes != changesShown)
            looking.Restart(this, LookAgainWhenStill(popupsActive.LastOrDefault()));
    }

    private IEnumerator LookAgainWhenStill(IPopupController? below)
    {
        while (Moment.IsAnyShown)
            yield return null;
        // The next popup has come meanwhile: it is all seen when that closes.
        if (popupsActive.LastOrDefault() != below)
            yield break;
        changesShown = DataManager.Changes;
        foreach (var popup in popupsActive.ToArray())
            Safely.Do(popup.LookAgain);
        MainMenuScreenController.instance?.LookAgain();
        // In the middle of a battle there is none yet, and asking for it would make it.
        if (GamePlayManager.instance is { ShowsResult: true } battle)
            battle.panelResult!.LookAgain();
    }

    /// <summary>Told by a popup that begins to close.</summary>
    /// <param name="isFollowed">The next one comes at once. Should it not, the ground goes as well.</param>
    internal void KeepGround(bool isFollowed)
    {
        grounding.Stop();
        if (isFollowed)
            grounding.Restart(this, WhilePopupsFollow());
    }

    private IEnumerator WhilePopupsFollow()
    {
        const int patience = 3;
        using var cover = Hold.Cover(this, ground);
        for (int frames = 0; frames < patience; frames = HasActivePopup ? 0 : frames + 1)
            yield return null;
    }

    /// <summary>It can end by itself while it is on its way aside.</summary>
    internal void Forget(IPopupController popup)
    {
        popupsActive.Remove(popup);
        popupsAside.Remove(popup);
    }

    private void AddPopupActive(IPopupController? popup)
    {
        ScreenOverlayCanvasManager.Instance.SetAll(false);
        LeaveToast();
        World.Get<KeyFocus>().Set(null);
        if (!HasActivePopup && !looking.IsRunning && !turning.IsRunning)
            changesShown = DataManager.Changes;
        popup!.Object.MoveToFront();
        popupsActive.Add(popup);
    }
}
