namespace Cindertide.Engine;

/// <summary>Plays effects. A missing clip is one error line; without a sound device nothing is heard.</summary>
public static class Sounds
{
    private static AudioMixer Mixer => World.Current.Get<AudioMixer>();

    /// <summary>Of all effects, 0 to 1.</summary>
    public static float Volume
    {
        get => Mixer.SoundVolume;
        set => Mixer.SoundVolume = value;
    }

    /// <summary>By its path below assets/sound.</summary>
    public static void Play(string path, float volume = 1) => Play(Assets.Load<AudioClip>(path), volume);

    public static void Play(AudioClip? clip, float volume = 1)
    {
        if (clip != null)
            Mixer.Play(clip, volume);
    }

    public static void StopAll() => Mixer.StopSounds();
}

/// <summary>The one piece of music that plays, round and round.</summary>
public static class Music
{
    private const float UsualFade = 0.8f;

    private static AudioMixer Mixer => World.Current.Get<AudioMixer>();

    /// <summary>0 to 1; changes at once.</summary>
    public static float Volume
    {
        get => Mixer.MusicVolume;
        set => Mixer.MusicVolume = value;
    }

    /// <summary>The piece that plays or is paused.</summary>
    public static AudioClip? Clip => Mixer.CurrentMusic.Clip;

    public static bool IsPlaying => Mixer.CurrentMusic is { Clip: not null, IsPaused: false };

    public static void Play(string path, float fade = UsualFade) => Play(Assets.Load<AudioClip>(path), fade);

    /// <summary>Fades from the former piece to this one. The same piece goes on as it is.</summary>
    /// <param name="goesOn">From where it was left the last time, not from its beginning.</param>
    public static void Play(AudioClip? clip, float fade = UsualFade, bool goesOn = false)
    {
        if (clip == Clip && IsPlaying)
            return;
        Mixer.PlayMusic(clip, fade, goesOn);
    }

    public static void Restart() => Mixer.PlayMusic(Clip, 0, goesOn: false);

    public static void Pause() => Mixer.CurrentMusic.IsPaused = true;

    public static void Resume() => Mixer.CurrentMusic.IsPaused = false;

    public static void Stop(float fade = UsualFade) => Mixer.PlayMusic(null, fade, goesOn: false);
}
