using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Music and effects at the player's volumes. Scales on top of them fade and duck; while a scene loads no new effects
/// begin.
/// </summary>
public sealed class AudioManager
{
    private const int FirstHourOfDay = 6, FirstHourOfNight = 21;

    private float musicScale = 1;
    private float soundScale = 1;
    private Tween musicFade;
    private Tween soundFade;

    public static AudioManager instance => World.Current.Get<AudioManager>();

    public bool isStopPlayingNewSound { get; set; }

    public bool isEnableMusic => musicVolume != 0;

    public bool isEnableSound => soundVolume != 0;

    /// <summary>The player's choice, 0 to 1; 0 pauses the music.</summary>
    public float musicVolume
    {
        get => DataManager.Instance?.musicVolume ?? 1;
        set
        {
            if (DataManager.Instance is { } save)
                save.musicVolume = value;
            Init();
        }
    }

    public float soundVolume
    {
        get => DataManager.Instance?.soundVolume ?? 1;
        set
        {
            if (DataManager.Instance is { } save)
                save.soundVolume = value;
            Init();
        }
    }

    public float musicVolumeScale
    {
        get => musicScale;
        set
        {
            musicScale = value;
            RefreshVolume();
        }
    }

    public float soundVolumeScale
    {
        get => soundScale;
        set
        {
            soundScale = value;
            RefreshVolume();
        }
    }

    public static void PlayMusic(string path, float volumeScale = 1) => PlayMusic(Assets.Load<AudioClip>(path), volumeScale);

    /// <param name="goesOn">From where it was left the last time: screens come and go.</param>
    public static void PlayMusic(AudioClip? clip, float volumeScale = 1, bool goesOn = false)
    {
        if (clip == null || clip == Music.Clip && Music.IsPlaying)
            return;
        instance.musicFade.Kill();
        if (clip == Music.Clip)
            Music.Resume();
        else
            Music.Play(clip, goesOn: goesOn);
        instance.musicVolumeScale = volumeScale;
        if (!instance.isEnableMusic)
            Music.Pause();
    }

    /// <summary>The home screen's, by day or by night where the player is.</summary>
    public static void PlayHomeMusic()
    {
        var sounds = DataAudioList.Instance.listAudioInUi;
        string tune = DeviceInfo.Time.Hour is >= FirstHourOfDay and < FirstHourOfNight ? sounds.bgmHome : sounds.bgmHomeNight;
        PlayMusic(Assets.Load<AudioClip>(tune), goesOn: true);
    }

    /// <summary>From its beginning.</summary>
    public static void RestartMusic()
    {
        if (instance.isEnableMusic)
            Music.Restart();
    }

    public static void StopMusic() => Music.Stop();

    public static void PauseMusic() => Music.Pause();

    public static void ResumeMusic()
    {
        if (instance.isEnableMusic)
            Music.Resume();
    }

    public static void PlaySound(string path, float volumeScale = 1, bool forcePlay = false)
    {
        if (forcePlay || CanPlay)
            Sounds.Play(path, volumeScale);
    }

    public static void PlaySound(AudioClip? sound, float volumeScale = 1, bool forcePlay = false)
    {
        if (sound == null)
            World.Current.Log.Error("Audio Clip sound not found");
        else if (forcePlay || CanPlay)
            Sounds.Play(sound, volumeScale);
    }

    /// <summary>From the current scale, or from a given one, in seconds of real time.</summary>
    public static void FadeMusic(float duration, float toVolume, float? fromVolume = null) =>
        Fade(ref instance.musicFade, fromVolume ?? instance.musicVolumeScale, toVolume, duration, value => instance.musicVolumeScale = value);

    public static void FadeSound(float duration, float toVolumeScale, float? fromVolumeScale = null) =>
        Fade(ref instance.soundFade, fromVolumeScale ?? instance.soundVolumeScale, toVolumeScale, duration, value => instance.soundVolumeScale = value);

    /// <summary>Both are at once where they were fading to.</summary>
    public void EndFades()
    {
        musicFade.Kill(complete: true);
        soundFade.Kill(complete: true);
    }

    /// <summary>Takes over the volumes of the save that was loaded.</summary>
    public void Init()
    {
        if (isEnableMusic)
            Music.Resume();
        else
            Music.Pause();
        RefreshVolume();
    }

    private static bool CanPlay => !instance.isStopPlayingNewSound && instance.isEnableSound;

    private static void Fade(ref Tween running, float from, float to, float duration, Action<float> apply)
    {
        running.Kill();
        running = Tween.Value(from, to, duration, apply).InRealTime();
    }

    public void RefreshVolume()
    {
        Music.Volume = musicScale * musicVolume;
        Sounds.Volume = soundScale * soundVolume;
    }
}
