namespace Cindertide.Game;

/// <summary>
/// Parts of the save that note when something happened or ends. All that the save holds are called after it was loaded, and whenever the
/// player's calendar goes back.
/// </summary>
public interface IHasDates
{
    /// <summary>
    /// A clock that was ahead locks nothing and ends nothing: no wait is longer, and nothing was taken later, than the player's calendar can
    /// have made it, and what seemed to be over goes on.
    /// </summary>
    void CheckAndFixDateTimeBug();
}

/// <summary>What a later day has replaced. The right one comes back when that day has not come after all.</summary>
internal static class LaidAside
{
    /// <summary>Nobody's date may be known for years.</summary>
    private const int Most = 8;

    /// <summary>The oldest goes when there are too many.</summary>
    public static void LayAside<T>(this List<T> former, T replaced)
    {
        former.Add(replaced);
        former.RemoveRange(0, Math.Max(former.Count - Most, 0));
    }
}
