using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A panel that keeps others on a stack: a new one slides in from the right, and out again when it is popped.</summary>
public sealed class PanelNavigationController : PanelController
{
    private Template initialPanel;
    private bool autoDestroyPopedPanel = true;

    /// <summary>Seconds.</summary>
    private float navigationTime = 0.3f;

    private readonly List<PanelController> panelControllers = [];
    private SceneObject transparentMask;

    public event Action<PanelNavigationController, PanelController> willMoveToPanelController;

    public event Action<PanelNavigationController, PanelController> didMoveToPanelController;

    public PanelController? topPanel => panelControllers.Count > 0 ? panelControllers[^1] : null;

    public PanelController? rootPanel => panelControllers.Count > 0 ? panelControllers[0] : null;

    public void pushPanelController(PanelController panel, bool animated, Action? callback = null)
    {
        var old = topPanel;
        if (panel == old)
            return;
        if (panelControllers.Remove(panel))
            panel.canvasGroup.Alpha = 1;
        Put(panel);
        willMoveToPanelController?.Invoke(this, panel);
        Safely.Do(panel.PanelWillOpen, panel.PanelWillAppear, () => old?.PanelWillDisappear());
        if (!animated)
        {
            End();
            return;
        }
        ShowMask();
        old?.FadeOut(navigationTime);
        panel.Object.LocalPosition = new(rectTransform.Width, 0);
        Slide(panel, 0, End);

        void End()
        {
            Safely.Do(panel.PanelDidAppear, () => old?.PanelDidDisappear());
            if (old != null)
                old.Object.Active = false;
            Arrive(panel, old, callback);
        }
    }

    public void PopPanelController(bool animated, Action? callback = null)
    {
        if (panelControllers.Count < 2)
        {
            World.Log.Warning(topPanel == null ? "Can't PopPanelController, Top Panel is null" : "Can't PopPanelController, This is the roor Panel");
            return;
        }
        PanelController top = topPanel!, lower = panelControllers[^2];
        lower.Object.Active = true;
        Safely.Do(top.PanelWillDisappear, lower.PanelWillAppear);
        willMoveToPanelController?.Invoke(this, lower);
        if (!animated)
        {
            lower.canvasGroup.Alpha = 1;
            End();
            return;
        }
        ShowMask();
        lower.FadeIn(navigationTime);
        Slide(top, rectTransform.Width * 1.5f, End);

        void End()
        {
            top.Object.LocalPosition = Vector2.Zero;
            Safely.Do(top.PanelDidDisappear, lower.PanelDidAppear);
            TakeOff(top);
            Arrive(lower, top, callback);
        }
    }

    /// <summary>Those between are taken out without a word.</summary>
    public void PopToPanelController(PanelController? panel, bool animated, Action? callback = null)
    {
        if (!panelControllers.Contains(panel!))
        {
            World.Log.Warning(panel == null ? "Can't PopToPanelController,  destinatioPanel is null" : "Can't PopToPanelController, I do not contain this panel");
            return;
        }
        while (panelControllers.Count > 2 && panelControllers[^2] != panel)
            TakeOff(panelControllers[^2]);
        PopPanelController(animated, callback);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        topPanel?.PanelWillAppear();
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        topPanel?.PanelDidAppear();
    }

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        topPanel?.PanelWillDisappear();
    }

    public override void PanelDidDisappear()
    {
        base.PanelDidDisappear();
        topPanel?.PanelDidDisappear();
    }

    protected override void OnStarted()
    {
        transparentMask = new SceneObject("TransparentMask", Object);
        transparentMask.Add<RectFrame>().Fill();
        transparentMask.Add<TouchArea>();
        transparentMask.Active = false;
        if (initialPanel == null)
        {
            World.Log.Warning($"{Object.PathInScene} has no initial panel");
            return;
        }
        var first = initialPanel.Instantiate<PanelController>(Object);
        first.PanelWillOpen();
        first.PanelWillAppear();
        Put(first);
        first.PanelDidAppear();
    }

    private void Put(PanelController panel)
    {
        panel.AttachTo(rectTransform);
        panel.panelNavigationController = this;
        panelControllers.Add(panel);
    }

    private void TakeOff(PanelController panel)
    {
        panelControllers.Remove(panel);
        panel.panelNavigationController = null!;
        if (autoDestroyPopedPanel)
            panel.Object.Destroy();
        else
            panel.Object.Active = false;
    }

    private void Arrive(PanelController panel, PanelController? left, Action? callback)
    {
        transparentMask.Active = false;
        if (left.Alive())
            Tween.KillAll(left.Object);
        Tween.KillAll(panel.Object);
        callback?.Invoke();
        didMoveToPanelController?.Invoke(this, panel);
    }

    private void ShowMask()
    {
        transparentMask.Active = true;
        transparentMask.MoveToFront();
    }

    private static void Slide(PanelController panel, float to, Action finished) =>
        Tween.MoveLocalX(panel.Object, to, panel.panelNavigationController.navigationTime).Eased(Ease.OutQuint).InRealTime().OnComplete(finished);
}
