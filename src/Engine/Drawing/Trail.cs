using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A band that the object draws behind itself through the world.</summary>
public sealed class Trail : Drawable
{
    /// <summary>Seconds until a point of the band is gone.</summary>
    public float Seconds = 0.4f;

    /// <summary>At the object, before its scale.</summary>
    public float Width = 0.2f;

    /// <summary>Share of the width from the object (0) to the end (1).</summary>
    public Curve WidthAlong = new(1, 0);

    /// <summary>Spread evenly from the object to the end and multiplied with the trail's colour.</summary>
    public Color[] Colors = [Color.White, Color.Clear];

    public Picture? Picture;

    /// <summary>Off, the band that is already there still runs out.</summary>
    public bool Emitting = true;

    /// <summary>The least way between two points.</summary>
    public float Step = 0.05f;

    [NotCopied] private List<TrailPoint>? points;
    [NotCopied] private Ribbon? ribbon;

    /// <summary>The band in the world, its end first.</summary>
    public List<TrailPoint> Points => points ??= [];

    public void Clear() => points?.Clear();

    protected internal override void OnDisabled() => Clear();

    protected internal override void Draw(DrawList list)
    {
        double now = World.Clock.Now;
        int old = 0;
        while (old < Points.Count && now - Points[old].Time > Seconds)
            old++;
        Points.RemoveRange(0, old);
        var place = Object.Position;
        if (Emitting && (Points.Count == 0 || Vector2.DistanceSquared(Points[^1].Position, place) >= Step * Step))
            Points.Add(new(place, now));
        if (Points.Count == 0 || Color.A <= 0 || Line.PictureOf(this, Picture) is not { } region)
            return;
        ribbon ??= new();
        ribbon.Clear();
        float width = Width * Math.Abs(Object.Scale.X);
        for (int i = 0; i < Points.Count; i++)
            Add(Points[i].Position, (float)(now - Points[i].Time) / Seconds);
        if (Emitting)
            Add(place, 0);
        ribbon.Draw(list, region, Picture == null, Matrix3x2.Identity, new(Color, Tint), Blend);

        void Add(Vector2 position, float age) => ribbon.Add(position, width * WidthAlong.At(age), Color.Along(Colors, age), 1 - age);
    }
}

public readonly record struct TrailPoint(Vector2 Position, double Time);
