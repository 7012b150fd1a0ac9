using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leans its object to the side to which it moves, unless all of it turns to where it flies.</summary>
public class AutoZRotationBaseOnMovement : Component
{
    private const float MostLean = 20;
    private const float Haste = 6.3f;

    private float lastXPosition;

    protected override void OnEnabled() => lastXPosition = Object.Position.X;

    protected override void OnDisabled() => Object.LocalRotation = 0;

    protected override void OnFrame()
    {
        float way = Object.Position.X - lastXPosition;
        lastXPosition += way;
        float lean = MathF.Abs(way) < 1e-4f || Object.Parent is { Rotation: not 0 } ? 0 : MathF.CopySign(MostLean, way);
        Object.LocalRotation += (lean - Object.LocalRotation) * (1 - MathF.Exp(-Haste * Time.Delta));
    }
}
