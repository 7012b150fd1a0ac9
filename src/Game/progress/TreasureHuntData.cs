namespace Cindertide.Game;

/// <summary>The first kind of treasure hunt. No hunts start yet.</summary>
public partial class TreasureHuntData
{
    public void InitData()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }
}

/// <summary>The lands that drones hunt in. No hunts start yet.</summary>
public partial class TreasureHuntV2Data : IHomeFeature
{
    /// <summary>Every drone that is away on a hunt.</summary>
    public List<LightweightDroneInfo> ParticipatedDronesList = [];

    public bool IsHunting(PetDetail drone)
    {
        foreach (var away in ParticipatedDronesList)
        {
            if (!string.IsNullOrEmpty(away.ID) && away.ID == drone.id)
                return true;
        }
        return false;
    }

    public void Initialize()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    public void CheckAndRefreshTreasureHuntIfNeeded()
    {
    }

    public void RefreshNewTreasureLandsIfNeeded(bool callEvents)
    {
    }
}

/// <summary>A drone as it was when it left.</summary>
public class LightweightDroneInfo
{
    public IPetInfo.PetType Type;
    public string ID;
    public ICharacterController.Element Element;
    public int Level;
    public int Evolution;

    public LightweightDroneInfo()
    {
    }

    public LightweightDroneInfo(PetDetail drone) =>
        (Type, ID, Element, Level, Evolution) = (drone.petType, drone.id, drone.element, drone.level, drone.levelEvolution);
}
