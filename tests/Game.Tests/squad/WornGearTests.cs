using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who wears what. Ship A and ship B, two weapons each, written as "01 2-": A wears the pieces 0 and 1, B the piece 2 on the left.</summary>
public sealed class WornGearTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save = new();
    private readonly MountDetail[] ships = [.. new[] { IMountInfo.MountType.Pombrel_00, IMountInfo.MountType.Pombrel_01 }.Select(type => new MountDetail { mountType = type, hasSummoned = true })];

    public WornGearTests()
    {
        DataManager.Instance = save;
        save.mountData.listMountDetail = [.. ships];
        save.mountData.currentMountType = ships[0].mountType;
        for (int i = 0; i < 6; i++)
            Add(ItemInfo.ItemID.Equipment_Weapon_00);
    }

    private List<EquipmentItemData> Pieces => save.inventoryData.equipments;

    private string Worn
    {
        get => string.Join(' ', ships.Select(ship => string.Concat(ship.weaponIds.Select(id => id == "-1" ? "-" : id))));
        set
        {
            foreach (var (ship, ids) in ships.Zip(value.Split(' ')))
            {
                ship.weaponIds = [.. ids.Select(id => id == '-' ? "-1" : $"{id}")];
                ship.InitCacheEquipment();
            }
        }
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("-- --", 0, true, "0- --")]
    [InlineData("1- --", 0, true, "0- --")]
    [InlineData("0- --", 0, false, "-0 --")]
    [InlineData("01 --", 0, false, "10 --")]
    [InlineData("-- 0-", 0, true, "0- --")]
    [InlineData("1- 0-", 0, true, "0- 1-")]
    // On the same side, if that is free there.
    [InlineData("1- -0", 0, true, "0- 1-")]
    [InlineData("1- 20", 0, true, "0- 21")]
    public void APieceLeavesThePlaceThatItHad(string before, int piece, bool isLeft, string after)
    {
        Worn = before;
        ships[0].EquipEquipment(Pieces[piece], isLeft, false);
        Assert.Equal(after, Worn);
        Assert.All(ships, ship => Assert.Equal(ship.weaponIds, ship.weaponDatas.Select(worn => worn?.id ?? "-1")));
    }

    [Fact]
    public void WhatIsSoldIsTakenOff()
    {
        Worn = "01 2-";
        int price = Pieces[1].GetSalePrice() + Pieces[2].GetSalePrice();
        Assert.Equal(price, EquipmentItemData.SaleOf([Pieces[1], Pieces[2]]).Take()![0].item.quantity);
        Assert.Equal(("0- --", 4, price), (Worn, Pieces.Count, save.playerData.gold));
        // What is worn feeds nobody.
        (save.playerData.gold, save.playerData.diamond) = (1000, 100);
        Assert.Null(Pieces[1].NextLevel([Pieces[0]]).Take());
        Assert.NotNull(Pieces[1].NextLevel([Pieces[2]]).Take());
    }

    /// <summary>The ship that flies takes from those at home, and nobody from it. Best are 3, 5, 0, 4.</summary>
    [Theory]
    [InlineData(0, "01 5-", "35 --")]
    [InlineData(0, "-- 35", "35 --")]
    [InlineData(1, "35 1-", "35 04")]
    [InlineData(0, "35 --", "35 --")]
    public void TheBestIsWornOfWhatIsFree(int ship, string before, string after)
    {
        (Pieces[3].level, Pieces[4].level, Pieces[5].level, Pieces[0].level) = (10, 4, 9, 5);
        Pieces[3].rarity = Rarity.Rare;
        Worn = before;
        Assert.True(ships[ship].WearBest());
        Assert.Equal(after, Worn);
        // What is worn calls nobody any more.
        Assert.DoesNotContain(ships[ship].WornEquipment, piece => piece.isNew);
        Pieces.RemoveAll(piece => !ships[ship].IsEquipEquipment(piece.id));
        Assert.False(ships[ship].WearBest());
    }

    /// <summary>A ship at home takes nothing from another; the one that flies leaves those in the Relay alone, once the player has said who waits there.</summary>
    [Theory]
    [InlineData(1, false, "-- 01 23", "-- 45 23")]
    [InlineData(1, false, "-- 01 45", "-- 10 45")]
    [InlineData(0, false, "-- 01 23", "45 01 23")]
    [InlineData(0, false, "-- 45 23", "45 -- 23")]
    [InlineData(0, true, "-- 45 23", "10 45 23")]
    [InlineData(0, true, "-- 45 23", "45 -- 23", false)]
    public void WhoFliesIsNotUndressed(int ship, bool hasRelay, string before, string after, bool isTakenUp = true)
    {
        MountDetail third = new() { mountType = IMountInfo.MountType.Pombrel_02, hasSummoned = true };
        save.mountData.listMountDetail.Add(third);
        string[] worn = before.Split(' ');
        Worn = $"{worn[0]} {worn[1]}";
        third.weaponIds = [.. worn[2].Select(id => $"{id}")];
        third.InitCacheEquipment();
        for (int i = 0; i < 6; i++)
            Pieces[i].level = i is 2 or 3 ? 1 : 2 + i;
        (Pieces[4].level, Pieces[5].level) = (20, 19);
        save.storyModeData.currentMap = 100;
        if (hasRelay)
            save.dungeonEvent_01_Data = new() { myType = IEventData.Type.DungeonEvent_01, timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(1), listMountInterChange = isTakenUp ? [ships[1]] : null };
        Assert.True(ships[ship].WearBest());
        Assert.Equal(after, $"{Worn} {string.Concat(third.weaponIds)}");
    }

    /// <summary>A higher level is no gain when its stats are worth less. Empty slots are filled all the same.</summary>
    [Fact]
    public void TheBestNeverMakesAShipWeaker()
    {
        Pieces[0].primaryStat = new() { id = EquipmentItemStatId.IncreaseMountAttack, value = 50 };
        Pieces[1].primaryStat = new() { id = EquipmentItemStatId.IncreaseMountAttack, value = 50 };
        for (int i = 2; i < 6; i++)
            (Pieces[i].level, Pieces[i].primaryStat) = (1, new() { id = EquipmentItemStatId.IncreaseGold, value = 5 });
        Add(ItemInfo.ItemID.Equipment_Jewelry_00);
        Add(ItemInfo.ItemID.Equipment_Jewelry_00, level: 2);
        save.storyModeData.currentMap = 100;
        Worn = "01 --";
        Assert.True(ships[0].WearBest());
        Assert.Equal("01 --", Worn);
        Assert.Equal(["7", "6"], ships[0].jewelryIds);
    }

    /// <summary>Pieces of a higher level that give nothing in a fight keep no better one in the bag.</summary>
    [Fact]
    public void ABetterPieceIsNotLeftBesideShowyOnes()
    {
        foreach (var (piece, level, attack) in new[] { (0, 1, 10), (1, 1, 20), (2, 2, 50), (3, 9, 0), (4, 9, 0), (5, 2, 40) })
        {
            Pieces[piece].level = level;
            Pieces[piece].primaryStat = attack > 0 ? new() { id = EquipmentItemStatId.IncreaseMountAttack, value = attack } : new() { id = EquipmentItemStatId.IncreaseGold, value = 5 };
        }
        Worn = "01 --";
        float before = ships[0].GetShipPower();
        Assert.True(ships[0].WearBest());
        Assert.Equal("25", string.Concat(ships[0].weaponIds.Order()));
        Assert.True(ships[0].GetShipPower() > before);
    }

    /// <summary>What the others lend has one place, also where the strongest own weapons stay.</summary>
    [Fact]
    public void TheBestIsWornOnce()
    {
        foreach (var (piece, level, attack) in new[] { (0, 0, 90), (1, 0, 90), (2, 5, 1), (3, 5, 1) })
            (Pieces[piece].level, Pieces[piece].primaryStat) = (level, new() { id = EquipmentItemStatId.IncreaseMountAttack, value = attack });
        Add(ItemInfo.ItemID.Equipment_Clothes_00, level: 1);
        save.storyModeData.currentMap = 100;
        // The lender stands first in the list.
        Worn = "23 01";
        ships[0].EquipEquipment(Pieces[6], true, false);
        Assert.True(ships[0].HasBetterGear);
        // At home nobody takes from another.
        Assert.False(ships[1].HasBetterGear);
        save.mountData.currentMountDetail = ships[1];
        Assert.True(ships[1].HasBetterGear);
        Assert.True(ships[1].WearBest());
        Assert.False(ships[1].HasBetterGear);
        Assert.Equal(("23 01", "6-1", "-1-1"), (Worn, string.Concat(ships[1].clothesIds), string.Concat(ships[0].clothesIds)));
    }

    /// <summary>One strong weapon pays for no weak suits, and whoever is immune already gains nothing by the next such piece.</summary>
    [Fact]
    public void EachPlaceTakesWhatMakesTheShipStrongest()
    {
        Pieces.Clear();
        save.inventoryData.currentEquipmentId = 0;
        EquipmentItemStatId[] stats = [EquipmentItemStatId.IncreaseMountAttack, EquipmentItemStatId.Immune, EquipmentItemStatId.Immune, EquipmentItemStatId.IncreaseMountAttack, EquipmentItemStatId.IncreaseMountAttack];
        for (int i = 0; i < stats.Length; i++)
        {
            Add(i == 0 ? ItemInfo.ItemID.Equipment_Weapon_00 : ItemInfo.ItemID.Equipment_Clothes_00, level: i < 3 ? 9 : 1);
            (Pieces[i].primaryStat, Pieces[i].substats) = (new() { id = stats[i], value = i == 0 ? 90 : 8 }, []);
        }
        save.storyModeData.currentMap = 100;
        ships[0].EquipEquipment(Pieces[3], true, false);
        ships[0].EquipEquipment(Pieces[4], false, false);
        Assert.NotEmpty(ships[0].Preferred([Pieces[1]]));
        Assert.True(ships[0].WearBest());
        Assert.Equal(1, ships[0].clothesDatas.Count(piece => piece!.primaryStat.id == EquipmentItemStatId.Immune));
        Assert.Empty(ships[0].Preferred([Pieces.Find(piece => !ships[0].IsEquipEquipment(piece.id))!]));
    }

    /// <summary>An answer that was kept holds only as long as all that it went by.</summary>
    [Fact]
    public void WhatWasTriedOnInVainIsTriedAgainAfterEachChange()
    {
        foreach (var (piece, attack) in new[] { (0, 50), (1, 50), (2, 10) })
            Pieces[piece].primaryStat = new() { id = EquipmentItemStatId.IncreaseMountAttack, value = attack };
        Worn = "01 --";
        Assert.Empty(ships[0].Preferred([Pieces[2]]));
        Pieces[2].primaryStat.value = 60;
        Assert.NotEmpty(ships[0].Preferred([Pieces[2]]));
        (Pieces[0].primaryStat.value, Pieces[1].primaryStat.value) = (70, 70);
        Assert.Empty(ships[0].Preferred([Pieces[2]]));
        Worn = "03 --";
        Assert.NotEmpty(ships[0].Preferred([Pieces[2]]));
    }

    /// <summary>What a set gives was drawn when it was put on. Whoever looks for something better again and again draws nothing anew.</summary>
    [Fact]
    public void ASetKeepsItsValuesWhateverIsTriedOn()
    {
        var set = DOListEquipmentSetBonus.Instance.ListDefines.Find(set => set.ElementRequired == ICharacterController.Element.unknown && set.EquipmentRequired.Count == 6)!;
        save.inventoryData.equipments.Clear();
        foreach (var kind in set.EquipmentRequired)
            Add(kind, level: 3);
        Assert.True(ships[0].WearBest());
        var values = ships[0].SetBonusData[0].Stats.ConvertAll(stat => stat.value);
        Assert.NotEmpty(values);
        for (int i = 0; i < 6; i++)
        {
            Add(((ItemInfo.ItemID[])[ItemInfo.ItemID.Equipment_Weapon_00, ItemInfo.ItemID.Equipment_Clothes_00, ItemInfo.ItemID.Equipment_Jewelry_00])[i % 3], level: 9);
            (Pieces[^1].primaryStat, Pieces[^1].substats) = (new() { id = EquipmentItemStatId.IncreaseGold, value = 5 }, []);
        }
        Assert.True(ships[0].WearBest());
        Assert.Equal(6, ships[0].WornEquipment.Count(piece => piece.level == 3));
        Assert.Equal(values, ships[0].SetBonusData[0].Stats.ConvertAll(stat => stat.value));
    }

    [Theory]
    [InlineData(6, 35)]     // 15 pairs and 20 threes
    [InlineData(3, 4)]
    [InlineData(1, 0)]
    public void WornPiecesMakePairsAndThrees(int worn, int combinations)
    {
        string[] ids = [.. Enumerable.Range(0, 6).Select(i => i < worn ? $"{i}" : "-1")];
        (ships[0].weaponIds, ships[0].clothesIds, ships[0].jewelryIds) = ([.. ids[..2]], [.. ids[2..4]], [.. ids[4..]]);
        Assert.Equal(combinations, ships[0].GetAllCombinationEquipments().Count);
    }

    [Fact]
    public void WhatASetAsksForIsFoundOnTheShip()
    {
        Worn = "-4 --";
        var set = new SetBonusInfo { EquipmentRequired = [ItemInfo.ItemID.Equipment_Weapon_01, ItemInfo.ItemID.Equipment_Weapon_00] };
        Assert.Equal(["4"], ships[0].GetListEquipmentMeetRequired(set));
        Assert.Equal("S1_a_b_", SetBonusData.GetSetUID("S1", ["a", "b"]));
        set.ElementRequired = Enum.GetValues<ICharacterController.Element>().First(element => element != ICharacterController.Element.unknown && element != ships[0].element);
        Assert.Null(ships[0].GetListEquipmentMeetRequired(set));
    }

    [Fact]
    public void OldSavesWithAPieceWornTwiceAreMended()
    {
        Worn = "00 01";
        save.mountData.ValidateData();
        Assert.Equal("0- -1", Worn);
    }

    [Theory]
    [InlineData(GearOrder.WornFirst, "4 0 3 2 1")]
    [InlineData(GearOrder.NewestFirst, "4 3 2 1 0")]
    [InlineData(GearOrder.Stars, "0 3 4 2 1")]
    [InlineData(GearOrder.Level, "0 3 4 2 1")]
    [InlineData(GearOrder.Kind, "3 0 4 2 1")]
    [InlineData(GearOrder.WeakestFirst, "4 2 1 3 0")]
    public void TheBagCanBeSorted(GearOrder order, string ids)
    {
        Pieces.Clear();
        save.inventoryData.currentEquipmentId = 0;
        Add(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Rare, 7);
        Add(ItemInfo.ItemID.Equipment_Jewelry_00);
        Add(ItemInfo.ItemID.Equipment_Clothes_00);
        Add(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Rare, 2);
        Add(ItemInfo.ItemID.Equipment_Weapon_00);
        Worn = "4- --";
        Assert.Equal(ids, string.Join(' ', Pieces.In(order).Select(piece => piece.id)));
    }

    private void Add(ItemInfo.ItemID kind, Rarity rarity = Rarity.Common, int level = 0) =>
        save.inventoryData.AddEquipment(new(kind, rarity) { level = level }, null);
}
