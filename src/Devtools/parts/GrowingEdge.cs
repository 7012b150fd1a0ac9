/*
 * Lets the shape of an edge collider unfold, and draws it. EdgeColliderController keeps the full
 * points from its creation, collapses the collider, and lets a routine bring them back one by one;
 * disabling stops that and collapses it again. EdgeView copies the present points into a line
 * after each frame, so the line grows along.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>An edge whose points take their places one after the other.</summary>
public sealed class EdgeColliderController : Component
{
    public EdgeCollider? edgeCollider;

    /// <summary>Seconds for the whole shape.</summary>
    public float showTime = 1;

    /// <summary>Whenever it appears.</summary>
    public bool startOnEnable;

    private Vector2[] points = [];
    private RoutineSlot growing;

    public void SetPointsCollider() => growing.Restart(this, SetPointsColliderRoutine());

    public void ResetPointsCollider()
    {
        if (edgeCollider != null)
            edgeCollider.Points = new Vector2[points.Length];
    }

    protected override void OnCreated()
    {
        // Must come before the reset, which wipes them from the collider.
        points = edgeCollider?.Points ?? [];
        ResetPointsCollider();
    }

    protected override void OnEnabled()
    {
        if (startOnEnable)
            SetPointsCollider();
    }

    protected override void OnDisabled()
    {
        growing.Stop();
        ResetPointsCollider();
    }

    private IEnumerator SetPointsColliderRoutine()
    {
        for (int i = 0; i < points.Length && edgeCollider != null; i++)
        {
            // Points not yet reached lie on the latest one. With A, B, C the steps are A A A, then
            // A B B, then A B C, a third of showTime apart.
            edgeCollider.Points = [.. points.Select((_, j) => points[Math.Min(i, j)])];
            yield return Wait.Seconds(showTime / points.Length);
        }
    }
}

/// <summary>Draws an edge, as nobody sees a collider.</summary>
public sealed class EdgeView : Component
{
    private EdgeCollider edge;
    private Line line;

    protected override void OnAfterFrame()
    {
        line.Points.Clear();
        line.Points.AddRange(edge.Points);
    }
}
