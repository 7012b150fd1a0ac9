using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The ledger notices each way in which a deal can cheat, and leaves honest ones alone.</summary>
public sealed class LedgerTests
{
    private static int remembered;

    private static DateTime Tomorrow() => DateTimeHelper.Instance.CalculateNextDay();

    private static PlayerData Player => DataManager.Instance.playerData;

    public static TheoryData<string, Func<Deal>> Deals => new()
    {
        { "", () => Shell() },
        { "", () => new("ten") { Price = Gold(10), Goods = [new(ItemInfo.ItemID.medal, 5), new(ItemInfo.ItemID.diamond, 1)], Draw = () => [new(ItemInfo.ItemID.medal, 5), new(ItemInfo.ItemID.medal, 5)] } },
        { "", () => new("two a day") { Goods = Medals(1), Left = () => 2 - Player.staminaPackCount, Mark = () => Player.staminaPackCount++ } },
        { "changes more or less than it says: gold -5", () => Shell(() => Player.Gold -= 5) },
        { "brings medal:7, which it does not show", () => new("other") { Goods = Medals(6), Draw = () => Medals(7) } },
        { "shows Random_Drone_1_Star:201 and brings 1 less", () => new("too many") { Goods = [new(ItemInfo.ItemID.Random_Drone_1_Star, 201)] } },
        { "does not show what it brings", () => new("nothing") { Price = Gold(10) } },
        { "goes on when it is over: medal +3", () => Shell(() => World.Current.Routines.Start(Later())) },
        { "is another one after the next start", () => new("forgotten") { Goods = Medals(1), Left = () => 1 - remembered, Mark = () => remembered++ } },
        { "leads from 0 to 1 nests, not to 2", () => new("change") { Changes = [new("nests", () => Player.staminaPackCount, Player.staminaPackCount + 2)], Mark = () => Player.staminaPackCount++ } },
        { "", () => new("daily") { Goods = Medals(1), Left = () => 1 - DataManager.Instance.dayCounts["test"], Mark = () => DataManager.Instance.dayCounts["test"]++, Next = Tomorrow } },
        { "says that it comes again on 11 March, and is still closed then", () => new("daily") { Goods = Medals(1), Left = () => 1 - Player.staminaPackCount, Mark = () => Player.staminaPackCount++, Next = Tomorrow } },
        { "is never open", () => new("closed") { Goods = Medals(1), Left = () => 0 } },
    };

    [Theory]
    [MemberData(nameof(Deals))]
    public void CheatsAreNoticed(string fault, Func<Deal> deal)
    {
        // A new program remembers nothing but the save.
        var source = new DealSource("test", () =>
        {
            remembered = World.Current.Get<Memory>().IsOld ? remembered : 0;
            World.Current.Get<Memory>().IsOld = true;
            return [deal()];
        }, () => { });
        var line = new Ledger(TestFolder.New()).Run([source]).First();
        if (fault == "")
            Assert.Empty(line.Faults);
        else
            Assert.Contains(line.Faults, found => found.Contains(fault));
    }

    /// <summary>A misspelt picture in a table, say: it is nobody's own.</summary>
    [Fact]
    public void WhatEveryDealReportsIsToldOnce()
    {
        var source = new DealSource("test", () =>
        {
            World.Current.Log.Error("There is no such picture");
            return [Shell(), Shell() with { Goods = Medals(3) }, new("other") { Price = Gold(5), Goods = Medals(1) }];
        }, () => { });
        Assert.Single(new Ledger(TestFolder.New()).Run([source]).SelectMany(line => line.Faults), fault => fault.Contains("no such picture"));
    }

    [Fact]
    public void EverySourceKnowsANewPlayer()
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        Assert.All(Ledger.Sources, source => Assert.All(source.All(), Assert.NotNull));
    }

    /// <summary>Nothing asks for a thing that nobody can get.</summary>
    [Fact]
    public void WhateverADealTakesIsGivenSomewhere()
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer { map = 60, hasEvents = true });
        foreach (var source in Ledger.Sources)
            source.Prepare();
        List<Deal> deals = [.. Ledger.Sources.SelectMany(source => source.All())];
        // Beside the deals, whoever wins in these modes is paid.
        var maps = GameInformation.instance.mapTowerOfTrialsInfo.listMapInfo.Concat(GameInformation.instance.mapExpeditionInfo.listMapInfo);
        var given = Items(deals.SelectMany(deal => deal.Goods).Concat(maps.SelectMany(map => map.rewards)));
        // Shards of each drone and stones of each ship come by chance.
        Assert.DoesNotContain(Items(deals.SelectMany(deal => deal.Price)).Except(given), item => ItemInfo.ItemTypeForId(item) is not (ItemType.PetShard or ItemType.MountSoulStone));

        static HashSet<ItemInfo.ItemID> Items(IEnumerable<WSRewardData> things) => [.. things.Select(thing => thing.item?.infoId).OfType<ItemInfo.ItemID>()];
    }

    /// <summary>Achievements ask for each kind of egg.</summary>
    [Fact]
    public void EveryKindOfEggLiesInBattlesOfTheStory()
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        var (story, eggs) = (Assets.Load<GamePlayModeInfo>(BattleMode.Of(GamePlayMode.StoryMode).Rules), new HashSet<ItemInfo.ItemID>());
        for (int map = 0; map < StoryModeData.TotalMaps; map++)
        {
            DataManager.Instance.storyModeData.currentMapSelected = map;
            eggs.UnionWith(story.Eggs.Select(static egg => egg.eggId));
        }
        Assert.Equal([ItemInfo.ItemID.silverEgg, ItemInfo.ItemID.goldEgg, ItemInfo.ItemID.MagicalEgg, ItemInfo.ItemID.SuperMagicalEgg], eggs.Order());
    }

    /// <summary>Gold buys a drone egg, the drone is sold.</summary>
    [Theory]
    [InlineData(50, "drone-sale/0 makes 100 gold of 50")]
    [InlineData(150, null)]
    public void NobodyEarnsByTradingInCircles(int price, string fault)
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        var drone = DataManager.Instance.petData.AddNewPet(IPetInfo.PetType.Pet_03, 1);
        int sale = drone.GetSalePrice();
        Deal egg = new("egg") { Price = Gold(price * sale / 100), Goods = [new(ItemInfo.ItemID.Random_Drone_1_Star, 1)] };
        Assert.Equal(fault?.Replace("100", $"{sale}").Replace("50", $"{50 * sale / 100}"), TradeCircles.Find([egg, drone.Sale(), Shell()]).FirstOrDefault());
    }

    /// <summary>Gold in place of diamonds, two noughts too many.</summary>
    [Fact]
    public void SlipsInTablesAreNamed()
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer { map = 60 });
        List<WSRewardData> egg = [new(ItemInfo.ItemID.petEgg2, 1)];
        IEnumerable<Deal> gifts = new[] { 20, 30, 20, 2000 }.Select(diamonds => new Deal("gift", diamonds) { Goods = [new(ItemInfo.ItemID.diamond, diamonds)] });
        var faults = DealWorths.Find([new("cheap") { Price = Gold(100), Goods = egg }, new("fair") { Price = [new(ItemInfo.ItemID.diamond, 100)], Goods = egg }, .. gifts]);
        Assert.Equal(["cheap", "gift/2000"], faults.Select(fault => fault.Split(' ')[0]));
    }

    private static Deal Shell(Action mark = null) => new("shell") { Price = Gold(30), Goods = Medals(2), Mark = mark };

    private static List<WSRewardData> Gold(int amount) => [new(ItemInfo.ItemID.gold, amount)];

    private static List<WSRewardData> Medals(int amount) => [new(ItemInfo.ItemID.medal, amount)];

    private static IEnumerator Later()
    {
        yield return Wait.Seconds(0.2f);
        Player.medal += 3;
    }

    private sealed class Memory
    {
        public bool IsOld;
    }
}
