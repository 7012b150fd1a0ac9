/*
 * Checks how the values operators set from afar change the game, and what is left when a text is
 * missing, incomplete or broken. Most tests put a text under its key with
 * FirebaseInit.FakeDefaultKey and then ask the game class that uses it, so the text has to be
 * there before the first reading. Each test has a world and a new save of its own. Where a slip
 * should be reported, the test counts the errors in the world's log.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class RemoteValueTests : IDisposable
{
    private readonly World world = new(1);

    public RemoteValueTests() => DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(null, true, 1)]
    [InlineData(null, false, 100)]
    [InlineData("""[{ "userType": "paid", "maxReviveByAdsPerDay": "7" }]""", true, 7)]
    [InlineData("""[{ "userType": "", "maxReviveByAdsPerDay": 7 }]""", false, 0)]
    public void RevivesDependOnWhoPays(string text, bool isPaying, int revives)
    {
        // Null stands for no text at all and leaves the built-in values, 1 for who pays and 100
        // for the others. Once there is a table, a player without a row in it gets 0 and not the
        // built-in value. A number in quotes is read like a bare one.
        if (text != null)
            FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kNumReviveByAdPerDay, text);
        DataManager.Instance.isPayingUser = isPaying;
        Assert.Equal(revives, ReviveHelper.GetCurrentReviveNumByAdsPerDayConfig().maxReviveByAdsPerDay);
    }

    [Fact]
    public void OperatorsSayHowOftenAShipComesBackAndForWhat()
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kNumReviveEachBattle, """[{ "userType": "non-paid", "numReviveInStoryModeEachBattle": 5, "numReviveInEndlessModeEachBattle": 3 }]""");
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kReviveDiamondCostEachBattle, """[{ "userType": "non-paid", "reviveDiamondCost": [7, 9] }]""");
        // The battle is set up after both tables are in place. The new save counts as non-paid,
        // which is why these rows apply to it.
        BattleSetup.Story(0);
        var (story, endless) = (BattleMode.Of(GamePlayMode.StoryMode).Revives, BattleMode.Of(GamePlayMode.Endless).Revives);
        // Prices[1] is the price of the second revive: each one has its own place in the list.
        Assert.Equal((5, 3, 9), (story.Times, endless.Times, story.Prices[1]));
    }

    [Fact]
    public void ABrokenTableIsReportedOnceAndLeavesThePanelWorking()
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kReviveDiamondCostEachBattle, "[{");
        Assert.Empty(ReviveHelper.GetCurrentReviveDiamondCostEachBattleConfig().reviveDiamondCost);
        // Read a second time on purpose: the panel asks often, and the log must still hold one
        // error. The list is empty and not null, so callers can go through it.
        Assert.Empty(ReviveHelper.GetCurrentReviveDiamondCostEachBattleConfig().reviveDiamondCost);
        Assert.Single(world.Log.Errors);
    }

    /// <summary>Chests of soul stones have a rarity in the same list: the slip is near.</summary>
    [Theory]
    [InlineData("", 1)]
    [InlineData(""", "star": 9""", 6)]
    [InlineData(""", "rarity": 3""", 1)]
    public void WhatAGearChestBringsForSureHasStars(string rest, int star)
    {
        // With two dollar signs the single braces belong to the JSON and only the double ones are
        // filled in, so rest adds further fields behind openNeed. A missing star, or "rarity" in
        // its place, is taken as 1, and 9 is brought down to 6.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kShopChestGuaranteeByStar, $$"""[{ "itemId": "equipmentEgg2", "openNeed": 1{{rest}} }]""");
        // Reading shopData is enough to have the slip reported, before any chest is opened.
        _ = DataManager.Instance.shopData;
        Assert.Contains("equipmentEgg2", Assert.Single(world.Log.Errors));
        // With an openNeed of 1 the very first opening is the sure one. Rarity counts from zero
        // and stars from one.
        var piece = UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(ItemInfo.ItemID.equipmentEgg2, new Random(1), useGuarantee: true)[0];
        Assert.Equal(star, (int)piece.equipment.rarity + 1);
    }

    /// <summary>For an hour somebody promises what the egg does not have, or forgets after how many.</summary>
    [Theory]
    [InlineData("""[{ "itemId": "petEgg2", "openNeed": 3, "star": 6 }]""", 0)]
    [InlineData("""[{ "itemId": "petEgg2", "star": 5 }]""", 1)]
    public void NoSlipClosesAnEggOrGivesAwayItsBest(string slip, int errors)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kShopChestGuaranteeByStar, slip);
        // Both slips leave the egg without any promise. Six stars are dropped without a word, a
        // missing openNeed is logged.
        Assert.Empty(ShopChest.FineDroneEgg.Sure);
        // Eight openings pass the openNeed of 3 twice, and each starts from the same seed. Every
        // one must still give its drone, and a guarantee at each opening would show as nothing but
        // five stars.
        var drones = Enumerable.Range(0, 8).SelectMany(_ => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(ItemInfo.ItemID.petEgg2, new Random(1), useGuarantee: true)).ToList();
        Assert.Equal((8, errors), (drones.Count, world.Log.Errors.Count()));
        Assert.Contains(drones, drone => drone.pet.levelEvolution < 5);
    }

    [Theory]
    [InlineData("10;15#15;18#", 1, 15, 18, 0)]
    [InlineData("10;15#15;18#", 2, 0, 0, 0)]
    [InlineData("10;15", 5, 0, 0, 1)]
    [InlineData("", 0, 0, 0, 0)]
    public void MagicChestsHaveATimeForEachStage(string value, int stage, float min, float max, int errors)
    {
        // Stages are parted by # and each is a lowest and a highest time: stage 1 of
        // "10;15#15;18#" is 15 to 18. The empty piece behind the last # gives 0 to 0 quietly, as
        // an empty text does, while a stage beyond the end gives the same and logs an error.
        var range = new MgChest { value = value }.GetMagicChestAt(stage);
        Assert.Equal((min, max, errors), (range.min, range.max, world.Log.Errors.Count));
    }

    [Fact]
    public void StagesTakeWhatTheOperatorsSet()
    {
        Assert.Equal(new HpCurve(82, 82, 0.1f), StageOverrides.OfExtraStage(13, 1));
        // Null means that nothing is set for this map, which is not the same as a curve of zeros.
        Assert.Null(StageOverrides.OfStoryMap(3));
        // Whoever changes one of both has to change the other one.
        foreach (var coin in Assets.LoadFolder<Template>("battle/items").Select(item => item.Get<ItemGoldController>()).OfType<ItemGoldController>().Where(coin => coin.ItemId != ""))
            Assert.Equal(coin.goldBonus, StageOverrides.GoldOfCoin(coin.ItemId));
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kCoinDropConfig, """[{ "ItemId": "coin-10", "GoldBonus": 77 }]""");
        // The new table takes the place of the built-in one and is not merged with it, so a coin
        // that is missing there has no value any more.
        Assert.Equal((77, null), (StageOverrides.GoldOfCoin("coin-10"), StageOverrides.GoldOfCoin("coin-20")));
        DataManager.Instance.storyModeData.currentMap = 50;
        Assert.Equal(400 + 120 * 10, GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop);
    }

    /// <summary>
    /// Rewards are parted by &amp;, so the first row has two. A stage that is no number or a
    /// missing part gives null for the whole pack instead of half of one.
    /// </summary>
    [Theory]
    [InlineData("1/50%/1:100&60000:5", 2)]
    [InlineData("one/50%/1:100", null)]
    [InlineData("1/50%", null)]
    public void ChapterPacksAreRead(string text, int? rewards) => Assert.Equal(rewards, ChapterPackInfo.Parse(text)?.Rewards.Count);

    [Fact]
    public void SigningInGivesAShipOrItsSoulStones()
    {
        // The piece "5" in rawRewards has no quantity and adds nothing, so three rewards are
        // expected.
        var reward = new FBLoginRewardConfig { shipReward = IMountInfo.MountType.Ship_JadeTurtle, convertedShardNum = 30, diamondReward = 50, rawRewards = "0:500/5" };
        Assert.Equal(["Ship_JadeTurtle:1", "diamond:50", "gold:500"], reward.ListRewards.Select(given => given.ToString()));
        DataManager.Instance.mountData.listMountDetail = [new() { mountType = IMountInfo.MountType.Ship_JadeTurtle, hasSummoned = true }];
        // The same object answers differently once the ship is held, so the list follows the save
        // each time it is read.
        Assert.Equal("SoulStone_Pombrel_JadeTurtle:30", reward.ListRewards[0].ToString());
    }

    [Fact]
    public void TheOperatorsSayWhatIsFreeEachDay()
    {
        Assert.Equal((1, 1), (FreeDailyData.Of(FreeDailyType.Patrol), FreeDailyData.Of(FreeDailyType.LuckyWheel)));
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kFreeDailyData, """{ "lists": [{ "type": "Patrol", "num": 2 }] }""");
        // The wheel is not in the new list and falls to 0; the built-in 1 does not come back for
        // it.
        Assert.Equal((2, 0), (FreeDailyData.Of(FreeDailyType.Patrol), FreeDailyData.Of(FreeDailyType.LuckyWheel)));
    }

    [Fact]
    public void AnOfferHoldsWhatTheShipLacks()
    {
        DataManager.Instance.storyModeData.currentMap = 0;
        var ship = new MountDetail { mountType = IMountInfo.MountType.Pombrel_00, hasSummoned = true, levelEvolution = 1, soulStone = 3 };
        var offer = DOOfferEvolveDesign.Instance.CreateNewOfferSave(ship).offerData;
        int shards = offer.rewards[0].item.quantity;
        // The offer covers what is missing after the 3 stones the ship has, in whole tens: for a
        // need of 30 the gap is 27, and 30 shards would do.
        Assert.True(shards % 10 == 0 && shards >= ship.numSoulStoneNeedToEvolve - 3);
        Assert.NotEmpty(offer.productPackId);

        // The row for star 2 is the one that counts for a ship with one star, as it is about the
        // next step. A multipleOf of 0 must neither fail nor round, so 137 stays as it is.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kOfferEvolveShipDesign, """{ "offerElements": [{ "star": 2, "minShipShard": 137 }], "shipshardRoundDatas": [{ "mountType": 1, "multipleOf": 0 }] }""");
        // Setting the text is not enough here: the design takes it over only in this call.
        DOOfferEvolveDesign.Instance.MergeWithRemote();
        Assert.Equal(137, DOOfferEvolveDesign.Instance.CreateNewOfferSave(ship).offerData.rewards[0].item.quantity);
        WSDiamondPack diamonds = new() { rewards = [new(new StackableItemData(ItemInfo.ItemID.diamond, 310))] };
        // Written as a sum to show its parts; 310 diamonds have to buy 3200 gold.
        Assert.Equal(2000 + 800 + 400, DOOfferLevelupDesign.GetGoldCanBuyWithDiamondPack(diamonds));
    }
}
