using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FuelPromptTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public FuelPromptTests()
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

    /// <summary>Nobody is led past a gift, or to a price that he cannot pay.</summary>
    [Theory]
    [InlineData(true, 0, "Free")]
    [InlineData(true, 9999, "Free")]
    [InlineData(false, 9999, "Large")]
    [InlineData(false, 25, "Small")]
    [InlineData(false, 0, null)]
    public void TheMainButtonIsTheOneThatHelps(bool hasGift, int diamonds, string main)
    {
        while (!hasGift && FreeOffers.Fuel.IsOpen)
            FreeOffers.Fuel.Use();
        DataManager.Instance.playerData.Diamond = diamonds;
        var popup = ApplicationManager.PromptForBuyStamina(cost: 5);
        world.Frames(30);
        Assert.Equal(main, Hand.Choices(popup.Object).Find(static choice => choice is Button { IsMain: true })?.Object.Parent.Name);
    }
}
