using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A panel that is told when it comes and goes. It can present another one over itself and show itself inside any frame.
/// </summary>
public class PanelController : Component, ILooksAgain
{
    public Action? onPanelWillDissappear;
    public Action? onPanelDidDissappear;
    public Action? onPanelWillAppear;
    public Action? onPanelDidAppear;

    /// <summary>Panels that come and go with this one.</summary>
    public List<PanelController> childPanelControllers = [];

    /// <summary>Real seconds that a panel waits for its pictures at most. Without them its texts would lie alone over what it covers.</summary>
    private const float Patience = 0.3f;

    /// <summary>What nobody sees and is drawn all the same: that makes its pictures.</summary>
    private const float Barely = 0.004f;

    /// <summary>Milliseconds of a frame for what comes <see cref="Soon"/>.</summary>
    private const double Share = 3;

    /// <summary>Of a frame that takes long anyway: where there are few, the panel would be waited for.</summary>
    private const float ShareOfSlowFrame = 0.2f;

    /// <summary>Seconds.</summary>
    protected float fadeTime = 0.2f;

    /// <summary>What still fills the panel before anybody sees it.</summary>
    private readonly List<Action> toFill = [];

    /// <summary>What a step leaves comes before all that waits already, as if it were done at once.</summary>
    private int placeToFill;

    /// <summary>What comes <see cref="OnceSeen"/>.</summary>
    private readonly Queue<Action> toTell = [];

    private CanvasGroup _canvasGroup;
    private RoutineSlot appearing;
    private PanelController? presentedPanel;

    /// <summary>The stack that this panel is on.</summary>
    public PanelNavigationController panelNavigationController { get; internal set; }

    /// <summary>The panel that this one lies over.</summary>
    public PanelController? presentingPanel { get; private set; }

    public bool isVisible { get; private set; }

    /// <summary>Another panel is on its way over this one. Until it can be seen, it does not hold what it will show.</summary>
    public bool HasComing => presentedPanel is { appearing.IsRunning: true };

    public RectFrame rectTransform => Object.Frame!;

    public CanvasGroup canvasGroup => _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();

    /// <summary>What the first opening would have to make, in small steps: they are taken while the player still looks at home.</summary>
    public virtual IEnumerable<Action> Preparation => [];

    /// <summary>
    /// The player opens it: it begins with its first tab, with nothing chosen. <see cref="PanelWillAppear"/> follows. Who comes back to it goes on where
    /// he was, and is not announced here.
    /// </summary>
    public virtual void PanelWillOpen()
    {
        foreach (var child in childPanelControllers)
            Safely.Do(child.PanelWillOpen);
    }

    /// <summary>Shows everything as it is now, whether the player opens it or comes back to it.</summary>
    public virtual void PanelWillAppear()
    {
        if (presentedPanel != null)
            Safely.Do(presentedPanel.PanelWillAppear);
        foreach (var child in childPanelControllers)
            Safely.Do(child.PanelWillAppear);
        onPanelWillAppear?.Invoke();
    }

    public virtual void PanelDidAppear()
    {
        presentedPanel?.PanelDidAppear();
        foreach (var child in childPanelControllers)
            Safely.Do(child.PanelDidAppear);
        isVisible = true;
        onPanelDidAppear?.Invoke();
    }

    public virtual void PanelWillDisappear()
    {
        ForgetArrival();
        presentedPanel?.PanelWillDisappear();
        isVisible = false;
        foreach (var child in childPanelControllers)
            Safely.Do(child.PanelWillDisappear);
        onPanelWillDissappear?.Invoke();
    }

    public virtual void PanelDidDisappear()
    {
        presentedPanel?.PanelDidDisappear();
        foreach (var child in childPanelControllers)
            Safely.Do(child.PanelDidDisappear);
        onPanelDidDissappear?.Invoke();
    }

    /// <summary>Perhaps while the next panel is still on its way.</summary>
    public void LookAgain()
    {
        if (presentedPanel is { toFill.Count: > 0 } coming)
            coming.toFill.Add(coming.LookAgain);
        else if (presentedPanel != null)
            Safely.Do(presentedPanel.LookAgain);
        foreach (var child in childPanelControllers)
            Safely.Do(child.LookAgain);
        Safely.Do(ShowChanges);
    }

    /// <summary>
    /// Shows everything as it is now, and leaves the player where he was. A panel with no quicker way is filled as for somebody who comes back
    /// to it: none can stay at yesterday because nobody has thought of it.
    /// </summary>
    protected virtual void ShowChanges()
    {
        var putListsBack = KeepLists();
        PanelWillAppear();
        putListsBack();
    }

    /// <summary>Lays another panel over this one. One that lies there already goes first.</summary>
    /// <param name="isBack">The player comes back to it: it goes on as he left it, its lists too, whatever fills them anew.</param>
    public void PresentPanel(PanelController panel, bool animated, Action? OnFinished = null, bool isBack = false)
    {
        if (presentedPanel != null)
            DismissPanel(false);
        var putListsBack = isBack ? panel.KeepLists() : null;
        panel.Announce(isBack);
        panel.AttachTo(rectTransform);
        panel.presentingPanel = this;
        presentedPanel = panel;
        panel.Appear(animated, fadeTime, OnFinished, putListsBack);
    }

    /// <summary>Takes away what <see cref="PresentPanel"/> laid over this panel.</summary>
    public void DismissPanel(bool animated, Action? OnFinished = null)
    {
        var panel = presentedPanel;
        if (panel == null)
            return;
        // Unlinked first: what this panel is told now is not meant for the one that goes.
        presentedPanel = null;
        Safely.Do(PanelWillAppear, panel.PanelWillDisappear);
        if (!animated)
        {
            // It may go while it still fades in: it is not told afterwards that it has come.
            panel.appearing.Stop();
            Tween.KillAll(panel.canvasGroup);
            Safely.Do(PanelDidAppear, panel.PanelDidDisappear);
            panel.presentingPanel = null;
            OnFinished?.Invoke();
            return;
        }
        panel.canvasGroup.Interactable = false;
        panel.FadeOut(fadeTime, () =>
        {
            panel.Object.Active = false;
            Safely.Do(panel.PanelDidDisappear, PanelDidAppear);
            panel.canvasGroup.Interactable = true;
            panel.presentingPanel = null;
            OnFinished?.Invoke();
        });
    }

    /// <summary>Fills another frame.</summary>
    public void ShowOnPanel(RectFrame rect, bool animated, Action? OnFinished = null)
    {
        Announce(isBack: false);
        AttachTo(rect);
        Appear(animated, fadeTime, OnFinished);
    }

    public void Hide(bool animated, Action? OnFinished = null)
    {
        Safely.Do(PanelWillDisappear);
        if (!animated)
        {
            End();
            return;
        }
        canvasGroup.Interactable = false;
        FadeOut(fadeTime, () =>
        {
            canvasGroup.Interactable = true;
            End();
        });

        void End()
        {
            Object.Active = false;
            canvasGroup.Alpha = 1;
            Safely.Do(PanelDidDisappear);
            if (presentingPanel?.presentedPanel == this)
                presentingPanel.presentedPanel = null;
            presentingPanel = null;
            OnFinished?.Invoke();
        }
    }

    /// <summary>
    /// For <see cref="PanelWillAppear"/> of a panel and of those in it: while the panel is on its way the step waits for a frame with room, and
    /// nobody sees the panel before the last one is done. Otherwise it is taken at once. One that fails costs only itself.
    /// </summary>
    public static void Soon(Action step)
    {
        if (World.Current.Get<Arrival>().Panel is { } coming)
            coming.toFill.Insert(coming.placeToFill++, step);
        else
            Safely.Do(step);
    }

    /// <summary>The same for many, of which each is found when the one before is done.</summary>
    public static void Soon(IEnumerable<Action> steps)
    {
        var rest = steps.GetEnumerator();
        Soon(Next);

        void Next()
        {
            if (!rest.MoveNext())
                return;
            rest.Current();
            Soon(Next);
        }
    }

    /// <summary>
    /// For what a panel tells by itself as it appears, like a greeting: it comes into view together with the panel, not over what lies there until
    /// then. Who is gone before is told nothing.
    /// </summary>
    public static void OnceSeen(Action step)
    {
        if (World.Current.Get<Arrival>().Panel is { } coming)
            coming.toTell.Enqueue(step);
        else
            Safely.Do(step);
    }

    public void FadeIn(float duration, Action? callback = null) => Fade(0.1f, 1, duration, callback);

    /// <summary>From where it is: what is only coming does not flash up.</summary>
    public void FadeOut(float duration, Action? callback = null)
    {
        appearing.Stop();
        Fade(canvasGroup.Alpha, 0, duration, callback);
    }

    /// <summary>What fails here must not leave a panel that lies there and that nobody knows: it could not be closed.</summary>
    private void Announce(bool isBack)
    {
        ForgetArrival();
        if (!isBack)
            DuringArrival(PanelWillOpen);
        DuringArrival(PanelWillAppear);
    }

    private void ForgetArrival()
    {
        toFill.Clear();
        placeToFill = 0;
        toTell.Clear();
    }

    private void DuringArrival(Action step)
    {
        var arrival = World.Get<Arrival>();
        var outer = arrival.Panel;
        arrival.Panel = this;
        Safely.Do(step);
        arrival.Panel = outer;
    }

    /// <summary>In front of what the host holds, as large as the host.</summary>
    internal void AttachTo(RectFrame host)
    {
        Object.SetParent(host.Object, keepWorldPlace: false);
        Object.LocalPosition = Vector2.Zero;
        Object.LocalScale = Vector2.One;
        rectTransform.Size = host.Size;
        Object.MoveToFront();
        Object.Active = true;
    }

    /// <summary>For what puts all lists where they are now.</summary>
    private Action KeepLists()
    {
        var lists = new List<ScrollView>();
        Object.GetAllInChildren(lists, includeInactive: true);
        lists.RemoveAll(static list => list.Content == null);
        var places = lists.ConvertAll(static list => list.Content.AnchoredPosition);
        return () =>
        {
            for (int i = 0; i < lists.Count; i++)
            {
                lists[i].Stop();
                lists[i].Content.AnchoredPosition = places[i];
            }
        };
    }

    /// <param name="filled">Called before anybody sees it.</param>
    private void Appear(bool animated, float duration, Action? finished, Action? filled = null)
    {
        // It may come back while it still fades away.
        canvasGroup.Interactable = true;
        appearing.Stop();
        if (animated)
        {
            Tween.KillAll(canvasGroup);
            canvasGroup.Alpha = 0;
            appearing.Restart(this, AppearWhenDrawn(duration, End, filled));
            return;
        }
        FillNow();
        filled?.Invoke();
        canvasGroup.Alpha = 1;
        Tell();
        End();

        void End()
        {
            Safely.Do(PanelDidAppear);
            finished?.Invoke();
        }
    }

    private void FillNow()
    {
        while (toFill.Count > 0)
            TakeStep();
    }

    /// <summary>It can leave some of its work for <see cref="Soon"/>.</summary>
    private void TakeStep()
    {
        var step = toFill[0];
        toFill.RemoveAt(0);
        placeToFill = 0;
        DuringArrival(step);
    }

    private IEnumerator Fill()
    {
        if (!World.Get<BackgroundWork>().HasWorkers)
        {
            FillNow();
            yield break;
        }
        // The frame of the press has done enough.
        yield return null;
        var time = NextShare();
        while (toFill.Count > 0)
        {
            TakeStep();
            if (!time.IsSpent)
                continue;
            yield return null;
            time = NextShare();
        }

        static FrameShare NextShare() => new(Math.Max(Share, Time.RealDelta * 1000 * ShareOfSlowFrame));
    }

    private IEnumerator AppearWhenDrawn(float duration, Action callback, Action? filled)
    {
        // Nobody presses what he cannot see.
        using (World.Get<BackgroundWork>().HasWorkers ? ScreenOverlayCanvasManager.Instance.HoldTouches(this) : null)
        {
            yield return Fill();
            filled?.Invoke();
            canvasGroup.Alpha = Barely;
            double end = Time.RealNow + Patience;
            // It asks for its pictures when it is drawn.
            yield return null;
            do
                yield return null;
            while (World.Find<PictureSource>() is { IsBusy: true } && Time.RealNow < end);
        }
        FadeIn(duration, callback);
        // After a battle it comes behind the loading screen.
        while (SceneLoader.Instance.isLoading)
            yield return null;
        Tell();
    }

    private void Tell()
    {
        while (toTell.TryDequeue(out var step))
            Safely.Do(step);
    }

    private void Fade(float from, float to, float duration, Action? callback)
    {
        Tween.KillAll(canvasGroup);
        canvasGroup.Alpha = from;
        Tween.Value(from, to, duration, alpha => canvasGroup.Alpha = alpha).Eased(Ease.OutQuint).InRealTime().LinkTo(canvasGroup).OnComplete(callback!);
    }

    private sealed class Arrival
    {
        /// <summary>The one that is being told that it comes.</summary>
        public PanelController? Panel;
    }
}
