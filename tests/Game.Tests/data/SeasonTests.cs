/*
 * Checks how event tables choose a season for a given moment, first by a repeating rule and then
 * by a list merged over it. Both tests read their table through GameInformation.instance while a
 * World of their own is alive, and Dispose ends that World after each case.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SeasonTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// By these rows a season runs 14 days and starts 28 days after the one before, so season 58
    /// begins 57 * 28 = 1596 days after season 1. One that starts at the very moment asked still
    /// counts as next.
    /// </summary>
    [Theory]
    [InlineData("2026-01-04 23:59", 0, 1)]
    [InlineData("2026-01-05 00:00", 1, 1)]
    [InlineData("2026-01-18 23:59", 1, 2)]
    [InlineData("2026-01-19 00:00", 0, 2)]
    [InlineData("2026-02-02 00:00", 2, 2)]
    [InlineData("2030-06-01 12:00", 58, 59)]
    public void SeasonsNeverEnd(string date, int season, int next)
    {
        var table = GameInformation.instance.EventFireworksSeasonConfig;
        var today = DateTime.Parse(date, CultureInfo.InvariantCulture);
        Assert.Equal(season, table.GetSeasonConfigIn(today)?.Season ?? 0);
        Assert.Equal(next, table.GetNextSeasonConfigIn(today).Season);
    }

    [Fact]
    public void TheOperatorsListReplacesTheRule()
    {
        var table = GameInformation.instance.MiniFortuneTreeConfig;
        Merge("""[{ "Season": 7, "TreeID": 3, "timeStart": "2024-05-01", "timeEnd": "2024-05-10" }, { "Season": 8, "TreeID": 4, "timeStart": "2024-05-10", "timeEnd": "2024-05-20" }]""");
        // The end is exclusive: at the shared boundary season 8 has already taken over from 7.
        Assert.Equal(8, table.GetSeasonConfigIn(new(2024, 5, 10)).Season);
        Assert.Equal(7, table.GetSeasonConfigIn(new(2024, 5, 9, 23, 59, 0)).Season);
        Assert.Null(table.GetSeasonConfigIn(new(2024, 5, 25)));
        Assert.Equal(8, table.GetNextSeasonConfig(new(2024, 5, 5)).Season);
        Assert.Null(table.GetNextSeasonConfig(new(2024, 5, 11)));
        // Season 7 has TreeID 3, which selects the key ending in 03.
        FirebaseInit.FakeDefaultKey("InternalTreeConfig_03", "{}");
        Assert.Equal("{}", table.GetSeasonTreeConfig(7));
        // Text that cannot be parsed drops the merged list, so season 1 of the rule is back.
        Merge("broken");
        Assert.Equal(1, table.GetSeason(1).Season);

        void Merge(string json)
        {
            FirebaseInit.FakeDefaultKey("seasons", json);
            table.MergeWithRemote("seasons");
        }
    }
}
