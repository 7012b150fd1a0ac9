namespace Cindertide.Game;

/// <summary>What can be done in the hangar, tab by tab.</summary>
public sealed class HangarNotices : IHomeFeature
{
    public NoticeBadgeType Notice =>
        Of(UIUpgradeScreen.Tab.Drones) == NoticeBadgeType.Red || Of(UIUpgradeScreen.Tab.Gear) == NoticeBadgeType.Red || Of(UIUpgradeScreen.Tab.Ships) == NoticeBadgeType.Red || DataManager.Instance.mountData.navyRankData.CanClaimWeeklyReward()
            ? NoticeBadgeType.Red
            : Of(UIUpgradeScreen.Tab.Ship);

    public static NoticeBadgeType Of(UIUpgradeScreen.Tab tab)
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        return tab switch
        {
            UIUpgradeScreen.Tab.Drones when save.petData.HasAnyNewPet() || save.petData.DroneForEmptySide != null || save.petData.HasCanCraftPet() => NoticeBadgeType.Red,
            UIUpgradeScreen.Tab.Gear when StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear) && save.inventoryData.equipments.Exists(piece => piece.isNew) => NoticeBadgeType.Red,
            UIUpgradeScreen.Tab.Ships when save.mountData.listMountDetail.Exists(other => other.CanSummonV2() || other.CanUnlockFromUnlockShipData()) => NoticeBadgeType.Red,
            UIUpgradeScreen.Tab.Ship when ship.CanFeedToUpLevel() && ship.HasEnoughShardToUpgrade() || ship.CanFeedToEvolve() => NoticeBadgeType.Green,
            _ => NoticeBadgeType.None,
        };
    }
}
