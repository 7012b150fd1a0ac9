namespace Cindertide.Game;

/// <summary>Gifts that come every day for a while, such as the diamonds of the premium cards.</summary>
public static class CronJobsController
{
    /// <summary>
    /// Mails the gifts of all days since the last one that was applied, so that nobody loses a paid day by not playing.
    /// The day counts as applied only afterwards.
    /// </summary>
    public static void ResetOnNewDay(DateTime newDate)
    {
        var save = DataManager.Instance;
        foreach (var job in save.ListCronJobs.Where(job => job is { IsActive: true, ExcuteType: ExcuteType.ResetOnNewDay }).ToList())
        {
            Safely.Do(() =>
            {
                var from = Max(save.lastLogedInDate, job.StartDate.Date);
                int days = ((job.ExpiredDate < newDate ? job.ExpiredDate : newDate) - from).Days;
                for (int day = 1; day <= days; day++)
                    Excute(job, from.AddDays(day));
            });
        }
    }

    /// <summary>After the save was loaded: a card brings what it says, also where operators have changed that since it was bought.</summary>
    public static void FollowCards()
    {
        foreach (var job in DataManager.Instance.ListCronJobs)
        {
            if (GameInformation.instance.GetCardInfo(job.ExtentData)?.Rewards.Find(static reward => reward.itemId == ItemInfo.ItemID.DailyDiamond) is { } daily)
                job.listRewards?.Find(static reward => reward.itemId == ItemInfo.ItemID.diamond)?.quantity = daily.quantity;
        }
    }

    private static void Excute(CronJobData job, DateTime day)
    {
        var kind = job.ExtentData == GameConstant.CARD_SUPER_PREMIUM_ID ? MailDetail.MailType.SuperPremiumCardRewards : MailDetail.MailType.PremiumCardRewards;
        string title = "localize:" + GameInformation.instance.GetCardInfo(job.ExtentData)?.LocalizedName;
        string id = FormattableString.Invariant($"{kind}-{job.JobId}.{day:dd/MM/yyyy}");
        foreach (var (reward, place) in (job.listRewards ?? []).Select((reward, place) => (reward, place)).Where(static gift => gift.reward.quantity > 0))
        {
            DataManager.Instance.mailBoxData.SendOnce(place == 0 ? id : FormattableString.Invariant($"{id}-{place}"), title, kind,
                new WSRewardData(reward.itemId, reward.quantity));
        }
    }

    private static DateTime Max(DateTime one, DateTime other) => one > other ? one : other;
}
