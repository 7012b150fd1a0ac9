using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What lies in a wreck is drawn for each day.</summary>
public sealed class DungeonPrizeTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public DungeonPrizeTests()
    {
        world.Clock.Trusted = () => now;
        DataManager.Instance = new();
        Data.CheckForRefreshDungeonOnNewDay();
    }

    private static ShipDungeonV2Data Data => ShipDungeonV2Storage.Instance.Data;

    private static DOShipDungeonV2StageDetail Stage => GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[0].ListStageDetail[0];

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheyStayForTheDayAndOthersFollow()
    {
        var seen = new HashSet<string>();
        for (int day = 0; day < 20; day++)
        {
            string prizes = Prizes(3);
            now = now.AddHours(11);
            Data.CheckForRefreshDungeonOnNewDay();
            Assert.Equal(prizes, Prizes(3));
            seen.Add(prizes);
            now = now.AddHours(13);
            Data.CheckForRefreshDungeonOnNewDay();
        }
        Assert.True(seen.Count > 3);
    }

    /// <summary>One kind of each deck stays away for the day, in its waves and on its card.</summary>
    [Fact]
    public void WhoFliesThereIsDrawnForTheDay()
    {
        var seen = new HashSet<string>();
        int fewest = int.MaxValue, most = 0;
        for (int day = 0; day < 20; day++)
        {
            string kinds = Kinds();
            Data.CheckForRefreshDungeonOnNewDay();
            Assert.Equal(kinds, Kinds());
            seen.Add(kinds);
            (fewest, most) = (Math.Min(fewest, kinds.Split(',').Length), Math.Max(most, kinds.Split(',').Length));
            now = now.AddDays(1);
            Data.CheckForRefreshDungeonOnNewDay();
        }
        Assert.Equal(fewest, most);
        Assert.Equal(most + 1, seen.Count);

        static string Kinds()
        {
            var map = DungeonBattle.Stage!.map;
            var flying = map.mapDetail.listStagesInfo[0].listWaveTypeInfo.SelectMany(group => group.listMonsterTypeInfo).Select(type => type.monsterTypeInfo.typeEnemy).ToList();
            Assert.Subset(map.listEnemyInfo.Select(foe => foe.monsterType).ToHashSet(), flying.ToHashSet());
            return string.Join(',', flying);
        }
    }

    /// <summary>A clock that is moved back and forth brings no new battles; the next real day does.</summary>
    [Fact]
    public void EachDayFillsUpTheBattlesOnce()
    {
        foreach (var (days, battles) in new[] { (0, 3), (1, 3), (-1, 0), (1, 0), (1, 3) })
        {
            now = now.AddDays(days);
            ApplicationManager.ApplyNewServerDate(DateTimeHelper.Instance.GetTimeNow().Date);
            Data.CheckForRefreshDungeonOnNewDay();
            Assert.Equal(battles, Data.TodayAttempt);
            Data.TodayAttempt = 0;
        }
    }

    [Fact]
    public void MoreStarsBringMoreAndACustomNumberWins()
    {
        var stage = new DOShipDungeonV2StageDetail
        {
            rewardQuantityByStar = [2, 4, 6],
            listReward = [new([new() { rewardTypeInfo = ItemInfo.ItemID.medal }]), new([new() { rewardTypeInfo = ItemInfo.ItemID.gold, customQuantities = [10, 20, 30] }])],
        };
        var record = new ShipDungeonV2DungeonStageData { ListRewardIndexGenerated = [7] };
        Assert.Equal(["medal:2,gold:10", "medal:6,gold:30"], new[] { 1, 3 }.Select(stars => string.Join(',', stage.RewardsOf(stars, record))));
    }

    private static string Prizes(int stars) => string.Join(',', Stage.RewardsOf(stars, Data.CurrentShipDungeonV2DungeonStageData));
}
