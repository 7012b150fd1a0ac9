/*
 * Checks the gacha wheel: drawing the places of a wheel, turning a gold reward into an amount, and
 * merging remote settings into the levels. Draws are made from pools built here, while the merge
 * changes the game's own wheel config. Problems are counted in the World's error log, since the
 * wheel reports them there and does not throw.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class GachaWheelTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Five pools give four rewards each, 20 places, and a sixth pool is left out. With three
    /// rewards a pool gives all it has and logs one error, so 5 * 3 = 15 places and 5 errors. Fewer
    /// than five pools give null.
    /// </summary>
    [Theory]
    [InlineData(5, 4, 20, 0)]
    [InlineData(6, 9, 20, 0)]
    [InlineData(5, 3, 15, 5)]
    [InlineData(4, 9, null, 1)]
    public void EachPoolGivesFourOfItsRewards(int pools, int rewards, int? places, int errors)
    {
        var level = new GachaWheelLevelDefine();
        // Each pool starts with a reward that has no weight set. It must not be drawn, or pools of
        // three would fill four places.
        for (int i = 0; i < pools; i++)
            level.WheelPools.Add(new() { Rewards = [new(), .. Enumerable.Range(0, rewards).Select(n => new GachaRewardItem { weight = 1, RewardItem = new() { rank = i, quantity = n } })] });
        // Draws twice, because the first draw must not use up the pools.
        for (int entry = 0; entry < 2; entry++)
        {
            int before = world.Log.Errors.Count;
            var result = level.GenerateGachaResult();
            Assert.Equal((places, errors), (result?.Count, world.Log.Errors.Count - before));
            // Places go round the pools in turn: 0 to 4 show pools 0 to 4, place 5 shows pool 0
            // again.
            if (places == 20)
                Assert.Equal(Enumerable.Range(0, 20).Select(place => place % 5), result.Select(reward => reward.RewardItem.rank));
            Assert.Equal(result?.Count, result?.Distinct().Count());
        }
    }

    /// <summary>
    /// The text is a factor on the shop's balanced gold amount. Negative, empty or unreadable text
    /// counts as 1.
    /// </summary>
    [Theory]
    [InlineData("1.5", 1.5f)]
    [InlineData("-3", 1)]
    [InlineData("", 1)]
    [InlineData("much", 1)]
    public void GoldCountsInPacks(string packs, float factor)
    {
        DataManager.Instance = new();
        var reward = new GachaRewardItem { RewardItem = new() { itemId = ItemInfo.ItemID.gold, ExtentData = packs } };
        Assert.Equal(factor * GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop, reward.ConvertToWSReward().item.quantity);
    }

    [Fact]
    public void OperatorsChangeSingleLevels()
    {
        var wheel = GameInformation.instance.GachaWheelConfig;
        string pool = wheel.GachaWheelLevels[1].WheelPools[0].name;
        // Broken settings cost one logged error and leave this level as it was; the next one is
        // still merged.
        FirebaseInit.FakeDefaultKey("GachaWheel_Level01", "{ broken");
        FirebaseInit.FakeDefaultKey("GachaWheel_Level02",
            $$"""{ "MilestoneConfig": [{ "ExpRequired": 7 }], "WheelPools": [{ "name": "{{pool}}", "Rewards": [{ "weight": 1 }] }, { "name": "unknown", "Rewards": [{}] }] }""");
        int before = wheel.GetRequiredExp(0);
        wheel.MergeWithRemote();
        // Levels count from 0 here but from 1 in the keys, so "GachaWheel_Level02" changes level
        // 1.
        Assert.Equal((-1, before, 7, before), (wheel.GetRequiredExp(-1), wheel.GetRequiredExp(0), wheel.GetRequiredExp(1), wheel.GetRequiredExp(99)));
        // Pools are matched by name: the named one now has a single reward, its neighbour keeps
        // five, and the unknown name is skipped without an error.
        Assert.Equal([1, 5], wheel.GachaWheelLevels[1].WheelPools.Take(2).Select(own => own.Rewards.Count));
        Assert.Single(world.Log.Errors);
    }
}
