using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who is sent somewhere for more of a thing finds it there.</summary>
public sealed class WayToMoreTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public WayToMoreTests()
    {
        DataManager.Instance = new();
        BattleSetup.Story(40);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>The wheel shows one of dozens of drones at a time.</summary>
    [Fact]
    public void TheWheelIsNamedOnlyWhileItHasTheShards()
    {
        Save.luckyWheelData.rewards = [new(ItemInfo.ItemID.Shard_Glimmerkin_03, 10)];
        Save.luckyWheelData.spinLeft = 1;
        Assert.Equal(("Shards: 10", null), (Line(ItemInfo.ItemID.Shard_Glimmerkin_03, ScreenID.LuckyWheel), Line(ItemInfo.ItemID.Shard_Glimmerkin_06, ScreenID.LuckyWheel)));
        // New spins come with other prizes.
        Save.luckyWheelData.spinLeft = 0;
        Save.dayCounts[$"{FreeOffers.WheelSpin.Name}.gift"] = 99;
        Assert.Null(Line(ItemInfo.ItemID.Shard_Glimmerkin_03, ScreenID.LuckyWheel));
    }

    /// <summary>Some goods of the day cost medals long before the tower opens.</summary>
    [Theory]
    [InlineData(8, "")]
    [InlineData(40, "10 on floor 1")]
    public void MedalsLieInTheTower(int map, string line)
    {
        DataManager.Instance = new();
        BattleSetup.Story(map);
        var way = WayToMore.Of(ItemInfo.ItemID.medal).Find(static way => way.Place == ScreenID.Dungeon)!;
        Assert.Equal((map > 21, line), (way.IsOpen, way.Line));
    }

    /// <summary>Isles and wrecks have soul stones of other ships each day.</summary>
    [Fact]
    public void IslesAndWrecksAreNamedForTheSoulStonesThatLieThereToday()
    {
        Save.playerData.level = 60;
        var wrecks = ShipDungeonV2Storage.Instance.Data;
        int named = 0;
        for (int day = 0; day < 10; day++)
        {
            MovedClock.GoTo(new(2026, 3, 2 + day, 12, 0, 0));
            Save.treasureHuntV2Data.RefreshNewTreasureLands();
            wrecks.CheckForRefreshDungeonOnNewDay();
            foreach (var stone in Save.mountData.listMountDetail.Select(static ship => ItemInfo.ItemIdFromMountType(ship.mountType)))
            {
                var isles = Save.treasureHuntV2Data.TreasureLandDatas.SelectMany(static land => land.Goods);
                Assert.Equal(isles.Any(goods => goods.item.infoId == stone), Line(stone, ScreenID.TreasureHunt) != null);
                int most = Enumerable.Range(0, 3).Max(wreck => Found(wreck, stone));
                Assert.Equal(most == 0 ? null : $"{most} on deck 1", Line(stone, ScreenID.Wreck));
                named += most > 0 ? 1 : 0;
            }
        }
        Assert.Equal(3 * 10, named);
        wrecks.TodayAttempt = 0;
        Assert.DoesNotContain(Save.mountData.listMountDetail, ship => Line(ItemInfo.ItemIdFromMountType(ship.mountType), ScreenID.Wreck) != null);

        int Found(int wreck, ItemInfo.ItemID stone)
        {
            wrecks.ChooseNextDeck(wreck);
            return BattleMode.Of(GamePlayMode.ShipDungeon).Offer!.Rewards.Find(goods => goods.item.infoId == stone)?.item.quantity ?? 0;
        }
    }

    /// <summary>That need not be the newest one, which the wreck opens with otherwise.</summary>
    [Fact]
    public void TheWayToAWreckOpensTheDeckWhereItLies()
    {
        var wrecks = ShipDungeonV2Storage.Instance.Data;
        for (int wreck = 0; wreck < 3; wreck++)
        {
            wrecks.ChooseNextDeck(wreck);
            wrecks.CurrentShipDungeonV2DungeonData.CurrentClearedStageIndex = 3;
        }
        var decks = new HashSet<int>();
        foreach (var item in new[] { ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.medal }.Concat(Save.mountData.listMountDetail.Select(static ship => ItemInfo.ItemIdFromMountType(ship.mountType))))
        {
            if (WayToMore.Of(item).Find(static way => way.Place == ScreenID.Wreck) is not { Choose: { } choose })
                continue;
            choose();
            Assert.Contains(BattleMode.Of(GamePlayMode.ShipDungeon).Offer!.Rewards, goods => goods.item.infoId == item);
            decks.Add(wrecks.CurrentDungeonStageIndex);
        }
        Assert.True(decks.Count > 1);
    }

    /// <summary>The patrol grows with the story, but only before the player's eyes.</summary>
    [Fact]
    public void ThePatrolIsNamedWithWhatItBringsToWhoGoesThere()
    {
        string line = Line(ItemInfo.ItemID.Shard_Fire, ScreenID.ShipPatrol);
        var patrol = ShipPatrolStorage.Instance.Data;
        patrol.GoOn();
        Assert.Equal($"{PatrolGoodsView.RateText(patrol.PerHour(ShipPatrolTable.Instance.items.Find(static goods => goods.itemId == ItemInfo.ItemID.Shard_Fire)))}/h", line);
    }

    /// <summary>The first way is in gold: whoever lacks seventy crystals is not sent where one comes in eight hours.</summary>
    [Fact]
    public void ThePatrolIsNamedLast()
    {
        DataManager.ResetToDefault();
        BattleSetup.Story(40);
        var places = WayToMore.Of(ItemInfo.ItemID.Shard_Fire).ConvertAll(static way => way.Place);
        Assert.Equal((true, ScreenID.ShipPatrol), (places.Count > 1, places[^1]));
    }

    /// <summary>Who lacks medals, too, would be led from the golden way to the next thing that he lacks.</summary>
    [Fact]
    public void GoodsThatCannotBePaidAreNotNamedFirst()
    {
        DataManager.ResetToDefault();
        BattleSetup.Story(40);
        // The first goods were for a newcomer, who has none.
        Save.shopData.ResetOnNewDay();
        var goods = Save.shopData.TodaysGoods.Where(static deal => deal.Price is [{ item.infoId: ItemInfo.ItemID.medal }]).Select(static deal => deal.Goods[0].item.infoId);
        var sought = goods.First(static item => WayToMore.Of(item).Count(static way => way.IsOpen && way.Place != ScreenID.ShipPatrol) > 1);
        Purse.Change(ItemInfo.ItemID.medal, -Purse.Of(ItemInfo.ItemID.medal));
        Assert.NotEqual(ScreenID.ShopSoulStoneEvolveScreen, WayToMore.Of(sought)[0].Place);
        Purse.Change(ItemInfo.ItemID.medal, 100);
        Assert.Equal(ScreenID.ShopSoulStoneEvolveScreen, WayToMore.Of(sought)[0].Place);
    }

    /// <summary>Parts that fit every ship come with the story from the first evening on, long before anything else has its own.</summary>
    [Fact]
    public void TheStoryIsNamedForAStarOfAnyShip()
    {
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 1;
        var stone = ItemInfo.ItemIdFromMountType(Save.mountData.currentMountDetail.mountType);
        Assert.DoesNotContain(WayToMore.Of(stone), static way => way.IsOpen);
        var nearest = WayToMore.Of(stone, ItemInfo.ItemID.GenericShipPart)[0];
        Assert.Equal((ScreenID.StoryMode, "30 in stage 1-3"), (nearest.Place, nearest.Line));
    }

    /// <summary>Strange Eggs leave eight kinds of drones in the eggs of the shop. Many hatch only from fine ones, which can make room for the great wheel.</summary>
    [Fact]
    public void EggsAreNamedForTheDronesThatTheyHold()
    {
        MovedClock.GoTo(new(2026, 3, 18, 12, 0, 0));
        Save.storyModeData.currentMap = 80;
        int Named() => Roster.Instance.Drones.Count(drone => Line(ItemInfo.ItemIdFromPetType((IPetInfo.PetType)drone.Type), ScreenID.ShopPet) != null);
        int before = Named();
        Save.metaEvent_GachWheel = new() { timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(1) };
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableGachaWheel, "1");
        int withWheel = Named();
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableGachaWheel, "0");
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_06);
        Assert.Equal((true, true, true), (before > 100, withWheel > 0 && withWheel < before, Named() is > 0 and < 12));
    }

    /// <summary>Operators choose whose soul stones lie in its gift boxes.</summary>
    [Fact]
    public void AShipIsWonInTheLeagueWhileTheLeagueHasItsSoulStones()
    {
        var box = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo;
        var found = Enumerable.Range(0, 3000).SelectMany(_ => box.GenerateRewards()).Select(static reward => reward.item?.infoId).ToHashSet();
        foreach (var ship in Save.mountData.listMountDetail.Where(static ship => ShipWay.Of(ship).Kind == ShipWayKind.League))
            Assert.Contains(ItemInfo.ItemIdFromMountType(ship.mountType), found);
        Assert.Contains(Save.mountData.listMountDetail, static ship => ShipWay.Of(ship).Kind == ShipWayKind.League);
    }

    private static string Line(ItemInfo.ItemID item, ScreenID place) => WayToMore.Of(item).Find(way => way.Place == place)?.Line;
}
