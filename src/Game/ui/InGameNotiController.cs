using Cindertide.Engine;

namespace Cindertide.Game;

public enum IN_GAME_NOTI
{
    NONE,
    PIGGY,
    BATTLE_PASS,
    PIGGY_STAGE,
    SPECIAL_EVENT_MISSION,
    NEWBIE_QUEST_EVENT_MISSION,
}

/// <summary>The small notices that slide in while the player does something else. No scene has them yet.</summary>
public partial class InGameNotiController
{
    /// <summary>Null while nothing can be shown.</summary>
    public static InGameNotiController Instance => World.Current.Find<InGameNotiController>();

    public void SpawnView(IN_GAME_NOTI kind, Action callback, params object[] args)
    {
    }
}
