/*
 * Draws from the game's reward tables many times and checks what comes out. Run makes one
 * instance, sends it through the groups in turn and returns it with Report and Problems filled.
 * Eggs, equipment grades and boxes go through Compare, which holds the counts against the weights.
 * Soul stones, the daily shop and the rewards after battles are checked only for missing or empty
 * results.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Opens every egg, chest, box and shop many times and compares what came out with what the tables promise.</summary>
public sealed class RewardRolls
{
    /// <summary>Shares may miss their weight by this much, in standard deviations.</summary>
    private const float Tolerance = 5;

    /// <summary>
    /// Full number for each weighted table and soul stone chest. The shop takes a twentieth, at
    /// least one, and the battle rewards a tenth: 10,000 makes 500 and 1,000.
    /// </summary>
    private readonly int draws;

    private RewardRolls(int draws) => this.draws = draws;

    /// <summary>One line for each table, with the shares that came out and in brackets those that should.</summary>
    public List<string> Report { get; } = [];

    /// <summary>
    /// One sentence for each failed check; empty when all have passed.
    /// </summary>
    public List<string> Problems { get; } = [];

    public static RewardRolls Run(int draws = 10_000)
    {
        var rolls = new RewardRolls(draws);
        rolls.Eggs();
        rolls.SoulStones();
        rolls.Boxes();
        rolls.Shops();
        rolls.AfterBattles();
        return rolls;
    }

    private void Eggs()
    {
        foreach (string name in Sheet.drones.Keys)
        {
            var table = Table(name);
            // The star count of the drone serves as its place, so groupRarity needs one weight for
            // each star from 1 on. A draw without a drone becomes 0, which Compare reports.
            Compare(name, table!.groupRarity, () => table.GetPetType(null)?.pet.levelEvolution ?? 0);
        }
        foreach (string name in Sheet.equipment.Keys)
        {
            var table = Table(name);
            // One draw is enough here, as this asks only whether a piece comes at all; the shares
            // of the grades are compared next.
            if (table!.GetEquipmentType(null) == ItemInfo.ItemID.none)
                Problems.Add($"{name} gives no equipment");
            Compare(name, table.gradeEquipmentRateInfo.levelValue, () => table.gradeEquipmentRateInfo.GetGrade());
        }
    }

    private void SoulStones()
    {
        foreach (string name in Sheet.soulStones.Keys)
        {
            var table = Table(name);
            // A table with event rewards listed is drawn by the event's method, any other by the
            // usual one.
            bool isEvent = table!.event01ShipChestInfo.rewards.Count > 0;
            var seen = new Dictionary<int, int>();
            for (int i = 0; i < draws; i++)
            {
                var rewards = isEvent ? table.GetEvent01ShipShardReward(-1, 0, null) : table.GetShipShard(-1, 0, null);
                foreach (var reward in rewards)
                {
                    int grade = GameInformation.instance.GetMountInfoByItemId(reward.item.infoId)!.basicRarity;
                    seen[grade] = seen.GetValueOrDefault(grade) + 1;
                }
            }
            // Shares are of rewards, not of draws, since one draw can hold several. If nothing
            // came, the report line stays bare and all three grades below become problems.
            int total = seen.Values.Sum();
            Report.Add($"{name}: " + string.Join(", ", seen.OrderBy(pair => pair.Key).Select(pair => $"grade {pair.Key} {Percent(pair.Value, total)}")));
            for (int grade = 1; grade <= 3; grade++)
            {
                if (!seen.ContainsKey(grade))
                    Problems.Add($"{name} never gives soul stones of a ship of grade {grade}");
            }
        }
    }

    private void Boxes()
    {
        foreach (var egg in Sheet.boxes.Keys)
        {
            var design = GameInformation.instance.listResourceInfo.GetTimeBoxDesign(egg);
            for (int i = 0; i < design!.pool.Count; i++)
            {
                var rows = design.pool[i].rewards;
                // IndexOf answers -1 when no row was drawn, so adding 1 turns that into place 0
                // and the first row into place 1. The naming function takes the 1 off again.
                Compare($"{egg} {Terms.Get(design.poolName[i])}", [.. rows.Select(row => row.weight)], () => rows.IndexOf(Weightable.Randomize(rows)!) + 1,
                    place => rows[place - 1].GetCurrentReward().ToString());
            }
        }
    }

    private void Shops()
    {
        var shop = GameInformation.instance.shopInfo.dailyShopInfo;
        for (int i = 0; i < Math.Max(1, draws / 20); i++)
        {
            var offers = shop.GenerateListDailyItemData();
            // FindIndex gives -1 when each offer is whole, and a missing list counts as 0. The
            // message adds 1: a bad offer at index 2 is called pack 3, and a missing list pack 1.
            int bad = offers?.FindIndex(offer => offer.maxPacks == 0 || offer.listPrices.Contains(null!) || offer.listItems.Exists(IsEmpty)) ?? 0;
            if (offers != null && bad < 0)
                continue;
            Problems.Add($"the daily shop's pack {bad + 1} is broken");
            return;
        }
        // Reached only if no list was broken; the line shows one more, freshly generated.
        Report.Add("Daily shop: " + string.Join(" | ",
            shop.GenerateListDailyItemData()!.Select(offer => string.Join(", ", offer.listItems.Zip(offer.listPrices, (item, price) => $"{item} for {price}")))));
    }

    private void AfterBattles()
    {
        Expect("the chest after a battle", () => GameInformation.instance.gamePlayAdditionalRewardInfo.GenerateRewards(1000));
        Expect("the gift box of the endless mode", GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.GenerateRewards);

        void Expect(string name, Func<List<WSRewardData>> open)
        {
            for (int i = 0; i < draws / 10; i++)
            {
                // The first empty reward ends the check with a problem and no report line;
                // otherwise one further opening is shown as a sample.
                if (!open().Exists(IsEmpty))
                    continue;
                Problems.Add($"{name} can hold nothing");
                return;
            }
            Report.Add($"{name}: " + string.Join(", ", open()));
        }
    }

    private static ChestSheet Sheet => Assets.Load<ChestSheet>("chests")!;

    private static RewardCollectInfo? Table(string name) => Assets.Load<RewardCollectInfo>("DataObject/RewardCollect/" + name);

    /// <summary>
    /// Equipment must also carry its piece; for other kinds only the reward itself is looked at.
    /// </summary>
    private static bool IsEmpty(WSRewardData reward) => reward == null || reward.type == WSRewardData.RewardType.equipment && reward.equipment == null;

    private static string Percent(float part, float total) => (100 * part / total).ToString("0.#", CultureInfo.InvariantCulture) + "%";

    /// <summary>The draw answers with a place from 1 on, 0 for nothing.</summary>
    private void Compare(string name, IReadOnlyList<float> weights, Func<int> draw, Func<int, string>? nameOf = null)
    {
        // One slot more than there are weights: slot 0 counts draws that gave nothing, and slot n
        // belongs to weights[n - 1]. A place beyond the last weight throws.
        int[] seen = new int[weights.Count + 1];
        for (int i = 0; i < draws; i++)
            seen[draw()]++;
        float total = weights.Sum();
        if (total <= 0 || seen[0] > 0)
            Problems.Add($"{name} can give nothing");
        var parts = new List<string>();
        for (int place = 1; place <= weights.Count; place++)
        {
            float share = weights[place - 1] / total, expected = share * draws;
            string what = nameOf?.Invoke(place) ?? $"{place} stars";
            // Only named entries must have a weight; a star rank with weight 0 is allowed.
            if (weights[place - 1] <= 0 && nameOf != null)
                Problems.Add($"{name}: {what} can never be drawn");
            // A count of n draws with share p has a standard deviation of sqrt(n * p * (1 - p)).
            // For 10,000 draws and a share of 0.25 that is about 43.3 around 2,500, so 2,283 to
            // 2,717 pass. The added 1 keeps a tiny share from failing over a single lucky draw.
            if (MathF.Abs(seen[place] - expected) > Tolerance * MathF.Sqrt(expected * (1 - share)) + 1)
                Problems.Add($"{name}: {what} came {seen[place]} times in {draws}, not about {expected:0}");
            parts.Add($"{what} {Percent(seen[place], draws)} ({Percent(weights[place - 1], total)})");
        }
        Report.Add($"{name}: {string.Join(", ", parts)}");
    }
}
