/*
 * Starts single events on a fresh save and checks their draws, trades, discounts and effects on
 * battles. The constructor fixes the clock at 10 March 2026, puts the story on map 60 and gives
 * 5000 diamonds to spend. Festival.Begin creates the record of an event in the save, from which
 * the tests take deals or read values. What a battle sees is a separate summary, eventInGameData,
 * which InitEventInGameData must build again after events or the map have changed.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SmallEventTests : IDisposable
{
    private readonly World world = new(1);

    public SmallEventTests()
    {
        world.Clock.Trusted = () => new(2026, 3, 10, 16, 0, 0);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        Save.playerData.diamond = 5000;
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Takes every draw the event allows. The first nine may miss or hit, the tenth is made
    /// certain, and the eleventh is refused.
    /// </summary>
    [Theory]
    [InlineData(IEventData.Type.MetaEvent_21)]
    [InlineData(IEventData.Type.MetaEvent_22)]
    public void EachMissMakesTheNextLikelierAndTenAreTheLimit(IEventData.Type type)
    {
        GameInformation.instance.Festival.Begin(type);
        var record = (PatientEventData)Save.EventOf(type)!;
        // One event is begun per run, so whichever record exists tells whether pets or equipment
        // are drawn. The index 1 matches record.Wanted[1] below.
        DropRateStat Second() => Save.metaEvent_21_Data is { } hatcher ? hatcher.petWeights[1] : Save.metaEvent_22_Data.equipmentWeights[1];
        // Begins at 1 to leave one draw of limitMax for the certain hit after the loop.
        for (int i = 1; i < PatientEventData.limitMax; i++)
        {
            // Read before the draw, because the draw itself changes the chance.
            int promised = PatientEventData.Percent(record.Chance) + record.Growth;
            var came = Assert.Single(record.Opening.Take()!);
            // Either the draw missed and the chance is now what was promised, or it brought a
            // wanted thing. With a chance of 10 percent and a growth of 2, a miss must leave 12.
            Assert.True(PatientEventData.Percent(record.Chance) == promised && record.Growth > 0 || record.Wanted.Exists(one => EventFigure.IsSame(one, came)));
        }
        // So many misses make the second wanted thing certain. Its count must go back to 0 once it
        // has come.
        Second().count = 10_000_000;
        Assert.True(EventFigure.IsSame(record.Wanted[1], record.Opening.Take()![0]));
        Assert.Equal(0, Second().count);
        Assert.Null(record.Opening.Take());
        // Nothing is left, and exactly ten prices are gone from the 5000, so the refused draw cost
        // nothing.
        Assert.Equal((0, 5000 - 10 * record.Opening.Price[0].item.quantity), (record.Left, Save.playerData.diamond));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void PointsOfEggsAreTradedAndEggsComeAsLetters()
    {
        // Comes before the event has begun and must pass without an exception.
        MetaEvent_04_Data.CountEgg(ItemInfo.ItemID.petEgg2, 1);
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        var points = Save.metaEvent_04_Data;
        int need = points.pointNeedToClaimReward;
        Assert.False(points.Trade.IsOpen);
        // The last egg can bring more than is needed. With a need of 50 and a total of 53, the
        // trade has to leave 3.
        while (points.totalPoint < need)
            MetaEvent_04_Data.CountEgg(ItemInfo.ItemID.petEgg2);
        int rest = points.totalPoint - need;
        Assert.NotNull(points.Trade.Take());
        Assert.Equal((rest, 1), (points.totalPoint, points.exchangedRewardCount));
        Assert.Single(Save.mailBoxData.listMails, letter => letter.reward?.item?.infoId == ItemInfo.ItemID.goldEgg);
        // Enough points for a hundred trades, so that the limit on exchanges ends the loop and not
        // a lack of points.
        points.totalPoint = need * 100;
        while (points.Trade.Take() != null)
            ;
        Assert.Equal(points.maxExchangeReward, points.exchangedRewardCount);
    }

    /// <summary>What is shown is what is paid, and it ends with the event.</summary>
    [Fact]
    public void FuelCostsLessAndPacksBringMorePointsWhileTheirEventsRun()
    {
        var tables = GameInformation.instance.cashShopInfo;
        var fuel = tables.wingPacks[0];
        // A pack without points would show 0 with and without the event and prove nothing.
        var points = tables.diamondPacks.First(pack => Points(pack.rewards) > 0);
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_03);
        var deal = CashShop.Fuel(fuel);
        // A quarter less, rounded up: 50 becomes 37.5 and then 38. The full price stays in
        // PriceBefore.
        Assert.Equal(((int)Math.Ceiling(fuel.diamond * 0.75), fuel.diamond), (deal.Price[0].item.quantity, deal.PriceBefore![0].item.quantity));
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_00);
        // Half as many points again, rounded up: 5 become 7.5 and then 8.
        Assert.Equal((int)Math.Ceiling(Points(points.rewards) * 1.5), Points(StoreGoods.Find(points.packageId)!.Goods));
        // A month later neither event runs. Both offers are asked for anew, since a deal made
        // earlier could still carry the old price.
        world.Clock.Trusted = () => new(2026, 4, 10, 16, 0, 0);
        Assert.Null(CashShop.Fuel(fuel).PriceBefore);
        Assert.Equal(Points(points.rewards), Points(StoreGoods.Find(points.packageId)!.Goods));

        // A pack without this item counts as 0.
        static int Points(List<WSRewardData> goods) => goods.Find(good => good.item?.infoId == ItemInfo.ItemID.vipPoint)?.item.quantity ?? 0;
    }

    /// <summary>Each of them changes what it is there for, and says so to players.</summary>
    [Fact]
    public void EventsOfTheCalendarChangeBattles()
    {
        // The order must match that of types below: the check at place i belongs to the event at
        // place i.
        Func<EventInGameData, bool>[] changes =
        [
            battle => battle.haveEventSummonSpecialMonster, battle => battle.listTypeEnemyCheckToAddEventCurrency.Count > 0, battle => battle.percentTimePartnerActiveBonus > 0,
            battle => battle.percentPetExpBonus > 0, battle => battle.percentNumGoldItemDropBonusFromBoss > 0, battle => battle.weightDropPowerUpInfoOfMagicChest != null,
        ];
        // Thieves steal from the fireworks.
        ApplicationManager.StartSeasons();
        IEventData.Type[] types =
            [IEventData.Type.EventInGame_00, IEventData.Type.EventInGame_01, IEventData.Type.EventInGame_02, IEventData.Type.EventInGame_03, IEventData.Type.EventInGame_06, IEventData.Type.EventInGame_07];
        for (int i = 0; i < types.Length; i++)
        {
            // Takes away the event of the round before, whose change would otherwise be seen
            // again.
            Save.passingEvents.Clear();
            GameInformation.instance.Festival.Begin(types[i]);
            Save.InitEventInGameData();
            // Lists the places of all checks that hold. Exactly i is expected, so an event that
            // also changes something else fails here.
            Assert.Equal([i], Enumerable.Range(0, changes.Length).Where(change => changes[change](Save.eventInGameData)));
            Assert.Contains(new EventNotices(Save).Running, record => record.myType == types[i]);
        }
    }

    /// <summary>The festival speaks of thieves only to those who can take something from them, and then they fly wherever the story goes on.</summary>
    [Fact]
    public void ThievesAreOnEachMapOfWhoeverCollectsShells()
    {
        // Laid out in one list so that its index is the same number as currentMap.
        var maps = StoryMapSheet.Instance.chapters.SelectMany(chapter => chapter.maps).ToList();
        List<int> expected = [], told = [];
        // Two days before the main check. Here the maps are gathered for which the festival
        // announces thieves as coming.
        world.Clock.Trusted = () => new(2026, 3, 29, 16, 0, 0);
        for (int map = 31; map < maps.Count; map++)
        {
            Save.storyModeData.currentMap = map;
            if (GameInformation.instance.Festival.Coming(DateTimeHelper.Instance.GetTimeNow()).Any(next => next.Event.eventType == IEventData.Type.EventInGame_01))
                expected.Add(map);
        }
        world.Clock.Trusted = () => new(2026, 3, 31, 16, 0, 0);
        for (int map = 31; map < maps.Count; map++)
        {
            // The map comes first, because what the seasons start depends on it, and the battle
            // data is built last from what then runs.
            Save.storyModeData.currentMap = map;
            ApplicationManager.StartSeasons();
            Save.InitEventInGameData();
            if (!new EventNotices(Save).Running.Any(record => record.myType == IEventData.Type.EventInGame_01))
                continue;
            told.Add(map);
            Assert.True(Save.metaEvent_Fireworks.IsEventActive);
            // Thieves are of use if one of the kinds they replace occurs among the enemies of the
            // map. The message counts maps from one.
            Assert.True(Save.eventInGameData!.listTypeEnemyCheckToAddEventCurrency.Intersect(maps[map].Enemies(room: 4).Select(enemy => enemy.monsterType)).Any(), $"no thief on map {map + 1}");
        }
        // Range takes a start and a count, so this is 41 to 99: nothing on 31 to 40, and no gap
        // afterwards.
        Assert.Equal(Enumerable.Range(41, 59), told);
        Assert.Equal(told, expected);
    }
}
