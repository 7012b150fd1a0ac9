using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Hands down to everything below the canvases what it takes from above: sorting, fading, clipping, whether it can be
/// used. Knows what lies under a finger.
/// </summary>
public sealed class Screens : WorldSystem
{
    /// <summary>Smaller buttons can be hit as if they were this large.</summary>
    public const float SmallestTouch = 64;

    /// <summary>What waits beyond the edge is not there yet.</summary>
    private static readonly Bounds inSight = new(-View.Size / 2, View.Size / 2);

    private readonly List<Canvas> canvases = [];
    private readonly List<ClipArea> clips = [];
    private readonly List<(long Key, Graphic Graphic)> touchables = [];
    private readonly List<Drawable> clippedOrFaded = [];
    private int seenHierarchy = -1;
    private bool changed;

    public override FramePhase Phase => FramePhase.Layout;

    public override void Run()
    {
        World.Get<Layouts>().Rebuild();
        bool moved = false;
        for (int i = 0; i < clips.Count; i++)
            moved |= clips[i].Alive() && clips[i].IsRunning && clips[i].Update(OuterClip(clips[i]));
        if (changed || moved || seenHierarchy != World.HierarchyVersion)
            HandDown();
    }

    /// <summary>The topmost thing that takes touches at a place in the world; null when the touch belongs to the game behind.</summary>
    public Graphic? At(Vector2 point)
    {
        if (changed || seenHierarchy != World.HierarchyVersion)
            HandDown();
        Graphic? near = null;
        for (int i = touchables.Count - 1; i >= 0; i--)
        {
            var graphic = touchables[i].Graphic;
            if (!graphic.IsRunning || graphic.Clip is { } clip && !new Bounds(clip.Min, clip.Max).Contains(point))
                continue;
            if (graphic.IsTouchedAt(point))
                return near != null && IsBehind(graphic, near) ? near : graphic;
            if (near == null && graphic.Get<Selectable>() != null && graphic.Frame.Contains(point, SmallestTouch))
                near = graphic;
        }
        return near;
    }

    public bool IsTouched(Vector2 point) => At(point) != null;

    /// <summary>A press on its middle finds it: it can be seen, and nothing lies over it.</summary>
    public bool Reaches(SceneObject thing) =>
        thing.Frame is { WorldMiddle: var middle } && inSight.Contains(middle) && At(middle)?.Object is { } top && (top == thing || top.IsChildOf(thing));

    /// <summary>How far in front the canvas of a thing lies; the least of all without one.</summary>
    public static long DepthOfCanvas(SceneObject thing)
    {
        Canvas? found = null;
        for (var canvas = thing.GetInParents<Canvas>(); canvas != null; canvas = canvas.Object.Parent?.GetInParents<Canvas>())
        {
            if (found is not { Sorts: true })
                found = canvas;
        }
        return found?.Depth ?? long.MinValue;
    }

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        changed = true;
    }

    internal void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);
        changed = true;
    }

    internal void MarkChanged() => changed = true;

    internal void Show(Glance glance)
    {
        if (changed || seenHierarchy != World.HierarchyVersion)
            HandDown();
        foreach (var (_, graphic) in touchables)
        {
            if (graphic.IsRunning)
                glance.Add(graphic);
        }
    }

    /// <summary>Topmost last.</summary>
    internal void CollectSelectables(List<Selectable> results)
    {
        foreach (var (_, graphic) in touchables)
        {
            if (graphic.IsRunning && graphic.Object.GetInParents<Selectable>() is { IsRunning: true } selectable && !results.Contains(selectable))
                results.Add(selectable);
        }
    }

    /// <summary>A small button is hit beside its own rectangle unless that place belongs to another button.</summary>
    private static bool IsBehind(Graphic graphic, Graphic near)
    {
        var owner = graphic.Object.GetInParents<Selectable>()?.Object;
        return owner == null || near.Object.IsChildOf(owner);
    }

    private static ClipRect? OuterClip(ClipArea clip) => clip.Object.Parent?.GetInParents<ClipArea>() is { IsRunning: true } outer ? outer.Rect : null;

    private void HandDown()
    {
        changed = false;
        seenHierarchy = World.HierarchyVersion;
        touchables.Clear();
        clips.Clear();
        // A ship that was shown in a panel may be flying by now.
        foreach (var drawable in clippedOrFaded)
        {
            drawable.Clip = null;
            drawable.Fade = 1;
        }
        clippedOrFaded.Clear();
        canvases.Sort(static (a, b) => CompareInTree(a.Object, b.Object));
        for (int i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].IsOutermost)
                HandDown(canvases[i].Object, new(canvases[i], null, 1, true, true));
        }
        // An insertion sort keeps equals in the order of the tree, and mostly finds them sorted.
        for (int i = 1; i < touchables.Count; i++)
        {
            var moving = touchables[i];
            int place = i;
            for (; place > 0 && touchables[place - 1].Key > moving.Key; place--)
                touchables[place] = touchables[place - 1];
            touchables[place] = moving;
        }
    }

    private void HandDown(SceneObject place, Inherited inherited)
    {
        var components = place.Components;
        ClipRect? ownClip = null;
        for (int i = 0; i < components.Count; i++)
        {
            if (!components[i].IsRunning)
                continue;
            switch (components[i])
            {
                case Canvas canvas:
                    inherited = inherited with
                    {
                        Canvas = canvas.Sorts || inherited.Canvas == null ? canvas : inherited.Canvas,
                        TakesTouches = inherited.TakesTouches && canvas.TakesTouches,
                    };
                    break;
                case CanvasGroup group:
                    inherited = inherited with
                    {
                        Fade = inherited.Fade * group.Alpha,
                        Interactable = inherited.Interactable && group.Interactable,
                        TakesTouches = inherited.TakesTouches && group.TakesTouches,
                    };
                    break;
                case ClipArea clip:
                    clip.Update(inherited.Clip);
                    clips.Add(clip);
                    ownClip = clip.Rect;
                    break;
            }
        }
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Drawable drawable)
                Give(drawable, inherited);
            else if (components[i] is Selectable selectable)
                selectable.TakeFromGroups(inherited.Interactable, inherited.Canvas.TakesKeys);
        }
        if (ownClip != null)
            inherited = inherited with { Clip = ownClip };
        var children = place.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].ActiveInScene)
                HandDown(children[i], inherited);
        }
    }

    private void Give(Drawable drawable, in Inherited inherited)
    {
        drawable.Clip = inherited.Clip;
        drawable.Fade = inherited.Fade;
        if (inherited.Clip != null || inherited.Fade < 1)
            clippedOrFaded.Add(drawable);
        // A ship on a screen is a group: its parts keep their order among themselves.
        if (drawable is Graphic or SortingGroup)
            (drawable.SortingLayer, drawable.Order) = (inherited.Canvas.SortingLayer, inherited.Canvas.Order);
        if (drawable is Graphic graphic && graphic.TakesTouches && inherited.TakesTouches)
            touchables.Add((SortingLayers.DepthOf(graphic.SortingLayer, graphic.Order), graphic));
    }

    private static int CompareInTree(SceneObject a, SceneObject b)
    {
        int depthA = DepthOf(a), depthB = DepthOf(b);
        var (placeA, placeB) = (a, b);
        for (int depth = depthA; depth > depthB; depth--)
            placeA = placeA.Parent!;
        for (int depth = depthB; depth > depthA; depth--)
            placeB = placeB.Parent!;
        if (placeA == placeB)
            return depthA - depthB;
        while (placeA.Parent != placeB.Parent)
            (placeA, placeB) = (placeA.Parent!, placeB.Parent!);
        return placeA.SiblingIndex - placeB.SiblingIndex;
    }

    private static int DepthOf(SceneObject place)
    {
        int depth = 0;
        for (; place.Parent != null; place = place.Parent)
            depth++;
        return depth;
    }

    private readonly record struct Inherited(Canvas Canvas, ClipRect? Clip, float Fade, bool Interactable, bool TakesTouches);
}
