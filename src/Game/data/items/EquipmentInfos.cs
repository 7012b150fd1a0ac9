using Cindertide.Engine;

namespace Cindertide.Game;

public class EquipmentInfos
{
    public string filePath = "DataObject/Equipment/EquipmentStatInfo";

    public EquipmentStatDescription statDescription => Assets.Load<EquipmentStatDescription>(filePath)!;
}
