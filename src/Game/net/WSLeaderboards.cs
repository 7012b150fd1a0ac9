/*
 * Holds the replies about leaderboards, leagues and their prizes. The boards of live rows share
 * WSBaseLeaderboardResponse: PreprocessData sorts and numbers the rows and adds the player if
 * needed, and GenerateRankChanged then compares these ranks with an earlier board, so it has to
 * run second. The offline rows keep their squad as text and take no part in either step. The other
 * types are plain data.
 */
namespace Cindertide.Game.Drovemark;

/// <summary>A row whose squad travels as text: a <see cref="WSLeaderBoardItem"/> as JSON.</summary>
public class WSOfflineLeaderboardItemV2
{
    public int score;
    public string team;
}

public class WSOfflineLeaderboardItem : WSOfflineLeaderboardItemV2
{
    /// <summary>
    /// Stays as text here, whereas WSLeaderBoardItem parses it into a time.
    /// </summary>
    public string updatedAt;
    public int trophies;
    public League currentSeasonLeague;
}

public class WSBaseLeaderboardResponse : WSBaseDataResponse
{
    public List<WSLeaderBoardItem> leaderboard = [];

    /// <summary>Sorts and numbers the rows. A player who is not on the board comes last.</summary>
    public void PreprocessData()
    {
        // An empty board stays empty: the player is not added to it.
        if (leaderboard.Count == 0)
            return;
        // With equal scores the earlier time wins, and a row whose time was never filled has the
        // earliest of all. Scores of 50, 80 and 80 become ranks 3, 1 and 2 if the first 80 is the
        // older.
        leaderboard = [.. leaderboard.OrderByDescending(row => row.score).ThenBy(row => row.updatedAtTime)];
        for (int i = 0; i < leaderboard.Count; i++)
            leaderboard[i].rank = i + 1;
        // Must follow the numbering, because the added row takes the next free rank.
        if (leaderboard.Exists(row => row.isMe))
            return;
        var player = DataManager.Instance.playerData;
        // The count is read before the row is added, so after 100 rows the player gets rank 101.
        // Score stays 0 and the level is a fixed 1, not the one in the save.
        leaderboard.Add(new()
        {
            avatar = player.avatarUrl,
            currentSelectingAvatar = player.CurrentSelectingAvatar,
            name = player.name,
            playerId = player.userId,
            level = 1,
            rank = leaderboard.Count + 1,
        });
    }

    /// <summary>Marks who stands elsewhere than on the board before.</summary>
    public void GenerateRankChanged(List<WSLeaderBoardItem> oldTop100)
    {
        foreach (var row in leaderboard)
        {
            // Rows are matched by player id. Nothing is marked without an old board, for a
            // newcomer or for an unchanged rank. A rank of int.MaxValue on either side is left
            // out, so no difference is worked out from it.
            if (oldTop100?.Find(old => old.playerId == row.playerId) is not { } old || old.rank == row.rank || old.rank == int.MaxValue || row.rank == int.MaxValue)
                continue;
            row.isRankChanged = true;
            // From rank 5 to rank 2 gives -3. Marks are only set here and not cleared, so a row
            // that was marked before keeps its mark if it is skipped.
            row.rankChangedValue = row.rank - old.rank;
        }
    }
}

public class WSLeaderboardResponse : WSBaseLeaderboardResponse
{
    /// <summary>Seconds.</summary>
    public int timeLeft;

    /// <summary>Of the season, in seconds since 1970.</summary>
    public long end;
}

public class WSLeagueLeaderboardResponse : WSLeaderboardResponse
{
    public float timezoneOffset;
    public string serverTime;
    public int trophy = 1000;
    /// <summary>
    /// Stays -1 until filled; LocalService sets only timeLeft and end in this reply.
    /// </summary>
    public int nextSeasonTimeLeft = -1;
    public bool isProcessingDailyPrize;
    public bool isProcessingSeasonPrize;
    public List<WSOfflineLeaderboardItem> leaderboardOffline = [];
}

/// <summary>The week's league. Another id than before means that a new week has begun.</summary>
public class WSLeagueLeaderboardV2Response : WSLeaderboardResponse
{
    /// <summary>
    /// LocalService derives it from the end of the season, so it stays the same within one.
    /// </summary>
    public string leagueId = "";
    public List<WSOfflineLeaderboardItemV2> leaderboards = [];
    public List<WSOfflineLeaderboardItemV2> leaderboardOffline = [];
}

public class WSEventLeaderboardResponse : WSBaseLeaderboardResponse;

public class WSFriendLeaderboardResponse : WSBaseLeaderboardResponse
{
    /// <summary>
    /// Declared here because the base of this board has no time; the type is not a
    /// WSLeaderboardResponse.
    /// </summary>
    public int timeLeft;
}

public class WSGlobalLeaderboardResponse : WSBaseLeaderboardResponse
{
    /// <summary>
    /// 0 until filled, while ranks on a board begin at 1.
    /// </summary>
    public int rankMe;
    public WSLeaderBoardItem me;
}

public class WSGetOfflineLeaderboardResponse : WSBaseDataResponse
{
    public int timeleft;
    public List<WSOfflineLeaderboardItem> boards = [];
}

public class WSCheckBanResponse : WSBaseDataResponse
{
    public PlayerInfo player;
}

/// <summary>What the league knows of a player.</summary>
public class PlayerInfo
{
    /// <summary>
    /// The texts and the list are null until set. In answer to a ban check LocalService sets only
    /// the device, which leaves ban false.
    /// </summary>
    public string _id { get; set; }
    public string updatedAt { get; set; }
    public string createdAt { get; set; }
    public string device { get; set; }
    public string lastUpdateScore { get; set; }
    public List<string> competitor { get; set; }
    public bool ban { get; set; }
    public long block { get; set; }
    public long score { get; set; }
}

public class WSLeagueSeasonPrizeResponse : WSBaseDataResponse
{
    public List<WSNameInfo> names = [];
    public List<WSLeagueSeasonPrizeItem> prizeBoard = [];
}

/// <summary>What the leaderboard of an event brings.</summary>
public class WSDungeonEventPrizeResponse : WSBaseDataResponse
{
    public List<DungeonEventPrize> prizeBoard = [];
}

/// <summary>A name in one language.</summary>
public class WSNameInfo
{
    public string hl;
    public string content;
}

public class WSLeagueSeasonPrizeItem
{
    public League id;
    public List<WSRewardData> rewards = [];
    public int minTrophy;
}

/// <summary>What a player who was away has missed.</summary>
public class WSLeagueRewardResponse : WSBaseDataResponse
{
    public float timezoneOffset;
    public string serverTime;
    /// <summary>
    /// LocalService gives back the version it was asked with and fills nothing else, so the two
    /// results and the mails are then null.
    /// </summary>
    public int version;
    public int numberOfInactiveDay;
    public WSDailyMatchResult dailyMatchResult;
    public WSSeasonResult seasonResult;
    public List<WSMail> mails;
}

/// <summary>
/// The leaders and the player can come in two forms: rows with the squad as text, or full rows.
/// </summary>
public class WSLastWeekResult
{
    public List<WSOfflineLeaderboardItem> top3Offline;
    public WSOfflineLeaderboardItem meOffline;
    public List<WSLeaderBoardItem> top3;
    public int rankMe;
    public WSLeaderBoardItem me;
}

public class WSDailyMatchResult : WSLastWeekResult;

public class WSSeasonResult : WSLastWeekResult
{
    /// <summary>
    /// Has no initial value, unlike the rewards of WSLeagueSeasonPrizeItem, so it can be null.
    /// </summary>
    public List<WSRewardData> rewards;
}
