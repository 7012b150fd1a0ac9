/*
 * Checks the hunt on which ships are sent to lands: their power, the badge that calls the player,
 * the draw of rewards, and what becomes of a running hunt when the newer kind takes over. Each
 * test begins with a reset save and changes ships, lands or reward tables directly before it asks
 * for the result. An error in the log fails a test when it is disposed.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What a ship finds on a land.</summary>
public sealed class ShipHuntTests : IDisposable
{
    private readonly World world = new(1);

    public ShipHuntTests() => DataManager.ResetToDefault();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>One star and level 10 make 600.</summary>
    [Theory]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.wood, 780)]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.fire, 600)]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.ice, 420)]
    [InlineData(IMountInfo.MountType.Pombrel_09, TreasureLandType.wood, 780)]
    [InlineData(IMountInfo.MountType.Pombrel_09, TreasureLandType.fire, 780)]
    public void ElementsDecide(IMountInfo.MountType type, TreasureLandType land, int power)
    {
        var ship = DataManager.Instance.mountData.GetMountDetail(type);
        (ship.levelEvolution, ship.level) = (1, 10);
        // The land turns the 600 by three tenths either way: 780 where the element suits it, 420
        // where it does not, and 600 otherwise. The last ship is at 780 on both lands tested.
        Assert.Equal(power, new TreasureLandData("1", land).PowerOf(ship));
    }

    /// <summary>With two ships. The first place is open from the start.</summary>
    [Theory]
    [InlineData(false, TreasureLandData.Status.New, 1, NoticeBadgeType.Red)]
    [InlineData(true, TreasureLandData.Status.New, 1, NoticeBadgeType.Green)]
    [InlineData(true, TreasureLandData.Status.New, 2, NoticeBadgeType.None)]
    [InlineData(true, TreasureLandData.Status.Hunting, 1, NoticeBadgeType.None)]
    [InlineData(true, TreasureLandData.Status.FinishHunting, 2, NoticeBadgeType.Green)]
    public void ALandCallsWhileSomethingCanBeDone(bool isExplained, TreasureLandData.Status status, int away, NoticeBadgeType expected)
    {
        var save = DataManager.Instance;
        save.didShowTreasureHuntTutorial = isExplained;
        var ships = save.mountData.listMountDetail;
        // The first two ships are owned and the rest are not, whatever the reset save holds.
        for (int i = 0; i < ships.Count; i++)
            ships[i].hasSummoned = i < 2;
        // The ships that are away take lands from the second on, so the first is free for the
        // status under test. With two away nobody is left for a new land, but a finished one still
        // calls.
        var lands = save.treasureHuntData.treasureLandDatas;
        for (int i = 0; i < away; i++)
            (lands[i + 1].status, lands[i + 1].mountType) = (TreasureLandData.Status.Hunting, ships[i].mountType);
        lands[0].status = status;
        Assert.Equal(expected, save.treasureHuntData.Notice);
    }

    [Fact]
    public void ALandCanHaveATableOfItsOwn()
    {
        // One table from which one thing is drawn; without arguments it is empty.
        static TreasureLandRewardInfo OneOf(params ItemIdAndWeight[] things) => new() { reward = [.. things] };
        var land = GameInformation.instance.treasureHuntInfo.treasureLands.Find(land => land.type == TreasureLandType.ice);
        // Gold has no weight, so the first table must give diamonds, and the empty second one adds
        // nothing. The fire land keeps the common tables and gives three rewards.
        land.defaultReward = [OneOf(new() { itemId = ItemInfo.ItemID.gold, weight = 0 }, new() { itemId = ItemInfo.ItemID.diamond, weight = 1 }), OneOf()];
        Assert.Equal([ItemInfo.ItemID.diamond], new TreasureLandData("1", TreasureLandType.ice).rewards);
        Assert.Equal(3, new TreasureLandData("2", TreasureLandType.fire).rewards.Count);
    }

    /// <summary>Ships were digging when the drones took over: that comes once.</summary>
    [Fact]
    public void WhatShipsHaveFoundIsNotLost()
    {
        var save = DataManager.Instance;
        // The hunt has only begun when the drones take over, and its goods must come nevertheless.
        save.treasureHuntData.treasureLandDatas[0].StartHunting(save.mountData.currentMountDetail, 1200);
        // Both are read before the change, since the goods are gone from the land afterwards.
        int gold = save.playerData.gold, found = save.treasureHuntData.treasureLandDatas[0].Goods.Find(thing => thing.item.infoId == ItemInfo.ItemID.gold).item.quantity;
        for (int start = 0; start < 2; start++)
        {
            // Setting null makes the getter build the new hunt, which pays out the old one. In the
            // second round the gold must stay as it is, because the land was already emptied.
            save.treasureHuntV2Data = null;
            Assert.NotNull(save.treasureHuntV2Data);
            Assert.Equal(gold + found, save.playerData.gold);
        }
    }
}
