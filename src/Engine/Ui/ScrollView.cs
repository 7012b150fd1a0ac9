using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Shows a part of something larger. It follows the finger, runs on after a throw, gives way at its ends and comes back.
/// The content is a child of the view; with its pivot at the top its anchored y is 0 at the top, grows on the way down
/// and is negative while it is pulled below its upper end.
/// </summary>
public class ScrollView : Component, IDragTarget, IWheelTarget
{
    private const float SpringStrength = 18;
    private const float GlideStrength = 14;

    /// <summary>A throw is as fast as the finger was in a tenth of a second: a slow machine hears of its moves seldom, and of several at once.</summary>
    private const int FramesOfThrow = Clock.FramesPerSecond / 10;

    /// <summary>Called with the normalised position whenever it changed.</summary>
    public Action<Vector2>? Changed;

    public Action? DragEnded;

    public bool Horizontal;

    public bool Vertical = true;

    /// <summary>Whether it can be pulled beyond its ends.</summary>
    public bool Elastic = true;

    /// <summary>What is left of the speed after a second without a finger; 0 stops at once.</summary>
    public float Inertia = 0.1f;

    public float WheelStep = 130;

    /// <summary>Canvas units at the upper and the lower edge that other things lie over: what is revealed keeps clear of them.</summary>
    public float CoveredAbove, CoveredBelow;

    private RectFrame? content;

    /// <summary>The part in which the content shows; the view's own frame if nothing is set.</summary>
    private RectFrame? viewport;

    private Vector2 velocity;
    private Vector2 dragStart;
    private Vector2 contentStart;

    /// <summary>Where the content was in the last frames of a drag. The next one takes the place of the oldest.</summary>
    private readonly Vector2[] trail = new Vector2[FramesOfThrow];

    private int oldest;
    private Vector2? goal;
    private Vector2 reported = new(float.NaN);

    public RectFrame Content
    {
        get => content!;
        set => content = value;
    }

    public RectFrame Viewport => viewport ??= Object.Frame!;

    /// <summary>Canvas units a second.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set => velocity = value;
    }

    public bool IsDragged { get; private set; }

    /// <summary>On its way to where the wheel, a key or the game has sent it.</summary>
    public bool IsGliding => goal != null;

    public bool IsMoving => IsDragged || IsGliding || velocity != Vector2.Zero;

    /// <summary>(0,0) shows the lower left end of the content, (1,1) the upper right one. A content that fits counts as (0,1).</summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set
        {
            HorizontalNormalizedPosition = value.X;
            VerticalNormalizedPosition = value.Y;
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => Normalized(0);
        set => SetNormalized(0, value);
    }

    public float VerticalNormalizedPosition
    {
        get => Normalized(1);
        set => SetNormalized(1, value);
    }

    /// <summary>Where there are pages, only a drag leaves it between two of them, and only until it ends.</summary>
    internal PageSnap? Pages { get; set; }

    private Vector2 Position
    {
        get => Content.Object.LocalPosition;
        set => Content.Object.LocalPosition = value;
    }

    public void Stop()
    {
        velocity = Vector2.Zero;
        goal = null;
    }

    /// <summary>Where the content's anchored position has to be for an item to lie at a share of the view: 0.5 is its middle, 1 its upper or right end.</summary>
    public Vector2 PositionThatShows(RectFrame item, float share = 0.5f) => Content.AnchoredPosition + StepThatShows(item, share);

    /// <summary>Moves an item to the middle of the view, as far as the ends allow.</summary>
    public void Center(RectFrame item, bool atOnce = false, float share = 0.5f)
    {
        var target = Position + StepThatShows(item, share);
        Stop();
        if (atOnce)
            Position = target;
        else
            goal = target;
    }

    /// <summary>Brings the upper edge of an item to that of the view, as far as the ends allow.</summary>
    /// <param name="margin">Stays free above it.</param>
    public void ShowFromTop(RectFrame item, bool atOnce = false, float margin = 0)
    {
        var target = Position + Within(new(0, Viewport.Max.Y - margin - InView(item).Max.Y));
        Stop();
        if (atOnce)
            Position = target;
        else
            goal = target;
    }

    /// <summary>Brings an item into sight with as little movement as possible.</summary>
    public void Reveal(RectFrame item)
    {
        if (Pages != null)
            return;
        var (itemMin, itemMax) = InView(item);
        var step = Vector2.Zero;
        Vector2 min = Viewport.Min + new Vector2(0, CoveredBelow), max = Viewport.Max - new Vector2(0, CoveredAbove);
        const float margin = 16;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            if (itemMin[axis] < min[axis])
                step[axis] = min[axis] - itemMin[axis] + margin;
            else if (itemMax[axis] > max[axis])
                step[axis] = max[axis] - itemMax[axis] - margin;
        }
        if (step != Vector2.Zero)
            goal = Position + Within(step);
    }

    /// <summary>Goes on a little towards a side; false at the end.</summary>
    internal bool Advance(Vector2 direction)
    {
        int axis = direction.X != 0 ? 0 : 1;
        if (!Moves(axis) || Pages != null)
            return false;
        var step = Within(-direction * WheelStep);
        if (Math.Abs(step[axis]) < 1)
            return false;
        velocity = Vector2.Zero;
        goal = Position + step;
        return true;
    }

    public void OnDragPossible(PointerEvent pointer)
    {
        if (Pages == null)
            Stop();
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        bool sideways = way.X > way.Y;
        if (!(sideways ? Horizontal : Vertical) && OuterThatMoves(sideways) is { } outer)
        {
            pointer.PassDragTo(outer.Object);
            return;
        }
        Stop();
        IsDragged = true;
        // It follows all that the finger did beyond the play of a press, also where that came at once.
        var slack = (pointer.Position - pointer.PressPosition) * Math.Min(1, Touches.DragDistance / View.CanvasScale / Vector2.Distance(pointer.Position, pointer.PressPosition));
        dragStart = Viewport.Object.ToLocal(pointer.PressPosition + slack);
        contentStart = Position;
        Array.Fill(trail, Position);
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!IsDragged)
            return;
        var target = contentStart + Viewport.Object.ToLocal(pointer.Position) - dragStart;
        if (!Horizontal)
            target.X = Position.X;
        if (!Vertical)
            target.Y = Position.Y;
        var back = Gap(target - Position);
        target += back;
        if (Elastic)
            target -= new Vector2(Yield(back.X, Viewport.Width), Yield(back.Y, Viewport.Height));
        Position = target;
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!IsDragged)
            return;
        IsDragged = false;
        velocity = (Position - trail[oldest]) * Clock.FramesPerSecond / FramesOfThrow;
        DragEnded?.Invoke();
    }

    public bool OnWheel(PointerEvent pointer)
    {
        int axis = Vertical ? 1 : 0;
        if (!Moves(axis))
            return false;
        if (Pages != null)
        {
            // Who rolls down a list is not held up by the pages that come by.
            if (OuterThatMoves(sideways: false) != null)
                return false;
            Pages.Roll(pointer.Wheel);
            return true;
        }
        var step = (goal ?? Position) - Position;
        step[axis] += pointer.Wheel * WheelStep * (axis == 1 ? -1 : 1);
        step = Within(step);
        velocity = Vector2.Zero;
        goal = Position + step;
        return true;
    }

    protected internal override void OnDisabled()
    {
        IsDragged = false;
        Stop();
    }

    protected internal override void OnAfterFrame()
    {
        if (content == null)
            return;
        float time = World.Clock.RealDelta;
        if (IsDragged)
        {
            trail[oldest] = Position;
            oldest = (oldest + 1) % FramesOfThrow;
        }
        else if (goal is { } target)
            Glide(target, time);
        else
            Run(time);
        var now = NormalizedPosition;
        if (now == reported)
            return;
        reported = now;
        Changed?.Invoke(now);
    }

    /// <summary>How a content beyond its end still follows the finger: less and less, never more than the view.</summary>
    private static float Yield(float distance, float room) =>
        room <= 0 ? 0 : (1 - 1 / (Math.Abs(distance) * 0.55f / room + 1)) * room * Math.Sign(distance);

    private void Glide(Vector2 target, float time)
    {
        var rest = target - Position;
        if (rest.LengthSquared() < 0.25f)
        {
            Position = target;
            goal = null;
            return;
        }
        Position += rest * (1 - MathF.Exp(-GlideStrength * time));
    }

    private void Run(float time)
    {
        var back = Gap(Vector2.Zero);
        if (back == Vector2.Zero && velocity == Vector2.Zero)
            return;
        var position = Position;
        for (int axis = 0; axis < 2; axis++)
        {
            if (back[axis] != 0)
            {
                // A critically damped spring, exact for any time step.
                float away = -back[axis], speed = velocity[axis];
                float decay = MathF.Exp(-SpringStrength * time);
                float change = (speed + SpringStrength * away) * time;
                float left = (away + change) * decay;
                velocity[axis] = (speed - SpringStrength * change) * decay;
                bool arrived = !Elastic || Math.Abs(left) < 0.5f && Math.Abs(velocity[axis]) < 20 || left * away < 0;
                position[axis] += arrived ? back[axis] : left - away;
                if (arrived)
                    velocity[axis] = 0;
            }
            else if (velocity[axis] != 0)
            {
                velocity[axis] *= Inertia <= 0 ? 0 : MathF.Pow(Inertia, time);
                if (Math.Abs(velocity[axis]) < 8)
                    velocity[axis] = 0;
                position[axis] += velocity[axis] * time;
            }
        }
        Position = position;
        if (!Elastic)
            Position += Gap(Vector2.Zero);
    }

    private (Vector2 Min, Vector2 Max) InView(RectFrame item)
    {
        if (item.Object.Parent == Viewport.Object)
            return (item.Object.LocalPosition + item.Min * item.Object.LocalScale, item.Object.LocalPosition + item.Max * item.Object.LocalScale);
        var view = Viewport.Object;
        return (view.ToLocal(item.Object.ToWorld(item.Min)), view.ToLocal(item.Object.ToWorld(item.Max)));
    }

    /// <summary>What brings the content back so that it fills the view, if it moved by a step. A small content lies at the upper left.</summary>
    private Vector2 Gap(Vector2 step)
    {
        var (min, max) = InView(Content);
        min += step;
        max += step;
        Vector2 viewMin = Viewport.Min, viewMax = Viewport.Max;
        var gap = Vector2.Zero;
        if (Horizontal)
            gap.X = min.X > viewMin.X || max.X - min.X <= viewMax.X - viewMin.X ? viewMin.X - min.X : Math.Max(0, viewMax.X - max.X);
        if (Vertical)
            gap.Y = max.Y < viewMax.Y || max.Y - min.Y <= viewMax.Y - viewMin.Y ? viewMax.Y - max.Y : Math.Min(0, viewMin.Y - min.Y);
        if (Math.Abs(gap.X) < 0.01f)
            gap.X = 0;
        if (Math.Abs(gap.Y) < 0.01f)
            gap.Y = 0;
        return gap;
    }

    private Vector2 Within(Vector2 step) => step + Gap(step);

    private Vector2 StepThatShows(RectFrame item, float share)
    {
        var (min, max) = InView(item);
        var step = Viewport.Min + Viewport.Size * share - (min + max) / 2;
        if (!Horizontal)
            step.X = 0;
        if (!Vertical)
            step.Y = 0;
        return Within(step);
    }

    private float Hidden(int axis)
    {
        var (min, max) = InView(Content);
        return max[axis] - min[axis] - Viewport.Size[axis];
    }

    private bool Moves(int axis) => (axis == 0 ? Horizontal : Vertical) && content != null && Hidden(axis) > 0.5f;

    private float Normalized(int axis)
    {
        float hidden = content == null ? 0 : Hidden(axis);
        return hidden <= 0.5f ? axis : (Viewport.Min[axis] - InView(Content).Min[axis]) / hidden;
    }

    private void SetNormalized(int axis, float value)
    {
        float hidden = Hidden(axis);
        if (hidden <= 0.5f)
            return;
        var position = Position;
        position[axis] += Viewport.Min[axis] - InView(Content).Min[axis] - value * hidden;
        Position = position;
        velocity[axis] = 0;
        goal = null;
    }

    private ScrollView? OuterThatMoves(bool sideways)
    {
        for (var outer = Object.Parent?.GetInParents<ScrollView>(); outer != null; outer = outer.Object.Parent?.GetInParents<ScrollView>())
        {
            if (sideways ? outer.Horizontal : outer.Vertical)
                return outer;
        }
        return null;
    }

    internal void GlideTo(Vector2 anchoredPosition)
    {
        velocity = Vector2.Zero;
        goal = Position + anchoredPosition - Content.AnchoredPosition;
    }
}

/// <summary>Beside a scroll view: it asks for as much height as its content needs. What goes beyond the limit scrolls.</summary>
public sealed class GrowsWithContent : Component, ISized
{
    public float MaxHeight = 800;

    public Wish Ask(int axis) =>
        axis == 1 && Object.Get<ScrollView>() is { } view ? new(0, Math.Min(MaxHeight, Layouts.Measure(view.Content.Object, axis).Preferred)) : Wish.None;
}
