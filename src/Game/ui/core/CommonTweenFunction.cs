using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// How popups and panels come and go. The movement runs on the calling component, which can wait for it; parts that a
/// screen does not have are left out. Touches and keys wait meanwhile.
/// </summary>
public static class CommonTweenFunction
{
    /// <summary>What the ground behind a popup is dimmed to.</summary>
    public const float DimAlpha = 0.7f;

    private const float DimTime = 0.16f;
    private const float HideTime = 0.14f;
    private const float UnfoldTime = 0.22f;

    /// <summary>The panel springs up in its place.</summary>
    /// <param name="isIndependentUpdate">In real time: also while the game is paused.</param>
    /// <param name="skipShowLoading">Leaves touches alone.</param>
    public static Routine Show(
        Component target, RectFrame? panelContents, Image? imageBackground = null, Button? buttonBack = null, Action? onFinished = null,
        bool isIndependentUpdate = false, float backgroundAlpha = DimAlpha, bool skipShowLoading = false) =>
        target.StartRoutine(Run(new(panelContents, imageBackground, buttonBack, isIndependentUpdate), parts =>
        {
            parts.FadeGround(backgroundAlpha);
            parts.FadePanel(1, 0.08f);
            if (panelContents != null)
                parts.Add(ZoomIn(panelContents.Object));
        }, onFinished, blocksTouches: !skipShowLoading));

    /// <summary>The panel unfolds from a line.</summary>
    public static Routine ShowNoChangeYValue(
        Component target, RectFrame panelContents, Image? imageBackground = null, Button? buttonBack = null, Action? onFinished = null,
        bool isIndependentUpdate = false) =>
        target.StartRoutine(Run(new(panelContents, imageBackground, buttonBack, isIndependentUpdate), parts =>
        {
            parts.FadeGround(DimAlpha);
            parts.FadePanel(1, 0);
            if (panelContents == null)
                return;
            panelContents.Object.LocalScale = new(1, 0.01f);
            parts.Add(Tween.Scale(panelContents.Object, 1, UnfoldTime).Eased(Ease.OutQuart));
        }, onFinished));

    /// <summary>The panel stays and what it holds springs up.</summary>
    public static Routine ShowInZoom(
        Component target, RectFrame panelContents, SceneObject contentHolder, Image? imageBackground = null, Action? onFinished = null,
        bool isIndependentUpdate = false, float backgroundAlpha = DimAlpha) =>
        target.StartRoutine(Run(new(panelContents, imageBackground, null, isIndependentUpdate), parts =>
        {
            parts.FadeGround(backgroundAlpha);
            parts.FadePanel(1, 0);
            if (contentHolder == null)
                return;
            contentHolder.Active = true;
            parts.Add(ZoomIn(contentHolder));
        }, onFinished));

    /// <summary>
    /// The panel fades and is left folded up, still active: whoever is called at the end deactivates it or gives it back.
    /// </summary>
    public static Routine Hide(
        Component target, RectFrame? panelContents, Image? imageBackground = null, Button? buttonBack = null, Action? onFinished = null,
        bool isIndependentUpdate = false, bool skipShowLoading = false) =>
        target.StartRoutine(Hide(new(panelContents, imageBackground, buttonBack, isIndependentUpdate), onFinished, !skipShowLoading));

    /// <summary>From a little smaller over a little larger to its own size.</summary>
    internal static Tween ZoomIn(SceneObject content)
    {
        content.LocalScale = new(0.82f);
        return Tween.Sequence()
            .Append(Tween.Scale(content, 1.04f, 0.14f).Eased(Ease.OutSine))
            .Append(Tween.Scale(content, 1, 0.08f).Eased(Ease.InOutSine));
    }

    private static IEnumerator Run(Parts parts, Action<Parts> move, Action? onFinished, bool blocksTouches = true) =>
        Finish(Appear(parts, move), onFinished, blocksTouches);

    private static IEnumerator Appear(Parts parts, Action<Parts> move)
    {
        parts.PutAway();
        // Layouts and texts settle out of sight.
        yield return null;
        move(parts);
        parts.ScaleButton(1, UnfoldTime);
        yield return parts.Finish();
    }

    private static IEnumerator Hide(Parts parts, Action? onFinished, bool blocksTouches) => Finish(Disappear(parts), onFinished, blocksTouches);

    private static IEnumerator Disappear(Parts parts)
    {
        parts.StopMoving();
        parts.FadeGround(0, HideTime);
        parts.FadePanel(0, HideTime);
        parts.ScaleButton(0, HideTime);
        if (parts.Panel != null)
            parts.Add(Tween.Scale(parts.Panel.Object, 0.94f, HideTime).Eased(Ease.InCubic));
        yield return parts.Finish();
        parts.FoldUp();
    }

    /// <summary>Touches come back however the movement ends: its panel may go away with its scene.</summary>
    private static IEnumerator Finish(IEnumerator movement, Action? onFinished, bool blocksTouches)
    {
        bool isOver = false;
        if (blocksTouches)
            ScreenOverlayCanvasManager.Instance.SetLayerVisible(true);
        try
        {
            yield return movement;
            isOver = true;
        }
        finally
        {
            if (blocksTouches && isOver)
                ScreenOverlayCanvasManager.Instance.SetAll(false);
            else if (blocksTouches)
                ScreenOverlayCanvasManager.Instance.SetLayerVisible(false);
        }
        onFinished?.Invoke();
    }

    private sealed class Parts(RectFrame? panel, Image? ground, Button? button, bool inRealTime)
    {
        private readonly List<Tween> tweens = [];
        private readonly CanvasGroup? group = panel?.Object.GetOrAdd<CanvasGroup>();

        public RectFrame? Panel => panel;

        public void Add(Tween tween) => tweens.Add(inRealTime ? tween.InRealTime() : tween);

        public void StopMoving()
        {
            if (panel != null)
                Tween.KillAll(panel.Object);
            if (ground != null)
                Tween.KillAll(ground);
            if (button != null)
                Tween.KillAll(button.Object);
        }

        public void PutAway()
        {
            StopMoving();
            if (panel != null)
            {
                panel.Object.Active = true;
                panel.Object.LocalScale = Vector2.One;
                group!.Alpha = 0;
            }
            if (ground != null)
                ground.Color = ground.Color with { A = 0 };
            if (button != null)
                button.Object.LocalScale = Vector2.Zero;
        }

        /// <summary>Whoever sets its size back finds it as it was.</summary>
        public void FoldUp()
        {
            if (panel == null)
                return;
            panel.Object.LocalScale = new(1, 0.01f);
            group!.Alpha = 1;
        }

        public void FadeGround(float alpha, float time = DimTime)
        {
            if (ground != null)
                Add(Tween.Fade(ground, alpha, time).Eased(Ease.OutQuart));
        }

        public void FadePanel(float alpha, float time)
        {
            if (group != null)
                Add(Tween.Value(group.Alpha, alpha, time, value => group.Alpha = value).LinkTo(group));
        }

        public void ScaleButton(float scale, float time)
        {
            if (button != null)
                Add(Tween.Scale(button.Object, scale, time).Eased(Ease.OutQuart));
        }

        public IEnumerator Finish()
        {
            foreach (var tween in tweens)
                yield return tween;
            yield return null;
        }
    }
}
