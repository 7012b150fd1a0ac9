using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What makes ships, drones and gear stronger step by step.</summary>
public sealed class StepPriceTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>Screens show what is taken, so that a slip in a table is seen by nobody but here.</summary>
    [Fact]
    public void NoStepIsCheaperThanTheOneBefore()
    {
        List<(string Name, Func<int, int> Price)> ladders =
        [
            ("a ship's level", MountData.GoldNeedToUpLevel),
            ("crystals for a ship's level", level => level < MountData.levelMax(MountData.levelEvolutionMax) ? GameInformation.instance.evolveUpgradeCostData.GetUpgradeShardCost(level + 1) : -1),
            ("crystals for a ship's star", stars => stars < MountData.levelEvolutionMax ? GameInformation.instance.evolveUpgradeCostData.GetEvolveeShardCost(stars + 1) : -1),
            ("gold for a ship's skill", MountData.GoldNeedToUpgradePassiveSkill),
            ("soul stones for a ship's skill", MountData.SoulStoneNeedToUpgradePassiveSkill),
            ("a skill's own soul stones", level => new PassiveSkillDetail { level = level }.numSoulStonesNeedToUpdgradePassiveSkill),
            ("gold for a special skill", MountData.GoldNeedToUpgradeActiveSkill),
            ("soul stones for a special skill", MountData.SoulStoneNeedToUpgradeActiveSkill),
            .. DOListShip.Instance.ListShipData.Select(ship => ($"soul stones for a star of {ship.mountName}", (Func<int, int>)(stars => MountData.NumSoulStonesNeedToEvolve(ship.mountType, stars)))),
            ("a drone's level", PetData.ExpNeedToUpLevel),
            ("gold for a drone's star", PetData.GoldNeedToEvolve),
            ("drones for a drone's star", PetData.PetsSacrificeNeedToEvolve),
            ("gold for a drone's skill", PetData.GoldNeedToUpgradePassiveSkill),
            ("a level of gear", level => new EquipmentItemData { level = level }.GoldNeedToUpgrade()),
        ];
        List<string> slips = [.. ladders.SelectMany(static ladder =>
        {
            List<int> prices = [.. Enumerable.Range(0, 1000).Select(ladder.Price).TakeWhile(static price => price >= 0)];
            Assert.True(prices.Count > 3, $"{ladder.Name}: {prices.Count} steps");
            return Enumerable.Range(1, prices.Count - 1).Where(step => prices[step] < prices[step - 1]).Select(step => $"{ladder.Name}: step {step} costs {prices[step]}, the one before {prices[step - 1]}");
        })];
        Assert.True(slips.Count == 0, string.Join('\n', slips));
    }
}
