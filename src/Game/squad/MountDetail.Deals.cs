namespace Cindertide.Game;

// What the player pays for ships.
public partial class MountDetail : IDeals
{
    /// <summary>For who does not want to wait until the story brings it.</summary>
    public Deal ForDiamonds => new("ship-for-diamonds", mountType)
    {
        Price = [new(ItemInfo.ItemID.diamond, myInfo.diamondUnlock)],
        Goods = [new() { rewardMount = mountType }],
        Left = () => !hasSummoned && myInfo is { supportUnlockByStage: true, diamondUnlock: > 0 } ? 1 : 0,
        Mark = ReportToMissions,
        Log = new("ship_detail", "null", "summon", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.mountData.listMountDetail.Where(ship => ship.myInfo != null).SelectMany(ship => new[] { ship.ForDiamonds });
}
