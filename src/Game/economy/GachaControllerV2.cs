using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Draws drones in two steps: first the stars, then the drone.</summary>
public partial class GachaControllerV2
{
    public class GroupPetGacha : Weightable
    {
        public int Star;
        public List<PetWeightInfo> listWeightInfo = [];
    }

    public class PetWeightInfo
    {
        public IPetInfo.PetType petID;
        public float customWeight;
    }

    private static Random? ShopEgg => DataManager.Instance?.randomProvider.GetOrCreateNewRandomObject(RandomProvider.ShopEgg);

    /// <summary>The drones of a reward table by their stars. Groups that cannot give anything are left out.</summary>
    public List<GroupPetGacha> CreatePoolGachaForOtherPanel(List<RewardPetCollectInfo> pool, float[] groupWeight)
    {
        List<GroupPetGacha> groups = [.. groupWeight.Select((weight, i) => new GroupPetGacha { Star = i + 1, weight = weight })];
        foreach (var drone in pool)
        {
            var info = DOListPet.Instance.ListPetData.Find(info => info.petType == drone?.petType);
            if (info != null && info.rarityValue <= groups.Count)
                groups[info.rarityValue - 1].listWeightInfo.Add(new() { petID = info.petType, customWeight = drone.weight });
        }
        CheckAndRemoveInvalidPool(groups);
        return groups;
    }

    /// <summary>The drones of a kiln's week with their own weights, and all others as the shop's eggs have them, the fine one first.</summary>
    public List<GroupPetGacha> CreatePoolGachaForTLDBBanner(FirebaseBannerValue banner)
    {
        var eggs = GameInformation.instance.listResourceInfo;
        return CreatePoolGachaForOtherPanel(
            [
                .. banner.listDrones.Select(own => new RewardPetCollectInfo { petType = own.Type, weight = own.custom_weight })
                    .Concat(eggs.shopRarePetEggRewardInfo.poolRewardPet).Concat(eggs.shopNormalPetEggRewardInfo.poolRewardPet).DistinctBy(drone => drone.petType),
            ], banner.GroupWeight);
    }

    public void CheckAndRemoveInvalidPool(List<GroupPetGacha> pool) =>
        pool.RemoveAll(group => group.weight <= 0 || !group.listWeightInfo.Exists(drone => drone.customWeight > 0));

    public GroupPetGacha GachaGroupDroneStar(List<GroupPetGacha> pool, Random? random) =>
        Weightable.Draw(pool, group => group.weight, random ?? ShopEgg) ?? pool[0];

    /// <summary>False, with an empty reward, when the group has no drone with a weight.</summary>
    public bool GachaInThisPool(GroupPetGacha group, out WSRewardData reward, Random? random)
    {
        reward = new(WSRewardData.RewardType.pet);
        if (Weightable.Draw(group.listWeightInfo, drone => drone.customWeight, random ?? ShopEgg) is not { } drawn)
            return false;
        reward.pet.levelEvolution = group.Star;
        reward.pet.petType = drawn.petID;
        return true;
    }

    /// <param name="pityGuarentee">It has five stars. The pool holds such drones.</param>
    public WSRewardData GachaLimitedDroneBoxBanner(List<GroupPetGacha> pool, bool pityGuarentee)
    {
        GachaInThisPool(pityGuarentee ? pool.Find(group => group.Star == 5)! : GachaGroupDroneStar(pool, null), out var reward, null);
        return reward;
    }

    /// <summary>The stars always come from the shop's source of chance, the drone from the caller's.</summary>
    public WSRewardData GachaThisPool(List<GroupPetGacha> pool, Random? random)
    {
        var group = GachaGroupDroneStar(pool, null);
        if (!GachaInThisPool(group, out var reward, random))
            World.Current.Log.Error($"The {group.Star}-star rewards have no weight or an empty list");
        return reward;
    }
}
