using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Puts its object back to its place a moment after it appears, wherever an animation has left it.</summary>
public sealed class DelayResetPosition : Component
{
    private const float Delay = 0.1f;

    public Vector2 TargetLocalPosition;

    protected override void OnEnabled() => Tween.Call(Delay, () => Object.LocalPosition = TargetLocalPosition).InRealTime().LinkTo(this);
}
