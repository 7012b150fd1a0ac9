using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Works a layout out anew a moment after its object appears, when texts and pictures have their sizes.</summary>
public sealed class SelfReloadUI : Component
{
    private RectFrame _rectTransform;
    private bool refreshAtAwake = true;

    /// <summary>Seconds of real time.</summary>
    private float delay = 0.05f;

    public void Refresh()
    {
        if (delay > 0)
            Tween.Call(delay, ForceRefresh).InRealTime().LinkTo(this);
        else
            ForceRefresh();
    }

    public void ForceRefresh() => (_rectTransform ?? Object.Frame)?.RebuildNow();

    protected override void OnEnabled()
    {
        if (refreshAtAwake)
            Refresh();
    }
}
