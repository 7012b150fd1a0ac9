using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A band through points: beams, warnings, ropes.</summary>
public sealed class Line : Drawable
{
    public List<Vector2> Points = [];

    /// <summary>The points are places of the world, not of the object.</summary>
    public bool InWorldSpace;

    public float Width = 0.1f;

    /// <summary>Share of the width from the first point (0) to the last (1).</summary>
    public Curve? WidthAlong;

    /// <summary>Spread evenly from the first point to the last and multiplied with the line's colour.</summary>
    public Color[] Colors = [];

    /// <summary>Runs along the line, upper side ahead; without one the line is plain.</summary>
    public Picture? Picture;

    /// <summary>Length that one picture takes before the next one follows; 0 stretches it over the whole line.</summary>
    public float PictureLength;

    /// <summary>Pictures that pass in a second.</summary>
    public float Scroll;

    [NotCopied] private Ribbon? ribbon;

    /// <summary>Two points, the plain case.</summary>
    public void Set(Vector2 from, Vector2 to)
    {
        Points.Clear();
        Points.Add(from);
        Points.Add(to);
    }

    protected internal override void Draw(DrawList list)
    {
        if (Points.Count < 2 || Width <= 0 || Color.A <= 0 || PictureOf(this, Picture) is not { } region)
            return;
        float length = 0;
        for (int i = 1; i < Points.Count; i++)
            length += Vector2.Distance(Points[i - 1], Points[i]);
        if (length <= 0)
            return;
        ribbon ??= new();
        ribbon.Clear();
        float scroll = Scroll == 0 ? 0 : 1 - (float)(World.Clock.Now * Scroll % 1);
        float passed = 0;
        for (int i = 0; i < Points.Count; i++)
        {
            if (i > 0)
                passed += Vector2.Distance(Points[i - 1], Points[i]);
            float share = passed / length;
            float along = PictureLength > 0 ? passed / PictureLength : share;
            ribbon.Add(Points[i], Width * (WidthAlong?.At(share) ?? 1), Color.Along(Colors, share), along + scroll);
        }
        ribbon.Draw(list, region, Picture == null, InWorldSpace ? Matrix3x2.Identity : Object.Matrix, new(Color, Tint), Blend);
    }

    /// <summary>Where the pixels of a band lie, if they are drawn yet.</summary>
    internal static TextureRegion? PictureOf(Drawable drawable, Picture? picture)
    {
        picture ??= drawable.World.Find<PictureSource>()?.Get(Image.Plain);
        if (picture == null)
            return null;
        picture.IsWanted = true;
        return picture.Region;
    }
}
