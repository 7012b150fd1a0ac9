/*
 * Checks the record in which rewards are handed around: gold given as a factor of the shop's
 * amount, sums over several gifts, copies, and the way through JSON and back. Each test gets a
 * world and a new save. The save matters for gold, whose factor is applied to an amount that
 * follows progress. The last test is about the weighted draw of soul stones.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RewardRecordTests : IDisposable
{
    private readonly World world = new(1);

    public RewardRecordTests() => DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("1.5", 0, 600)]
    [InlineData("1.5", 500, 500)]
    [InlineData("1.5", 2000, 600)]
    [InlineData("", 10, 7)]
    public void GoldAsAFactorFollowsTheShop(string factor, float most, int gold)
    {
        var reward = new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 7, factor)) { minMaxValue = new(0, most) };
        // The factor replaces the stored 7: 1.5 times 400 is 600. The highest value cuts that to
        // 500, while 0 means no limit. Without a factor the 7 stays.
        Assert.Equal(gold, reward.ConvertIfGold().item.quantity);
        // The conversion returns another record, so the stored factor can be applied anew later.
        Assert.Equal(7, reward.item.quantity);
    }

    /// <summary>Gifts taken together are shown as one heap of gold; drones of different stars stay apart.</summary>
    [Fact]
    public void GoldOfAllSourcesIsOneAmount()
    {
        WSRewardData Gold(string factor) => new(new StackableItemData(ItemInfo.ItemID.gold, 7, factor));
        WSRewardData Drone(string stars) => new(new StackableItemData(ItemInfo.ItemID.PET_00, 1, stars));
        // Gold adds up as stored, 7 + 7 = 14, whatever its factor says, so factors have to be
        // converted before. For drones the same field holds the stars and keeps them apart.
        Assert.Equal([14, 1, 1], Purse.Sum([Gold(""), Drone("3"), Gold("0.2"), Drone("4")]).ConvertAll(thing => thing.item.quantity));
    }

    /// <summary>What is drawn and counted is taken over, what belongs to one place in a table is not.</summary>
    [Fact]
    public void ACopyHasGoodsOfItsOwn()
    {
        var drone = new WSPetDetail { petType = IPetInfo.PetType.Pet_03 };
        var reward = new WSRewardData(ItemInfo.ItemID.gold, 7, "1.5") { petCount = 2, pet = drone, rewardMount = IMountInfo.MountType.Pombrel_03, extendData = "3", minMaxValue = new(1, 2) };
        // The item is copied, so counting it up leaves the first record alone, but the drone is
        // the same object in both. Extra texts, the ship and the range are left behind; who needs
        // them on a copy has to set them again.
        var copy = new WSRewardData(reward);
        copy.item.quantity++;
        Assert.Equal((7, ItemInfo.ItemID.gold, 8, 2), (reward.item.quantity, copy.item.infoId, copy.item.quantity, copy.petCount));
        Assert.Same(drone, copy.pet);
        Assert.True(string.IsNullOrEmpty(copy.item.extent) && copy.extendData == null);
        Assert.Equal((IMountInfo.MountType.None, null), (copy.rewardMount, copy.minMaxValue));
    }

    [Fact]
    public void RewardsOfEveryKindSurviveTheWayThroughText()
    {
        WSRewardData[] rewards =
        [
            new(new StackableItemData(ItemInfo.ItemID.diamond, 12, "x")) { minMaxValue = new(1, 2.5f) },
            new(new WSPetDetail { petType = IPetInfo.PetType.Pet_03, levelEvolution = 4, passiveSkills = [new() { type = (IPassiveSkillInfo.Type)3, level = 2 }] }) { petCount = 2 },
            new(new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Legendary)) { equipmentCount = 3 },
            new() { rewardMount = IMountInfo.MountType.Pombrel_03, extendData = "3", extendData2 = "10" },
        ];
        string text = GameJson.Write(rewards);
        var read = GameJson.Read<WSRewardData[]>(text);
        // Comparing text with text covers all fields that are written, but a field lost in writing
        // would be missing on both sides. That is why single values are checked below.
        Assert.Equal(text, GameJson.Write(read));
        // The last reward is given only a ship and no type, and still has to read as a mount.
        Assert.Equal(
            [WSRewardData.RewardType.item, WSRewardData.RewardType.pet, WSRewardData.RewardType.equipment, WSRewardData.RewardType.mount],
            read.Select(reward => reward.type));
        Assert.Equal(["diamond:12", "Pet_03:2", "Equipment_Weapon_03:0", "Pombrel_03:1"], read.Select(reward => reward.ToString()));
        Assert.Equal((4, 2, 2.5f), (read[1].pet.levelEvolution, read[1].pet.passiveSkills[0].level, read[0].minMaxValue.max));
    }

    /// <summary>
    /// A weight of 0 and a stone without a weight are never drawn, which leaves 12 in the second
    /// row. Where no stone can be read from the text, stone 10 comes.
    /// </summary>
    [Theory]
    [InlineData("", 10)]
    [InlineData("11:0/12:3/13", 12)]
    [InlineData("nothing", 10)]
    public void SoulStonesAreDrawnByTheirWeights(string weights, int stone)
    {
        using var world = new World(1);
        Assert.Equal((ItemInfo.ItemID)stone, new RewardCollectInfo { RewardSouldStoneWeight = weights }.GetRandomSoulStoneByWeight());
    }
}
