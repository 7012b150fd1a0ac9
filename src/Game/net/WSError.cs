/*
 * Turns the code of a failed operation into text for the player, adding the length and the reason
 * when the code means a ban. The base class of the replies stands here too.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Drovemark;

/// <summary>Why an operation failed.</summary>
public partial class WSError
{
    public const int Banned = 8001;

    public int code;
    public string? banReason;

    /// <summary>Minutes until a ban ends; -1 for one without end.</summary>
    public int timeLeft;

    public WSError()
    {
    }

    public WSError(int code) => this.code = code;

    /// <summary>For the player.</summary>
    public string message
    {
        get
        {
            string text = Terms.Get($"Error/{code}");
            // The code leads the text, so 709 reads as "709-" and its term.
            return $"{code}-{(code == Banned ? FBUtils.SafeStringFormat(text, BanTime(), BanReason()) : text)}";
        }
    }

    private string BanTime()
    {
        var left = TimeSpan.FromMinutes(timeLeft);
        // The arm for -1 must stand before the one for less than 1, which would swallow it. 60
        // still reads as minutes, and 1500 as 1 day, 1 hour, 0 minutes.
        return timeLeft switch
        {
            -1 => Terms.Get("Error/Forever"),
            > 60 => FBUtils.SafeStringFormat(Terms.Get("Error/Timeleft1"), left.Days, left.Hours, left.Minutes),
            < 1 => "",
            _ => FBUtils.SafeStringFormat(Terms.Get("Error/Timeleft"), timeLeft),
        };
    }

    private string BanReason() => string.IsNullOrEmpty(banReason) ? "" : FBUtils.SafeStringFormat(Terms.Get("Error/BanReason"), banReason);
}

/// <summary>What every reply can carry.</summary>
public class WSBaseDataResponse
{
    public bool isLoadedFromCache;
    public bool hasNewVersion;
}
