using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PatrolTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public PatrolTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 40;
        Patrol.GoOn();
    }

    private static DataManager Save => DataManager.Instance;

    private static ShipPatrolData Patrol => ShipPatrolStorage.Instance.Data;

    private static int Gold => (int)Patrol.AmountOf(ShipPatrolTable.Instance.items[0]);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Ten hours fill the hold. A clock that goes back stops the ships until it has caught up, and takes nothing.</summary>
    [Theory]
    [InlineData("0", 0, false)]
    [InlineData("5", 5, false)]
    [InlineData("3 4", 7, false)]
    [InlineData("11", 10, true)]
    [InlineData("6 300", 10, true)]
    [InlineData("4 -30 2", 4, false)]
    [InlineData("4 -30 30 -9 11", 6, false)]
    public void TheHoldFillsWhileTheGameIsClosed(string hours, double filled, bool isFull)
    {
        foreach (string step in hours.Split(' '))
        {
            now = now.AddHours(double.Parse(step));
            Restart.Now();
        }
        Assert.Equal((filled, isFull), (Math.Round(Patrol.HoursFilled, 3), Patrol.IsFull));
        Assert.Equal(Math.Floor(Patrol.PerHour(ShipPatrolTable.Instance.items[0]) * filled), Gold);
    }

    /// <summary>The hold has a file of its own. When the program ends before the player's was written, nothing has come, and it is as full as before.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatIsCollectedComesOnce(bool isWritten)
    {
        now = now.AddHours(9);
        (int owned, int held, string before) = (Save.playerData.gold, Gold, DataManager.GenerateDataJsonString());
        Assert.NotNull(Patrol.Collect.Take());
        Restart.With(isWritten ? DataManager.GenerateDataJsonString() : before);
        Assert.Equal((owned + held, isWritten ? 0 : held), (Save.playerData.gold + Gold, Gold));
        Assert.Equal(!isWritten, Patrol.Collect.IsOpen);
        now = now.AddHours(1);
        Assert.NotNull(Patrol.Collect.Take());
        Restart.Now();
        Assert.Equal(0, Gold);
    }

    [Fact]
    public void WhatIsLessThanOneStaysForTheNextTime()
    {
        var shards = ShipPatrolTable.Instance.items.Find(goods => goods.itemId == ItemInfo.ItemID.Shard_Fire);
        int collected = 0;
        for (int day = 0; day < 10; day++)
        {
            for (int visit = 0; visit < 4; visit++)
            {
                now = now.AddHours(6);
                collected += Patrol.Collect.Take()!.Sum(thing => thing.item.infoId == shards.itemId ? thing.item.quantity : 0);
            }
        }
        Assert.Equal((int)(Patrol.PerHour(shards) * 240), collected);
    }

    [Fact]
    public void QuickPatrolsAddHoursUntilTheHoldIsFull()
    {
        int patrols = 0;
        while (Patrol.QuickPatrol.Take() != null)
            patrols++;
        // Three at once fit in, the fourth fills the hold to the brim.
        Assert.Equal((2, 10.0), (patrols, Patrol.HoursFilled));
        Patrol.Collect.Take();
        Assert.Null(Patrol.QuickPatrol.Take());
        now = now.AddDays(1);
        ApplicationManager.SetServerDate(now);
        Patrol.Collect.Take();
        Assert.NotNull(Patrol.QuickPatrol.Take());
    }

    /// <summary>The hold is nearly full, and the button says "+3 hours".</summary>
    [Fact]
    public void AQuickPatrolBringsAllItsHours()
    {
        now = now.AddHours(Patrol.Level.hours - 0.1);
        var goods = ShipPatrolTable.Instance.items;
        var before = goods.ConvertAll(Patrol.AmountOf);
        Assert.NotNull(Patrol.QuickPatrol.Take());
        Assert.All(goods.Zip(before), each => Assert.Equal(Patrol.PerHour(each.First) * ShipPatrolData.QuickHours, Patrol.AmountOf(each.First) - each.Second, 0.001));
        Assert.True(Patrol.IsFull);
    }

    /// <summary>What has been gathered by then stays at the smaller rate.</summary>
    [Fact]
    public void TheStoryBringsMoreShips()
    {
        now = now.AddHours(6);
        var shards = ShipPatrolTable.Instance.items[1];
        double gathered = Patrol.AmountOf(shards), rate = Patrol.PerHour(shards);
        Save.storyModeData.currentMap = 80;
        Assert.True(Patrol.HasGrown);
        Patrol.GoOn();
        Assert.Equal((8, false, gathered, 12), (Patrol.level, Patrol.HasGrown, Patrol.AmountOf(shards), Patrol.Level.hours));
        Assert.True(Patrol.PerHour(shards) > rate);
    }
}
