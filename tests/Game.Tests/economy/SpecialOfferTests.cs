using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Special offers come and go by the calendar.</summary>
public sealed class SpecialOfferTests : IDisposable
{
    /// <summary>A Thursday.</summary>
    private static readonly DateTime start = new(2026, 3, 12, 12, 0, 0);

    private readonly World world = new(1);
    private DateTime now = start;

    public SpecialOfferTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 10;
        Save.loginCount = 5;
        ApplicationManager.SetServerDate(now);
    }

    private static DataManager Save => DataManager.Instance;

    private static SpecialOfferPackData Offers => Save.specialOfferPackData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Hours pass, and then the player comes home. An offer with a star is another one than before, what has expired is left out.</summary>
    [Theory]
    [InlineData("0", "Starter* PlayGameOffer* WeeklyOffer* DailyOffer*")]
    [InlineData("0 1", "Starter WeeklyOffer DailyOffer")]
    [InlineData("0 24", "PlayGameOffer* WeeklyOffer DailyOffer*")]
    [InlineData("0 72", "Starter PlayGameOffer* WeeklyOffer DailyOffer*")]
    [InlineData("0 96", "Starter PlayGameOffer* WeeklyOffer* DailyOffer*")]
    [InlineData("0 240 -240", "Starter PlayGameOffer WeeklyOffer DailyOffer")]
    [InlineData("bought 0 72", "PlayGameOffer* WeeklyOffer DailyOffer*")]
    [InlineData("paid 0", "PlayGameOffer* WeeklyOffer* DailyOffer*")]
    [InlineData("new 0", "PlayGameOffer* WeeklyOffer* DailyOffer*")]
    [InlineData("closed 0", "")]
    public void OffersComeInTheirTime(string steps, string offers)
    {
        List<WSSpecialOfferPack> before = [];
        foreach (string step in steps.Split(' '))
        {
            before = [.. Offers.specialOffers];
            if (step == "paid")
                Save.isPayingUser = true;
            else if (step == "new")
                Save.loginCount = 4;
            else if (step == "closed")
                Save.storyModeData.currentMap = 0;
            else if (step != "bought")
                Come(int.Parse(step));
            if (steps.StartsWith("bought") && Offers.Of(SpecialOfferPackType.Starter) is { } starter)
                starter.countLeft = 0;
        }
        Assert.Equal(offers, string.Join(' ', Offers.specialOffers.Where(offer => offer.expireTime > now).OrderBy(offer => offer.type).Select(offer => $"{offer.type}{(before.Contains(offer) ? "" : "*")}")));
        Assert.All(Offers.specialOffers, offer => Assert.All(offer.packs, pack => Assert.NotEmpty(pack.rewards)));
    }

    /// <summary>It lasts a quarter of an hour and comes with the day: at midnight, where the game stays open.</summary>
    [Theory]
    [InlineData(false, 2, false)]
    [InlineData(false, 8, true)]
    [InlineData(true, 8, false)]
    public void HelpForTheNextBattleComesAgainToWhoHasNotSeenIt(bool isSeen, int battles, bool comes)
    {
        Come(0);
        var help = Offers.Of(SpecialOfferPackType.PlayGameOffer);
        // The popup notes it when it opens.
        help.canPopUp = !isSeen;
        Save.todayGamePlayCount += battles;
        Come(0);
        Assert.Equal(now.AddMinutes(15), help.expireTime);
        Come(1);
        Assert.Equal(comes, help.expireTime > now);
        Come(1);
        Assert.False(help.expireTime > now);
    }

    /// <summary>Elsewhere a video pays the free packs, and the store the others.</summary>
    [Fact]
    public void AFreePackIsNotOfTheStore()
    {
        Come(0);
        var packs = GameInformation.instance.specialOfferInfo.specialOfferItems.FindAll(pack => StoreGoods.Find(pack.packageId) is { IsOpen: true });
        Assert.Equal(2, packs.Select(pack => pack.isAds).Distinct().Count());
        Assert.All(packs, pack => Assert.Equal(pack.isAds ? (null, "special_offer") : (pack.packageId, null), (StoreGoods.Find(pack.packageId)!.Product, StoreGoods.Find(pack.packageId)!.Film)));
    }

    /// <summary>Who takes one of the first packs finds the others again some days later.</summary>
    [Fact]
    public void WhatIsLeftOfTheFirstOfferComesBack()
    {
        Come(0);
        var starter = Offers.Of(SpecialOfferPackType.Starter);
        Assert.NotNull(StoreGoods.Complete(starter.packs[0].packageId));
        Come(72);
        Assert.Equal([false, true, true], Offers.Of(SpecialOfferPackType.Starter).packs.Select(pack => StoreGoods.Find(pack.packageId).IsOpen));
    }

    /// <summary>The free one comes first, and what is sold cannot be had again.</summary>
    [Fact]
    public void PacksOfAnOfferAreSoldOnce()
    {
        Come(0);
        var daily = Offers.Of(SpecialOfferPackType.DailyOffer);
        Assert.Equal(2, daily.packs.Count);
        Assert.Contains("free", daily.packs[0].packageId);
        Assert.False(daily.IsBoughAll);
        Assert.All(daily.packs, pack => Assert.NotNull(StoreGoods.Complete(pack.packageId)));
        Assert.True(daily.IsBoughAll);
        Assert.All(daily.packs, pack => Assert.Null(StoreGoods.Complete(pack.packageId)));
    }

    /// <summary>The small free pack is in each offer, but taking it in one leaves the others alone. The badge goes with the last pack.</summary>
    [Fact]
    public void ABadgeStaysUntilEveryPackIsTaken()
    {
        Come(0);
        foreach (var offer in Offers.specialOffers)
        {
            Assert.Equal(NoticeBadgeType.Red, Offers.Notice);
            Assert.All(offer.packs, pack => Assert.NotNull(StoreGoods.Complete(pack.packageId)));
            Assert.False(offer.HasGift);
            // The time at home is of what can still be had.
            if (Offers.HasGift)
                Assert.Equal(Offers.specialOffers.Where(other => other.HasGift).Min(other => other.expireTime), Offers.Ends);
        }
        Assert.Equal(NoticeBadgeType.None, Offers.Notice);
        // On Monday the week's packs are there again, also those that were taken on Thursday.
        Come(96);
        Assert.All(Offers.Of(SpecialOfferPackType.WeeklyOffer).packs, pack => Assert.True(StoreGoods.Find(pack.packageId).IsOpen));
    }

    private void Come(int hours)
    {
        now = now.AddHours(hours);
        Offers.CheckAndFixDateTimeBug();
        ApplicationManager.SetServerDate(now);
        Offers.GenerateSpecialOffer();
    }
}
