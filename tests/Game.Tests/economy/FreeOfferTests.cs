using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What costs nothing, on a clock that goes on, and on one that somebody moves.</summary>
public sealed class FreeOfferTests : IDisposable
{
    private const int Hour = 3600, Midnight = 0;

    private static readonly DateTime start = new(2026, 3, 10, 1, 0, 0);

    private static readonly Dictionary<string, FreeOffer> offers =
        typeof(FreeOffers).GetFields().Select(field => (FreeOffer)field.GetValue(null)!).ToDictionary(offer => offer.Name);

    private readonly World world = new(1);
    private DateTime now = start;

    public FreeOfferTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.videoAdData.begun = start.AddDays(-30);
        Save.SubmarineVolcanoData = new() { timeToInActive = start.AddDays(99) };
        ApplicationManager.SetServerDate(now);
    }

    public static TheoryData<string> All => [.. offers.Keys];

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <param name="wait">Seconds after the last one, or until midnight.</param>
    [Theory]
    [InlineData("gold", 6, 8 * Hour)]
    [InlineData("diamond", 6, 8 * Hour)]
    [InlineData("fuel", 5, Midnight)]
    [InlineData("volcano-fuel", 5, Midnight)]
    [InlineData("event-tokens", 10, Midnight)]
    [InlineData("drone-egg", 1, 8 * Hour)]
    [InlineData("gear-chest", 1, 8 * Hour)]
    [InlineData("fine-drone-egg", 1, 120 * Hour)]
    [InlineData("fine-gear-chest", 1, 72 * Hour)]
    [InlineData("ship-chest", 1, 120 * Hour)]
    [InlineData("egg-removal", 5, Midnight)]
    [InlineData("egg-skip", 5, Midnight)]
    [InlineData("perk-egg", 2, 24 * Hour)]
    [InlineData("perk-shop-refresh", 2, Midnight)]
    [InlineData("wheel-roll", 1, Midnight)]
    [InlineData("wheel-spin", 6, Midnight)]
    [InlineData("quick-patrol", 4, Midnight)]
    [InlineData("piggy-bank", 10, Midnight)]
    [InlineData("piggy-bank-stages", 3, Midnight)]
    [InlineData("battle-chest", 10, Midnight)]
    [InlineData("more-gold", 10, Midnight)]
    [InlineData("more-shells", 3, Midnight)]
    [InlineData("revive", 2, Midnight)]
    public void EachComesSoOftenAndThenAfterAWait(string name, int times, int wait)
    {
        var offer = offers[name];
        Assert.Equal(times, offer.Left);
        Assert.Equal(times, TakeAll(offer));
        Assert.Equal((0, false), (offer.Left, offer.Use()));
        var due = wait == Midnight ? now.Date.AddDays(1) : now.AddSeconds(wait);
        Assert.Equal(due, offer.Next);
        now = due.AddSeconds(-1);
        ApplicationManager.SetServerDate(now);
        Assert.False(offer.Use());
        now = due;
        ApplicationManager.SetServerDate(now);
        Assert.True(offer.Use());
    }

    /// <summary>Two journeys into the future give no more than one.</summary>
    [Theory]
    [MemberData(nameof(All))]
    public void SettingTheClockBackAndForthBringsNothingMore(string name)
    {
        var offer = offers[name];
        Visit(start);
        var due = offer.Next;
        int inOneJourney = 0, inAll = 0;
        for (int i = 0; i < 6; i++)
        {
            inAll += Visit(due);
            inOneJourney = i == 0 ? inAll : inOneJourney;
            inAll += Visit(start);
        }
        // Within one day the hours do not count, but the day's sum does.
        Assert.True(inAll <= (due.Date == start.Date ? 2 : 1) * inOneJourney, $"{inAll} in place of {inOneJourney}");

        int Visit(DateTime time)
        {
            now = time;
            Restart.Now();
            ApplicationManager.SetServerDate(now);
            return TakeAll(offer);
        }
    }

    /// <summary>The web puts a clock right that was ahead by years.</summary>
    [Fact]
    public void AfterAWrongClockNobodyWaitsForYears()
    {
        now = start.AddYears(3);
        ApplicationManager.SetServerDate(now);
        Assert.True(FreeOffers.FineDroneEgg.Use());
        now = start;
        ApplicationManager.SettleDate();
        Assert.InRange(FreeOffers.FineDroneEgg.Next, start.AddDays(4), start.AddDays(7));
    }

    /// <summary>Nobody has to press five times where no video stands between.</summary>
    [Theory]
    [InlineData("gold", 6)]
    [InlineData("diamond", 6)]
    [InlineData("fuel", 5)]
    [InlineData("volcano-fuel", 5)]
    public void OnePressBringsWhatSeveralVideosWould(string name, int videos)
    {
        var offer = offers[name];
        var item = offer.Deal().Goods[0].item.infoId;
        int before = Purse.Of(item);
        Assert.NotNull(offer.Deal().Take());
        Assert.Null(offer.Deal().Take());
        int atOnce = Purse.Of(item) - before;
        Save.dayCounts.ResetOnNewDay();
        offer.Renew();
        world.Set<IQvAdsMediation>(new PlainAds());
        for (int i = 0; i < videos; i++)
        {
            now += offer.Wait;
            Assert.NotNull(offer.Deal().Take());
        }
        Assert.Null(offer.Deal().Take());
        Assert.Equal(before + 2 * atOnce, Purse.Of(item));
    }

    [Fact]
    public void ANewPlayerWaitsForTheFirstVideoOfSome()
    {
        world.Set<IQvAdsMediation>(new PlainAds());
        Save.videoAdData.InitData();
        Assert.Equal([true, false, false, true], new[] { FreeOffers.Gold, FreeOffers.Fuel, FreeOffers.FineDroneEgg, FreeOffers.DroneEgg }.Select(offer => offer.IsOpen));
        now = now.AddMinutes(2);
        Assert.True(FreeOffers.Fuel.IsOpen);
    }

    [Fact]
    public void ASaveOfAnEarlierVersionKeepsWhatWasUsedToday()
    {
        var json = JsonNode.Parse(DataManager.GenerateDataJsonString())!;
        json["_videoAdData"]!["earnedWingCount"] = 4;
        json["_luckyWheelData"]!["numberOfFreeRoll"] = 0;
        json["_freeDailyData"] = JsonNode.Parse("""{ "lists": [{ "type": "LuckyWheel", "num": 0 }] }""");
        json["_listDropTokenTracker"] = JsonNode.Parse("""[{ "Key": "EVENT_TOKEN_04", "ItemId": 60003, "Count": 7 }]""");
        DataManager.Instance = DataManager.Load(json.ToJsonString());
        for (int i = 0; i < 2; i++)
            Save.ValidateDataAfterLoading(true);
        Assert.Equal((1, 0, 5, 7), (FreeOffers.Fuel.Left, FreeOffers.WheelRoll.Left, FreeOffers.WheelSpin.Left, Save.dayCounts["drop.EVENT_TOKEN_04"]));
        Assert.DoesNotContain("earnedWingCount", DataManager.GenerateDataJsonString());

        json["_freeDailyData"] = json["_listDropTokenTracker"] = null;
        DataManager.Instance = DataManager.Load(json.ToJsonString());
        Save.ValidateDataAfterLoading(true);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Short waits are waited for.</summary>
    private int TakeAll(FreeOffer offer)
    {
        int taken = 0;
        while (offer.Left > 0 && offer.Wait.TotalSeconds <= Hour && taken < 99)
        {
            now += offer.Wait;
            Assert.True(offer.Use());
            taken++;
        }
        return taken;
    }
}
