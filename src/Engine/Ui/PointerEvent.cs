using System.Numerics;

namespace Cindertide.Engine;

/// <summary>What one finger or the mouse does to the screens. The same object serves its whole way from press to release.</summary>
public sealed class PointerEvent
{
    /// <summary>0 is the mouse or the first finger.</summary>
    public int Number { get; internal init; }

    /// <summary>World units, as everything here unless it says canvas.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    public Vector2 Delta { get; internal set; }

    /// <summary>Wheel notches; up is positive.</summary>
    public float Wheel { get; internal set; }

    /// <summary>What lies under the pointer now.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>What lay there when it went down.</summary>
    public SceneObject? PressedOver { get; internal set; }

    /// <summary>What was pressed and still waits for the release.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>What is being dragged.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>1 for a single click, 2 for the second of a double click.</summary>
    public int Clicks { get; internal set; }

    /// <summary>A control has done its work on this click. Others on its object that speak for one out of use keep silent, though it may be that by now.</summary>
    public bool IsAnswered { get; internal set; }

    internal SceneObject? DragTarget { get; set; }

    internal SceneObject? Hovered { get; set; }

    internal SceneObject? ClickTarget { get; set; }

    internal double PressedAt { get; set; } = double.NegativeInfinity;

    /// <summary>Pressed and let go on this very thing, and not on another one that belongs to the same listener: who drags out of a panel does not press beside it.</summary>
    public bool IsOn(SceneObject? thing) => thing != null && Over == thing && PressedOver == thing;

    /// <summary>Hands the drag in progress to another object, as if it had begun there.</summary>
    public void PassDragTo(SceneObject target) => World.Current.Get<Touches>().PassDrag(this, target);
}

/// <summary>Components with these interfaces hear of pointers on their object, and on objects below it that don't listen themselves.</summary>
public interface IHoverTarget
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

public interface IPressTarget
{
    void OnPointerDown(PointerEvent pointer);

    /// <summary>Always follows the press: at the release wherever it happens, or when a drag takes the pointer over.</summary>
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Pressed and released on the same object, without a drag in between.</summary>
public interface IClickTarget
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IDragTarget
{
    /// <summary>The pointer went down here or below; whether it will be a drag is not known yet.</summary>
    void OnDragPossible(PointerEvent pointer) { }

    void OnBeginDrag(PointerEvent pointer);

    void OnDrag(PointerEvent pointer);

    void OnEndDrag(PointerEvent pointer);
}

public interface IWheelTarget
{
    /// <summary>False passes the wheel on to the next one above.</summary>
    bool OnWheel(PointerEvent pointer);
}
