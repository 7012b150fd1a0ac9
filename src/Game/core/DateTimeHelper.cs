using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The player's calendar: days, weeks, months, offers, waits and events are measured by it. It shows the server's zone, which is
/// always four hours behind universal time, without daylight saving.
/// </summary>
public sealed partial class DateTimeHelper
{
    public const float DAY_SEC = 86400;
    public const float HOUR_SEC = 3600;
    public const float MIN_SEC = 60;
    public const int BASE_UTC_HOUR_OFFSET = -4;
    public const string FORMAT_SAVE_DATE = "dd/MM/yy HH:mm:ss";
    public const string KEY_SAVE_LAST_DATE_LOGIN = "key_save_last_date_login";

    private DateTime? lastDateLogin;
    private bool isCounting;
    private TimeSpan leftOfDay = TimeSpan.MaxValue;

    public DateTimeHelper() => StartGameTimestamp = GetTotalsSecondNow();

    public static DateTimeHelper Instance => World.Current.Get<DateTimeHelper>();

    public event Action OnChangeToNewDay;
    public event Action OnChangeToNewWeek;
    public event Action OnChangeToNewMonth;

    /// <summary>The time left, every second of real time.</summary>
    public event Action<TimeSpan> OnClockToNewDay;
    public event Action<TimeSpan> OnClockToNewWeek;
    public event Action<TimeSpan> OnClockToNewMonth;

    /// <summary><see cref="GetTotalsSecondNow"/> when the game was started.</summary>
    public double StartGameTimestamp { get; }

    public TimeSpan ClockCountDownNewDay => CalculateNextDay() - GetTimeNow();

    public bool IsLoginInNewDay => GetTimeNow().Date != LastDateLogin.Date;

    public DateTime LastDateLogin
    {
        get => lastDateLogin ??= ReadLastDateLogin();
        set => lastDateLogin = value;
    }

    public DateTime ConvertTimeToServerTimeZone(DateTime deviceTime) =>
        ToServerTime(DateTime.SpecifyKind(deviceTime, DateTimeKind.Local).ToUniversalTime());

    /// <summary>Seconds since the year 1.</summary>
    public double GetTotalsSecondNow() => GetTimeNow().Ticks / (double)TimeSpan.TicksPerSecond;

    public DateTime CalculateNextDay() => GetTimeNow().Date.AddDays(1);

    /// <summary>Week blocks start on the days 1, 8, 15, 22 and 29 of each month.</summary>
    public DateTime CalculateNextWeek()
    {
        var today = GetTimeNow().Date;
        return today.Day > 28 ? CalculateNextMonth() : today.AddDays(7 - (today.Day - 1) % 7);
    }

    public DateTime CalculateNextMonth()
    {
        var today = GetTimeNow().Date;
        return today.AddDays(1 - today.Day).AddMonths(1);
    }

    /// <summary>The week block of today, 1 to 5.</summary>
    public int GetCurrentWeek() => GetWeekByDay(GetTimeNow().Day);

    public int GetWeekByDay(int day) => (day - 1) / 7 + 1;

    /// <summary>How many weeks that start on a Monday have begun in the date's month.</summary>
    public int GetWeekByDate(DateTime date) => (date.Day + (7 - (int)date.DayOfWeek) % 7 + 1) / 7;

    public string FormatTime(TimeSpan timeLeft)
    {
        if (timeLeft.TotalSeconds <= 1)
            return "00:00:00";
        return timeLeft.TotalDays < 1
            ? $"{timeLeft.Hours:00}h:{timeLeft.Minutes:00}m:{timeLeft.Seconds:00}s"
            : $"{timeLeft.Days}d:{timeLeft.Hours:00}h:{timeLeft.Minutes:00}m";
    }

    /// <summary>Takes over the last login of a save that was just loaded.</summary>
    public void LoadTimeFromAccount(DateTime savedTime)
    {
        if (savedTime != DateTime.MinValue)
            LastDateLogin = savedTime;
        Store(LastDateLogin);
    }

    public void SaveLastDateLogin()
    {
        LastDateLogin = GetTimeNow();
        Store(LastDateLogin);
    }

    /// <summary>From now on the turns are announced, until the game ends.</summary>
    public void StartCountdowns()
    {
        if (isCounting)
            return;
        isCounting = true;
        var routines = World.Current.Routines;
        routines.Start(ServerTurn.Follow(CalculateNextDay, TellDay, TurnDay));
        routines.Start(ServerTurn.Follow(CalculateNextWeek, left => OnClockToNewWeek?.Invoke(left), () => OnChangeToNewWeek?.Invoke()));
        routines.Start(ServerTurn.Follow(CalculateNextMonth, left => OnClockToNewMonth?.Invoke(left), () => OnChangeToNewMonth?.Invoke()));
    }

    /// <summary>Announces what lies between two times, as if the clock had passed it. For developers; the clock itself stays.</summary>
    public void SimulateCallbackEvent(DateTime oldTime, DateTime newTime)
    {
        if (oldTime.Date == newTime.Date)
            return;
        bool isOtherMonth = (oldTime.Year, oldTime.Month) != (newTime.Year, newTime.Month);
        if (isOtherMonth)
            OnChangeToNewMonth?.Invoke();
        if (isOtherMonth || GetWeekByDay(oldTime.Day) != GetWeekByDay(newTime.Day))
            OnChangeToNewWeek?.Invoke();
        TurnDay();
    }

    private static DateTime ToServerTime(DateTime universal) =>
        DateTime.SpecifyKind(universal.AddHours(BASE_UTC_HOUR_OFFSET), DateTimeKind.Unspecified);

    private static void Store(DateTime date) =>
        World.Current.Get<SettingsStore>().Set(KEY_SAVE_LAST_DATE_LOGIN, date.ToString(FORMAT_SAVE_DATE, CultureInfo.InvariantCulture));

    private void TellDay(TimeSpan left)
    {
        // The hours of a day that stays come again: no wait grows by that.
        if (left > leftOfDay)
            DataManager.Instance?.BringBackDates();
        leftOfDay = left;
        OnClockToNewDay?.Invoke(left);
    }

    /// <summary>The running game counts as logged in before the turn until it is started again.</summary>
    private void TurnDay()
    {
        LastDateLogin = GetTimeNow().AddMinutes(-1);
        OnChangeToNewDay?.Invoke();
    }

    private DateTime ReadLastDateLogin()
    {
        string text = World.Current.Get<SettingsStore>().GetText(KEY_SAVE_LAST_DATE_LOGIN);
        return DateTime.TryParseExact(text, FORMAT_SAVE_DATE, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : GetTimeNow();
    }
}

public static class DateTimeUtils
{
    private static readonly DateTime lastYear = new(9000, 1, 1);

    /// <summary>Seconds until a server time; negative when it is past.</summary>
    public static double RemainSecs(DateTime time) => (time - DateTimeHelper.Instance.GetTimeNow()).TotalSeconds;

    /// <summary>
    /// For what is noted by the hour: a moment from a clock that was ahead, no later than the player's calendar can have made
    /// it. Within its present day it stays, so that a clock that goes back and forth passes no hour twice.
    /// </summary>
    /// <param name="wait">Seconds that it may lie ahead.</param>
    public static DateTime WithinCalendar(this DateTime moment, double wait = 0)
    {
        var (now, dayOver) = (DateTimeHelper.Instance.GetTimeNow(), DataManager.Instance.lastLogedInDate.AddDays(1));
        var latest = (now > dayOver ? now : dayOver).AddSafely(wait);
        return moment > latest ? latest : moment;
    }

    /// <summary>How many days too early the player's calendar had this moment: what was reckoned from it goes back by as many.</summary>
    public static TimeSpan DaysAhead(this DateTime moment) => TimeSpan.FromDays(Math.Max((moment.Date - DateTimeHelper.Instance.GetTimeNow().Date).Days, 0));

    /// <summary>Stops at the ends of the calendar: a damaged save can hold any date.</summary>
    public static DateTime AddSafely(this DateTime date, double seconds) =>
        seconds > (DateTime.MaxValue - date).TotalSeconds ? DateTime.MaxValue : seconds < (DateTime.MinValue - date).TotalSeconds ? DateTime.MinValue : date.AddSeconds(seconds);

    /// <summary>The clock reading that a date names as people write it, whatever the zone of this device; the minimum date for a text that is none.</summary>
    public static DateTime Read(string date) =>
        DateTimeOffset.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var read) ? Reading(read) : DateTime.MinValue;

    /// <summary>The same for texts that must be dates; throws for another.</summary>
    public static DateTime Parse(string date) => Reading(DateTimeOffset.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal));

    /// <summary>What people write for "never ends" leaves room for the days that are added to it.</summary>
    private static DateTime Reading(DateTimeOffset date) => DateTime.SpecifyKind(date.Year < lastYear.Year ? date.UtcDateTime : lastYear, DateTimeKind.Unspecified);
}
