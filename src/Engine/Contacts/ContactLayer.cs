using System.Runtime.Intrinsics;

namespace Cindertide.Engine;

/// <summary>
/// The enabled colliders of one layer in the order of their enabling, and a uniform grid over them. What lies outside
/// the grid counts for its border cells.
/// </summary>
[NotCopied]
internal sealed class ContactLayer(World world)
{
    private const float CellSize = 0.5f;
    private const int Columns = 24;
    private const int Rows = 36;

    private static readonly Vector128<float> nowhere = Vector128.Create(float.PositiveInfinity);

    private readonly int[] cellStarts = new int[Columns * Rows + 1];
    private Collider?[] members = new Collider?[32];
    private Vector128<float>[] extents = new Vector128<float>[32];
    private int[] entries = new int[128];
    private int[] found = new int[32];
    private int holes;
    private bool disturbed;
    private long movesSeen = -1;

    /// <summary>Members and holes.</summary>
    public int Count { get; private set; }

    public Collider? this[int slot] => members[slot];

    public void Add(Collider collider)
    {
        if (Count == members.Length)
        {
            Array.Resize(ref members, Count * 2);
            Array.Resize(ref extents, Count * 2);
        }
        members[Count] = collider;
        extents[Count] = nowhere;
        collider.ContactLayer = this;
        collider.ContactSlot = Count++;
        disturbed = true;
    }

    public void Remove(Collider collider)
    {
        members[collider.ContactSlot] = null;
        extents[collider.ContactSlot] = nowhere;
        collider.ContactLayer = null;
        holes++;
    }

    /// <summary>Members came or changed their size: look again before the next answer.</summary>
    public void Disturb() => disturbed = true;

    /// <summary>Brings shapes and grid up to date. Slots keep their numbers until the next call.</summary>
    public void Refresh()
    {
        if (!disturbed && movesSeen == world.Moves)
            return;
        if (holes > 16 && holes > Count / 4)
            Compact();
        bool changed = disturbed;
        disturbed = false;
        for (int i = 0; i < Count; i++)
        {
            var member = members[i];
            if (member == null)
                continue;
            member.Refresh();
            var bounds = member.Shape.Bounds;
            var extent = member.Shape.IsEmpty ? nowhere : Vector128.Create(bounds.Min.X, bounds.Min.Y, -bounds.Max.X, -bounds.Max.Y);
            changed |= extent != extents[i];
            extents[i] = extent;
        }
        movesSeen = world.Moves;
        if (changed)
            FillGrid();
    }

    /// <summary>The slots of all members whose bounds overlap; valid until the next call.</summary>
    public ReadOnlySpan<int> Find(Bounds bounds)
    {
        var probe = Vector128.Create(bounds.Max.X, bounds.Max.Y, -bounds.Min.X, -bounds.Min.Y);
        int left = Column(bounds.Min.X), right = Column(bounds.Max.X), bottom = Row(bounds.Min.Y), top = Row(bounds.Max.Y);
        int count = 0;
        for (int row = bottom; row <= top; row++)
        {
            for (int column = left; column <= right; column++)
            {
                int cell = row * Columns + column;
                int end = cellStarts[cell + 1];
                for (int i = cellStarts[cell]; i < end; i++)
                {
                    int slot = entries[i];
                    var extent = extents[slot];
                    if (!Vector128.LessThanOrEqualAll(extent, probe))
                        continue;
                    // Of all cells that both cover, only the lowest one counts.
                    if (Math.Max(Column(extent[0]), left) != column || Math.Max(Row(extent[1]), bottom) != row)
                        continue;
                    if (count == found.Length)
                        Array.Resize(ref found, count * 2);
                    found[count++] = slot;
                }
            }
        }
        return found.AsSpan(0, count);
    }

    /// <summary>No member lies in any of the cells.</summary>
    public bool IsClear(Bounds bounds)
    {
        int left = Column(bounds.Min.X), right = Column(bounds.Max.X), top = Row(bounds.Max.Y);
        for (int row = Row(bounds.Min.Y); row <= top; row++)
        {
            if (cellStarts[row * Columns + left] != cellStarts[row * Columns + right + 1])
                return false;
        }
        return true;
    }

    private static int Column(float x) => Math.Clamp((int)MathF.Floor(x / CellSize) + Columns / 2, 0, Columns - 1);

    private static int Row(float y) => Math.Clamp((int)MathF.Floor(y / CellSize) + Rows / 2, 0, Rows - 1);

    /// <summary>
    /// Sorts the members into the cells by counting. First each cell holds the end of its entries, and filling them from
    /// behind leaves their start.
    /// </summary>
    private void FillGrid()
    {
        Array.Clear(cellStarts);
        for (int i = 0; i < Count; i++)
        {
            var cells = CellsOf(i);
            for (int row = cells.Bottom; row <= cells.Top; row++)
            {
                for (int column = cells.Left; column <= cells.Right; column++)
                    cellStarts[row * Columns + column]++;
            }
        }
        for (int i = 1; i < cellStarts.Length; i++)
            cellStarts[i] += cellStarts[i - 1];
        if (entries.Length < cellStarts[^1])
            entries = new int[Math.Max(cellStarts[^1], entries.Length * 2)];
        for (int i = Count - 1; i >= 0; i--)
        {
            var cells = CellsOf(i);
            for (int row = cells.Bottom; row <= cells.Top; row++)
            {
                for (int column = cells.Left; column <= cells.Right; column++)
                    entries[--cellStarts[row * Columns + column]] = i;
            }
        }
    }

    private (int Left, int Right, int Bottom, int Top) CellsOf(int slot)
    {
        var extent = extents[slot];
        return extent == nowhere ? (0, -1, 0, -1) : (Column(extent[0]), Column(-extent[2]), Row(extent[1]), Row(-extent[3]));
    }

    private void Compact()
    {
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            var member = members[i];
            if (member == null)
                continue;
            members[kept] = member;
            extents[kept] = extents[i];
            member.ContactSlot = kept++;
        }
        Array.Clear(members, kept, Count - kept);
        Count = kept;
        holes = 0;
        disturbed = true;
    }
}
