#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class GamePlayManager
{
    /// <summary>The player's drones that are not in the squad. Each can help out once in a battle.</summary>
    [NotCopied] private List<PetDetail> cacheCanSpawnDrone;

    /// <summary>One that a booster can bring, or null.</summary>
    public PetDetail GetCanSpawnPetDetail()
    {
        var drones = DataManager.Instance.petData;
        cacheCanSpawnDrone ??= drones.listPetDetail.FindAll(drone => drone is { IsFood: false } && !drones.IsEquipped(drone));
        return cacheCanSpawnDrone.Count == 0 ? null : cacheCanSpawnDrone.GetRandom();
    }

    /// <summary>False when it has come already.</summary>
    public bool OnCollectPetDetailFromBoosterDropDrone(PetDetail petDetail) => cacheCanSpawnDrone?.Remove(petDetail) != false;
}
