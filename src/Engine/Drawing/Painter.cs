namespace Cindertide.Engine;

/// <summary>
/// Writes the world's picture once a frame. A world without a window never makes one, so headless battles draw nothing;
/// the window switches it off for frames that nobody will see.
/// </summary>
public sealed class Painter : WorldSystem
{
    private static readonly int firstScreenLayer = SortingLayers.NumberOf("HUD");
    private readonly DrawOrder order = new();

    public override FramePhase Phase => FramePhase.Drawing;

    public bool Enabled { get; set; } = true;

    /// <summary>The picture of the last frame that was drawn.</summary>
    public DrawList List { get; } = new();

    public override void Run()
    {
        if (!Enabled)
            return;
        order.Collect(World.Root);
        List.Begin();
        order.Draw(List, World.Get<View>(), firstScreenLayer);
        List.End();
    }
}

/// <summary>
/// Draws everything below its object as one: to others the whole subtree lies at the group's own layer, order and depth,
/// on a screen at those of its canvas.
/// </summary>
public class SortingGroup : Drawable
{
    [NotCopied] private DrawOrder? members;

    internal DrawOrder Members => members ??= new();

    protected internal override void Draw(DrawList list) => Members.Draw(list);
}

/// <summary>
/// Drawables in their one order. They are collected by hierarchy and then sorted by layer, order and depth with a sort
/// that keeps equals as they were.
/// </summary>
internal sealed class DrawOrder
{
    private const int OrderBits = 27;

    private Drawable[] drawables = new Drawable[16];
    private Entry[] entries = new Entry[16];
    private Entry[] spare = [];
    private int[] counts = [];
    private int count;

    private record struct Entry(ulong Key, int Index);

    public void Collect(SceneObject root)
    {
        Begin();
        Add(root);
        Sort();
    }

    public void Draw(DrawList list)
    {
        for (int i = 0; i < count; i++)
            Draw(drawables[entries[i].Index], list);
    }

    /// <summary>Layers below the first still one are seen through the view.</summary>
    public void Draw(DrawList list, View view, int firstStillLayer)
    {
        ulong firstStillKey = (ulong)firstStillLayer << (OrderBits + 32);
        int i = 0;
        for (; i < count && entries[i].Key < firstStillKey; i++)
            Draw(drawables[entries[i].Index], list);
        if (view.IsMoved)
            list.Move(view.Matrix);
        for (; i < count; i++)
            Draw(drawables[entries[i].Index], list);
    }

    private static void Draw(Drawable drawable, DrawList list)
    {
        if (drawable.Fade <= 0)
            return;
        list.Clip = drawable.Clip;
        int first = list.QuadCount;
        try
        {
            drawable.Draw(list);
            // The members of a group have faded already.
            if (drawable.Fade < 1 && drawable is not SortingGroup)
                list.FadeFrom(first, drawable.Fade);
        }
        catch (Exception error)
        {
            drawable.World.Log.Error($"{drawable} cannot be drawn", error);
        }
    }

    private void Begin()
    {
        Array.Clear(drawables, 0, count);
        count = 0;
    }

    private void Add(SceneObject place)
    {
        var target = this;
        foreach (var component in place.ComponentSpan)
        {
            if (component is not Drawable { IsRunning: true } drawable)
                continue;
            target.Add(drawable);
            if (drawable is SortingGroup group)
            {
                target = group.Members;
                target.Begin();
            }
        }
        foreach (var child in place.ChildSpan)
        {
            if (child is { ActiveInScene: true, IsHidden: false })
                target.Add(child);
        }
        if (target != this)
            target.Sort();
    }

    private void Add(Drawable drawable)
    {
        if (count == entries.Length)
        {
            Array.Resize(ref entries, count * 2);
            Array.Resize(ref drawables, count * 2);
        }
        drawables[count] = drawable;
        entries[count] = new(KeyOf(drawable), count);
        count++;
    }

    private static ulong KeyOf(Drawable drawable)
    {
        const int limit = 1 << (OrderBits - 1);
        uint order = (uint)(Math.Clamp(drawable.Order, -limit, limit - 1) + limit);
        uint bits = BitConverter.SingleToUInt32Bits(drawable.Object.Depth + 0f);
        uint depth = (bits & 0x80000000) != 0 ? bits : ~bits & 0x7FFFFFFF;
        return (ulong)drawable.LayerNumber << (OrderBits + 32) | (ulong)order << 32 | depth;
    }

    private void Sort()
    {
        ulong differing = 0;
        bool isSorted = true;
        for (int i = 1; i < count; i++)
        {
            differing |= entries[i].Key ^ entries[0].Key;
            isSorted &= entries[i - 1].Key <= entries[i].Key;
        }
        if (isSorted)
            return;
        if (count < 48)
        {
            SortFew();
            return;
        }
        if (spare.Length < entries.Length)
            spare = new Entry[entries.Length];
        if (counts.Length == 0)
            counts = new int[256];
        for (int shift = 0; shift < 64; shift += 8)
        {
            if ((differing >> shift & 0xFF) != 0)
                SortByDigit(shift);
        }
    }

    private void SortFew()
    {
        for (int i = 1; i < count; i++)
        {
            var moving = entries[i];
            int place = i;
            for (; place > 0 && entries[place - 1].Key > moving.Key; place--)
                entries[place] = entries[place - 1];
            entries[place] = moving;
        }
    }

    private void SortByDigit(int shift)
    {
        Array.Clear(counts);
        var from = entries.AsSpan(0, count);
        foreach (ref readonly var entry in from)
            counts[(int)(entry.Key >> shift & 0xFF)]++;
        int start = 0;
        for (int digit = 0; digit < 256; digit++)
        {
            int size = counts[digit];
            counts[digit] = start;
            start += size;
        }
        foreach (ref readonly var entry in from)
            spare[counts[(int)(entry.Key >> shift & 0xFF)]++] = entry;
        (entries, spare) = (spare, entries);
    }
}
