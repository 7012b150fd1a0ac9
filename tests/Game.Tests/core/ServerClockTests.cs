/*
 * Checks how dates are read, when days, weeks and months turn, and how countdowns announce those
 * turns. WorldAt ties the world's trusted clock to its real seconds, so running frames moves the
 * time that DateTimeHelper reports. Countdown tests attach their listeners, start the countdown
 * and then run frames across a midnight. Server time is four hours behind the trusted clock, which
 * is why several tests add four hours to a date before they hand it over.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class ServerClockTests
{
    /// <summary>
    /// A date without a zone is taken as UTC and one with an offset is converted, so 12:30 at
    /// +02:00 becomes 10:30. Unreadable text gives DateTime.MinValue instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("2026-03-10", "03/10/2026 00:00:00")]
    [InlineData("2026-03-10T12:30:00Z", "03/10/2026 12:30:00")]
    [InlineData("2026-03-10T12:30:00+02:00", "03/10/2026 10:30:00")]
    [InlineData("soon", "01/01/0001 00:00:00")]
    public void DatesAreReadTheSameInEveryZone(string text, string date) =>
        Assert.Equal(date, DateTimeUtils.Read(text).ToString("MM/dd/yyyy HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture));

    [Fact]
    public void TheCalendarHasEnds() =>
        Assert.Equal((DateTime.MaxValue, DateTime.MinValue), (DateTime.MaxValue.AddDays(-1).AddSafely(1e9), DateTime.MinValue.AddSafely(-1)));

    /// <summary>A world whose trusted clock runs with its frames; the start is a server time.</summary>
    private static World WorldAt(string serverTime)
    {
        var world = new World(1);
        var start = DateTime.Parse(serverTime).AddHours(4);
        // RealNow goes on while the game is paused, which the pause test below relies on.
        world.Clock.Trusted = () => start.AddSeconds(world.Clock.RealNow);
        return world;
    }

    /// <summary>
    /// A month's end cuts its last week short: seven days after 29 March would be 5 April, but the
    /// week turns on 1 April together with the month. The last number is the week within the month,
    /// from 1 to 5 in these cases.
    /// </summary>
    [Theory]
    [InlineData("2026-03-07 12:00", "03-08", "03-08", "04-01", 1)]
    [InlineData("2026-03-08 00:00", "03-09", "03-15", "04-01", 2)]
    [InlineData("2026-03-28 23:59", "03-29", "03-29", "04-01", 4)]
    [InlineData("2026-03-29 00:00", "03-30", "04-01", "04-01", 5)]
    [InlineData("2026-01-31 10:00", "02-01", "02-01", "02-01", 5)]
    [InlineData("2026-02-28 10:00", "03-01", "03-01", "03-01", 4)]
    public void TurnsFollowTheCalendar(string now, string day, string week, string month, int block)
    {
        using var world = WorldAt(now);
        var clock = DateTimeHelper.Instance;
        Assert.Equal(DateTime.Parse(now), clock.GetTimeNow());
        Assert.Equal((day, week, month), (Text(clock.CalculateNextDay()), Text(clock.CalculateNextWeek()), Text(clock.CalculateNextMonth())));
        Assert.Equal(block, clock.GetCurrentWeek());

        // A date that isn't exactly midnight is written out in full, so a leftover time of day
        // makes the comparison fail.
        static string Text(DateTime date) => date.TimeOfDay == TimeSpan.Zero ? date.ToString("MM-dd") : date.ToString("O");
    }

    /// <summary>
    /// Days before the first Monday belong to week 0. 1 March 2026 is a Sunday and gives 0, while
    /// June 2026 begins on a Monday, so its 7th is still in week 1.
    /// </summary>
    [Theory]
    [InlineData("2026-03-01", 0)]
    [InlineData("2026-03-02", 1)]
    [InlineData("2026-03-08", 1)]
    [InlineData("2026-03-09", 2)]
    [InlineData("2026-06-07", 1)]
    public void WeeksOfAMonthAreCountedByMondays(string date, int weeks)
    {
        using var world = new World(1);
        Assert.Equal(weeks, DateTimeHelper.Instance.GetWeekByDate(DateTime.Parse(date)));
    }

    /// <summary>
    /// From one day on, the seconds give way to the days. A single second left is already shown as
    /// plain zeros without letters.
    /// </summary>
    [Theory]
    [InlineData("0:00:01", "00:00:00")]
    [InlineData("0:59:05", "00h:59m:05s")]
    [InlineData("1.00:00:00", "1d:00h:00m")]
    [InlineData("1.02:03:00", "1d:02h:03m")]
    public void TimeLeftIsShortText(string left, string text)
    {
        using var world = new World(1);
        Assert.Equal(text, DateTimeHelper.Instance.FormatTime(TimeSpan.Parse(left)));
    }

    [Fact]
    public void ATurnIsAnnouncedOnceInAPauseAndInSpiteOfAFailingListener()
    {
        using var world = WorldAt("2026-02-28 23:59:57");
        // Game time stands still from here, so the countdown has to follow real time.
        world.Clock.Scale = 0;
        var clock = DateTimeHelper.Instance;
        // The last login is set to today, so IsLoginInNewDay can become true only by passing
        // midnight.
        clock.LastDateLogin = clock.GetTimeNow();
        int days = 0, months = 0;
        var ticks = new List<double>();
        clock.OnClockToNewDay += left => ticks.Add(Math.Round(left.TotalSeconds));
        clock.OnChangeToNewDay += () => days++;
        // This listener throws on the day's turn. The month must still be announced after it, and
        // the ticks must go on.
        clock.OnChangeToNewDay += () => throw new InvalidOperationException();
        clock.OnChangeToNewMonth += () => months++;
        clock.StartCountdowns();
        Assert.False(clock.IsLoginInNewDay);
        world.Frames(60 * 6);
        Assert.Equal((1, 1), (days, months));
        // From 23:59:57 the ticks fall to 0 at midnight, then start over with the new day: 86400 -
        // 1 = 86399. They are rounded because frames don't fall on whole seconds.
        Assert.Equal([3, 2, 1, 0, 86399, 86398], ticks.Take(6));
        Assert.True(clock.IsLoginInNewDay);
    }

    /// <summary>The clock was a month ahead for a while.</summary>
    [Fact]
    public void AClockThatWasSetBackMissesNoMidnight()
    {
        using var world = WorldAt("2026-04-10 12:00:00");
        int days = 0;
        DateTimeHelper.Instance.OnChangeToNewDay += () => days++;
        DateTimeHelper.Instance.StartCountdowns();
        // A little over a second, so the countdown is already running towards the midnight after
        // 10 April when the clock jumps back.
        world.Frames(70);
        var evening = new DateTime(2026, 3, 10, 23, 59, 57).AddHours(4);
        double from = world.Clock.RealNow;
        // Subtracting the seconds gone so far makes the new clock begin at exactly 23:59:57. The
        // midnight three seconds later must be announced although the countdown began with a later
        // one in view.
        world.Clock.Trusted = () => evening.AddSeconds(world.Clock.RealNow - from);
        world.Frames(60 * 6);
        Assert.Equal(1, days);
    }

    /// <summary>A month ends with a Saturday.</summary>
    [Fact]
    public void AScreensCountdownsCanBeStoppedAndStartedAgain()
    {
        using var world = WorldAt("2026-02-28 23:59:58");
        var turns = new List<string>();
        var clock = new ClockTickHelper { OnReachedNewDay = () => turns.Add("day"), OnReachedNewWeek = () => turns.Add("week"), OnReachedNewMonth = () => turns.Add("month") };
        Action[] starts = [clock.StartTickToNewDay, clock.StartTickToNewWeek, clock.StartTickToMonth];
        Array.ForEach(starts, start => start());
        clock.StopTickToNewDay();
        clock.StopTickToNewWeek();
        clock.StopTickToNewMonth();
        world.Frames(1);
        // After one frame the stopped countdowns have left no routine behind.
        Assert.Equal(0, world.Routines.Count);
        Array.ForEach(starts, start => start());
        // The second start must replace or ignore the first: three routines remain, and each turn
        // is told once below.
        Array.ForEach(starts, start => start());
        world.Frames(1);
        Assert.Equal(3, world.Routines.Count);
        world.Frames(60 * 4);
        // The midnight after 28 February begins a day, a week and a month together. The names are
        // sorted because their order isn't part of the check.
        Assert.Equal(["day", "month", "week"], turns.Order());
    }

    [Fact]
    public void ADevicesTimeIsToldInTheServersZone()
    {
        using var world = WorldAt("2026-03-07 12:00");
        var noon = DateTimeHelper.Instance.GetTimeNow();
        // Four hours are added to get UTC, then the machine's own zone is applied, so the test
        // holds wherever it runs.
        var here = DateTime.SpecifyKind(noon.AddHours(4), DateTimeKind.Utc).ToLocalTime();
        Assert.Equal(noon, DateTimeHelper.Instance.ConvertTimeToServerTimeZone(here));
        // A moment that has passed gives negative seconds, not zero.
        Assert.Equal((90, -60), (DateTimeUtils.RemainSecs(noon.AddSeconds(90)), DateTimeUtils.RemainSecs(noon.AddMinutes(-1))));
    }

    /// <summary>
    /// The largest change is told first: month, week, day. Going back from March to February counts
    /// as a turn of all three, so a change matters and not its direction.
    /// </summary>
    [Theory]
    [InlineData("2026-03-07 10:00", "2026-03-07 23:00", "")]
    [InlineData("2026-03-05 10:00", "2026-03-06 00:00", "day")]
    [InlineData("2026-03-07 10:00", "2026-03-08 10:00", "week day")]
    [InlineData("2026-03-07 10:00", "2026-02-07 10:00", "month week day")]
    public void ASimulatedTimeAnnouncesWhatItPasses(string from, string to, string turns)
    {
        using var world = WorldAt("2026-03-01 12:00");
        var clock = DateTimeHelper.Instance;
        var told = new List<string>();
        clock.OnChangeToNewMonth += () => told.Add("month");
        clock.OnChangeToNewWeek += () => told.Add("week");
        clock.OnChangeToNewDay += () => told.Add("day");
        clock.SimulateCallbackEvent(DateTime.Parse(from), DateTime.Parse(to));
        Assert.Equal(turns, string.Join(' ', told));
        // The simulation only calls the listeners. The clock itself stays on 1 March.
        Assert.Equal(1, clock.GetTimeNow().Day);
    }
}
