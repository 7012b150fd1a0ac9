using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class TowerTests : IDisposable
{
    private readonly World world = new(1);

    public TowerTests() => DataManager.Instance = new DataManager();

    public void Dispose() => world.Dispose();

    [Fact]
    public void StartingOverTakesAKeyButNoTimeAndANewTowerBringsAllKeys()
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        var (keys, end) = (tower.currentKey, tower.timeToInActive);
        Assert.False(tower.CanReset);
        for (int used = 1; used <= keys; used++)
        {
            now = now.AddDays(1);
            tower.MoveOn();
            Assert.True(tower.CanReset);
            DataManager.Instance.playerData.Diamond = tower.OtherTower.Price[0].item.quantity;
            Assert.NotNull(tower.OtherTower.Take());
            Assert.Equal((0, keys - used, end), (tower.currentMap, tower.currentKey, tower.timeToInActive));
        }
        tower.MoveOn();
        Assert.False(tower.CanReset);
        now = end.AddDays(1);
        tower.Prepare();
        Assert.Equal((0, keys), (tower.currentMap, tower.currentKey));
    }
}
