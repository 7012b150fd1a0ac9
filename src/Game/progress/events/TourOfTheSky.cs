#nullable disable
namespace Cindertide.Game;

/// <summary>The same squad for everybody.</summary>
public partial class DungeonEvent_03_Data : DungeonEventData
{
    public MountDetail mount;
    public PetDetail leftPet, rightPet;
}
