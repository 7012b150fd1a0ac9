using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What one tab of the hangar shows below the stage: a template in templates/screens/hangar with a class of this kind. What
/// belongs around the ship, such as the gear that it wears, is part of the page too and lies above it.
/// </summary>
public abstract class HangarPage : Component
{
    /// <summary>The ship on the stage, and what is done to it.</summary>
    protected UIMountDetail_Controller controller => field ??= Object.GetInParents<UIMountDetail_Controller>()!;

    /// <summary>The ship gives way to what the page shows on both sides of it.</summary>
    public virtual bool NeedsRoomBesideShip => false;

    /// <summary>Says how a ship is won that the player lacks. Over all other pages the platform leads there.</summary>
    public virtual bool TellsHowToWin => false;

    /// <summary>The page is in view, and something has changed.</summary>
    /// <param name="ship">On the stage.</param>
    public abstract void StartRefresh(MountDetail ship);

    /// <summary>The player turns to another page, or opens the hangar anew. Not called when he comes back to this one from elsewhere.</summary>
    public virtual void Leave()
    {
    }
}
