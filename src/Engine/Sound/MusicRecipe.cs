using System.Globalization;

namespace Cindertide.Engine;

public sealed class Instrument
{
    public float Volume = 1;

    /// <summary>Share of a step by which every second note comes late.</summary>
    public float Swing;

    public List<SoundLayer> Layers = [];
}

/// <summary>
/// A piece that goes round without a seam. Patterns hold a line of text for each instrument, one sign a step: "C4" or
/// "F#3" plays a note, "C4+E4+G4" a chord, "x" a drum, "-" holds, "." is silence; "!" behind a note makes it louder, "?"
/// softer; bar lines "|" are for the eye. A short line is repeated until the longest one of its pattern ends.
/// </summary>
public sealed class MusicRecipe : AudioClip
{
    private const string NoteNames = "C.D.EF.G.A.B";

    /// <summary>What the last notes of a jingle get to die away in, in seconds.</summary>
    private const float LongestTail = 2.5f;

    /// <summary>Beats a minute.</summary>
    public float Tempo = 100;

    public int StepsPerBeat = 4;

    public Dictionary<string, Instrument> Instruments = [];

    /// <summary>Another piece whose instruments play here too.</summary>
    public MusicRecipe? Like;

    public Dictionary<string, Dictionary<string, string>> Patterns = [];

    /// <summary>Names of patterns, played in this order. "verse+drums" plays two at the same time.</summary>
    public List<string> Order = [];

    /// <summary>A jingle: it is played like an effect, and its last notes ring out.</summary>
    public bool IsJingle;

    public SoundSpace Space = new();

    internal readonly record struct Note(string Instrument, float[] Pitches, int Step, int Length, float Volume);

    public override Waveform Render()
    {
        float stepLength = 60 / Tempo / StepsPerBeat * Samples.Rate;
        var notes = Score(out int steps);
        var wave = new Waveform((int)(steps * stepLength + (IsJingle ? LongestTail * Samples.Rate : 0)));
        // The same note comes back often: it is rendered once, added everywhere, and let go.
        foreach (var same in notes.SelectMany(note => note.Pitches.Select(pitch => (Note: note, Pitch: pitch))).GroupBy(one => (one.Note.Instrument, one.Pitch, one.Note.Length), one => one.Note))
            Play(wave.Data, same.Key.Instrument, same.Key.Pitch, same.Key.Length, same, stepLength);
        SpaceEffect.Apply(wave.Data, Space, isLoop: !IsJingle);
        Level.Normalise(wave.Data, 0.85f);
        if (IsJingle)
        {
            Level.CutSilence(wave);
            Level.FadeEnds(wave.Data);
        }
        return wave;
    }

    /// <summary>All notes with their places in the whole piece.</summary>
    internal List<Note> Score(out int steps)
    {
        var notes = new List<Note>();
        steps = 0;
        foreach (string names in Order)
        {
            var lines = names.Split('+').SelectMany(LinesOf).ToList();
            int length = lines.Max(line => line.Steps);
            foreach (var (name, lineNotes, lineSteps) in lines)
            {
                if (length % lineSteps != 0)
                    throw new FormatException($"{AssetPath}: the line of {name} has {lineSteps} steps, which don't fit into the {length} of {names}");
                for (int start = 0; start < length; start += lineSteps)
                {
                    foreach (var note in lineNotes)
                        notes.Add(note with { Step = steps + start + note.Step });
                }
            }
            steps += length;
        }
        return notes;
    }

    private IEnumerable<(string Instrument, List<Note> Notes, int Steps)> LinesOf(string pattern) =>
        Patterns.TryGetValue(pattern, out var lines) ? lines.Select(line => Read(line.Key, line.Value))
            : throw new FormatException($"{AssetPath} has no pattern {pattern}");

    private Instrument? Find(string name) => Instruments.GetValueOrDefault(name) ?? Like?.Find(name);

    /// <summary>Hertz of "A4", "F#3", "Bb2"; 1 for a drum.</summary>
    private static float PitchOf(string name)
    {
        if (name == "x")
            return 1;
        int tone = name[0] == '.' ? -1 : NoteNames.IndexOf(name[0]);
        var octaveText = name.AsSpan(1);
        int shift = octaveText.StartsWith("#") ? 1 : octaveText.StartsWith("b") ? -1 : 0;
        if (tone < 0 || !int.TryParse(shift == 0 ? octaveText : octaveText[1..], CultureInfo.InvariantCulture, out int octave))
            throw new FormatException($"\"{name}\" is no note");
        tone += shift;
        return 440 * MathF.Pow(2, (tone - 9) / 12f + octave - 4);
    }

    private static (string Instrument, List<Note> Notes, int Steps) Read(string instrument, string text)
    {
        var notes = new List<Note>();
        int step = 0;
        foreach (string sign in text.Split((char[])[' ', '\n', '|'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            if (sign == "-" && notes.Count > 0)
                notes[^1] = notes[^1] with { Length = notes[^1].Length + 1 };
            else if (sign is not ("." or "-"))
            {
                float volume = sign[^1] == '!' ? 1.3f : sign[^1] == '?' ? 0.6f : 1;
                notes.Add(new(instrument, [.. sign.TrimEnd('!', '?').Split('+').Select(PitchOf)], step, 1, volume));
            }
            step++;
        }
        return (instrument, notes, step);
    }

    private void Play(Span<float> data, string name, float pitch, int steps, IEnumerable<Note> notes, float stepLength)
    {
        var instrument = Find(name) ?? throw new FormatException($"{AssetPath} has no instrument {name}");
        float length = steps * stepLength / Samples.Rate;
        float longest = instrument.Layers.Max(layer => layer.Start + (layer.Repeats - 1) * layer.Gap + Math.Max(layer.Length, length) + layer.Release);
        using var sound = new NativeBlock<float>(((int)(longest * Samples.Rate) + 2) * 2);
        var synth = new Synth(1);
        foreach (var layer in instrument.Layers)
            synth.Add(sound.Span, 0, layer, pitch, length, 1);
        foreach (var note in notes)
        {
            int at = (int)((note.Step + (note.Step % 2 == 1 ? instrument.Swing : 0)) * stepLength);
            Mix(data, sound.Span, at * 2, note.Volume * instrument.Volume);
        }
    }

    private static void Mix(Span<float> data, ReadOnlySpan<float> sound, int at, float volume)
    {
        at %= data.Length;
        foreach (float value in sound)
        {
            data[at] += value * volume;
            if (++at == data.Length)
                at = 0;
        }
    }
}
