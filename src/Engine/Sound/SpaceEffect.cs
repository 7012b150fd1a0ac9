/*
 * Mixes echoes and reverberation into interleaved stereo samples in place, without changing their
 * length. Apply runs the echo first, so that the room answers the echoes as well. AddEcho handles
 * both sides in one pass because its repeats swap sides, while AddRoom takes one side per call.
 * For a loop both carry what rings beyond the end over to the beginning.
 */
namespace Cindertide.Engine;

/// <summary>Adds echo and room to samples.</summary>
internal static class SpaceEffect
{
    private static readonly int[] combs = [1557, 1617, 1491, 1422, 1277, 1356];
    private static readonly int[] blurs = [556, 225, 441];

    /// <summary>A loop is run through twice, so that its beginning holds the tail of its end.</summary>
    public static void Apply(Span<float> data, SoundSpace space, bool isLoop)
    {
        if (space.Echo > 0)
            AddEcho(data, space, isLoop);
        if (space.Room > 0)
        {
            AddRoom(data, 0, space, isLoop);
            AddRoom(data, 1, space, isLoop);
        }
    }

    private static void AddEcho(Span<float> data, SoundSpace space, bool isLoop)
    {
        // Counted in floats, two to a sample, so it is even and at least 2: i ^ 1 less a gap stays
        // on the other side and below i.
        int gap = Math.Max(1, (int)(space.EchoGap * Samples.Rate)) * 2;
        // Distance of the last echo worth hearing: an Echo of 0.5 gives up to six, down to 0.0156.
        // From 1 on, only the length of the data ends the count.
        int reach = 0;
        for (float volume = space.Echo; volume > 0.01f && reach + gap < data.Length; volume *= space.Echo)
            reach += gap;
        // From the end on, as what comes before is still dry then: a copy of a long piece is forty megabytes. The beginning of a loop hears its end.
        using var copy = new NativeBlock<float>(reach);
        var end = copy.Span;
        data[^reach..].CopyTo(end);
        for (int i = data.Length - 1; i >= 0; i--)
        {
            float volume = space.Echo;
            for (int echo = 1; echo * gap <= reach; echo++, volume *= space.Echo)
            {
                // Each echo comes from the other side.
                int from = (echo % 2 == 0 ? i : i ^ 1) - echo * gap;
                // A negative index counts back from the end of the data, and the copy begins reach
                // floats before that end.
                if (from >= 0)
                    data[i] += data[from] * volume;
                else if (isLoop)
                    data[i] += end[from + reach] * volume;
            }
        }
    }

    private static void AddRoom(Span<float> data, int side, SoundSpace space, bool isLoop)
    {
        int length = data.Length / 2;
        using var answer = new NativeBlock<float>(length);
        var wet = answer.Span;
        foreach (int comb in combs)
        {
            float[] line = new float[comb + side * 23];
            // Loss per trip through the line, so that the trips within RoomLength multiply to a
            // thousandth. A line a tenth of that long keeps about half each time.
            float back = MathF.Pow(0.001f, line.Length / (space.RoomLength * Samples.Rate));
            float damped = 0;
            int at = 0;
            // A loop's first round only fills the line; the second is heard and begins with the
            // tail in it.
            for (int round = isLoop ? 0 : 1; round < 2; round++)
            {
                for (int i = 0; i < length; i++)
                {
                    float value = line[at];
                    damped = value * 0.7f + damped * 0.3f;
                    line[at] = data[i * 2 + side] + damped * back;
                    if (++at == line.Length)
                        at = 0;
                    if (round == 1)
                        wet[i] += value;
                }
            }
        }
        // These run one after the other, each on the former's result, and thicken the single
        // repeats without favouring a pitch.
        foreach (int blur in blurs)
        {
            float[] line = new float[blur + side * 23];
            int at = 0;
            for (int round = isLoop ? 0 : 1; round < 2; round++)
            {
                for (int i = 0; i < length; i++)
                {
                    float late = line[at], value = wet[i] + late * 0.5f;
                    line[at] = value;
                    if (++at == line.Length)
                        at = 0;
                    if (round == 1)
                        wet[i] = late - value * 0.5f;
                }
            }
        }
        for (int i = 0; i < length; i++)
            data[i * 2 + side] += wet[i] * space.Room / combs.Length;
    }
}
