namespace Cindertide.Game;

/// <summary>One thing that can come out, and how likely that is: 0 to 1.</summary>
public sealed record Chance(WSRewardData Thing, double Share);

/// <summary>Things of one rank. <paramref name="Share"/> is the chance that any of them comes out.</summary>
/// <param name="Rank">Stars of drones and gear, grades of ships.</param>
public sealed record OddsOfRank(int Rank, double Share, List<Chance> Things);

/// <summary>What one egg or chest can hold, worked out from the very tables that are drawn from, events included. The best rank stands first.</summary>
public static class Odds
{
    /// <summary>Of its rank: events leave others as little, and nobody lives to see them.</summary>
    private const double Never = 0.000001;

    /// <summary>Of an egg or a chest of the shop.</summary>
    public static List<OddsOfRank> Of(ItemInfo.ItemID chest) => UtilitiesForWebserviceOffline.TableOf(chest) switch
    {
        null => [],
        { shipShardItem.rewards.Count: > 0 } stones => OfStones(stones.shipShardItem, stones.Stones),
        { event01ShipChestInfo.rewards.Count: > 0 } stones => OfStones(stones.event01ShipChestInfo, stones.Stones),
        { rewardPetDropRate: > 0 } drones => OfDrones(new GachaControllerV2().CreatePoolGachaForOtherPanel(drones.poolRewardPet, drones.groupRarity)),
        var gear => OfGear(gear),
    };

    /// <summary>First the stars are drawn, then the drone.</summary>
    public static List<OddsOfRank> OfDrones(List<GachaControllerV2.GroupPetGacha> pool)
    {
        double all = pool.Sum(group => group.weight);
        return Ranked(pool.Select(group => (group.Star, group.weight / all, Shares(group.listWeightInfo, drone => drone.customWeight,
            drone => new WSRewardData(new WSPetDetail { petType = drone.petID, levelEvolution = group.Star })))));
    }

    /// <summary>How many it takes on average until the best rank comes, when it is sure after so many.</summary>
    public static double Average(double share, int sureAfter) => share <= 0 ? sureAfter : (1 - Math.Pow(1 - share, sureAfter)) / share;

    private static List<OddsOfRank> OfGear(RewardCollectInfo table)
    {
        double all = table.gradeEquipmentRateInfo.levelValue.Sum();
        return Ranked(table.gradeEquipmentRateInfo.levelValue.Select((weight, i) => (i + 1, weight / all, Shares(table.poolRewardEquipment, piece => piece.weight,
            piece => new WSRewardData(new EquipmentItemData(piece.equipmentType, (Rarity)i))))));
    }

    /// <summary>
    /// Several ships come out of a chest, no one twice. Who comes first makes the others likelier. Ships of one grade and rate are alike, so it is
    /// enough to follow how many of each kind have come: who it was would take minutes to follow through more than a few draws.
    /// </summary>
    private static List<OddsOfRank> OfStones(RewardShipShardInfo table, List<RewardEvent01ShipChestInfoRow> rows)
    {
        var kinds = rows.GroupBy(row => (Rank: ShipOf(row)!.basicRarity, Rate: (double)row.rate)).Select(group => (group.Key.Rank, group.Key.Rate, Rows: group.ToList())).ToList();
        // After each draw: the chance that so many of each kind have come.
        var states = new Dictionary<string, (int[] Come, double Chance)> { [""] = (new int[kinds.Count], 1) };
        for (int draw = 0; draw < Math.Min(table.numTypePerOpen, rows.Count); draw++)
        {
            var next = new Dictionary<string, (int[] Come, double Chance)>();
            foreach (var (come, chance) in states.Values)
            {
                double left = kinds.Select((_, i) => Weight(i, come)).Sum();
                for (int i = 0; i < kinds.Count; i++)
                {
                    if (come[i] == kinds[i].Rows.Count)
                        continue;
                    int[] then = [.. come];
                    then[i]++;
                    string key = string.Join(',', then);
                    next[key] = (then, next.GetValueOrDefault(key).Chance + chance * Weight(i, come) / left);
                }
            }
            states = next;
        }
        return
        [
            .. kinds.Select((kind, i) => (kind.Rank, kind.Rows, Place: i)).GroupBy(kind => kind.Rank).OrderByDescending(rank => rank.Key).Select(rank => new OddsOfRank(
                rank.Key,
                states.Values.Where(state => rank.Any(kind => state.Come[kind.Place] > 0)).Sum(state => state.Chance),
                [.. rank.SelectMany(kind => kind.Rows, (kind, row) => new Chance(new(row.itemId, row.quantity), states.Values.Sum(state => state.Chance * state.Come[kind.Place]) / kind.Rows.Count))])),
        ];

        double Weight(int kind, int[] come) => (kinds[kind].Rows.Count - come[kind]) * kinds[kind].Rate;
    }

    private static IMountInfo? ShipOf(RewardEvent01ShipChestInfoRow row) => GameInformation.instance.GetMountInfoByItemId(row.itemId);

    /// <summary>Within their rank.</summary>
    private static IEnumerable<Chance> Shares<T>(List<T> things, Func<T, float> weightOf, Func<T, WSRewardData> make)
    {
        double all = things.Sum(thing => (double)weightOf(thing));
        return things.Where(thing => weightOf(thing) > all * Never).Select(thing => new Chance(make(thing), weightOf(thing) / all));
    }

    private static List<OddsOfRank> Ranked(IEnumerable<(int Rank, double Share, IEnumerable<Chance> Things)> ranks) =>
    [
        .. ranks.Where(rank => rank.Share > 0).OrderByDescending(rank => rank.Rank)
            .Select(rank => new OddsOfRank(rank.Rank, rank.Share, [.. rank.Things.Select(thing => thing with { Share = thing.Share * rank.Share }).OrderByDescending(thing => thing.Share)])),
    ];
}
