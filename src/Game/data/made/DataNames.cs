using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Ships and drones are called by their names in the <see cref="Roster"/>, events by those in events/list.json, wherever data means them. Of
/// a ship or drone there are items, too: "SoulStone_Ashkite", "Shard_Pip" and "Drone_Pip". The numbers of the roster serve as well, also where
/// the code has no name for them.
/// </summary>
public sealed class DataNames : IValueNames
{
    private const string Stones = "SoulStone_", Shards = "Shard_", Drones = "Drone_";

    /// <summary>The lists themselves are read by the same means.</summary>
    private bool isLooking;

    public object? Find(Type type, string name)
    {
        if (isLooking)
            return null;
        isLooking = true;
        try
        {
            return type == typeof(IMountInfo.MountType) ? ShipOf(name)
                : type == typeof(IPetInfo.PetType) ? DroneOf(name)
                : type == typeof(IEventData.Type) ? EventOf(name)
                : type == typeof(ItemInfo.ItemID) ? ItemOf(name) : null;
        }
        finally
        {
            isLooking = false;
        }
    }

    private static IMountInfo.MountType? ShipOf(string name) => Named(Roster.Instance.Ships, name) is { } ship ? (IMountInfo.MountType)ship.Type : null;

    private static IPetInfo.PetType? DroneOf(string name) => Named(Roster.Instance.Drones, name) is { } drone ? (IPetInfo.PetType)drone.Type : null;

    private static IEventData.Type? EventOf(string name)
    {
        foreach (var (type, line) in Assets.Load<EventSheet>("events/list")!.events)
        {
            if (line.name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return type;
        }
        return null;
    }

    private static ItemInfo.ItemID? ItemOf(string name)
    {
        if (name.StartsWith(Stones, StringComparison.OrdinalIgnoreCase))
            return ShipOf(name[Stones.Length..]) is { } ship ? ItemInfo.ItemIdFromMountType(ship) : null;
        if (name.StartsWith(Shards, StringComparison.OrdinalIgnoreCase))
            return DroneOf(name[Shards.Length..]) is { } shard ? ItemInfo.ItemIdFromPetType(shard) : null;
        if (int.TryParse(name, CultureInfo.InvariantCulture, out int number))
            return HasItem((ItemInfo.ItemID)number) ? (ItemInfo.ItemID)number : null;
        return name.StartsWith(Drones, StringComparison.OrdinalIgnoreCase) && DroneOf(name[Drones.Length..]) is { } drone && ItemInfo.RewardItemOf(drone) is var item and not ItemInfo.ItemID.none
            ? item : null;
    }

    private static bool HasItem(ItemInfo.ItemID item) => item != ItemInfo.ItemID.none && (Roster.Instance.ShipOf(item) != null
        || Array.Exists(Roster.Instance.Drones, drone => ItemInfo.ItemIdFromPetType((IPetInfo.PetType)drone.Type) == item || ItemInfo.RewardItemOf((IPetInfo.PetType)drone.Type) == item));

    private static RosterEntry? Named(RosterEntry[] entries, string name) =>
        Array.Find(entries, entry => entry.Name.Equals(name, StringComparison.OrdinalIgnoreCase) || entry.Type.ToString(CultureInfo.InvariantCulture) == name);
}
