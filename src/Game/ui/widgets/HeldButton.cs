using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A button that acts again and again while it is held, with the pointer or with Enter. The click that ends a long press has
/// done its work already.
/// </summary>
public sealed class HeldButton : Component
{
    // Seconds of real time: until it repeats, between the first few times, and after them.
    private const float HoldTime = 0.7f;
    private const float FirstPause = 0.4f;
    private const float LaterPause = 0.14f;

    private const int SlowTimes = 4;

    /// <summary>False ends it until the button is pressed anew.</summary>
    public Func<bool>? Repeat;

    private Button button;
    private double next = double.PositiveInfinity;
    private int times;

    /// <summary>Long enough to repeat.</summary>
    public bool IsHeld => times > 0;

    /// <summary>To be asked by the button's click.</summary>
    public bool HasRepeated { get; private set; }

    private bool IsPressed => button.IsPressed || World.Get<KeyFocus>().Held == button;

    protected override void OnCreated() => button = Get<Button>()!;

    protected override void OnFrame()
    {
        if (!IsPressed)
        {
            (next, times, HasRepeated) = (double.PositiveInfinity, 0, false);
            return;
        }
        double now = World.Clock.RealNow;
        if (double.IsPositiveInfinity(next))
            next = now + HoldTime;
        if (now < next)
            return;
        HasRepeated = true;
        times++;
        next = Repeat != null && Repeat() ? next + (times < SlowTimes ? FirstPause : LaterPause) : double.MaxValue;
    }

    protected override void OnDisabled() => (next, times, HasRepeated) = (double.PositiveInfinity, 0, false);
}
