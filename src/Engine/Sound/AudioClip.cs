namespace Cindertide.Engine;

/// <summary>
/// Something to hear, below assets/sound: a recipe (<see cref="SoundRecipe"/>, <see cref="MusicRecipe"/>) or a recording
/// (.ogg, .wav). It turns into samples in the background, and only where somebody listens.
/// </summary>
[AssetFolder("sound")]
public abstract class AudioClip : DataAsset
{
    public float Volume = 1;

    /// <summary>How many of it sound at the same time; more of them drop out.</summary>
    public int Voices = 4;

    /// <summary>Each play is tuned up or down by as much as this share, so that repeats don't sound like a machine.</summary>
    public float PitchSpread;

    /// <summary>Plays that follow each other closely climb these steps, in semitones, and stay on the last one: coins in a run.</summary>
    public float[] Climb = [];

    /// <summary>Share by which music and small sounds step back for it, 0 to 1. It fades as the clip does.</summary>
    public float Duck;

    internal Task<Samples>? Rendering;

    /// <summary>Where it was left when it last played as music.</summary>
    internal int MusicPlace;

    /// <summary>Works on any thread. Whoever asks disposes it.</summary>
    public abstract Waveform Render();
}
