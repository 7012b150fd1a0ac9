using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A skill or effect in the design of a ship.</summary>
public abstract class StackInfo<TInfo> where TInfo : DataAsset
{
    /// <summary>The stars that unlock it.</summary>
    public int levelEvolutionCanBeUnlocked;

    public TInfo info;

    /// <summary>Saved ships take it at the same place, whatever they had there.</summary>
    public bool overrideCurrent;
}
