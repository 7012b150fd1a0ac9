/*
 * Describes what the player can buy around drones as Deal objects: a larger hangar, a drone for
 * shards and gold, and a drone's shard for a wishful one. Each deal bundles its price and goods
 * with callbacks that run later. All gathers the deals from the current player data, and Prepare
 * stocks the inventory with shards that they cost.
 */
namespace Cindertide.Game;

// Room for more drones, step by step; drones out of shards, and shards by the player's wish.
public partial class PetData : IDeals
{
    /// <summary>Shards that become those of any drone of their element.</summary>
    public static readonly IReadOnlyDictionary<ItemInfo.ItemID, ICharacterController.Element> Wishes = new Dictionary<ItemInfo.ItemID, ICharacterController.Element>
    {
        [ItemInfo.ItemID.Wishful_DroneShard_Fire] = ICharacterController.Element.fire,
        [ItemInfo.ItemID.Wishful_DroneShard_Wood] = ICharacterController.Element.wood,
        [ItemInfo.ItemID.Wishful_DroneShard_Water] = ICharacterController.Element.water,
    };

    /// <summary>
    /// Built anew on each read, so the price and the step from countTimeExtendSlotPet to one more
    /// are those of that moment. Left offers a single step until the maximum is reached.
    /// </summary>
    public Deal MoreRoom => new("buy_slot_drone")
    {
        Price = basicSlotPetInfo.priceInfoNeedToExtend.Things(),
        Changes = [new("MountPetDetail/Glimmerkin Slot Expansion", () => countTimeExtendSlotPet, countTimeExtendSlotPet + 1)],
        Left = () => petSlotHasExtendedMax ? 0 : 1,
        Mark = () =>
        {
            ExtendPetSlot(null);
            ApplicationManager.LogEvent("pet_inv_extend", ("player_lv", DataManager.Instance.playerData.level));
        },
        IsPaidByMark = true,
    };

    /// <summary>A new drone for its shards and some gold.</summary>
    public static Deal Summon(IPetInfo info) => new("drone-summon", info.petType)
    {
        Price = [new(ItemInfo.ItemIdFromPetType(info.petType), info.shardRequired), new(ItemInfo.ItemID.gold, info.summonPrice)],
        Goods = [Made(info.petType)],
        // It knows some of the skills that it can learn.
        Draw = () => [Made(info.petType)],
        Mark = () => DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.AssembleOrEvolvePet, 1),
    };

    /// <summary>One shard for another.</summary>
    public static Deal Wish(ItemInfo.ItemID wish, IPetInfo info) => new("drone-wish", info.petType)
    {
        Price = [new(wish, 1)],
        Goods = [new(ItemInfo.ItemIdFromPetType(info.petType), 1)],
        Left = () => Purse.Of(wish),
    };

    /// <summary>
    /// One summon per entry of ShardsToUse and one wish per element, for the first drone of that
    /// element in the list. Each element in Wishes needs such a drone, since Wish reads its petType
    /// at once.
    /// </summary>
    static IEnumerable<Deal> IDeals.All() =>
    [
        DataManager.Instance.petData.MoreRoom,
        .. DataManager.Instance.petData.ShardsToUse.Select(shard => Summon(IPetInfo.Of(shard.petType))),
        .. Wishes.Select(wish => Wish(wish.Key, DOListPet.Instance.ListPetData.Find(info => info.element == wish.Value)!)),
    ];

    static void IDeals.Prepare()
    {
        // The amounts are added to the stock, so a second call adds another 100.
        foreach (var type in new[] { IPetInfo.PetType.Pet_04, IPetInfo.PetType.Pet_20 })
            DataManager.Instance.inventoryData.AddStackableItem(ItemInfo.ItemIdFromPetType(type), 100);
        // A wish costs one shard, so three pay for three wishes.
        foreach (var wish in Wishes.Keys)
            DataManager.Instance.inventoryData.AddStackableItem(wish, 3);
    }

    /// <summary>
    /// Each call requests another drone: the one in Goods is made while the deal is being built,
    /// the one from Draw only when Draw runs.
    /// </summary>
    private static WSRewardData Made(IPetInfo.PetType type) => new(WebserviceHelper.Instance.SummonPetInstantly(type).pet);
}
