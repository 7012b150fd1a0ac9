namespace Cindertide.Game;

// The squad at home. The game has one: the current ship with its two drones.
public static partial class DataHelper
{
    private const int UnlockedSquads = 1;

    public static SquadData GetSquadData(int index) => new()
    {
        mountDetail = DataManager.Instance.mountData.currentMountDetail,
        leftPet = DataManager.Instance.petData.currentPetOnLeftDetail,
        rightPet = DataManager.Instance.petData.currentPetOnRightDetail,
    };

    public static SquadStatus GetSquadStatus(int squadIdx) =>
        squadIdx < UnlockedSquads ? SquadStatus.AVAILABLE : squadIdx == UnlockedSquads ? SquadStatus.WAITING_UNLOCK : SquadStatus.LOCKED;

    public static bool IsUnlockedThisSquad(int squadIdx) => squadIdx < UnlockedSquads;

    /// <summary>The squad that the drone flies in, or -1.</summary>
    public static int DroneOfSquad(PetDetail petDetail)
    {
        var drones = DataManager.Instance.petData;
        return petDetail != null && (petDetail == drones.currentPetOnLeftDetail || petDetail == drones.currentPetOnRightDetail) ? 0 : -1;
    }

    public static void RemoveDroneOnAllSquad(string droneId)
    {
        var drones = DataManager.Instance.petData;
        if (drones.currentPetOnLeftDetail?.id == droneId)
            drones.SetUnEquipPetOnLeft();
        else if (drones.currentPetOnRightDetail?.id == droneId)
            drones.SetUnEquipPetOnRight();
    }

    /// <summary>Whether a star was won on the extra map of a story map.</summary>
    public static bool IsCompleteExtraMap(StoryModeData data, int parentMapIndex, int extraMapIndex) => data.GetTotalStarAtExtraStage(parentMapIndex, extraMapIndex) > 0;
}
