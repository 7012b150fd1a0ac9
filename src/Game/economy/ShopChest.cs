namespace Cindertide.Game;

/// <summary>An egg or chest of the shop: what it costs, what is free, how many of them the player holds, what is sure to come.</summary>
/// <param name="free">When the next one costs nothing; null for never.</param>
public sealed class ShopChest(ItemInfo.ItemID id, FreeOffer? free = null)
{
    /// <summary>Opened at once, bought or held.</summary>
    public const int Many = 10;

    public static readonly ShopChest
        DroneEgg = new(ItemInfo.ItemID.petEgg1, FreeOffers.DroneEgg), GearChest = new(ItemInfo.ItemID.equipmentEgg1, FreeOffers.GearChest),
        FineDroneEgg = new(ItemInfo.ItemID.petEgg2, FreeOffers.FineDroneEgg), FineGearChest = new(ItemInfo.ItemID.equipmentEgg2, FreeOffers.FineGearChest),
        StoneChest = new(ItemInfo.ItemID.shipShardChest1, FreeOffers.ShipChest), RefinedStoneChest = new(ItemInfo.ItemID.event01ShipShardChest);

    private static readonly IReadOnlyList<ShopChest> own = [DroneEgg, GearChest, FineDroneEgg, FineGearChest, StoneChest, RefinedStoneChest];

    /// <summary>Which the shop's table names beside its <see cref="own"/>.</summary>
    public static List<ShopChest> Others => [.. GameInformation.instance.shopInfo.eggInfos.Select(egg => egg.itemId).Distinct()
        .Where(egg => !own.Any(chest => chest.Id == egg) && UtilitiesForWebserviceOffline.TableOf(egg) != null).Select(egg => new ShopChest(egg))];

    public static IReadOnlyList<ShopChest> All => Others is { Count: > 0 } others ? [.. own, .. others] : own;

    public ItemInfo.ItemID Id => id;

    /// <summary>Null for what is none.</summary>
    public static ShopChest? Of(ItemInfo.ItemID item) => All.FirstOrDefault(chest => chest.Id == item);

    public ItemInfo Info => ItemInfo.Of(id);

    public int Held => Save.playerData.GetStackableItemNum(id);

    /// <summary>The operators want the great wheel in the shop, and it turns now.</summary>
    public static bool IsWheelInstead => GameInformation.instance.IsEnableGachaWheel() && Save.metaEvent_GachWheel is { IsEventActive: true };

    /// <summary>Common ones are only free now and then, unless the shop's table has a price for them.</summary>
    public bool IsForSale => CommonPrice is { } own ? own.currency != PriceInfo.Currency.none : !IsWheelInstead && (IsOfStones ? Event is { canShow: true } : Table != null);

    /// <summary>The shop has it now, if only as a gift.</summary>
    public bool IsThere => IsCommon || IsForSale;

    /// <summary>When it goes; null for one that stays.</summary>
    public DateTime? Ends => Event is { isForever: false } season ? season.timeToInActive : null;

    public bool IsOfDrones => ItemInfo.IsItemAnEgg(id);

    public bool IsOfStones => id is ItemInfo.ItemID.shipShardChest1 or ItemInfo.ItemID.event01ShipShardChest;

    /// <summary>That its drones or pieces can have, the fewest first.</summary>
    public IEnumerable<int> Stars
    {
        get
        {
            var table = UtilitiesForWebserviceOffline.TableOf(id)!;
            return (IsOfDrones ? table.groupRarity : [.. table.gradeEquipmentRateInfo.levelValue]).Select((weight, i) => weight > 0 ? i + 1 : 0).Where(stars => stars > 0);
        }
    }

    /// <summary>What comes after so many at the latest, the best first.</summary>
    public List<ChestGuaranteeByStarData> Sure => IsCommon || !RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableGuaranteeShop) ? []
        : [.. Save.shopData.GetGuaranteeData(id).OrderByDescending(entry => entry.star)];

    /// <summary>Next to a free one.</summary>
    public Deal? Free => free == null ? null : new("chest-free", id)
    {
        Goods = Possible,
        Draw = () => Draw(1),
        Left = () => free.IsOpen ? free.Left : 0,
        Next = () => free.Next,
        Ends = Ends,
        Mark = () =>
        {
            free.Use();
            Count(1, price: 0);
            Save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenFreeGacha, 1);
        },
        Film = free.Film,
        Log = Opening,
    };

    /// <summary>All that can be opened for nothing now, each kind as one.</summary>
    public static List<Deal> Waiting => [.. All.SelectMany(chest => chest.ForNothing)];

    /// <summary>Some of them bring drones, or gear.</summary>
    public static bool IsWaiting(WSRewardData.RewardType kind) => All.Any(chest => !chest.IsOfStones && chest.IsOfDrones == (kind == WSRewardData.RewardType.pet) && chest.IsToOpen);

    /// <summary>Some are held, or one is free where the shop has it now.</summary>
    public bool IsToOpen => ForNothing.Any();

    /// <summary>When another one can be had for nothing; null where the shop does not have it.</summary>
    public DateTime? NextFree => IsThere ? free?.Next : null;

    /// <summary>More are held than <see cref="Waiting"/> opens.</summary>
    public static bool IsMoreHeld => All.Any(chest => chest.Held > Many);

    /// <summary>To which the shop calls: the last fine one, as the shop lists them, else a common one. With the great wheel in their place it calls to common ones alone, and never to those of an event.</summary>
    public static ShopChest? BestHeld => Called.LastOrDefault(chest => !chest.IsCommon) ?? Called.FirstOrDefault();

    private static IEnumerable<ShopChest> Called =>
        All.Where(chest => chest.Held > 0 && chest != RefinedStoneChest && (chest.IsCommon || !GameInformation.instance.IsEnableGachaWheel()));

    /// <summary>So many are opened by one press.</summary>
    public int HeldAtOnce => Math.Min(Held, Many);

    private IEnumerable<Deal> ForNothing
    {
        get
        {
            if (Held > 0)
                yield return OpenHeld(HeldAtOnce);
            if (IsThere && Free is { IsOpen: true } free)
                yield return free;
        }
    }

    private static DataManager Save => DataManager.Instance;

    private bool IsCommon => id is ItemInfo.ItemID.petEgg1 or ItemInfo.ItemID.equipmentEgg1;

    private PriceInfo? CommonPrice => id switch
    {
        ItemInfo.ItemID.petEgg1 => GameInformation.instance.shopInfo.priceInfoCommonChestDrone,
        ItemInfo.ItemID.equipmentEgg1 => GameInformation.instance.shopInfo.priceInfoCommonChestEquipment,
        _ => null,
    };

    private EggInShopInfo? Table => GameInformation.instance.shopInfo.eggInfos.Find(egg => egg.itemId == id);

    private MetaEvent_ShipShardChest? Event => id switch
    {
        ItemInfo.ItemID.shipShardChest1 => Save.metaEvent_ShipShardChest,
        ItemInfo.ItemID.event01ShipShardChest => Save.metaEvent_RefinedShipShardChest,
        _ => null,
    };

    private ResourceLogParams Opening => new("open-chest", id.ToString(), "open-chest", "null");

    /// <summary>Drones and gear by their stars.</summary>
    private List<WSRewardData> Possible => IsOfStones ? UtilitiesForWebserviceOffline.TableOf(id)!.Stones.ConvertAll(stone => new WSRewardData(stone.itemId, stone.quantity))
        : [.. Stars.Select(stars => new WSRewardData((IsOfDrones ? ItemInfo.ItemID.Random_Drone_1_Star : ItemInfo.ItemID.Random_Equipment_1_Star) + stars - 1, 1))];

    /// <summary>Those that the player has won.</summary>
    public Deal OpenHeld(int count) => new("chest-held", $"{id}-{count}")
    {
        Price = [new(id, count)],
        Goods = Possible,
        Draw = () => Draw(count),
        Left = () => count > 0 ? Held / count : 0,
        Mark = () =>
        {
            Count(count, price: 0);
            if (IsCommon)
                Save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenFreeGacha, 1);
        },
        Log = Opening,
    };

    /// <param name="count">1 or <see cref="Many"/>.</param>
    public Deal Buy(int count)
    {
        var (price, before) = PriceOf(count);
        var money = CommonPrice is { } own ? PriceInfo.CurrencyToItemId(own.currency) : ItemInfo.ItemID.diamond;
        return new("chest", $"{id}-{count}")
        {
            Price = [new(money, price)],
            PriceBefore = before > price ? [new(money, before)] : null,
            Goods = Possible,
            Draw = () => Draw(count),
            Left = () => IsForSale ? int.MaxValue : 0,
            Mark = () => Count(count, price),
            Log = Opening,
            SpentOn = id switch
            {
                ItemInfo.ItemID.petEgg1 => $"egg_common_{count}",
                ItemInfo.ItemID.equipmentEgg1 => $"chest_common_{count}",
                ItemInfo.ItemID.petEgg2 => $"egg_premium_{count}",
                ItemInfo.ItemID.equipmentEgg2 => $"chest_premium_{count}",
                ItemInfo.ItemID.shipShardChest1 => $"buy_ship_chest_{count}",
                _ => $"buy_refined_ship_chest_{count}",
            },
        };
    }

    private (int Now, int Before) PriceOf(int count)
    {
        if (Event is { } season)
            return count == 1 ? (season.buyX1Price, season.buyX1OldPrice) : (season.buyX10Price, season.buyX10OldPrice);
        int price = (CommonPrice ?? Table?.priceInfo)?.price ?? 0, times = count == 1 ? 1 : (int)(Table?.x10MultiPrice ?? Many);
        return (MetaEvent_05_Data.PriceOf(price, sale => IsOfDrones ? sale.percentDecreasePetEgg : sale.percentDecreaseEquipmentEgg) * times, price * times);
    }

    private List<WSRewardData> Draw(int count)
    {
        var chance = Save.randomProvider.GetOrCreateNewRandomObject(IsOfStones ? RandomProvider.ShopShipShardChest : IsOfDrones ? RandomProvider.ShopEgg : RandomProvider.ShopEquipment);
        return [.. Enumerable.Range(0, count).SelectMany(_ => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(id, chance, useGuarantee: !IsCommon))];
    }

    /// <summary>For missions, events and reports, however the chests were come by.</summary>
    private void Count(int count, int price)
    {
        var missions = Save.missionData;
        Save.shopData.superBonusData.ticket += SuperBonusData.TicketsFor(id, count);
        MetaEvent_04_Data.CountEgg(id, count);
        if (IsOfStones)
            return;
        missions.AddValueToOrderedMission(IsOfDrones ? MissionInfomation.MissionValueType.BuyPet : MissionInfomation.MissionValueType.BuyEquipment, count);
        if (!IsCommon)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyInGachaShop, count);
        ApplicationManager.LogEvent($"buy_{(IsOfDrones ? "egg" : "chest")}_{(!IsCommon ? "premium" : IsOfDrones ? "common_free" : "common")}", ("price", price));
        if (!IsCommon && Save.playerData.justBoughtIAPPackage)
            ApplicationManager.LogEvent($"iap_to_gacha_{(IsOfDrones ? "premium_box" : "equipment")}", ("iap_id", Save.playerData.idIAPPackageBoughtRecent), ("player_lv", Save.playerData.level));
    }
}

/// <summary>All that the shop's eggs and chests offer.</summary>
public sealed class ShopChests : IDeals
{
    private ShopChests()
    {
    }

    static IEnumerable<Deal> IDeals.All() => ShopChest.All.SelectMany(chest => new[] { chest.Free, chest.OpenHeld(1), chest.OpenHeld(ShopChest.Many) }.OfType<Deal>())
        .Concat(ShopChest.All.Where(chest => chest.IsForSale).SelectMany(chest => new[] { chest.Buy(1), chest.Buy(ShopChest.Many) }))
        .Append(DataManager.Instance.shopData.FreeEgg);

    static void IDeals.Prepare()
    {
        DataManager.Instance.videoAdData.begun = default;
        foreach (var chest in ShopChest.All)
            DataManager.Instance.playerData.SetStackableItemNum(chest.Id, ShopChest.Many + 2);
    }
}
