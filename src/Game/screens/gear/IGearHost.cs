using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A screen that shows gear. What is done to a piece from there is in <see cref="GearSteps"/>.</summary>
public interface IGearHost
{
    /// <summary>Who wears what is chosen.</summary>
    MountDetail Ship { get; }

    /// <summary>Something was put on, taken off, sold or upgraded, or there is more room.</summary>
    void OnGearChanged();

    /// <summary>Where a piece lies on the screen; null while it is out of sight.</summary>
    SceneObject? PlaceOf(EquipmentItemData piece);

    /// <summary>The player goes on to another screen of gear, and will come back.</summary>
    void OnGearLeft()
    {
    }
}
