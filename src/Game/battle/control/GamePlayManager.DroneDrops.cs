using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    /// <summary>The player's drones that are at home, and neither in his squad nor in the one that flies: a trial takes any along. Each can help out once in a battle.</summary>
    [NotCopied] private List<PetDetail> cacheCanSpawnDrone;

    /// <summary>One that a booster can bring, or null. Those that wait in a pickup are spoken for.</summary>
    public PetDetail? GetCanSpawnPetDetail()
    {
        var drones = DataManager.Instance.petData;
        cacheCanSpawnDrone ??= drones.listPetDetail.FindAll(drone => drone is { IsFood: false, IsAway: false } && !drones.IsEquipped(drone) && drone != playerManager?.mainPetLeftDetail);
        var free = cacheCanSpawnDrone.FindAll(drone => !itemContainer.listItem.Exists(item => item is ItemBoosterDrop_Drone pickup && pickup.petDetail == drone));
        return free.Count == 0 ? null : free.GetRandom();
    }

    /// <summary>False when it has come already.</summary>
    public bool OnCollectPetDetailFromBoosterDropDrone(PetDetail petDetail) => cacheCanSpawnDrone?.Remove(petDetail) != false;
}
