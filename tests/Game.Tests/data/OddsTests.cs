/*
 * Opens eggs, chests and the weekly banner ten thousand times and holds what came against the odds
 * the game shows. Compare does the work: it takes a list of odds and a delegate for one opening,
 * counts the openings by the names NameOf gives, and checks each count against its share. The
 * constructor sets the clock, then the save, then starts the seasons. Dispose looks at the log, so
 * an error logged on the way fails a test whose own asserts held.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What the shop says about its eggs and chests is what comes out of them.</summary>
public sealed class OddsTests : IDisposable
{
    private const int Draws = 10_000;

    private readonly World world = new(1);

    public OddsTests()
    {
        world.Clock.Trusted = () => new DateTime(2026, 3, 10, 16, 0, 0);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        ApplicationManager.StartSeasons();
    }

    /// <summary>
    /// Looked up at each use, so the tests follow DataManager.Instance if a reset or a restart puts
    /// another save there.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <param name="isStrange">While an event gives the eggs other contents.</param>
    [Theory]
    [InlineData(ItemInfo.ItemID.petEgg1)]
    [InlineData(ItemInfo.ItemID.petEgg2)]
    [InlineData(ItemInfo.ItemID.petEgg2, true)]
    [InlineData(ItemInfo.ItemID.equipmentEgg1)]
    [InlineData(ItemInfo.ItemID.equipmentEgg2)]
    [InlineData(ItemInfo.ItemID.equipmentEgg2, true)]
    [InlineData(ItemInfo.ItemID.shipShardChest1)]
    [InlineData(ItemInfo.ItemID.event01ShipShardChest)]
    public void OddsShownAreOddsDrawn(ItemInfo.ItemID chest, bool isStrange = false)
    {
        if (isStrange)
            GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_06);
        // What is sure comes on top of the odds.
        Save.shopData.chestGuaranteeByStarDatas.Clear();
        // The odds are read once, before the first draw; only the delegate runs again for each
        // opening.
        Compare(Odds.Of(chest), () => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(chest, Save.randomProvider.GetOrCreateNewRandomObject("test"), useGuarantee: false));
    }

    /// <summary>Designers say how many ships come out of a chest. Whoever asks for its odds, as the hangar does, waits for none of them.</summary>
    [Fact]
    public void AChestCanHoldAnyNumberOfShips()
    {
        var table = UtilitiesForWebserviceOffline.TableOf(ItemInfo.ItemID.event01ShipShardChest)!;
        table.event01ShipChestInfo.numTypePerOpen = 12;
        // A share is the chance that one opening holds the thing, so with 12 ships in each opening
        // the shares add up to 12 and not to 1.
        Assert.Equal(12, Odds.Of(ItemInfo.ItemID.event01ShipShardChest).Sum(rank => rank.Things.Sum(thing => thing.Share)), precision: 6);
        OddsShownAreOddsDrawn(ItemInfo.ItemID.event01ShipShardChest);
    }

    [Fact]
    public void TheKilnBakesWhatItSays()
    {
        var week = Save.GachaData.Current;
        Assert.All(week.ListDronesBannerWillShow, shown => Assert.Equal(5, DOListPet.Instance.GetPetInfo(shown.Type).rarityValue));
        var sure = week.Design.maxPityCount;
        // With the count out of reach of 10,000 draws no sure drone gets in, so Compare sees the
        // bare odds. The old count has to be back before the second half, which is about the sure
        // ones.
        week.Design.maxPityCount = int.MaxValue;
        Compare(week.Odds, () => week.Bake(1).Draw());
        week.Design.maxPityCount = sure;

        // All in all, with the sure ones.
        int best = Enumerable.Range(0, Draws).Count(_ => week.Bake(1).Draw()[0].pet.levelEvolution == 5);
        // Draws divided by the five-star drones is how many draws one of them takes on average:
        // 200 of them in 10,000 make 50. The shown average may differ by 4.
        Assert.Equal(Odds.Average(week.Odds[0].Share, sure), (double)Draws / best, tolerance: 4);
    }

    /// <summary>Thousands of diamonds hang on that count.</summary>
    [Fact]
    public void TheKilnCountsOnAfterARestart()
    {
        // Leaves exactly one batch until the sure drone, so the batch baked after the restart must
        // hold it. A count lost in the restart would show in SureIn.
        Save.GachaData.Current.CurrentPityPoint = Save.GachaData.Current.Design.maxPityCount - BannerData.Many;
        Restart.Now();
        var week = Save.GachaData.Current;
        Assert.Equal(BannerData.Many, week.SureIn);
        // Just the price of one batch, so the zero below proves that it was paid in full.
        Save.playerData.Diamond = week.Design.priceX10;
        var baked = week.Bake(BannerData.Many).Take();
        Assert.Equal((BannerData.Many, 0), (baked.Count, Save.playerData.diamond));
        Assert.Contains(baked, drone => drone.pet.levelEvolution == 5);
    }

    /// <summary>Shares may miss by five standard deviations.</summary>
    private static void Compare(List<OddsOfRank> odds, Func<List<WSRewardData>> open)
    {
        var came = new Dictionary<string, int>();
        for (int i = 0; i < Draws; i++)
        {
            var things = open().ConvertAll(NameOf);
            // Distinct makes a thing that comes twice in one opening count once, as a share is the
            // chance to find it at all. Ranks are counted beside the names in the same table: two
            // things of rank 3 add one to "rank 3".
            foreach (string name in things.Select(thing => thing.Name).Concat(things.Select(thing => $"rank {thing.Rank}")).Distinct())
                came[name] = came.GetValueOrDefault(name) + 1;
        }
        foreach (var rank in odds)
        {
            Check($"rank {rank.Rank}", rank.Share);
            foreach (var thing in rank.Things)
                Check(NameOf(thing.Thing).Name, thing.Share);
        }
        // Check takes out each name it has looked at. What is left was drawn without standing in
        // the odds.
        Assert.Empty(came.Keys);

        void Check(string name, double share)
        {
            // However rare a thing is, the shop must not show it as impossible.
            Assert.NotEqual("0%", PopupOdds.Percent(share));
            double expected = share * Draws;
            // A name that never came gives 0 and is judged like any other count. For a share of
            // 0.01, 100 are expected and 5 * sqrt(99) + 1 is about 50.7, so 50 to 150 times pass.
            came.Remove(name, out int times);
            Assert.True(Math.Abs(times - expected) <= 5 * Math.Sqrt(expected * (1 - share)) + 1, $"{name} came {times} times, not about {expected:0.0}");
        }
    }

    /// <summary>
    /// Compare names both the odds and the draws with this, so the two sides match. Stars or rarity
    /// are part of the name of drones and gear, which keeps the same kind with other stars apart.
    /// </summary>
    private static (string Name, int Rank) NameOf(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.pet => ($"{thing.pet.petType} {thing.pet.levelEvolution}", thing.pet.levelEvolution),
        WSRewardData.RewardType.equipment => ($"{thing.equipment.infoId} {thing.equipment.rarity}", (int)thing.equipment.rarity + 1),
        _ => ($"{thing.item.infoId}", GameInformation.instance.GetMountInfoByItemId(thing.item.infoId).basicRarity),
    };
}
