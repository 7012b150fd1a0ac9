namespace Cindertide.Game;

/// <summary>A drone as it was when it left.</summary>
public class LightweightDroneInfo
{
    public IPetInfo.PetType Type;
    public string ID = "";
    public ICharacterController.Element Element;
    public int Level;
    public int Evolution;

    public LightweightDroneInfo()
    {
    }

    public LightweightDroneInfo(PetDetail drone) =>
        (Type, ID, Element, Level, Evolution) = (drone.petType, drone.id, drone.element, drone.level, drone.levelEvolution);

    /// <summary>As a drone that belongs to nobody, to be shown.</summary>
    public PetDetail ToShow() => new(Type, "", Evolution, isNew: false) { level = Level };
}
