namespace Cindertide.Game;

/// <summary>Gold and fuel for diamonds.</summary>
public sealed class CashShop : IDeals
{
    /// <summary>The first pack is the measure of all gold; the shop does not show it.</summary>
    public static IEnumerable<WSGoldPack> GoldOnSale => Packs.goldPacks.Skip(1);

    /// <summary>From the pack on that operators say.</summary>
    public static IEnumerable<WSDiamondPack> DiamondsOnSale => Packs.diamondPacks.Skip(RemoteTables.Read(FirebaseRemoteConfigKey.kDiamondPackMin, 2) - 1);

    private static WSCashShopInfo Packs => GameInformation.instance.cashShopInfo;

    /// <summary>As much as the player's place in the story makes of it, and more while an event adds to it.</summary>
    public static Deal Gold(WSGoldPack pack) => new("gold-pack", pack.packageId)
    {
        Price = [new(ItemInfo.ItemID.diamond, pack.diamond)],
        Goods = [new(ItemInfo.ItemID.gold, MetaEvent_19_Data.GoldOf(pack.GoldNow))],
        SpentOn = $"buy_gold_{MetaEvent_19_Data.GoldOf(pack.GoldNow)}",
        Mark = () => ApplicationManager.LogEvent("buy_coin", ("amount", pack.GoldNow), ("pack_id", pack.packageId)),
    };

    /// <summary>The diamonds that the shop takes for so much gold, at the rate of its best pack.</summary>
    public static int PriceOf(int gold) => (int)Math.Round(gold * GoldOnSale.Select(Gold).Select(pack => (double)pack.Price[0].item.quantity / pack.Goods[0].item.quantity).DefaultIfEmpty().Min());

    /// <param name="fuel">The player's own, or that of an event, as long as that runs.</param>
    public static Deal Fuel(WSWingPack pack, ItemInfo.ItemID fuel = ItemInfo.ItemID.stamina) => new("fuel-pack", fuel == ItemInfo.ItemID.stamina ? pack.packageId : $"{fuel}.{pack.packageId}")
    {
        Price = [new(ItemInfo.ItemID.diamond, PercentEventData.PriceOfFuel(pack.diamond))],
        PriceBefore = PercentEventData.PriceOfFuel(pack.diamond) < pack.diamond ? [new(ItemInfo.ItemID.diamond, pack.diamond)] : null,
        Goods = [new(fuel, pack.wing)],
        Left = fuel == ItemInfo.ItemID.stamina ? null : () => DungeonEventData.With(fuel) is { isStillActive: true, CanFlyOn: true } ? int.MaxValue : 0,
        Mark = () => ApplicationManager.LogEvent(fuel == ItemInfo.ItemID.stamina ? "buy_wing" : "buy_event_01_ticket", ("amount", pack.wing), ("pack_id", pack.packageId)),
        SpentOn = $"{(fuel == ItemInfo.ItemID.stamina ? "buy_wing" : "buy_event_submarine_volcano")}_{pack.wing}",
        Log = fuel switch
        {
            ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO => new("submarine_volcano", "null", "exchange_stamina", "null"),
            ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION => new("expedition", "null", "exchange_stamina", "null"),
            _ => new("promp-wings", $"wing-pack-{pack.packageId}", "purchase", "null"),
        },
    };

    /// <summary>One of the full cans that the player keeps.</summary>
    public static Deal Can => new("fuel-can")
    {
        Goods = [new(ItemInfo.ItemID.stamina, DataManager.Instance.playerData.maxStamina)],
        Left = () => DataManager.Instance.playerData.staminaPackCount,
        Mark = () => DataManager.Instance.playerData.staminaPackCount--,
        Log = new("promp-wings", "null", "refill-pack", "null"),
    };

    /// <summary>
    /// What brings so much that is missing at once: the free gift if it is enough, else the smallest pack that is, else the largest.
    /// Null when nothing is to be had: only gold is always for sale.
    /// </summary>
    public static Deal? WayTo(ItemInfo.ItemID item, int missing)
    {
        var (free, packs) = item switch
        {
            ItemInfo.ItemID.gold => (FreeOffers.Gold, Packs.goldPacks.Select(Gold)),
            ItemInfo.ItemID.diamond => (FreeOffers.Diamonds, DiamondsOnSale.Select(pack => StoreGoods.Find(pack.packageId)!)),
            _ => (null, []),
        };
        if (free is { IsOpen: true } && free.Deal($"resource_prompt_{item}") is var gift && Amount(gift) >= missing)
            return gift with { Film = free.HasGift ? null : new("resource_prompt_gold", $"resource_prompt_{item}") };
        var open = packs.Where(pack => pack.IsOpen).OrderBy(Amount).ToList();
        return open.Find(pack => Amount(pack) >= missing) ?? open.LastOrDefault();

        int Amount(Deal deal) => deal.Goods.Find(good => good.item?.infoId == item)?.item!.quantity ?? 0;
    }

    static void IDeals.Prepare() => DataManager.Instance.playerData.staminaPackCount = 3;

    // The first gold pack is a measure; it has no price.
    static IEnumerable<Deal> IDeals.All() =>
    [
        Can, .. Packs.goldPacks.Where(pack => pack.diamond > 0).Select(Gold), .. Packs.wingPacks.Select(pack => Fuel(pack)),
        .. Packs.EventSVWingPacks.Select(pack => Fuel(pack, ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO)),
        .. Packs.EventExpeditionWingPacks.Select(pack => Fuel(pack, ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION)),
    ];
}
