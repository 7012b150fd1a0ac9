using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Where somebody who shows adverts is asked for one in a battle, and that nothing comes from a video that was closed.</summary>
public sealed class AdvertPlaceTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Station station = new();

    public AdvertPlaceTests()
    {
        DataManager.Instance = new();
        world.Set<IQvAdsMediation>(station);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Operators can have it before the result. Whoever goes home from the story is left alone, and so is everybody after a flight of an event.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, 1, true, "result")]
    [InlineData(GamePlayMode.StoryMode, 1, false, "result after_battle")]
    [InlineData(GamePlayMode.StoryMode, 0, true, "after_battle result")]
    [InlineData(GamePlayMode.StoryMode, 0, false, "after_battle result")]
    [InlineData(GamePlayMode.Endless, 1, true, "result after_battle")]
    [InlineData(GamePlayMode.Endless, 0, true, "after_battle result")]
    [InlineData(GamePlayMode.SurvivalDodging, 1, true, "result")]
    [InlineData(GamePlayMode.SurvivalDodging, 0, true, "result")]
    public void AfterABattleItHasItsPlace(GamePlayMode mode, int isLast, bool goesHome, string story)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kAdAfterResults, $"{isLast}");
        _ = DateTimeHelper.Instance.StartGameTimestamp;
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddSeconds(60));
        var battle = Begin(mode);
        battle.SetUpEndGame(false);
        RunUntil(() => battle.panelResult.IsAsking);
        station.Shown.Add("result");
        if (goesHome)
            battle.panelResult.ButtonHomeOnClick();
        else
            battle.panelResult.btnMain.Click();
        RunUntil(() => !battle.panelResult.Alive() || !battle.panelResult.IsAsking);
        Assert.Equal(story, string.Join(' ', station.Shown));
    }

    [Theory]
    [InlineData(AdResult.Closed)]
    [InlineData(AdResult.Rewarded)]
    public void AReturnAndAChestArePaidByTheirVideos(AdResult result)
    {
        station.Result = result;
        bool isSeen = result == AdResult.Rewarded;
        var battle = Begin(GamePlayMode.StoryMode);
        FallAndBeAsked(battle);
        int returns = battle.panelAskForRevive.FreeLeftToday;
        battle.panelAskForRevive.OnButtonReviveFree();
        Assert.Equal((true, isSeen), (returns > 0, battle.panelAskForRevive.FreeLeftToday < returns));

        battle.collectionInfo.numberOfAdditionalRewardChest = 1;
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.ButtonHomeOnClick();
        world.Frames(60);
        PopupManager.Instance.Object.GetInChildren<AdditionalRewardNoticePanelController>()!.OnGetClicked();
        world.Frames(60);
        Assert.Equal(isSeen, !battle.panelResult.panelReward.HasChest);
        Assert.Equal(["battle_revive", "additional_reward_story"], station.Shown);
    }

    /// <summary>It may last longer than the time to decide.</summary>
    [Fact]
    public void TheTimeToDecideWaitsForTheVideo()
    {
        var battle = Begin(GamePlayMode.StoryMode);
        FallAndBeAsked(battle);
        station.IsLong = true;
        battle.panelAskForRevive.OnButtonReviveFree();
        world.Frames(600);
        Assert.False(battle.panelAskForRevive.btnNext.Active);
        station.End();
        world.RunUntil(() => battle.panelAskForRevive.btnNext.Active);
    }

    /// <summary>In deals of which the others are told that they are free.</summary>
    [Theory]
    [InlineData("daily-gift-twice", "daily_x2_reward")]
    [InlineData("ship-call", "unlock_ship")]
    [InlineData("event-tokens", "event-tokens")]
    [InlineData("event-gift", "event_pack")]
    public void WhoClosesTheVideoHasNothing(string kind, string placement)
    {
        BattleSetup.Story(90);
        BattleSetup.OpenEvents();
        Save.SubmarineVolcanoData.Prepare();
        // The first ones of a day are gifts.
        Save.dayCounts[$"{FreeOffers.EventTokens.Name}.gift"] = 99;
        Deal Find() => Ledger.Sources.SelectMany(source => source.All()).First(deal => deal.Kind == kind && deal.IsOpen);
        string before = Find().ToString();
        Purchase.Start(Find(), shows: false);
        world.Frames(60);
        Assert.Equal((before, 1), (Find().ToString(), Find().Count));
        Assert.Equal([placement], station.Shown);
    }

    [Fact]
    public void TheGiftThatHelpsOutIsPaidByAVideoToo()
    {
        int gold = Save.playerData.gold;
        (Save.videoAdData.begun, Save.dayCounts[$"{FreeOffers.Gold.Name}.gift"]) = (default, 99);
        Purchase.Start(CashShop.WayTo(ItemInfo.ItemID.gold, 1), shows: false);
        world.Frames(60);
        Assert.Equal(gold, Save.playerData.gold);
        Assert.Equal(["resource_prompt_gold"], station.Shown);
    }

    private GamePlayManager Begin(GamePlayMode mode)
    {
        BattleSetup.Story(40, level: 90);
        if (mode == GamePlayMode.SurvivalDodging)
            BattleSetup.OpenEvent(mode);
        GameSetting.gamePlayMode = mode;
        Save.countGamePlayToShowVideoAds = 5;
        Scenes.LoadNow(Constant.SCENENAME_GamePlay);
        world.Frames(240);
        return GamePlayManager.instance;
    }

    /// <summary>Until a return is offered.</summary>
    private void FallAndBeAsked(GamePlayManager battle)
    {
        battle.letsMrTolvikHelpToRevive = false;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.Mount.hp = 0;
        battle.Mount.SetUpDie();
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
    }

    /// <summary>With thanks and warnings pressed away.</summary>
    private void RunUntil(Func<bool> isSo)
    {
        for (int i = 0; i < 100 && !isSo(); i++)
        {
            world.Frames(30);
            PopupManager.Instance.CloseAll();
        }
        Assert.True(isSo());
    }

    private sealed class Station : IQvAdsMediation
    {
        public List<string> Shown { get; } = [];

        public AdResult Result { get; set; } = AdResult.Closed;

        /// <summary>It goes on until <see cref="End"/>.</summary>
        public bool IsLong { get; set; }

        public Action End { get; private set; }

        public bool IsReady(AdKind kind) => true;

        public void Show(AdKind kind, string placement, Action<AdResult> done)
        {
            Shown.Add(placement);
            End = () => done(Result);
            if (!IsLong)
                End();
        }
    }
}
