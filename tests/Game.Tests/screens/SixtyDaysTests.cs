/*
 * Plays the same sixty game days twice from one saved folder, once undisturbed and once with the
 * program killed after each claim, and expects equal belongings on every day. Begin writes that
 * save, Live repeats Spend for a day until it gets through, and Spend builds a new World and loads
 * the folder as a freshly started program would. The folder, the kill count and the mark that the
 * battle was fought pass from one start to the next. A claim must therefore be on disk completely
 * or not at all.
 */
using Cindertide.Engine;
using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game.Tests;

/// <summary>
/// Two players live through the same 60 days: each evening a battle, then all that missions, gifts, achievements and the season give, until
/// past midnight. One of them has bad luck: his program is killed whenever something was claimed.
/// </summary>
public sealed class SixtyDaysTests
{
    private const int Days = 60;

    /// <summary>
    /// Ten minutes before midnight, so the day can turn soon after the claims. Sixty evenings from
    /// 10 March reach 8 May and cross two ends of a month, which the check of the seasons needs.
    /// </summary>
    private static readonly DateTime start = new(2026, 3, 10, 23, 50, 0);

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    [Fact]
    public void NothingIsLostAndNothingIsPaidTwice()
    {
        string folder = Begin();
        var calm = Live(Copy(folder), isKilled: false);
        var unlucky = Live(Copy(folder), isKilled: true);
        // Compared entry by entry, so a failure points to the first day on which the two lives
        // differ.
        Assert.Equal(calm.Days, unlucky.Days);
        // Without this the comparison would also hold if no claim button were ever found and
        // nobody killed.
        Assert.True(unlucky.Kills > Days, $"{unlucky.Kills} kills");
        // The starter pass, and those that ended with the months.
        Assert.Equal([1, 2, 3, 4], calm.Seasons.Distinct());
    }

    /// <summary>Somebody for whom the season has just opened.</summary>
    private static string Begin()
    {
        string folder = TestFolder.New();
        using var world = new World(seed: 1);
        world.Clock.Trusted = () => start.AddHours(4);
        DataManager.Init(folder);
        Save.storyModeData.currentMap = StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.Battle_pass);
        Save.OnIncreaseMap();
        DataManager.Save(saveInBackground: false, forceSave: true);
        return folder;
    }

    /// <summary>
    /// A day is noted only when Spend gets through it, so both lives end with sixty entries,
    /// however many starts one of them needed.
    /// </summary>
    private static (List<string> Days, List<int> Seasons, int Kills) Live(string folder, bool isKilled)
    {
        var (belongings, seasons, kills) = (new List<string>(), new List<int>(), 0);
        for (int day = 0; day < Days; day++)
        {
            // Outlives the killed starts of a day. Fight saves at once, so fighting again after a
            // kill would count the battle twice.
            bool hasFought = false;
            while (!Spend(day, ref hasFought))
            {
                // The next start goes on from what was on disk at the kill, in a folder that the
                // killed world does not know.
                folder = Copy(folder);
                kills++;
            }
        }
        return (belongings, seasons, kills);

        // False when the program was killed.
        bool Spend(int day, ref bool hasFought)
        {
            var now = start.AddDays(day);
            using var world = new World(seed: day);
            // The lambda reads now at each call, so setting now to the next day further down also
            // moves the clock of the running world.
            world.Clock.Trusted = () => now.AddHours(4).AddSeconds(world.Clock.RealNow);
            var hand = new Hand(world);
            DataManager.Init(folder);
            ApplicationManager.SetServerDate(now);
            DateTimeHelper.Instance.StartCountdowns();
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(0.5f);
            if (!hasFought)
            {
                Fight(day);
                hasFought = true;
            }
            // A kill ends the chain at once, and the next start begins it again at the first
            // button. The pass is visited on days 0, 4, 8 and so on, so its rewards can pile up in
            // between.
            if (!Collect(ScreenID.DailyGift, "Twice") || !Collect(ScreenID.DailyGift, "Collect") || !Collect(ScreenID.Mission, "Claim all", "Achievements") || !Collect(ScreenID.Mission, "Claim", "First")
                || day % 4 == 0 && !Collect(ScreenID.BattlePass, "Claim all", "Rewards"))
                return false;

            // Missions bring levels, which are celebrated at home.
            PopupManager.Instance.CloseAll();
            Menu.GoHome();
            for (int waited = 0; Save.tmpLevelUpRewards.Count > 0; waited++)
            {
                Assert.True(waited < 20, $"day {day}: nobody tells of level {Save.playerData.level}");
                hand.Wait(1);
            }
            Go(ScreenID.BattlePass);
            // If nothing had been claimed, the check after midnight would prove nothing.
            Assert.Contains(Save.missionData.dailyMissions, mission => mission.isClaimedReward);
            // From 23:50 to 00:00 of the next day while the game runs with the pass open, so the
            // missions must renew without a restart.
            now = now.Date.AddDays(1);
            hand.Wait(1.2f);
            Assert.DoesNotContain(Save.missionData.dailyMissions, mission => mission.isClaimedReward || mission.currentValue > 0);
            belongings.Add($"{day}: {Belongings}");
            seasons.Add(Save.playerData.seasonPassData.ID);
            DataManager.Save(saveInBackground: false, forceSave: true);
            Assert.Empty(world.Log.Errors);
            return true;

            void Go(ScreenID place)
            {
                PopupManager.Instance.CloseAll();
                hand.Wait(0.1f);
                Menu.GoToScreen(place, forceSetTab: true);
                hand.Wait(0.1f);
            }

            // True when nothing is left to claim or the tab is gone, false after a kill. A killed
            // start gets through one claim at most.
            bool Collect(ScreenID place, string button, string tab = "")
            {
                Go(place);
                // The first missions have an end.
                if (tab != "" && Find(tab) == null)
                    return true;
                if (tab != "")
                    hand.Click(Find(tab));
                hand.Wait(0.1f);
                // The passes offer themselves.
                PopupManager.Instance.CloseAll();
                hand.Wait(0.3f);
                for (int clicks = 0; Find(button) is { } found; clicks++)
                {
                    // The calm life has no kills, so its 20 clicks are the limit. The unlucky one
                    // leaves after its first click, so only the kill count can stop it: below 20
                    // on day 0, below 70 on day 5.
                    Assert.True(clicks < 20 && kills < 20 + 10 * day, $"day {day}, {kills} kills: {place} always has more to claim");
                    hand.Click(found);
                    // An even count waits 0 seconds and an odd one 1.2, so the kills alternate
                    // between the two cases.
                    if (isKilled)
                    {
                        // Before the save is written, or after it.
                        hand.Wait(kills % 2 * 1.2f);
                        DataManager.WaitForWriting();
                        return false;
                    }
                    hand.Wait(1);
                    PopupManager.Instance.CloseAll();
                    hand.Wait(0.1f);
                }
                return true;
            }
        }
    }

    /// <summary>All that missions of the day ask for, and something for the others.</summary>
    private static void Fight(int day)
    {
        // Distinct, because a kind that both daily and starter missions ask for would otherwise be
        // added twice.
        foreach (var kind in DOListMission.Instance.ListDailyBattlePassMissionData.Concat(DOListMission.Instance.ListStarterMissionData).Select(mission => mission.type).Distinct())
            Save.missionData.AddValueToOrderedMission(kind, kind == Counted.KillMonstersInAnyMode ? 400 : 8);
        // 0, 1 or 2 rolls, 60 in all, so achievements advance unevenly.
        Save.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, day % 3);
        DataManager.Save(saveInBackground: false, forceSave: true);
    }

    /// <summary>Chance decides which soul stone or piece comes, not how many.</summary>
    private static string Belongings
    {
        get
        {
            var (player, pass) = (Save.playerData, Save.playerData.seasonPassData);
            // Rewards still waiting count as owned: 100 gold with 50 waiting reads the same as 150
            // with none.
            return $"{player.gold + Waiting(ItemInfo.ItemID.gold)} gold, {player.diamond + Waiting(ItemInfo.ItemID.diamond)} diamonds, level {player.level}, {player.exp} exp, season {pass.ID}: {pass.currentStep} {pass.currentPoint}, gift {Save.dailyLoginRewardData.Day}, "
                + $"{Save.achievementData.achievements.Sum(achievement => achievement.Steps.Claimed)} achievements, {Save.missionData.AllStarterMissions.Count(mission => mission.isClaimedReward)} first missions, "
                + $"{Save.mailBoxData.listMails.Count} letters, {Save.petData.listPetDetail.Count} drones";
        }
    }

    /// <summary>Home hands out what levels bring: whoever starts the game more often has it sooner.</summary>
    private static int Waiting(ItemInfo.ItemID item) => Save.tmpLevelUpRewards.Where(reward => reward.infoId == item).Sum(reward => reward.quantity);

    /// <summary>
    /// Null when no active button has exactly this name; hidden ones are passed over, which is how
    /// the claiming loop ends.
    /// </summary>
    private static SceneObject Find(string name)
    {
        var buttons = new List<Selectable>();
        Menu.Object.GetAllInChildren(buttons);
        return buttons.Find(button => button.Object.Name == name && button.Object.ActiveInScene)?.Object;
    }

    /// <summary>
    /// Takes the files directly in the folder, not those in subfolders, and leaves the source as it
    /// was for the other life.
    /// </summary>
    private static string Copy(string folder)
    {
        string copy = TestFolder.New();
        foreach (string file in Directory.GetFiles(folder))
            File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        return copy;
    }
}
