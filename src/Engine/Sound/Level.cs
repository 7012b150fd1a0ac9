namespace Cindertide.Engine;

/// <summary>Loudness of finished samples.</summary>
internal static class Level
{
    private const int FadeLength = Samples.Rate / 200;

    /// <summary>Makes sure that nothing begins or ends with a click.</summary>
    public static void FadeEnds(Span<float> data)
    {
        int length = Math.Min(FadeLength, data.Length / 4);
        for (int i = 0; i < length; i++)
        {
            float share = i / (float)length;
            data[data.Length - 1 - 2 * i] *= share;
            data[data.Length - 2 - 2 * i] *= share;
        }
        data[0] = data[1] = 0;
    }

    /// <summary>Cuts off the end that nobody hears.</summary>
    public static void CutSilence(Waveform wave)
    {
        const float audible = 0.002f;
        var data = wave.Data;
        int last = data.Length - 1;
        while (last >= 0 && MathF.Abs(data[last]) <= audible)
            last--;
        wave.Cut(last / 2 + 1 + FadeLength);
    }

    /// <summary>Brings the loudest sample to a peak.</summary>
    public static void Normalise(Span<float> data, float peak)
    {
        float highest = 0;
        foreach (float value in data)
            highest = MathF.Max(highest, MathF.Abs(value));
        if (highest == 0)
            return;
        float factor = peak / highest;
        for (int i = 0; i < data.Length; i++)
            data[i] *= factor;
    }

    /// <summary>Leaves quiet samples as they are and bends loud ones, so that a crowd of sounds never crackles.</summary>
    public static float Limit(float value)
    {
        const float straight = 0.6f, highest = 0.88f;
        float size = MathF.Abs(value);
        return size <= straight ? value : MathF.CopySign(straight + (highest - straight) * MathF.Tanh((size - straight) / (highest - straight)), value);
    }
}
