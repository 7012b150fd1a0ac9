#pragma warning disable RS0030 // What the calendar gives back is measured by the clock.
using Cindertide.Engine;

namespace Cindertide.Game;

// The player's calendar: what begins anew each day does so once, whether the game runs at midnight or is started later.
public partial class ApplicationManager
{
    /// <summary>After the save was loaded, with the server's date.</summary>
    public static void SetServerDate(DateTime serverDate)
    {
        var calendar = DateTimeHelper.Instance;
        if (calendar is { FollowsWeb: false } or { IsDateKnown: false })
            LimitWait();
        ApplyNewServerDate(serverDate.Date);
        if (calendar.IsDateKnown == true)
            SettleDate();
        calendar.OnChangeToNewDay -= OnMidnight;
        calendar.OnChangeToNewDay += OnMidnight;
    }

    /// <summary>
    /// Once the web has told the real date: what expired goes for good, and days that a wrong clock brought too early are
    /// waited for.
    /// </summary>
    public static void SettleDate()
    {
        if (DataManager.Instance is not { } save)
            return;
        MeetDate(save);
        // What a card still owes comes before the card goes.
        if (save.lastLogedInDate < DateTimeHelper.Instance.ClockNow.Date)
            OnMidnight();
        var former = save.lastLogedInDate;
        SettleDay(save);
        save.BringBackDates();
        save.ValidatePreSeasonPassData();
        // Nowhere else is anything thrown away because its time is over: it can only seem so.
        save.mailBoxData.RemoveExpiredMails();
        DataHelper.ValidatePremiumCardData(save);
        save.eventsLaidAside.RemoveAll(static former => former.IsOver);
        save.ForgetEarlierSeasons();
        save.metaEvent_NewbieQuest?.ForgetLists();
        enableSave = true;
        if (save.lastLogedInDate < former)
            TellOfDay();
    }

    /// <summary>
    /// The date is known to this game for the first time, and its clock was behind: by as much as the web says, or else by all the time that
    /// has gone by since the player was here, where that is too long for a newcomer's break.
    /// </summary>
    private static void MeetDate(DataManager save)
    {
        if (!save.isDateDoubtful)
            return;
        save.isDateDoubtful = false;
        var calendar = DateTimeHelper.Instance;
        var left = save.leftAt > DateTime.MinValue ? save.leftAt : save.LastMoment;
        if (calendar.Lack > TimeSpan.Zero)
            Safely.Do(() => save.MakeUpFor(calendar.Lack));
        else if (calendar.ClockNow - left is { TotalDays: > DateTimeHelper.MostDaysToWait } away)
            Safely.Do(() => save.MakeUpFor(away));
    }

    /// <summary>Days that came too early are waited for, a week at most.</summary>
    internal static void SettleDay(DataManager save)
    {
        MeetDate(save);
        var today = DateTimeHelper.Instance.ClockNow.Date;
        int early = save.lastLogedInDate > today ? Math.Clamp(save.daysSinceSettled - Math.Max((today - save.settledDate).Days, 0), 0, DateTimeHelper.MostDaysToWait) : 0;
        if (save.lastLogedInDate > today)
            save.lastLogedInDate = save.lastLogedInDateByServerTime = today.AddDays(early);
        // Whoever waits for a day now need not do without it later.
        foreach (var day in save.daysGivenBack.Where(day => day > today).Take(early).ToList())
            save.daysGivenBack.Remove(day);
        (save.settledDate, save.daysSinceSettled) = (today, early);
    }

    /// <summary>While nobody tells the real date: whose clock was far ahead once waits a week for the next day, not until then.</summary>
    public static void LimitWait()
    {
        if (DataManager.Instance is not { } save)
            return;
        var latest = DateTimeHelper.LatestDay(DateTimeHelper.Instance.ClockNow);
        if (save.lastLogedInDate <= latest)
            return;
        save.daysGivenBack.Add(save.lastLogedInDate.Date);
        save.lastLogedInDate = save.lastLogedInDateByServerTime = latest;
        save.BringBackDates();
        enableSave = true;
        TellOfDay();
    }

    /// <summary>Paid gifts are looked at each time; all else is reset only by a day that is later than all before.</summary>
    public static void ApplyNewServerDate(DateTime day)
    {
        var save = DataManager.Instance;
        CronJobsController.ResetOnNewDay(day);
        if (day <= save.lastLogedInDate || save.HadBefore(day))
            return;
        if (save.settledDate == DateTime.MinValue)
            save.settledDate = save.lastLogedInDate;
        save.daysSinceSettled++;
        var next = save.lastLogedInDate.Date.AddDays(1);
        // A day that came too early is not missed.
        while (next < day && save.HadBefore(next))
            next = next.AddDays(1);
        if (next < day)
            Safely.Do(() => save.achievementData.EndRow(day));
        save.lastLogedInDate = save.lastLogedInDateByServerTime = day;
        save.ResetOnNewDay();
        // Those of days that went by in a machine's sleep do not come: who had ended the program has none, either.
        if (day == DateTimeHelper.Instance.GetTimeNow().Date)
            Safely.Do(() => SendVipMail(save, save.playerData.vipData.vipLevel));
        enableSave = true;
        TellOfDay();
    }

    private static void TellOfDay() => Safely.Do(static () => EventSystemServiceStatic.DispatchAll(GameConstant.OnNewDay));

    /// <summary>After a sleep of the machine several days can have begun; each counts. More than a week is a break, or a wrong clock.</summary>
    private static void OnMidnight()
    {
        if (DataManager.Instance is not { } save)
            return;
        // Before any screen looks at the new day. A battle keeps its own, from its payment on.
        if (GamePlayManager.instance == null && !BattleStart.IsOnTheWay)
            Safely.Do(StartSeasons);
        var today = DateTimeHelper.Instance.GetTimeNow().Date;
        if ((today - save.lastLogedInDate).Days > DateTimeHelper.MostDaysToWait)
            ApplyNewServerDate(today);
        else
        {
            for (var day = save.lastLogedInDate.AddDays(1); day <= today; day = day.AddDays(1))
                ApplyNewServerDate(day);
        }
        Safely.Do(save.ValidatePreSeasonPassData);
        Safely.Do(TurnLeague);
    }

    /// <summary>What a VIP level sends every day, in one letter.</summary>
    private static List<WSRewardData> VipGifts(VipLevelInfo level)
    {
        var consumable = World.Current.Random.Range(0, 2) == 0 ? ItemInfo.ItemID.ConsumableX2Exp : ItemInfo.ItemID.ConsumableSpecialSkill;
        return
        [
            .. new (ItemInfo.ItemID Item, int Quantity)[]
                { (ItemInfo.ItemID.gold, level.receiveGoldDaily), (ItemInfo.ItemID.diamond, level.receiveDiamondDaily), (consumable, level.receiveSpecialSkillDaily) }
                .Where(gift => gift.Quantity > 0).Select(gift => new WSRewardData(gift.Item, gift.Quantity)),
        ];
    }

    /// <summary>What a VIP level brings each day, if there is anything.</summary>
    internal static void SendVipMail(DataManager save, int level)
    {
        if (GameInformation.instance.vipInfo.GetVipInfoForLevel(level) is { } reached && VipGifts(reached) is { Count: > 0 } gifts)
            save.mailBoxData.CreateAndAddNewMail(MailDetail.Titled("Mail/VipDaily_Title", level), MailDetail.MailType.VipDaily, gifts, GameConstant.expireMailTime);
    }
}
