using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A map that is not open to its end yet: it can be pulled beyond the limit and comes back.</summary>
public sealed class LimitedElasticScrollRect : ScrollView
{
    /// <summary>The highest normalised position.</summary>
    public float limitScroll = 1;

    /// <summary>Seconds of real time; less comes back faster.</summary>
    private float elasticity = 0.1f;

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        float position = VerticalNormalizedPosition;
        if (!IsDragged && position > limitScroll)
            VerticalNormalizedPosition = position + (limitScroll - position) * Math.Clamp(Time.RealDelta / elasticity, 0, 1);
    }
}
