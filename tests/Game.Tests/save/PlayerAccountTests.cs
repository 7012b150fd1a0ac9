using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PlayerAccountTests : IDisposable
{
    private readonly World world = new(1);
    private readonly PlayerData player;
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public PlayerAccountTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        var levels = GameInformation.instance.levelUpInfos;
        levels.baseStamina = 20;
        levels.staminaIncreasePerLevel = 1;
        levels.maxStamina = 50;
        levels.timeFor1Stamina = 100;
        levels.levelInfos = [new() { expNeededToNextLevel = 100 }, new() { expNeededToNextLevel = 200 }, new() { expNeededToNextLevel = 300 }];
        DataManager.Instance = new();
        player = DataManager.Instance.playerData;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ANewPlayerStartsWithFullStaminaAndNoName()
    {
        Assert.Equal((1, 50, false), (player.level, player.exp, player.hasCreatedAccount));
        Assert.Equal((20, PlayerData.zeroTime), (player.staminaInfo.stamina, player.timeToRegainStamina));
    }

    [Theory]
    [InlineData(17, -250, 20, null)]  // three points were due, the last one fills it up
    [InlineData(17, -150, 19, 50.0)]
    [InlineData(17, 0, 17, 0.0)]      // due this very moment: not yet
    [InlineData(17, 250, 17, 100.0)]  // the clock went back
    [InlineData(-3, -50, -2, 50.0)]
    [InlineData(25, -500, 25, null)]  // more than full stays
    public void StaminaComesBackOnThePointHoweverLongThePlayerWasAway(int stamina, double dueIn, int expected, double? nextIn)
    {
        player.staminaInfo.stamina = stamina;
        player.timeToRegainStamina = now.AddSeconds(dueIn);
        player.reCaculateStamina();
        Assert.Equal(expected, player.staminaInfo.stamina);
        Assert.Equal(nextIn == null ? PlayerData.zeroTime : now.AddSeconds(nextIn.Value), player.timeToRegainStamina);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 1)]
    [InlineData(31, 2)]
    public void ABegunMonthOfPlayCounts(int days, int months)
    {
        player.DayActiveCount = days;
        Assert.Equal(months, player.MonthActiveCount);
    }

    [Fact]
    public void SpendingStartsTheWaitForTheNextPoint()
    {
        player.ConsumeStamina(25);
        Assert.Equal((-5, now.AddSeconds(100)), (player.staminaInfo.stamina, player.timeToRegainStamina));
    }

    [Theory]
    [InlineData(49, 1, 99)]
    [InlineData(50, 2, 0)]
    [InlineData(260, 3, 10)]
    [InlineData(5000, 4, 0)]          // the highest level keeps no experience
    [InlineData(int.MaxValue, 4, 0)]
    public void ExperienceRaisesAsManyLevelsAsItPaysFor(int gained, int level, int left)
    {
        player.AddExp(gained);
        Assert.Equal((level, left), (player.level, player.exp));
    }

    [Fact]
    public void DiamondsSpentFeedThePiggyBankUpToItsLimit()
    {
        DataManager.Instance.metaEvent_20_Data = new FullPiggyBank();
        player.Diamond = 1000;
        player.Diamond = 700;
        Assert.Equal((30, false), (player.CurrentPiggyBankSpent, HomePanelController.WILL_SHOW_PIGGY_UI));
        player.justBoughtIAPPackage = true;
        player.Diamond = 0;
        Assert.Equal((50, true, true), (player.CurrentPiggyBankSpent, player.IsPiggyBankFull, HomePanelController.WILL_SHOW_PIGGY_UI));
        Assert.False(player.justBoughtIAPPackage);
        player.OnPurchasePiggyBankSuccess();
        Assert.Equal((1, 0), (player.piggyLevelIndex, player.CurrentPiggyBankSpent));
    }

    [Fact]
    public void PerksLastAsLongAsTheirPass()
    {
        ItemInfo.ItemID[] perks = [.. Enum.GetValues<ItemInfo.ItemID>().Where(ItemInfo.IsItemAPerk)];
        foreach (var perk in perks)
        {
            player.UnlockPerk(perk);
            Assert.Equal(Array.IndexOf(perks, perk) + 1, perks.Count(player.HasPerk));
        }
        player.UnlockPerk(ItemInfo.ItemID.gold);
        Assert.False(player.HasPerk(ItemInfo.ItemID.gold));

        player.ResetAllPerks();
        Assert.DoesNotContain(perks, player.HasPerk);
    }

    [Theory]
    [InlineData(PriceInfo.Currency.gold, -2, 8)]
    [InlineData(PriceInfo.Currency.gold, int.MaxValue, int.MaxValue)]
    [InlineData(PriceInfo.Currency.medal, 5, 15)]
    [InlineData(PriceInfo.Currency.token_gacha_wheel, 3, 13)]
    public void BalancesMoveByWholeAmountsAndNeverTurnOver(PriceInfo.Currency currency, int amount, int expected)
    {
        player.gold = player.medal = 10;
        player.SetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 10);
        DataHelper.UpdateBalance(currency, amount, "", "", "", "");
        Assert.Equal(expected, Purse.Of(PriceInfo.CurrencyToItemId(currency)));
    }

    [Fact]
    public void WhatHasNoBalanceIsReported()
    {
        DataHelper.UpdateBalance(PriceInfo.Currency.ads, 5, "", "", "", "");
        Assert.Single(world.Log.Errors);
    }

    [Fact]
    public void PricesAreReadFromText()
    {
        Assert.Null(DataHelper.Convert(""));
        Assert.Equal("100 gold, 5 diamond", string.Join(", ", DataHelper.Convert("gold:100/diamond:5")));
        var pack = Assert.Single(DataHelper.Convert("IAP: pack_1 "));
        Assert.Equal((PriceInfo.Currency.iap, 0, "pack_1"), (pack.currency, pack.price, pack.packId));
        Assert.Equal(2, DataHelper.Convert("gold:1//diamond:abc").Count);
        Assert.Throws<ArgumentException>(() => DataHelper.Convert("pearls:3"));
    }

    [Theory]
    [InlineData("0:4:0,5:999:400", 4, 0)]
    [InlineData("0:4:0,5:999:400", 5, 400)]
    [InlineData("0:4:0,5:999:400", 1000, 0)]
    [InlineData("1:9:2.5,5:7:9", 6, 2.5f)]
    [InlineData(null, 6, 0)]
    public void ValuesThatDependOnTheStageTakeTheFirstRange(string text, int stage, float expected) =>
        Assert.Equal(expected, DataHelper.OffsetAtStage(text, stage));

    [Fact]
    public void ACardBoughtAgainStartsAnewAndDropsTheFormerGifts()
    {
        var save = DataManager.Instance;
        save.ListCronJobs.Add(new() { ExtentData = GameConstant.CARD_SUPER_PREMIUM_ID, ExpiredDate = DateTime.MaxValue });
        int maximum = player.maxStamina;
        DataHelper.PurchasePremiumCard(save, GameConstant.CARD_SUPER_PREMIUM_ID);
        now = now.AddDays(3);
        DataHelper.PurchasePremiumCard(save, GameConstant.CARD_SUPER_PREMIUM_ID);
        var card = Assert.Single(save.PremiumCardData.PurchasedCards);
        Assert.Equal((new DateTime(2026, 4, 13), 2), (card.ExpiredDate, Assert.Single(save.PremiumCardData.PurchasedCardsCounter).count));
        Assert.Empty(save.ListCronJobs);
        Assert.Equal(maximum + 20, player.maxStamina);
        Assert.True(DataHelper.ShouldRemoveAllRV(save));

        now = card.ExpiredDate;
        DataHelper.ValidatePremiumCardData(save);
        Assert.False(DataHelper.ShouldRemoveAllRV(save));
    }

    [Fact]
    public void VideosTowardsAShipCountByDay()
    {
        var ship = new MountDetail { myInfo = new() { AdsRequirement = 5, AdsDailyLimit = 2 } };
        for (int day = 0; day < 3; day++)
        {
            Assert.Equal((2, false), (DataHelper.GetRemainAdsToday(ship), ship.hasSummoned));
            DataHelper.IncreaseAdsUnlockMount(ship);
            DataHelper.IncreaseAdsUnlockMount(ship);
            Assert.Equal(0, DataHelper.GetRemainAdsToday(ship));
            now = now.AddDays(1);
        }
        Assert.True(ship.hasSummoned);
    }

    [Fact]
    public void AShipsOfferRunsExpiresAndComesBack()
    {
        var ship = new MountDetail { mountType = IMountInfo.MountType.Pombrel_00, levelEvolution = 2 };
        var design = new DailyOffer { durationTime = 100, cooldownTime = 50 };
        var offers = new List<OfferSaveData>();
        OfferSaveData Ask(bool canCreate = true) => PlayerData.ShipOffer(offers, design, ship, canCreate, DateTime.MinValue);

        Assert.Null(Ask(canCreate: false));
        var first = Ask();
        Assert.Same(first, Ask());
        now = now.AddSeconds(130);
        Assert.Null(Ask());
        now = now.AddSeconds(30);
        var second = Ask();
        Assert.NotSame(first, second);
        second.isBought = true;
        Assert.Null(Ask());
        ship.levelEvolution = 3;
        Assert.Equal(3, Ask().shipStar);
        Assert.Single(offers);
    }

    private sealed class FullPiggyBank : MetaEvent_20_Data
    {
        public override bool isStillActive => true;

        public override int MaxPiggyLevel => 3;

        public override float DiamondLimit(int levelIndex) => 50;

        public override float PercentOfDiamondSaved(int levelIndex) => 10;
    }

    private sealed class DailyOffer : ShipOfferDesign
    {
        public override OfferSaveData CreateNewOfferSave(MountDetail ship) => new()
        {
            mountType = ship.mountType,
            shipStar = ship.levelEvolution,
            endTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(durationTime),
        };
    }
}
