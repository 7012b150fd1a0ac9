namespace Cindertide.Engine;

public enum Wave
{
    Sine,
    Triangle,
    Square,
    Saw,
    Noise,
}

/// <summary>
/// One voice of a sound. Lists are curves: their values are passed through evenly over the length, pitches and filters
/// in equal ratios. In an instrument pitches are multiples of the note, elsewhere they are hertz.
/// </summary>
public sealed class SoundLayer
{
    public Wave Wave;

    public float[] Pitch = [1];

    /// <summary>In an instrument: the pitch is in hertz all the same. For drums.</summary>
    public bool Fixed;

    public float Volume = 1;

    /// <summary>-1 is left, 1 is right.</summary>
    public float Pan;

    /// <summary>Seconds until it begins.</summary>
    public float Start;

    /// <summary>Seconds; 0 takes the sound's whole length.</summary>
    public float Length;

    public float Attack = 0.002f;

    /// <summary>Seconds at full volume before the decay.</summary>
    public float Hold;

    /// <summary>Seconds in which it falls to a thousandth.</summary>
    public float Decay = 0.5f;

    /// <summary>The volume at which the decay ends.</summary>
    public float Sustain;

    /// <summary>Seconds to fade after the end of its length.</summary>
    public float Release = 0.02f;

    /// <summary>Hertz.</summary>
    public float[] LowPass = [];

    public float[] HighPass = [];

    /// <summary>Stresses the low pass filter's edge, 0 to 0.95.</summary>
    public float Resonance;

    /// <summary>Waviness of the pitch in semitones, and its speed in hertz.</summary>
    public float Vibrato;

    public float VibratoRate = 5;

    /// <summary>A second sine that bends the first one: bells, metal, growls. Its strength is a curve.</summary>
    public float[] Bend = [];

    /// <summary>Its pitch as a multiple of the layer's.</summary>
    public float BendPitch = 2;

    /// <summary>Copies side by side that are slightly out of tune, in semitones from end to end.</summary>
    public int Copies = 1;

    public float Detune = 0.2f;

    /// <summary>Overdrives the layer.</summary>
    public float Drive;

    /// <summary>Plays it this many times, each a step in semitones higher and a gap in seconds later.</summary>
    public int Repeats = 1;

    public float Gap = 0.08f;

    public float Step;
}

/// <summary>Echo and room of a whole clip.</summary>
public sealed class SoundSpace
{
    /// <summary>Volume of the room's answer, and the seconds it takes to die away.</summary>
    public float Room;

    public float RoomLength = 0.8f;

    /// <summary>Volume of the first echo, each later one being as much softer again.</summary>
    public float Echo;

    public float EchoGap = 0.25f;
}

/// <summary>A short sound made of layers.</summary>
public sealed class SoundRecipe : AudioClip
{
    public float Length = 0.4f;

    /// <summary>Another recipe whose layers come first, tuned by <see cref="LikeTune"/>: one explosion makes a family.</summary>
    public SoundRecipe? Like;

    public float LikeTune = 1;

    public List<SoundLayer> Layers = [];

    public SoundSpace Space = new();

    public override Waveform Render()
    {
        float tail = Space.Room > 0 ? Space.RoomLength : 0;
        if (Space.Echo > 0)
            tail += Space.EchoGap * 4;
        var wave = new Waveform((int)((Length + tail) * Samples.Rate));
        // A fixed start keeps noise the same in every run.
        var synth = new Synth(AssetName.Length + 1);
        AddLayers(synth, wave.Data, 1);
        SpaceEffect.Apply(wave.Data, Space, isLoop: false);
        Level.Normalise(wave.Data, 0.9f);
        Level.CutSilence(wave);
        Level.FadeEnds(wave.Data);
        return wave;
    }

    private void AddLayers(Synth synth, Span<float> data, float tune)
    {
        Like?.AddLayers(synth, data, tune * LikeTune);
        foreach (var layer in Layers)
            synth.Add(data, 0, layer, tune, Length, 1);
    }
}
