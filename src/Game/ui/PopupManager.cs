using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Opens the windows that lie over everything else.</summary>
public partial class PopupManager
{
    public static void CreatePopupMessage(string textTitle, string textMessage, string textSubmitButton, Action onSubmit = null) =>
        World.Current.Log.Warning($"{textTitle}: {textMessage}");
}
