namespace Cindertide.Game;

/// <summary>An event that introduces itself on the home screen, once each time that it comes.</summary>
public interface IGreatEvent
{
    bool HasWelcomed { get; set; }
}
