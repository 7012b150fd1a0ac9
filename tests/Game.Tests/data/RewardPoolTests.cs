/*
 * Follows the texts of reward pools from reading to giving: a text becomes rows, a row is drawn by
 * weight or taken by index, and RewardPool.ToRewards makes goods of it. Further tests cover how
 * amounts grow with the story, the draw of the daily shop, the guarantee of ship chests and the
 * prices of the egg shop. Tests make their own World where they need one, and those that depend on
 * progress put in a save and set currentMap before they draw.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class RewardPoolTests
{
    /// <summary>
    /// Rows are parted by slashes and fields by colons: item, quantity, weight, extra text. Angle
    /// brackets hold several items in one row: "&lt;1:10,2:20&gt;:30" is two items, two quantities
    /// and a weight of 30. An empty piece is left out and logged, so "1:5:10//2:5:10/" has two
    /// errors. A number that can't be read counts as 0 without an error, which makes gold of the
    /// item "x".
    /// </summary>
    [Theory]
    [InlineData(null, "", 0)]
    [InlineData("", "", 1)]
    [InlineData("1:100:50", "diamond x100 w50", 0)]
    [InlineData("1:100:50:abc", "diamond x100 w50 abc", 0)]
    [InlineData("[petshardx20]:3:10:abc", "none/PetShardX20 x3 w10 abc", 0)]
    [InlineData("<1:10,2:20>:30", "diamond bronzeKey x10 x20 w30", 0)]
    [InlineData("<1:10,2:20>", "diamond x10 w0", 0)]
    [InlineData("<[DiamondX5]:5,4:2>:7", "socialPoint/DiamondX5 x5 x2 w7", 0)]
    [InlineData("<1,2>:30", "", 0)]
    [InlineData("1:5:10//2:5:10/", "diamond x5 w10; bronzeKey x5 w10", 2)]
    [InlineData("5: abc :10", "stamina x0 w10", 0)]
    [InlineData("x:5:10", "gold x5 w10", 0)]
    public void PoolTextsAreRead(string text, string rows, int errors)
    {
        using var world = new World(1);
        // Writes each row as one text to compare. The list of random types can be null, and
        // TrimEnd drops the blank where a row has no extra text.
        var read = FBUtils.GetConvertedPool(text).Select(row =>
            string.Join(' ', row.listItemId) + string.Concat((row.lisstItemProfileId ?? []).Select(type => $"/{type}"))
            + string.Concat(row.listItemQuantity.Select(quantity => $" x{quantity}")) + $" w{row.weight} {row.ExtentData}".TrimEnd());
        Assert.Equal(rows, string.Join("; ", read));
        Assert.Equal(errors, world.Log.Errors.Count);
    }

    [Theory]
    [InlineData("0:100:1", false, 110)]
    [InlineData("12512:2:1", false, 2)]
    [InlineData("12512:2:1", true, 12)]
    [InlineData("0:100:1", true, 110)]
    [InlineData("[DiamondX5]:2:1", true, 2)]
    public void WhatIsDrawnGrowsWithTheStory(string pool, bool growsAll, int quantity)
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        DataManager.Instance.storyModeData.currentMap = 10;
        // At map 10 the offset adds 10 / 5 * 5 = 10. Gold grows by it in any case, item 12512 only
        // with growsAll, and a random type not even then.
        Assert.Equal(quantity, RewardPool.Draw(pool, new() { offset = "0:99:5", stageRatio = 5 }, givesShips: false, growsAll).Rewards[0].item.quantity);
    }

    /// <summary>Gold, now and then diamonds, and always something for the squad.</summary>
    [Fact]
    public void EveryGiftBoxHoldsStonesOrGear()
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var boxes = Enumerable.Range(0, 200).Select(_ => GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.GenerateRewards()).ToList();
        // What is for the squad comes last in a box, so only the last reward is looked at.
        Assert.All(boxes, box => Assert.True(box[^1].equipment != null || ItemInfo.ItemTypeForId(box[^1].item.infoId) == ItemType.MountSoulStone));
        // The bounds are wide because the boxes are drawn: gear may be in 25 to 55 percent of
        // them.
        Assert.InRange(boxes.Count(box => box[^1].equipment != null), 50, 110);
    }

    [Theory]
    [InlineData("[PetShardX40]", "Shard_")]
    [InlineData("[SoulStoneX5]", "SoulStone_")]
    [InlineData("[Lumeling4Star]", "3 x PetFoodExp 4")]
    [InlineData("[Equipment5Star]", "3 x Legendary")]
    [InlineData("[GoldPackX20K]", "gold 3")]
    [InlineData("[RarePetEgg]", "petEgg2 3")]
    [InlineData("[DusklingShardX50]", "Shard_Glimmerkin_PetFoodSkill 3")]
    [InlineData("[ShipReward]:3:1:7", "ship 7")]
    [InlineData("[ShipReward]:3:1:999", "nothing")]
    [InlineData("[ShipReward]", "nothing")]
    public void ARandomTypeIsDrawnWhenItIsGiven(string pool, string expected)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        // A short text gets a quantity of 3 and a weight of 1. The ship rows bring their own
        // fields, as the number of the ship stands in the extra text.
        var row = RewardPool.Parse(pool.Contains(':') ? pool : pool + ":3:1")[0];
        // The row still holds the random type; the goods are chosen in this call. A ship number
        // that is unknown or missing ends in a reward without contents, the last arm below.
        string given = Assert.Single(RewardPool.ToRewards(row, new(1), 0.4f, givesShips: true)) switch
        {
            { item: { } item } => $"{item.infoId} {item.quantity}",
            { pet: { } drone, petCount: var count } => $"{count} x {drone.petType} {drone.levelEvolution}",
            { equipment: { } piece, equipmentCount: var count } => $"{count} x {piece.rarity}",
            { rewardMount: var ship } when (int)ship != 0 => $"ship {(int)ship}",
            _ => "nothing",
        };
        // Only the start is compared, since which shard or drone comes is a matter of the draw.
        Assert.StartsWith(expected, given);
    }

    /// <summary>
    /// Unlike an item that can't be read, which becomes item 0, an unknown type in brackets stops
    /// the reading.
    /// </summary>
    [Fact]
    public void AnUnknownRandomTypeIsAnError() => Assert.Throws<ArgumentException>(() => FBUtils.GetConvertedPool("[NoSuchType]:1:1"));

    /// <summary>Nothing is paid for nothing.</summary>
    [Fact]
    public void WhereNoRowHasAWeightTheFirstOneComes()
    {
        using var world = new World(1);
        Assert.Equal(5, RewardPool.Draw("1:5:0/1:6:0", new(), givesShips: false).Rewards[0].item.quantity);
    }

    /// <summary>
    /// An index within the rows is used as it is. With 7 or -1 the row is drawn, and only row 1 has
    /// a weight. The drawn place is written back for -1, while 7 stays 7.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(7, 7, 1)]
    [InlineData(-1, 1, 1)]
    public void ARowIsTakenByItsIndexOrDrawn(int index, int indexAfter, int row)
    {
        using var world = new World(1);
        var rows = FBUtils.GetConvertedPool("1:1:0/2:1:5/3:1:0");
        Assert.Same(rows[row], RewardPool.DrawRow(rows, ref index));
        Assert.Equal(indexAfter, index);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.25f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(0.99f, 2)]
    public void ADrawOnABorderTakesTheNextItem(float draw, int place)
    {
        using var world = new World(1);
        // The ids are the same as the places, so the drawn id tells which place was taken.
        List<ItemDailyShopInfo> pool = [new() { itemInfoId = (ItemInfo.ItemID)0, weight = 1 }, new() { itemInfoId = (ItemInfo.ItemID)1, weight = 1 }, new() { itemInfoId = (ItemInfo.ItemID)2, weight = 2 }];
        List<int> places = [0, 1, 2];
        // The weights 1, 1 and 2 make 4. A draw of 0.25 lands on 1, the border between the first
        // two, and goes to the second; 0.5 lands on 2 and goes to the third.
        Assert.Equal(place, (int)DailyShopInfo.GetItemFromPool(places, pool, draw).item.infoId);
        // The drawn place is taken out of the caller's list, so the next draw from it can't bring
        // the same item.
        Assert.DoesNotContain(place, places);
    }

    [Theory]
    [InlineData(30, "1:50:2.5", 10, 7.5f)]
    [InlineData(30, "1:50:2.5", 0, 0)]
    [InlineData(51, "1:50:2.5", 10, 0)]
    [InlineData(5, "0:4:0,5:999:480", 1, 2400)]
    public void AmountsGrowWithTheStory(int stage, string offset, int ratio, float added)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        DataManager.Instance.storyModeData.currentMap = stage;
        // A range is first stage, last stage and step, and the result is stage / ratio * step: 30
        // / 10 * 2.5 = 7.5. A stage outside the ranges adds nothing, nor does a ratio of 0, which
        // must not be divided by. With several ranges the one that holds the stage counts: 5 / 1 *
        // 480 = 2400.
        Assert.Equal(added, OffsetByStage.At(offset, ratio));
    }

    [Theory]
    [InlineData(0.1f, 20, 100, 0, 105)]
    [InlineData(0.05f, 50, 1000, 0, 1170)]
    [InlineData(0.05f, 50, 1000, 1100, 1100)]
    [InlineData(0.2f, 0, 10, 0, 10)]
    public void WhatEggsHoldGrowsWithTheStory(float growth, int stage, int quantity, float most, int expected)
    {
        using var world = new World(1);
        DataManager.Instance = new();
        DataManager.Instance.storyModeData.currentMap = stage;
        var stored = new RewardTimeBoxWeightData { growthRate = growth, reward = new(new StackableItemData(ItemInfo.ItemID.diamond, quantity)) { minMaxValue = new(0, most) } };
        // A highest value of 0 means no limit: the same 1170 is cut to 1100 only where 1100 is
        // set.
        Assert.Equal(expected, stored.GetCurrentReward().item.quantity);
        // The stored reward must stay as it is, or it would grow again with each reading.
        Assert.Equal(quantity, stored.reward.item.quantity);
    }

    [Fact]
    public void AGuaranteeWithoutAShipIsKept()
    {
        using var world = new World(1);
        var stone = new RewardEvent01ShipChestInfoRow { itemId = ItemInfo.ItemID.SoulStone_Pombrel_00, quantity = 5, rate = 1 };
        // Two types are asked for and the table has one row, so a single reward comes instead of a
        // repeated one.
        var table = new RewardCollectInfo { shipShardItem = new() { numTypePerOpen = 2, rewards = [stone] } };
        int resets = 0;
        // The stone does not meet a rarity of 3. The guarantee is not used up, so the callback
        // that resets its count must not run; with a rarity of 1 below it runs once.
        Assert.Single(table.GetShipShard(overrideRarity: 3, rarityDefault: 3, () => resets++));
        Assert.Equal(0, resets);
        Assert.Single(table.GetShipShard(overrideRarity: 1, rarityDefault: 1, () => resets++));
        Assert.Equal(1, resets);
    }

    [Theory]
    [InlineData("freeEggCountdownTime", "abc")]
    [InlineData("pricePremiumDrone", "0")]
    [InlineData("pricePremiumDrone", "")]
    public void ASlipOfTheOperatorsGivesNothingAway(string key, string value)
    {
        using var world = new World(1);
        FirebaseInit.FakeDefaultKey(key, value);
        var shop = GameInformation.instance.shopInfo;
        // Carries the remote texts over into the shop, so they have to be set before it.
        shop.SyncRemoteConfig();
        // Both values are checked for each slip. A price of 0 can be read well enough and is still
        // refused, as is an empty one, and the built-in values stay.
        Assert.Equal(28800, shop.freeEggCountdownTime);
        Assert.Equal(100, shop.eggInfos.Find(egg => egg.itemId == ItemInfo.ItemID.petEgg2).priceInfo.price);
    }
}
