namespace Cindertide.Engine;

/// <summary>What something asks for on one axis. Less than 0 means that it has no wish.</summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = -1)
{
    public static readonly Wish None = new(-1, -1);
}

/// <summary>A component that knows how much room its object needs.</summary>
public interface ISized
{
    /// <param name="axis">0 for the width, 1 for the height. Widths are settled before heights are asked for.</param>
    Wish Ask(int axis);
}

/// <summary>Keeps rows, columns, grids and fitted frames in order; only what changed is worked out anew.</summary>
public sealed class Layouts
{
    private readonly List<RectFrame> marked = [];
    private bool rebuilding;

    public void Mark(RectFrame frame)
    {
        if (Outermost(frame) is { } root && !marked.Contains(root))
            marked.Add(root);
    }

    public void Rebuild()
    {
        if (rebuilding)
            return;
        rebuilding = true;
        // A layout may bring in new children or change a text that asks for another round; more than a few would be a quarrel.
        for (int round = 0; round < 4 && marked.Count > 0; round++)
        {
            int count = marked.Count;
            for (int i = 0; i < count; i++)
            {
                var frame = marked[i];
                if (!frame.Alive() || !frame.Object.ActiveInScene)
                    continue;
                Settle(frame.Object, 0);
                Settle(frame.Object, 1);
            }
            marked.RemoveRange(0, count);
        }
        rebuilding = false;
    }

    internal void Resized(RectFrame frame)
    {
        if (!rebuilding)
            Mark(frame);
    }

    /// <summary>All wishes of an object in one; a <see cref="LayoutElement"/> outdoes the rest. Without any it keeps its size or takes what it gets.</summary>
    internal static Wish Measure(SceneObject sceneObject, int axis, bool keepsSize = true)
    {
        float min = -1, preferred = -1, flexible = -1;
        LayoutElement? element = null;
        var components = sceneObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ISized sized || !components[i].Enabled)
                continue;
            if (sized is LayoutElement own)
            {
                element = own;
                continue;
            }
            var wish = sized.Ask(axis);
            min = Math.Max(min, wish.Min);
            preferred = Math.Max(preferred, wish.Preferred);
            flexible = Math.Max(flexible, wish.Flexible);
        }
        if (element != null)
        {
            var wish = element.Ask(axis);
            min = wish.Min >= 0 ? wish.Min : min;
            preferred = wish.Preferred >= 0 ? wish.Preferred : preferred;
            flexible = wish.Flexible >= 0 ? wish.Flexible : flexible;
            if (axis == 0 && element.MaxWidth > 0)
                preferred = Math.Min(preferred, element.MaxWidth);
        }
        if (min < 0 && preferred < 0 && keepsSize)
            preferred = sceneObject.Frame!.Size[axis];
        min = Math.Max(0, min);
        return new(min, Math.Max(min, preferred), Math.Max(0, flexible));
    }

    private static RectFrame? Outermost(RectFrame frame)
    {
        RectFrame? outermost = null;
        for (var place = frame.Object; place is { Frame: not null }; place = place.Parent)
        {
            if (place.Get<LayoutGroup>() != null || place.Get<FitToContent>() != null)
                outermost = place.Frame;
            else if (place != frame.Object && place.Get<GrowsWithContent>() == null)
                break;
        }
        return outermost;
    }

    private static void Settle(SceneObject sceneObject, int axis)
    {
        // The own size comes first: it is the room for the children.
        sceneObject.Get<FitToContent>()?.Apply(axis);
        var components = sceneObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is LayoutGroup { Enabled: true } group)
                group.ArrangeItems(axis);
        }
        var children = sceneObject.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i] is { Active: true, Frame: not null } child)
                Settle(child, axis);
        }
    }
}
