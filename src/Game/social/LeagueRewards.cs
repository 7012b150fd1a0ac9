using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Prizes and letters that wait for the player at the service. What a reply brings is saved before the next one is asked for: the service sends each of them once.</summary>
public static class LeagueRewards
{
    private const int MostReplies = 10;

    /// <summary>Marks a purchase that nobody made in the store.</summary>
    private const string GrantedVersion = "99999999";

    public static void Fetch() => Fetch(DataManager.Instance, MostReplies);

    private static void Fetch(DataManager save, int repliesLeft)
    {
        int version = save.rewardVersion;
        WebserviceHelper.Instance.LoadOfflineLeagueEndReward(version, DeviceInfo.UniqueIdentifier, save.playerData.socialId, (isSuccess, _, reply) =>
        {
            // Home asks each time: another answer may have brought the same already.
            if (!isSuccess || reply == null || DataManager.Instance != save || save.rewardVersion != version)
                return;
            save.rewardVersion = reply.version;
            ApplicationManager.enableSave = true;
            if (reply is { mails: not { Count: > 0 }, seasonResult: null, dailyMatchResult: null, numberOfInactiveDay: < 1 })
                return;
            int letters = save.mailBoxData.listMails.Count;
            if (reply.mails is { Count: > 0 } mails)
                save.mailBoxData.Init(mails.FindAll(mail => !IsForTheSave(mail.reward?.item, save)));
            if (reply.seasonResult is { } season)
                SendPrizes(season, save);
            if (reply.dailyMatchResult is { rankMe: > 0 } day)
                Tell("LeagueDay", day.rankMe, save, BestOf(day));
            if (reply.numberOfInactiveDay > 0)
                Tell("LeagueAway", reply.numberOfInactiveDay, save);
            save.mailBoxData.hasNews |= save.mailBoxData.listMails.Count > letters;
            EventSystemServiceStatic.DispatchAll(GameConstant.OnNewMail);
            DataManager.Save(true, false);
            if (reply.mails != null && repliesLeft > 1)
                Fetch(save, repliesLeft - 1);
        });
    }

    private static void SendPrizes(WSSeasonResult season, DataManager save)
    {
        save.lastReceiveEndSeasonReward = DateTimeHelper.Instance.GetTimeNow();
        string best = BestOf(season);
        foreach (var prize in season.rewards ?? [])
        {
            save.mailBoxData.CreateAndAddNewMail("localize:Mail/LeagueSeason_Title", MailDetail.MailType.League, prize, GameConstant.expireMailTime);
            save.mailBoxData.listMails[0].message = (season.rankMe > 0 ? FormattableString.Invariant($"Mail/LeagueOver_Text:{season.rankMe}") : "Mail/LeagueSeason_Text") + best;
        }
        if (season.rewards is not { Count: > 0 } && season.rankMe > 0)
            Tell("LeagueOver", season.rankMe, save, best);
    }

    /// <summary>A line for each of the three best.</summary>
    private static string BestOf(WSLastWeekResult result)
    {
        result.top3 = [];
        foreach (var entry in result.top3Offline ?? [])
        {
            if (!GameJson.TryRead<WSLeaderBoardItem>(entry.team ?? "", "a league's best", out var pilot))
                continue;
            pilot.rank = result.top3.Count + 1;
            result.top3.Add(pilot);
        }
        return string.Concat(result.top3.Select(pilot => string.Create(Terms.Culture, $"\n{pilot.rank}. {pilot.name.ReplaceLineEndings(" ")}  {pilot.score:N0}")));
    }

    /// <summary>A letter without a prize.</summary>
    private static void Tell(string what, int number, DataManager save, string more = "") => save.mailBoxData.CreateAndAddNewMail(
        $"localize:Mail/{what}_Title", MailDetail.MailType.Message, FormattableString.Invariant($"Mail/{what}_Text:{number}{more}"), "", GameConstant.expireMailTime);

    /// <summary>The service's way to set something right. The player has nothing to take.</summary>
    private static bool IsForTheSave(StackableItemData? item, DataManager save)
    {
        switch (item?.infoId)
        {
            case ItemInfo.ItemID.RemoveAds:
                save.IsPayingUser = true;
                save.playerData.AddPurchaseIap("system-remove-ads", GrantedVersion);
                EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_PAYING_USER);
                return true;
            case ItemInfo.ItemID.SERVER_RESTORE_ACCOUNT:
                save.mailBoxData.CreateAndAddNewMail(Constant.productName, MailDetail.MailType.ServerRestoreAccount, (WSRewardData?)null, GameConstant.expireMailTime);
                return true;
            case ItemInfo.ItemID.BestScoreInLeaderboard:
                save.bestScoreInWeek2 = item.quantity;
                return true;
            default:
                return false;
        }
    }
}
