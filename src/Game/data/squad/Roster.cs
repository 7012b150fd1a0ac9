using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The names and looks of all ships and drones; what they can do stands in the catalogues.</summary>
public sealed class Roster : DataAsset
{
    public RosterEntry[] Ships = [];
    public RosterEntry[] Drones = [];

    public static Roster Instance => Assets.Load<Roster>("roster")!;

    /// <summary>Null for a ship that is not in the game.</summary>
    public RosterEntry? ShipOf(IMountInfo.MountType type)
    {
        foreach (var ship in Ships)
        {
            if (ship.Type == (int)type)
                return ship;
        }
        return null;
    }

    /// <summary>The ship that is built from these soul stones.</summary>
    public RosterEntry? ShipOf(ItemInfo.ItemID stone)
    {
        foreach (var ship in Ships)
        {
            if (ship.Stone == (int)stone)
                return ship;
        }
        return null;
    }

    public override IEnumerable<string> Problems()
    {
        foreach (var numbers in new[] { Ships.Select(ship => ship.Type), Ships.Select(ship => ship.Stone), Drones.Select(drone => drone.Type) })
        {
            foreach (var twice in numbers.GroupBy(number => number).Where(group => group.Count() > 1))
                yield return $"the number {twice.Key} is given twice";
        }
        foreach (var ship in Ships.Where(ship => !ItemInfo.IsShipShardItem((ItemInfo.ItemID)ship.Stone)))
            yield return $"{ship.Name} has soul stones with the number {ship.Stone}, not from 10 to 94";
        foreach (var drone in Drones.Where(drone => drone.Type < (int)IPetInfo.PetType.PetFoodExp && ItemInfo.RewardItemOf((IPetInfo.PetType)drone.Type) == ItemInfo.ItemID.none))
            yield return $"{drone.Name} cannot have the number {drone.Type}, which brings another item";
    }
}

public sealed class RosterEntry
{
    /// <summary>By it saves and operators know the ship or drone, for ever. Other data can call it by its name.</summary>
    public int Type;

    /// <summary>The item that is a ship's soul stone.</summary>
    public int Stone;

    public string Name = "";

    /// <summary>Also the palette of its picture.</summary>
    public string Element = "";
    public string Picture = "";

    /// <summary>A ship's pictures end in "-1" to this number.</summary>
    public int Steps;

    /// <summary>What a ship fires for a while when it picks up its star.</summary>
    public string SuperShotPath => "battle/weapons/super-" + Name.ToLowerInvariant();

    /// <summary>Degrees to both sides by which a ship's wings and tail rock about its body.</summary>
    public float Rocks;

    public int Rarity;
}
