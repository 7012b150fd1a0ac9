/*
 * Turns rewards that leave something to chance into definite ones. ValidateListRewards unpacks
 * each reward, sends items through Expand and splits counted drones and gear with Several; other
 * rewards pass as they are. Expand picks the first rule that fits the item's id and draws with the
 * help of Times, which repeats and limits, and Maybe, which drops failed draws. Chests mostly draw
 * from the named random objects of DataManager, so claiming moves those on even before anything is
 * given.
 */
namespace Cindertide.Game;

// What a reward leaves to chance is drawn when it is claimed.
public partial class ClaimRewardHelper
{
    /// <summary>Drones, pieces of gear, eggs or chests that one reward can bring. A letter from outside can name any number.</summary>
    public const int MostAtOnce = 200;

    private static ListResourceInfo Tables => GameInformation.instance.listResourceInfo;

    /// <summary>The same rewards with all random ones drawn, all chests opened, and each drone and piece by itself. Nothing is given yet.</summary>
    public List<WSRewardData> ValidateListRewards(List<WSRewardData> rawRewards)
    {
        // Of ships and passes: the second of a kind is something else.
        HashSet<ItemInfo.ItemID> onTheirWay = [];
        // The spread runs the whole lazy chain once, here. That matters, because going through it
        // again would draw again and find onTheirWay already filled. A drone with petCount 3
        // becomes the shown one with a count of 1 and two newly made ones; a count of 1 falls
        // through to the last case.
        return [.. rawRewards.SelectMany(ItemInfo.Unpack).SelectMany(reward => reward switch
        {
            { type: WSRewardData.RewardType.item } => Expand(reward, onTheirWay),
            { pet: { } drone, petCount: > 1 } => Several(reward, reward.petCount, () => UtilitiesForWebserviceOffline.CreateRewardPet(drone.petType, drone.levelEvolution, null)),
            { equipment: { } piece, equipmentCount: > 1 } => Several(reward, reward.equipmentCount, () => UtilitiesForWebserviceOffline.CreateRewardEquipment(piece.infoId, piece.rarity, null)),
            _ => [reward],
        })];
    }

    /// <summary>The very one that was shown, and others of its kind.</summary>
    private static IEnumerable<WSRewardData> Several(WSRewardData shown, int count, Func<WSRewardData?> makeOther) =>
        Times(count - 1, () => Maybe(makeOther())).Prepend(new(shown) { petCount = Math.Min(shown.petCount, 1), equipmentCount = Math.Min(shown.equipmentCount, 1) });

    /// <summary>
    /// The order of the tests is part of the rules, since the first that fits decides. Results from
    /// Times are lazy: their draws happen when the caller goes through them.
    /// </summary>
    private static IEnumerable<WSRewardData> Expand(WSRewardData reward, HashSet<ItemInfo.ItemID> onTheirWay)
    {
        var item = reward.item;
        var id = item.infoId;
        // The quantity goes into a single draw, so all these shards come as one reward.
        if (ItemInfo.IsItemRandomShipShard(id))
            return Maybe(GameInformation.instance.GachaConfig.RandomShipShard(id, item.quantity));
        // Old chests are opened at once in any case, chests of the shop only while stacking them
        // is switched off. Otherwise the id goes on to the tests below.
        if (ItemInfo.IsItemOldChest(id) || ItemInfo.IsChestInShop(id) && !GameInformation.instance.EnableStackChestInShop())
            return Times(item.quantity, () => OpenChest(id));
        if (id is ItemInfo.ItemID.Duskling or ItemInfo.ItemID.Lumeling)
        {
            var type = id == ItemInfo.ItemID.Duskling ? IPetInfo.PetType.PetFoodSkill : IPetInfo.PetType.PetFoodExp;
            // The number in extent becomes the level of evolution; 0 or less counts as 1.
            return Times(item.quantity, () => Maybe(UtilitiesForWebserviceOffline.CreateRewardPet(type, Math.Max(DataHelper.ReadInt(item.extent), 1), null)));
        }
        if (ItemInfo.IsItemRandomDroneShard(id))
            return Maybe(GameInformation.instance.GachaConfig.RandomDroneShard(id, item.quantity));
        if (ItemInfo.IsItemRandomEquipment(id))
        {
            // Relies on the ids of random equipment following one another by stars: the first
            // gives rarity 0, the one two places on gives 2. The rarity is fixed for the whole
            // stack, while the type is drawn for each piece.
            var rarity = (Rarity)(id - ItemInfo.ItemID.Random_Equipment_1_Star);
            var table = rarity < Rarity.Magical ? Tables.shopNormalEquipmentEggRewardInfo : Tables.shopRareEquipmentEggRewardInfo;
            return Times(item.quantity, () => Maybe(UtilitiesForWebserviceOffline.CreateRewardEquipment(table.GetEquipmentType(null), rarity, null)));
        }
        // Stars count from 1, unlike the rarity of gear above: the id two places after the first
        // means 3 stars.
        if (ItemInfo.IsItemRandomDrone(id))
            return Times(item.quantity, () => Maybe(RandomDrone(id - ItemInfo.ItemID.Random_Drone_1_Star + 1)));
        if (ItemInfo.IsRewardPetItem(id))
        {
            // Here -1 is the fallback handed to ReadInt, and it is passed on without a clamp.
            int stars = DataHelper.ReadInt(item.extent, -1);
            return Times(item.quantity, () => Maybe(UtilitiesForWebserviceOffline.CreateRewardPet(ItemInfo.PetTypeFromRewardItemId(id), stars, null)));
        }
        // Two of a ship that is not owned: the first Add succeeds and brings the ship, the second
        // fails and brings the substitute. If it is owned already, both become the substitute. An
        // item without a substitute comes whole each time.
        if (ItemInfo.AnotherOf(id) != null || ProductIn(id) != null)
            return Times(item.quantity, () => ItemInfo.AnotherOf(id) is { } other && (ItemInfo.IsHad(id) || !onTheirWay.Add(id)) ? [other] : Whole(id));
        if (ItemInfo.IsEquipmentItem(id))
        {
            // Extent counts from 1 and Rarity from 0: 3 becomes 2, while 0 is raised to 1 and
            // becomes 0. Values above MAX_RARITY are cut to it first.
            var rarity = (Rarity)(Math.Clamp(DataHelper.ReadInt(item.extent), 1, ItemInfo.MAX_RARITY) - 1);
            return Times(item.quantity, () => Maybe(UtilitiesForWebserviceOffline.CreateRewardEquipment(id, rarity, null)));
        }
        // All other items stay one stack with their quantity, which the limit of Times does not
        // touch.
        return [reward];
    }

    /// <summary>A ship, or a card or a pass of the store with the goods that come with it.</summary>
    private static IEnumerable<WSRewardData> Whole(ItemInfo.ItemID id) => ItemInfo.ShipOfShipItem(id) is not IMountInfo.MountType.None and var ship
        ? [UtilitiesForWebserviceOffline.CreateRewardMount(ship, "")] : [new(id, 1), .. ProductIn(id)?.Goods ?? []];

    /// <summary>Of a package that is more than its goods; null for all other items.</summary>
    private static Deal? ProductIn(ItemInfo.ItemID id) => ItemInfo.ConvertServerIAPPackageToPackId(id) is not "" and var product ? StoreGoods.Find(product, isLimited: false) : null;

    /// <summary>Any drone that starts with these stars.</summary>
    private static WSRewardData? RandomDrone(int stars)
    {
        // Food and drones barred from the Glimmerdex are left out. If none has these stars the
        // result is null, and the caller's Maybe drops it.
        var drones = DOListPet.Instance.ListPetData.FindAll(drone => drone.rarityValue == stars && !drone.IsFood && drone.canAddGlobalGlimmerdex);
        return drones.Count == 0 ? null : UtilitiesForWebserviceOffline.CreateRewardPet(drones.GetRandom().petType, stars, null);
    }

    /// <summary>Without guarantees: those belong to the shop.</summary>
    private static List<WSRewardData> OpenChest(ItemInfo.ItemID id) => id switch
    {
        ItemInfo.ItemID.petLegendaryEgg => UtilitiesForWebserviceOffline.OpenPetEgg(id, Tables.legendaryPetEggRewardInfo, Chance(RandomProvider.MailBoxLegendaryEgg), false),
        ItemInfo.ItemID.equipmentLegendaryEgg => UtilitiesForWebserviceOffline.OpenEquipmentEgg(id, Tables.legendaryEquipmentEggRewardInfo, Chance(RandomProvider.MailBoxLegendaryChest), false),
        ItemInfo.ItemID.petEggFire => UtilitiesForWebserviceOffline.OpenPetEgg(id, Tables.fireEggRewardInfo, null, false),
        ItemInfo.ItemID.petEggWood => UtilitiesForWebserviceOffline.OpenPetEgg(id, Tables.woodEggRewardInfo, null, false),
        ItemInfo.ItemID.petEggWater => UtilitiesForWebserviceOffline.OpenPetEgg(id, Tables.waterEggRewardInfo, null, false),
        ItemInfo.ItemID.equipmentEgg2 => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(id, Chance(RandomProvider.ShopEquipment), false),
        ItemInfo.ItemID.shipShardChest1 or ItemInfo.ItemID.event01ShipShardChest => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(id, Chance(RandomProvider.ShopShipShardChest), false),
        _ => UtilitiesForWebserviceOffline.CreateRewardsWhenBuyEgg(id, Chance(RandomProvider.ShopEgg), false),
    };

    /// <summary>
    /// The same name gives the same random object, so chests that share a name also share one
    /// sequence of draws.
    /// </summary>
    private static Random Chance(string name) => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(name);

    /// <summary>
    /// A failed draw makes the list shorter and leaves no null in it for later code to trip over.
    /// </summary>
    private static WSRewardData[] Maybe(WSRewardData? reward) => reward == null ? [] : [reward];

    /// <summary>
    /// Calls make anew for each round, so each is a draw of its own. A quantity of -5 gives none
    /// and 500 gives 200. The limit counts rounds, and a chest can bring several rewards in one.
    /// </summary>
    private static IEnumerable<WSRewardData> Times(int count, Func<IEnumerable<WSRewardData>> make) => Enumerable.Range(0, Math.Clamp(count, 0, MostAtOnce)).SelectMany(_ => make());
}
