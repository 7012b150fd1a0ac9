#pragma warning disable RS0030 // Here the clock becomes the calendar.
namespace Cindertide.Game;

// A clock can be wrong, and can be moved. The player's calendar goes by it, but gives no day twice.
public sealed partial class DateTimeHelper
{
    /// <summary>However far the clock was ahead.</summary>
    public const int MostDaysToWait = 7;

    /// <summary>What the clock shows, right or wrong, in the server's zone. Rules ask <see cref="GetTimeNow"/>.</summary>
    public DateTime ClockNow => ToServerTime(SteadyClock + correction);

    /// <summary>The player's time, without any zone's hours.</summary>
    public DateTime UniversalNow => DateTime.SpecifyKind(GetTimeNow().AddHours(-BASE_UTC_HOUR_OFFSET), DateTimeKind.Utc);

    /// <summary>
    /// The player's date and time. Like all the game's dates it carries no zone. Days that a clock was ahead have come too early: the last of
    /// them stays until the clock has caught up, while its hours go on. One of long ago that comes now is left out in the same way.
    /// </summary>
    public DateTime GetTimeNow()
    {
        var clock = ClockNow;
        if (DataManager.Instance is not { } save || clock.Date >= save.lastLogedInDate && !save.HadBefore(clock.Date))
            return clock;
        var (day, last, latest) = (clock.Date, save.lastLogedInDate, LatestDay(clock));
        while (save.HadBefore(day))
            day = day.AddDays(-1);
        // From farther away somebody moves the clock.
        if (day > last && day <= last.AddDays(MostDaysToWait))
            last = day;
        return (last < latest ? last : latest) + clock.TimeOfDay;
    }

    /// <summary>For what expires: a day that came too early ends nothing that the player has.</summary>
    public DateTime GetInternetTimeNow() => ClockNow is var clock && GetTimeNow() is var now && clock < now ? clock : now;

    /// <summary>When the calendar shows that something expires.</summary>
    public DateTime ShownEnd(DateTime end) => end + (GetTimeNow() - GetInternetTimeNow());

    /// <summary>The day that the calendar can have at most when the clock shows this.</summary>
    internal static DateTime LatestDay(DateTime clock) => clock.Date.AddDays(MostDaysToWait);
}
