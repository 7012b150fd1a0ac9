/*
 * Checks what a new day resets, sends by mail and announces, also after a long pause, with a wrong
 * clock or with a broken section of the save. A test moves now, which the clock of the world
 * follows, and hands it to ApplicationManager.SetServerDate, or lets frames run after
 * StartCountdowns so that the game finds the new day itself. The save keeps the last date, so the
 * order of calls matters: a first call on the starting day turns nothing, and a repeated one must
 * add nothing.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class NewDayTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public NewDayTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>A card for 30 days, and somebody who comes back only now and then.</summary>
    [Theory]
    [InlineData("0", "")]
    [InlineData("1 1", "11")]
    [InlineData("5", "11 12 13 14 15")]
    [InlineData("2 6", "11 12 13 14 15 16")]
    [InlineData("29 40", "11 12 13 14 15 16 17 18 19 20 21 22 23 24 25 26 27 28 29 30 31 01 02 03 04 05 06 07 08 09 10")]
    public void NoPaidDayIsLostAndNoneComesTwice(string daysAfterThePurchase, string mailsOf)
    {
        // Each number is one visit, counted in days from the purchase on 10 March, which itself
        // brings no mail. In the last case day 29 is 8 April and day 40 is 20 April, but the mails
        // end with 10 April: 21 for March and 10 for April.
        Buy(GameConstant.CARD_SUPER_PREMIUM_ID);
        var bought = now;
        foreach (string days in daysAfterThePurchase.Split(' '))
        {
            now = bought.AddDays(int.Parse(days));
            ApplicationManager.SetServerDate(now);
        }
        var mails = Save.mailBoxData.listMails.FindAll(mail => mail.kind == MailDetail.MailType.SuperPremiumCardRewards);
        // The list has the newest mail first, hence Reverse. The two characters that begin ten
        // from the end of an id are the day of the month.
        Assert.Equal(mailsOf, string.Join(' ', mails.Select(mail => mail.id[^10..^8]).Reverse()));
        Assert.All(mails, mail => Assert.Equal("diamond:100", mail.reward.ToString()));
        Assert.Equal(now < bought.AddDays(31).Date, DataHelper.IsPurchasedSuperCard(Save));
    }

    [Fact]
    public void LimitsAndVipGiftsReturnOnceADay()
    {
        Save.playerData.vipData.vipLevel = 3;
        Save.playerData.UnlockPerk(ItemInfo.ItemID.FreeDailyShopRefreshPerk);
        // Uses up the free refreshes, so that IsOpen below is true only if the new day has brought
        // them back.
        while (FreeOffers.ShopRefreshOfPerk.Use())
        {
        }
        Save.todayGamePlayCount = Save.dayCounts[DayCounts.GiftBox] = 4;
        ApplicationManager.SetServerDate(now);
        Assert.Equal((4, 0), (Save.todayGamePlayCount, Save.mailBoxData.listMails.Count));

        now = now.AddDays(1);
        ApplicationManager.SetServerDate(now);
        ApplicationManager.SetServerDate(now);
        Assert.Equal((0, 0), (Save.todayGamePlayCount, Save.dayCounts[DayCounts.GiftBox]));
        Assert.True(FreeOffers.ShopRefreshOfPerk.IsOpen);
        var letter = Assert.Single(Save.mailBoxData.listMails);
        Assert.Equal(["gold:700", "diamond:1"], letter.Rewards.Take(2).Select(gift => gift.ToString()));
        Assert.Equal((3, 2), (letter.Rewards.Count(), Save.playerData.DayActiveCount));
    }

    /// <summary>Operators change it while somebody holds the card.</summary>
    [Fact]
    public void ACardBringsWhatItSays()
    {
        Buy(GameConstant.CARD_SUPER_PREMIUM_ID);
        GameInformation.instance.GetCardInfo(GameConstant.CARD_SUPER_PREMIUM_ID).Rewards.Find(static reward => reward.itemId == ItemInfo.ItemID.DailyDiamond).quantity = 9;
        now = now.AddDays(1);
        // Runs before the day turns, so the mail of that turn must bring the new 9 and not the 100
        // of the purchase.
        CronJobsController.FollowCards();
        ApplicationManager.SetServerDate(now);
        Assert.Equal("diamond:9", Assert.Single(Save.mailBoxData.listMails).reward.ToString());
    }

    /// <summary>Each in turn holds nothing that it counts on.</summary>
    [Fact]
    public void ASectionThatFailsCostsOnlyItsOwnDay()
    {
        int failed = 0;
        // Found by reflection, so a section added later is tested too. PlayerData is left out: the
        // vip level, on which one of the expected letters rests, is kept there.
        foreach (var section in typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
            .Where(field => typeof(IResetOnNewDay).IsAssignableFrom(field.FieldType) && field.FieldType != typeof(PlayerData)))
        {
            // The turn before has broken a section, so each one starts from a whole save.
            DataManager.ResetToDefault();
            Save.playerData.vipData.vipLevel = 3;
            Buy(GameConstant.CARD_SUPER_PREMIUM_ID);
            ApplicationManager.SetServerDate(now);
            int errors = world.Log.Errors.Count, letters = Save.mailBoxData.listMails.Count;
            // No constructor or initializer runs for this object, so its lists and other
            // references are null.
            section.SetValue(Save, RuntimeHelpers.GetUninitializedObject(section.FieldType));
            Save.todayGamePlayCount = 4;
            bool isTold = false;
            EventSystemServiceStatic.AddListener(this, GameConstant.OnNewDay, _ => isTold = true);
            now = now.AddDays(1);
            ApplicationManager.SetServerDate(now);
            // Two letters are due, one for the vip level and one for the card. The name stands on
            // both sides only so that a failure tells which section it was.
            Assert.Equal((0, letters + 2, true, section.Name), (Save.todayGamePlayCount, Save.mailBoxData.listMails.Count, isTold, section.Name));
            failed += world.Log.Errors.Count > errors ? 1 : 0;
        }
        // With fewer than three logged failures the loop would prove little about sections that
        // fail.
        Assert.InRange(failed, 3, 99);
    }

    /// <summary>The clock of the device goes wrong by 40 days, and right again.</summary>
    [Fact]
    public void AWrongClockTakesNothingAndGivesNothingTwice()
    {
        // Start reads this at each call. While it is false the date is used but not settled, and
        // what the jump ahead took away must come back.
        bool isDateKnown = false;
        Buy(GameConstant.CARD_SUPER_PREMIUM_ID);
        Save.mailBoxData.CreateAndAddNewMail("a gift", MailDetail.MailType.Default, new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, 1)), 0);
        var right = now;
        now = right.AddDays(40);
        Start();
        Assert.DoesNotContain(Save.mailBoxData.listMails, mail => mail.name == "a gift");
        now = right;
        isDateKnown = true;
        Start();
        string gift = Assert.Single(Save.mailBoxData.listMails, mail => mail.name == "a gift").id;
        Assert.True(DataHelper.IsPurchasedSuperCard(Save));

        // The day that came too early is the one of tomorrow.
        Save.todayGamePlayCount = 4;
        now = right.AddDays(1);
        Start();
        Assert.Equal(4, Save.todayGamePlayCount);
        now = right.AddDays(2);
        Start();
        Assert.Equal(0, Save.todayGamePlayCount);

        // This time the date is settled, so gift and card are gone for good.
        now = right.AddDays(60);
        Start();
        Assert.Null(Save.mailBoxData.GetMailDetail(gift));
        Assert.Empty(Save.PremiumCardData.PurchasedCards);

        void Start()
        {
            Restart.Now();
            ApplicationManager.SetServerDate(now);
            if (isDateKnown)
                ApplicationManager.SettleDate();
        }
    }

    /// <summary>Without a network nobody says that the clock was wrong.</summary>
    [Theory]
    [InlineData(40)]
    [InlineData(4000)]
    public void AClockThatWasFarAheadOnceCostsAWeekAtMost(int daysAhead)
    {
        var right = now;
        now = right.AddDays(daysAhead);
        ApplicationManager.SetServerDate(now);
        Save.todayGamePlayCount = 4;
        for (int day = 0; day < 9; day++)
        {
            now = right.AddDays(day);
            ApplicationManager.SetServerDate(now);
            // The far date counts as the last day had, so the 4 stays on days 0 to 7. On day 8 the
            // day turns after all, for 40 days ahead as for 4000.
            Assert.Equal(day < 8 ? 4 : 0, Save.todayGamePlayCount);
        }
    }

    /// <summary>The day on which the clock stood then was had already. It is no day that the player has missed.</summary>
    [Fact]
    public void WhoPlaysEveryDayKeepsTheRowOnADayThatAWrongClockHasHad()
    {
        var right = now;
        now = right.AddDays(12);
        ApplicationManager.SetServerDate(now);
        // The first steps are taken.
        var row = Save.achievementData.achievements.Find(achievement => achievement.IsOfType(AchievementValueType.LoginContinuous));
        row!.lastClaimRewardValue = 7;
        for (int day = 0; day <= 12; day++)
        {
            now = right.AddDays(day);
            ApplicationManager.SetServerDate(now);
        }
        int days = row.currentValue;
        // At least 3, so that days + 1 below cannot be mistaken for a row that began again at 1.
        Assert.InRange(days, 3, 12);
        now = right.AddDays(13);
        ApplicationManager.SetServerDate(now);
        Assert.Equal(days + 1, row.currentValue);
    }

    [Fact]
    public void AClockThatJumpsByYearsTurnsOneDay()
    {
        int announced = 0;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnNewDay, _ => announced++);
        ApplicationManager.SetServerDate(now);
        DateTimeHelper.Instance.StartCountdowns();
        world.Frames(70);
        int active = Save.playerData.DayActiveCount;
        now = now.AddYears(1369);
        world.Frames(70);
        // The 1369 years count as one new day, with one announcement and one more active day, not
        // one for each midnight.
        Assert.Equal((1, now.Date, active + 1), (announced, Save.lastLogedInDate, Save.playerData.DayActiveCount));
    }

    [Fact]
    public void MidnightsOfALongSleepAreMadeUpWhileTheGameRuns()
    {
        int announced = 0;
        Save.playerData.vipData.vipLevel = 3;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnNewDay, _ => announced++);
        ApplicationManager.SetServerDate(now);
        DateTimeHelper.Instance.StartCountdowns();
        world.Frames(70);
        now = now.AddDays(3);
        world.Frames(70);
        // Three midnights give three announcements, unlike the jump by years, but the vip letter
        // comes only once.
        Assert.Equal((3, now.Date), (announced, Save.lastLogedInDate));
        Assert.Single(Save.mailBoxData.listMails);
    }

    [Fact]
    public void WhatASeasonLeftUnclaimedComesByMailOnce()
    {
        var pass = Save.playerData.seasonPassData;
        pass.paid = true;
        pass.currentStep = 2;
        // The gold of step 1 is marked true and sends nothing; its three drones come as three
        // mails, with the 2 of extentData as levelEvolution. Step 2 sends the 300 for the ship but
        // not the super premium diamonds, as only paid is set. Step 3 lies beyond currentStep.
        pass.rewards =
        [
            new() { freeReward = new(ItemInfo.ItemID.gold, 10, true), premiumReward = new(ItemInfo.ItemID.Duskling, 3, false) { extentData = "2" } },
            new() { freeReward = new(ItemInfo.ItemID.TargetMount, 1, false) { extentData = "1:300" }, superPremiumReward = new(ItemInfo.ItemID.diamond, 5, false) },
            new() { freeReward = new(ItemInfo.ItemID.diamond, 7, false) },
        ];
        ApplicationManager.AddUnclaimedRewards();
        ApplicationManager.AddUnclaimedRewards();
        string ownShip = ItemInfo.ItemIdFromMountType(IMountInfo.MountType.Pombrel_00).ToString();
        Assert.Equal([$"{ownShip}:300", "PetFoodSkill:1", "PetFoodSkill:1", "PetFoodSkill:1"], Save.mailBoxData.listMails.Select(mail => mail.reward.ToString()));
        Assert.Equal((10, 2), (Save.mailBoxData.listMails[1].reward.pet.level, Save.mailBoxData.listMails[1].reward.pet.levelEvolution));
    }

    private static void Buy(string cardId)
    {
        // The purchase comes first, because the end date of the daily diamonds is read from the
        // card that it creates.
        DataHelper.PurchasePremiumCard(Save, cardId);
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.DailyDiamond, 100, null, DataHelper.GetPremiumCardData(Save, cardId).ExpiredDate, cardId);
    }
}
