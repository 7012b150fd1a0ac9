/*
 * Turns purchases of eggs and chests into points, and points into a limited number of reward
 * claims. InitDataFromJsonString sets the points per purchase, the price, the limit and the
 * rewards; CountEgg then adds to totalPoint, and Trade takes the price off again and raises
 * exchangedRewardCount. Those two counters decide whether a claim is open.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Egg Points: eggs and chests of the shop bring points, points are traded for rewards.</summary>
public partial class MetaEvent_04_Data : IEventData, IDeals
{
    public int exchangedRewardCount;
    /// <summary>
    /// Limit of claims: with 5 here and 2 traded, Trade has 3 left once totalPoint covers one
    /// price.
    /// </summary>
    public int maxExchangeReward;

    // Points for each one that is bought.
    public int pointBonusWhenBuyNormalPetEgg, pointBonusWhenBuyRarePetEgg, pointBonusWhenBuyNormalEquipmentEgg, pointBonusWhenBuyRareEquipmentEgg;

    public int pointNeedToClaimReward;
    public List<WSRewardData> rewards = [];
    public int totalPoint;

    public MetaEvent_04_Data() { }

    public MetaEvent_04_Data(WSEventData description) : base(description) { }

    /// <summary>Points for the rewards. Eggs and chests among them wait in a letter.</summary>
    public Deal Trade => new("egg-points", eventId)
    {
        Goods = rewards,
        IsSent = reward => reward.item?.infoId is >= ItemInfo.ItemID.petEgg1 and < (ItemInfo.ItemID)2000,
        Left = () => IsEventActive && totalPoint >= pointNeedToClaimReward ? maxExchangeReward - exchangedRewardCount : 0,
        Mark = () =>
        {
            // Points above the price stay for the next claim: 250 points at a price of 100 leave
            // 150. The total never drops below zero here.
            totalPoint = Math.Max(totalPoint - pointNeedToClaimReward, 0);
            exchangedRewardCount++;
        },
    };

    /// <summary>
    /// Also true while both numbers are 0, as in a new object without settings.
    /// </summary>
    public override bool IsDone => exchangedRewardCount >= maxExchangeReward;

    protected override string OwnSlogan => IsDone ? FBUtils.SafeStringFormat(Terms.Get("Events/LettersTraded"), exchangedRewardCount, maxExchangeReward) : base.OwnSlogan;

    public override IEnumerable<Deal> Prizes => [Trade];

    public override NoticeBadgeType Notice => Trade.IsOpen ? NoticeBadgeType.Red : base.Notice;

    protected override object[] RuleNumbers => [maxExchangeReward];

    /// <summary>Whoever sells an egg or a chest of the shop says so.</summary>
    public static void CountEgg(ItemInfo.ItemID egg, int count = 1)
    {
        // A purchase outside the active event adds nothing. Two eggs at 30 points each add 60.
        if (DataManager.Instance.metaEvent_04_Data is { IsEventActive: true } points)
            points.totalPoint = DataHelper.Sum(points.totalPoint, count * points.PointsFor(egg));
    }

    /// <summary>
    /// Anything but these four kinds brings 0, so CountEgg may be called with other items.
    /// </summary>
    public int PointsFor(ItemInfo.ItemID egg) => egg switch
    {
        ItemInfo.ItemID.petEgg1 => pointBonusWhenBuyNormalPetEgg,
        ItemInfo.ItemID.petEgg2 => pointBonusWhenBuyRarePetEgg,
        ItemInfo.ItemID.equipmentEgg1 => pointBonusWhenBuyNormalEquipmentEgg,
        ItemInfo.ItemID.equipmentEgg2 => pointBonusWhenBuyRareEquipmentEgg,
        _ => 0,
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.metaEvent_04_Data is { } points ? [points.Trade] : [];

    static void IDeals.Prepare()
    {
        GameInformation.instance.Festival.Begin(Type.MetaEvent_04);
        // Must follow Begin, since the record is used here without a null check.
        DataManager.Instance.metaEvent_04_Data!.totalPoint = 250;
    }

    public override void InitDataFromJsonString()
    {
        // Without settings to read, the earlier numbers and rewards stay as they are.
        if (ReadData<FireBase_MetaEvent_04_Value>() is not { } settings)
            return;
        (maxExchangeReward, pointNeedToClaimReward) = (settings.maxExchangeReward, settings.pointNeedToClaimReward);
        (pointBonusWhenBuyNormalPetEgg, pointBonusWhenBuyRarePetEgg) = (settings.pointBonusWhenBuyNormalPetEgg, settings.pointBonusWhenBuyRarePetEgg);
        (pointBonusWhenBuyNormalEquipmentEgg, pointBonusWhenBuyRareEquipmentEgg) = (settings.pointBonusWhenBuyNormalEquipmentEgg, settings.pointBonusWhenBuyRareEquipmentEgg);
        rewards = EventRewardData.Rewards(settings.rewards);
    }
}
