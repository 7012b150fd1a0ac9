/*
 * Drives the main menu's mission window with simulated clicks and keys, and compares what the save
 * says with what the window shows. The constructor builds a seeded World, gives it a trusted clock
 * and loads the menu; a test then opens a screen, lets time pass with Wait, acts, and waits again
 * before it asserts. The field now is shared with that clock, so moving it moves the game's day.
 * Dispose also fails a test that left errors in the log, even when its own assertions held.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class MissionWindowTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;
    /// <summary>
    /// With the four hours that the constructor adds, the trusted clock counts from 03:59:50 of the
    /// following day, so it passes 04:00:00 once RealNow has added ten seconds. The gift test
    /// depends on these ten seconds: its first checks come before them, and its Wait(10) goes past
    /// them.
    /// </summary>
    private DateTime now = new(2026, 3, 10, 23, 59, 50);

    public MissionWindowTests()
    {
        // The lambda reads now at each call, so a test that assigns the field moves the clock at
        // once. It is set before the scene is loaded, so that loading sees this time already.
        world.Clock.Trusted = () => now.AddHours(4).AddSeconds(world.Clock.RealNow);
        hand = new(world);
        Scenes.LoadNow("gallery/menu");
        hand.Wait(1);
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Searched for again at each use, so it follows the menu that is current, also after a test
    /// has loaded the scene a second time.
    /// </summary>
    private static MissionListController Window => MainMenuScreenController.instance.Object.GetInChildren<MissionListController>()!;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>However fast somebody presses, each step is paid once, and the row goes on with the next one.</summary>
    [Fact]
    public void AnAchievementIsClaimedStepByStep()
    {
        MainMenuScreenController.instance.GoToScreen(ScreenID.Mission);
        hand.Wait(1);
        var maps = Save.achievementData.achievements.Find(achievement => achievement.IsOfType(AchievementValueType.ClearMapStory))!;
        // Both are read before the clicks, as the base for the sum below; the claim changes the
        // diamonds.
        int diamonds = Save.playerData.diamond, prize = maps.Reward.Goods[0].GetItemQuantity;
        var row = Rows().Find(row => row.achievementDetail == maps)!;
        // No time passes between the four clicks as far as the test is concerned. Only one may
        // pay: the sum grows by one prize, Claimed is 1, and the row already names the second
        // step.
        for (int i = 0; i < 4; i++)
            hand.Click(row.Object.Find("Claim"));
        hand.Wait(2);
        Assert.Equal((diamonds + prize, 1, "Clear 15 story stages"), (Save.playerData.diamond, maps.Steps.Claimed, row.Object.Find("What").Get<Text>().Content));

        // High enough for all steps that remain, so a single press on "Claim all" must take
        // Claimed up to All.
        maps.currentValue = 1000;
        hand.Click(Window.Object.Find("Sheet/achievements/Claim all"));
        hand.Wait(1);
        Assert.Equal(maps.Steps.All, maps.Steps.Claimed);
        Assert.False(Save.achievementData.HasReward);
    }

    /// <summary>The window stands open at midnight: today's gift waits again, and a missed day loses nothing.</summary>
    [Fact]
    public void EachDayHasItsGift()
    {
        MainMenuScreenController.instance.GoToScreen(ScreenID.DailyGift);
        hand.Wait(1);
        int diamonds = Save.playerData.diamond;
        // One button: what brings more is not offered beside what brings less.
        var collect = Window.Object.Find("Sheet/gift/Twice");
        Assert.False(Window.Object.Find("Sheet/gift/Collect").ActiveInScene);
        hand.Click(collect);
        hand.Wait(1);
        Assert.Equal((diamonds + 40, 1, false), (Save.playerData.diamond, Save.dailyLoginRewardData.Day, collect.ActiveInScene));
        // Carries the clock over the turn of the day, with the window left open and nothing
        // pressed; the button has to come back by itself.
        hand.Wait(10);
        Assert.True(collect.ActiveInScene);
        // Three days pass without a claim, yet Day goes from 1 to 2 and not to 4: it counts gifts
        // taken, not days gone by.
        now = now.AddDays(3);
        hand.Click(collect);
        hand.Wait(1);
        Assert.Equal((2, false), (Save.dailyLoginRewardData.Day, Save.dailyLoginRewardData.Gift.IsOpen));
    }

    /// <summary>"Go" did nothing there.</summary>
    [Fact]
    public void NobodyIsSentToWhatOperatorsHaveClosed()
    {
        // The constructor has loaded the menu without this setting, so the scene is loaded once
        // more after it is in place.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kUnlockFeatureData, """[{"featureTypeString": "Lucky_wheel", "stage": 1000000}]""");
        Scenes.LoadNow("gallery/menu");
        hand.Wait(1);
        MainMenuScreenController.instance.GoToScreen(ScreenID.Mission);
        hand.Wait(1);
        var wheel = Rows().Find(row => row.achievementDetail.IsOfType(AchievementValueType.RollLuckyWheel))!;
        Assert.False(wheel.Object.Find("Go")!.Active);
    }

    /// <summary>It flies to its day, and would be looked for in the nests.</summary>
    [Fact]
    public void AnEggOfTheDayThatFindsNoNestIsToldOf()
    {
        // Occupies the nests, so that the egg collected below finds none free.
        foreach (var nest in Save.inventoryData.eggStoreData.slots)
            (nest.egg, nest.status) = (ItemInfo.ItemID.silverEgg, EggStatus.NewEgg);
        int day = DailyLoginRewardData.Calendar.FindIndex(day => ItemInfo.IsItemTimeEggChest(day.reward.reward));
        var egg = DailyLoginRewardData.Calendar[day].reward.reward;
        // The count of gifts received doubles as the index of the next one: if the egg stood at
        // index 6, six gifts would count as taken and the seventh would be offered.
        Save.dailyLoginRewardData.NumberOfRewardReceived = day;
        MainMenuScreenController.instance.GoToScreen(ScreenID.DailyGift);
        hand.Wait(1);
        hand.Click(Window.Object.Find("Sheet/gift/Twice"));
        hand.Wait(2);
        string told = PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words;
        Assert.StartsWith(Terms.Get("UI/checkMailBox"), told);
        Assert.Contains(ItemInfo.Of(egg).myName, told);
    }

    /// <summary>To the list that it stands in, whatever waits elsewhere.</summary>
    [Theory]
    [InlineData(1, "screens/missions", "first")]
    [InlineData(2001, "screens/season", "today")]
    [InlineData(3000, "screens/season", "today")]
    public void TheMissionAtHomeLeadsToItsList(int mission, string screen, string page)
    {
        var atHome = MainMenuScreenController.instance.Object.GetInChildren<HomeMission>()!;
        // The row gets its mission directly, so the result depends on the number alone: 1 leads to
        // "first", 2001 and 3000 to "today" on another screen.
        atHome.Object.GetInChildren<DailyMissionListRowController>()!.SetData(new WSOrderedMissionDetail(mission));
        atHome.OnClick();
        hand.Wait(1);
        Assert.Equal(screen, MainMenuScreenController.instance.Place!.Template);
        Assert.NotNull(MainMenuScreenController.instance.Object.FindDeep(page, includeInactive: false));
    }

    /// <summary>Three at a time; each that is claimed makes room for the next, and after the last one the page is gone.</summary>
    [Fact]
    public void FirstMissionsLeadFromOneToTheNext()
    {
        var missions = Save.missionData;
        MainMenuScreenController.instance.GoToScreen(ScreenID.Mission);
        hand.Wait(1);
        hand.Click(Window.Object.Find("Sheet/Tabs/First"));
        hand.Wait(1);
        Assert.Equal(3, missions.currentStarterMissions.Count);
        // The count is read once, before the first claim. Each pass claims one mission, so left -
        // 1 must remain unclaimed at its end.
        for (int left = missions.AllStarterMissions.Count; left > 0; left--)
        {
            // Repeated in each pass, because a claim brings a mission into the current ones that
            // has no progress yet. PanelWillAppear then makes the window take up the changed
            // values.
            missions.currentStarterMissions.ForEach(mission => mission.currentValue = 1000);
            Window.PanelWillAppear();
            hand.Wait(0.6f);
            // Enter takes the first one, too.
            if (left % 2 == 0)
                hand.Press(Key.Enter);
            else
                hand.Click(Window.Object.Find("Sheet/first/List/Content").Children[0].Find("Claim"));
            hand.Wait(0.2f);
            // Whatever popup the claim brought would otherwise stand in the way of the next click
            // or key.
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            Assert.Equal(left - 1, missions.AllStarterMissions.Count(mission => !mission.isClaimedReward));
        }
        Assert.False(Window.Object.Find("Sheet/Tabs/First").Active);
        Assert.True(Window.Object.Find("Sheet/achievements").Active);
    }

    private static List<AchievementRowController> Rows()
    {
        var rows = new List<AchievementRowController>();
        Window.Object.GetAllInChildren(rows);
        return rows;
    }
}
