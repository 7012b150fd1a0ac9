using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A bar that is filled up to its value; with a knob the player can move it. Its fill is a picture of its own that gets
/// as long as the value says, and none at all at the lower end.
/// </summary>
public class Slider : Selectable, IDragTarget
{
    public Action<float>? Changed;

    /// <summary>Played when the player lets the knob go, and by each step of the keys: who sets how loud sounds are hears it. Empty for silence.</summary>
    public string Sound = "ui/button-clicked";

    private float min;
    private float max = 1;
    private float value;
    private bool wholeNumbers;

    /// <summary>Lies in a frame that it fills at full value.</summary>
    private RectFrame? fill;

    /// <summary>Runs over the length of the slider's own frame.</summary>
    private RectFrame? knob;

    /// <summary>Shows progress; the player cannot move it.</summary>
    private bool isBar;

    public bool IsBar => isBar;

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Value = this.value;
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Value = this.value;
        }
    }

    public float Value
    {
        get => value;
        set => Set(value, tell: true);
    }

    public float NormalizedValue
    {
        get => max > min ? (value - min) / (max - min) : 0;
        set => Value = min + (max - min) * value;
    }

    public void SetSilently(float newValue) => Set(newValue, tell: false);

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    public override void OnPointerEnter(PointerEvent pointer)
    {
        // A bar stays as it is under the mouse, also when something that stands on it answers.
        if (!isBar)
            base.OnPointerEnter(pointer);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        if (isBar || !IsUsable)
            return;
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        if (IsPressed)
            Sounds.Play(Sound);
        base.OnPointerUp(pointer);
    }

    public void OnBeginDrag(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer)
    {
        if (!isBar && IsUsable)
            Follow(pointer);
    }

    public void OnEndDrag(PointerEvent pointer) { }

    internal override bool TakeKey(Key key)
    {
        if (isBar || key is not (Key.Left or Key.Right))
            return false;
        float step = wholeNumbers ? 1 : (max - min) / 20;
        Value += key == Key.Right ? step : -step;
        Sounds.Play(Sound);
        return true;
    }

    internal override void Activate() { }

    private void Follow(PointerEvent pointer)
    {
        var frame = Object.Frame!;
        NormalizedValue = (Object.ToLocal(pointer.Position).X - frame.Min.X) / Math.Max(1, frame.Width);
    }

    private void Set(float newValue, bool tell)
    {
        newValue = Math.Clamp(newValue, min, Math.Max(min, max));
        if (wholeNumbers)
            newValue = MathF.Round(newValue);
        if (newValue == value)
            return;
        value = newValue;
        Show();
        if (tell)
            Changed?.Invoke(value);
    }

    private void Show()
    {
        float share = Math.Clamp(NormalizedValue, 0, 1);
        if (fill != null)
        {
            fill.Object.Active = share > 0;
            fill.Pivot = new(0, 0.5f);
            fill.SetAnchors(Vector2.Zero, new(share, 1));
            // Shorter than its height the rounded ends would be crushed.
            float full = fill.Object.Parent?.Frame?.Width ?? 0;
            fill.SetOffsets(Vector2.Zero, new(Math.Max(0, fill.Height - full * share), 0));
        }
        if (knob != null)
        {
            knob.SetAnchors(new(share, 0.5f), new(share, 0.5f));
            knob.AnchoredPosition = Vector2.Zero;
        }
    }
}
