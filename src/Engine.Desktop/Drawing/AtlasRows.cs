/*
 * Divides an area into rows and hands out stretches of them, keeping numbers and no pixels.
 * TryPlace looks for a fitting row and otherwise has MakeRow cut one out of neighbouring empty
 * rows; the caller keeps the corner it gets and passes it to Free later. The rows together cover
 * the full height, and an emptied row keeps its own height until MakeRow joins or splits it.
 */
namespace Cindertide.Engine.Desktop;

/// <summary>The places of a texture, in rows of similar height.</summary>
internal sealed class AtlasRows(int width, int height)
{
    /// <summary>From top to bottom, without gaps.</summary>
    private readonly List<Row> rows = [new(0, height, width)];

    /// <summary>Height of the rows that hold nothing.</summary>
    public int Empty
    {
        get
        {
            int sum = 0;
            foreach (var row in rows)
                sum += row.IsEmpty ? row.Height : 0;
            return sum;
        }
    }

    public bool TryPlace(int wide, int high, out int x, out int y)
    {
        Row? best = null;
        foreach (var row in rows)
        {
            // Some height may be wasted, but not much: for something 20 high, rows of 20 to 34
            // will do, and the lowest with room wins.
            if (row.Height >= high && row.Height <= high * 1.3f + 8 && (best == null || row.Height < best.Height) && row.HasRoom(wide))
                best = row;
        }
        // Rounded up to a multiple of 8, such as 20 to 24, so that pieces of slightly different
        // height fit later; the exact height is the last resort.
        best ??= MakeRow((high + 7) & ~7) ?? MakeRow(high);
        (x, y) = best == null ? default : (best.Take(wide), best.Top);
        return best != null;
    }

    /// <summary>
    /// Needs the corner that TryPlace gave, since y has to be the top of a row, and the same width.
    /// </summary>
    public void Free(int x, int y, int freed) => rows.Find(row => row.Top == y)!.Free(x, freed);

    /// <summary>Out of empty rows that lie together.</summary>
    private Row? MakeRow(int high)
    {
        for (int first = 0, last = 0; last < rows.Count; last++)
        {
            if (!rows[last].IsEmpty)
            {
                first = last + 1;
                continue;
            }
            // Empty rows of 24 and 40, asked for 48, leave a rest of 16, which becomes a row of
            // its own.
            int top = rows[first].Top, rest = rows[last].Top + rows[last].Height - top - high;
            if (rest < 0)
                continue;
            var made = new Row(top, high, width);
            rows.RemoveRange(first, last - first + 1);
            rows.Insert(first, made);
            if (rest > 0)
                rows.Insert(first + 1, new(top + high, rest, width));
            return made;
        }
        return null;
    }

    private sealed class Row(int top, int height, int width)
    {
        /// <summary>From left to right, never side by side.</summary>
        private readonly List<(int X, int Width)> gaps = [(0, width)];

        public int Top => top;

        public int Height => height;

        public bool IsEmpty => gaps is [var all] && all.Width == width;

        public bool HasRoom(int wanted) => gaps.Exists(gap => gap.Width >= wanted);

        public int Take(int wanted)
        {
            int place = gaps.FindIndex(gap => gap.Width >= wanted);
            var (x, room) = gaps[place];
            if (room == wanted)
                gaps.RemoveAt(place);
            else
                gaps[place] = (x + wanted, room - wanted);
            return x;
        }

        public void Free(int x, int freed)
        {
            // With gaps (0,10) and (30,20), freeing 20 at 10 joins everything into (0,50). IsEmpty
            // depends on this joining, as it looks for one gap of full width.
            int next = gaps.FindIndex(gap => gap.X > x);
            if (next < 0)
                next = gaps.Count;
            if (next < gaps.Count && gaps[next].X == x + freed)
            {
                freed += gaps[next].Width;
                gaps.RemoveAt(next);
            }
            if (next > 0 && gaps[next - 1] is var former && former.X + former.Width == x)
                gaps[next - 1] = (former.X, former.Width + freed);
            else
                gaps.Insert(next, (x, freed));
        }
    }
}
