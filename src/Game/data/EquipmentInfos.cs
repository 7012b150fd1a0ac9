using Cindertide.Engine;

namespace Cindertide.Game;

public class EquipmentInfos
{
    public string filePath = "DataObject/Equipment/EquipmentStatInfo";

    // The range of a flat-attack substat.

    public EquipmentStatDescription statDescription => Assets.Load<EquipmentStatDescription>(filePath)!;
}
