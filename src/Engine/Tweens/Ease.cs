namespace Cindertide.Engine;

/// <summary>How a change spreads over its time. Data may give the numbers, so they stay.</summary>
public enum Ease
{
    /// <summary>What is used where nobody chose: the same as <see cref="Linear"/>.</summary>
    Default = 0,
    Linear = 1,
    InQuad = 2,
    OutQuad = 3,
    InOutQuad = 4,
    InCubic = 5,
    OutCubic = 6,
    InOutCubic = 7,
    InQuart = 8,
    OutQuart = 9,
    InOutQuart = 10,
    InQuint = 11,
    OutQuint = 12,
    InOutQuint = 13,
    InSine = 14,
    OutSine = 15,
    InOutSine = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InBounce = 23,
    OutBounce = 24,
    InOutBounce = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InElastic = 29,
    OutElastic = 30,
    InOutElastic = 31,

    /// <summary>Blinks between start and target and ends on the target.</summary>
    Flash = 32,

    /// <summary>Blinks that grow.</summary>
    InFlash = 33,

    /// <summary>Blinks that die away.</summary>
    OutFlash = 34,

    /// <summary>Slow at both ends, and slower still.</summary>
    Smooth = 35, Smoother = 36,

    /// <summary>As <see cref="Smooth"/>, and it sets off and arrives without a jerk.</summary>
    Fade = 37,

    /// <summary>Swings back before it goes, or beyond the target, further than <see cref="InBack"/> and its kin.</summary>
    InSwing = 38, OutSwing = 39, InOutSwing = 40,

    /// <summary>Hops four times, flatter than <see cref="InBounce"/> and its kin.</summary>
    InHops = 41, OutHops = 42, InOutHops = 43,
}

public static class Eases
{
    private const float Overshoot = 1.70158f;
    private const int FlashWays = 5;

    /// <summary>Of each hop; the first one begins at its highest point.</summary>
    private static readonly (float Width, float Height)[] hops = [(0.68f, 1), (0.34f, 0.26f), (0.2f, 0.11f), (0.15f, 0.03f)];

    /// <summary>The share of the change done after a share of the time, 0 to 1.</summary>
    public static float At(this Ease ease, float time)
    {
        if (time <= 0)
            return 0;
        if (time >= 1)
            return 1;
        if (ease is Ease.Default or Ease.Linear)
            return time;
        if (ease >= Ease.Smooth)
            return Bend(ease, time);
        if (ease >= Ease.Flash)
            return Blink(ease, time);
        // Each family has three members in the order in, out, in-out; the last two follow from the first.
        var family = ease - ((int)ease - (int)Ease.InQuad) % 3;
        return (ease - family) switch
        {
            0 => In(family, time),
            1 => 1 - In(family, 1 - time),
            _ => time < 0.5f ? In(family, time * 2) / 2 : 1 - In(family, 2 - time * 2) / 2,
        };
    }

    private static float In(Ease family, float time) => family switch
    {
        Ease.InQuad => time * time,
        Ease.InCubic => time * time * time,
        Ease.InQuart => time * time * time * time,
        Ease.InQuint => time * time * time * time * time,
        Ease.InSine => 1 - MathF.Cos(time * MathF.PI / 2),
        Ease.InExpo => time <= 0 ? 0 : MathF.Pow(2, 10 * (time - 1)),
        Ease.InCirc => 1 - MathF.Sqrt(1 - time * time),
        Ease.InBounce => 1 - Bounce(1 - time),
        Ease.InBack => time * time * ((Overshoot + 1) * time - Overshoot),
        Ease.InElastic => time >= 1 ? 1 : -MathF.Pow(2, 10 * (time - 1)) * MathF.Sin((time - 1.075f) * (2 * MathF.PI / 0.3f)),
        _ => time,
    };

    private static float Bounce(float time)
    {
        const float strength = 7.5625f;
        float top = time switch
        {
            < 1 / 2.75f => 0,
            < 2 / 2.75f => 1.5f,
            < 2.5f / 2.75f => 2.25f,
            _ => 2.625f,
        };
        float rest = top switch
        {
            0 => 0,
            1.5f => 0.75f,
            2.25f => 0.9375f,
            _ => 0.984375f,
        };
        time -= top / 2.75f;
        return strength * time * time + rest;
    }

    private static float Bend(Ease ease, float time) => ease switch
    {
        Ease.Smooth => Smooth(time),
        Ease.Smoother => Smooth(Smooth(time)),
        Ease.Fade => time * time * time * (time * (6 * time - 15) + 10),
        Ease.InSwing => Swing(time, 2),
        Ease.OutSwing => 1 - Swing(1 - time, 2),
        Ease.InOutSwing => time <= 0.5f ? Swing(2 * time, 3) / 2 : 1 - Swing(2 - 2 * time, 3) / 2,
        Ease.InHops => 1 - Hop(1 - time),
        Ease.OutHops => Hop(time),
        _ => time <= 0.5f ? (1 - HopOff(1 - 2 * time)) / 2 : (1 + HopOff(2 * time - 1)) / 2,
    };

    private static float Smooth(float time) => time * time * (3 - 2 * time);

    private static float Swing(float time, float width) => time * time * ((width + 1) * time - width);

    private static float Hop(float time)
    {
        time += hops[0].Width / 2;
        int hop = 0;
        while (hop < hops.Length - 1 && time > hops[hop].Width)
            time -= hops[hop++].Width;
        var (width, height) = hops[hop];
        float way = time / width;
        return 1 - 4 * height * way * (1 - way);
    }

    /// <summary>It sets off from the ground, straight up.</summary>
    private static float HopOff(float time) => time < hops[0].Width / 2 ? time / (hops[0].Width / 2) : Hop(time);

    private static float Blink(Ease ease, float time)
    {
        float way = time * FlashWays;
        int number = (int)way;
        float share = number % 2 == 0 ? way - number : 1 - (way - number);
        return ease switch
        {
            Ease.InFlash => share * time,
            Ease.OutFlash => 1 - (1 - share) * (1 - time),
            _ => share,
        };
    }
}
