using Cindertide.Engine;

namespace Cindertide.Game;

public class ShopInfo : DataAsset
{
    // Seconds between two free ones.
    public int freeEggCountdownTime;
    public int freeEggDroneCountdownTime;
    public int freeEggEquipmentCountdownTime;
    public int freePremiumEggEquipmentCountdownTime;
    public int freePremiumEggDroneCountdownTime;

    /// <summary>What a free egg can be.</summary>
    public List<ItemIdAndWeight> freeEggIdAndWeights = [];

    public List<EggInShopInfo> eggInfos = [];
    public DailyShopInfo dailyShopInfo = new();
    public ShopSuperBonusInfo superBonusInfo;
    public PriceInfo priceInfoCommonChestDrone = new();
    public PriceInfo priceInfoCommonChestEquipment = new();

    // The first free chest has to be waited for like all others.
    public bool chestPremiumCountdownAtBeginning => RemoteTables.IsOn(FirebaseRemoteConfigKey.kShopChestPremiumCoutdownAtBegin);

    public bool chestCommonCountdownAtBeginning => RemoteTables.IsOn(FirebaseRemoteConfigKey.kShopChestCommonCoutdownAtBegin);

    /// <summary>
    /// Takes over what the operators set. A text that is no number, or a price that is not above 0, leaves the table's own
    /// value: a slip of the operators must not give chests away.
    /// </summary>
    public void SyncRemoteConfig()
    {
        AuthorsTables.Change(this, static table =>
        {
            Take(FirebaseRemoteConfigKey.kFreeEggCountdownTime, ref table.freeEggCountdownTime);
            Take(FirebaseRemoteConfigKey.kFreeEggDroneCountdownTime, ref table.freeEggDroneCountdownTime);
            Take(FirebaseRemoteConfigKey.kFreeEggEquipmentCountdownTime, ref table.freeEggEquipmentCountdownTime);
            Take(FirebaseRemoteConfigKey.kFreePremiumEggEquipmentCountdownTime, ref table.freePremiumEggEquipmentCountdownTime);
            Take(FirebaseRemoteConfigKey.kFreePremiumEggDroneCountdownTime, ref table.freePremiumEggDroneCountdownTime);
        });
        TakePrice(FirebaseRemoteConfigKey.kPricePremiumDrone, ItemInfo.ItemID.petEgg2);
        TakePrice(FirebaseRemoteConfigKey.kPricePremiumEquipment, ItemInfo.ItemID.equipmentEgg2);
    }

    public override IEnumerable<string> Problems() =>
        eggInfos.Where(egg => UtilitiesForWebserviceOffline.TableOf(egg.itemId) == null).Select(egg => $"the shop sells {egg.itemId}, which it cannot open");

    private static void Take(string key, ref int value)
    {
        if (RemoteTables.Read(key, -1) is >= 0 and var remote)
            value = remote;
    }

    private void TakePrice(string key, ItemInfo.ItemID egg)
    {
        if (eggInfos.Find(info => info.itemId == egg) is { } found && RemoteTables.Read<int>(key) is > 0 and var price)
            AuthorsTables.Change(found.priceInfo, own => own.price = price);
    }
}

/// <summary>An egg or chest on sale.</summary>
public class EggInShopInfo
{
    public ItemInfo.ItemID itemId;
    public PriceInfo priceInfo = new();

    /// <summary>What ten of them cost, in prices of one.</summary>
    public float x10MultiPrice = 10;
}

public class ItemIdAndWeight : Weightable
{
    public ItemInfo.ItemID itemId;
}

/// <summary>Soul stones that get dearer with each purchase.</summary>
public class SoulstoneShopInfo
{
    public int maxQuantity;
    public List<SoulStoneShopPriceInfo> soulStoneShopPriceInfos = [];

    /// <summary>The price of the next one while so many are left; the last price holds for all further ones.</summary>
    public PriceInfo GetPriceInfo(ItemInfo.ItemID soulstone, int quantity)
    {
        var ship = ItemInfo.MountTypeFromItemId(soulstone);
        var prices = soulStoneShopPriceInfos.FindLast(info => info.mountTypes.Contains(ship))?.prices;
        return prices is { Count: > 0 } ? prices[Math.Clamp(maxQuantity - quantity, 0, prices.Count - 1)] : new();
    }
}

public class SoulStoneShopPriceInfo
{
    public List<IMountInfo.MountType> mountTypes = [];
    public List<PriceInfo> prices = [];
}
