namespace Cindertide.Game;

/// <summary>What can be done in the hangar, tab by tab, as it stands at this look.</summary>
public sealed class HangarNotices : IHomeFeature
{
    /// <summary>By tabs. New gear is tried on for it, so nobody counts it twice.</summary>
    private readonly int?[] counts = new int?[Enum.GetValues<UIUpgradeScreen.Tab>().Length];

    private static DataManager Save => DataManager.Instance;

    public NoticeBadgeType Notice =>
        Of(UIUpgradeScreen.Tab.Drones) == NoticeBadgeType.Red || Of(UIUpgradeScreen.Tab.Gear) == NoticeBadgeType.Red
            || Of(UIUpgradeScreen.Tab.Ships) == NoticeBadgeType.Red || Save.mountData.navyRankData.CanClaimWeeklyReward()
            ? NoticeBadgeType.Red
            : Of(UIUpgradeScreen.Tab.Ship);

    public int NewsCount => Enum.GetValues<UIUpgradeScreen.Tab>().Sum(CountOf) + (Save.mountData.navyRankData.CanClaimWeeklyReward() ? 1 : 0);

    public NoticeBadgeType Of(UIUpgradeScreen.Tab tab) => (tab, HasNews: CountOf(tab) > 0) switch
    {
        (UIUpgradeScreen.Tab.Ship, HasNews: true) => NoticeBadgeType.Green,
        (_, HasNews: true) => NoticeBadgeType.Red,
        (UIUpgradeScreen.Tab.Drones, _) when Save.petData.DroneToMerge != null => NoticeBadgeType.Green,
        _ => NoticeBadgeType.None,
    };

    public int CountOf(UIUpgradeScreen.Tab tab) => counts[(int)tab] ??= Count(tab);

    private static int Count(UIUpgradeScreen.Tab tab)
    {
        var ship = Save.mountData.currentMountDetail;
        return tab switch
        {
            UIUpgradeScreen.Tab.Drones => Save.petData.listPetDetail.Count(drone => drone.isNew) + (Save.petData.DroneForEmptySide != null ? 1 : 0) + (Save.petData.HasCanCraftPet() ? 1 : 0),
            // What the ship would not wear is no news. One that has just come into play wears nothing yet: its gear hangs on the former one.
            UIUpgradeScreen.Tab.Gear when StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Gear) =>
                ship.Preferred(Save.inventoryData.equipments.Where(piece => piece.isNew)).Count() + (ship.GearForEmptySlot != null ? 1 : 0),
            UIUpgradeScreen.Tab.Ships => Save.mountData.listMountDetail.Count(other => other.CanSummonV2()),
            UIUpgradeScreen.Tab.Ship when ship.CanLevelUp || ship.CanFeedToEvolve() => 1,
            _ => 0,
        };
    }
}
