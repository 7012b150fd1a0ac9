/*
 * Runs the asset and catalogue checks over the game's own content and accepts no problem.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class AssetTests
{
    [Fact]
    public void WhatAuthorsWroteHasNoMistakes()
    {
        using var world = new World(1);
        Assert.Empty(AssetCheck.Run().Problems);
        Assert.Empty(CatalogueCheck.Run());
    }
}
