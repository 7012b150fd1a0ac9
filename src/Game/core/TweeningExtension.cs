/*
 * Turns a start, an end and a duration into a routine that reports the values between. The public
 * methods only describe how a share of the way becomes a value; the private `Run` at the end keeps
 * the time, eases the share and calls back. As `Run` is an iterator, nothing happens until
 * somebody steps the routine, and one that is dropped midway leaves the last reported value
 * standing.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Changes as routines, for screens whose course is a routine itself: yield one, or start it and forget it. The value goes
/// to a callback each frame, for the first time one step after the start; the routine ends a frame after the last one.
/// </summary>
public static class TweeningExtension
{
    public static IEnumerator TweenTo(this float start, float to, float duration, Action<float> callbackOnChange, Interpolation interpolation = null) =>
        Run(duration, interpolation, share => callbackOnChange(start + (to - start) * share));

    /// <summary>Tells each whole number once, when it changes.</summary>
    public static IEnumerator TweenTo(this int start, int to, float duration, Action<int> callbackOnChange, Interpolation interpolation = null)
    {
        int last = start;
        return Run(duration, interpolation, share =>
        {
            // The float cast keeps the difference from overflowing an int. The fraction is cut
            // off: from 0 to 3, a share of 0.5 gives 1.5 and so 1, and 3 needs the full share.
            int now = (int)(start + ((float)to - start) * share);
            if (now == last)
                return;
            last = now;
            callbackOnChange(now);
        });
    }

    public static IEnumerator TweenTo(this Vector2 start, Vector2 to, float duration, Action<Vector2> callbackOnChange, Interpolation interpolation = null) =>
        Run(duration, interpolation, share => callbackOnChange(start + (to - start) * share));

    /// <summary>
    /// The callback gets the whole vector with Y as it was at the start, so a Y changed elsewhere
    /// meanwhile is overwritten if the caller assigns it all.
    /// </summary>
    public static IEnumerator TweenXTo(this Vector2 start, float toX, float duration, Action<Vector2> callbackOnChange, Interpolation interpolation = null) =>
        start.TweenTo(start with { X = toX }, duration, callbackOnChange, interpolation);

    public static IEnumerator TweenYTo(this Vector2 start, float toY, float duration, Action<Vector2> callbackOnChange, Interpolation interpolation = null) =>
        start.TweenTo(start with { Y = toY }, duration, callbackOnChange, interpolation);

    /// <summary>Goes on in a pause.</summary>
    public static IEnumerator TweenYUnscaleTimeTo(this Vector2 start, float toY, float duration, Action<Vector2> callbackOnChange, Interpolation interpolation = null) =>
        Run(duration, interpolation, share => callbackOnChange(start with { Y = start.Y + (toY - start.Y) * share }), () => Time.RealDelta);

    /// <summary>In physics steps, for what touches others on its way.</summary>
    public static IEnumerator TweenFixedXYTo(this Vector2 start, Vector2 to, float duration, Action<Vector2> callbackOnChange, Interpolation interpolation = null) =>
        Run(duration, interpolation, share => callbackOnChange(start + (to - start) * share), () => Time.PhysicsStep, Wait.PhysicsStep);

    public static IEnumerator TweenTo(this Color start, Color to, float duration, Action<Color> callbackOnChange, Interpolation interpolation = null) =>
        Run(duration, interpolation, share => callbackOnChange(new(
            start.R + (to.R - start.R) * share, start.G + (to.G - start.G) * share, start.B + (to.B - start.B) * share, start.A + (to.A - start.A) * share)));

    /// <summary>
    /// The alpha of `to` is ignored.
    /// </summary>
    public static IEnumerator TweenColorTo(this Color start, Color to, float duration, Action<Color> callbackOnChange, Interpolation interpolation = null) =>
        start.TweenTo(to with { A = start.A }, duration, callbackOnChange, interpolation);

    public static IEnumerator TweenAlphaTo(this Color start, float toAlpha, float duration, Action<Color> callbackOnChange, Interpolation interpolation = null) =>
        start.TweenTo(start with { A = toAlpha }, duration, callbackOnChange, interpolation);

    /// <summary>
    /// `step` has to measure the time that `wait` lets pass, or the duration comes out wrong; the
    /// two defaults go by frames.
    /// </summary>
    private static IEnumerator Run(float duration, Interpolation interpolation, Action<float> report, Func<float> step = null, Wait wait = null)
    {
        interpolation ??= Interpolation.smooth;
        for (float time = 0; time < 1;)
        {
            float delta = step?.Invoke() ?? Time.Delta;
            // Time counts as a share of the duration: steps of 0.5 in 2 seconds give 0.25, 0.5,
            // 0.75 and 1. A duration of 0 or less jumps to the end with a single report.
            time = duration > 0 ? time + delta / duration : 1;
            // A last step can overshoot, as from 0.9 to 1.1; clamped, it reports the end itself
            // before the loop stops.
            report(interpolation.Apply(Math.Clamp(time, 0, 1)));
            yield return wait;
        }
    }
}
