using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The Super Bonus with the mouse, from the shop.</summary>
public sealed class SuperBonusScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public SuperBonusScreenTests() => hand = new(world);

    private static SuperBonusData Bonus => DataManager.Instance.shopData.superBonusData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Who closes it while the cards are mixed has paid nothing; the gift of the card that was pressed is his before he sees it.</summary>
    [Fact]
    public void ACardIsPaidWhenItIsChosen()
    {
        OpenCards();
        Assert.Equal(9, Gifts.Select(gift => gift.Object.LocalPosition).Distinct().Count());
        hand.Click(Find("Start"));
        hand.Wait(0.8f);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((10, 0), (Bonus.ticket, Bonus.numberOfRewardCollected));

        hand.Click(world.Root.GetInChildren<ShopPanelRowSuperBonusController>()!.Object.FindDeep("See"));
        hand.Wait(1);
        hand.Click(Find("Start"));
        hand.Wait(2);
        hand.Click(Gifts[5].Object);
        hand.Wait(0.1f);
        Assert.Equal((7, 1), (Bonus.ticket, Bonus.numberOfRewardCollected));
        Assert.True(Bonus.rewards[5].isReceived);
        hand.Wait(5);
        Assert.Equal(9, Gifts.Select(gift => gift.Object.LocalPosition).Distinct().Count());
    }

    /// <summary>The card shows the drone, the hangar does not.</summary>
    [Fact]
    public void ADroneThatFindsNoRoomIsToldOf()
    {
        OpenCards();
        while (DataManager.Instance.petData.totalPetSlotsEmpty > 0)
            DataManager.Instance.petData.AddNewPet(IPetInfo.PetType.Pet_01, 1);
        Bonus.rewards.ForEach(static reward => reward.isReceived = reward.rewardData!.type != WSRewardData.RewardType.pet);
        hand.Click(Find("Start"));
        hand.Wait(2);
        hand.Click(Gifts.Find(gift => !gift.IsReceived)!.Object);
        hand.Wait(2);
        Assert.StartsWith(Terms.Get("UI/checkMailBox"), PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words);
    }

    /// <summary>The gifts change below the cards, so whoever has mixed them on Sunday sees what he chooses among, and has paid nothing.</summary>
    [Fact]
    public void CardsThatWereMixedLieOpenOnMonday()
    {
        double start = 0;
        world.Clock.Trusted = () => new DateTime(2026, 3, 16, 3, 59, 56).AddSeconds(start > 0 ? world.Clock.RealNow - start : -60);
        OpenCards();
        start = world.Clock.RealNow;
        hand.Click(Find("Start"));
        hand.Wait(2);
        Assert.Null(Find("Start"));
        var sunday = Bonus.rewards;
        hand.Wait(3);
        Assert.NotSame(sunday, Bonus.rewards);
        Assert.NotNull(Find("Start"));
        Assert.All(Gifts, gift => Assert.True(gift.Gift.Object.ActiveInScene));
        hand.Click(Gifts[5].Object);
        hand.Wait(1);
        Assert.Equal((10, 0), (Bonus.ticket, Bonus.numberOfRewardCollected));
    }

    private void OpenCards()
    {
        Scenes.LoadNow("gallery/menu");
        hand.Wait(0.5f);
        DataManager.Instance.storyModeData.currentMap = 70;
        Bonus.ticket = 10;
        MainMenuScreenController.instance.GoToScreen(ScreenID.ShopPet);
        hand.Wait(1);
        MainMenuScreenController.instance.Object.GetInChildren<ShopPanelController>()!.GoToTab(ShopTabId.Gacha, atOnce: true);
        hand.Wait(0.5f);
        hand.Click(world.Root.GetInChildren<ShopPanelRowSuperBonusController>()!.Object.FindDeep("See"));
        hand.Wait(1);
    }

    private List<SuperBonusPanelRewardCellController> Gifts
    {
        get
        {
            var gifts = new List<SuperBonusPanelRewardCellController>();
            world.Root.GetAllInChildren(gifts, includeInactive: false);
            return gifts;
        }
    }

    private SceneObject Find(string name) => world.Root.FindDeep(name, includeInactive: false);
}
