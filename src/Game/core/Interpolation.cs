/*
 * Wraps one function per curve, which Apply calls with the share of time. The ready-made curves
 * share a few private formulas: 1 - f(1 - a) mirrors a curve so that its start becomes its end,
 * and the two-sided ones squeeze a formula into each half. Nothing checks the input, so callers
 * keep it within 0 to 1; circle, for one, gives NaN at 2.
 */
namespace Cindertide.Game;

/// <summary>
/// The curves of the game's own tweens: the share of the way for a share of the time. Some leave 0 to 1 in between; all
/// end on exactly 1.
/// </summary>
public sealed class Interpolation(Func<float, float> apply)
{
    public static readonly Interpolation linear = new(a => a);
    public static readonly Interpolation smooth = new(Smooth);
    public static readonly Interpolation smoother = new(a => Smooth(Smooth(a)));
    public static readonly Interpolation fade = new(a => Math.Clamp(a * a * a * (a * (a * 6 - 15) + 10), 0, 1));
    public static readonly Interpolation circle = new(Circle);
    public static readonly Interpolation circleIn = new(Circle);
    public static readonly Interpolation circleOut = new(a => MathF.Sqrt(1 - (a - 1) * (a - 1)));
    public static readonly Interpolation elastic = new(a => a <= 0.5f ? Elastic(2 * a, 7) / 2 : 1 - Elastic(2 * (1 - a), 7) / 2);
    /// <summary>
    /// The sine in Elastic is back near 0 at a = 1, so the end has to be set to 1.
    /// </summary>
    public static readonly Interpolation elasticIn = new(a => a >= 0.99 ? 1 : Elastic(a, 6));
    public static readonly Interpolation elasticOut = new(a => a == 0 ? 0 : 1 - Elastic(1 - a, 7));
    public static readonly Interpolation swing = new(a => a <= 0.5f ? Swing(2 * a, 3) / 2 : 1 - Swing(2 * (1 - a), 3) / 2);
    public static readonly Interpolation swingIn = new(a => Swing(a, 2));
    public static readonly Interpolation swingOut = SwingOut(2);
    public static readonly Interpolation bounce = new(a => a <= 0.5f ? (1 - HalfBounce(1 - 2 * a)) / 2 : HalfBounce(2 * a - 1) / 2 + 0.5f);
    public static readonly Interpolation bounceIn = new(a => 1 - Bounce(1 - a));
    public static readonly Interpolation bounceOut = new(Bounce);

    /// <summary>
    /// Initialized after the curves above, which works because their lambdas read it only when
    /// applied.
    /// </summary>
    private static readonly float[] widths = [0.68f, 0.34f, 0.2f, 0.15f];
    private static readonly float[] heights = [1, 0.26f, 0.11f, 0.03f];

    public float Apply(float a) => apply(a);

    /// <summary>Goes beyond the target and comes back, the further the larger the scale.</summary>
    public static Interpolation SwingOut(float scale) => new(a => 1 - Swing(1 - a, scale));

    private static float Smooth(float a) => a * a * (3 - 2 * a);

    private static float Circle(float a)
    {
        if (a <= 0.5f)
            return (1 - MathF.Sqrt(1 - 4 * a * a)) / 2;
        float rest = 2 * (a - 1);
        return (MathF.Sqrt(1 - rest * rest) + 1) / 2;
    }

    private static float Elastic(float a, int bounces) =>
        MathF.Pow(2, 10 * (a - 1)) * MathF.Sin(a * bounces * MathF.PI * (bounces % 2 == 0 ? 1 : -1));

    /// <summary>
    /// Below 0 until a passes scale / (scale + 1): with scale 2, a = 0.5 gives -0.125.
    /// </summary>
    private static float Swing(float a, float scale) => a * a * ((scale + 1) * a - scale);

    private static float HalfBounce(float x)
    {
        float half = widths[0] / 2;
        return x < half ? x / half : Bounce(x);
    }

    private static float Bounce(float a)
    {
        // The last arc isn't finished at 1; the formula would give about 0.98.
        if (a == 1)
            return 1;
        // Starting half an arc in puts a = 0 at the first arc's lowest point, result 0; the target
        // is first reached at a = 0.34.
        float x = a + widths[0] / 2, width = 0, height = 0;
        for (int i = 0; i < widths.Length; i++)
        {
            width = widths[i];
            if (x <= width)
            {
                height = heights[i];
                break;
            }
            x -= width;
        }
        x /= width;
        float z = 4 / width * height * x;
        return 1 - (z - z * x) * width;
    }
}
