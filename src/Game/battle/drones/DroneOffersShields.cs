using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Makes a shield for the ship, one at a time. When it has broken, the next one takes some time of flying.</summary>
public sealed class DroneOffersShields : DroneBehaviour
{
    /// <summary>Seconds for a drone of the first level; the second level needs none.</summary>
    public float saveTimeDelay = 8;

    public Template? shield;

    private FleeceShield? made;
    private bool canCreateShield;
    private float left;

    /// <summary>Called with each shield; whoever puts it up tells when it has broken.</summary>
    public Action? OnCreateShield { get; set; }

    public void SetUpBreakShield() => left = MathF.Max(saveTimeDelay * (2 - drone.currentLevel), 0);

    protected override void OnCreated() => OnCreateShield = PutUp;

    protected override void Started() => (canCreateShield, left) = (true, float.PositiveInfinity);

    protected override void Stopped()
    {
        if (made.Alive())
            made.Object.Destroy();
        made = null;
    }

    protected override void OnFrame()
    {
        if (!CanAct)
            return;
        if (!canCreateShield && (left -= Time.Delta) <= 0)
            canCreateShield = true;
        if (!canCreateShield || Battle?.playerManager.GetMount() == null)
            return;
        (canCreateShield, left) = (false, float.PositiveInfinity);
        OnCreateShield?.Invoke();
    }

    private void PutUp()
    {
        if (!made.Alive())
            made = shield?.Instantiate<FleeceShield>(drone.host!.Object);
        made?.JoinOnce(drone.host!, SetUpBreakShield);
    }
}
