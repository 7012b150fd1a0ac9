using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Pulling a list down beyond its upper end asks for its content anew. Sits beside the scroll view.</summary>
public sealed class PullToRefresh : Component
{
    /// <summary>Pulls below this show nothing yet.</summary>
    private const float Slack = 20;

    /// <summary>Once for each pull; <see cref="FinishRefresh"/> answers.</summary>
    public Action onRefreshTriggered;

    /// <summary>How far the list must be pulled, in canvas units.</summary>
    public float preferedHeight = 120;

    /// <summary>A mark that turns with the pull and goes on turning while the content is on its way.</summary>
    private CanvasGroup indicator;

    private ScrollView? view;

    public bool isRefreshing { get; private set; }

    private float Pull => MathF.Max(0, -view!.Content.AnchoredPosition.Y);

    public void FinishRefresh() => isRefreshing = false;

    protected override void OnCreated()
    {
        view = Get<ScrollView>();
        view!.DragEnded += () =>
        {
            if (isRefreshing || Pull < preferedHeight)
                return;
            isRefreshing = true;
            onRefreshTriggered?.Invoke();
        };
    }

    protected override void OnAfterFrame()
    {
        // The list leaves room for the mark until the new content is there.
        if (isRefreshing && !view!.IsDragged && Pull > 0 && Pull < preferedHeight)
        {
            view.Content.AnchoredPosition = view.Content.AnchoredPosition with { Y = -preferedHeight };
            view.Velocity = default;
        }
        float share = isRefreshing ? 1 : Math.Clamp((Pull - Slack) / (preferedHeight - Slack), 0, 1);
        indicator.Object.Active = share > 0;
        indicator.Alpha = share;
        if (isRefreshing)
            indicator.Object.LocalRotation -= 260 * Time.RealDelta;
        else
            indicator.Object.LocalRotation = -Pull * 2;
    }
}
