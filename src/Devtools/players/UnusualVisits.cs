/*
 * Holds a table of named player states, each an action that writes straight into the saved data.
 * Prepare resets that data, runs the action of the given name and counts one more gift as shown;
 * what it made is seen once the home scene is loaded. Every action starts with Come, directly or
 * through BeginWeek, which sets the maps won, the lesson and the gold. What an action changes
 * beyond that has to follow this call, or Come could overwrite it.
 */
using Lesson = Cindertide.Game.StepByStepTutorialStageV2;

namespace Cindertide.Devtools;

/// <summary>
/// Players who come home when a lesson or a piece of news is due: in time, too late, with nothing left of what it is about, or with
/// everything at once.
/// </summary>
public static class UnusualVisits
{
    /// <summary>
    /// Nothing in here runs until Prepare calls it. In this form of initializer a repeated name
    /// silently replaces the earlier entry instead of throwing.
    /// </summary>
    private static readonly Dictionary<string, Action> all = new()
    {
        ["first battle"] = () => Come(0, Lesson.GoToBattle1),
        ["first battle, no fuel"] = () =>
        {
            Come(0, Lesson.GoToBattle1);
            // Spends whatever amount is held at this moment, so it needs no knowledge of what the
            // reset gave.
            Save.playerData.ConsumeStamina(Save.playerData.staminaInfo.stamina);
        },
        ["first level"] = () => Come(1, Lesson.FeedPombrel2),
        ["first level, poor"] = () => Come(1, Lesson.FeedPombrel2, gold: 0),
        ["first level, one left"] = () =>
        {
            Come(1, Lesson.FeedPombrel2);
            // One below the highest level, so a single step up is left.
            Save.mountData.currentMountDetail.level = Save.mountData.currentMountDetail.levelMax - 1;
        },
        ["first drone"] = () =>
        {
            Come(2, Lesson.EquipPet3);
            Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
        },
        ["first drone, none there"] = () => Come(2, Lesson.EquipPet3),
        ["first drone, both sides taken"] = () =>
        {
            Come(2, Lesson.EquipPet3);
            Save.petData.currentPetOnLeftDetail = Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
            Save.petData.currentPetOnRightDetail = Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 1, 1);
        },
        ["first week"] = () => Come(3, Lesson.StarterMission),
        ["first week, known"] = () =>
        {
            Come(3, Lesson.StarterMission);
            KnowWays(untilMap: 3);
        },
        ["first week, all claimed"] = () =>
        {
            BeginWeek(3, Lesson.StarterMission);
            foreach (var mission in Save.metaEvent_NewbieQuest!.OpenMissions)
                (mission.currentValue, mission.isClaimedReward) = (mission.GetRealTargetValue(), true);
        },
        ["first week, over"] = () =>
        {
            BeginWeek(3, Lesson.StarterMission);
            // The end is read from the quest, so BeginWeek has to come first; the clock then
            // stands four seconds past it.
            MovedClock.GoTo(Save.metaEvent_NewbieQuest!.timeToInActive.AddSeconds(4));
        },
        ["first week, long ago"] = () =>
        {
            BeginWeek(3, Lesson.StarterMission);
            MovedClock.GoTo(Save.metaEvent_NewbieQuest!.timeToInActive.AddDays(30));
        },
        ["first prize"] = () =>
        {
            BeginWeek(4, Lesson.END);
            var mission = Save.metaEvent_NewbieQuest!.OpenMissions.First();
            mission.currentValue = mission.GetRealTargetValue();
        },
        ["season"] = () => Come(11, Lesson.END),
        ["season, known"] = () =>
        {
            Come(11, Lesson.END);
            KnowWays(untilMap: 11);
        },
        ["season, without a lesson before"] = () => Come(11, Lesson.StarterMission),
        ["a chapter"] = () =>
        {
            Come(5, Lesson.END);
            // Come has made this equal to currentStage; the visit needs the two to differ.
            Save.storyModeData.lastCurrentStage = 0;
        },
        ["a weak ship"] = () => Come(6, Lesson.None, gold: 0),
        ["many ways"] = () => Come(30, Lesson.None),
        ["everything at once"] = () =>
        {
            Come(40, Lesson.None);
            // Forty maps are won, but only ways open at map 13 are remembered, so those that open
            // later are still new.
            KnowWays(untilMap: 13);
            Save.storyModeData.lastCurrentStage--;
            Save.tmpLevelUpRewards = [new StackableItemData(ItemInfo.ItemID.diamond, 5)];
            Save.bestScoreInWeek2 = 50_000;
        },
        ["everything at the first look"] = () => Come(100, Lesson.GoToBattle1),
    };

    public static IReadOnlyCollection<string> Names => all.Keys;

    private static DataManager Save => DataManager.Instance;

    /// <summary>Makes a new player of that kind. Then load the home scene.</summary>
    public static void Prepare(string name)
    {
        // An unknown name throws only at the lookup below, when the reset is already done.
        DataManager.ResetToDefault();
        all[name]();
        Save.dayCounts[DayCounts.GiftShown]++;
    }

    /// <summary>
    /// With 3 maps the player has level 4, maps 0, 1 and 2 have three stars each, and map 3 is the
    /// current one.
    /// </summary>
    private static void Come(int maps, Lesson lesson, int gold = 1000)
    {
        var story = Save.storyModeData;
        (Save.playerData.name, Save.playerData.Gold, Save.playerData.Level, Save.firstSteps, Save.stepByStepTutorialStageV2) = ("Maro", gold, 1 + maps, FirstSteps.Done, lesson);
        story.currentMap = maps;
        for (int map = 0; map < maps; map++)
            (story.listStarData[map], story.stars[map]) = (new(3), 3);
        story.lastCurrentStage = story.currentStage;
    }

    /// <summary>
    /// GoOn comes after Come so that it meets the finished player; callers then rely on
    /// metaEvent_NewbieQuest being there.
    /// </summary>
    private static void BeginWeek(int maps, Lesson lesson)
    {
        Come(maps, lesson);
        MetaEvent_NewbieQuest.GoOn();
    }

    /// <summary>Home was seen with so many maps won.</summary>
    private static void KnowWays(int untilMap)
    {
        // The right side of the swap is read first, so now keeps the real map while currentMap is
        // lent the other.
        var story = Save.storyModeData;
        (int now, story.currentMap) = (story.currentMap, untilMap);
        // The filter is lazy: IsOpen is asked row by row while the loop runs, so the real map may
        // return only after it.
        foreach (var row in Enum.GetValues<ScreenID>().Select(ScreenTable.Of).Where(row => row is { IsOpen: true }))
            Save.playerData.RememberWay(row!.Template, hasLooked: true);
        story.currentMap = now;
    }
}
