using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The running game as a whole.</summary>
public partial class ApplicationManager
{
    public static ApplicationManager instance => World.Current.Get<ApplicationManager>();

    /// <summary>Marks that something changed and wants to be saved; see <see cref="DataManager.unsavedChanges"/>.</summary>
    public static bool enableSave
    {
        set
        {
            if (value)
                DataManager.unsavedChanges = true;
        }
    }

    public static int VersionCodeAsInt => int.Parse(VersionInfoData.fullVersionCode, CultureInfo.InvariantCulture);

    public static bool IsInGameplayScene() => Scenes.Current is Constant.SCENENAME_GamePlay or Constant.SCENENAME_GamePlay_Tutorial;

    public static void BackToSceneLogin() => SceneLoader.Instance.LoadLevel(Constant.SCENENAME_Login);

    /// <summary>The way out of the program.</summary>
    public static void ShowQuit() => PopupManager.Instance.CreatePopupDialog(
        Constant.kNotice, Constant.kQuitGameWarning, "", "", onSubmit: () => World.Current.Get<Display>().QuitWanted = true, okayBtnType: "red")?.SetEnableBackKey(true);

    /// <summary>Told by the loader when a scene lies open.</summary>
    public static void OnLoadedSceneCompleted(string name) => World.Current.Log.Info($"OnLoadedSceneCompleted: {name}");
}
