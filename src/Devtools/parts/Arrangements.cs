using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lays its children out in columns that rise step by step.</summary>
public sealed class ArrangeChildren : Component
{
    /// <summary>Of the first column and of the last.</summary>
    public Vector2 xRange = new(-1, 1);

    /// <summary>Where the first child lies, and how high all rows reach.</summary>
    public Vector2 yRange = new(-1, 1);

    public int column = 3;

    public void Arrange()
    {
        var children = Object.Children;
        float across = column > 1 ? (xRange.Y - xRange.X) / (column - 1) : 0, up = (yRange.Y - yRange.X) / Math.Max(children.Count / column, 1);
        for (int i = 0; i < children.Count; i++)
            children[i].LocalPosition = new(xRange.X + across * (i % column), yRange.X + up * i / column);
    }
}

/// <summary>Lays those of its children that are switched on out on an arc.</summary>
public sealed class ArrangeChildrenRadial : Component
{
    public float minAngle;
    public float maxAngle = 180;
    public float radius = 1;

    public void CalculateRadial()
    {
        var shown = Object.Children.Where(child => child.Active).ToList();
        for (int i = 0; i < shown.Count; i++)
            shown[i].LocalPosition = Angles.Rotate(new(radius, 0), minAngle + (maxAngle - minAngle) * i / Math.Max(shown.Count - 1, 1));
    }
}

/// <summary>Makes a way round a circle, from its top and back there.</summary>
public sealed class CirclePath : Component
{
    public WaypointPath pathManager;
    public float radius = 1;

    /// <summary>The top counts once.</summary>
    public int countPoint = 8;

    public void DrawCirclePath() => pathManager.Points = [.. Enumerable.Range(0, countPoint + 1).Select(i => Angles.Rotate(new(0, radius), 360f * i / countPoint))];
}
