using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Where something lies for nothing, marks lead there from home, and go when it is taken.</summary>
public sealed class MarkWayTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public MarkWayTests() => hand = new(world);

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Packs of the day, those of the store, and gifts that follow each other. The forge has a purse for each of its pages.</summary>
    [Theory]
    [InlineData("fireworks", ScreenID.Fireworks, "")]
    [InlineData("forge", ScreenID.SubmarineVolcano, "Trade")]
    [InlineData("forge", ScreenID.SubmarineVolcano, "")]
    [InlineData("fortune-tree", ScreenID.FortuneTree, "")]
    public void GiftsOfAnEventAreMarkedAllTheWay(string scene, ScreenID screen, string page)
    {
        Open(scene);
        var run = ScreenTable.Of(screen)!.Event!;
        run.EventMissions.ForEach(static mission => mission.isClaimedReward = true);
        (run.FirstDailyOpenEvent, DungeonEvent_SubmarineVolcano_Data.HasJustResetMissions) = (false, false);
        Save.playerData.SetStackableItemNum(run.Token, 0);
        Assert.Equal(NoticeBadgeType.Still, ScreenTable.Of(screen)!.Notice);
        Assert.NotEqual(NoticeBadgeType.None, ScreenTable.Of(ScreenID.Events)!.Notice);
        Assert.Equal(NoticeBadgeType.Still, MarkOfMore());

        // One press in the shop takes them all, and what they open. Only a pack that another event wants as well is left.
        Save.shopData.TakeGifts();
        Assert.DoesNotContain(run.Gifts, static gift => gift.IsGift && gift.Kind != IEventData.SharedPack);
        foreach (var gift in run.Gifts)
            gift.Take();
        Save.playerData.SetStackableItemNum(run.Token, 0);
        Assert.Equal(NoticeBadgeType.None, MarkOfMore());
        if (run is not MetaEvent_RoadGiftData { HasRipeFruit: true })
            Assert.Equal(NoticeBadgeType.None, ScreenTable.Of(screen)!.Notice);

        NoticeBadgeType MarkOfMore()
        {
            Menu.GoToScreen(screen);
            hand.Wait(1);
            PopupManager.Instance.CloseAll();
            hand.Wait(0.5f);
            var frame = Menu.Object.GetInChildren<EventFrame>()!;
            if (page != "")
                hand.Click(frame.Page(page)!.Object);
            hand.Wait(0.5f);
            var mark = frame.Plus.Object.GetInChildren<NoticeBadgeController>()?.currentType ?? NoticeBadgeType.None;
            Menu.GoHome();
            hand.Wait(0.5f);
            return mark;
        }
    }

    /// <summary>On the first of these days two events share their free pack, and the player chooses which one gets it.</summary>
    [Theory]
    [InlineData(2, 16)]
    [InlineData(3, 12)]
    public void ClaimAllBringsAllThatItCounts(int month, int day)
    {
        MovedClock.GoTo(new(2026, month, day, 12, 0, 0));
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer { map = 85, sideStars = 3 });
        ApplicationManager.StartSeasons();
        var told = Save.shopData.Gifts;
        Assert.True(told.Count > 12);
        Assert.All(told, static gift => Assert.NotNull(gift.Take()));
        Save.shopData.TakeGifts();
        Assert.Empty(Save.shopData.Gifts);
    }

    /// <summary>Whoever leaves a prize lying is called again for the next one.</summary>
    [Fact]
    public void EachNewPrizeCalls()
    {
        Open("late");
        var missions = ScreenTable.Of(ScreenID.Mission)!;
        Assert.Equal(NoticeBadgeType.Red, missions.Notice);
        missions.Look();
        Assert.Equal(NoticeBadgeType.Still, missions.Notice);
        Save.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, 10);
        Assert.Equal(NoticeBadgeType.Red, missions.Notice);
    }

    /// <summary>What stays until it is taken keeps a dot, and calls nobody.</summary>
    [Fact]
    public void WhatIsFreeForGoodIsMarkedUntilItIsTaken()
    {
        Open("late");
        foreach (var place in (ScreenID[])[ScreenID.BattlePass, ScreenID.TimeBox, ScreenID.Premium])
        {
            var row = ScreenTable.Of(place)!;
            var feature = row.Feature!(Save)!;
            Save.playerData.seasonPassData.ClaimAll();
            Save.playerData.seasonPassData.lastRunAnimCurrentStep = Save.playerData.seasonPassData.currentStep;
            Save.inventoryData.eggStoreData.slots.ForEach(static nest => nest.ResetData());
            Assert.Equal((place, NoticeBadgeType.Still), (place, row.Notice));
            foreach (var gift in feature.Gifts)
                gift.Take();
            Save.playerData.seasonPassData.ClaimAll();
            Assert.Equal((place, NoticeBadgeType.None), (place, row.Notice));
        }
    }

    [Fact]
    public void TheWeeklyPayOfTheRankCallsAndSoDoesANewBonus()
    {
        Open("late");
        int news = new HangarNotices().NewsCount;
        Assert.False(Save.mountData.navyRankData.CanClaimWeeklyReward());
        Save.mountData.navyRankData.lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow().AddDays(-8);
        Assert.Equal(news + 1, new HangarNotices().NewsCount);

        var (shop, bonus) = (Save.shopData, Save.shopData.superBonusData);
        (Save.storyModeData.currentMap, Save.playerData.level, bonus.ticket) = (100, 100, 0);
        news = shop.NewsOf(ShopTabId.Gacha);
        bonus.ticket = 1000;
        Assert.Equal(news + 1, shop.NewsOf(ShopTabId.Gacha));
        // All are picked; on Monday there are others, whether or not somebody is in the shop.
        bonus.numberOfRewardCollected = bonus.rewards.Count;
        Assert.Equal(news, shop.NewsOf(ShopTabId.Gacha));
        MovedClock.GoTo(bonus.refreshTime.AddHours(1));
        Save.ResetOnNewDay();
        Assert.Equal(news + 1, shop.NewsOf(ShopTabId.Gacha));
    }

    private void Open(string scene)
    {
        Scenes.LoadNow($"gallery/{scene}");
        hand.Wait(2);
        PopupManager.Instance.CloseAll();
        Menu.GoHome();
        hand.Wait(0.5f);
    }
}
