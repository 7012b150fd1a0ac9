using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RewardCellTests : IDisposable
{
    private readonly World world = new(1);
    private readonly RewardCellController cell;

    public RewardCellTests()
    {
        DataManager.ResetToDefault();
        cell = Assets.Load<Template>("ui/reward-cell-named").Instantiate<RewardCellController>(Canvas.Create("Screen").Object);
    }

    private string Amount => cell.Object.Find("Amount").Get<Text>().Content;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData(ItemInfo.ItemID.gold, 12_499, "", 1, 0, "12.4K")]
    [InlineData(ItemInfo.ItemID.Revive_Ticket, 2, "", 3, 0, "x2")]
    [InlineData(ItemInfo.ItemID.Random_DroneShard_4, 3, "", 3, 4, "x3")]
    [InlineData(ItemInfo.ItemID.Random_Equipment_5_Star, 1, "", 5, 5, "x1")]
    [InlineData(ItemInfo.ItemID.Random_Drone_1_Star, 0, "", 1, 1, "")]
    [InlineData(ItemInfo.ItemID.Random_ShipShard_SR, 5, "", 3, 0, "x5")]
    [InlineData(ItemInfo.ItemID.Equipment_Weapon_03, 1, "5", 5, 5, "x1")]
    [InlineData(ItemInfo.ItemID.PET_05, 1, "6", 6, 6, "x1")]
    public void ItemsShowWhatTheyStandFor(ItemInfo.ItemID id, int quantity, string extent, int plate, int stars, string amount)
    {
        cell.SetData(new StackableItemData(id, quantity, extent));
        Assert.Equal((plate, stars, amount), (cell.Rarity, cell.Stars, Amount));
    }

    [Fact]
    public void ACellForgetsTheRewardBefore()
    {
        cell.SetData(new WSRewardData(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 7 }) { petCount = 4 });
        Assert.Equal((7, 7, "x4", "Pod"), (cell.Rarity, cell.Stars, Amount, cell.Name));
        Assert.True(cell.Object.Find("Light").Active);
        cell.SetData(new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 1)) { minMaxValue = new(10, 20) });
        Assert.Equal((1, 0, "10 ~ 20", "Gold"), (cell.Rarity, cell.Stars, Amount, cell.Name));
        Assert.False(cell.Object.Find("Light").Active);
        cell.AddQuantity(new(new StackableItemData(ItemInfo.ItemID.gold, 4)));
        Assert.Equal("5", Amount);
        Assert.Equal(
            [true, false, false],
            new WSRewardData[] { new(ItemInfo.ItemID.gold, 7), new(ItemInfo.ItemID.diamond, 4), new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03 }) }.Select(cell.IsTheSame));
    }
}
