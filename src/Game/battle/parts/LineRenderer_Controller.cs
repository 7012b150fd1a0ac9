/*
 * Replaces the line's points on each call with four: both ends and an inner point near each.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A warning line with short pieces of fixed length at its ends.</summary>
public sealed class LineRenderer_Controller : Component
{
    public Line lineRenderer;
    public float cornerSize;

    public void StartChangePosition(Vector2 fromNewPosition, Vector2 toNewPosition)
    {
        var way = toNewPosition - fromNewPosition;
        float length = way.Length();
        // With a cornerSize of 0.5, a length of 3 gets corners of 0.5, but 0.8 gets 0.392 each, so
        // the inner points never cross.
        var corner = length > 2 * cornerSize ? way / length * cornerSize : way * 0.49f;
        lineRenderer.Points.Clear();
        lineRenderer.Points.AddRange([fromNewPosition, fromNewPosition + corner, toNewPosition - corner, toNewPosition]);
    }
}
