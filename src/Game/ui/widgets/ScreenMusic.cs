using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen with music of its own. When it goes and no other has begun to play, the home screen's comes back.</summary>
public sealed class ScreenMusic : Component
{
    private AudioClip music;

    protected override void OnEnabled() => AudioManager.PlayMusic(music, goesOn: true);

    protected override void OnDisabled()
    {
        if (Music.Clip == music && !SceneLoader.Instance.isLoading)
            AudioManager.PlayHomeMusic();
    }
}
