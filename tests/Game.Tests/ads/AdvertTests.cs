using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>When adverts would come, if somebody showed them, and what is told of them and of packs.</summary>
public sealed class AdvertTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Listener heard = new();

    public AdvertTests()
    {
        DataManager.Instance = new();
        world.Set<IAnalyticsSink>(heard);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Map of the story, battles since the last one, seconds since the start.</summary>
    [Theory]
    [InlineData(3, 5, 500, "", "canShow = 0")]
    [InlineData(2, 5, 500, "endless", null)]
    [InlineData(40, 5, 500, "", null)]
    [InlineData(40, 1, 500, "", "enterBattle = 1 < 2")]
    [InlineData(40, 5, 20, "", "time from start = 20 < 30")]
    [InlineData(40, 5, 500, "revive", null)]
    [InlineData(40, 5, 500, "additional_reward_story", "watch rv box")]
    [InlineData(40, 5, 500, "coin_drop_story_mode", "watch rv gold bonus")]
    [InlineData(40, 5, 500, "odyssey_thalvane_double_medal", "watch rv gold bonus")]
    [InlineData(40, 5, 500, "pays", "paid user")]
    [InlineData(40, 5, 500, "card", "paid user")]
    public void AnAdvertComesOnlyWhereItMay(int map, int battles, int seconds, string what, string reason)
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        _ = DateTimeHelper.Instance.StartGameTimestamp;
        now = now.AddSeconds(seconds);
        (Save.storyModeData.currentMap, Save.countGamePlayToShowVideoAds, Save.isPayingUser) = (map, battles, what == "pays");
        if (what == "card")
            DataHelper.PurchasePremiumCard(Save, GameConstant.CARD_PREMIUM_ID);
        else
            InterstitialAdHelper.Instance.Watched(what);
        Assert.Equal(reason, InterstitialAdHelper.Instance.ReasonToSkip(NewAdsRuleHelper.Interstitial, isStory: what != "endless", isWin: true));
    }

    /// <summary>Whoever waits is answered once, whatever the network does, and two minutes have no second advert.</summary>
    [Theory]
    [InlineData(AdResult.Closed, 2)]
    [InlineData(AdResult.Failed, 0)]
    [InlineData(AdResult.NotReady, 0)]
    public void PatienceIsPaidOnce(AdResult result, int diamonds)
    {
        LetAdvertsCome(result);
        var answers = new List<bool>();
        for (int battle = 0; battle < 2; battle++)
        {
            InterstitialAdHelper.Instance.CheckAndShowAds(isStory: true, isWin: true, answers.Add);
            // Nobody is warned of what is not there.
            Assert.True(result != AdResult.NotReady || answers.Count == battle + 1);
            world.Frames(200);
            PopupManager.Instance.CloseAll();
            world.Frames(60);
        }
        Assert.Equal([diamonds > 0, false], answers);
        Assert.Equal((diamonds, 1, 1, 1), (Save.playerData.diamond, Time.Scale, AudioManager.instance.musicVolumeScale, AudioManager.instance.soundVolumeScale));
        Assert.Equal(diamonds > 0 ? 1 : 0, heard.Told.Count(told => told.Name == "ad_interstitial_show_1"));
    }

    /// <summary>Whoever closes one and begins the next at once hears neither, and afterwards all as loud as before.</summary>
    [Fact]
    public void AdvertsOneAfterTheOtherAreSilent()
    {
        var patient = new Patient();
        world.Set<IQvAdsMediation>(patient);
        for (int i = 0; i < 3; i++)
        {
            QvAdsHelper.Instance.Show(AdKind.Rewarded, "place", _ => { });
            world.Frames(60);
            Assert.Equal((0, 0), (AudioManager.instance.musicVolumeScale, AudioManager.instance.soundVolumeScale));
            patient.Done(AdResult.Closed);
            world.Frames(6);
        }
        world.Frames(60);
        Assert.Equal((1, 1), (AudioManager.instance.musicVolumeScale, AudioManager.instance.soundVolumeScale));
    }

    /// <summary>The key would close what the advert stands in front of, or leave the battle that it brings the player back to.</summary>
    [Fact]
    public void EscapeWaitsForTheEndOfAnAdvert()
    {
        world.Set<IQvAdsMediation>(new PlainAds());
        var hand = new Hand(world);
        PopupManager.Instance.CreatePopupMessage("a", "b", Constant.kOk);
        hand.Wait(1);
        QvAdsHelper.Instance.Show(AdKind.Rewarded, "place", _ => { });
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.True(PopupManager.Instance.HasActivePopup);
        world.Root.GetInChildren<PlainAdvert>()!.OnClose();
        hand.Wait(1);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>The warning sells the card that spares the player the advert. The game goes on when he has seen what it brings.</summary>
    [Fact]
    public void WhoBuysTheCardInsteadSeesWhatItBrings()
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableWarningBeforeFSAds, "1");
        LetAdvertsCome(AdResult.Closed);
        var hand = new Hand(world);
        var answers = new List<bool>();
        InterstitialAdHelper.Instance.CheckAndShowAds(isStory: true, isWin: true, answers.Add);
        hand.Wait(1);
        hand.Click(world.Root.GetInChildren<CardOffer>()!.Object.FindDeep("Buy", includeInactive: false)!);
        hand.Wait(3);
        Assert.Equal((true, 0), (PopupManager.Instance.HasActivePopup, answers.Count));
        Assert.True(hand.Until(() => answers.Count > 0, 20, () => hand.Press(Key.Escape)));
        Assert.Equal((false, false), (answers.Single(), PopupManager.Instance.HasActivePopup));
        Assert.Equal(("story_map_result", "pack"), (heard.Told.Last(report => report.Name == "iap_click").Values["placement"], heard.Told.Last(report => report.Name == "iap_click").Values["show_type"]));
        Assert.DoesNotContain(heard.Told, told => told.Name == "ad_interstitial_show");
    }

    /// <summary>Whoever goes on to the ships hears them at home, once.</summary>
    [Fact]
    public void ThanksCanWait()
    {
        LetAdvertsCome(AdResult.Closed);
        bool isAnswered = false;
        InterstitialAdHelper.Instance.CheckAndShowAds(isStory: true, isWin: true, _ => isAnswered = true, thanksAtHome: true);
        world.Frames(200);
        Assert.Equal((true, 2, false), (isAnswered, Save.playerData.diamond, PopupManager.Instance.HasActivePopup));
        Assert.NotNull(InterstitialAdHelper.Instance.ThankAtHome());
        Assert.True(PopupManager.Instance.HasActivePopup);
        Assert.Null(InterstitialAdHelper.Instance.ThankAtHome());
    }

    /// <summary>It leads to the cards, and so it is there where they can be shown.</summary>
    [Fact]
    public void TheStripCanBeClosedAtHomeAlone()
    {
        Scenes.LoadNow("gallery/late");
        world.Frames(30);
        Assert.True(BannerAdHelper.CanClose);
        TestBattle.Begin(world);
        Assert.False(BannerAdHelper.CanClose);
    }

    /// <summary>Whoever shows one has only to say how high it is.</summary>
    [Fact]
    public void HomeEndsAtTheStripAndItsButtonLeadsToTheCard()
    {
        Scenes.LoadNow("gallery/late");
        world.Frames(60);
        var menu = MainMenuScreenController.instance.Object;
        float foot = Foot();
        var network = new Network(AdResult.Closed) { HeightOfBanner = 88 };
        world.Set<IQvAdsMediation>(network);
        world.Frames(60);
        Assert.Equal(foot + 88 / View.CanvasScale, Foot(), 0.01f);

        var close = world.Root.Find("banner-close/Close");
        Assert.True(Hand.Reaches(close));
        new Hand(world).Click(close);
        world.Frames(60);
        Assert.Equal((PremiumCardPanel.Way.ClosedBanner, false), (PremiumCardPanel.OpenedFrom, close.Active));
        network.HeightOfBanner = 0;
        world.Frames(60);
        Assert.Equal(foot, Foot(), 0.01f);

        float Foot() => menu.Frame.WorldMiddle.Y - menu.Frame.Size.Y * menu.LocalScale.Y / 2;
    }

    [Theory]
    [InlineData(AdResult.Rewarded, "ad_start")]
    [InlineData(AdResult.Closed, "ad_start ad_closed_no_rwd")]
    [InlineData(AdResult.NotReady, "")]
    public void AFilmIsToldFromItsBeginning(AdResult result, string told)
    {
        world.Set<IQvAdsMediation>(new Network(result));
        QvAdsHelper.Instance.Show(AdKind.Rewarded, FreeOffers.VolcanoFuel.Film!, _ => { });
        Assert.Equal(told, string.Join(' ', heard.Told.Select(report => report.Name)));
        Assert.All(heard.Told.Take(1), start => Assert.Equal("wing", start.Values["placement"]));
    }

    /// <summary>Tables say "ads:0" as well. Videos pay for one after the other, also where several are left.</summary>
    [Fact]
    public void WhatCostsAVideoCostsOne()
    {
        var good = new Deal("trial") { Goods = [new(ItemInfo.ItemID.gold, 5)] }.ForVideos(new(PriceInfo.Currency.ads, 0), "place");
        Assert.Equal(int.MaxValue, good.Alike);
        world.Set<IQvAdsMediation>(new Network(AdResult.Closed));
        Assert.Equal((1, "place", false), (good.Alike, good.Film!.Place, good.IsStep));
        Purchase.Start(good);
        Assert.Equal(0, Save.playerData.gold);
    }

    /// <summary>The store's answer ends what the button began.</summary>
    [Theory]
    [InlineData(true, "iap_show iap_click iap_purchase iap_transaction_complete_1 iap_transaction_complete revenue_generated")]
    [InlineData(false, "iap_show iap_click iap_close iap_transaction_failed")]
    public void APackLeavesItsWayInTheReports(bool pays, string told)
    {
        world.Set<IStore>(new Shop(pays));
        TallyHiveController.Instance.LogIAPShow("Monthly_card");
        PremiumCardPanel.OpenedFrom = PremiumCardPanel.Way.ClosedBanner;
        Purchase.Start(StoreGoods.Find(GameInformation.instance.GetCardInfo(GameConstant.CARD_PREMIUM_ID).IapPackId), shows: false);
        world.Frames(5);
        var reports = heard.Told.Where(report => report.Name.StartsWith("iap_") || report.Name == "revenue_generated").ToList();
        Assert.Equal(told, string.Join(' ', reports.Select(report => report.Name)));
        Assert.Equal(pays ? [1] : [], heard.Told.Where(report => report.Name == "monthly_card_purchased").Select(report => report.Values["prompted"]));
        // The days since the last purchase are counted from here.
        Assert.Equal(pays ? 1 : 0, Save.playerData.listPurchasedIAP?.Count ?? 0);
        Assert.All(reports[..3], report => Assert.Equal(("home_icon", "shop"), (report.Values["placement"], report.Values["show_type"])));
    }

    [Fact]
    public void EachMarkOfRevenueIsToldOnce()
    {
        PersonalizeController.TrackRevenue(1.2, "ads");
        Assert.Equal(10, Marks());
        PersonalizeController.TrackRevenue(0.2, "ads");
        Assert.Equal(10, Marks());
        // Another game on the same device.
        DataManager.Instance = new();
        PersonalizeController.TrackRevenue(1.5, "ads");
        Assert.Equal((11, 11), (Marks(), Save.PersonalizedData.accumulatedHistory.Count));

        int Marks() => heard.Told.Count(report => report.Name.StartsWith("revenue_accumulated"));
    }

    private void LetAdvertsCome(AdResult result)
    {
        _ = DateTimeHelper.Instance.StartGameTimestamp;
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddSeconds(60));
        world.Set<IQvAdsMediation>(new Network(result));
        (Save.storyModeData.currentMap, Save.countGamePlayToShowVideoAds, Save.playerData.Diamond) = (40, 5, 0);
    }

    private sealed class Network(AdResult result) : IQvAdsMediation
    {
        public float HeightOfBanner { get; set; }

        public bool IsReady(AdKind kind) => result != AdResult.NotReady;

        public void Show(AdKind kind, string placement, Action<AdResult> done) => done(result);
    }

    /// <summary>Waits until it is told how the advert ended.</summary>
    private sealed class Patient : IQvAdsMediation
    {
        public Action<AdResult> Done { get; private set; }

        public bool IsReady(AdKind kind) => true;

        public void Show(AdKind kind, string placement, Action<AdResult> done) => Done = done;
    }

    private sealed class Shop(bool pays) : IStore
    {
        public void Buy(string productId, Action<bool> done) => done(pays);

        public float PriceOf(string productId) => 4.99f;
    }
}
