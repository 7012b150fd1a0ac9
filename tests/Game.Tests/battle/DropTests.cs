using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DropTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("battle/items/coin-1", false, 5)]
    [InlineData("battle/items/coin-1", true, 5)]
    [InlineData("battle/items/level", false, 1)]
    [InlineData("battle/items/level", true, 1)]
    public void CoinsComeInNumbersOfAllElseThereIsOne(string item, bool isBurst, int expected)
    {
        var items = new SceneObject("Items").Add<ItemManager>();
        List<ItemTypeDrop> drops = [new() { item = Load(item) }];
        if (isBurst)
            items.CreateItemsWithDelay(drops, 5, default);
        else
            items.CreateItems(drops, 5, default);
        world.Frames(30);
        Assert.Equal(expected, Pools.Of(Constant.poolNameItem).CountSpawned);
        world.Frames(1200);
        Assert.Equal(0, Pools.Of(Constant.poolNameItem).CountSpawned);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void StrongerEnemiesDropRicherCoins()
    {
        var holder = Load("battle/items/coins").Get<ItemHolderController>();
        float Worth(int level) => Enumerable.Range(0, 400).Average(_ => (float)holder.GetCurrentPrefab(level).Get<ItemGoldController>().goldBonus);
        Assert.InRange(Worth(1), 1, 2.2f);
        Assert.True(Worth(80) > 2 * Worth(1));
    }

    private static Template Load(string path) => Assets.Load<Template>(path);
}
