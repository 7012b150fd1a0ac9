using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen with music of its own. When it goes and no other has begun to play, the home screen's comes back.</summary>
public sealed class ScreenMusic : Component
{
    private AudioClip music;

    protected override void OnEnabled() => StartRoutine(Begin());

    protected override void OnDisabled()
    {
        if (Music.Clip == music && !SceneLoader.Instance.isLoading)
            AudioManager.PlayHomeMusic();
    }

    /// <summary>A screen that is made ready unseen is gone by then: the music of all of them would be made at the same time, which takes 170 MB.</summary>
    private IEnumerator Begin()
    {
        yield return null;
        AudioManager.PlayMusic(music, goesOn: true);
    }
}
