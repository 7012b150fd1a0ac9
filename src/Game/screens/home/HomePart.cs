using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A part of the home panel that belongs to one feature: its template lies in templates/screens/home.</summary>
public abstract class HomePart : Component
{
    /// <summary>Fills itself each time home appears. False while there is nothing to show.</summary>
    public abstract bool Refresh();

    /// <summary>It leaves room beside it for what opens next.</summary>
    public virtual bool IsSmall => false;
}
