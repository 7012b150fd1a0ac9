namespace Cindertide.Game;

// What comes out of eggs, in their time and before it.
public partial class EggStoreData : IDeals
{
    private static readonly ResourceLogParams opening = new("time-chest", "null", "open-time-chest", "null");

    /// <summary>An egg that has hatched.</summary>
    public static Deal Open(EggSlotData slot) => new("egg-open", slot.egg)
    {
        Goods = AllOf(slot.egg),
        Draw = () => UtilitiesForWebserviceOffline.CreateRewardsWhenOpenEgg(slot.egg),
        Left = () => slot.status == EggStatus.Hatched ? 1 : 0,
        Mark = () =>
        {
            slot.ResetData();
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 1);
        },
        Log = opening,
    };

    /// <summary>An egg that has found no nest: its whole time in diamonds, or one of the day's openings with the season's perk.</summary>
    public static Deal OpenNow(EggInfo egg, bool withPerk) => new(withPerk ? "egg-open-perk" : "time_box_open_now", egg.id)
    {
        Price = withPerk ? [] : [new(ItemInfo.ItemID.diamond, WebserviceHelper.PriceToOpen(egg.hatchTime))],
        Goods = AllOf(egg.id),
        Draw = () => UtilitiesForWebserviceOffline.CreateRewardsWhenOpenEgg(egg.id),
        Left = () => withPerk ? WebserviceHelper.EggsOfPerk : 1,
        Mark = () =>
        {
            var save = DataManager.Instance;
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 1);
            if (withPerk)
                FreeOffers.EggOfPerk.Use();
        },
        Log = opening,
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.inventoryData.eggStoreData.slots.Where(slot => slot.status == EggStatus.Hatched).Select(Open).Concat(Eggs.SelectMany(egg => new[] { OpenNow(egg, withPerk: false), OpenNow(egg, withPerk: true) }));

    static void IDeals.Prepare()
    {
        var player = DataManager.Instance.playerData;
        player.seasonPassData.paid = true;
        player.UnlockPerk(ItemInfo.ItemID.EggHatchPerk);
        DataManager.Instance.inventoryData.eggStoreData.slot1 = new() { status = EggStatus.Hatched, egg = ItemInfo.ItemID.silverEgg };
    }

    private static List<WSRewardData> AllOf(ItemInfo.ItemID egg) =>
        [.. (GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg)?.pool ?? []).SelectMany(pool => pool.rewards).Select(entry => entry.GetCurrentReward())];

    private static IEnumerable<EggInfo> Eggs => Enum.GetValues<ItemInfo.ItemID>().Where(ItemInfo.IsItemTimeEggChest).Distinct().Select(GameInformation.instance.GetEggInfo).OfType<EggInfo>();
}
