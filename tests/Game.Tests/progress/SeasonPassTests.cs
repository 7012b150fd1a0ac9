using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SeasonPassTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 3, 12, 0, 0);

    public SeasonPassTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    private static SeasonPassData Pass => Save.playerData.seasonPassData;

    private static int PassMails() => Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.SeasonPassReward);

    public void Dispose() => world.Dispose();

    [Fact]
    public void AStarterPassIsFollowedByOnesThatEndWithTheMonth()
    {
        Assert.Equal((true, 1, 1, now.Date.AddDays(21)), (Pass.IsStarterSeasonPass, Pass.ID, Pass.currentStep, Save.nextSeasonPassDate));
        Pass.AddPoints(250, false);
        Assert.Equal((3, 50), (Pass.currentStep, Pass.currentPoint));
        Pass.rewards[0].freeReward.claim = true;
        Save.storyModeData.currentMap = 12;
        now = now.AddDays(22);
        Save.ValidatePreSeasonPassData();
        Assert.Equal((2, 2, 1, 0, new DateTime(2026, 4, 1)), (Pass.StarterPassStatus, Pass.ID, Pass.currentStep, Pass.currentPoint, Save.nextSeasonPassDate));
        Assert.False(Pass.rewards[0].freeReward.claim);
        // The second and third step of the free track were reached and not taken.
        Assert.Equal(2, Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.SeasonPassReward));
        Save.ValidatePreSeasonPassData();
        Assert.Equal(2, Pass.ID);
    }

    /// <summary>Who needs longer than the first season to get to it has missed nothing: it waits, and then runs its full length.</summary>
    [Fact]
    public void NobodyIsToldOfASeasonThatHeCouldNotSee()
    {
        now = now.AddDays(30);
        Save.ValidatePreSeasonPassData();
        Assert.Equal(0, PassMails());
        Save.storyModeData.currentMap = 12;
        Save.OnIncreaseMap();
        Assert.Equal((true, now.Date.AddDays(21)), (Pass.IsStarterSeasonPass, Save.nextSeasonPassDate));
        Assert.Equal((true, false), (Save.missionData.enableSeasonPass, Pass.reset));
        now = Save.nextSeasonPassDate;
        Save.ValidatePreSeasonPassData();
        Assert.True(Pass.reset);
    }

    [Fact]
    public void WhoDoesAllMissionsOfEachDayFinishesTheFirstSeason()
    {
        Save.storyModeData.currentMap = 12;
        Save.OnIncreaseMap();
        Save.missionData.Init();
        for (; now.AddDays(1) < Save.nextSeasonPassDate; now = now.AddDays(1))
        {
            ApplicationManager.SetServerDate(now);
            // Some of them can be done several times.
            foreach (var mission in Save.missionData.dailyMissions.SelectMany(static mission => Enumerable.Repeat(mission, 4)))
                Save.missionData.AddValueToOrderedMission(mission.GetMissionInfo()!.type, mission.GetRealTargetValue());
            Save.missionData.dailyMissions.ForEach(static mission => mission.Reward.Take());
        }
        Assert.Equal((true, true), (Pass.IsStarterSeasonPass, Pass.IsMaxedLevels()));
    }

    /// <summary>An end that lies a little before its day would cost the last evening; one of another schedule stays.</summary>
    [Theory]
    [InlineData(23, 0)]
    [InlineData(25, 25)]
    public void ASeasonEndsWithItsDay(int hoursTooEarly, int left)
    {
        Save.storyModeData.currentMap = 12;
        now = now.AddDays(22);
        Save.ValidatePreSeasonPassData();
        var end = Save.nextSeasonPassDate;
        Save.nextSeasonPassDate = end.AddHours(-hoursTooEarly);
        Restart.Now();
        Assert.Equal(end.AddHours(-left), Save.nextSeasonPassDate);
    }

    [Theory]
    [InlineData(4, 80, 30, true)]
    [InlineData(4, 60, 30, false)]
    [InlineData(4, 0, 100, true)]
    [InlineData(30, 100, 100, false)]
    public void APrizeTellsWhetherItOpensTheNextStep(int step, int points, int prize, bool opens)
    {
        (Pass.currentStep, Pass.currentPoint) = (step, points);
        Assert.Equal(opens, Pass.IsLevelUpWhenClaimed(prize));
    }

    /// <summary>It waits in the mail, and the player is told so.</summary>
    [Fact]
    public void ClaimAllSendsWhatWantsAChoice()
    {
        Pass.AddPoints(200, false);
        (Pass.rewards[0].freeReward, Pass.rewards[1].freeReward, Pass.rewards[2].freeReward) =
            (new(ItemInfo.ItemID.diamond, 4, false), new(ItemInfo.ItemID.SelectSoulstone, 7, false), new(ItemInfo.ItemID.diamond, 5, false));
        Assert.Equal(["diamond:4", "diamond:5"], Pass.ClaimAll().Select(reward => reward.ToString()));
        Assert.Equal((0, true), (Pass.ReadySteps, ClaimRewardHelper.Instance.mailChanged));
        Assert.Equal("SelectSoulstone:7", Assert.Single(Save.mailBoxData.listMails).reward.ToString());
    }

    /// <summary>They rest until the operators call for them; then each week brings its own, and its points are never lost.</summary>
    [Fact]
    public void WeeksHaveMissionsWhereTheOperatorsWantThem()
    {
        Save.storyModeData.currentMap = 30;
        Save.missionData.Init();
        now = new(2026, 4, 9, 12, 0, 0);
        Save.ValidatePreSeasonPassData();
        Assert.Empty(Save.missionData.OpenWeeklyMissions);

        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, "1");
        Assert.Equal([1, 2], Save.missionData.OpenWeeklyMissions.Select(mission => mission.week).Distinct());
        Assert.Equal([3, 4], Save.missionData.WeeksToCome);
        Assert.False(Save.missionData.IsWeeklyMissionActive(MissionInfomation.MissionValueType.KillMonstersWithMonster21Bomb));
        now = now.AddDays(7);
        Assert.True(Save.missionData.IsWeeklyMissionActive(MissionInfomation.MissionValueType.KillMonstersWithMonster21Bomb));
        var mission = Save.missionData.OpenWeeklyMissions.First(mission => mission.IsOfType(MissionInfomation.MissionValueType.OpenEgg));
        Save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 3);
        Restart.Now();
        Save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 2);
        mission = Save.missionData.OpenWeeklyMissions.First(other => other.missionId == mission.missionId);
        Assert.Equal((5, true, false), (mission.currentValue, mission.CanBeClaimed, Pass.HasCompletedMission(MissionInfomation.MissionValueType.OpenEgg)));
        mission.isClaimedReward = true;
        Assert.True(Pass.HasCompletedMission(MissionInfomation.MissionValueType.OpenEgg));
        mission.isClaimedReward = false;
        // Whoever starts once without the operators' values has lost nothing.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, "0");
        Assert.Empty(Save.missionData.OpenWeeklyMissions);
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, "1");
        Assert.Contains(mission, Save.missionData.OpenWeeklyMissions);

        // The points of the second and the third week open the next level, and its prize is sent.
        Save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.KillMonstersWithMonster21Bomb, 40);
        (Pass.currentStep, Pass.currentPoint) = (4, 60);
        Pass.rewards.ForEach(step => step.freeReward.claim = step.Index < 4);
        now = Save.nextSeasonPassDate;
        int mails = PassMails();
        Save.ValidatePreSeasonPassData();
        Assert.Equal(mails + 1, PassMails());
        Assert.DoesNotContain(Save.missionData.OpenWeeklyMissions, other => other.currentValue > 0);
    }

    /// <summary>It lies in the save as a prize that was taken.</summary>
    [Fact]
    public void APerkLastsAsLongAsItsSeason()
    {
        Save.storyModeData.currentMap = 30;
        now = now.AddDays(30);
        Save.ValidatePreSeasonPassData();
        (Pass.paidSuperPremium, Pass.currentStep) = (true, 20);
        Pass.ClaimAll();
        Restart.Now();
        Assert.True(Save.playerData.HasPerk(ItemInfo.ItemID.EggChangeDropRatePerk));
        now = Save.nextSeasonPassDate;
        Restart.Now();
        Assert.Equal((false, false), (Pass.paidSuperPremium, Save.playerData.HasPerk(ItemInfo.ItemID.EggChangeDropRatePerk)));
    }

    /// <summary>Over the end of the month and back, again and again: what perks give for nothing comes no more often than on two days.</summary>
    [Fact]
    public void APassThatGoesOnRenewsNoPerk()
    {
        Save.storyModeData.currentMap = 30;
        now = new(2026, 4, 29, 12, 0, 0);
        Save.ValidatePreSeasonPassData();
        (Pass.paid, Pass.paidSuperPremium, Pass.currentStep) = (true, true, Pass.maxStep);
        Pass.ClaimAll();
        int uses = 0;
        for (int turn = 0; turn < 8; turn++, now = now.AddDays(turn % 2 == 1 ? 2 : -2))
        {
            Restart.Now();
            ApplicationManager.SetServerDate(now);
            while (Save.playerData.HasPerk(ItemInfo.ItemID.FreeDailyShopRefreshPerk) && FreeOffers.ShopRefreshOfPerk.Use())
                uses++;
        }
        Assert.Equal(2 * GameInformation.instance.dailyShopFreeRefreshCount, uses);
    }

    /// <summary>What a designer writes out, changes and reads in again.</summary>
    [Fact]
    public void TheRewardsOfASeasonCanBeEdited()
    {
        var list = new SeasonPassRewardList
        {
            PromoPremium = [ItemInfo.ItemID.RandomSoultone, ItemInfo.ItemID.gold], vipPointSeasonPass = 3,
            rewards = [new() { premiumReward = new(ItemInfo.ItemID.RandomSoultone, 10, false) }, new() { freeReward = new(ItemInfo.ItemID.gold, 5, false) }],
        };
        list.GenerateSuperPremiumRewards();
        Assert.Equal((10, null), (list.rewards[0].superPremiumReward.quantity, list.rewards[1].superPremiumReward));
        list.ConvertRandomToSlectShipShard();
        Assert.Equal([ItemInfo.ItemID.SelectSoulstone, ItemInfo.ItemID.gold], list.PromoPremium);

        list.ExportJson();
        string text = GameJson.Write(list).Replace("\"quantity\":10", "\"quantity\":12").Replace("PromoPremium", "Other");
        list.ImportJson(text);
        Assert.Equal((1, 12, ItemInfo.ItemID.SelectSoulstone, 2), (list.rewards[1].Index, list.rewards[0].premiumReward.quantity, list.rewards[0].superPremiumReward.reward, list.PromoPremium.Count));
        Assert.Empty(world.Log.Errors);
        list.ImportJson("{ broken");
        Assert.Equal((2, 1), (list.rewards.Count, world.Log.Errors.Count));
    }

    /// <summary>The clock of the device goes wrong by more than a month, and right again before the pass ends.</summary>
    /// <param name="tellsTheWeb">In the running game.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APassThatEndedTooEarlyGoesOn(bool tellsTheWeb)
    {
        Save.storyModeData.currentMap = 12;
        now = now.AddDays(22);
        ApplicationManager.SetServerDate(now);
        Save.ValidatePreSeasonPassData();
        Pass.AddPoints(250, false);
        Pass.paid = true;
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWeeklyMissions, "1");
        Save.missionData.currentWeeklyMissions[0][0].currentValue = 1;
        var right = now;
        now = right.AddDays(40);
        Restart.Now();
        Assert.Equal((1, false), (Pass.currentStep, Pass.paid));
        int mails = PassMails();
        Pass.AddPoints(120, false);

        now = right;
        if (tellsTheWeb)
            ApplicationManager.SettleDate();
        else
            Restart.Now();
        Assert.Equal((4, 70, true, new DateTime(2026, 4, 1)), (Pass.currentStep, Pass.currentPoint, Pass.paid, Save.nextSeasonPassDate));
        Assert.Equal(1, Save.missionData.currentWeeklyMissions[0][0].currentValue);
        now = right.AddDays(10);
        Restart.Now();
        Restart.Now();
        // Both rewards of the step that was reached since; the others have come before.
        Assert.Equal((mails + 2, 1, false), (PassMails(), Pass.currentStep, Pass.paid));
    }

    /// <summary>Each month begins with a step that is reached already.</summary>
    [Fact]
    public void AMonthThatComesAgainSendsItsFirstStepOnce()
    {
        Save.storyModeData.currentMap = 12;
        var months = new HashSet<DateTime>();
        for (int turn = 0; turn < 6; turn++)
        {
            // Always another day: none of them was there before.
            foreach (int days in (int[])[40 + turn, 30, -70 - turn])
            {
                now = now.AddDays(days);
                ApplicationManager.SetServerDate(now);
                Save.ValidatePreSeasonPassData();
                months.Add(Save.nextSeasonPassDate);
            }
        }
        Assert.InRange(PassMails(), 1, months.Count);
    }

    [Fact]
    public void StepsThatASaveLacksComeFromTheirDesign()
    {
        Pass.rewards[4].premiumReward = null;
        Pass.currentStep = 29;
        Pass.AddPoints(1000, false);
        Assert.Equal((30, true, true), (Pass.currentStep, Pass.IsMaxedLevels(), Pass.IsMaxedPointsInLevel()));
        Restart.Now();
        Assert.Equal(GameInformation.instance.GetCurrentSeasonRewardList().rewards[4].premiumReward.reward, Pass.rewards[4].premiumReward.reward);
    }
}
