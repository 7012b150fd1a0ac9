/*
 * Keeps a simulated time as an offset from the game's clock and offers buttons to shift it by
 * calendar units. Each shift works out the new time, adds the difference to the offset and has the
 * clock raise its events for the span between. Move listens only during that call and returns the
 * names of what was raised. The simulated time runs on with the real one, as only the offset is
 * stored.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A second clock to move about: whoever waits for a new day, week or month is told, the game's own time stays.</summary>
public sealed class ClockSimulator : ListBench
{
    /// <summary>
    /// Months are moved by the calendar, not by a fixed length: one month after 31 January is the
    /// last day of February, and one month back from there is 28 or 29 January, not the 31st.
    /// </summary>
    private static readonly (string Name, Func<DateTime, int, DateTime> Move)[] units =
    [
        ("Month", (time, count) => time.AddMonths(count)),
        ("Week", (time, count) => time.AddDays(7 * count)),
        ("Day", (time, count) => time.AddDays(count)),
        ("Hour", (time, count) => time.AddHours(count)),
        ("Min", (time, count) => time.AddMinutes(count)),
    ];

    /// <summary>How far it is ahead of the game's clock.</summary>
    private TimeSpan ahead;

    private static DateTimeHelper Clock => DateTimeHelper.Instance;

    private DateTime SimulatedTime => Clock.GetTimeNow() + ahead;

    protected override string Summary => $"Server {Clock.GetTimeNow():d MMM yyyy HH:mm:ss}<br>Simulated {SimulatedTime:d MMM yyyy HH:mm:ss}";

    protected override IEnumerable<BenchAction> Actions =>
    [
        Act("Now", () => ahead = default),
        Act("Ask the web", () => Clock.CheckTimeSynced(isRight => PopupManager.Instance.CreateToast(isRight ? "The device's clock is right" : "The device's clock is wrong, or nobody answers"))),
        Act("Remind me", () => QvMobileNotification.Instance.ScheduleNotification("An egg has hatched", "Who may it be?", 3)),
    ];

    protected override IEnumerable<Line> Lines() => units.Select(unit => new Line(unit.Name, Assets.Load<Picture>("ui/icons/calendar"), 1, unit.Name, TimeLeft(unit.Name),
        new($"{unit.Name}-1", () => Move(unit.Move, -1)), new($"{unit.Name}+1", () => Move(unit.Move, 1))));

    /// <summary>
    /// Counts from the game's clock without the offset, so moving the simulated time does not
    /// change these texts. Hours and minutes have no countdown and give an empty text.
    /// </summary>
    private string TimeLeft(string unit) => unit switch
    {
        "Month" => $"The next begins in {Clock.FormatTime(Clock.CalculateNextMonth() - Clock.GetTimeNow())}",
        "Week" => $"The next begins in {Clock.FormatTime(Clock.CalculateNextWeek() - Clock.GetTimeNow())}",
        "Day" => $"The next begins in {Clock.FormatTime(Clock.ClockCountDownNewDay)}",
        _ => "",
    };

    /// <summary>Says what was announced on the way.</summary>
    private string Move(Func<DateTime, int, DateTime> move, int count)
    {
        // Read once, because the clock runs on: the offset then grows by exactly the step, such as
        // 7 days for a week, and the events cover the same span.
        var former = SimulatedTime;
        var next = move(former, count);
        ahead += next - former;
        var told = new List<string>();
        // Listeners are added just for this call and removed after it. If they stayed, each later
        // move would also write into the lists of earlier ones.
        Clock.OnChangeToNewMonth += TellMonth;
        Clock.OnChangeToNewWeek += TellWeek;
        Clock.OnChangeToNewDay += TellDay;
        // Raises the clock's own events, so other subscribers in the running game hear them too,
        // not just the three above.
        Clock.SimulateCallbackEvent(former, next);
        Clock.OnChangeToNewMonth -= TellMonth;
        Clock.OnChangeToNewWeek -= TellWeek;
        Clock.OnChangeToNewDay -= TellDay;
        // Empty when the step crossed no border, as with most single minutes.
        return string.Join(", ", told);

        void TellMonth() => told.Add("New month");
        void TellWeek() => told.Add("New week");
        void TellDay() => told.Add("New day");
    }
}
