namespace Cindertide.Game;

/// <summary>Egg Points: eggs and chests of the shop bring points, points are traded for rewards.</summary>
public partial class MetaEvent_04_Data : IEventData
{
    public int exchangedRewardCount;
    public int maxExchangeReward;

    // Points for each one that is bought.
    public int pointBonusWhenBuyNormalPetEgg, pointBonusWhenBuyRarePetEgg, pointBonusWhenBuyNormalEquipmentEgg, pointBonusWhenBuyRareEquipmentEgg;

    public int pointNeedToClaimReward;
    public List<WSRewardData> rewards = [];
    public int totalPoint;

    public MetaEvent_04_Data() { }

    public MetaEvent_04_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_04_Value>() is not { } settings)
            return;
        (maxExchangeReward, pointNeedToClaimReward) = (settings.maxExchangeReward, settings.pointNeedToClaimReward);
        (pointBonusWhenBuyNormalPetEgg, pointBonusWhenBuyRarePetEgg) = (settings.pointBonusWhenBuyNormalPetEgg, settings.pointBonusWhenBuyRarePetEgg);
        (pointBonusWhenBuyNormalEquipmentEgg, pointBonusWhenBuyRareEquipmentEgg) = (settings.pointBonusWhenBuyNormalEquipmentEgg, settings.pointBonusWhenBuyRareEquipmentEgg);
        rewards = EventRewardData.Rewards(settings.rewards);
    }
}
