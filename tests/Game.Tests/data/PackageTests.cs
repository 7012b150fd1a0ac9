/*
 * Checks what store packages hold, which product they belong to, and what happens when one reaches
 * the player by letter or by a direct claim. The constructor puts in a small save with one ship
 * that is held and one that is not. Tests that claim letters or cards call
 * DataManager.ResetToDefault first and only then keep a reference to the save, so that they read
 * the save the game writes to. The remaining tests look at prices, descriptions and product names
 * without claiming.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PackageTests : IDisposable
{
    private readonly World world = new(1);

    public PackageTests()
    {
        DataManager.Instance = new();
        // Goes with the first two rows of APackageHoldsItsRewards: the package of the held ship is
        // expected as 200 soul stones, that of the other one as the ship itself.
        DataManager.Instance.mountData.listMountDetail =
        [
            new() { mountType = IMountInfo.MountType.Pombrel_03, hasSummoned = true },
            new() { mountType = IMountInfo.MountType.Pombrel_15 },
        ];
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_03_03STAR, "SoulStone_Pombrel_03:200")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_15, "SHIP_15_3STAR:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DRONE_103, "Pet_103:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DIAMOND_PACK_1, "diamond:5 vipPoint:1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, "diamond:5 gold:400")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_STARTER_PACK_1, "")]
    [InlineData(ItemInfo.ItemID.IAP_MAX_VALUE_ENUM, "")]
    public void APackageHoldsItsRewards(ItemInfo.ItemID package, string rewards)
    {
        ItemInfo.GetListRewardIAPPackage(package, out var list);
        // Each reward is written as name and quantity, so the order counts too. A package without
        // rewards has to give an empty list, because joining null would throw.
        Assert.Equal(rewards, string.Join(' ', list));
    }

    /// <summary>
    /// A package without a product gives an empty text and not null, whether it is a chapter out of
    /// the list or a daily offer.
    /// </summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SHIP_15, "cindertide.piggy.lv1a")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_SUPER_PREMIUM_CARD, "cindertide.premium.super")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_1, "cindertide.packchapter1")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_40, "")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, "")]
    public void APackageHasItsProduct(ItemInfo.ItemID package, string product) => Assert.Equal(product, ItemInfo.ConvertServerIAPPackageToPackId(package));

    /// <summary>A service can send what the store sells.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_PREMIUM_CARD)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_1)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_BATTLE_PASS_2)]
    public void ALetterWithAProductBringsIt(ItemInfo.ItemID package)
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var product = StoreGoods.Find(ItemInfo.ConvertServerIAPPackageToPackId(package), isLimited: false)!;
        // The balances are noted before the claim and only the growth is compared, so it does not
        // matter what the default save starts with.
        int[] before = [.. product.Goods.Select(good => Purse.Of(good.item.infoId))];
        save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.Default, new WSRewardData(package, 1), 0);
        // Single also demands that the letter just written is the only one in the box.
        Assert.NotNull(save.mailBoxData.ClaimAndRemove(save.mailBoxData.listMails.Single()));
        Assert.Equal(product.Goods.Select(good => good.item.quantity), product.Goods.Select((good, i) => Purse.Of(good.item.infoId) - before[i]));
        // Goods are amounts in the purse; Changes are states the product brings about. Now is
        // called after the claim and has to give the promised value.
        Assert.All(product.Changes, change => Assert.Equal(change.Then, change.Now()));
    }

    /// <summary>The second letter of a kind, or one for who has it already.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_BATTLE_PASS_1, 120)]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_ROOKIE_BATTLE_PASS_2, 150)]
    public void APassIsDiamondsForWhoHasIt(ItemInfo.ItemID pass, int diamonds)
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        // Both letters are claimed in one go. The first brings the pass, the second finds it held
        // and turns into diamonds, so the balance is that of one letter: 120 and not 240 for the
        // first row.
        for (int i = 0; i < 2; i++)
            save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.Default, new WSRewardData(pass, 1), 0);
        save.mailBoxData.ClaimAllMails(null);
        Assert.Equal((0, diamonds), (save.mailBoxData.listMails.Count, save.playerData.diamond));
        save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.Default, new WSRewardData(pass, 1), 0);
        // While the pass is held, the unclaimed letter already shows diamonds. The claim after the
        // reset brings the pass, so what a letter holds is worked out when it is read and not
        // fixed when it is written.
        Assert.Equal($"diamond:{diamonds}", save.mailBoxData.listMails[0].Rewards.Single().ToString());
        // It is a pass again when the next season has begun.
        ApplicationManager.ResetSeasonPass(forceReset: true);
        save.mailBoxData.ClaimAndRemove(save.mailBoxData.listMails[^1]);
        // Either flag will do, since the rows use different kinds of pass. The unchanged diamonds
        // show that this letter was not turned into money as well.
        Assert.Equal((true, diamonds), (save.playerData.seasonPassData is var season && (season.paid || season.paidSuperPremium), save.playerData.diamond));
    }

    /// <summary>With a letter for each day of both.</summary>
    [Fact]
    public void ACardAddsItsDaysToOneThatIsHeld()
    {
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        StoreGoods.Complete("premium");
        // Read after the store has given the first card and before the second one is claimed, as
        // the 30 days must be added to this date and not to today.
        var end = DataHelper.GetPremiumCardData(save, GameConstant.CARD_PREMIUM_ID)!.ExpiredDate;
        ClaimRewardHelper.Instance.StartClaimReward([new(ItemInfo.ItemID.IAP_PACKAGE_PREMIUM_CARD, 1)], false, null, null);
        Assert.Equal(end.AddDays(30), DataHelper.GetPremiumCardData(save, GameConstant.CARD_PREMIUM_ID)!.ExpiredDate);
        // Letters that came with the cards would spoil the count below.
        save.mailBoxData.listMails.Clear();
        // The longer card ends 30 days after the first end, so a jump of 60 days lies behind it
        // and each day is due: 30 + 30 = 60 letters, even though no day between was played.
        CronJobsController.ResetOnNewDay(end.AddDays(60));
        Assert.Equal(60, save.mailBoxData.listMails.Count);
    }

    [Fact]
    public void WhatThePlayerCanHaveInTheStoreIsNotUsedUpByLetters()
    {
        DataManager.ResetToDefault();
        // Levels are counted from zero, so index 1 belongs to IAP_PACKAGE_PIGGY_BANK_2.
        var (save, bank) = (DataManager.Instance, GameInformation.instance.PiggyBankLevels[1]);
        save.storyModeData.currentMap = 30;
        var given = ClaimRewardHelper.Instance.StartClaimReward([new(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_1, 1), new(ItemInfo.ItemID.IAP_PACKAGE_PIGGY_BANK_2, 1)], false, null, null);
        // Rewards come in the order of the claim, so the last two are those of the piggy bank,
        // behind whatever the chapter pack holds.
        Assert.Equal([$"diamond:{bank.diamondLimit}", $"vipPoint:{bank.vipPoint}"], given.TakeLast(2).Select(come => come.ToString()));
        // The chapter pack is still open in the store and the player's own bank is still at its
        // first level, though the letter held the contents of the second.
        Assert.Equal((true, 0), (StoreGoods.Find("packchapter1")!.IsOpen, save.playerData.piggyLevelIndex));
    }

    [Theory]
    [InlineData("cindertide.packchapter1", true)]
    [InlineData("cindertide.piggy.lv1a", false)]
    public void PacksOfChaptersAreKnown(string product, bool isOfChapter) => Assert.Equal(isOfChapter, GameInformation.instance.IsChapterPack(product));

    /// <summary>
    /// Having no product does not decide the text: the daily offer has none and counts as bought,
    /// chapter 40 has none and does not. An item that is no package gets the general text instead
    /// of an error.
    /// </summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_DAILY_OFFER_1, "What you bought, neatly packed.")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_1, "What you bought, neatly packed.")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_CHAPTER_PACK_40, "A package for you")]
    [InlineData(ItemInfo.ItemID.IAP_PACKAGE_BATTLE_PASS_1, "A package for you")]
    [InlineData(ItemInfo.ItemID.diamond, "A package for you")]
    public void APackageSaysWhetherItWasBought(ItemInfo.ItemID package, string text)
    {
        ItemInfo.GetDescriptionIAPPackage(package, out string description);
        Assert.Equal(text, description);
    }

    /// <summary>The store's own name of a product can stand in one table for all prices.</summary>
    [Theory]
    [InlineData("pack1", "pack1")]
    [InlineData("<pack1", "<pack1")]
    [InlineData("<pack1>", "store.first")]
    [InlineData("<pack2>", "store.second")]
    [InlineData("<pack3>", "")]
    public void APriceCanNameAPlaceInTheProductMap(string packId, string product)
    {
        // Only a name with both brackets is looked up; "<pack1" goes through as it stands. The
        // Android name wins over PackId where there is one, and a place that is not in the map
        // gives an empty text.
        GameInformation.instance.IAPMapper.IAPMapList = [new() { Id = "<pack1>", PackId = "store.first" }, new() { Id = "<pack2>", PackId = "store.other", OverwriteAndroid = "store.second" }];
        Assert.Equal(product, new PriceInfo(PriceInfo.Currency.iap, 5, packId).FormattedPackId);
    }

    /// <summary>Ten in the shop, five prices.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.SoulStone_Pombrel_03, 10, 100)]
    [InlineData(ItemInfo.ItemID.SoulStone_Pombrel_03, 9, 101)]
    [InlineData(ItemInfo.ItemID.SoulStone_Pombrel_03, 3, 104)]
    [InlineData(ItemInfo.ItemID.SoulStone_Pombrel_02, 10, 0)]
    public void SoulStonesBecomeDearer(ItemInfo.ItemID stone, int left, int price)
    {
        // Makes the prices 100 to 104. With 10 left none is sold and the first price holds, with 9
        // left the second. With 3 left seven are sold, more than there are prices, and the last
        // one stays. A stone without an entry costs 0.
        var prices = Enumerable.Range(100, 5).Select(price => new PriceInfo(PriceInfo.Currency.diamond, price)).ToList();
        var shop = new SoulstoneShopInfo { maxQuantity = 10, soulStoneShopPriceInfos = [new() { mountTypes = [IMountInfo.MountType.Pombrel_03], prices = prices }] };
        Assert.Equal(price, shop.GetPriceInfo(stone, left).price);
    }

    [Fact]
    public void AWholeShipIsClaimedAsAShip()
    {
        // Single shows that the ship takes the place of the item and does not come beside it.
        var given = new ClaimRewardHelper().ValidateListRewards([new(new StackableItemData(ItemInfo.ItemID.SHIP_15_3STAR, 1))]);
        Assert.Equal(IMountInfo.MountType.Pombrel_15, Assert.Single(given).rewardMount);
    }
}
