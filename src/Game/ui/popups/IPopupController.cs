using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A popup of the <see cref="PopupManager"/>. Its template extends "ui/popup" and carries the class; what is called Dim,
/// Panel and Panel/Close there finds its way here by itself. However it closes, <see cref="onClose"/> is called once.
/// Objects are used again: set everything when it opens. One that closes while something on it moves is not.
/// </summary>
public abstract class IPopupController : Component, IClickTarget, ILooksAgain
{
    /// <summary>Called when it has closed and is gone. Not called when a scene change sweeps it away.</summary>
    public Action? onClose;

    protected RectFrame? panelContents;
    protected Image? imageBackground;
    protected Button? buttonBack;

    protected RectFrame Panel => Needed(panelContents);

    /// <summary>Takes the clicks beside the panel: the dim, unless the template names something else.</summary>
    protected SceneObject? background;

    /// <summary>For a show that the popup has to get through. Put aside it would stand still in the middle for good, so it is closed instead.</summary>
    protected RoutineSlot performance;

    private readonly List<(string Identifier, Action Action)> backKeys = [];
    private List<(string Identifier, Action Action)> keysAside = [];

    /// <summary>How much the template dims what lies behind.</summary>
    private float dimAlpha;

    /// <summary>Into view, or out of it.</summary>
    private Routine moving;

    /// <summary>Where the keys were when it opened; they go on from there.</summary>
    private Held<Selectable> openedFrom;

    protected bool isClosing { get; private set; }

    /// <summary>Until it begins to close.</summary>
    public bool IsOpen => Object.Active && !isClosing;

    /// <summary>Who goes on from here to a screen, and has not closed it, finds it again on the way back. Not so where that is an answer.</summary>
    protected internal virtual bool ComesBack => !performance.IsRunning;

    /// <summary>What the player lacked when it opened is there, from wherever it came. It closes then: nobody is led to buy more and more.</summary>
    protected virtual bool IsServed => false;

    /// <summary>Opens it when its data is in place; override it to fill in texts and pictures first.</summary>
    public virtual void StartShow() => Show();

    /// <summary>What the X, a click on the dim and the back key do, unless the popup has other plans.</summary>
    public virtual void Close() => Hide();

    public void LookAgain()
    {
        if (IsOpen && IsServed)
        {
            Close();
            return;
        }
        List<ILooksAgain> parts = [];
        Object.GetAllInChildren(parts);
        parts.Remove(this);
        parts.ForEach(static part => Safely.Do(part.LookAgain));
        Safely.Do(ShowChanges);
    }

    /// <summary>For what the popup itself says of things that can change. Its parts have looked again already.</summary>
    protected virtual void ShowChanges()
    {
    }

    /// <summary>Takes it away at once, without any call.</summary>
    public virtual void SelfDestruction() => Object.Despawn();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.IsOn(background))
            OnTapOutside();
    }

    /// <summary>Comes into view with what has been filled in.</summary>
    public virtual void Show() => ComeIntoView();

    private void ComeIntoView() =>
        moving = CommonTweenFunction.Show(this, panelContents, imageBackground, buttonBack, isIndependentUpdate: true, backgroundAlpha: dimAlpha, skipShowLoading: true);

    /// <summary>Goes away, then <see cref="Finish"/>.</summary>
    public virtual void Hide()
    {
        // An answer may have led to another scene, which has swept it away already.
        if (!IsOpen)
            return;
        Leave(Finish);
    }

    /// <summary>Out of sight, as it is.</summary>
    internal void PutAside()
    {
        keysAside = [.. backKeys];
        Leave(() => Object.Active = false);
    }

    internal void BringBack()
    {
        moving?.Stop();
        isClosing = false;
        Object.Active = true;
        panelContents?.Object.GetOrAdd<CanvasGroup>().TakesTouches = true;
        foreach (var (identifier, action) in keysAside)
            TakeBackKey(identifier, action);
        ComeIntoView();
        LookAgain();
    }

    private void Leave(Action gone)
    {
        isClosing = true;
        moving?.Stop();
        ReleaseBackKeys();
        // Nothing on it can be pressed a second time.
        panelContents?.Object.GetOrAdd<CanvasGroup>().TakesTouches = false;
        moving = CommonTweenFunction.Hide(this, panelContents, imageBackground, buttonBack, gone, isIndependentUpdate: true, skipShowLoading: true);
    }

    protected virtual void OnTapOutside() => Close();

    /// <summary>What the popup itself has to do when it is gone; <see cref="onClose"/> belongs to whoever opened it.</summary>
    protected virtual void OnClosed()
    {
    }

    /// <summary>The end of every way to close it.</summary>
    protected internal void Finish()
    {
        var closed = onClose;
        onClose = null;
        SelfDestruction();
        World.Get<KeyFocus>().GoBackTo(openedFrom.Current);
        OnClosed();
        closed?.Invoke();
        PopupManager.Instance.LookAgain();
        // Much of what is done in popups changes what waits behind the buttons of the home screen.
        MainMenuScreenController.instance?.CalculateNotificationBadge();
    }

    /// <summary>Until it closes. A second popup of its kind gets a number, so that the key always means the one in front.</summary>
    protected void TakeBackKey(string identifier, Action action) => backKeys.Add((PressBackKeyController.instance.RegisterAnother(this, identifier, action), action));

    protected void ReleaseBackKeys()
    {
        foreach (var (identifier, _) in backKeys)
            PressBackKeyController.instance.RemoveCallback(identifier);
        backKeys.Clear();
    }

    protected override void OnCreated()
    {
        panelContents ??= Object.Find("Panel")?.Frame;
        imageBackground ??= Object.Find("Dim")?.Get<Image>();
        background ??= imageBackground?.Object;
        dimAlpha = imageBackground?.Color.A ?? 0;
        buttonBack ??= Object.Find("Panel/Close")?.Get<Button>();
        if (buttonBack != null)
            buttonBack.Click ??= Close;
    }

    protected override void OnSpawned()
    {
        openedFrom = new(World.Get<KeyFocus>().Marked);
        isClosing = false;
        panelContents?.Object.GetOrAdd<CanvasGroup>().TakesTouches = true;
        if (!IsKept)
            ShowListsFromTop();
    }

    /// <summary>The last one that looked through them may have left them anywhere.</summary>
    private void ShowListsFromTop()
    {
        List<ScrollView> lists = [];
        Object.GetAllInChildren(lists, includeInactive: true);
        lists.ForEach(static list => list.NormalizedPosition = new(0, 1));
    }

    /// <summary>The next opening finds it as it was left.</summary>
    protected virtual bool IsKept => false;

    protected override void OnDespawned()
    {
        onClose = null;
        ReleaseBackKeys();
        PopupManager.Instance.Forget(this);
        if (!IsKept && Object.IsUnderWay())
            Object.LeavePool();
    }
}
