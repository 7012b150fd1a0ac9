namespace Cindertide.Game;

/// <summary>Gold and fuel for diamonds.</summary>
public sealed class CashShop : IDeals
{
    /// <summary>The first pack is the measure of all gold; the shop does not show it.</summary>
    public static IEnumerable<WSGoldPack> GoldOnSale => Packs.goldPacks.Skip(1);

    /// <summary>As with gold.</summary>
    public static IEnumerable<WSDiamondPack> DiamondsOnSale => Packs.diamondPacks.Skip(1);

    private static WSCashShopInfo Packs => GameInformation.instance.cashShopInfo;

    /// <summary>As much as the player's place in the story makes of it, and more while an event adds to it.</summary>
    public static Deal Gold(WSGoldPack pack) => new("gold-pack", pack.packageId)
    {
        Price = [new(ItemInfo.ItemID.diamond, pack.diamond)],
        Goods = [new(ItemInfo.ItemID.gold, MetaEvent_19_Data.GoldOf(pack.GoldNow))],
    };

    public static Deal Fuel(WSWingPack pack) => new("fuel-pack", pack.packageId)
    {
        Price = [new(ItemInfo.ItemID.diamond, pack.diamond)],
        Goods = [new(ItemInfo.ItemID.stamina, pack.wing)],
        Log = new("promp-wings", $"wing-pack-{pack.packageId}", "purchase", "null"),
    };

    // The first gold pack is a measure; it has no price.
    static IEnumerable<Deal> IDeals.All() => Packs.goldPacks.Where(pack => pack.diamond > 0).Select(Gold).Concat(Packs.wingPacks.Select(Fuel));
}
