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
        var battle = TestBattle.Begin(world);
        var item = battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/" + name), new Vector2(6.5f, 3));
        world.Frames(40);
        Assert.True(item!.isInstalled, "it is lost at once");
        Assert.True(item.Object.Position.X < 3, $"it is at {item.Object.Position}");
    }
}
