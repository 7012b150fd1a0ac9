namespace Cindertide.Game;

/// <summary>What a ship gains from wearing pieces of one set.</summary>
public partial class SetBonusData
{
    public string setID;
    public List<EquipmentItemStatData> Stats = [];

    /// <summary>The kinds of the set that the ship wears.</summary>
    public List<int> equipments = [];

    public int completion;

    /// <summary>The version of the set's design.</summary>
    public int v;
}
