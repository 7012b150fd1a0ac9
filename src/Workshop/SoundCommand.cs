/*
 * Renders the named clip, or all of them, prints measurements of each, and with -o writes the
 * samples as a WAV file. Run renders a clip once and hands the same samples to the measurements
 * and to Write. Both count on two interleaved channels. Errors logged in the world make the exit
 * code 1.
 */
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Renders clips to files and measures them, for ears and for checks. The loudness is that of the loudest tenth of a second as the game plays it.</summary>
internal static class SoundCommand
{
    public static int Run(string[] args)
    {
        if (args.Length == 0)
        {
            Console.Error.WriteLine("usage: workshop sound PATH|all [-o FILE.wav]   PATH lies below assets/sound: \"battle/hit\"");
            return 2;
        }
        using var world = new World(seed: 1);
        world.Log.Written = (level, line) => Console.Error.WriteLine($"{level}: {line}");
        int output = Array.IndexOf(args, "-o");
        var clips = args[0] == "all" ? Assets.LoadFolder<AudioClip>("") : [Assets.Load<AudioClip>(args[0])!];
        foreach (var clip in clips.Where(clip => clip != null))
        {
            long start = Environment.TickCount64;
            var samples = clip.Render();
            float peak = samples.Data.Max(MathF.Abs);
            // Two values make one moment of stereo, so Rate / 5 values last a tenth of a second.
            // The last chunk may be shorter, hence the division by its own length.
            float loudness = clip.Volume * samples.Data.Chunk(Samples.Rate / 5).Max(part => MathF.Sqrt(part.Sum(value => value * value) / part.Length));
            // Compares the first value with the last one of the same channel, which is second from
            // the end; a large step would click in a loop.
            float seam = MathF.Abs(samples.Data[0] - samples.Data[^2]);
            Console.WriteLine($"{clip.AssetPath,-26} {samples.Seconds,6:0.00} s   peak {peak:0.00}   loudness {20 * MathF.Log10(loudness),5:0.0} dB   seam {seam:0.000}   made in {Environment.TickCount64 - start} ms");
            if (output >= 0)
                Write(args[output + 1], samples);
        }
        return world.Log.Errors.Count > 0 ? 1 : 0;
    }

    private static void Write(string file, Samples samples)
    {
        using var writer = new BinaryWriter(File.Create(file));
        int size = samples.Data.Length * 2;
        writer.Write("RIFF"u8);
        // Counts what follows this field: 4 bytes of "WAVE", 24 of the format chunk, 8 of the data
        // header, then the samples.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Samples.Rate);
        writer.Write(Samples.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        // Without the clamp, a value beyond 1 would not fit into 16 bits.
        foreach (float value in samples.Data)
            writer.Write((short)(Math.Clamp(value, -1, 1) * short.MaxValue));
    }
}
