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
