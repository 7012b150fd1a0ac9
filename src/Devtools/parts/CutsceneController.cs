/*
 * Plays the sounds of a cutscene and leads on to the main menu. The sound methods are called from
 * outside, each at its moment. OnFinished lets the music fade before the scene changes, while Skip
 * changes it at once. Both lead to the same scene, and closing tells whether the slow way has
 * begun.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>How it all began, without a word. The animation calls for its sounds and for the end; the player can skip it.</summary>
public sealed class CutsceneController : Component
{
    private const float ClosingTime = 2;

    private AudioClip clipFly, clipFire, clipBreak, clipFlash, clipOpen, clipRoar, clipAppearPombrel, clipAppearRaiders, clipSummon;
    private Routine closing;

    public void OnFly() => Play(clipFly, 0.2f);

    public void OnFire() => Play(clipFire, 0.2f);

    public void OnBreak() => Play(clipBreak, 1);

    public void OnFlash() => Play(clipFlash, 1);

    public void OnOpen() => Play(clipOpen, 0.3f);

    public void OnRoar() => Play(clipRoar, 0.3f);

    public void OnAppearPombrel() => Play(clipAppearPombrel, 0.3f);

    public void OnAppearRaiders() => Play(clipAppearRaiders, 1);

    public void OnSummon() => Play(clipSummon, 0.2f);

    /// <summary>
    /// A second call finds closing set and starts no second routine.
    /// </summary>
    public void OnFinished() => closing ??= StartRoutine(LoadNewScene());

    public void Skip()
    {
        // Otherwise the waiting routine could load the main menu a second time.
        closing?.Stop();
        ApplicationManager.LogEvent("cutscene_skip");
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
    }

    protected override void OnStarted()
    {
        AudioManager.StopMusic();
        ApplicationManager.LogEvent("cutscene_start");
    }

    private static void Play(AudioClip clip, float volume)
    {
        // A clip that is not set stays silent.
        if (clip != null)
            AudioManager.PlaySound(clip, volume);
    }

    /// <summary>The last sounds die away first.</summary>
    private static IEnumerator LoadNewScene()
    {
        AudioManager.FadeMusic(ClosingTime, 0);
        yield return Wait.Seconds(ClosingTime);
        yield return null;
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
    }
}
