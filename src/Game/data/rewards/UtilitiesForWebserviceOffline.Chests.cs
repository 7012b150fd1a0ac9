/*
 * Draws what the shop's eggs and ship shard chests give, and what hatched eggs give.
 * CreateRewardsWhenBuyEgg picks the table and the opener for a chest. The egg openers adjust the
 * table to the running events, count the opening against the guarantees, draw, and then reset the
 * guarantees that the reward met; ship shard chests do the same without events. The counts are
 * held in the entries got from shopData, so one opening bears on the next. Hatched eggs take one
 * weighted reward from each pool and touch no guarantee.
 */
namespace Cindertide.Game;

public static partial class UtilitiesForWebserviceOffline
{
    /// <summary>
    /// One opening of an egg or chest of the shop; nothing for any other item. With its guarantee every opening counts
    /// towards something good; chests of soul stones always count.
    /// </summary>
    public static List<WSRewardData> CreateRewardsWhenBuyEgg(ItemInfo.ItemID chestId, Random randomizer, bool useGuarantee)
    {
        var tables = GameInformation.instance.listResourceInfo;
        return chestId switch
        {
            ItemInfo.ItemID.petEgg1 => OpenPetEgg(chestId, tables.shopNormalPetEggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.petEgg2 => OpenPetEgg(chestId, tables.shopRarePetEggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.petEgg3 => OpenPetEgg(chestId, tables.shopEvent21EggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.equipmentEgg1 => OpenEquipmentEgg(chestId, tables.shopNormalEquipmentEggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.equipmentEgg2 => OpenEquipmentEgg(chestId, tables.shopRareEquipmentEggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.equipmentEgg3 => OpenEquipmentEgg(chestId, tables.shopEvent21EquipmentEggRewardInfo, randomizer, useGuarantee),
            ItemInfo.ItemID.shipShardChest1 => OpenShipShardChest(chestId, tables.shipShardChest1RewardInfo.GetShipShard, randomizer, GameConstant.OnUpdateChestShipShardGuarantee),
            ItemInfo.ItemID.event01ShipShardChest => OpenShipShardChest(chestId, tables.event01ShipChestRewardInfo.GetEvent01ShipShardReward, randomizer, GameConstant.OnUpdateEventShipShardGuarantee),
            _ => [],
        };
    }

    /// <summary>What an egg or chest of the shop is drawn from now. Null for any other item.</summary>
    public static RewardCollectInfo? TableOf(ItemInfo.ItemID chestId)
    {
        var tables = GameInformation.instance.listResourceInfo;
        // Looks only: nothing is drawn or counted. Eggs get the same event adjustment as when they
        // are opened, and ship shard chests get none in either place. The result can be the shared
        // table itself, so a caller must not change it.
        return chestId switch
        {
            ItemInfo.ItemID.petEgg1 => AdjustToEvents(chestId, tables.shopNormalPetEggRewardInfo),
            ItemInfo.ItemID.petEgg2 => AdjustToEvents(chestId, tables.shopRarePetEggRewardInfo),
            ItemInfo.ItemID.petEgg3 => AdjustToEvents(chestId, tables.shopEvent21EggRewardInfo),
            ItemInfo.ItemID.equipmentEgg1 => AdjustToEvents(chestId, tables.shopNormalEquipmentEggRewardInfo),
            ItemInfo.ItemID.equipmentEgg2 => AdjustToEvents(chestId, tables.shopRareEquipmentEggRewardInfo),
            ItemInfo.ItemID.equipmentEgg3 => AdjustToEvents(chestId, tables.shopEvent21EquipmentEggRewardInfo),
            ItemInfo.ItemID.shipShardChest1 => tables.shipShardChest1RewardInfo,
            ItemInfo.ItemID.event01ShipShardChest => tables.event01ShipChestRewardInfo,
            _ => null,
        };
    }

    /// <summary>What a hatched egg or an opened box gives: one reward of each of its pools.</summary>
    public static List<WSRewardData> CreateRewardsWhenOpenEgg(ItemInfo.ItemID eggId) =>
        GameInformation.instance.listResourceInfo.GetTimeBoxDesign(eggId) is { } design
            ? [.. design.pool.Select(pool => Weightable.Randomize(pool.rewards)?.GetCurrentReward()).OfType<WSRewardData>()]
            : [];

    internal static List<WSRewardData> OpenPetEgg(ItemInfo.ItemID chestId, RewardCollectInfo table, Random? randomizer, bool useGuarantee)
    {
        table = AdjustToEvents(chestId, table);
        var guarantees = useGuarantee ? Guarantees(chestId) : [];
        // Counted before the draw, so even an opening that ends with no reward raises the
        // counters.
        var due = CountOpening(guarantees);
        // A due guarantee passes over the event's draw, because GetPetTypeEvent21 is not told
        // which rarity is owed. An event drone is made with the stars of its own rarity; one from
        // the table brings its stars along.
        var reward = due == null && Running(DataManager.Instance?.metaEvent_21_Data) is { available: true }
            ? CreateRewardPet(table.GetPetTypeEvent21(randomizer), randomizer)
            : table.GetPetType(randomizer, due?.CreateRarityArray()) is { pet: var drawn } ? CreateRewardPet(drawn.petType, drawn.levelEvolution, randomizer) : null;
        if (reward == null)
            return [];
        // Only an exact match resets. With guarantees for 4 and 5 stars, a drone of 5 stars clears
        // the second and leaves the first counting.
        guarantees.FindAll(entry => entry.star == reward.pet.levelEvolution).ForEach(entry => entry.Reset());
        return [reward];
    }

    internal static List<WSRewardData> OpenEquipmentEgg(ItemInfo.ItemID chestId, RewardCollectInfo table, Random randomizer, bool useGuarantee)
    {
        table = AdjustToEvents(chestId, table);
        var guarantees = useGuarantee ? Guarantees(chestId) : [];
        var due = CountOpening(guarantees);
        // A due guarantee fixes the star and no grade is rolled; the type is still drawn freely.
        int star = due?.star ?? table.gradeEquipmentRateInfo.GetGrade(randomizer);
        var type = Running(DataManager.Instance?.metaEvent_22_Data) is { available: true } ? table.GetEquipmentTypeEvent21(randomizer) : table.GetEquipmentType(randomizer);
        // Stars start at 1 and Rarity at 0, so 5 stars become rarity 4, which also asks for four
        // secondary stats. Null comes back when the drawn type is no equipment or has fewer than
        // four such stats to pick from.
        if (CreateRewardEquipment(type, (Rarity)(star - 1), randomizer) is not { } reward)
            return [];
        guarantees.FindAll(entry => entry.star == star).ForEach(entry => entry.Reset());
        return [reward];
    }

    /// <summary>The table itself, or a copy with the chances of the events that run.</summary>
    private static RewardCollectInfo AdjustToEvents(ItemInfo.ItemID chestId, RewardCollectInfo table)
    {
        var save = DataManager.Instance;
        var chances = Running(save?.metaEvent_06_Data);
        var drones = Running(save?.metaEvent_21_Data);
        var equipment = Running(save?.metaEvent_22_Data);
        // The first event counts as soon as it runs; the other two must also be available.
        if (chances == null && drones is not { available: true } && equipment is not { available: true })
            return table;
        // The table belongs to GameInformation and serves later openings too. Changing it in place
        // would pile the events' changes up and keep them after the events end.
        table = table.DeepCopy();
        // Goes first, so that the weight modifiers below work on the table as this event leaves
        // it.
        chances?.SetUpRewardCollectInfoAgain(table, chestId);
        if (drones is { available: true })
            drones.ApplyWeightModifier(table);
        if (equipment is { available: true })
            equipment.ApplyWeightModifier(table);
        return table;
    }

    /// <summary>
    /// Folds a missing record, one that has not started and one that is over into null, so callers
    /// need a single test.
    /// </summary>
    private static T? Running<T>(T? record) where T : IEventData => record is { hasStarted: true, isStillActive: true } ? record : null;

    private static List<WSRewardData> OpenShipShardChest(ItemInfo.ItemID chestId, Func<int, int, Action, Random, List<WSRewardData>> draw, Random randomizer, string announcement)
    {
        var guarantees = Guarantees(chestId);
        // Read before CountOpening raises the counters, so that it sees the same due entry. With
        // none due it falls to the last entry, the lowest; entries of rarity 4 and 3 give 3. An
        // empty list gives 0.
        int awaited = (guarantees.Find(entry => entry.IsDue) ?? guarantees.LastOrDefault())?.rarity ?? 0;
        bool hasCome = false;
        // The first argument is the rarity that must come, or -1 when nothing is due. The draw
        // itself reports through the callback whether the awaited one came.
        var rewards = draw(CountOpening(guarantees)?.rarity ?? -1, awaited, () => hasCome = true, randomizer);
        // Unlike with eggs, one success restarts all the chest's guarantees.
        if (hasCome)
            guarantees.ForEach(entry => entry.Reset());
        // Sent last, so that listeners find the counters already updated, and sent whether or not
        // anything was reset.
        EventSystemServiceStatic.DispatchAll(announcement);
        return rewards;
    }

    /// <summary>The best first.</summary>
    private static List<ChestGuaranteeByStarData> Guarantees(ItemInfo.ItemID chestId) =>
        [.. DataManager.Instance.shopData.GetGuaranteeData(chestId).OrderByDescending(entry => entry.star).ThenByDescending(entry => entry.rarity)];

    /// <summary>What this opening must give, or null.</summary>
    private static ChestGuaranteeByStarData? CountOpening(List<ChestGuaranteeByStarData> guarantees)
    {
        // Looked up before counting: a counter that this opening fills is honoured at the next
        // one. As the list is sorted best first, the best of several due entries wins, and the
        // others keep their counts.
        var due = guarantees.Find(entry => entry.IsDue);
        guarantees.ForEach(entry => entry.currentCounter++);
        return due;
    }
}
