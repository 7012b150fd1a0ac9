using System.Numerics;

namespace Cindertide.Game;

/// <summary>Points at even distances on the way that somebody has flown, so that others can follow him on it.</summary>
public sealed class FlownWay
{
    private readonly Queue<Vector2> points = [];
    private Vector2 last;

    /// <summary>None as long as he has not moved.</summary>
    public Vector2? Oldest => points.TryPeek(out var oldest) ? oldest : null;

    public void Begin(Vector2 place)
    {
        points.Clear();
        last = place;
    }

    /// <summary>Forgets all but the newest points.</summary>
    public void GoOn(Vector2 place, float distance, int most)
    {
        if (Vector2.Distance(place, last) < distance)
            return;
        points.Enqueue(last);
        last = place;
        if (points.Count > most)
            points.Dequeue();
    }
}
