/*
 * Builds reward tables by joining the numbers of the sheet "chests" with the ship, drone and item
 * catalogues. Make gets an asset path: two fixed paths give the gacha tables, and a path under
 * Folder is cut to a name that is looked up in the sheet's dictionaries, whose kind of entry picks
 * the builder. Paths names the same assets, so a new kind of table has to be added to both. The
 * two public pools weigh ships and drones by rarity, and MakeRandomShards splits them by grade.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/chests.json.</summary>
public sealed class ChestSheet : DataAsset
{
    /// <summary>
    /// Keys are asset names without the folder. Make searches drones, equipment, soulStones and
    /// then boxes, so a name that stands in two of them gives only the first table.
    /// </summary>
    public Dictionary<string, Pool> drones = [], equipment = [];
    public Dictionary<string, Stones> soulStones = [];
    public Dictionary<ItemInfo.ItemID, Box> boxes = [];
    public Wheel wheel = new();

    /// <summary>
    /// For drones, stars must reach the highest rarity among those the element lets through,
    /// because it is read at rarity - 1; a weight of 0 leaves that rarity out. Equipment tables use
    /// stars only and ignore element.
    /// </summary>
    public sealed class Pool
    {
        /// <summary>Weights from 1 star on.</summary>
        public float[] stars = [];

        /// <summary>Only drones of it; unknown for all.</summary>
        public ICharacterController.Element element;
    }

    /// <summary>
    /// Both arrays are read at basicRarity - 1, so each needs an entry for every grade that an
    /// enabled ship has; a shorter one throws while the table is made.
    /// </summary>
    public sealed class Stones
    {
        public int draws = 1;

        // By the ship's grade, from 1.
        public int[] quantities = [];
        public float[] rates = [];
    }

    public sealed class Box
    {
        /// <summary>
        /// Handed on unchanged as the growthRate of every row; no quantity is scaled with it here.
        /// </summary>
        public float growth;

        /// <summary>Pool texts by the key of their name in the folder "TimeBox" of the texts.</summary>
        public Dictionary<string, string> pools = [];
    }

    public sealed class Wheel
    {
        [Limits(1, 100)]
        public int levels;

        /// <summary>For each spin.</summary>
        public int points;

        /// <summary>Of the quantities, from level to level.</summary>
        public float growth;

        /// <summary>Rewards by the experience that they ask for.</summary>
        public Dictionary<int, string> milestones = [];

        /// <summary>The best first.</summary>
        public Dictionary<string, string> pools = [];
    }
}

/// <summary>Makes the reward tables of all eggs, chests and boxes from the sheet and the catalogues.</summary>
public sealed class ChestCatalogue : IAssetSource
{
    private const string Folder = "DataObject/RewardCollect/";

    private static ChestSheet Sheet => Assets.Load<ChestSheet>("chests")!;

    /// <summary>Soul stones of all ships that are not tied to an event, rarer for better ships.</summary>
    public static List<ItemDailyShopInfo> SoulStonePool() =>
    [
        .. DOListShip.Instance.ListShipData.Where(ship => ship.canEnable && !ship.supportTokenEvent)
            .Select(ship => new ItemDailyShopInfo { itemInfoId = ItemInfo.ItemIdFromMountType(ship.mountType), weight = 100 / (ship.basicRarity * ship.basicRarity) }),
    ];

    /// <summary>Shards of all drones that fight, rarer for better drones.</summary>
    public static List<ItemDailyShopInfo> DroneShardPool() =>
    [
        .. DOListPet.Instance.ListPetData.Where(drone => !drone.IsFood)
            .Select(drone => new ItemDailyShopInfo { itemInfoId = ItemInfo.ItemIdFromPetType(drone.petType), weight = 100 / (drone.rarityValue * drone.rarityValue) }),
    ];

    /// <summary>
    /// Null means that the path is not made here. The type is not looked at; the path alone
    /// decides.
    /// </summary>
    public object? Make(Type type, string path)
    {
        if (path == GachaConfigSO.PATH_FILE)
            return MakeRandomShards();
        // Growth is linear and starts at level 0 with the factor 1: a growth of 0.1 and 3 levels
        // give 1, 1.1 and 1.2.
        if (path == GachaWheelConfigSO.PATH_FILE)
            return new GachaWheelConfigSO
            {
                ExpGainPerSpin = Sheet.wheel.points,
                GachaWheelLevels = [.. Enumerable.Range(0, Sheet.wheel.levels).Select(level => MakeWheel(Sheet.wheel, 1 + Sheet.wheel.growth * level))],
            };
        if (!path.StartsWith(Folder, StringComparison.Ordinal))
            return null;
        string name = path[Folder.Length..];
        if (Sheet.drones.TryGetValue(name, out var drones))
            return MakeDrones(drones);
        if (Sheet.equipment.TryGetValue(name, out var equipment))
            return MakeEquipment(equipment);
        if (Sheet.soulStones.TryGetValue(name, out var stones))
            return MakeSoulStones(name, stones);
        // TryParse also takes the number of an item as text, while Paths lists boxes by the enum's
        // name only.
        return Enum.TryParse<ItemInfo.ItemID>(name, out var egg) && Sheet.boxes.TryGetValue(egg, out var box) ? MakeBox(box) : null;
    }

    /// <summary>
    /// Answers only when asked for DataAsset itself; a derived type gets an empty list, although
    /// Make would still build the table by its path.
    /// </summary>
    public IEnumerable<string> Paths(Type type) => type != typeof(DataAsset) ? [] :
        Sheet.drones.Keys.Concat(Sheet.equipment.Keys).Concat(Sheet.soulStones.Keys).Concat(Sheet.boxes.Keys.Select(egg => egg.ToString())).Select(name => Folder + name)
            .Append(GachaConfigSO.PATH_FILE).Append(GachaWheelConfigSO.PATH_FILE);

    private static GachaConfigSO MakeRandomShards()
    {
        // A lookup gives an empty sequence for a missing key, so a grade without ships makes an
        // empty pool instead of an exception. Stones whose ship is not found gather under the key
        // null and enter no pool. The weights come from whole-number division: grades 1, 2 and 3
        // weigh 100, 25 and 11.
        var stones = SoulStonePool().ToLookup(stone => GameInformation.instance.GetMountInfoByItemId(stone.itemInfoId)?.basicRarity);
        // Only 3, 4 and 5 stars are taken over below, with the weights 11, 6 and 4; shards of
        // other drones drop out.
        var shards = DroneShardPool().ToLookup(shard => IPetInfo.Of(ItemInfo.PetTypeFromItemId(shard.itemInfoId)).rarityValue);
        return new()
        {
            poolShipShardSSR = [.. stones[3]],
            poolShipShardSR = [.. stones[2]],
            poolShipShardR = [.. stones[1]],
            poolDroneShard5Star = [.. shards[5]],
            poolDroneShard4Star = [.. shards[4]],
            poolDroneShard3Star = [.. shards[3]],
        };
    }

    /// <summary>Drones of equal stars share the chance of these stars: events draw from it without asking for stars first.</summary>
    private static RewardCollectInfo MakeDrones(ChestSheet.Pool pool) => new()
    {
        rewardPetDropRate = 1,
        groupRarity = pool.stars,
        poolRewardPet =
        [
            .. DOListPet.Instance.ListPetData
                .Where(drone => !drone.IsFood && (pool.element == ICharacterController.Element.unknown || drone.element == pool.element))
                .GroupBy(drone => drone.rarityValue).Where(group => pool.stars[group.Key - 1] > 0)
                .SelectMany(group => group.Select(drone => new RewardPetCollectInfo { petType = drone.petType, weight = pool.stars[group.Key - 1] / group.Count() })),
        ],
    };

    /// <summary>
    /// The stars weigh only the grade. The pieces get no weight of their own here, and the spread
    /// copies the sheet's array.
    /// </summary>
    private static RewardCollectInfo MakeEquipment(ChestSheet.Pool pool) => new()
    {
        rewardEquipmentDropRate = 1,
        gradeEquipmentRateInfo = new() { levelValue = [.. pool.stars] },
        poolRewardEquipment = [.. DOListItem.Instance.listItemData.OfType<EquipmentInfo>().Select(piece => new RewardEquipmentCollectInfo { equipmentType = piece.id })],
    };

    /// <summary>
    /// Takes event ships too, unlike SoulStonePool. The rate is not shared within a grade: two
    /// ships of a grade with rate 0.5 get 0.5 each.
    /// </summary>
    private static RewardCollectInfo MakeSoulStones(string name, ChestSheet.Stones stones)
    {
        var table = new RewardShipShardInfo
        {
            numTypePerOpen = stones.draws,
            rewards =
            [
                .. DOListShip.Instance.ListShipData.Where(ship => ship.canEnable).Select(ship => new RewardEvent01ShipChestInfoRow
                {
                    itemId = ItemInfo.ItemIdFromMountType(ship.mountType),
                    quantity = stones.quantities[ship.basicRarity - 1],
                    rate = stones.rates[ship.basicRarity - 1],
                }),
            ],
        };
        // The start of the name, in this exact case, picks the field that holds the table, so
        // renaming a key in the sheet can move it to the other one.
        return name.StartsWith("Event", StringComparison.Ordinal) ? new() { event01ShipChestInfo = table } : new() { shipShardItem = table };
    }

    private static TimeBoxRewardSO MakeBox(ChestSheet.Box box)
    {
        var design = new TimeBoxRewardSO();
        // poolName and pool run in parallel: both grow once per turn, so equal indexes belong
        // together. Each row needs at least one item, and only its first is used.
        foreach (var (name, text) in box.pools)
        {
            design.poolName.Add("TimeBox/" + name);
            design.pool.Add(new()
            {
                rewards =
                [
                    .. RewardPool.Parse(text).Select(row => new RewardTimeBoxWeightData
                    {
                        weight = row.weight,
                        growthRate = box.growth,
                        reward = RewardPool.ItemReward(row.listItemId[0], row.listItemQuantity[0], row.ExtentData),
                    }),
                ],
            });
        }
        return design;
    }

    /// <summary>
    /// Only quantities are scaled, and the cast cuts off fractions: 5 at 1.1 stays 5, and 1 stays 1
    /// until the factor reaches 2. Weights and milestones are equal on all levels. The rank counts
    /// from 1 in the sheet's order, so moving a pool changes its rank.
    /// </summary>
    private static GachaWheelLevelDefine MakeWheel(ChestSheet.Wheel wheel, float scale) => new()
    {
        MilestoneConfig = [.. wheel.milestones.Select(entry => new MilestoneConfig { ExpRequired = entry.Key, rawRewards = entry.Value })],
        WheelPools =
        [
            .. wheel.pools.Select((pool, rank) => new GachaWheelPool
            {
                name = pool.Key,
                Rewards =
                [
                    .. RewardPool.Parse(pool.Value).Select(row => new GachaRewardItem
                    {
                        weight = row.weight,
                        RewardItem = new() { itemId = row.listItemId[0], quantity = (int)(row.listItemQuantity[0] * scale), ExtentData = row.ExtentData, rank = rank + 1 },
                    }),
                ],
            }),
        ],
    };
}
