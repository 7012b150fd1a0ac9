/*
 * Chooses the badge for an offer's entrance from two things: what the offer gives now, and whether
 * its type was marked as watched. GetNoticeBadgeType first turns the mark into a colour, then
 * passes it to OfPatrol or OfOffer, which use it only if nothing more pressing decides. The marks
 * sit in the manager that World.Current hands out, so the static methods need a current world.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the game offers a reward for a video.</summary>
public enum RewardAd_Type
{
    Other,
    VideoRewardBox,
    QuickPatrol,
    Revive,
    EggRemove,
    Buy_Sv_Stamina,
    Buy_Stamina,
    Buy_Gold,
    Buy_Diamond,
    Buy_Resource_From_Prompt,
    DailyShop,
    Multi_CoinDrop,
    Multi_EventTokenDrop,
    DailyLogin,
    PiggyBank,
    PiggyBank_Stage,
    Event_Token_Pack,
    LuckyWheel,
    RoadGift,
    ShipShardChest,
    DroneChest,
    Premium_DroneChest,
    EquipmentChest,
    Premium_EquipmentChest,
    Special_Offer,
    Earn_Ship_Shard,
    Unlock_Ship,
}

/// <summary>
/// Which notice badge the entrance to an offer wears. Red is new or free of cost; what only a video gives turns green once
/// the player has looked at it in this run.
/// </summary>
public sealed class DotNotifyManager
{
    /// <summary>
    /// Marks are only added here, so a type once watched stays so as long as this instance.
    /// </summary>
    private readonly HashSet<RewardAd_Type> watchedTypes = [];

    private static HashSet<RewardAd_Type> Watched => World.Current.Get<DotNotifyManager>().watchedTypes;

    private static bool IsAdFree => DataHelper.ShouldRemoveAllRV(DataManager.Instance);

    public static void AddWatched(RewardAd_Type type) => Watched.Add(type);

    public static bool IsWatched(RewardAd_Type type) => Watched.Contains(type);

    public static NoticeBadgeType GetNoticeBadgeType(RewardAd_Type rewardAd)
    {
        var watched = IsWatched(rewardAd) ? NoticeBadgeType.Green_2 : NoticeBadgeType.Red;
        // A type without an arm, or whose guard fails, gets None: a daily login already received
        // shows nothing, watched or not.
        return rewardAd switch
        {
            RewardAd_Type.QuickPatrol => OfPatrol(watched),
            RewardAd_Type.LuckyWheel => FreeOffers.WheelRoll.IsOpen ? NoticeBadgeType.Red : OfOffer(FreeOffers.WheelSpin, watched),
            RewardAd_Type.DailyLogin when !DataManager.Instance.dailyLoginRewardData.IsReceivedLastestReward => watched,
            RewardAd_Type.Special_Offer when DataManager.Instance.specialOfferPackData.HasGift => NoticeBadgeType.Red,
            _ => NoticeBadgeType.None,
        };
    }

    private static NoticeBadgeType OfPatrol(NoticeBadgeType watched)
    {
        if (!StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Patrol))
            return NoticeBadgeType.None;
        var patrol = ShipPatrolStorage.Instance.Data;
        // Comes before the offer, so a full patrol is red even while the quick patrol is closed.
        if (patrol.IsFull || patrol.HasGrown)
            return NoticeBadgeType.Red;
        return OfOffer(FreeOffers.QuickPatrol, watched);
    }

    /// <summary>
    /// Closed wins over everything. A watched offer with one gift left is Red; once that is used
    /// and a video use is open, it is Green_2, or still Red if IsAdFree.
    /// </summary>
    private static NoticeBadgeType OfOffer(FreeOffer offer, NoticeBadgeType watched) =>
        !offer.IsOpen ? NoticeBadgeType.None : offer.HasGift || IsAdFree ? NoticeBadgeType.Red : watched;
}
