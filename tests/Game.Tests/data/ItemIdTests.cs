/*
 * Checks what the number of an item says about it and how ships, drones, currencies and names lead
 * to items and back. The plain range tests work on numbers alone; those that need lists, rosters
 * or texts open a World. Some tests add entries to the lists to show that new ships and drones
 * need data and not code. Since item numbers are shared by many kinds of things, much here guards
 * against two of them meeting.
 */
using Cindertide.Engine;
using static Cindertide.Game.ItemInfo;

namespace Cindertide.Game.Tests;

public class ItemIdTests
{
    /// <summary>
    /// The cases sit at edges and in gaps: 9 and 10 lie on two sides of a border, 450 lies between
    /// ranges, and 70104 follows a drone but is none.
    /// </summary>
    [Theory]
    [InlineData(-1, ItemType.Other)]
    [InlineData(9, ItemType.Other)]
    [InlineData(10, ItemType.MountSoulStone)]
    [InlineData(150, ItemType.Weapon)]
    [InlineData(299, ItemType.Clothes)]
    [InlineData(399, ItemType.Jewelry)]
    [InlineData(450, ItemType.Other)]
    [InlineData(525, ItemType.Letter)]
    [InlineData(1064, ItemType.Egg)]
    [InlineData(11001, ItemType.PetShard)]
    [InlineData(70103, ItemType.Pet)]
    [InlineData(70104, ItemType.Other)]
    public void TheRangeOfAnIdSaysWhatItIs(int id, ItemType type) => Assert.Equal(type, ItemTypeForId((ItemID)id));

    /// <summary>
    /// The second text lists every id for which the test is true, so widening a range by a single
    /// number fails.
    /// </summary>
    [Theory]
    [InlineData(nameof(IsEquipmentItem), "100-149 152-399")]
    [InlineData(nameof(IsItemAConsumable), "10005-10006")]
    [InlineData(nameof(IsItemAPerk), "12503-12509 70105")]
    [InlineData(nameof(IsRequireOpenByHand), "97 1010-1016 1054 30013")]
    [InlineData(nameof(IsItemAnEgg), "1000-1001 1005 1007-1016 1050")]
    [InlineData(nameof(IsItemAnEquipmentEgg), "1002-1003 1006 1051")]
    [InlineData(nameof(IsShipShardNotIdentifyItem), "95-99 1054")]
    [InlineData(nameof(IsChestInShop), "1000-1003 1052-1053")]
    [InlineData(nameof(IsNewStackableItem), "30010-30012 30014")]
    [InlineData(nameof(IsItemAPetShard), "2000-2094 11000-11001")]
    [InlineData(nameof(IsRewardPetItem), "70000-70104 70106-79999")]
    public void TestsHoldForTheseIdsOnly(string test, string ranges)
    {
        // The method is found by its name and must take one ItemID and return a bool. A delegate
        // keeps the many calls below cheap.
        var isTrue = typeof(ItemInfo).GetMethod(test)!.CreateDelegate<Func<ItemID, bool>>();
        var found = new List<string>();
        // Goes a little beyond both ends of the ranges to catch tests that are open at one side.
        for (int id = -1; id <= 80001; id++)
        {
            if (!isTrue((ItemID)id))
                continue;
            // Joins neighbours into one range: 30010, 30011 and 30012 become "30010-30012", while
            // 30014 stands alone. The inner loop leaves id at the last hit, so the outer one goes
            // on behind it.
            int first = id;
            while (isTrue((ItemID)(id + 1)))
                id++;
            found.Add(first == id ? $"{id}" : $"{first}-{id}");
        }
        Assert.Equal(ranges, string.Join(' ', found));
    }

    /// <summary>
    /// The distance between the numbers is not constant: ship 10 has item 19, ship 11 has item 22,
    /// and ships from 10001 have items among the low numbers. Both directions have to agree.
    /// </summary>
    [Theory]
    [InlineData(1, 10)]
    [InlineData(10, 19)]
    [InlineData(11, 22)]
    [InlineData(22, 33)]
    [InlineData(10001, 20)]
    [InlineData(10002, 21)]
    public void AShipAndItsSoulStoneNameEachOther(int ship, int item)
    {
        using var world = new World();
        Assert.Equal((ItemID)item, ItemIdFromMountType((IMountInfo.MountType)ship));
        Assert.Equal((IMountInfo.MountType)ship, MountTypeFromItemId((ItemID)item));
    }

    /// <summary>Lines of data are enough: the code need not know its numbers.</summary>
    [Fact]
    public void ANewShipAndItsSoulStoneNameEachOther()
    {
        using var world = new World();
        var (ship, stone) = ((IMountInfo.MountType)40, (ItemID)60);
        DOListShip.Instance.listShip.Add(new() { mountType = ship });
        // The list holds the ship itself and the roster ties it to its stone; the lookups below
        // need both.
        Roster.Instance.Ships = [.. Roster.Instance.Ships, new() { Type = (int)ship, Stone = (int)stone }];
        Assert.Equal(stone, GameInformation.instance.GetMountShardId(ship));
        Assert.Equal(ship, GameInformation.instance.GetMountInfoByItemId(stone)?.mountType);
        // The number after the stone belongs to no ship, so the answer is null and not a
        // neighbour.
        Assert.Null(GameInformation.instance.GetMountInfoByItemId(stone + 1));
    }

    [Fact]
    public void ADroneAndItsShardNameEachOther()
    {
        // Runs through all the drone kinds in the enum, so a new one is covered without a new
        // case.
        foreach (var type in Enum.GetValues<IPetInfo.PetType>())
            Assert.Equal(type, PetTypeFromItemId(ItemIdFromPetType(type)));
    }

    /// <summary>Drones that somebody adds keep away from the numbers and the texts of other items.</summary>
    [Theory]
    [InlineData(106, "drones: Button has no line in attacks", "roster: Button cannot have the number 106, which brings another item")]
    [InlineData(107, "drones: Button has no line in attacks")]
    public void ANewDroneIsToldWhatItLacks(int number, params string[] lacks)
    {
        using var world = new World();
        // Shows that an item with this text exists already, which a new drone must not take over.
        Assert.Equal("Restored Account", Terms.Get("Item/SERVER_RESTORE_ACCOUNT_Name"));
        Roster.Instance.Drones = [.. Roster.Instance.Drones, new() { Type = number, Name = "Button" }];
        // Sorted by character code, so the expected order does not depend on the order of the
        // checks. Number 107 lacks only its attacks; 106 also leads to an item that is taken.
        Assert.Equal(lacks, TableCheck.RunLists().Order(StringComparer.Ordinal));
    }

    [Fact]
    public void OneEntryServesAllPurchasePackages()
    {
        // Number 20500 returns the shared entry, whose id is not the number asked for; 21000 is
        // outside the range and gives null.
        using var world = new World(1);
        Assert.Equal(ItemID.IAP_TARGET_PACKAGE, DOListItem.Instance.GetItemInfo((ItemID)20500).id);
        Assert.Null(DOListItem.Instance.GetItemInfo((ItemID)21000));
    }

    /// <summary>
    /// A currency without an item of its own falls back to gold.
    /// </summary>
    [Theory]
    [InlineData(PriceInfo.Currency.token_gacha_wheel, ItemID.TOKEN_GACHA_WHEEL)]
    [InlineData(PriceInfo.Currency.iap, ItemID.gold)]
    [InlineData((PriceInfo.Currency)1020, ItemID.gold)]
    public void ACurrencyHasItsItem(PriceInfo.Currency currency, ItemID item) => Assert.Equal(item, PriceInfo.CurrencyToItemId(currency));

    /// <summary>Ships, drones and events by their own names; a number only when the code or a list knows it.</summary>
    [Fact]
    public void DataSaysNames()
    {
        using var world = new World();
        Assert.Equal((IMountInfo.MountType.Pombrel_22, IPetInfo.PetType.Pet_01, IEventData.Type.MetaEvent_21), (Read<IMountInfo.MountType>("vinesickle"), Read<IPetInfo.PetType>("Gyre"), Read<IEventData.Type>("Patient Hatcher")));
        // Item names are made of a prefix and the name of the ship or drone.
        Assert.Equal((ItemID.SoulStone_Pombrel_06, ItemID.PET_01), (Read<ItemID>("SoulStone_Brinelance"), Read<ItemID>("Drone_Gyre")));
        Assert.Equal(IMountInfo.MountType.Pombrel_00, Read<IMountInfo.MountType>("1"));
        // A number is refused when neither the enum nor a list has it, unlike "1" above.
        Assert.False(Assets.TryReadName<IMountInfo.MountType>("23", out _));
        Assert.False(Assets.TryReadName<IEventData.Type>("Nobody's Party", out _));
        // The number that would bring it brings somebody's game back.
        Assert.False(Assets.TryReadName<ItemID>("Drone_Feast", out _));

        // A name that cannot be read gives the default value, so it shows up as a wrong value in
        // the comparison.
        static T Read<T>(string name) where T : struct, Enum => Assets.TryReadName<T>(name, out var value) ? value : default;
    }
}
