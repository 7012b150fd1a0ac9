using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Turns the player's pointers into events of the screens, at the start of each frame.</summary>
public sealed class Touches : WorldSystem
{
    /// <summary>How far a pointer moves before its press becomes a drag, in canvas units.</summary>
    public const float DragDistance = 10;

    private const double DoubleClickTime = 0.35;

    /// <summary>Seconds of real time after a press in which the next one at its place is still the same wish.</summary>
    private const double RepeatTime = 0.5;

    /// <summary>How far the presses of an impatient hand lie apart, in canvas units.</summary>
    private const float RepeatDistance = 20;

    /// <summary>Seconds of real time in which nobody has seen yet what has come.</summary>
    public const double TimeToSee = 0.2;

    /// <summary>In which no hand that has just pressed aims anew.</summary>
    private const double TimeToAim = 0.3;

    private readonly List<PointerEvent> pointers = [];

    /// <summary>What the player saw when he last did something. His next press may be on its way already, while other things come there.</summary>
    private readonly Glance glance = new();
    private double glanceUntil = double.NegativeInfinity;

    /// <summary>Prices may have changed by themselves.</summary>
    private double turnedUntil = double.NegativeInfinity;

    /// <summary>On the button that is held, when it was pressed.</summary>
    private string wordsPressed = "";

    /// <summary>What the first of a row of quick presses hit, what it said, and where. Something else that has come there since was not meant.</summary>
    private SceneObject? meant;
    private string meantWords = "";
    private Bounds meantAt;
    private double meantUntil = double.NegativeInfinity;

    public override FramePhase Phase => FramePhase.Input;

    /// <summary>When off, only the first finger counts.</summary>
    public bool SeveralPointers { get; set; } = true;

    /// <summary>The mouse or the first finger.</summary>
    public PointerEvent Main => Of(0);

    public override void Run()
    {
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

    /// <summary>A day or a sale is over, and what is open changes with it: nobody pays another price than the one that he was pressing.</summary>
    public void Turn()
    {
        Surprise(TimeToAim);
        turnedUntil = glanceUntil;
    }

    internal void PassDrag(PointerEvent e, SceneObject target)
    {
        if (!e.IsDragging || e.Dragged == target || NearestWith<IDragTarget>(target) is not { } taker)
            return;
        Send<IDragTarget>(e.Dragged, e, static (c, e) => c.OnEndDrag(e));
        e.Dragged = e.DragTarget = taker;
        Send<IDragTarget>(taker, e, static (c, e) => c.OnBeginDrag(e));
    }

    /// <summary>What comes now, for whatever reason, is not what a press means that follows at once.</summary>
    public void Look()
    {
        World.Get<Screens>().Show(glance);
        glanceUntil = World.Clock.RealNow + TimeToAim;
    }

    /// <summary>Something comes by itself, or so late that the player no longer thinks of it: it is not what a press means that was on its way.</summary>
    /// <param name="seconds">Of real time, in which only what was there before can be pressed.</param>
    public void Surprise(double seconds = TimeToSee)
    {
        double now = World.Clock.RealNow;
        if (now >= glanceUntil)
            World.Get<Screens>().Show(glance);
        glanceUntil = Math.Max(glanceUntil, now + seconds);
    }

    /// <summary>A click without a pointer: by key, or by a script.</summary>
    internal void Click(SceneObject target)
    {
        var e = new PointerEvent { Number = -1, Position = target.Position, PressPosition = target.Position, Over = target, PressedOver = target, Clicks = 1 };
        Send<IClickTarget>(target, e, static (c, e) => c.OnPointerClick(e));
    }

    /// <summary>Whether a key that presses something was meant for it, and not for what the last press hit, wherever that was.</summary>
    internal bool IsMeant(Selectable? target) => IsMeant(target?.Object, place: null, target?.Object.Frame?.WorldBounds ?? default);

    /// <summary>The player has pointed at what comes next.</summary>
    internal void EndRow() => meantUntil = glanceUntil = double.NegativeInfinity;

    private bool IsMeant(SceneObject? target, Vector2? place, Bounds at)
    {
        double now = World.Clock.RealNow;
        string words = WordsOn(target);
        bool isMeant = (now >= meantUntil || target == meant && SaysTheSame(words, meantWords) || place is { } point && !meantAt.Contains(point))
            && (now >= glanceUntil || target == null || glance.Had(target, words, place, RepeatDistance / View.CanvasScale, withNumbers: now < turnedUntil));
        if (isMeant)
        {
            (meant, meantWords, meantAt) = (target, words, at);
            Look();
        }
        meantUntil = now + RepeatTime;
        return isMeant;
    }

    private static string WordsOn(SceneObject? target) => target?.Get<Selectable>()?.Caption ?? "";

    /// <summary>Whatever the numbers: a price may rise with each press.</summary>
    internal static bool SaysTheSame(string words, string others)
    {
        for (int i = 0, j = 0; ; i++, j++)
        {
            (i, j) = (NextLetter(words, i), NextLetter(others, j));
            if (i == words.Length || j == others.Length)
                return i == words.Length && j == others.Length;
            if (words[i] != others[j])
                return false;
        }
    }

    /// <summary>A letter right behind a digit is its unit.</summary>
    private static int NextLetter(string text, int start)
    {
        while (start < text.Length && (!char.IsLetter(text[start]) || start > 0 && char.IsDigit(text[start - 1])))
            start++;
        return start;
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
        bool isMeant = IsMeant(e.ClickTarget ?? e.Pressed, e.Position, Bounds.Around(e.Position, new(2 * RepeatDistance / View.CanvasScale)));
        if (!isMeant)
            e.ClickTarget = e.Pressed = null;
        wordsPressed = WordsOn(e.ClickTarget);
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
        var clicked = e.ClickTarget.Alive() && World.Clock.RealNow < turnedUntil && WordsOn(e.ClickTarget) != wordsPressed ? null : e.ClickTarget;
        // A long press ends here, and a drag is none.
        if (e.IsDragging)
            EndRow();
        else
            meantUntil = World.Clock.RealNow + RepeatTime;
        if (clicked != null)
            Look();
        e.ClickTarget = null;
        e.IsAnswered = false;
        if (clicked.Alive() && NearestWith<IClickTarget>(e.Over) == clicked)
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
}
