using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Everything the game remembers about the player: settings and marks here, and one section for each feature. It is
/// saved field by field under the fields' names. Other accounts and imports replace <see cref="Instance"/>, so read it
/// anew instead of keeping it.
/// </summary>
public partial class DataManager
{
    /// <summary>The format that this program writes.</summary>
    public const int LATEST_VERSION_CODE = 7;

    private sealed class Session : IDisposable
    {
        public DataManager Root;
        public bool ContinuousSave = true;
        public SaveFile File;
        public double LastSave = double.NegativeInfinity;

        /// <summary>In a row.</summary>
        public int FailedSaves;

        public bool IsToldOfFailure;
        public bool UnsavedChanges;
        public int Changes;

        /// <summary>Somebody asked for the next save, and whether it can wait.</summary>
        public bool IsSaveWanted, IsSaveUrgent;

        public readonly HashSet<object> Suspensions = [];
        public bool IsValidatedAfterLoading;
        public bool OldUserUpdateNewVersion;

        /// <summary>A world ends when its save is on disk.</summary>
        public void Dispose() => File?.Wait();
    }

    private static Session Now => World.Current.Get<Session>();

    /// <summary>Null until a save was loaded or a new player set up.</summary>
    public static DataManager Instance { get => Now.Root; set => Now.Root = value; }

    public static bool isInited => Instance != null;

    /// <summary>Save soon after each change; otherwise in a pause, when the window loses focus, and at the end.</summary>
    public static bool ContinuousSave { get => Now.ContinuousSave; set => Now.ContinuousSave = value; }

    /// <summary>The save came from an older version of the game.</summary>
    public static bool OldUserUpdateNewVersion { get => Now.OldUserUpdateNewVersion; set => Now.OldUserUpdateNewVersion = value; }

    private static bool _isValidatedAfterLoading { get => Now.IsValidatedAfterLoading; set => Now.IsValidatedAfterLoading = value; }
}
