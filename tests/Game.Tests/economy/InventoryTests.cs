using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class InventoryTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save = new();
    private readonly InventoryData inventory;
    private readonly PlayerData player;
    private readonly MountDetail ship = new() { mountType = IMountInfo.MountType.Pombrel_00, hasSummoned = true };

    public InventoryTests()
    {
        DataManager.Instance = save;
        save.mountData.listMountDetail = [ship, new() { mountType = IMountInfo.MountType.Pombrel_01 }];
        save.mountData.currentMountType = save.mountData.originalMountType = ship.mountType;
        (player, inventory) = (save.playerData, save.inventoryData);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ThingsForTheNextBattlesAreHeldByKind()
    {
        ConsumableItemData held = new();
        Assert.True(held.IsEmpty(ConsumableItemInfo.Type.Shield));
        int kinds = GameInformation.instance.consumableItemInfos.Count;
        for (int i = 0; i < 2; i++)
            held.AddNewConsumableItemData(new(ConsumableItemInfo.Type.Shield, 2));
        Assert.Equal((kinds, 4), (held.listConsumableItemDetail.Count, held.listConsumableItemDetail.Sum(detail => detail.quantity)));
        Assert.False(held.IsEmpty(ConsumableItemInfo.Type.Shield));
    }

    public static TheoryData<int, Func<DataManager, int>> Places => new()
    {
        { 0, save => save.playerData.gold },
        { 10000, save => save.playerData.gold },
        { 1, save => save.playerData.diamond },
        { 10001, save => save.playerData.diamond },
        { 4, save => save.playerData.socialPoint },
        { 6, save => save.playerData.vipData.vipPoint },
        { 9, save => save.playerData.medal },
        { 11, save => save.mountData.listMountDetail[1].soulStone },
        { 95, save => save.playerData.genericShipPart },
        { 99, save => save.mountData.listMountDetail[0].soulStone },
        { 2004, save => save.petData.petShards.Find(shard => shard.petType == IPetInfo.PetType.Pet_04)?.quantity ?? 0 },
        { 11000, save => save.petData.petShards.Find(shard => shard.petType == IPetInfo.PetType.PetFoodExp)?.quantity ?? 0 },
        { 10005, save => save.playerData.specialSkillItem },
        { 10006, save => save.playerData.petDoubleExpItem },
        { 30011, save => save.playerData.GetStackableItemNum(ItemInfo.ItemID.Shard_Water) },
        { 30016, save => save.playerData.GetStackableItemNum(ItemInfo.ItemID.Upgrade_Equipment_Ticket_2) },
        { 60005, save => save.playerData.GetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL) },
        { 70104, save => save.petData.listPetDetail.Count(pet => (int)pet.petType == 105) },
        { 70004, save => save.petData.listPetDetail.Count(pet => pet.petType == IPetInfo.PetType.Pet_04) },
    };

    [Theory]
    [MemberData(nameof(Places))]
    public void EveryItemGoesWhereItBelongs(int id, Func<DataManager, int> held)
    {
        int before = held(save);
        Assert.Equal(id, (int)inventory.AddStackableItem((ItemInfo.ItemID)id, 5));
        Assert.Equal(before + 5, held(save));

        GameSetting.IsDemoShip = true;
        Assert.Equal(ItemInfo.ItemID.none, inventory.AddStackableItem((ItemInfo.ItemID)id, 5));
        Assert.Equal(before + 5, held(save));
    }

    /// <summary>A new kind of thing is somewhere, too: else it would vanish when it is bought.</summary>
    [Fact]
    public void WhateverThePlayerGetsIsThere()
    {
        DataManager.ResetToDefault();
        BattleSetup.OpenEvents();
        DataManager.Instance.inventoryData.basicSlotEquipmentInfo.currentSlot = DataManager.Instance.petData.basicSlotPetInfo.currentSlot = 10_000;
        foreach (var item in DOListItem.Instance.ListItemData.Where(item => !Purse.IsKeptByNobody(item.id) && !ItemInfo.IsRequireOpenByHand(item.id)))
        {
            var had = DOListItem.Instance.ListItemData.ToDictionary(other => other.id, other => Purse.Of(other.id));
            foreach (var thing in ClaimRewardHelper.Instance.StartClaimReward([new(item.id, 1)], true, null, new()))
            {
                bool isThere = thing.type switch
                {
                    WSRewardData.RewardType.item => Purse.Of(thing.item.infoId) > had[thing.item.infoId] || Purse.Of(thing.item.infoId) == 1,
                    WSRewardData.RewardType.pet => DataManager.Instance.petData.GetPetDetail(thing.pet.id) != null,
                    WSRewardData.RewardType.mount => DataManager.Instance.mountData.GetMountDetail(thing.rewardMount) is { hasSummoned: true },
                    _ => DataManager.Instance.inventoryData.equipments.Contains(thing.equipment),
                };
                Assert.True(isThere, $"{item.id} gave {thing}, and it is not there");
            }
        }
        Assert.Empty(world.Log.Errors);
        DataManager.Instance.inventoryData.AddStackableItem((ItemInfo.ItemID)55_555, 1);
        Assert.Single(world.Log.Errors);
    }

    [Fact]
    public void ARandomSoulStoneTellsWhichItBecame()
    {
        save.mountData.listMountDetail = [.. Enum.GetValues<IMountInfo.MountType>().Select(type => new MountDetail { mountType = type })];
        var drawn = inventory.AddStackableItem(ItemInfo.ItemID.RandomSoultone, 7);
        Assert.Equal(7, save.mountData.GetMountDetail(ItemInfo.MountTypeFromItemId(drawn)).soulStone);
    }

    [Fact]
    public void EggsWithoutANestComeByMail()
    {
        foreach (var slot in inventory.eggStoreData.slots.Skip(1))
            slot.status = EggStatus.Hatching;
        inventory.AddStackableItem(ItemInfo.ItemID.goldEgg, 3);
        Assert.Equal((ItemInfo.ItemID.goldEgg, 0), (inventory.eggStoreData.slot1.egg, inventory.eggStoreData.numberOfEmptySlot));
        Assert.Equal(["goldEgg:1", "goldEgg:1"], save.mailBoxData.listMails.Select(mail => mail.reward.ToString()));
    }

    [Fact]
    public void EveryVipLevelIsAnnounced()
    {
        int told = 0;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnUpdateVipPoint, _ => told++);
        GameInformation.instance.vipInfo.levels = [new(), new() { vipPoint = 10 }, new() { vipPoint = 50 }, new() { vipPoint = 100 }];
        inventory.AddStackableItem(ItemInfo.ItemID.vipPoint, 9);
        Assert.Equal((0, 0), (told, player.vipData.vipLevel));
        inventory.AddStackableItem(ItemInfo.ItemID.vipPoint, 60);
        Assert.Equal((2, 2), (told, player.vipData.vipLevel));
        inventory.AddStackableItem(ItemInfo.ItemID.vipPoint, 1000);
        Assert.Equal((3, 3), (told, player.vipData.vipLevel));
    }

    [Fact]
    public void IdsOfEquipmentAreNeverUsedAgain()
    {
        var first = Piece();
        Piece();
        inventory.RemoveEquipment(first);
        Assert.Equal("2", Piece().id);
        Assert.Equal([ItemInfo.ItemID.Equipment_Weapon_00], inventory.unlockedEquipments);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 60 + 2 + 10, 2, 0, 0, 2, 3)]
    [InlineData(0, 100, 1, 10, 4)]
    [InlineData(18, -1, 1, 0, 0)]
    public void SacrificesRaiseTheChanceOfAnUpgrade(int level, float percent, int count, int level1 = 0, int rarity1 = 0, int level2 = 0, int rarity2 = 0)
    {
        EquipmentItemData[] food = [new() { level = level1, rarity = (Rarity)rarity1 }, new() { level = level2, rarity = (Rarity)rarity2 }];
        Assert.Equal(percent, new EquipmentItemData { level = level }.UpgradeSuccessRate([.. food.Take(count)]));
    }

    // It begins with everything wrong and mends one thing after the other: the first fault is always the one told.
    [Fact]
    public void AnUpgradeIsRefusedInOrder()
    {
        var piece = Piece();
        var worn = Piece();
        ship.EquipEquipment(worn, false, false);
        List<EquipmentItemData> food = [];
        piece.level = 18;
        Expect("MaxLevel", () => piece.level = 1);
        Expect("NotEnoughEquipmentSacrifice", () => food.AddRange([worn, Piece(), Piece(), Piece(), Piece(), Piece()]));
        Expect("NotEnoughEquipmentSacrifice", () => food.RemoveAt(5));
        Expect("NotEnoughGold", () => player.gold = 600);
        Expect("NotEnoughDiamond", () => player.diamond = 5);
        Expect("EquipmentSacrificeIsBeingEquipped", () => ship.hasSummoned = false);
        Expect("Successful", () => { });

        void Expect(string status, Action mend)
        {
            piece.CheckUpgrade(food, answer => Assert.Equal(status, answer.status.ToString()));
            mend();
        }
    }

    [Fact]
    public void UpgradesSucceedAsOftenAsTheySay()
    {
        int won = 0;
        for (int i = 0; i < 2000; i++)
        {
            var piece = Piece();
            piece.level = 9;
            (player.gold, player.diamond) = (1800, 5);
            player.SetStackableItemNum(ItemInfo.ItemID.Upgrade_Equipment_Ticket_2, 1);
            // 6 % of its own, 2 for each sacrifice, 20 for a ticket; the second ticket is not there.
            piece.Upgrade([Piece(), Piece(), piece], [ItemInfo.ItemID.Upgrade_Equipment_Ticket_2, ItemInfo.ItemID.Upgrade_Equipment_Ticket_2], answer =>
            {
                Assert.Equal(UpgradeEquipmentResult.Status.Successful, answer.status);
                Assert.Equal(answer.upgradeSuccessfully ? 10 : 9, piece.level);
                won += answer.upgradeSuccessfully ? 1 : 0;
            });
            Assert.Equal((0, 0, 0), (player.gold, player.diamond, player.GetStackableItemNum(ItemInfo.ItemID.Upgrade_Equipment_Ticket_2)));
            Assert.Same(piece, Assert.Single(inventory.equipments));
            inventory.equipments.Clear();
        }
        Assert.InRange(won, 540, 660);
    }

    [Fact]
    public void APieceGainsAStarAndAStatWithEveryThirdLevel()
    {
        player.hasIncreaseEquipmentUpgradeRatePerk = true;
        GameInformation.instance.upgradeRateIncreasePercentage = 100;
        var piece = Piece();
        float former = piece.primaryStat.value;
        for (int level = 1; level <= 18; level++)
        {
            (player.gold, player.diamond) = (10000, 5);
            piece.Upgrade([Piece()], null, null);
            Assert.Equal((level, level / 3, level / 3), (piece.level, (int)piece.rarity, piece.substats.Count));
            Assert.InRange(piece.primaryStat.value - former, piece.primaryStat.baseValue * 0.07f - 0.006f, piece.primaryStat.baseValue * 0.1f + 0.006f);
            former = piece.primaryStat.value;
        }
        Assert.Equal(6, piece.substats.Select(stat => stat.id).Distinct().Count());

        // A piece that came with its stars already grows one of the stats it has, but never this one.
        piece = Piece(Rarity.Uncommon);
        piece.level = 2;
        piece.substats = [new() { id = EquipmentItemStatId.Immune, value = 1, baseValue = 1 }, new() { id = EquipmentItemStatId.IncreaseGold, value = 10, baseValue = 10 }];
        piece.rarity = Rarity.Magical;
        (player.gold, player.diamond) = (10000, 5);
        piece.Upgrade([Piece()], null, null);
        Assert.Equal((2, 1), (piece.substats.Count, piece.substats[0].value));
        Assert.InRange(piece.substats[1].value, 13, 17);
    }

    /// <summary>What a set adds is drawn once for a ship, not anew for each look at what comes next.</summary>
    [Fact]
    public void TheNextStarBringsThePowerThatWasPromised()
    {
        DOListEquipmentSetBonus.Instance.ListDefines =
        [
            new() { ID = "test", EquipmentRequired = [ItemInfo.ItemID.Equipment_Weapon_00, ItemInfo.ItemID.Equipment_Clothes_00], bonusStats = [Stat(EquipmentItemStatId.IncreaseMountFlatAttack, 2)] },
        ];
        Wear(Piece());
        Wear(Piece(kind: ItemInfo.ItemID.Equipment_Clothes_00));
        Assert.True(Assert.Single(ship.SetBonusData).Stats[0].value > 0);
        float promised = ship.PowerOfNextStar;
        ship.levelEvolution++;
        Assert.Equal(promised, ship.GetShipPower());
    }

    [Fact]
    public void ASetCountsWhileEnoughOfItIsWorn()
    {
        var set = new SetBonusInfo
        {
            ID = "test",
            EquipmentRequired = [ItemInfo.ItemID.Equipment_Weapon_00, ItemInfo.ItemID.Equipment_Clothes_00, ItemInfo.ItemID.Equipment_Jewelry_00],
            bonusStats = [Stat(EquipmentItemStatId.IncreaseGold, 2), Stat(EquipmentItemStatId.IncreaseScore, 3)],
        };
        DOListEquipmentSetBonus.Instance.ListDefines = [set];
        EquipmentItemData weapon = Piece(), suit = Piece(kind: ItemInfo.ItemID.Equipment_Clothes_00), jewel = Piece(kind: ItemInfo.ItemID.Equipment_Jewelry_00);
        Wear(weapon);
        Assert.Empty(ship.SetBonusData);
        ship.EquipEquipment(weapon, false, false);
        Assert.Empty(ship.SetBonusData); // the same piece twice
        Wear(suit);
        var bonus = Assert.Single(ship.SetBonusData);
        float value = bonus.Stats[0].value;
        Assert.Equal([false, true], bonus.Stats.Select(stat => stat.isDisable));
        Wear(jewel);
        Assert.Equal([false, false], ship.SetBonusData[0].Stats.Select(stat => stat.isDisable));
        Assert.Equal(1, ship.UnEquipEquipment(weapon, false));
        Assert.Equal((value, 2), (ship.SetBonusData[0].Stats[0].value, ship.SetBonusData[0].completion));

        set.Version++;
        ship.ValidateSetBonusDataV2();
        Assert.NotEqual(value, ship.SetBonusData[0].Stats[0].value);

        set.ElementRequired = ICharacterController.Element.water;
        ship.ValidateSetBonusDataV2();
        Assert.Single(ship.SetBonusData); // who has it keeps it
        Assert.True(ship.UnEquipAllEquipment());
        Assert.False(ship.UnEquipAllEquipment());
        Wear(suit);
        Wear(jewel);
        Assert.Empty(ship.SetBonusData);

        // A set that is no longer in the game is forgotten.
        ship.SetBonusData = [new() { setID = "gone" }];
        ship.ValidateSetBonusDataV2();
        Assert.Empty(ship.SetBonusData);
        Assert.Empty(world.Log.Errors);
    }

    private void Wear(EquipmentItemData piece) => ship.EquipEquipment(piece, true, false);

    private static EquipmentItemStatInfo Stat(EquipmentItemStatId id, int pieces) => new() { id = id, rdValue = new(1, 100), numSetReq = pieces };

    [Theory]
    [InlineData(150, 1, "1:300", "SoulStone_Pombrel_00:300")]
    [InlineData(150, 1, "1", "SoulStone_Pombrel_00:200")]
    [InlineData(150, 1, "2:300", "Pombrel_01:1")]
    [InlineData(0, 40, "", "gold:40")]
    [InlineData(70004, 1, "3", "Pet_04:1")]
    [InlineData(70105, 2, "", "IncreaseSlotTimeBoxPerk:2")]
    [InlineData(201, 1, "3", "Equipment_Clothes_01:0")]
    public void RewardsOfTablesBecomeRewards(int item, int quantity, string extent, string expected)
    {
        var reward = new RewardInfo((ItemInfo.ItemID)item, quantity, false) { extentData = extent }.SelfValidate().Convert();
        Assert.Equal(expected, reward.ToString());
        Assert.Equal(reward.pet != null ? 3 : 0, reward.pet?.levelEvolution ?? 0);
        Assert.Equal(reward.equipment != null ? Rarity.Magical : Rarity.Common, reward.equipment?.rarity ?? Rarity.Common);
    }

    private EquipmentItemData Piece(Rarity rarity = Rarity.Common, ItemInfo.ItemID kind = ItemInfo.ItemID.Equipment_Weapon_00)
    {
        var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kind, rarity, null);
        inventory.AddEquipment(piece, null);
        return piece;
    }

    /// <summary>Designers say by how much a bag grows. One that cannot grow keeps its size.</summary>
    [Theory]
    [InlineData(50, 60, 5, new[] { 50, 55, 60 })]
    [InlineData(50, 60, 7, new[] { 50, 57 })]
    [InlineData(50, 60, 0, new[] { 50 })]
    [InlineData(80, 60, 5, new[] { 80 })]
    public void ABagGrowsToItsLastSize(int first, int last, int every, int[] sizes)
    {
        var steps = new SlotSteps { first = first, last = last, every = every }.Make();
        Assert.Equal(sizes, steps.ConvertAll(step => step.currentSlot));
        Assert.Equal(sizes.Length - 1, steps.FindIndex(step => step.priceInfoNeedToExtend.price == -1));
    }
}
