using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Turns the player's pointers into events of the screens, at the start of each frame.</summary>
public sealed class Touches : WorldSystem
{
    /// <summary>How far a pointer moves before its press becomes a drag, in canvas units.</summary>
    public const float DragDistance = 10;

    private const double DoubleClickTime = 0.35;

    /// <summary>Seconds of real time in which no hand aims at what has just come.</summary>
    private const double TimeToAim = 0.3;

    /// <summary>In which a hand goes on with what it was doing when something came by itself.</summary>
    private const double TimeToLetGo = 0.6;

    /// <summary>In which a press may still go on with the one before it.</summary>
    private const double TimeOfRow = 0.4;

    /// <summary>In which a player notices that something else lies there than what he has pressed.</summary>
    private const double TimeToNotice = 1;

    /// <summary>Canvas units by which a hand misses the place of its last press.</summary>
    private const float Stray = 80;

    private readonly List<PointerEvent> pointers = [];

    /// <summary>The last two presses, by finger or key.</summary>
    private Hit before = new(double.NegativeInfinity, null, "", null), last = new(double.NegativeInfinity, null, "", null);

    /// <summary>The newest one last. Only what lay there in all of them that still count can have been meant.</summary>
    private readonly Queue<Glance> glances = new();
    private Glance? newest;

    public override FramePhase Phase => FramePhase.Input;

    /// <summary>When off, only the first finger counts.</summary>
    public bool SeveralPointers { get; set; } = true;

    /// <summary>The mouse or the first finger.</summary>
    public PointerEvent Main => Of(0);

    /// <summary>The last press came so soon after another one, or after one on something else in its place, that nobody should pay much for it unasked.</summary>
    public bool MayBeOneTooMany => last.Time - before.Time < (!last.TakesPlaceOf(before) ? TimeOfRow : before.LeadsOn ? TimeToLetGo : TimeToNotice);

    /// <summary>Where somebody presses on. Nothing once he has paused, and for a key that presses whatever is golden.</summary>
    public Vector2? PressesOnAt => MayBeOneTooMany && World.Clock.RealNow - last.Time < TimeToNotice ? last.At : null;

    public override void Run()
    {
        Look();
        var input = World.Get<Input>();
        if (input.HasMouse && !input.Pointers.Exists(static pointer => pointer.Number == 0))
            Hover(Main, input.Mouse);
        else if (!input.HasMouse && input.Pointers.Count == 0)
            SetHovered(Main, null);
        for (int i = 0; i < input.Pointers.Count; i++)
        {
            var pointer = input.Pointers[i];
            if (pointer.Number > 0 && !SeveralPointers)
                continue;
            var e = Of(pointer.Number);
            if (pointer.IsNew)
            {
                // Where it went down: on a slow machine it has moved on since.
                Hover(e, pointer.Position - pointer.Delta);
                Press(e);
            }
            e.Delta = pointer.Position - e.Position;
            if (!pointer.IsNew || e.Delta != Vector2.Zero)
                Hover(e, pointer.Position);
            if (e.Delta != Vector2.Zero)
                Move(e);
            if (pointer.IsReleased)
                Release(e, keepsHovering: input.HasMouse && pointer.Number == 0);
        }
        if (input.Wheel != 0)
            Wheel(Main, input.Wheel);
        World.Get<KeyFocus>().Run(input);
    }

    /// <summary>Whether a pointer's press belongs to a screen and not to the game behind.</summary>
    public bool Holds(Pointer pointer) => Of(pointer.Number) is { Pressed: not null } or { DragTarget: not null } || World.Get<Screens>().IsTouched(pointer.Position);

    /// <param name="hit">Null for a press that nothing answered.</param>
    /// <param name="at">Null for a key that presses whatever is golden.</param>
    internal void CountPress(SceneObject? hit, Vector2? at) => (before, last) = (last, new(World.Clock.RealNow, hit, Glance.WordsOn(hit?.Get<Selectable>()), at));

    /// <summary>
    /// The last press has opened a question about just what it hit. If it was aimed, and came after a pause, the next one means it as well, unless it is the
    /// end of a slow double click.
    /// </summary>
    /// <param name="words">What the question is about.</param>
    public void LeadOn(string words)
    {
        if (last.Time - before.Time >= TimeToNotice && last.Words.Contains(words) && (last.At != null || World.Get<KeyFocus>().Marked?.Object == last.Thing))
            last = last with { LeadsOn = true };
    }

    internal void PassDrag(PointerEvent e, SceneObject target)
    {
        if (!e.IsDragging || e.Dragged == target || NearestWith<IDragTarget>(target) is not { } taker)
            return;
        Send<IDragTarget>(e.Dragged, e, static (c, e) => c.OnEndDrag(e));
        e.Dragged = e.DragTarget = taker;
        Send<IDragTarget>(taker, e, static (c, e) => c.OnBeginDrag(e));
    }

    /// <summary>
    /// Something comes by itself while the player may be busy with something else, or turns, and prices with it. For a while only what
    /// was there before can be pressed, and only for what it said.
    /// </summary>
    public void Surprise()
    {
        Look();
        (newest!.Until, newest.CountsNumbers) = (World.Clock.RealNow + TimeToLetGo, true);
    }

    /// <summary>Whether the player can have seen what has been there since then.</summary>
    public bool HasSeen(double since)
    {
        foreach (var glance in glances)
        {
            if (glance.Until > World.Clock.RealNow && glance.Time < since)
                return false;
        }
        return true;
    }

    /// <summary>A click without a pointer: by key, or by a script.</summary>
    internal void Click(SceneObject target)
    {
        var e = new PointerEvent { Number = -1, Position = target.Position, PressPosition = target.Position, Over = target, PressedOver = target, Clicks = 1 };
        Send<IClickTarget>(target, e, static (c, e) => c.OnPointerClick(e));
    }

    /// <summary>It has been there for long enough, saying what it says now: else the press was on its way to something else.</summary>
    /// <param name="at">Where it is pressed; null for a key.</param>
    internal bool IsMeant(SceneObject target, Vector2? at)
    {
        string words = Glance.WordsOn(target.Get<Selectable>());
        bool isChosen = at != null || World.Get<KeyFocus>().Current?.Object == target;
        foreach (var glance in glances)
        {
            if (glance.Until <= World.Clock.RealNow || glance.Had(target, words, at, isChosen))
                continue;
            // Right beside some buttons a glance is not exact: it does not even have what lies there now.
            Look();
            return !newest!.Had(target, words, at, isChosen);
        }
        return true;
    }

    private void Look()
    {
        double now = World.Clock.RealNow;
        // What comes after it is seen from now on.
        newest?.Until = Math.Max(newest.Until, now + TimeToAim);
        newest = glances.TryPeek(out var oldest) && oldest.Until <= now ? glances.Dequeue() : new();
        newest.Begin(now, now + TimeToAim, Main.Pressed ?? World.Get<KeyFocus>().Marked?.Object);
        World.Get<Screens>().Show(newest);
        glances.Enqueue(newest);
    }

    private static SceneObject? NearestWith<T>(SceneObject? place) where T : class
    {
        for (; place != null; place = place.Parent)
        {
            for (int i = 0; i < place.Components.Count; i++)
            {
                if (place.Components[i] is T && place.Components[i].IsRunning)
                    return place;
            }
        }
        return null;
    }

    private PointerEvent Of(int number)
    {
        for (int i = 0; i < pointers.Count; i++)
        {
            if (pointers[i].Number == number)
                return pointers[i];
        }
        var made = new PointerEvent { Number = number };
        pointers.Add(made);
        return made;
    }

    private void Hover(PointerEvent e, Vector2 position)
    {
        e.Position = position;
        e.Over = World.Get<Screens>().At(position)?.Object;
        SetHovered(e, e.Over);
    }

    private void SetHovered(PointerEvent e, SceneObject? now)
    {
        var before = e.Hovered;
        if (before == now)
            return;
        e.Hovered = now;
        for (var left = before; left != null; left = left.Parent)
        {
            if (left.Alive() && (now == null || left != now && !now.IsChildOf(left)))
                Send<IHoverTarget>(left, e, static (c, e) => c.OnPointerExit(e));
        }
        for (var entered = now; entered != null; entered = entered.Parent)
        {
            if (before == null || entered != before && !before.IsChildOf(entered))
                Send<IHoverTarget>(entered, e, static (c, e) => c.OnPointerEnter(e));
        }
    }

    private void Press(PointerEvent e)
    {
        double now = World.Clock.RealNow;
        bool isDouble = now - e.PressedAt < DoubleClickTime && Vector2.Distance(e.Position, e.PressPosition) * View.CanvasScale < DragDistance;
        e.Clicks = isDouble ? e.Clicks + 1 : 1;
        e.PressedAt = now;
        e.PressPosition = e.Position;
        e.PressedOver = e.Over;
        e.IsDragging = false;
        e.Dragged = null;
        e.ClickTarget = NearestWith<IClickTarget>(e.Over);
        e.DragTarget = NearestWith<IDragTarget>(e.Over);
        e.Pressed = NearestWith<IPressTarget>(e.Over);
        bool isMeant = (e.ClickTarget ?? e.Pressed) is not { } target || IsMeant(target, e.Position);
        if (!isMeant)
            e.ClickTarget = e.Pressed = null;
        CountPress(e.ClickTarget ?? e.Pressed, e.Position);
        Send<IDragTarget>(e.DragTarget, e, static (c, e) => c.OnDragPossible(e));
        World.Get<KeyFocus>().Pressed(isMeant ? e.Over?.GetInParents<Selectable>() : null);
        Send<IPressTarget>(e.Pressed, e, static (c, e) => c.OnPointerDown(e));
    }

    private void Move(PointerEvent e)
    {
        if (!e.IsDragging)
        {
            if (!e.DragTarget.Alive() || Vector2.Distance(e.Position, e.PressPosition) * View.CanvasScale < DragDistance)
                return;
            e.IsDragging = true;
            e.Dragged = e.DragTarget;
            e.ClickTarget = null;
            if (e.Pressed != e.Dragged)
                EndPress(e);
            Send<IDragTarget>(e.Dragged, e, static (c, e) => c.OnBeginDrag(e));
        }
        Send<IDragTarget>(e.Dragged, e, static (c, e) => c.OnDrag(e));
    }

    private void Release(PointerEvent e, bool keepsHovering)
    {
        EndPress(e);
        var clicked = e.ClickTarget;
        e.ClickTarget = null;
        e.IsAnswered = false;
        // What it says may have turned under the finger.
        if (clicked.Alive() && NearestWith<IClickTarget>(e.Over) == clicked && IsMeant(clicked, e.Position))
            Send<IClickTarget>(clicked, e, static (c, e) => c.OnPointerClick(e));
        if (e.IsDragging)
        {
            e.IsDragging = false;
            Send<IDragTarget>(e.Dragged, e, static (c, e) => c.OnEndDrag(e));
        }
        e.Dragged = e.DragTarget = null;
        if (!keepsHovering)
            SetHovered(e, null);
    }

    private void EndPress(PointerEvent e)
    {
        var pressed = e.Pressed;
        e.Pressed = null;
        Send<IPressTarget>(pressed, e, static (c, e) => c.OnPointerUp(e));
    }

    private void Wheel(PointerEvent e, float notches)
    {
        e.Wheel = notches;
        for (var place = NearestWith<IWheelTarget>(e.Over); place != null; place = NearestWith<IWheelTarget>(place.Parent))
        {
            if (place.Get<IWheelTarget>()!.OnWheel(e))
                break;
        }
        e.Wheel = 0;
    }

    /// <summary>To all listeners of one object; they may change the tree meanwhile.</summary>
    private void Send<T>(SceneObject? target, PointerEvent e, Action<T, PointerEvent> tell) where T : class
    {
        if (!target.Alive())
            return;
        var listeners = World.RentComponentList();
        listeners.AddRange(target.Components);
        for (int i = 0; i < listeners.Count; i++)
        {
            if (listeners[i] is not T listener || !listeners[i].IsRunning)
                continue;
            try
            {
                tell(listener, e);
            }
            catch (Exception error)
            {
                World.Log.Error($"{listeners[i]} failed", error);
            }
        }
        World.Return(listeners);
    }

    private readonly record struct Hit(double Time, SceneObject? Thing, string Words, Vector2? At, bool LeadsOn = false)
    {
        /// <summary>The other one was for something else, or for what this said then. Who has not aimed presses in all places.</summary>
        public bool TakesPlaceOf(Hit other) => (Thing != other.Thing || !Glance.SaysTheSame(Words, other.Words))
            && (At is not { } place || other.At is { } before && Vector2.Distance(place, before) * View.CanvasScale < Stray);
    }
}
