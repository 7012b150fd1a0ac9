namespace Cindertide.Game;

/// <summary>How the player's drones can be looked through.</summary>
public enum DroneOrder
{
    /// <summary>Food is none of them.</summary>
    BestFirst,
    NewestFirst,
    Level,
}

public static class DroneOrders
{
    /// <summary>Drones that are alike stay in the order in which they came.</summary>
    public static IEnumerable<PetDetail> In(this IEnumerable<PetDetail> drones, DroneOrder order) => order switch
    {
        DroneOrder.NewestFirst => drones.Reverse(),
        DroneOrder.Level => drones.OrderBy(drone => drone.IsFood).ThenByDescending(drone => drone.level).ThenByDescending(drone => drone.levelEvolution),
        // A merged drone begins anew: one with fewer stars can be far stronger.
        _ => drones.OrderBy(drone => drone.IsFood).ThenByDescending(drone => CalculateDps.GetDps(drone)),
    };
}
