using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A number that runs up to what has come: it ticks and pulses for a second.</summary>
public static class Counting
{
    private const float Duration = 1;

    /// <summary>Pulses on the way, and how much the number grows with each.</summary>
    private const float Pulses = 10, Growth = 0.12f;

    /// <param name="write">Gets how much of it has been counted, from 0 to 1.</param>
    public static Tween Run(Text number, Action<float> write)
    {
        AudioManager.PlaySound("ui/count-up");
        Tween.KillAll(number);
        write(0);
        return Tween.Value(0, 1, Duration, share =>
        {
            write(share);
            number.Object.LocalScale = new(share < 1 ? 1 + Growth * (1 - share * Pulses % 1) : 1);
        }).Eased(Ease.InOutSine).InRealTime().LinkTo(number);
    }

    /// <summary>It stands there at once.</summary>
    public static void Stop(Text number)
    {
        Tween.KillAll(number);
        number.Object.LocalScale = new(1);
    }
}
