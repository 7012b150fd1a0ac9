using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Offers open where they help, and never twice.</summary>
public sealed class OfferScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public OfferScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/menu");
        hand.Wait(3);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>On the map, once after each defeat.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AShipIsOfferedWhatItLacksAfterADefeat(bool hasLost)
    {
        UIStoryMode_Controller.HasLost = hasLost;
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(6);
        Assert.Equal(hasLost, IsOpen<PopupEvolveLevelUpOffer>());
        hand.Press(Key.Escape);
        hand.Wait(1);
        MainMenuScreenController.instance.GoHome();
        hand.Wait(1);
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(6);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>Once for each gift, and not on the day on which another one did.</summary>
    [Fact]
    public void AGiftOpensByItselfOnce()
    {
        foreach (bool opens in (bool[])[true, false])
        {
            Save.dayCounts[DayCounts.PackShown] = 0;
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(3);
            Assert.Equal(opens, IsOpen<PopupNewStarterPack>());
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
        }
    }

    /// <summary>They wait to be looked for, unless a developer wants it otherwise; then each set opens once.</summary>
    [Fact]
    public void SpecialOffersOpenByThemselvesOnlyWhereThatIsSwitchedOn()
    {
        Save.storyModeData.currentMap = 40;
        Save.specialOfferPackData.GenerateSpecialOffer();
        foreach (var (isOn, opens) in new[] { (false, false), (true, true), (true, false) })
        {
            GameSetting.OffersOpenUnasked = isOn;
            Save.dayCounts[DayCounts.PackShown] = Save.dayCounts[DayCounts.GiftShown] = 1;
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(3);
            Assert.Equal(opens, IsOpen<SpecialOfferListController>());
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
        }
    }

    /// <summary>The first tab was empty while others called.</summary>
    [Fact]
    public void OffersOpenWhereSomethingIsLeft()
    {
        Save.storyModeData.currentMap = 40;
        Save.specialOfferPackData.GenerateSpecialOffer();
        var starter = Save.specialOfferPackData.Of(SpecialOfferPackType.Starter)!;
        foreach (bool isLeft in (bool[])[true, false])
        {
            if (!isLeft)
                starter.packs.ForEach(static pack => StoreGoods.Complete(pack.packageId));
            var popup = PopupManager.Instance.OpenFeature<SpecialOfferListController>("popups/offers");
            Assert.Equal(isLeft, popup!.Object.Find("Panel/Tabs/Welcome")!.Get<Toggle>()!.On);
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
        }
    }

    /// <summary>It is the player's, and marked, before anything is shown.</summary>
    [Fact]
    public void AGiftIsGoneFromThePressOn()
    {
        Save.storyModeData.currentMap = 20;
        MainMenuScreenController.instance.GoToScreen(ScreenID.StarterPack);
        hand.Wait(1);
        int open = Save.playerData.newStarterPackData.GetAvailablesPacks().Count;
        Assert.Equal(2, open);
        hand.Click(PopupManager.Instance.Object.GetInChildren<PopupNewStarterPack>()!.Object.Find("Panel/Take")!);
        hand.Wait(0.2f);
        Assert.Single(Save.playerData.newStarterPackData.GetAvailablesPacks());
    }

    [Fact]
    public void AShipComesAtTheLevelThatItsGiftShows()
    {
        Save.storyModeData.currentMap = 20;
        var popup = PopupManager.Instance.OpenFeature<PopupNewStarterPack>("popups/offer-starter", setUp: gift => gift.FirstKey = "wing");
        var texts = new List<Text>();
        popup!.Object.GetAllInChildren(texts);
        var ship = Save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_05)!;
        string shown = texts.Single(text => text.Content.Contains(ship.myInfo.mountName)).Content;
        Assert.NotNull(StoreGoods.Complete("start.wing"));
        Assert.Contains(Markup.ShortLevel(ship.level), shown);
    }

    /// <summary>The way to more diamonds has brought enough of them.</summary>
    [Fact]
    public void WhoFetchesWhatHeLacksFindsThePriceInItsOwnColours()
    {
        Assert.NotNull(Save.playerData.GetEvolveShipOffer(Save.mountData.currentMountDetail, canCreateNew: true));
        Save.playerData.Diamond = 0;
        var popup = PopupManager.Instance.OpenFeature<PopupEvolveLevelUpOffer>("popups/offer-growth");
        hand.Wait(1);
        var take = popup!.Object.Find("Panel/Take")!;
        string lacking = take.Get<Button>()!.Caption;
        hand.Click(take);
        hand.Wait(1);
        Save.playerData.Diamond = 5000;
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Contains(Markup.Lack, lacking);
        Assert.DoesNotContain(Markup.Lack, take.Get<Button>()!.Caption);
        Assert.Equal("primary", take.Get<Button>()!.Role);
    }

    private static bool IsOpen<T>() where T : IPopupController => PopupManager.Instance.Object.GetInChildren<T>() is { IsOpen: true };
}
