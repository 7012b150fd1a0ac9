/*
 * Fills its own object with reward cells made from three templates. Each reward of a fixed list
 * gets a plain cell, then five diamond cells show special states, one bundle nests a few rewards,
 * and some more get a cell with a name. Rewards builds the list anew at each call, so the three
 * passes do not share reward objects. The bundle and the named cells pick by position, so the
 * order of that list matters.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A cell for every kind of reward, every special item and every rarity.</summary>
public sealed class GalleryCells : Component
{
    private Template cell;
    private Template namedCell;
    private Template bundle;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        foreach (var reward in Rewards())
            cell.Instantiate<RewardCellController_v2>(Object).SetData(reward);
        Special("New", made => made.Object.Find("New")!.Active = true);
        Special("Selected", made => made.SetSelected(true));
        Special("Without plate", made => made.SetDisableBorder(true));
        Special("Taken", made =>
        {
            made.SetGrayScale(true);
            made.SetTick(true);
        });
        // Positions 8 to 14 are the four rewards from GenericShipPart on and the three random ship
        // shards. A reward put in before them shifts what the bundle holds.
        bundle.Instantiate<NestedRewardItemView>(Object).Load([.. Rewards().Skip(8).Take(7)]);
        // Every sixth reward from position 0 on: gold, the stone of Pombrel_14, the R ship shard,
        // Random_DroneShard_5, Shard_Fire, the gold with a range, the drone of six stars, and so
        // on.
        foreach (var reward in Rewards().Where((_, index) => index % 6 == 0))
            namedCell.Instantiate<RewardCellController>(Object).SetData(reward);
        var other = namedCell.Instantiate<RewardCellController>(Object);
        other.SetData(Assets.Load<Picture>("ui/icons/league-cup"), "Ranking", "Points of this week's league.", 9_999_999);
    }

    /// <summary>
    /// The seven drones use one number for type, evolution and count. Equipment ids step through
    /// three hundreds while the last digits follow the rarity's position: 0 gives 100, 1 gives 201,
    /// 2 gives 302, 3 gives 103, 4 gives 204.
    /// </summary>
    private static IEnumerable<WSRewardData> Rewards() =>
    [
        .. Items(ItemInfo.ItemID.gold, 9_999_999, ItemInfo.ItemID.diamond, 1_240, ItemInfo.ItemID.exp, 12_400, ItemInfo.ItemID.stamina, 20, ItemInfo.ItemID.vipPoint, 0),
        .. Items(ItemInfo.ItemID.SoulStone_Pombrel_02, 12, ItemInfo.ItemID.SoulStone_Pombrel_14, 5, ItemInfo.ItemID.SoulStone_Pombrel_Bluefin, 128_000),
        .. Items(ItemInfo.ItemID.GenericShipPart, 4, ItemInfo.ItemID.RandomSoultone, 3, ItemInfo.ItemID.SelectSoulstone, 1, ItemInfo.ItemID.originalMountSoulStone, 10),
        .. Items(ItemInfo.ItemID.Random_ShipShard_R, 5, ItemInfo.ItemID.Random_ShipShard_SR, 5, ItemInfo.ItemID.Random_ShipShard_SSR, 5),
        .. Items(ItemInfo.ItemID.Shard_Glimmerkin_03, 30, ItemInfo.ItemID.Random_DroneShard_3, 3, ItemInfo.ItemID.Random_DroneShard_4, 4, ItemInfo.ItemID.Random_DroneShard_5, 5),
        .. Items(ItemInfo.ItemID.Random_Equipment_1_Star, 1, ItemInfo.ItemID.Random_Equipment_5_Star, 1, ItemInfo.ItemID.Random_Drone_1_Star, 1, ItemInfo.ItemID.Random_Drone_5_Star, 2),
        .. Items(ItemInfo.ItemID.GoldPerk, 1, ItemInfo.ItemID.Shard_Fire, 40, ItemInfo.ItemID.Revive_Ticket, 2, ItemInfo.ItemID.SuperMagicalEgg, 1, ItemInfo.ItemID.shipShardChest1, 1),
        new(new StackableItemData(ItemInfo.ItemID.PET_05, 1, "4")),
        new(new StackableItemData(ItemInfo.ItemID.Equipment_Weapon_03, 1, "5")),
        new(new StackableItemData(ItemInfo.ItemID.gold, 1)) { minMaxValue = new(100, 2_500) },
        .. Enumerable.Range(1, 7).Select(stars => new WSRewardData(new WSPetDetail { petType = (IPetInfo.PetType)stars, levelEvolution = stars }) { petCount = stars }),
        new(new WSPetDetail { petType = IPetInfo.PetType.PetFoodExp, levelEvolution = 3 }) { petCount = 12 },
        .. Enum.GetValues<Rarity>().Select((rarity, index) =>
            new WSRewardData(new EquipmentItemData((ItemInfo.ItemID)(100 * (1 + index % 3) + index), rarity)) { equipmentCount = 1 }),
        new() { rewardMount = IMountInfo.MountType.Pombrel_03, extendData = "3" },
        new() { rewardMount = IMountInfo.MountType.Pombrel_14 },
    ];

    /// <summary>
    /// Takes ids and counts in turn and cuts them into pairs. An id without a count fails at
    /// pair[1], and a count must be an int, since unboxing does not convert a long.
    /// </summary>
    private static IEnumerable<WSRewardData> Items(params object[] idsAndCounts) =>
        idsAndCounts.Chunk(2).Select(pair => new WSRewardData(new StackableItemData((ItemInfo.ItemID)pair[0], (int)pair[1])));

    /// <summary>
    /// The change comes after SetData, so it is laid over a cell that already shows its 340
    /// diamonds.
    /// </summary>
    private void Special(string name, Action<RewardCellController_v2> change)
    {
        var made = cell.Instantiate<RewardCellController_v2>(Object);
        made.Object.Name = name;
        made.SetData(new(new StackableItemData(ItemInfo.ItemID.diamond, 340)));
        change(made);
    }
}
