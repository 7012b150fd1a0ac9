namespace Cindertide.Game;

// How one week gives way to the next, and what the old one pays.
public partial class LeaderboardDataV2
{
    /// <summary>The week's best flight has reached a higher league than the player was told of.</summary>
    public static bool IsLeagueUp() =>
        SeasonV2PrizeInfos.Instance.Reached(DataManager.Instance.bestScoreInWeek2) is { } reached && DataManager.Instance.leaderboardDataV2.currentLeagueRank < reached.id;

    /// <summary>A week in which the player has flown is over, and its prize has not come yet.</summary>
    public bool IsPrizeDue => hasReward ? scoreOfLastLeague > 0 : DataManager.Instance.bestScoreInWeek2 > 0 && leagueEndDate < DateTimeHelper.Instance.GetTimeNow();

    /// <summary>The better place that a battle of this score brings; null without one.</summary>
    public WSRankChanged? Rise(float score)
    {
        int stood = leaderboards.Find(row => row.isMe)?.rank ?? 0;
        // The board may have been made for a much lower score, among others than those whom this one meets.
        new LeagueBoard(DataManager.Instance).Surround(MathF.Max(score, DataManager.Instance.bestScoreInWeek2));
        var rise = UtilitiesForGamePlayManager.GenerateRankChanged(leaderboards, score);
        if (rise == null)
            return null;
        isRankedUp = true;
        rise.rankBefore = stood;
        return rise;
    }

    /// <summary>The best flight is what counts; one that began in the week before counts there, as long as that one's prize is due.</summary>
    public void Keep(float score, bool isOfLastWeek)
    {
        var save = DataManager.Instance;
        if (!isOfLastWeek || !hasReward)
        {
            save.bestScoreInWeek2 = MathF.Max(save.bestScoreInWeek2, score);
            // Whoever flies once more from the result passes those who are still above, and climbs from here.
            if (leaderboards.Count > 0)
                new LeagueBoard(save).Surround(save.bestScoreInWeek2);
        }
        else if (score > scoreOfLastLeague)
        {
            // The board on which it would have a place has gone.
            (scoreOfLastLeague, placeInLastLeague) = (score, 0);
            MatchRivals(score);
        }
    }

    /// <summary>The best flight of the week in which <see cref="Keep"/> counts the next one.</summary>
    public float Best(bool isOfLastWeek) => isOfLastWeek && hasReward ? scoreOfLastLeague : DataManager.Instance.bestScoreInWeek2;

    /// <summary>With that flight; 0 where nobody knows it.</summary>
    public int Place(bool isOfLastWeek) => isOfLastWeek && hasReward ? placeInLastLeague : leaderboards.Find(row => row.isMe)?.rank ?? 0;

    /// <summary>Takes over what the service says of the week that runs.</summary>
    public void Follow(WSLeagueLeaderboardV2Response reply)
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        bool isOther = currentLeagueId == defaultLeagueId ? leagueEndDate < now : currentLeagueId != reply.leagueId;
        // Back in an earlier week: the clock was ahead, and that week has been paid for.
        bool isEarlier = reply.end > 0 && reply.end < endTimeFromServer;
        bool isForced = GameSetting.cheatLeagueEndTime > 0;
        if (isOther && !isEarlier && !isForced)
            EndWeek();
        (hasNewVersion, currentLeagueId) = (reply.hasNewVersion, reply.leagueId);
        if (reply.isLoadedFromCache)
            return;
        leagueEndDate = now.AddSeconds(reply.timeLeft);
        long former = endTimeFromServer;
        SetEndTimeFromServer(isForced ? GameSetting.cheatLeagueEndTime : reply.end);
        if (endTimeFromServer != former)
            EventSystemServiceStatic.DispatchAll(GameConstant.OnChangeSeasonEndTime);
    }

    /// <summary>
    /// The prize of the week that is over, by mail. Once for each week, also when a wrong clock brings it back; nothing for who has not flown.
    /// A flight that began in that week still counts for it: as long as one lasts the prize waits.
    /// </summary>
    public void PayPrize()
    {
        if (hasReward && GamePlayManager.instance == null)
            SendPrize();
    }

    private void SendPrize()
    {
        var save = DataManager.Instance;
        hasReward = false;
        ApplicationManager.enableSave = true;
        long season = GetLastSeasonPassedFromStart();
        if (scoreOfLastLeague <= 0 || SeasonV2PrizeInfos.Instance.Reached(scoreOfLastLeague) is not { } league || !save.GenerateRewardOnce(FormattableString.Invariant($"league-{season}")))
            return;
        save.mailBoxData.CreateAndAddNewMail(
            "localize:" + league.nameTerm, MailDetail.MailType.League, league.GetRewards(LeagueSeasonMetaData.Instance.GetConstant(LastDayOf(lastEndTime)).ElementOf(season)), GameConstant.expireMailTime);
        save.mailBoxData.listMails[0].place = placeInLastLeague;
        DataManager.Instance.mailBoxData.hasNews = true;
    }

    /// <summary>Of a week, on the player's calendar.</summary>
    private static DateTime LastDayOf(long end) => DateTimeOffset.FromUnixTimeSeconds(end).UtcDateTime.AddHours(DateTimeHelper.BASE_UTC_HOUR_OFFSET).AddSeconds(-1);

    /// <summary>What the player has flown waits for its prize, and all begin again.</summary>
    internal void EndWeek()
    {
        // Of the week before, whose last flight stands still since then.
        if (hasReward)
            SendPrize();
        var save = DataManager.Instance;
        (hasReward, scoreOfLastLeague) = (true, save.bestScoreInWeek2);
        placeInLastLeague = leaderboards.Count == 0 ? 0 : 1 + leaderboards.Count(row => !row.isMe && row.score > scoreOfLastLeague);
        save.bestScoreInWeek2 = 0;
        // A squad that was never posted does not fly in the next week.
        save.cachedBestTeam = null;
        leaderboards = [];
        currentLeagueRank = LeagueV2.Noob;
        isRankedUp = false;
        GenerateNPC();
        if (scoreOfLastLeague > 0)
            strength *= StrengthKept;
        MatchRivals(scoreOfLastLeague);
        ApplicationManager.enableSave = true;
    }
}
