using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The names and looks of all ships and drones; what they can do stands in the catalogues.</summary>
public sealed class Roster : DataAsset
{
    public RosterEntry[] Ships = [];
    public RosterEntry[] Drones = [];
}

public sealed class RosterEntry
{
    public int Type;
    public string Name = "";

    /// <summary>Also the palette of its picture.</summary>
    public string Element = "";
    public string Picture = "";

    /// <summary>A ship's pictures end in "-1" to this number.</summary>
    public int Steps;

    /// <summary>Degrees to both sides by which a ship's wings and tail rock about its body.</summary>
    public float Rocks;

    public int Rarity;
}
