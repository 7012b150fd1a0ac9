using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The power of ships, drones and the squad. Whoever changes the squad calls <see cref="Record"/> before and
/// <see cref="CheckUpdate(bool, bool)"/> after: the player sees the difference.
/// </summary>
public static partial class CalculateDps
{
    private sealed class State
    {
        public float CurrentTeamDps;
        public bool IgnoreRecord;
        public bool IgnoreCheckUpdate;
        public bool IsBlockByNavyRank;
    }

    private static State Now => World.Current.Get<State>();

    /// <summary>As it was last recorded or announced.</summary>
    public static float currentTeamDps { get => Now.CurrentTeamDps; set => Now.CurrentTeamDps = value; }

    /// <summary>While the save is rebuilt nothing is recorded or announced.</summary>
    public static bool ignoreRecord { get => Now.IgnoreRecord; set => Now.IgnoreRecord = value; }

    public static bool ignoreCheckUpdate { get => Now.IgnoreCheckUpdate; set => Now.IgnoreCheckUpdate = value; }

    public static bool isBlockByNavyRank { get => Now.IsBlockByNavyRank; set => Now.IsBlockByNavyRank = value; }

    public static void Record()
    {
    }

    public static void CheckUpdate(bool forceUseOverlayCanvas, bool showToast)
    {
    }
}
