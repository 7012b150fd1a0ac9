using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ClaimRewardTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save = new();

    public ClaimRewardTests() => DataManager.Instance = save;

    public void Dispose() => world.Dispose();

    [Fact]
    public void RandomRewardsAreDrawnWhereTheyStand()
    {
        var drawn = ClaimRewardHelper.Instance.ValidateListRewards(
        [
            Item(ItemInfo.ItemID.gold, 100), Item(ItemInfo.ItemID.Random_ShipShard_SR, 20), Item(ItemInfo.ItemID.Random_DroneShard_4, 3),
            Item(ItemInfo.ItemID.Random_Drone_4_Star, 1), Item(ItemInfo.ItemID.Random_Equipment_3_Star, 1), Item((ItemInfo.ItemID)70000, 2, "3"),
            Item(ItemInfo.ItemID.Equipment_Weapon_01, 1, "9"), Item(ItemInfo.ItemID.Duskling, 1), Item(ItemInfo.ItemID.diamond, 5),
        ]);
        Assert.Equal(["gold:100", "20", "3", "1", "Magical", "Pet_00:1", "Pet_00:1", "Legendary_2", "PetFoodSkill:1", "diamond:5"], drawn.Select((reward, i) => i switch
        {
            1 or 2 => reward.item.quantity.ToString(),
            3 => reward.petCount.ToString(),
            _ => reward.equipment?.rarity.ToString() ?? reward.ToString(),
        }));
        Assert.Equal(2, GameInformation.instance.GetMountInfoByItemId(drawn[1].item.infoId).basicRarity);
        Assert.Equal(4, DOListPet.Instance.GetPetInfo(ItemInfo.PetTypeFromItemId(drawn[2].item.infoId)).rarityValue);
        Assert.Equal((4, 4), (drawn[3].pet.levelEvolution, DOListPet.Instance.GetPetInfo(drawn[3].pet.petType).rarityValue));
        Assert.Equal((3, 3), (drawn[5].pet.levelEvolution, drawn[5].pet.passiveSkills.Count));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Two stand on the chest, two come.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.Random_Drone_1_Star)]
    [InlineData(ItemInfo.ItemID.Random_Equipment_5_Star)]
    [InlineData(ItemInfo.ItemID.Duskling)]
    [InlineData(ItemInfo.ItemID.Lumeling)]
    [InlineData(ItemInfo.ItemID.Equipment_Weapon_01)]
    public void AsManyComeAsARewardSays(ItemInfo.ItemID things)
    {
        var given = ClaimRewardHelper.Instance.StartClaimReward([Item(things, 2)], false, null, null);
        Assert.Equal((2, 2), (given.Count, save.petData.listPetDetail.Count + save.inventoryData.equipments.Count));
    }

    /// <summary>The same where a table of goods draws them.</summary>
    [Theory]
    [InlineData(DailyShopOptionalRandom.Type.Lumeling3Star)]
    [InlineData(DailyShopOptionalRandom.Type.Equipment3Star)]
    public void AsManyComeAsWereDrawn(DailyShopOptionalRandom.Type things)
    {
        var shown = RewardPool.RandomReward(things, 3, null, 0);
        var given = ClaimRewardHelper.Instance.StartClaimReward([shown], false, null, null);
        Assert.Equal((3, 3), (given.Count, save.petData.listPetDetail.Concat<object>(save.inventoryData.equipments).Distinct().Count()));
        Assert.All(given, one => Assert.Equal((1, shown.pet?.levelEvolution, shown.equipment?.rarity), (one.petCount + one.equipmentCount, one.pet?.levelEvolution, one.equipment?.rarity)));
    }

    /// <summary>Whether some nests were free, or none: eggs beyond them come with the same words.</summary>
    [Fact]
    public void AnEggThatFindsNoNestSaysWhy()
    {
        foreach (int eggs in (int[])[save.inventoryData.eggStoreData.slots.Count + 1, 1])
            ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.goldEgg, eggs)], false, null, null);
        Assert.Equal([MailDetail.MailType.Person, MailDetail.MailType.Person], save.mailBoxData.listMails.Select(letter => letter.kind));
    }

    /// <summary>The letter shows what is in a package, and brings that.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DIAMOND_PACK_2, 2)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, 1)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_12, 1)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DRONE_96, 2)]
    public void APackageComesAsWhatIsInIt(ItemInfo.ItemID package, int count)
    {
        save.mailBoxData.CreateAndAddNewMail("thanks", "", "", MailDetail.MailType.ServerCompensation, [Item(package, count)], 0);
        var letter = save.mailBoxData.listMails[0];
        Assert.DoesNotContain(letter.Rewards, reward => reward.item?.infoId == package);
        // What lies in a letter is counted as owned.
        var before = Possessions.Now([]);
        Assert.NotEmpty(save.mailBoxData.ClaimAndRemove(letter));
        Assert.Equal(package == ItemInfo.ItemID.IAP_PACKAGE_SHIP_12 ? "Pombrel_12 +1, SHIP_12_1STAR -1" : "", Possessions.Now([]).Since(before));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>From level 3 to 5: each of them, and the fifth once more as a milestone.</summary>
    [Fact]
    public void LevelsThatARewardBringsAreReported()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        save.playerData.level = 3;
        ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.exp, GameInformation.instance.GetExpForLevel(3) + GameInformation.instance.GetExpForLevel(4))], false, null, null);
        Assert.Equal(["level_up 4", "level_up_5 ", "level_up 5"], heard.Told.Where(told => told.Name.StartsWith("level_up")).Select(told => $"{told.Name} {told.Values.GetValueOrDefault("level_id")}"));
    }

    /// <summary>A reward can be smaller than what the player has made of the ship.</summary>
    [Theory]
    [InlineData(8, 50, 8, 50)]
    [InlineData(1, 20, 2, 20)]
    [InlineData(0, 0, 2, 1)]
    public void AShipAsRewardNeverLowersThePlayersOwn(int stars, int level, int starsThen, int levelThen)
    {
        var ship = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_00);
        (ship.levelEvolution, ship.level) = (stars, level);
        var reward = UtilitiesForWebserviceOffline.CreateRewardMount(ship.mountType, "2");
        reward.extendData2 = "1";
        ClaimRewardHelper.Instance.StartClaimReward([reward], false, null, null);
        Assert.Equal((starsThen, levelThen), (ship.levelEvolution, ship.level));
    }

    [Fact]
    public void VipPointsBringTheGiftsOfEachLevelTheyReach()
    {
        var levels = GameInformation.instance.vipInfo.levels;
        save.playerData.staminaInfo.stamina = 10;
        ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.vipPoint, levels[2].vipPoint), Item(ItemInfo.ItemID.battlePass, 1)], true, null, null);
        Assert.Equal((2, true), (save.playerData.vipData.vipLevel, save.playerData.seasonPassData.paid));
        Assert.Equal([levels[2].receiveGoldDaily, levels[1].receiveGoldDaily], save.mailBoxData.listMails.SelectMany(mail => mail.Rewards).Where(gift => gift.item.infoId == ItemInfo.ItemID.gold).Select(gift => gift.item.quantity));
        Assert.Equal(10 + levels[2].staminaLimitBonus - levels[0].staminaLimitBonus, save.playerData.staminaInfo.stamina);
        int mails = save.mailBoxData.listMails.Count;
        ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.vipPoint, 0), Item(ItemInfo.ItemID.gold, 5)], true, null, null);
        Assert.Equal(mails, save.mailBoxData.listMails.Count);
    }

    [Theory]
    [InlineData(ItemInfo.ItemID.petEgg1)]
    [InlineData(ItemInfo.ItemID.petEgg2)]
    [InlineData(ItemInfo.ItemID.equipmentEgg1)]
    [InlineData(ItemInfo.ItemID.equipmentEgg2)]
    [InlineData(ItemInfo.ItemID.petLegendaryEgg)]
    [InlineData(ItemInfo.ItemID.equipmentLegendaryEgg)]
    [InlineData(ItemInfo.ItemID.petEggFire)]
    public void ChestsAreOpenedAtOnce(ItemInfo.ItemID chest)
    {
        FirebaseInit.FakeDefaultKey("enableGachaWheel", "1"); // without it the shop's chests are kept
        var given = ClaimRewardHelper.Instance.StartClaimReward([Item(chest, 10)], false, null, null);
        Assert.Equal(10, given.Count);
        Assert.Equal(10, save.petData.listPetDetail.Count + save.inventoryData.equipments.Count);
        if (chest == ItemInfo.ItemID.petEggFire)
            Assert.All(save.petData.listPetDetail, pet => Assert.Equal(ICharacterController.Element.fire, pet.element));
    }

    /// <summary>Another game can take the place of this one while the program runs.</summary>
    [Fact]
    public void EachGameHasItsOwnPlaceInTheCalendar()
    {
        int first = DailyLoginRewardData.Calendar.Count;
        var other = new DataManager();
        other.dailyLoginRewardData.numberOfRewardReceived = first;
        DataManager.Instance = other;
        Assert.True(DailyLoginRewardData.Calendar.Count > first);
    }

    /// <summary>Any letter from outside can name any number.</summary>
    [Fact]
    public void AMillionDronesOrEggsDoNotHaltTheGame()
    {
        var drones = new StackableItemData((ItemInfo.ItemID)70003, 1_000_000);
        Assert.Equal(200, ClaimRewardHelper.Instance.ValidateListRewards([new(drones)]).Count);
        save.mailBoxData.CreateAndAddNewMail("eggs", MailDetail.MailType.Event, Item(ItemInfo.ItemID.goldEgg, 1_000_000), 0);
        save.mailBoxData.ClaimAndShow(save.mailBoxData.listMails[0]);
        Assert.Equal(200, save.mailBoxData.listMails.Count + save.inventoryData.eggStoreData.slots.Count(nest => nest.status != EggStatus.Empty));
    }

    /// <summary>It says that the nests were full, whether or not another egg has found one.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void AnEggWithoutANestComesAsThePlayersOwn(int freeNests)
    {
        var nests = save.inventoryData.eggStoreData;
        ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.goldEgg, nests.numberOfEmptySlot - freeNests)], false, null, null);
        Assert.Empty(save.mailBoxData.listMails);
        ClaimRewardHelper.Instance.StartClaimReward([Item(ItemInfo.ItemID.goldEgg, freeNests + 1)], false, null, null);
        Assert.False(Assert.Single(save.mailBoxData.listMails).mailFromAdmin);
    }

    [Fact]
    public void EveryKindOfRewardReachesThePlayer()
    {
        bool wasThereBeforeSave = false;
        var given = ClaimRewardHelper.Instance.StartClaimReward(
        [
            Item(ItemInfo.ItemID.gold, 70), Item(ItemInfo.ItemID.gold, 0), Item(ItemInfo.ItemID.GoldPerk, 1), Item(ItemInfo.ItemID.SelectSoulstone, 3),
            new() { rewardMount = IMountInfo.MountType.Pombrel_04, extendData = "7", extendData2 = "30" },
            UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.Pet_03, 2, null),
            UtilitiesForWebserviceOffline.CreateRewardEquipment(ItemInfo.ItemID.Equipment_Jewelry_00, Rarity.Rare, null),
        ], false, () => wasThereBeforeSave = save.playerData.gold == 70, null);
        Assert.Equal((6, true, 70, true), (given.Count, wasThereBeforeSave, save.playerData.gold, save.playerData.hasGoldSeasonPerk));
        var ship = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_04);
        Assert.Equal((true, 7, 30), (ship.hasSummoned, ship.levelEvolution, ship.level));
        Assert.Equal((2, true, "0"), (save.petData.listPetDetail[0].passiveSkills.Count, save.petData.listPetDetail[0].isNew, save.petData.listPetDetail[0].passiveSkills[1].petID));
        Assert.Equal(3, save.inventoryData.equipments[0].substats.Count);
        // What wants a choice waits in the mail box.
        Assert.Equal("SelectSoulstone:3", Assert.Single(save.mailBoxData.listMails).reward.ToString());
        Assert.True(ClaimRewardHelper.Instance.mailChanged);
    }

    [Fact]
    public void EveryItemOfTheCatalogueCanBeGiven()
    {
        DataManager.ResetToDefault();
        foreach (var item in DOListItem.Instance.ListItemData.Where(item => item.id != ItemInfo.ItemID.DailyDiamond))
        {
            ClaimRewardHelper.Instance.StartClaimReward([Item(item.id, 3)], false, null, null);
            Assert.True(world.Log.Errors.Count == 0, $"{item.id}: {string.Join('\n', world.Log.Errors)}");
        }
    }

    /// <summary>Who closes the choice keeps the mail; who chooses gets the goods, and the mail is gone in the same save.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AMailCanAskForAChoice(bool chooses)
    {
        var hand = new Hand(world);
        var answers = new List<bool>();
        save.mailBoxData.CreateAndAddNewMail("choice", MailDetail.MailType.Event, Item(ItemInfo.ItemID.Random_Shard_Element, 5), 0);
        save.mailBoxData.ClaimAndShow(save.mailBoxData.listMails[0], answers.Add);
        var popup = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>();
        hand.Wait(0.7f);
        if (chooses)
        {
            hand.Click(popup.Object.GetInChildren<RewardCellController_v2>().Object);
            popup.CollectSoulstone();
        }
        else
        {
            hand.Press(Key.Escape);
            hand.Wait(0.5f);
        }
        Assert.Equal([chooses], answers);
        Assert.Equal((chooses ? 5 : 0, chooses ? 0 : 1), (save.playerData.GetStackableItemNum(ItemInfo.ItemID.Shard_Fire), save.mailBoxData.listMails.Count));
    }

    [Theory]
    [InlineData(ItemInfo.ItemID.petEgg2)]
    [InlineData(ItemInfo.ItemID.equipmentEgg2)]
    public void TheShopsGuaranteesHold(ItemInfo.ItemID chest)
    {
        int sinceFour = 0, sinceFive = 0;
        for (int i = 0; i < 2000; i++)
        {
            var reward = Assert.Single(UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(chest, null, true));
            int star = reward.pet?.levelEvolution ?? (int)reward.equipment.rarity + 1;
            sinceFour = star == 4 ? 0 : sinceFour + 1;
            sinceFive = star == 5 ? 0 : sinceFive + 1;
            // The better guarantee goes first when both are due.
            Assert.True(sinceFour <= 10 && sinceFive < 50, $"{sinceFour} openings without 4 stars, {sinceFive} without 5");
        }
    }

    [Fact]
    public void SoulStonesOfTheGuaranteedGradeComeInTime()
    {
        int rarity = save.shopData.GetGuaranteeData(ItemInfo.ItemID.event01ShipShardChest)[0].rarity;
        int since = 0;
        for (int i = 0; i < 500; i++)
        {
            var stones = UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(ItemInfo.ItemID.event01ShipShardChest, null, false);
            since = stones.Exists(stone => GameInformation.instance.GetMountInfoByItemId(stone.item.infoId).basicRarity == rarity) ? 0 : since + 1;
            Assert.True(since < 10);
        }
    }

    /// <summary>Once it has come, by chance or by the guarantee, the count begins anew.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.shipShardChest1)]
    [InlineData(ItemInfo.ItemID.event01ShipShardChest)]
    public void AGuaranteeThatHasComeIsCountedAnew(ItemInfo.ItemID chest)
    {
        var guarantee = save.shopData.GetGuaranteeData(chest)[0];
        for (int i = 0; i < 200; i++)
        {
            int before = guarantee.currentCounter;
            bool hasCome = UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(chest, null, false)
                .Exists(stone => GameInformation.instance.GetMountInfoByItemId(stone.item.infoId).basicRarity == guarantee.rarity);
            Assert.Equal(hasCome ? 0 : before + 1, guarantee.currentCounter);
        }
    }

    /// <summary>Eight hours cost 48 diamonds; the season's perk opens two a day for nothing.</summary>
    [Theory]
    [InlineData(120, false, "24")]
    [InlineData(47, false, "47")]
    [InlineData(0, true, "0")]
    [InlineData(100, true, "100")]
    public void AnEggWithoutANestIsPaidAndOpenedAtOnce(int diamonds, bool withPerk, string left)
    {
        save.playerData.Diamond = diamonds;
        save.playerData.hasEggHatchSeasonPerk = withPerk;
        int opened = 0;
        while (opened < 5 && EggStoreData.Homeless(ItemInfo.ItemID.goldEgg) is var egg && (withPerk ? EggStoreData.OpenWithPerk(egg) : EggStoreData.OpenNow(egg)).Take() is { Count: > 0 })
            opened++;
        Assert.Equal((left, withPerk ? 2 : diamonds / 48), (save.playerData.Diamond.ToString(), opened));
        Assert.Empty(world.Log.Errors);
    }

    private static WSRewardData Item(ItemInfo.ItemID id, int quantity, string extent = null) => new(new StackableItemData(id, quantity, extent));
}
