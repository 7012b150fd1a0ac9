using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Root of every fighter: ships, drones, enemies.</summary>
public abstract partial class ICharacterController : Component
{
    /// <summary>Fire beats wood, wood beats water, water beats fire.</summary>
    public enum Element
    {
        unknown,
        fire,
        wood,
        water,
    }
}
