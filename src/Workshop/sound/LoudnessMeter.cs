using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Loudness as ears take it: low notes count less, high ones more, and silence does not pull it down.</summary>
internal static class LoudnessMeter
{
    private const int Block = Samples.Rate * 2 / 5;
    private const double Silence = -70, Pause = -10;

    /// <summary>Of a whole recording, in LUFS.</summary>
    public static double Of(ReadOnlySpan<float> samples)
    {
        double[] blocks = [.. PowerOfBlocks(samples).Where(power => InDecibels(power) > Silence)];
        if (blocks.Length == 0)
            return Silence;
        double gate = InDecibels(blocks.Average()) + Pause;
        return InDecibels(blocks.Where(power => InDecibels(power) > gate).Average());
    }

    public static double Peak(ReadOnlySpan<float> samples)
    {
        float highest = 0;
        foreach (float value in samples)
            highest = MathF.Max(highest, MathF.Abs(value));
        return 20 * Math.Log10(Math.Max(highest, 1e-5));
    }

    private static double InDecibels(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    /// <summary>Of 0.4 seconds each, a quarter of that apart. What is shorter counts as one block.</summary>
    private static List<double> PowerOfBlocks(ReadOnlySpan<float> samples)
    {
        double[] sums = new double[samples.Length / 2 / (Block / 4) + 1];
        for (int side = 0; side < 2; side++)
        {
            // The head's shadow lifts highs; the ear's dullness takes lows away.
            var shelf = new Biquad(1.5308412, -2.6509799, 1.1690790, -1.6636551, 0.7125954);
            var cut = new Biquad(1, -2, 1, -1.9891696, 0.9891990);
            for (int i = side; i < samples.Length; i += 2)
            {
                double value = cut.Next(shelf.Next(samples[i]));
                sums[i / 2 / (Block / 4)] += value * value;
            }
        }
        var blocks = new List<double>();
        for (int i = 0; i + 4 <= sums.Length; i++)
            blocks.Add((sums[i] + sums[i + 1] + sums[i + 2] + sums[i + 3]) / Block);
        if (blocks.Count == 0)
            blocks.Add(sums.Sum() / Block);
        return blocks;
    }

    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double first;
        private double second;

        public double Next(double value)
        {
            double result = b0 * value + first;
            first = b1 * value - a1 * result + second;
            second = b2 * value - a2 * result;
            return result;
        }
    }
}
