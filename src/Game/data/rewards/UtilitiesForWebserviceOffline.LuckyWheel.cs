/*
 * Fills the lucky wheel's slots with items. The wheel's own info turns slot indices into entries,
 * and each entry's type is then mapped to an item id, either by the fixed mapping of ItemOf or,
 * for drone shards, by a draw from a pool that the whole refresh shares.
 */
using System.Globalization;

namespace Cindertide.Game;

/// <summary>Makes what the game's service would send.</summary>
public static partial class UtilitiesForWebserviceOffline
{
    /// <summary>One item for each slot of the wheel, in its order.</summary>
    public static List<StackableItemData> CreateRewardsWhenRefreshLuckyWheel(List<int> listSlotIndex)
    {
        var wheel = GameInformation.instance.luckyWheelInfo;
        // Positions in the shard pool, such as 0, 1, 2 for three kinds. It is made once, outside
        // the lambda, so that the slots of one refresh draw from the same list; a list for each
        // slot would start full every time.
        List<int> shards = [.. Enumerable.Range(0, wheel!.myPoolPetShard.Count)];
        return wheel.GetListItemInfo(listSlotIndex).ConvertAll(item =>
        {
            // A type that ItemOf does not know also gives none, and so ends as the same random
            // drone shard.
            var id = item.myType == ItemLuckyWheelInfo.Type.PetShards ? wheel.GetPetShardIdFromPool(shards) : ItemOf(item.myType);
            // More slots of drone shards than kinds of them: any drone will do.
            if (id == ItemInfo.ItemID.none)
                id = ItemInfo.ItemID.Random_DroneShard_3;
            // Gold carries its multiplier as text, which ConvertIfGold later turns into an amount.
            // The invariant culture keeps 1.5 from becoming "1,5" on some devices.
            return new StackableItemData(id, item.finalQuantity, id == ItemInfo.ItemID.gold ? item.GoldMultiplier.ToString(CultureInfo.InvariantCulture) : null);
        });
    }

    /// <summary>
    /// The equipment range is mapped by offset: 3 stars lie 2 after 1 star in both enums. Their
    /// five members must therefore stay consecutive and in the same order.
    /// </summary>
    private static ItemInfo.ItemID ItemOf(ItemLuckyWheelInfo.Type type) => type switch
    {
        ItemLuckyWheelInfo.Type.Diamond => ItemInfo.ItemID.diamond,
        ItemLuckyWheelInfo.Type.Gold => ItemInfo.ItemID.gold,
        ItemLuckyWheelInfo.Type.Wing => ItemInfo.ItemID.stamina,
        ItemLuckyWheelInfo.Type.RareEquipmentChest => ItemInfo.ItemID.equipmentEgg2,
        ItemLuckyWheelInfo.Type.VipPoints => ItemInfo.ItemID.vipPoint,
        ItemLuckyWheelInfo.Type.ConsumableSkill => ItemInfo.ItemID.ConsumableSpecialSkill,
        ItemLuckyWheelInfo.Type.ConsumableX2PetExp => ItemInfo.ItemID.ConsumableX2Exp,
        ItemLuckyWheelInfo.Type.Random_DroneShard_5 => ItemInfo.ItemID.Random_DroneShard_5,
        ItemLuckyWheelInfo.Type.Random_DroneShard_4 => ItemInfo.ItemID.Random_DroneShard_4,
        ItemLuckyWheelInfo.Type.Random_DroneShard_3 => ItemInfo.ItemID.Random_DroneShard_3,
        ItemLuckyWheelInfo.Type.Random_ShipShard_SSR => ItemInfo.ItemID.Random_ShipShard_SSR,
        ItemLuckyWheelInfo.Type.Random_ShipShard_SR => ItemInfo.ItemID.Random_ShipShard_SR,
        ItemLuckyWheelInfo.Type.Random_ShipShard_R => ItemInfo.ItemID.Random_ShipShard_R,
        >= ItemLuckyWheelInfo.Type.Random_Equipment_1_Star and <= ItemLuckyWheelInfo.Type.Random_Equipment_5_Star =>
            ItemInfo.ItemID.Random_Equipment_1_Star + (type - ItemLuckyWheelInfo.Type.Random_Equipment_1_Star),
        _ => ItemInfo.ItemID.none,
    };
}
