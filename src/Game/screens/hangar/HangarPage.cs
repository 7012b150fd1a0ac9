using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What one tab of the hangar shows below the platform: a template in templates/screens/hangar with a class of this kind.</summary>
public abstract class HangarPage : Component
{
    /// <summary>The ship on the platform, and what is done to it.</summary>
    protected UIMountDetail_Controller controller => field ??= Object.GetInParents<UIMountDetail_Controller>()!;

    /// <summary>The page is in view, and something has changed.</summary>
    /// <param name="ship">On the platform.</param>
    public abstract void StartRefresh(MountDetail ship);
}
