using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SeasonScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public SeasonScreenTests()
    {
        world.Clock.Trusted = () => new DateTime(2026, 3, 10, 12, 0, 0).AddSeconds(world.Clock.RealNow);
        hand = new(world);
        Scenes.LoadNow("gallery/menu");
        hand.Wait(1);
        MainMenuScreenController.instance.GoToScreen(ScreenID.BattlePass);
        hand.Wait(0.5f);
        hand.Click(Screen.Object.Find("Sheet/Tabs/Rewards"));
        hand.Wait(0.5f);
        PopupManager.Instance.CloseAll();
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    private static SeasonPassData Pass => Save.playerData.seasonPassData;

    private static SeasonPassPanel Screen => MainMenuScreenController.instance.Object.GetInChildren<SeasonPassPanel>()!;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The press that puts it away is not lost for them.</summary>
    [Fact]
    public void TabsAndTheFooterAnswerBesideASmallCard()
    {
        Explain();
        hand.Click(Screen.Object.Find("Sheet/Tabs/Today"));
        hand.Wait(0.5f);
        Assert.Equal((true, false), (Screen.Object.Find("Sheet/Tabs/Today").Get<Toggle>()!.On, PopupManager.Instance.HasActivePopup));
        Explain();
        hand.Click(Screen.Object.Find("Footer/Hunt"));
        hand.Wait(0.5f);
        Assert.Equal(ScreenTable.Of(ScreenID.ShipPatrol), MainMenuScreenController.instance.Place);

        void Explain()
        {
            PopupManager.Instance.CreatePopupInfoAutoPosition(new TooltipText("Gold"), Screen.Object.Find("Sheet/Tabs/Rewards").Frame);
            hand.Wait(0.5f);
        }
    }

    /// <summary>However fast somebody presses.</summary>
    [Fact]
    public void EachPrizeIsTakenOnce()
    {
        int gold = Save.playerData.gold, first = Pass.RewardOf(Pass.rewards[0], SeasonTrack.Free).Goods[0].GetItemQuantity;
        for (int i = 0; i < 3; i++)
            hand.Click(Prize(0, SeasonTrack.Free).Object);
        hand.Wait(1);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Assert.Equal((gold + first, 3), (Save.playerData.gold, Pass.ReadySteps));

        // A locked one says what it is.
        hand.Click(Prize(0, SeasonTrack.Premium).Object);
        hand.Wait(0.5f);
        Assert.NotNull(Popup<PopupInfoController>());
        PopupManager.Instance.CloseAll();
        hand.Wait(1);

        // Its padlock leads to the pass, and that opens all that lies behind the player.
        hand.Click(Prize(0, SeasonTrack.Premium).Lock);
        hand.Wait(0.5f);
        hand.Click(Popup<SeasonPassPurchaseDetailController>().Find("Panel/Get"));
        hand.Wait(2);
        Assert.True(Pass.paid);
        Assert.False(Prize(0, SeasonTrack.Premium).Lock.ActiveInScene);
        Assert.Equal(Pass.currentStep, Pass.ReadySteps);
        int diamonds = Save.playerData.diamond;
        for (int i = 0; i < 3; i++)
            hand.Click(Screen.Object.GetInChildren<SeasonRewardsPage>()!.Object.Find("Claim all"));
        Assert.Equal((diamonds + 15, 0), (Save.playerData.diamond, Pass.ReadySteps));
    }

    /// <summary>Nothing moves, but the passes are before the player's eyes once more.</summary>
    [Fact]
    public void APressOnThePlaceWhereOneIsIsReported()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        var places = new List<TabbarButtonController>();
        MainMenuScreenController.instance.Object.GetAllInChildren(places);
        hand.Click(places.Find(place => place.Screen == ScreenID.BattlePass)!.Object);
        hand.Wait(0.5f);
        Assert.Equal("home_battlepass", Assert.Single(heard.Told, told => told.Name == "iap_show").Values["placement"]);
    }

    /// <summary>Soul stones of any ship: who does not choose keeps the prize.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APrizeCanBeAChoice(bool chooses)
    {
        Pass.rewards[1].freeReward = new(ItemInfo.ItemID.SelectSoulstone, 7, false);
        Screen.PanelWillAppear();
        hand.Click(Screen.Object.Find("Sheet/Tabs/Rewards"));
        hand.Wait(0.5f);
        hand.Click(Prize(1, SeasonTrack.Free).Object);
        hand.Wait(0.5f);
        var popup = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>()!;
        if (chooses)
        {
            hand.Click(popup.Object.GetInChildren<RewardCellController_v2>()!.Object);
            popup.CollectSoulstone();
        }
        else
        {
            hand.Press(Key.Escape);
        }
        hand.Wait(1);
        Assert.Equal(chooses, Pass.rewards[1].freeReward.claim);
    }

    /// <summary>Who takes a prize further up goes on from there, though others wait below, and also when it was a choice or a day begins.</summary>
    [Fact]
    public void TheWayStaysWhereThePlayerIs()
    {
        const int step = 15;
        Pass.AddPoints(step * Pass.maxPoint, dispatchChanged: false);
        Pass.rewards[step].freeReward = new(ItemInfo.ItemID.SelectSoulstone, 7, false);
        Screen.PanelWillAppear();
        var way = Screen.Object.GetInChildren<SeasonRewardsPage>()!.Object.GetInChildren<RecycledList>()!;
        way.ScrollTo(step, atOnce: true);
        hand.Wait(0.5f);
        var place = way.View.Content.AnchoredPosition;
        hand.Click(Prize(step, SeasonTrack.Free).Object);
        hand.Wait(0.5f);
        var popup = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>()!;
        hand.Click(popup.Object.GetInChildren<RewardCellController_v2>()!.Object);
        popup.CollectSoulstone();
        hand.Wait(1);
        while (PopupManager.Instance.HasActivePopup)
        {
            hand.Press(Key.Escape);
            hand.Wait(1);
        }
        hand.Wait(1);
        Assert.True(Pass.rewards[step].freeReward!.claim);
        Assert.Equal(place, way.View.Content.AnchoredPosition);
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1).AddSeconds(-1));
        hand.Wait(3);
        Assert.Equal(place, way.View.Content.AnchoredPosition);
    }

    /// <summary>They arrive in small parts, each of which would take as long.</summary>
    [Fact]
    public void BoughtPointsAreSoonCountedUp()
    {
        int step = Pass.currentStep;
        Screen.OnPointBuyOpenClicked();
        hand.Wait(0.5f);
        hand.Click(Popup<SeasonPointPurchaseDetailController>().Find("Panel/Offer/Buy"));
        hand.Wait(5);
        Assert.Equal(step + 1, Pass.currentStep);
        Assert.Equal($"{step + 1}", Screen.Object.GetInChildren<LevelBattlePassBarController>()!.Object.Find("Badge/Number")!.Get<Text>()!.Content);
    }

    /// <summary>A popup that is opened for the first time has nothing to show but that.</summary>
    [Fact]
    public void NothingIsOfferedOnTheLastLevel()
    {
        Pass.AddPoints(Pass.PointsToLastStep, dispatchChanged: true);
        Screen.OnPointBuyOpenClicked();
        hand.Wait(0.5f);
        var words = new List<Text>();
        Popup<SeasonPointPurchaseDetailController>().GetAllInChildren(words);
        Assert.DoesNotContain(words, text => text.Content == Terms.Get("Season/PointsAbout"));
    }

    [Fact]
    public void ASeasonEndsBeforeThePlayersEyes()
    {
        int ready = Pass.ReadySteps, season = Pass.ID;
        // The one before is not told of again.
        Save.mailBoxData.CreateAndAddNewMail(MailDetail.Titled("Mail/SeasonPassReward_Title", season - 1), MailDetail.MailType.SeasonPassReward, new WSRewardData(ItemInfo.ItemID.gold, 1), GameConstant.expireMailTime);
        MovedClock.GoTo(Save.nextSeasonPassDate.AddSeconds(-1));
        hand.Wait(3);
        Assert.Equal((season + 1, 1, 1), (Pass.ID, Pass.currentStep, Pass.ReadySteps));
        Assert.Equal(ready, Save.mailBoxData.listMails.Count(letter => letter.kind == MailDetail.MailType.SeasonPassReward) - 1);
        Assert.Equal($"+{ready - 3}", Popup<PopupNewSeason>().Find("Panel/Sheet/Old season/Mail/More")!.Get<Text>()!.Content);
        hand.Click(Popup<PopupNewSeason>().Find("Panel/Sheet/Go"));
        hand.Wait(1);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.Equal(Save.nextSeasonPassDate, Pass.GetNextSeasonPassResetTime(isStarter: false));
    }

    /// <summary>Who looks at a pass then is shown what the new season sells: nothing lies behind the player there.</summary>
    [Fact]
    public void APassBelongsToTheSeasonThatRuns()
    {
        Pass.StarterPassStatus = 1;
        hand.Click(Prize(0, SeasonTrack.Premium).Lock);
        hand.Wait(0.5f);
        string rookie = Title();
        MovedClock.GoTo(Save.nextSeasonPassDate.AddSeconds(-1));
        hand.Wait(3);
        hand.Click(Popup<PopupNewSeason>().Find("Panel/Sheet/Go"));
        hand.Wait(1);
        Assert.NotEqual(rookie, Title());
        Assert.Equal(SeasonPassPanel.NameOf(SeasonTrack.Premium), Title());

        static string Title() => Popup<SeasonPassPurchaseDetailController>().Find("Panel/Title/Label")!.Get<Text>()!.Content;
    }

    private static SceneObject Popup<T>() where T : Component => PopupManager.Instance.Object.GetInChildren<T>()!.Object;

    private static RewardItemUI Prize(int step, SeasonTrack track)
    {
        var cells = new List<RewardItemUI>();
        Screen.Object.GetAllInChildren(cells);
        return cells.Find(cell => cell.Step == Pass.rewards[step] && cell.Track == track);
    }
}
