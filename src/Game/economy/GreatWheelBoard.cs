using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A prize on the wheel.</summary>
public sealed class GachaWheelSlotData
{
    public WSRewardData Reward;

    /// <summary>1 for the best.</summary>
    public int Rank;

    public bool IsClaimed;

    /// <summary>Counted from 0 at the top, clockwise.</summary>
    public int Cabin;

    /// <summary>Comes to the front when the other prize of the cabin is gone.</summary>
    public bool IsBehind;
}

/// <summary>Hangs the prizes of an entry into the cabins: two into each, and those of one spin far apart.</summary>
public static class GreatWheelBoard
{
    public const int Cabins = 10;

    /// <summary>Of one spin.</summary>
    private const int GroupSize = GachaWheelLevelDefine.GACHA_STEP;

    /// <summary>The golden ones at the top and at the bottom carry the best.</summary>
    private static readonly int[] golden = [0, 5];

    private static readonly int[] plain = [.. Enumerable.Range(0, Cabins).Except(golden)];

    /// <summary>Numbers of prizes by cabin, the front one before the one behind it; what is left over follows.</summary>
    public static List<int> SpecialSort(IReadOnlyList<int> nums)
    {
        var sorted = Enumerable.Range(0, Cabins).Select(cabin => nums.Contains(cabin) ? cabin : cabin + Cabins).Where(nums.Contains).ToList();
        return [.. sorted, .. nums.Except(sorted)];
    }

    public static List<GachaWheelSlotData> Fill(GachaWheelLevelDefine level)
    {
        List<GachaWheelSlotData> slots = [.. (level.GenerateGachaResult() ?? []).Select(item => new GachaWheelSlotData { Reward = Concrete(item.ConvertToWSReward()), Rank = item.RewardItem.rank })];
        Hang(slots, World.Current.Random);
        return slots;
    }

    /// <summary>Front places go first, so that what is behind never belongs to an earlier spin than what hides it.</summary>
    public static void Hang(List<GachaWheelSlotData> slots, Rng random)
    {
        var best = BestOf(slots);
        int[][] cabins = [[.. golden], [.. golden]];
        Array.ForEach(cabins, random.Shuffle);
        for (int i = 0; i < best.Count; i++)
            Put(slots[best[i]], cabins[i / golden.Length][i % golden.Length], isBehind: i >= golden.Length);
        var taken = new int[Cabins];
        foreach (int[] group in Enumerable.Range(0, slots.Count).Except(best).GroupBy(place => place / GroupSize).Select(places => places.ToArray()))
        {
            random.Shuffle(group);
            int[] order = [.. plain];
            random.Shuffle(order);
            var used = new HashSet<int>();
            foreach (int place in group)
            {
                int cabin = order.Where(cabin => taken[cabin] < 2).OrderBy(used.Contains).First();
                used.Add(cabin);
                Put(slots[place], cabin, isBehind: taken[cabin]++ > 0);
            }
        }
    }

    /// <summary>The four best in the order of the spins. No spin but the last takes more than two of them off: then the next ones come in.</summary>
    public static List<int> BestOf(List<GachaWheelSlotData> slots)
    {
        List<int> best = [.. Enumerable.Range(0, slots.Count).OrderBy(place => slots[place].Rank).Take(2 * golden.Length).Order()];
        for (int group = 0; group < slots.Count / GroupSize - 1; group++)
        {
            var tooMany = best.FindAll(place => place / GroupSize == group).Skip(golden.Length).ToList();
            if (tooMany.Count == 0)
                continue;
            best.RemoveAll(tooMany.Contains);
            best.AddRange(Enumerable.Range((group + 1) * GroupSize, GroupSize).Except(best).Take(tooMany.Count).ToList());
            break;
        }
        return [.. best.Order()];
    }

    private static void Put(GachaWheelSlotData slot, int cabin, bool isBehind) => (slot.Cabin, slot.IsBehind) = (cabin, isBehind);

    /// <summary>The player sees which ship's stones hang there.</summary>
    private static WSRewardData Concrete(WSRewardData reward) => ClaimRewardHelper.Instance.ValidateListRewards([reward]) is [var drawn] ? drawn : reward;
}
