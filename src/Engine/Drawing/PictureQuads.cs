/*
 * Lays a picture over a rectangle and cuts it into quads, by mode, fill, window and holes. Draw
 * hands the plain case straight to the list; otherwise it sets up a Writer, narrows its kept
 * rectangle with Keep, then calls the method for the mode. Those pieces go through Add to
 * AddAround, which cuts them and works out the texture part that is left, while a partial radial
 * fill writes its corners itself. Keep has to come before the pieces, as it does not change quads
 * already written.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A mode only decides the pieces; horizontal and vertical fills, window and holes then cut those
/// pieces the same way in each mode.
/// </summary>
public enum PictureMode
{
    /// <summary>
    /// One piece over the whole rectangle, which is also what slices without insets and too many
    /// tiles fall back to.
    /// </summary>
    Stretched,

    /// <summary>Nine slices: the borders of <see cref="Picture.Insets"/> keep their size.</summary>
    Sliced,

    /// <summary>Repeated at its own size from the lower left corner on.</summary>
    Tiled,
}

/// <summary>
/// The side named here is the picture's own: a flip mirrors the fill along with it, so a horizontal
/// fill under FlipX starts at the right.
/// </summary>
public enum FillKind
{
    /// <summary>
    /// The amount is ignored, so even 0 shows the whole picture.
    /// </summary>
    None,

    /// <summary>From the left.</summary>
    Horizontal,

    /// <summary>From below.</summary>
    Vertical,

    /// <summary>Clockwise from the top.</summary>
    Radial,
}

/// <summary>How a picture is laid over a rectangle. Fills show the given share; reversed ones start at the other end.</summary>
public readonly record struct PictureFit(
    PictureMode Mode = PictureMode.Stretched,
    FillKind Fill = FillKind.None,
    float Amount = 1,
    bool Reversed = false,
    bool FlipX = false,
    bool FlipY = false);

/// <summary>Cuts pictures into quads, for sprites of the world and images of the screens alike.</summary>
public static class PictureQuads
{
    /// <summary>
    /// Up to this many tiles are laid: 64 by 64 just fits, while 65 by 64 makes 4160 and is
    /// stretched instead.
    /// </summary>
    private const int MostTiles = 4096;

    /// <param name="unit">Length of a picture's pixel in the space of the matrix.</param>
    /// <param name="holes">Rectangles in the space of the matrix that stay free.</param>
    /// <param name="window">Nothing is shown outside of it; null shows all.</param>
    public static void Draw(
        DrawList list, Picture picture, in Matrix3x2 matrix, Vector2 min, Vector2 max, float unit,
        in PictureFit fit, in Look look, Blend blend = Blend.Normal, ReadOnlySpan<Bounds> holes = default, Bounds? window = null)
    {
        // Set before the region is looked at, so a picture that has none and draws nothing is
        // still marked.
        picture.IsWanted = true;
        if (picture.Region is not { } region)
            return;
        // A default struct has an amount of 0, not the 1 of the constructor, so it has to be set
        // for the comparison with an untouched fit.
        if (fit == default(PictureFit) with { Amount = 1 } && holes.IsEmpty && window == null)
        {
            list.Quad(region, matrix, min, max, look, blend);
            return;
        }
        // Past this line the rectangle has a width and height above zero, which the divisions by
        // its size rely on.
        if (fit.Fill != FillKind.None && fit.Amount <= 0 || min.X >= max.X || min.Y >= max.Y)
            return;
        var writer = new Writer(list, region, matrix, new(min, max), fit, look, blend, holes);
        // The window comes in the space of the matrix, but cutting happens before the flip, so it
        // is mirrored first and lands in its place again on the way out.
        if (window is { } shown)
            writer.Keep(writer.Flipped(shown));
        switch (fit.Fill)
        {
            // A sector replaces the pieces of the mode, hence the return. A full radial fill
            // matches no case here and is drawn by its mode.
            case FillKind.Radial when fit.Amount < 1:
                writer.AddSector(Math.Clamp(fit.Amount, 0, 1), fit.Reversed);
                return;
            case FillKind.Horizontal:
                writer.Keep(fit.Amount, fit.Reversed, Vector2.UnitX);
                break;
            case FillKind.Vertical:
                writer.Keep(fit.Amount, fit.Reversed, Vector2.UnitY);
                break;
        }
        switch (fit.Mode)
        {
            case PictureMode.Sliced when picture.Insets != default:
                writer.AddSlices(picture, unit);
                break;
            case PictureMode.Tiled:
                writer.AddTiles(picture.Size * unit);
                break;
            default:
                writer.Add(min, max, region.Min, region.Max);
                break;
        }
    }

    private ref struct Writer
    {
        private readonly DrawList list;
        private readonly TextureRegion region;
        private readonly Matrix3x2 matrix;
        private readonly Bounds all;
        private readonly PictureFit fit;
        private readonly Look look;
        private readonly Blend blend;
        private readonly ReadOnlySpan<Bounds> holes;
        /// <summary>
        /// Starts as the whole rectangle and can only shrink, as each Keep overlaps it with another
        /// one.
        /// </summary>
        private Bounds kept;

        public Writer(DrawList list, TextureRegion region, in Matrix3x2 matrix, Bounds all, in PictureFit fit, in Look look, Blend blend, ReadOnlySpan<Bounds> holes)
        {
            this.list = list;
            this.region = region;
            this.all = kept = all;
            this.fit = fit;
            this.look = look;
            this.blend = blend;
            this.holes = holes;
            // Everything is cut as if the picture were not flipped, and mirrored on its way out.
            var doubleMiddle = all.Min + all.Max;
            // Mirroring takes x to the double middle minus x: in a rectangle from 2 to 6 the
            // double middle is 8, so 2 becomes 6 and 3 becomes 5. It stands left of the matrix
            // because vectors are multiplied from the left, which applies it first.
            this.matrix = fit is { FlipX: false, FlipY: false }
                ? matrix
                : new Matrix3x2(fit.FlipX ? -1 : 1, 0, 0, fit.FlipY ? -1 : 1, fit.FlipX ? doubleMiddle.X : 0, fit.FlipY ? doubleMiddle.Y : 0) * matrix;
        }

        /// <summary>
        /// Mirrors a box within the whole rectangle. Minimum and maximum trade places on the way,
        /// or the box would come out inside out.
        /// </summary>
        public readonly Bounds Flipped(Bounds box)
        {
            var doubleMiddle = all.Min + all.Max;
            if (fit.FlipX)
                box = new(new(doubleMiddle.X - box.Max.X, box.Min.Y), new(doubleMiddle.X - box.Min.X, box.Max.Y));
            if (fit.FlipY)
                box = new(new(box.Min.X, doubleMiddle.Y - box.Max.Y), new(box.Max.X, doubleMiddle.Y - box.Min.Y));
            return box;
        }

        /// <summary>
        /// Cuts the hidden share off one end; the axis has a zero in the other direction, which
        /// stays whole. With a width of 10 and a share of 0.3 the cut is 7, so the left 3 remain,
        /// or the right 3 when reversed.
        /// </summary>
        public void Keep(float share, bool reversed, Vector2 axis)
        {
            var cut = all.Size * axis * Math.Clamp(1 - share, 0, 1);
            Keep(reversed ? new(all.Min + cut, all.Max) : new(all.Min, all.Max - cut));
        }

        public void Keep(Bounds window) => kept = kept.Overlap(window);

        /// <summary>A piece; the first texture corner belongs to the upper left, the second to the lower right.</summary>
        public readonly void Add(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax) => AddAround(new(min, max), uvMin, uvMax, kept, 0);

        public readonly void AddSlices(Picture picture, float unit)
        {
            // Cut on whole texture pixels, so that no slice takes half a pixel from its neighbour.
            var pixels = new Vector2(region.Texture.Width, region.Texture.Height);
            // Insets are in the picture's pixels, and PixelScale turns them into those of the
            // texture; X and Y are the left and upper border, Z and W the right and lower one.
            var insets = picture.Insets * region.PixelScale;
            var first = Round(new(insets.X, insets.Y));
            var last = Round(new(insets.Z, insets.W));
            var scale = unit / region.PixelScale;
            var borders = (first + last) * scale;
            // Borders that are too large for the rectangle shrink until they meet: two of 3 in a
            // width of 4 are scaled by 2/3 to 2 each. The tiny lower limit avoids dividing by zero
            // where there are no borders.
            var shrink = Vector2.Min(Vector2.One, all.Size / Vector2.Max(borders, new Vector2(1e-6f)));

            Span<float> x = [all.Min.X, all.Min.X + first.X * scale * shrink.X, all.Max.X - last.X * scale * shrink.X, all.Max.X];
            // Runs from top to bottom, against the y axis, so that each row matches its entries in
            // v, which grows downwards.
            Span<float> y = [all.Max.Y, all.Max.Y - first.Y * scale * shrink.Y, all.Min.Y + last.Y * scale * shrink.Y, all.Min.Y];
            var uvFirst = region.Min + first / pixels;
            var uvLast = region.Max - last / pixels;
            Span<float> u = [region.Min.X, uvFirst.X, uvLast.X, region.Max.X];
            Span<float> v = [region.Min.Y, uvFirst.Y, uvLast.Y, region.Max.Y];
            for (int row = 0; row < 3; row++)
            {
                for (int column = 0; column < 3; column++)
                    Add(new(x[column], y[row + 1]), new(x[column + 1], y[row]), new(u[column], v[row]), new(u[column + 1], v[row + 1]));
            }
        }

        public readonly void AddTiles(Vector2 tile)
        {
            // The size is checked first, as a step of zero would never end the loops below.
            if (tile.X <= 0 || tile.Y <= 0 || all.Size.X / tile.X * (all.Size.Y / tile.Y) > MostTiles)
            {
                Add(all.Min, all.Max, region.Min, region.Max);
                return;
            }
            // Stopping a thousandth of a tile early keeps rounding errors from adding a sliver at
            // the far edge.
            for (float y = all.Min.Y; y < all.Max.Y - tile.Y * 1e-3f; y += tile.Y)
            {
                for (float x = all.Min.X; x < all.Max.X - tile.X * 1e-3f; x += tile.X)
                {
                    var min = new Vector2(x, y);
                    // The share of the tile that still fits: tiles of 4 in a width of 10 start at
                    // 0, 4 and 8, and the last shows 0.5. It keeps its left and lower part, since
                    // tiling starts at the lower left.
                    var shown = Vector2.Min(tile, all.Max - min) / tile;
                    var uv = region.Max - region.Min;
                    Add(min, min + tile * shown, new(region.Min.X, region.Max.Y - uv.Y * shown.Y), new(region.Min.X + uv.X * shown.X, region.Max.Y));
                }
            }
        }

        /// <summary>A sector around the middle, as a fan of quads between the corners of the rectangle.</summary>
        public readonly void AddSector(float share, bool reversed)
        {
            float turned = 0;
            var from = OnEdge(0);
            // Each round covers up to a quarter, from one side's middle past a corner to the next.
            // A share of 0.3 takes two: 0 to 0.25 by way of 0.125, then 0.25 to 0.3, where corner
            // and end fall together and the quad becomes a triangle.
            while (turned < share)
            {
                // The corners lie at 1/8, 3/8, 5/8 and 7/8 of the way round.
                float middle = Math.Min(share, (MathF.Floor(turned * 4 + 0.5f) + 0.5f) / 4);
                float next = Math.Min(share, middle + 0.125f);
                Vector2 corner = OnEdge(middle), to = OnEdge(next);
                var corners = list.Quad(region.Texture, blend);
                Set(ref corners[0], default, reversed);
                Set(ref corners[1], from, reversed);
                Set(ref corners[2], corner, reversed);
                Set(ref corners[3], to, reversed);
                from = to;
                turned = next;
            }
        }

        private static Vector2 Round(Vector2 value) => new(MathF.Round(value.X), MathF.Round(value.Y));

        /// <summary>A point on the edge of the square from -1 to 1, clockwise from the top.</summary>
        private static Vector2 OnEdge(float share)
        {
            var (sin, cos) = MathF.SinCos(share * MathF.Tau);
            // Dividing by the larger part pushes the point from the circle out to the square: at
            // 1/8 both are about 0.707, which gives the corner (1, 1).
            return new Vector2(sin, cos) / Math.Max(Math.Abs(sin), Math.Abs(cos));
        }

        private readonly void Set(ref Vertex vertex, Vector2 place, bool reversed)
        {
            // Mirrored before both position and texture place are taken from it, so the sector
            // turns the other way while the picture stays as it is.
            if (reversed)
                place.X = -place.X;
            var share = (place + Vector2.One) / 2;
            vertex = new()
            {
                Position = Vector2.Transform(all.Min + all.Size * share, matrix),
                Uv = new(region.Min.X + (region.Max.X - region.Min.X) * share.X, region.Max.Y - (region.Max.Y - region.Min.Y) * share.Y),
                Color = look.Color.Packed,
                Tint = look.Tint.Packed,
                Effect = look.Effect,
            };
        }

        /// <summary>Adds what the window shows of a piece, without the holes from the given one on.</summary>
        private readonly void AddAround(Bounds piece, Vector2 uvMin, Vector2 uvMax, Bounds window, int hole)
        {
            // The piece is passed on whole and only the window shrinks, so the texture part can
            // still be measured against the full piece.
            var shown = piece.Overlap(window);
            if (shown.IsEmpty)
                return;
            for (; hole < holes.Length; hole++)
            {
                var cut = shown.Overlap(Flipped(holes[hole]));
                if (cut.IsEmpty)
                    continue;
                // What is left around the hole: full strips left and right, then the parts below
                // and above between them, so nothing overlaps. A hole from 4 to 6 in a square of
                // 10 leaves two strips of 4 by 10 and two parts of 2 by 4. Empty ones end at the
                // check above, and earlier holes need no second look.
                AddAround(piece, uvMin, uvMax, new(shown.Min, new(cut.Min.X, shown.Max.Y)), hole + 1);
                AddAround(piece, uvMin, uvMax, new(new(cut.Max.X, shown.Min.Y), shown.Max), hole + 1);
                AddAround(piece, uvMin, uvMax, new(new(cut.Min.X, shown.Min.Y), new(cut.Max.X, cut.Min.Y)), hole + 1);
                AddAround(piece, uvMin, uvMax, new(new(cut.Min.X, cut.Max.Y), new(cut.Max.X, shown.Max.Y)), hole + 1);
                return;
            }
            var size = piece.Size;
            var uv = uvMax - uvMin;
            // Texture places run down while y runs up, so the upper edge of what is shown gives
            // the smaller v.
            var shownUvMin = new Vector2(uvMin.X + uv.X * (shown.Min.X - piece.Min.X) / size.X, uvMin.Y + uv.Y * (piece.Max.Y - shown.Max.Y) / size.Y);
            var shownUvMax = new Vector2(uvMin.X + uv.X * (shown.Max.X - piece.Min.X) / size.X, uvMin.Y + uv.Y * (piece.Max.Y - shown.Min.Y) / size.Y);
            list.Quad(region.Texture, shownUvMin, shownUvMax, matrix, shown.Min, shown.Max, look, blend);
            if (look.Shine > 0)
            {
                // Measured against the whole rectangle, not the piece, so the shine runs on across
                // slices, tiles and cuts.
                var whole = all.Size;
                list.PlaceShine(new((shown.Min.X - all.Min.X) / whole.X, (all.Max.Y - shown.Max.Y) / whole.Y), new((shown.Max.X - all.Min.X) / whole.X, (all.Max.Y - shown.Min.Y) / whole.Y));
            }
        }
    }
}
