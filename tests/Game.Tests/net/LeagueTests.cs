/*
 * Checks the weekly league without a service: when a week ends, the rivals made up for it, and how
 * a board is sorted and compared with the last one. The constructor gives each test a bare save
 * whose league data it shares; the squad test replaces that with a save started in a folder. Rows
 * are mostly read from JSON, so the tests cover the reading of dates too.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class LeagueTests : IDisposable
{
    private readonly World world = new(1);
    private readonly LeaderboardDataV2 league;

    public LeagueTests()
    {
        DataManager.Instance = new DataManager();
        league = DataManager.Instance.leaderboardDataV2;
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("2026-03-09 03:59:59", "2026-03-09", 259)]
    [InlineData("2026-03-09 04:00:00", "2026-03-16", 260)]
    [InlineData("2026-03-15 23:00:00", "2026-03-16", 260)]
    public void AWeekEndsOnMondayInTheServersZone(string universal, string end, long season)
    {
        world.Clock.Trusted = () => DateTime.Parse(universal);
        league.InitValueOfflineIfNeeded();
        Assert.Equal((DateTime.Parse(end), season), (league.leagueEndDate, league.GetSeasonPassedFromStart()));
    }

    [Fact]
    public void FiftyRivalsGrowFromWeakToStrong()
    {
        league.GenerateNPC();
        // The list is made with the strongest first; reversed, the numbers run from 1001 to 1050
        // and no score is below the one before it.
        var rising = league.npcs.AsEnumerable().Reverse().ToList();
        Assert.Equal(Enumerable.Range(1001, 50).Select(number => $"NPC{number}"), rising.Select(rival => rival.playerId));
        Assert.Equal(rising.Select(rival => rival.score).Order(), rising.Select(rival => rival.score));
        Assert.InRange(rising[0].score, 50, 99);
        Assert.Equal((1, 3, 5), (rising[0].pombrelLevelEvolution, rising[^1].pombrelLevelEvolution, rising[^1].level));
        Assert.All(rising, rival => Assert.True(rival.pombrelLevel >= 1 && rival.leftPetLevel >= 1 && DOListPet.Instance.GetPetInfo(rival.rightPetType) != null));
    }

    [Fact]
    public void ABoardIsSortedAndHasThePlayer()
    {
        var board = new WSBaseLeaderboardResponse();
        // A board without rows stays empty; the player is added only where there are others.
        board.PreprocessData();
        Assert.Empty(board.leaderboard);
        board.leaderboard =
        [
            GameJson.Read<WSLeaderBoardItem>("""{"playerId":"late","score":7,"updatedAt":" 2026-03-10T12:00:00Z ","frameId":1}"""),
            GameJson.Read<WSLeaderBoardItem>("""{"playerId":"early","score":7,"updatedAt":"2026-03-10T12:00:00+02:00","frameId":1,"frameExpireTime":"2020-01-01"}"""),
            GameJson.Read<WSLeaderBoardItem>("""{"playerId":"best","score":8.5,"updatedAt":"never"}"""),
        ];
        board.PreprocessData();
        Assert.Equal(["best", "early", "late", DataManager.Instance.playerData.userId], board.leaderboard.Select(row => row.playerId));
        Assert.Equal([1, 2, 3, 4], board.leaderboard.Select(row => row.rank));
        // Only late may show its frame: best has none, and that of early ran out long ago.
        Assert.Equal([false, false, true, false], board.leaderboard.Select(row => row.isFrameAvailable));
        // The change is the new rank less the old, so late goes from 5 to 3 and gets -2. A former
        // rank of int.MaxValue counts as no rank and gives 0, as does a player missing from the
        // old list.
        board.GenerateRankChanged([new() { playerId = "late", rank = 5 }, new() { playerId = "best", rank = int.MaxValue }, new() { playerId = "early", rank = 2 }]);
        Assert.Equal([0, 0, -2, 0], board.leaderboard.Select(row => row.rankChangedValue));
    }

    [Fact]
    public void ASquadSurvivesTheWayToTheServiceAndBack()
    {
        DataManager.Instance = null;
        DataManager.Init(TestFolder.New());
        var row = WSLeaderBoardItem.OfPlayer(12.5f);
        string text = GameJson.Write(row);
        Assert.Equal(text, GameJson.Write(GameJson.Read<WSLeaderBoardItem>(text)));
        Assert.True(GameJson.Read<WSLeaderBoardItem>(text).isMe);
        Assert.Equal(2, row.weapons.Count);
    }
}
