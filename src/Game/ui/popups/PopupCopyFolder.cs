using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the copies of the game lie: the player walks there from folder to folder, or writes the place down.</summary>
public sealed class PopupCopyFolder : IPopupController
{
    private static readonly EnumerationOptions visible = new() { IgnoreInaccessible = true, AttributesToSkip = FileAttributes.Hidden | FileAttributes.System };

    private TextField fieldFolder;
    private RecycledList listFolders;

    /// <summary>The way up comes first.</summary>
    private List<(string Name, string Path)> folders = [];

    /// <summary>Windows copies paths in quotes.</summary>
    private string Written => fieldFolder.Content.Trim(' ', '"');

    public override void StartShow()
    {
        fieldFolder.SetSilently(CloudFolder.Chosen);
        TakeBackKey("PopupCopyFolder_Close", Close);
        Show();
        ShowFolders();
    }

    public void Use()
    {
        if (Path.IsPathFullyQualified(Written) && CloudFolder.Choose(Written))
            Close();
        else
            PopupManager.Instance.CreateToast(Terms.Get("Setting/FolderRefused"));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        fieldFolder.Changed = _ => ShowFolders();
    }

    private static IEnumerable<(string Name, string Path)> Below(string folder)
    {
        try
        {
            return [.. Directory.EnumerateDirectories(folder, "*", visible).Order(StringComparer.CurrentCultureIgnoreCase).Select(path => (Path.GetFileName(path), path))];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    private void Go(string folder)
    {
        fieldFolder.SetSilently(folder);
        ShowFolders();
    }

    /// <summary>Of the place in the field; while it is being written, of the last folder that is there.</summary>
    private void ShowFolders()
    {
        string folder = Written;
        if (!Path.IsPathFullyQualified(folder))
            folder = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        while (!Directory.Exists(folder) && Path.GetDirectoryName(folder) is { } above)
            folder = above;
        folders.Clear();
        if (Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(folder)) is { } up)
            folders.Add((Terms.Get("Setting/FolderAbove"), up));
        else if (OperatingSystem.IsWindows())
            folders.AddRange(Directory.GetLogicalDrives().Where(drive => drive != folder).Select(drive => (drive, drive)));
        folders.AddRange(Below(folder));
        listFolders.Show(folders.Count, (row, index) =>
        {
            var (name, path) = folders[index];
            var button = row.Get<Button>();
            button!.Caption = name;
            button.Click = () => Go(path);
        });
    }
}
