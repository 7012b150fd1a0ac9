using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How a countdown reads. The game's screens all write the usual one.</summary>
public enum TimeForm
{
    /// <summary>3:04, from one hour on 2:03:04, from one day on 1d 2h.</summary>
    Usual,

    /// <summary>02h:03m:04s, from one day on 1d:02h:03m.</summary>
    Units,

    /// <summary>02:03:04, from one day on with all its hours: 26:03:04.</summary>
    Clock,

    /// <summary>03:04, from one hour on 02:03:04, from one day on 1d:02h:03m.</summary>
    Short,
}

public static class TimeLeft
{
    public static string Text(TimeSpan left, TimeForm form = TimeForm.Usual)
    {
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        var culture = CultureInfo.InvariantCulture;
        int hours = (int)left.TotalHours;
        bool hasDays = left.Days > 0;
        return form switch
        {
            TimeForm.Usual when hasDays => FBUtils.SafeStringFormat(Terms.Get("UI/DaysAndHours"), left.Days, left.Hours),
            TimeForm.Usual when hours == 0 => string.Create(culture, $"{left.Minutes}:{left.Seconds:00}"),
            TimeForm.Usual => string.Create(culture, $"{hours}:{left.Minutes:00}:{left.Seconds:00}"),
            TimeForm.Units or TimeForm.Short when hasDays => FBUtils.SafeStringFormat(Terms.Get("UI/DaysHoursMinutes"), left.Days, left.Hours, left.Minutes),
            TimeForm.Units => FBUtils.SafeStringFormat(Terms.Get("UI/HoursMinutesSeconds"), hours, left.Minutes, left.Seconds),
            TimeForm.Short when hours == 0 => string.Create(culture, $"{left.Minutes:00}:{left.Seconds:00}"),
            _ => string.Create(culture, $"{hours:00}:{left.Minutes:00}:{left.Seconds:00}"),
        };
    }

    /// <summary>Within the words of a term, or behind them where they leave no place: "Free in 3:04".</summary>
    public static string Text(string term, TimeSpan left, TimeForm form = TimeForm.Usual)
    {
        string words = Terms.Get(term), time = Text(left, form);
        return words.Contains("{0", StringComparison.Ordinal) ? FBUtils.SafeStringFormat(words, time) : $"{words} {time}";
    }

    /// <summary>How long something takes: 8h, 2h:30m, 3m.</summary>
    public static string Duration(int seconds) => (seconds / 3600, seconds % 3600 / 60) switch
    {
        (0, var minutes) => FBUtils.SafeStringFormat(Terms.Get("UI/Minutes"), minutes),
        (var hours, 0) => FBUtils.SafeStringFormat(Terms.Get("UI/Hours"), hours),
        var (hours, minutes) => FBUtils.SafeStringFormat(Terms.Get("UI/HoursMinutes"), hours, minutes),
    };

    public static TimeSpan Until(DateTime end) => end - DateTimeHelper.Instance.GetTimeNow();
}
