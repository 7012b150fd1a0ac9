namespace Cindertide.Game;

/// <summary>One thing that can come out, and how likely that is: 0 to 1.</summary>
public sealed record Chance(WSRewardData Thing, double Share);

/// <summary>Things of one rank. <paramref name="Share"/> is the chance that any of them comes out.</summary>
/// <param name="Rank">Stars of drones and gear, grades of ships.</param>
public sealed record OddsOfRank(int Rank, double Share, List<Chance> Things);

/// <summary>What one egg or chest can hold, worked out from the very tables that are drawn from, events included. The best rank stands first.</summary>
public static class Odds
{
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
    /// Several ships come out of a chest, no one twice. Who comes first makes the others likelier, so each way in which the ships can follow each
    /// other counts with its chance.
    /// </summary>
    private static List<OddsOfRank> OfStones(RewardShipShardInfo table, List<RewardEvent01ShipChestInfoRow> rows)
    {
        double[] chances = new double[rows.Count];
        var ofRanks = new Dictionary<int, double>();
        var drawn = new List<int>();
        Follow(1, rows.Sum(row => row.rate));
        return
        [
            .. rows.Select((row, i) => (Row: row, Chance: chances[i])).GroupBy(entry => ShipOf(entry.Row)!.basicRarity).OrderByDescending(group => group.Key)
                .Select(group => new OddsOfRank(group.Key, ofRanks[group.Key], [.. group.Select(entry => new Chance(new(entry.Row.itemId, entry.Row.quantity), entry.Chance))])),
        ];

        void Follow(double chance, double left)
        {
            if (drawn.Count == Math.Min(table.numTypePerOpen, rows.Count))
            {
                foreach (int rank in drawn.Select(i => ShipOf(rows[i])!.basicRarity).Distinct())
                    ofRanks[rank] = ofRanks.GetValueOrDefault(rank) + chance;
                return;
            }
            for (int i = 0; i < rows.Count; i++)
            {
                if (drawn.Contains(i))
                    continue;
                double here = chance * rows[i].rate / left;
                chances[i] += here;
                drawn.Add(i);
                Follow(here, left - rows[i].rate);
                drawn.RemoveAt(drawn.Count - 1);
            }
        }
    }

    private static IMountInfo? ShipOf(RewardEvent01ShipChestInfoRow row) => GameInformation.instance.GetMountInfoByItemId(row.itemId);

    /// <summary>Within their rank.</summary>
    private static IEnumerable<Chance> Shares<T>(List<T> things, Func<T, float> weightOf, Func<T, WSRewardData> make)
    {
        double all = things.Sum(thing => (double)weightOf(thing));
        return things.Where(thing => weightOf(thing) > 0).Select(thing => new Chance(make(thing), weightOf(thing) / all));
    }

    private static List<OddsOfRank> Ranked(IEnumerable<(int Rank, double Share, IEnumerable<Chance> Things)> ranks) =>
    [
        .. ranks.Where(rank => rank.Share > 0).OrderByDescending(rank => rank.Rank)
            .Select(rank => new OddsOfRank(rank.Rank, rank.Share, [.. rank.Things.Select(thing => thing with { Share = thing.Share * rank.Share }).OrderByDescending(thing => thing.Share)])),
    ];
}
