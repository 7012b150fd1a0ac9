using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A band that the object draws behind itself through the world.</summary>
public sealed class Trail : Drawable
{
    /// <summary>Seconds until a point of the band is gone.</summary>
    public float Seconds = 0.4f;

    /// <summary>The longest it becomes, in world units; 0 leaves that to the time.</summary>
    public float Length;

    /// <summary>Width at the object in world units, before its scale.</summary>
    public float Width = 0.2f;

    /// <summary>Share of the width from the object (0) to the end (1), which comes with the time or with the length.</summary>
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
        float way = Length > 0 ? CutEnd(place) : 0;
        if (Points.Count == 0 || Color.A <= 0 || Line.PictureOf(this, Picture) is not { } region)
            return;
        ribbon ??= new();
        ribbon.Clear();
        float width = Width * Math.Abs(Object.Scale.X);
        for (int i = 0; i < Points.Count; i++)
        {
            float share = (float)(now - Points[i].Time) / Seconds;
            if (Length > 0)
            {
                share = Math.Max(share, way / Length);
                way -= Vector2.Distance(Points[i].Position, i + 1 < Points.Count ? Points[i + 1].Position : place);
            }
            Add(Points[i].Position, share);
        }
        if (Emitting)
            Add(place, 0);
        ribbon.Draw(list, region, Picture == null, Matrix3x2.Identity, new(Color, Tint), Blend);

        void Add(Vector2 position, float age) => ribbon.Add(position, width * WidthAlong.At(age), Color.Along(Colors, age), 1 - age);
    }

    /// <summary>From the object backwards; the stretch that is too long keeps a part. Returns the length of the band.</summary>
    private float CutEnd(Vector2 place)
    {
        float left = Length;
        for (int i = Points.Count - 1; i >= 0; i--)
        {
            float way = Vector2.Distance(place, Points[i].Position);
            if (way > left)
            {
                Points[i] = Points[i] with { Position = Vector2.Lerp(place, Points[i].Position, left / way) };
                Points.RemoveRange(0, i);
                return Length;
            }
            left -= way;
            place = Points[i].Position;
        }
        return Length - left;
    }
}

public readonly record struct TrailPoint(Vector2 Position, double Time);
