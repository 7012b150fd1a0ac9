/*
 * Answers the sound command with an exit code: 2 for a missing name, 1 when the world logged
 * errors, otherwise 0. Run sends a name that is neither "all" nor an existing clip to
 * SoundRecording, which plays the battle or scene; the rest goes to Measure, which renders clips
 * one by one. Both ways end in Write when -o is given, and each makes a world of its own.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>
/// Renders clips to files and measures them, for ears and for checks; or writes what a player would hear in a battle and on
/// the screens. A clip's loudness is that of its loudest part as the game plays it.
/// </summary>
internal static class SoundCommand
{
    private const string Usage =
        """
        usage: workshop sound PATH|all [-o FILE.wav]
                   PATH lies below assets/sound: "battle/hit"
               workshop sound fight:MAP|SCENE [--do "STEPS"] [--seconds N] [-o FILE.wav]
                   what a player hears there, music included; names and steps are those of "shot"
        """;

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--do", "--seconds", "-o");
        string name = words.Name, output = words.Text("-o"), steps = words.Text("--do");
        float seconds = words.Number("--seconds", 0f);
        if (name == "")
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        if (name != "all" && !IsClip(name))
        {
            using var player = new TemporaryPlayer();
            var (heard, hasErrors) = SoundRecording.Make(name, steps, seconds);
            using var samples = heard;
            if (output != "")
                Write(output, samples);
            return hasErrors ? 1 : 0;
        }
        return Measure(name, output);
    }

    private static bool IsClip(string name)
    {
        using var world = new World(seed: 1);
        return Assets.Exists<AudioClip>(name);
    }

    private static int Measure(string name, string output)
    {
        using var world = new World(seed: 1);
        world.Log.Written = (level, line) => Console.Error.WriteLine($"{level}: {line}");
        var clips = name == "all" ? Assets.LoadFolder<AudioClip>("") : [Assets.Load<AudioClip>(name)!];
        foreach (var clip in clips.Where(clip => clip != null))
        {
            long start = Environment.TickCount64;
            using var samples = clip.Render();
            long took = Environment.TickCount64 - start;
            // Loudness is logarithmic, so the volume is added in decibels: a volume of 0.5 gives
            // 20 * log10(0.5), about -6.
            double loudness = LoudnessMeter.Of(samples.Data) + 20 * Math.Log10(clip.Volume);
            // Left and right samples alternate, so [^2] is the last left one, held against the
            // first left one. A large step would click in a loop.
            float seam = MathF.Abs(samples.Data[0] - samples.Data[^2]);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{clip.AssetPath,-44}{samples.Seconds,6:0.00} s   loudness {loudness,5:0.0} LUFS   seam {seam:0.000}   made in {took} ms"));
            if (output != "")
                Write(output, samples);
        }
        return world.Log.Errors.Count > 0 ? 1 : 0;
    }

    private static void Write(string file, Waveform samples)
    {
        using var writer = new BinaryWriter(File.Create(file));
        int size = samples.Data.Length * 2;
        writer.Write("RIFF"u8);
        // 36 bytes lie between this field and the samples: 4 for WAVE, 24 for the format chunk and
        // 8 for the head of the data chunk.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Samples.Rate);
        // Two channels of two bytes make 4 bytes for each moment, hence the rate times 4 here.
        writer.Write(Samples.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        samples.Save(writer.BaseStream);
    }
}
