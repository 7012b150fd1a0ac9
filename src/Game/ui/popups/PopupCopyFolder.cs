using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the copies of the game lie.</summary>
public sealed class PopupCopyFolder : IPopupController
{
    private TextField fieldFolder;

    public override void StartShow()
    {
        fieldFolder.SetSilently(CloudFolder.Chosen);
        TakeBackKey("PopupCopyFolder_Close", Close);
        Show();
    }

    public void Use()
    {
        if (Path.IsPathFullyQualified(fieldFolder.Content.Trim()) && CloudFolder.Choose(fieldFolder.Content.Trim()))
            Close();
        else
            PopupManager.Instance.CreateToast(Terms.Get("Setting/FolderRefused"));
    }
}
