using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes the player to another scene when a button asks for it.</summary>
public sealed class GoToScene : Component
{
    private string scene = "";
    private AudioClip music;

    public void Go() => SceneLoader.Instance.LoadLevel(scene);

    protected override void OnStarted()
    {
        if (music != null)
            AudioManager.PlayMusic(music);
    }
}
