using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

public sealed class MissionTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);
    private readonly DataManager save;

    public MissionTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        save = DataManager.Instance;
        save.storyModeData.currentMap = 11;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void WhatPlayersDoCountsForAllWhoAskForIt()
    {
        save.missionData.Init();
        var starter = save.missionData.LoadStarterMissions().Find(mission => mission.IsOfType(Counted.LevelUpPombrel));
        save.missionData.AddValueToOrderedMission(Counted.LevelUpPombrel, 3);
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 4);
        Assert.Equal(3, starter.currentValue);
        Assert.Equal(4, Daily(Counted.KillBoss).currentValue);
        save.missionData.AddValueToOrderedMission(Counted.LevelUpPombrel, 30);
        Assert.Equal((5, 5), starter.GetRequirement());
        GameSetting.IsDemoShip = true;
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 1);
        Assert.Equal(4, Daily(Counted.KillBoss).currentValue);
    }

    /// <summary>5 bosses, three times a day, 10 season points each.</summary>
    [Fact]
    public void ADailyMissionBeginsAnewPaysItselfAndEndsAfterItsLoops()
    {
        save.missionData.Init();
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 12);
        Assert.Equal((2, 2, false), (Daily(Counted.KillBoss).currentValue, Daily(Counted.KillBoss).CountClaimed, Daily(Counted.KillBoss).isClaimedReward));
        Assert.Equal(20, save.playerData.seasonPassData.currentPoint);
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 100);
        Assert.True(Daily(Counted.KillBoss).isClaimedReward);
        Assert.Equal(30, save.playerData.seasonPassData.currentPoint);
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 100);
        Assert.Equal(30, save.playerData.seasonPassData.currentPoint);
        save.missionData.ResetDailyMission(null);
        Assert.Equal((0, 0, false), (Daily(Counted.KillBoss).currentValue, Daily(Counted.KillBoss).CountClaimed, Daily(Counted.KillBoss).isClaimedReward));
    }

    [Fact]
    public void ProgressIsInTheSave()
    {
        save.missionData.Init();
        save.missionData.AddValueToOrderedMission(Counted.KillBoss, 7);
        save.achievementData.AddValueToAchievement(AchievementValueType.LoginContinuous, 2);
        int days = Achievement(AchievementValueType.LoginContinuous).currentValue;
        Restart.Now();
        DataManager.Instance.missionData.Init();
        Assert.Equal(2, Daily(Counted.KillBoss).currentValue);
        Assert.Equal(1, Daily(Counted.KillBoss).CountClaimed);
        Assert.Equal(days, Achievement(AchievementValueType.LoginContinuous).currentValue);
    }

    [Fact]
    public void ShipsCountByTheirLevelAndAStreakCanBreak()
    {
        var achievements = save.achievementData;
        achievements.Init();
        save.mountData.currentMountDetail.level = 70;
        achievements.ValidateDataForMount();
        Assert.Equal((1, 1, 0), (Value(AchievementValueType.Pombrel25Level), Value(AchievementValueType.Pombrel60Level), Value(AchievementValueType.Pombrel100Level)));
        save.mountData.currentMountDetail.level = 30;
        achievements.ValidateDataForMount();
        Assert.Equal((1, 0), (Value(AchievementValueType.Pombrel25Level), Value(AchievementValueType.Pombrel60Level)));
        // A ship can arrive with levels.
        ClaimRewardHelper.Instance.StartClaimReward([new() { rewardMount = IMountInfo.MountType.Pombrel_06, extendData2 = "62" }], false, null, null!);
        Assert.Equal((2, 1), (Value(AchievementValueType.Pombrel25Level), Value(AchievementValueType.Pombrel60Level)));

        achievements.SetValueToAchievement(AchievementValueType.LoginContinuous, 2);
        achievements.SetValueToAchievement(AchievementValueType.LoginContinuous, 1);
        Assert.Equal(2, Value(AchievementValueType.LoginContinuous));
        achievements.SetValueToAchievement(AchievementValueType.LoginContinuous, 0, forceUpdate: true);
        Assert.Equal(0, Value(AchievementValueType.LoginContinuous));
    }

    [Fact]
    public void WhatIsDoneAndNotClaimedIsKnown()
    {
        var missions = save.missionData;
        missions.Init();
        Assert.Equal((("", 0, 0), 0), (missions.GetSeasonPassCompletedMission(), SeasonPassPanel.GetTotalUnclaimedBPPoints()));
        var daily = Daily(Counted.KillBoss);
        (daily.currentValue, daily.pendingFinishedButNotClaim) = (5, 2);
        Assert.Equal((daily.GetLocalizedDesc(), 5, 5), missions.GetSeasonPassCompletedMission());
        Assert.Equal(20, SeasonPassPanel.GetTotalUnclaimedBPPoints());
        var info = new MissionInfomation { rewards = [Pays(ItemInfo.ItemID.SeasonPoint, 10), Pays(ItemInfo.ItemID.gold, 100), Pays(ItemInfo.ItemID.SeasonPoint, 5)] };
        Assert.Equal((15, 115), (info.GetTotalWorth(ItemInfo.ItemID.SeasonPoint), info.GetTotalWorth(ItemInfo.ItemID.none)));

        static MissionRewardInfo Pays(ItemInfo.ItemID item, int count) => new() { rewardItem = item, numberOfRewardItem = count };
    }

    /// <summary>Their numbers say which kind they are.</summary>
    [Theory]
    [InlineData(1999, "starter")]
    [InlineData(2000, "daily")]
    [InlineData(2999, "daily")]
    [InlineData(3000, "weekly")]
    [InlineData(4999, "weekly")]
    [InlineData(5000, "event")]
    public void EachMissionIsOfOneKind(int id, string kind)
    {
        var mission = new WSOrderedMissionDetail(id);
        (string Kind, bool Is)[] kinds = [("starter", mission.IsStarterMission()), ("daily", mission.IsDailyMission()), ("weekly", mission.IsWeeklyMission()), ("event", mission.IsEventMission())];
        Assert.Equal([kind], kinds.Where(one => one.Is).Select(one => one.Kind));
    }

    /// <summary>The popup of a mission turned into another one after a way to the shop.</summary>
    [Fact]
    public void MissionsOfTheSameNumberAreNotMixedUp()
    {
        var missions = save.missionData;
        missions.Init();
        var daily = missions.dailyMissions[0];
        var ofMainLine = new WSOrderedMissionDetail(daily.missionId);
        Assert.Same(ofMainLine, missions.AsItIsNow(ofMainLine));
        Assert.Same(daily, missions.AsItIsNow(new WSDailyMissionDetail { missionId = daily.missionId }));
    }

    [Fact]
    public void TheMainLineGoesOnOneByOne()
    {
        var (missions, catalogue) = (save.missionData, DOListMission.Instance.ListStarterMissionData);
        missions.currentMissions = [new(catalogue[1].id) { isClaimedReward = true }];
        missions.GoToNextStarterMission();
        Assert.Equal(catalogue[2].id, missions.currentMissions[^1].missionId);
        missions.currentMissions = [new(catalogue[^1].id) { isClaimedReward = true }];
        missions.GoToNextStarterMission();
        Assert.Equal((1, save.lastLogedInDate), (missions.currentMissions.Count, missions.finishedMainMissionDate));
    }

    /// <summary>Those of the day and the week come with the season.</summary>
    [Fact]
    public void MissionsAreFoundByTheirNumbersOnceTheyAreOpen()
    {
        var (missions, catalogue) = (save.missionData, DOListMission.Instance);
        int[] ids = [catalogue.ListStarterMissionData[0].id, catalogue.ListDailyBattlePassMissionData[0].id, 1999];
        save.storyModeData.currentMap = 0;
        Assert.Equal([ids[0], null, null], ids.Select(id => missions.GetMissionInfo(id)?.id));
        save.storyModeData.currentMap = 100;
        Assert.Equal([ids[0], ids[1], null], ids.Select(id => missions.GetMissionInfo(id)?.id));
    }

    [Fact]
    public void TheNextStarterMissionJoinsThoseThatAreSeen()
    {
        var missions = save.missionData;
        missions.Init();
        var seen = missions.currentStarterMissions.ToList();
        var next = missions.AllStarterMissions.First(mission => !mission.isClaimedReward && !seen.Contains(mission));
        seen[0].currentValue = seen[0].GetRealTargetValue();
        Assert.NotNull(seen[0].Reward.Take());
        Assert.Equal([.. seen, next], missions.currentStarterMissions);
        missions.AllStarterMissions.ForEach(mission => mission.isClaimedReward = true);
        Assert.Null(missions.getNewStarterMissionAndAddToCurrentList());
    }

    /// <summary>They take no place from others, and the rest can be finished without them.</summary>
    [Fact]
    public void MissionsOfAnotherVersionAreInNobodysWay()
    {
        var missions = save.missionData;
        var usual = missions.LoadStarterMissions();
        missions.AllStarterMissions = [new(1900), new(1901), .. missions.AllStarterMissions, new(1902)];
        Assert.Equal(usual, missions.LoadStarterMissions());
        missions.AllStarterMissions.ForEach(mission => mission.isClaimedReward = mission.GetMissionInfo() != null);
        Assert.Equal((null, true), (missions.getNewStarterMissionAndAddToCurrentList(), missions.finishedAllStarterMissions));
    }

    /// <summary>What was done before still pays.</summary>
    [Fact]
    public void NobodyIsAskedToRaiseShipsThatAreAtTheTop()
    {
        var missions = save.missionData;
        missions.Init();
        var raise = missions.AllStarterMissions.Find(static mission => mission.IsOfType(Counted.LevelUpPombrel))!;
        Assert.Contains(raise, missions.LoadStarterMissions());
        foreach (var ship in save.mountData.listMountDetail)
            (ship.hasSummoned, ship.levelEvolution, ship.level) = (true, MountData.levelEvolutionMax, MountData.levelMax(MountData.levelEvolutionMax));
        Assert.DoesNotContain(raise, missions.LoadStarterMissions());
        raise.currentValue = raise.GetRealTargetValue();
        Assert.Contains(raise, missions.LoadStarterMissions());
    }

    /// <summary>Three days are three days, for newcomers as after a break.</summary>
    [Fact]
    public void AStreakBeginsWithItsFirstDay()
    {
        List<int> days = [];
        foreach (int later in (int[])[0, 1, 1, 3, 1])
        {
            now = now.AddDays(later);
            Restart.Now();
            ApplicationManager.SetServerDate(now);
            days.Add(Value(AchievementValueType.LoginContinuous));
        }
        // The third day has paid, and waits to be claimed.
        Assert.Equal([1, 2, 3, 3, 3], days);
        Achievement(AchievementValueType.LoginContinuous).Reward.Take();
        now = now.AddDays(5);
        ApplicationManager.SetServerDate(now);
        Assert.Equal(1, Value(AchievementValueType.LoginContinuous));
    }

    /// <summary>The tower can be cleared before the treasure hunt opens, and is shown from then on.</summary>
    [Fact]
    public void TheTowerCountsFromItsFirstVictory()
    {
        save.achievementData.Init();
        save.achievementData.AddValueToAchievement(AchievementValueType.ClearToT, 1);
        Assert.False(IsShown());
        (save.storyModeData.currentMap, save.playerData.level) = (40, 12);
        Assert.Equal((true, 1), (IsShown(), Value(AchievementValueType.ClearToT)));

        bool IsShown() => save.achievementData.Shown.Exists(achievement => achievement.IsOfType(AchievementValueType.ClearToT));
    }

    /// <summary>Each of the three once, however often the page is opened.</summary>
    [Fact]
    public void NewcomersAreReportedByTheirFirstMissions()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        var missions = save.missionData.AllStarterMissions;
        save.missionData.ReportFirstLook();
        save.missionData.ReportFirstLook();
        now = now.AddHours(5);
        foreach (var mission in missions)
        {
            mission.currentValue = mission.GetRealTargetValue();
            Assert.NotNull(mission.Reward.Take());
        }
        Assert.Equal(["first_open: , ", $"first_complete: {missions[0].missionId}, 5h", $"all_complete: {missions[^1].missionId}, 5h"],
            heard.Told.Where(told => told.Name.StartsWith("starter_mission_")).Select(told => $"{told.Name[16..]}: {told.Values.GetValueOrDefault("mission_id")}, {told.Values.GetValueOrDefault("time_complete")}"));
    }

    [Fact]
    public void AClearedMapIsSeenAtOnce()
    {
        save.storyModeData.currentMap = 4;
        save.achievementData.Init();
        save.storyModeData.currentMap = 5;
        save.OnIncreaseMap();
        Assert.True(save.achievementData.HasReward);
    }

    [Fact]
    public void ASequenceGoesOnFromTheStepThatWasClaimed()
    {
        save.achievementData.Init();
        var sequence = save.achievementData.achievements.Find(achievement => achievement.GetAchievementInfo().sequenceTask.Count > 2);
        int[] targets = [.. sequence.GetAchievementInfo().sequenceTask.Select(step => step.valueTarget)];
        Assert.Equal(targets[0], sequence.GetCurrentTarget());
        sequence.lastClaimRewardValue = targets[1];
        Assert.Equal(targets[2], sequence.GetCurrentTarget());
        Assert.False(sequence.IsClaimedReward());
        sequence.lastClaimRewardValue = targets[^1];
        Assert.Equal((targets[^1], true), (sequence.GetCurrentTarget(), sequence.IsClaimedReward()));
    }

    /// <summary>Whoever claims each step at once and whoever claims all of them at the end have done the same.</summary>
    [Fact]
    public void DeedsCountWhileAStepWaitsToBeClaimed()
    {
        var data = save.achievementData;
        data.Init();
        // A row of days can break, and stands still.
        foreach (var achievement in data.achievements.Where(static achievement => !achievement.IsOfType(AchievementValueType.LoginContinuous)))
        {
            var info = achievement.GetAchievementInfo();
            achievement.currentValue = 0;
            for (int i = 0; i < (info.isSequence ? info.sequenceTask[^1].valueTarget : info.valueTarget); i++)
                data.AddValueToAchievement(info.type, 1);
            while (achievement.Reward.Take() != null)
            {
            }
            Assert.True(achievement.IsClaimedReward(), $"{info.type}: {achievement.currentValue} of {achievement.GetCurrentTarget()}");
        }
    }

    [Fact]
    public void StepsOfGearThatIsGoneWaitToBeClaimed()
    {
        var smith = new WSAchievementDetail((int)AchievementValueType.UpEquipmentTo12 + 1);
        save.achievementData.achievements = [smith];
        int[] targets = [.. smith.GetAchievementInfo().sequenceTask.Select(step => step.valueTarget)];
        smith.currentValue = targets[1] + 1;
        save.achievementData.ValidateDataForMount();
        Assert.Equal(targets[1], smith.currentValue);
        save.achievementData.ClaimAll();
        Assert.Equal(2, smith.Steps.Claimed);
        save.achievementData.ValidateDataForMount();
        Assert.Equal(0, smith.currentValue);
    }

    private static WSDailyMissionDetail Daily(Counted type) => DataManager.Instance.missionData.dailyMissions.Find(mission => mission.IsOfType(type));

    /// <summary>Two achievements become one with steps, in whichever order they lie in the save.</summary>
    [Theory]
    [InlineData(100, 50)]
    [InlineData(50, 100)]
    public void JoinedAchievementsKeepTheHighestStep(int first, int second)
    {
        var catalogue = DOListAchievement.Instance;
        AchievementInfomation[] old = [.. new[] { first, second }.Select((target, i) => new AchievementInfomation { id = 9001 + i, type = AchievementValueType.SellPet5Stars, valueTarget = target })];
        var joined = new AchievementInfomation { id = 9003, type = AchievementValueType.SellPet5Stars, isSequence = true, valueTarget = 50, sequenceTask = [.. new[] { 50, 100, 200 }.Select(target => new AchievementInfomation { valueTarget = target })] };
        catalogue.AllListAchievementData.AddRange([.. old, joined]);
        catalogue.UpdateAchivement([joined]);
        var data = save.achievementData;
        data.achievements = [.. old.Select(info => new WSAchievementDetail(info.id) { currentValue = info.valueTarget, isClaimedReward = true })];
        data.Init();
        var kept = Assert.Single(data.achievements);
        Assert.Equal((100, 100), (kept.currentValue, kept.lastClaimRewardValue));
    }

    private static WSAchievementDetail Achievement(AchievementValueType type) => DataManager.Instance.achievementData.achievements.Find(achievement => achievement.IsOfType(type));

    private static int Value(AchievementValueType type) => Achievement(type).currentValue;
}
