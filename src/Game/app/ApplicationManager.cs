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

    public static void BackToSceneLogin() => SceneLoader.Instance.LoadLevel(Constant.SCENENAME_Login);

    public static void LogEvent(string eventName, params ReadOnlySpan<(string Key, object Value)> parameters) =>
        TallyHiveController.Instance.LogEvent(eventName, parameters);

    public static void LogSpendDiamond(string source, int price) => LogEvent("spend_diamond", ("source", source), ("price", price));
}
