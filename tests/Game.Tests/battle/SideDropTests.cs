using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SideDropTests : IDisposable
{
    private readonly World world = new(seed: 4);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("coin-100")]
    [InlineData("egg")]
    [InlineData("level")]
    public void WhatFallsBeyondASideComesIn(string name)
    {
        var item = Drop(name, new(6.5f, 3));
        Assert.True(item.Object.Position.X < 3, $"it is at {item.Object.Position}");
    }

    /// <summary>Its foe fell low, and throws as far down as up.</summary>
    [Fact]
    public void WhatIsThrownBelowTheViewComesDownWithinIt()
    {
        var item = Drop("token", new(0, -4.6f), new(1, -6.6f));
        Assert.True(item.Object.Position.Y > -5.2f, $"it is at {item.Object.Position}");
    }

    /// <summary>A magnet has it at once.</summary>
    [Fact]
    public void WhatIsDrawnInFromBeyondASideArrives()
    {
        var item = Drop("coin-100", new(6.5f, 3), frames: 0);
        item.SetUpAbsorbed();
        world.Frames(20);
        Assert.True(item.isInstalled && item.Object.Position.X < 1, $"it is at {item.Object.Position}");
    }

    private ItemController Drop(string name, Vector2 place, Vector2 thrownTo = default, int frames = 40)
    {
        var battle = TestBattle.Begin(world);
        var item = battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/" + name), place, thrownTo);
        world.Frames(frames);
        Assert.True(item!.isInstalled, "it is lost at once");
        return item;
    }
}
