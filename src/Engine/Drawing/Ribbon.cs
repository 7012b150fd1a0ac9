/*
 * Collects points with width, colour and picture position, and turns them into a band of quads.
 * Add fills the sections, then Draw lets FindSides work out the edges and writes each stretch
 * between two points, through AddPlain for a plain band or AddPart for each repeat of a picture.
 * FindSides overwrites the widths it reads, so the band has to be cleared and filled again before
 * the next Draw.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A band through points, as lines and trails draw it. Pictures run along it with their upper side towards the end.
/// </summary>
internal sealed class Ribbon
{
    /// <summary>
    /// Limits how far a corner sticks out, in half widths. It is reached at a turn of about 133
    /// degrees; beyond that the band gets narrower at the corner.
    /// </summary>
    private const float SharpestJoint = 2.5f;
    /// <summary>
    /// Bounds the quads between two neighbouring points, however far apart their picture positions
    /// are.
    /// </summary>
    private const int MostRepeats = 256;

    /// <summary>Over this way the edges of a plain band fade, which keeps them smooth.</summary>
    private const float SoftEdge = 0.015f;

    /// <summary>
    /// Grows by doubling and is kept by Clear, so a band that is refilled need not allocate again.
    /// </summary>
    private Section[] sections = new Section[8];
    private int count;

    public int Count => count;

    public void Clear() => count = 0;

    /// <param name="along">How many pictures lie between the start and this point.</param>
    public void Add(Vector2 position, float width, Color color, float along)
    {
        // Points less than 0.0001 from the one before are dropped, as a direction of no length
        // cannot be normalized and would spoil the corners with NaN.
        if (count > 0 && Vector2.DistanceSquared(sections[count - 1].Position, position) < 1e-8f)
            return;
        if (count == sections.Length)
            Array.Resize(ref sections, count * 2);
        sections[count++] = new() { Position = position, Side = new(width / 2), Color = color, Along = along };
    }

    public void Draw(DrawList list, TextureRegion region, bool isPlain, in Matrix3x2 matrix, in Look look, Blend blend)
    {
        if (count < 2)
            return;
        FindSides();
        for (int i = 1; i < count; i++)
        {
            ref readonly var from = ref sections[i - 1];
            ref readonly var to = ref sections[i];
            if (isPlain)
            {
                AddPlain(list, region, matrix, look, blend, from, to);
                continue;
            }
            // A picture that is repeated cannot run on beyond its place in the texture, so each repeat is a quad.
            float along = from.Along;
            // Cuts at whole numbers: from 0.5 to 2.25 the parts are 0.5 to 1, 1 to 2 and 2 to
            // 2.25.
            for (int repeat = 0; repeat < MostRepeats; repeat++)
            {
                // The small addition counts 0.99999 as 1, so that rounding leaves no sliver of the
                // former picture.
                float whole = MathF.Floor(along + 1e-4f);
                float end = Math.Min(to.Along, whole + 1);
                bool isLast = end >= to.Along - 1e-4f;
                float length = to.Along - from.Along;
                // Shares of the way between the two points. If the picture position does not grow,
                // one quad covers the whole way; the last part ends at exactly 1, so no gap stays
                // before the next section.
                float first = length <= 0 ? 0 : (along - from.Along) / length, last = isLast ? 1 : (end - from.Along) / length;
                AddPart(list, region, matrix, look, blend, from, to, first, last, along - whole, end - whole);
                along = end;
                if (isLast)
                    break;
            }
        }
    }

    private static void AddPart(
        DrawList list, TextureRegion region, in Matrix3x2 matrix, in Look look, Blend blend,
        in Section from, in Section to, float first, float last, float pictureFirst, float pictureLast)
    {
        var corners = list.Quad(region.Texture, blend);
        for (int i = 0; i < 4; i++)
        {
            // Corners 0 and 1 lie at the end, 2 and 3 at the start; 0 and 3 are on the left.
            bool isStart = i >= 2;
            bool isLeft = i is 0 or 3;
            float share = isStart ? first : last;
            var side = Vector2.Lerp(from.Side, to.Side, share);
            // The tolerance in Draw can give a start just below 0, which would read outside the
            // picture's region.
            float height = Math.Clamp(isStart ? pictureFirst : pictureLast, 0, 1);
            corners[i] = new()
            {
                Position = Vector2.Transform(Vector2.Lerp(from.Position, to.Position, share) + (isLeft ? side : -side), matrix),
                Uv = new(isLeft ? region.Min.X : region.Max.X, region.Max.Y + (region.Min.Y - region.Max.Y) * height),
                Color = (Color.Lerp(from.Color, to.Color, share) * look.Color).Packed,
                Tint = look.Tint.Packed,
                Effect = look.Effect,
            };
        }
    }

    /// <summary>A core and two edges that fade.</summary>
    private static void AddPlain(DrawList list, TextureRegion region, in Matrix3x2 matrix, in Look look, Blend blend, in Section from, in Section to)
    {
        // Four lines across the band, from left to right, with three lanes between them: the outer
        // lines are clear, the inner ones full.
        ReadOnlySpan<(float Share, int Edge, float Alpha)> lanes = [(1, 1, 0), (1, -1, 1), (-1, 1, 1), (-1, -1, 0)];
        for (int lane = 0; lane < 3; lane++)
        {
            var corners = list.Quad(region.Texture, blend);
            for (int i = 0; i < 4; i++)
            {
                ref readonly var section = ref i >= 2 ? ref from : ref to;
                var (share, edge, alpha) = lanes[i is 0 or 3 ? lane : lane + 1];
                float half = section.Side.Length();
                // Half the fade as a share of the half width, so it lies evenly on both sides of
                // the edge. For a half width of 0.1 it is 0.075, and the fade runs from 0.925 to
                // 1.075 of it.
                float soft = half > 0 ? Math.Min(SoftEdge, half) / half / 2 : 0;
                corners[i] = new()
                {
                    Position = Vector2.Transform(section.Position + section.Side * (share + edge * soft), matrix),
                    Uv = (region.Min + region.Max) / 2,
                    Color = (section.Color * look.Color).Faded(alpha).Packed,
                    Tint = look.Tint.Packed,
                    Effect = look.Effect,
                };
            }
        }
    }

    /// <summary>Turns half widths into the way to the left edge; at a corner both bands share one edge.</summary>
    private void FindSides()
    {
        var before = Vector2.Zero;
        for (int i = 0; i < count; i++)
        {
            // The last point has no way onward and keeps the direction of the one before; the
            // first likewise uses its own for both.
            var after = i + 1 < count ? Vector2.Normalize(sections[i + 1].Position - sections[i].Position) : before;
            if (i == 0)
                before = after;
            var middle = before + after;
            // When the band turns straight back, the two directions cancel out and leave no middle
            // to normalize.
            middle = middle.LengthSquared() < 1e-4f ? after : Vector2.Normalize(middle);
            // The edge has to reach further at a corner to keep the band's width, by one over the
            // cosine of half the turn: about 1.41 at a right angle.
            float stretch = Math.Min(SharpestJoint, 1 / Math.Max(1e-3f, Vector2.Dot(middle, after)));
            // A quarter turn to the left of the middle direction, with the half width read from X
            // just before it is overwritten.
            sections[i].Side = new Vector2(-middle.Y, middle.X) * sections[i].Side.X * stretch;
            before = after;
        }
    }

    private struct Section
    {
        public Vector2 Position;

        /// <summary>Until the sides are found, X holds half the width.</summary>
        public Vector2 Side;
        public Color Color;
        public float Along;
    }
}
