using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// What helps against bosses, against real ones: flights to whoever ambushes the squad amid the waves, to guardians at the end of a stage and to
/// the bosses of chapters.
/// </summary>
internal static class BossEntries
{
    /// <summary>Of the time for which a boss fights.</summary>
    private const float Least = 0.95f;

    /// <summary>Seconds besides, in which he comes and goes.</summary>
    private const float MostAround = 15;

    /// <summary>Seconds after which nobody has come.</summary>
    private const float Longest = 400;

    public static IEnumerable<ArsenalEntry> All()
    {
        var skill = SkillCatalogue.Passive(IPassiveSkillInfo.Type.BossFighter);
        int inChapter = StorySheet.Instance.mapsInChapter;
        for (int map = 0; map < StorySheet.Instance.MapCount; map++)
        {
            bool ambushes = GameInformation.instance.mapStoryModeInfo.listStageInfo[map / inChapter].GetMapInfo(map % inChapter)!.mapDetail.IsUseOnlyMiniBoss();
            if (!ambushes && map % inChapter != inChapter - 1 && map % inChapter != 0)
                continue;
            int place = map;
            yield return new($"map {map + 1}, {(ambushes ? "ambush" : map % inChapter == 0 ? "guardian" : "boss")}", skill.description, () => Meet(place));
        }
    }

    private static ArsenalResult Meet(int map)
    {
        using var world = new World(1);
        BattleSetup.Story(map);
        PlayersSquads.Instance.At(map, 1).Board();
        var learnt = DataManager.Instance.mountData.currentMountDetail.passiveSkills[0];
        learnt.OverrideSkillInfo(SkillCatalogue.Passive(IPassiveSkillInfo.Type.BossFighter));
        (learnt.unLocked, learnt.level) = (true, 1);
        world.Get<AutoPilot>().Pilot = AutoPilot.Skill.Average;
        Scenes.LoadNow("GamePlay");
        var battle = GamePlayManager.Current;
        var input = world.Get<Input>();
        float fought = 0, helped = 0, around = 0;
        for (float left = Longest; left > 0 && !battle.IsEnding; left -= Clock.FrameLength)
        {
            world.Frame();
            input.EndFrame();
            if (battle.Mount is not { hp: > 0 } ship)
                continue;
            // Whoever falls on the way meets nobody.
            ship.hp = MathF.Max(ship.hp, 2);
            bool isHelped = ship.parameterBonus._tmpTotalPercentDamageBonusWhenFightBoss > 0;
            if (battle.enemyContainer.listEnemies.Exists(static enemy => enemy is { isBoss: true, state: IEnemyController.State.attack }))
                (fought, helped) = (fought + Clock.FrameLength, helped + (isHelped ? Clock.FrameLength : 0));
            else if (isHelped)
                around += Clock.FrameLength;
        }
        var result = ArsenalResult.Of(helped, fought, "seconds", Least, 1);
        return world.Log.Errors.Count > 0 ? result with { Fault = world.Log.Errors[0] } : around > MostAround ? result with { Fault = "goes on without a boss" } : result;
    }
}
