using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes the player to another scene when a button asks for it.</summary>
public sealed class GoToScene : Component
{
    private string scene = "";
    private AudioClip music;

    /// <summary>Where a player begins: at home, or with the first battle as long as there is no name and nothing was won.</summary>
    public static string SceneAfterLogin =>
        DataManager.Instance is not { } save || !save.playerData.hasCreatedAccount && save.storyModeData.currentMap == 0 ? Constant.SCENENAME_GamePlay_Tutorial : Constant.SCENENAME_MainMenu;

    public void Go() => SceneLoader.Instance.LoadLevel(scene == "" ? SceneAfterLogin : scene);

    protected override void OnStarted()
    {
        if (music != null)
            AudioManager.PlayMusic(music);
    }
}
