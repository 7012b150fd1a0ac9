using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Its ship fires only while a finger is down.</summary>
public sealed class HoldToShoot : Component
{
    private IMountController ship;
    private bool isFiring;

    private bool IsFlying => ship.currentState == IMountController.State.fly;

    protected override void OnCreated() => ship = Object.Get<IMountController>()!;

    protected override void OnEnabled() => isFiring = true;

    /// <summary>It goes on as usual.</summary>
    protected override void OnDisabled()
    {
        if (!isFiring && IsFlying)
            ship.Shoot();
    }

    protected override void OnFrame()
    {
        // Who takes off or returns opens fire by himself.
        isFiring |= !IsFlying;
        if (!IsFlying || !ship.canTouch || isFiring == World.Get<Input>().Pointers.Exists(static finger => !finger.IsReleased))
            return;
        isFiring = !isFiring;
        if (isFiring)
            ship.Shoot();
        else
            ship.StopShooting();
    }
}
