using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes the player to another scene when a button asks for it.</summary>
public sealed class GoToScene : Component
{
    private string scene = "";
    private AudioClip music;

    /// <summary>Where a player begins: at home, or with the first battle as long as there is no name.</summary>
    public static string SceneAfterLogin =>
        DataManager.Instance?.playerData.hasCreatedAccount != true ? Constant.SCENENAME_GamePlay_Tutorial : Constant.SCENENAME_MainMenu;

    public void Go() => SceneLoader.Instance.LoadLevel(scene == "" ? SceneAfterLogin : scene);

    protected override void OnStarted()
    {
        if (music != null)
            AudioManager.PlayMusic(music);
    }
}
