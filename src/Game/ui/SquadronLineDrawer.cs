using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Ties the drones of a formation to their ship, wherever the three float: they belong together.</summary>
public sealed class SquadronLineDrawer : Component
{
    private SceneObject fakeShipTarget;
    private SceneObject fakeLeftDroneTarget;
    private SceneObject fakeRightDroneTarget;

    // Lines in world space, from the ship to its drones.
    private Line leftLine;
    private Line rightLine;

    public void ForceUpdate()
    {
        leftLine.Set(fakeLeftDroneTarget.Position, fakeShipTarget.Position);
        rightLine.Set(fakeRightDroneTarget.Position, fakeShipTarget.Position);
    }

    protected override void OnAfterFrame() => ForceUpdate();
}
