/*
 * Tests the newcomers' quest over its days: when it begins, which missions are open, what they
 * count, and how badges and prizes are paid. The clock of the world reads the field now, so a test
 * moves time by assigning it and then usually calls GoOn, which begins the quest, carries it on or
 * closes it. Each test starts with a quest that the constructor has just begun at stage 3 with the
 * tutorial finished. Dispose also checks that no test has logged an error.
 */
using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

/// <summary>The quest of the first days, with a clock that is moved.</summary>
public sealed class FirstWeekTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// The time of the game, not of the clock: the clock is set four hours ahead of it, and
    /// startEventTime is compared with this value directly.
    /// </summary>
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public FirstWeekTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        // The reset drops the old save, so stage and tutorial are set after it, and GoOn comes
        // last because it looks at both.
        DataManager.ResetToDefault();
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (3, StepByStepTutorialStageV2.END);
        MetaEvent_NewbieQuest.GoOn();
    }

    private static DataManager Save => DataManager.Instance;

    private static MetaEvent_NewbieQuest Week => Save.metaEvent_NewbieQuest;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ItBeginsOnceAndOnlyForNewcomers()
    {
        Assert.False(Save.missionData.EnableStarterMission);
        // A later GoOn must leave the start alone: five hours on, the quest still counts from now
        // less five hours.
        now = now.AddHours(5);
        MetaEvent_NewbieQuest.GoOn();
        Assert.Equal(now.AddHours(-5), Week.startEventTime);

        DataManager.ResetToDefault();
        // Two ways to get no quest: stage 2 comes too early, and stage 30 does not help while the
        // tutorial is at None.
        Save.storyModeData.currentMap = 2;
        MetaEvent_NewbieQuest.GoOn();
        Assert.Null(Week);
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (30, StepByStepTutorialStageV2.None);
        MetaEvent_NewbieQuest.GoOn();
        Assert.Null(Week);
    }

    /// <summary>It goes on, a few days later at the most.</summary>
    [Fact]
    public void AClockThatWasAheadDoesNotHoldItUp()
    {
        // The quest is begun anew with the clock 60 days ahead, so its start lies in the future
        // once the clock is put back.
        now = now.AddDays(60);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 3;
        MetaEvent_NewbieQuest.GoOn();
        now = now.AddDays(-60);
        // With a start in the future the day is held at 0 instead of going below it, and there are
        // missions to do.
        Assert.Equal((0, true), (Week.GetCurrentDay(), Week.OpenMissions.Any()));
        ApplicationManager.SettleDate();
        MetaEvent_NewbieQuest.GoOn();
        // After SettleDate and GoOn, three days must move the quest on by at least one day and by
        // no more than three.
        now = now.AddDays(3);
        Assert.InRange(Week.GetCurrentDay(), 1, 3);
    }

    [Fact]
    public void DaysAreWholeDaysAndLaterMissionsCountAlready()
    {
        // One second short of a whole day: still day 0, with one second to go until day 1.
        now = now.AddDays(1).AddSeconds(-1);
        Assert.Equal((0, TimeSpan.FromSeconds(1)), (Week.GetCurrentDay(), Week.GetTimeCDDay(1)));
        // Day 1 has not begun, yet its mission counts and is completed. It only stays out of
        // OpenMissions until the day comes, one second later.
        Save.missionData.AddValueToOrderedMission(Counted.HatchEgg, 1);
        var hatch = MissionOf(1, Counted.HatchEgg);
        Assert.True(hatch.IsCompleted());
        Assert.DoesNotContain(hatch, Week.OpenMissions);
        now = now.AddSeconds(1);
        Assert.Contains(hatch, Week.OpenMissions);
        Assert.Equal(NoticeBadgeType.Red, Week.Notice);
    }

    [Fact]
    public void WhatIsBoundToItsDayCountsOnThatDayOnly()
    {
        // The sheet counts days from 1 and QuestDays from 0, so key 2 is index 1.
        Assets.Load<MissionSheet>("missions").questOfItsDay = new() { [2] = [Counted.KillMonstersInAnyMode] };
        Assert.Equal([Counted.KillMonstersInAnyMode], MissionCatalogue.QuestDays()[1].OfType<EventNewbieQuest_MissionInformation>().Where(info => info.isDailyQuest).Select(info => info.type));
        // The quest was begun before the sheet was changed, so its own mission is marked by hand.
        var mission = MissionOf(1, Counted.KillMonstersInAnyMode);
        ((EventNewbieQuest_MissionInformation)mission.GetMissionInfo()).isDailyQuest = true;
        int done = 0;
        // Ten kills on each of three days. Only those of day 1 count, so the value goes 0, 10, 10,
        // and on day 2 the mission has expired.
        for (int day = 0; day < 3; day++, now = now.AddDays(1))
        {
            Save.missionData.AddValueToOrderedMission(Counted.KillMonstersInAnyMode, 10);
            done += day == 1 ? 10 : 0;
            Assert.Equal((done, day > 1), (mission.currentValue, mission.IsExpired()));
        }
        // Nothing leads to what cannot be done any more.
        var row = Assets.Load<Template>("ui/mission-row").Instantiate<DailyMissionListRowController>(world.Root);
        row.SetData(mission);
        Assert.Equal((false, false), (row.ButtonGo.Active, row.ButtonClaim.Active));
        // Even when the row is shown as one of a later day, it must say that the day is over.
        row.SetData(mission, isLater: true);
        Assert.Equal(Terms.Get("Mission/DayOver"), row.Object.FindDeep("Condition", includeInactive: false).Get<Text>().Content);
    }

    [Fact]
    public void BadgesOpenPrizesAndEachIsTakenOnce()
    {
        var prize = Week.TotalMilestone[0];
        Assert.Null(Week.ClaimTotalMinestone(prize).Take());
        var missions = Week.daySaveData.SelectMany(day => day.missionDetail).ToList();
        // Each claimed mission is reckoned at ten badges, so a prize at 50 would need five
        // missions.
        foreach (var mission in missions.Take(prize.GetInfo().tokenRequire / 10))
        {
            mission.currentValue = mission.GetRealTargetValue();
            Assert.NotNull(mission.Reward.Take());
            Assert.Null(mission.Reward.Take());
        }
        // Prizes are reached, not bought: the badges are the same after the claim.
        int badges = MetaEvent_NewbieQuest.Tokens;
        Assert.NotNull(Week.ClaimTotalMinestone(prize).Take());
        // The prize is looked up again after the restart, so what is checked is what was kept and
        // not the object held above.
        Restart.Now();
        Assert.Null(Week.ClaimTotalMinestone(Week.TotalMilestone[0]).Take());
        Assert.Equal(badges, MetaEvent_NewbieQuest.Tokens);
    }

    /// <summary>Badges that nobody claimed still complete a prize.</summary>
    [Fact]
    public void WhatIsLeftAtTheEndComesByMailOnce()
    {
        var missions = Week.daySaveData.SelectMany(day => day.missionDetail).ToList();
        // The missions are completed but not claimed, so their badges have not been paid when the
        // quest ends.
        missions.Take(Week.TotalMilestone[0].GetInfo().tokenRequire / 10).ToList().ForEach(mission => mission.currentValue = mission.GetRealTargetValue());
        // The last second still belongs to the quest. One second later it leaves home and GoOn
        // settles it.
        now = Week.timeToInActive.AddSeconds(-1);
        MetaEvent_NewbieQuest.GoOn();
        Assert.True(Week.IsOnHome);
        now = now.AddSeconds(1);
        // The second visit, after a restart, must find the same number of mails, one for each
        // reward of the first prize.
        for (int visit = 0; visit < 2; visit++)
        {
            MetaEvent_NewbieQuest.GoOn();
            Restart.Now();
            Assert.Equal(GameInformation.instance.EventNewbieQuestConfig.milestoneData[0].rewards.Count, Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.EventNewbie));
            Assert.Equal((false, null), (Week.IsOnHome, Week.daySaveData));
        }
    }

    /// <summary>What the game knows is not counted: it is looked up.</summary>
    [Fact]
    public void ShipsDronesAndStagesAreLookedUp()
    {
        Save.mountData.currentMountDetail.level = 31;
        Save.storyModeData.currentMap = 17;
        // The two fields were set directly and no mission was told, so ValidateQuest has to fetch
        // the values.
        Week.ValidateQuest();
        Assert.True(MissionOf(6, Counted.Pombrel30Level).IsCompleted());
        Assert.Equal((true, 17), (MissionOf(1, Counted.PassStageCount).IsCompleted(), MissionOf(2, Counted.PassStageCount).currentValue));
    }

    /// <summary>
    /// Days count from 0 here. Find returns null for a day without such a mission.
    /// </summary>
    private static NewbieQuest_MissionDetail MissionOf(int day, Counted type) => Week.daySaveData[day].missionDetail.Find(mission => mission.IsOfType(type));
}
