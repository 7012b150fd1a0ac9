using System.Globalization;
using Value = (string Key, object Value);

namespace Cindertide.Game;

// The same battles in a few plain numbers, for tables that know no squads and stages.
public sealed partial class BattleEvents
{
    /// <summary>What came of the first fall.</summary>
    private string revived = "no";

    private static int ShipLevel => Save.mountData.currentMountDetail?.level ?? 0;

    private static int Chapter => Story.GetStageIndexByMapIndex(Map) + 1;

    /// <summary>The gallery shows the return without a battle.</summary>
    private int Wave => battle.waveManager?.indexWave ?? 0;

    private int Drones => Tally.listPetJoinBattle.Count;

    private int PowerUps => Tally.dualShotCollectedCount + Tally.doubleScoreCollectedCount + Tally.specialSkillCollectedCount + Tally.teamPowerUpCollectedCount;

    /// <summary>The fallen ship flies on.</summary>
    public void Returned()
    {
        revived = "yes";
        Send("game_revive_successful", ("wave_id", Text(Wave)), ("drone_count", Drones), ("powerup_count", PowerUps));
    }

    /// <summary>The player wanted to and could not pay, or let the time run out.</summary>
    public void NotReturned(bool hasTried)
    {
        if (revived == "no")
            revived = hasTried ? "failed" : "expired";
    }

    private void StartedPlainly()
    {
        if (IsStory)
            Send("story_chapter_started", ("ship_level", ShipLevel), ("chapter_id", Text(Chapter)));
        else
            Send("game_start_endless", ("ship_level", ShipLevel));
    }

    private void JudgedPlainly()
    {
        if (!IsStory)
        {
            Value[] course = [("drone_count", Drones), ("powerup_count", PowerUps)];
            if (battle.didQuitByUser)
                Send("game_quit", [("wave_id", Text(Wave)), .. course]);
            else
                Send("game_over", [("wave_id", Text(Wave)), ("revived", revived), ("new_best", Tally.hasBestScore ? 1 : 0), .. course]);
            return;
        }
        Value chapter = ("chapter_id", Text(Chapter)), drones = ("drone_count", Text(Drones)), powerUps = ("powerup_count", Text(PowerUps)), end = ("revived", revived);
        if (battle.isWin)
            Send("story_chapter_completed", chapter, end, drones, powerUps, ("ship_level", ShipLevel));
        else
        {
            Send(
                battle.didQuitByUser ? "story_chapter_quit" : "story_chapter_failed",
                ("wave_id", Text(Wave)), ("stage_id", Text(Map)), chapter, drones, powerUps, end, ("ship_level", Text(ShipLevel)));
        }
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
