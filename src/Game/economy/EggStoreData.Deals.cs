namespace Cindertide.Game;

// What can be got from eggs before their time.
public partial class EggStoreData : IDeals
{
    /// <summary>An egg that has found no nest: its whole time in diamonds, or one of the day's openings with the season's perk.</summary>
    public static Deal OpenNow(EggInfo egg, bool withPerk) => new(withPerk ? "egg-open-perk" : "time_box_open_now", egg.id)
    {
        Price = withPerk ? [] : [new(ItemInfo.ItemID.diamond, WebserviceHelper.PriceToOpen(egg.hatchTime))],
        Goods = [.. (GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg.id)?.pool ?? []).SelectMany(pool => pool.rewards).Select(entry => entry.GetCurrentReward())],
        Draw = () => UtilitiesForWebserviceOffline.CreateRewardsWhenOpenEgg(egg.id),
        Left = () => withPerk ? WebserviceHelper.EggsOfPerk : 1,
        Mark = () =>
        {
            var save = DataManager.Instance;
            save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 1);
            if (withPerk)
                FreeOffers.EggOfPerk.Use();
        },
        Log = new("time-chest", "null", "open-time-chest", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => Eggs.SelectMany(egg => new[] { OpenNow(egg, withPerk: false), OpenNow(egg, withPerk: true) });

    static void IDeals.Prepare()
    {
        var player = DataManager.Instance.playerData;
        player.seasonPassData.paid = true;
        player.UnlockPerk(ItemInfo.ItemID.EggHatchPerk);
    }

    private static IEnumerable<EggInfo> Eggs => Enum.GetValues<ItemInfo.ItemID>().Where(ItemInfo.IsItemTimeEggChest).Distinct().Select(GameInformation.instance.GetEggInfo).OfType<EggInfo>();
}
