using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class MainButtonTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public MainButtonTests()
    {
        DataManager.ResetToDefault();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(30);
        DataManager.Instance.playerData.staminaInfo.stamina = 0;
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    private static SceneObject ButtonOf(IPopupController popup) => Hand.Choices(popup.Object).Find(static choice => choice is Button { IsMain: true })?.Object;

    /// <summary>Nobody is led past a gift, or to a price that he cannot pay.</summary>
    [Theory]
    [InlineData(true, 0, "Free")]
    [InlineData(true, 9999, "Free")]
    [InlineData(false, 9999, "Large")]
    [InlineData(false, 25, "Small")]
    [InlineData(false, 0, null)]
    public void WithoutFuelItIsWhatHelps(bool hasGift, int diamonds, string main)
    {
        while (!hasGift && FreeOffers.Fuel.IsOpen)
            FreeOffers.Fuel.Use();
        DataManager.Instance.playerData.Diamond = diamonds;
        var popup = ApplicationManager.PromptForBuyStamina(cost: 5);
        world.Frames(30);
        Assert.Equal(main, ButtonOf(popup)?.Parent.Name);
    }

    /// <summary>An egg without a nest opens for nothing with the season's perk.</summary>
    [Theory]
    [InlineData(true, "Free")]
    [InlineData(false, "Open")]
    public void OfTwoWaysToOpenAnEggItIsTheFreeOne(bool hasPerk, string main)
    {
        if (hasPerk)
            DataManager.Instance.playerData.UnlockPerk(ItemInfo.ItemID.EggHatchPerk);
        DataManager.Instance.playerData.Diamond = 9999;
        var popup = PopupManager.Instance.Open<EggDetailController_OpenNowOnly>("popups/full-egg", popup => popup.Init(GameInformation.instance.GetEggInfo(ItemInfo.ItemID.silverEgg), static _ => { }));
        world.Frames(30);
        Assert.Equal(main, ButtonOf(popup).Name);
    }
}
