namespace Cindertide.Game;

/// <summary>Other chances in the shop's eggs and chests.</summary>
public partial class MetaEvent_06_Data : NamedEventData
{
    public List<RewardPetCollectInfo> listRewardsConfigInNormalPetEgg = [], listRewardsConfigInRarePetEgg = [];
    public List<RewardEquipmentCollectInfo> listRewardsConfigInNormalEquipmentEgg = [], listRewardsConfigInRareEquipmentEgg = [];

    public MetaEvent_06_Data() { }

    public MetaEvent_06_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_06_Value>() is not { } settings)
            return;
        TakeNames(settings);
        (listRewardsConfigInNormalPetEgg, listRewardsConfigInRarePetEgg) = (settings.listRewardsConfigInNormalPetEgg, settings.listRewardsConfigInRarePetEgg);
        (listRewardsConfigInNormalEquipmentEgg, listRewardsConfigInRareEquipmentEgg) = (settings.listRewardsConfigInNormalEquipmentEgg, settings.listRewardsConfigInRareEquipmentEgg);
    }

    /// <summary>Changes a copy of the chest's table.</summary>
    public void SetUpRewardCollectInfoAgain(RewardCollectInfo pool, ItemInfo.ItemID eggId)
    {
        foreach (var drone in eggId switch
        {
            ItemInfo.ItemID.petEgg1 => listRewardsConfigInNormalPetEgg,
            ItemInfo.ItemID.petEgg2 => listRewardsConfigInRarePetEgg,
            _ => [],
        })
        {
            if (pool.poolRewardPet.Find(entry => entry.petType == drone.petType) is { } held)
                held.weight = drone.weight;
            else
                pool.poolRewardPet.Add(drone);
        }
        foreach (var piece in eggId switch
        {
            ItemInfo.ItemID.equipmentEgg1 => listRewardsConfigInNormalEquipmentEgg,
            ItemInfo.ItemID.equipmentEgg2 => listRewardsConfigInRareEquipmentEgg,
            _ => [],
        })
        {
            if (pool.poolRewardEquipment.Find(entry => entry.equipmentType == piece.equipmentType) is { } held)
                held.weight = piece.weight;
            else
                pool.poolRewardEquipment.Add(piece);
        }
    }
}
