using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class ShipOfferTests
{
    [Fact]
    public void TheGoldForAShipsLevelsIsSoldOnceAndThenNotForDays()
    {
        using var world = new World(1);
        var now = new DateTime(2026, 3, 10);
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        ship.levelEvolution = 5;
        Assert.False(IsOffered());
        save.storyModeData.currentMap = DOOfferLevelupDesign.Instance.activeStage;
        Assert.True(IsOffered());

        var popup = Ask();
        var pack = save.playerData.currentLevelShipOffer[0].offerData;
        int before = save.playerData.gold, price = DOOfferLevelupDesign.Instance.PriceOf(pack.productPackId);
        save.playerData.diamond = price - 1;
        popup.TakeOffer();
        Assert.Equal(before, save.playerData.gold);
        world.Frames(40);
        save.playerData.diamond = price + 7;
        popup.TakeOffer();
        popup.TakeOffer();
        Assert.Equal(7, save.playerData.diamond);
        Assert.Equal(pack.rewards[0].item.quantity, save.playerData.gold - before);
        Assert.Equal(pack.vipPoint, save.playerData.vipData.vipPoint);
        ship.levelEvolution = 6;
        Assert.False(IsOffered());
        now = now.AddDays(3).AddHours(1);
        Assert.True(IsOffered());
        Assert.Empty(world.Log.Errors);

        bool IsOffered() => Ask().Object.Find("Panel/Offer").Active;

        PromptForMoneyController Ask()
        {
            PopupManager.Instance.UnActiveAllPopups();
            ApplicationManager.PromptForOfferGold(ship, 1000);
            world.Frames(30);
            return PopupManager.Instance.Object.GetInChildren<PromptForMoneyController>();
        }
    }
}
