namespace Cindertide.Game;

/// <summary>Shows what can change while the player looks on: what he has, what he has done, prices and prizes of the day and the week, events, letters.</summary>
public interface ILooksAgain
{
    /// <summary>
    /// What was opened over it has closed, and the player owns or has chosen something else since then; or a day, a week or an event has turned,
    /// or a letter has come. <see cref="PopupManager"/> tells all that lies open, popups, screens and results alike, and they what they hold.
    /// </summary>
    void LookAgain();
}
