using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship gains from wearing pieces of one set. The values are drawn once, when the set begins to count.</summary>
public class SetBonusData
{
    public string setID;
    public List<EquipmentItemStatData> Stats = [];

    /// <summary>The kinds of the set that the ship wears.</summary>
    public List<int> equipments = [];

    public int completion;

    /// <summary>The version of the set's design.</summary>
    public int v;

    public SetBonusData()
    {
    }

    /// <param name="isTried">Nothing is drawn yet: it has what the set is sure to give.</param>
    public SetBonusData(SetBonusInfo set, bool isTried = false)
    {
        setID = set.ID;
        Stats = set.bonusStats.ConvertAll(stat =>
        {
            float value = isTried ? stat.rdValue.min : World.Current.Random.Range(stat.rdValue.min, stat.rdValue.max);
            return new EquipmentItemStatData { id = stat.id, value = value, baseValue = value };
        });
    }

    /// <summary>One name for a set together with the pieces that make it up: "S1_a_b_".</summary>
    public static string GetSetUID(string setID, IEnumerable<string> listEquipments) => $"{string.Join('_', listEquipments.Prepend(setID))}_";

    /// <summary>The same values, to be tried with other pieces.</summary>
    public SetBonusData Copy() => new() { setID = setID, Stats = Stats.ConvertAll(stat => new EquipmentItemStatData { id = stat.id, value = stat.value }) };

    /// <summary>Stats that ask for more pieces are off.</summary>
    public void Wear(List<int> pieces, SetBonusInfo set)
    {
        equipments = pieces;
        completion = pieces.Count;
        v = set.Version;
        foreach (var stat in set.bonusStats)
        {
            if (Stats.Find(held => held.id == stat.id) is { } held)
                held.isDisable = completion < stat.numSetReq;
        }
    }
}
