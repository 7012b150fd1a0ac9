using Cindertide.Engine;

namespace Cindertide.Game;

// The values of a set are drawn once, when it begins to count.
public partial class SetBonusData
{
    public SetBonusData()
    {
    }

    public SetBonusData(SetBonusInfo set)
    {
        setID = set.ID;
        Stats = set.bonusStats.ConvertAll(stat =>
        {
            float value = World.Current.Random.Range(stat.rdValue.min, stat.rdValue.max);
            return new EquipmentItemStatData { id = stat.id, value = value, baseValue = value };
        });
    }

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
