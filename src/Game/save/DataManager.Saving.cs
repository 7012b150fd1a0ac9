namespace Cindertide.Game;

public partial class DataManager
{
    /// <summary>Something changed since the last save was begun.</summary>
    public static bool unsavedChanges { get => Now.UnsavedChanges; set => Now.UnsavedChanges = value; }

    /// <summary>Asks for a save. Without force, one that comes too soon after another only marks the change.</summary>
    public static void Save(bool saveInBackground, bool forceSave)
    {
    }
}
