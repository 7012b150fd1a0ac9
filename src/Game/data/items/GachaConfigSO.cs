using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the random shards of the item catalogue can become.</summary>
public class GachaConfigSO : DataAsset
{
    public const string PATH_FILE = "DataObject/Gacha/GachaConfig";

    public List<ItemDailyShopInfo> poolShipShardSSR = [];
    public List<ItemDailyShopInfo> poolShipShardSR = [];
    public List<ItemDailyShopInfo> poolShipShardR = [];
    public List<ItemDailyShopInfo> poolDroneShard5Star = [];
    public List<ItemDailyShopInfo> poolDroneShard4Star = [];
    public List<ItemDailyShopInfo> poolDroneShard3Star = [];

    /// <summary>All of one ship. Null when nothing can be drawn.</summary>
    public WSRewardData? RandomShipShard(ItemInfo.ItemID itemID, int quantity) => Draw(quantity, itemID switch
    {
        ItemInfo.ItemID.Random_ShipShard_SSR => poolShipShardSSR,
        ItemInfo.ItemID.Random_ShipShard_SR => poolShipShardSR,
        ItemInfo.ItemID.Random_ShipShard_R => poolShipShardR,
        _ => null,
    });

    /// <summary>All of one drone. Null when nothing can be drawn.</summary>
    public WSRewardData? RandomDroneShard(ItemInfo.ItemID itemID, int quantity) => Draw(quantity, itemID switch
    {
        ItemInfo.ItemID.Random_DroneShard_5 => poolDroneShard5Star,
        ItemInfo.ItemID.Random_DroneShard_4 => poolDroneShard4Star,
        ItemInfo.ItemID.Random_DroneShard_3 => poolDroneShard3Star,
        _ => null,
    });

    private static WSRewardData? Draw(int quantity, List<ItemDailyShopInfo>? pool)
    {
        if (pool == null)
            World.Current.Log.Error("ERROR ITEM ID! PLEASE CHECK!");
        return pool != null && Weightable.Randomize(RewardPool.Useful(pool)) is { } drawn ? new(new StackableItemData(drawn.itemInfoId, quantity)) : null;
    }
}
