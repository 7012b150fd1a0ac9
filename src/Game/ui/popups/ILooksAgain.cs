namespace Cindertide.Game;

/// <summary>Part of a popup that shows what can change while the player is elsewhere: what he has, what he has done, the prices of the day.</summary>
public interface ILooksAgain
{
    /// <inheritdoc cref="IPopupController.LookAgain"/>
    void LookAgain();
}
