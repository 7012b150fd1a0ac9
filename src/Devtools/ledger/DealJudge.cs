namespace Cindertide.Devtools;

/// <summary>Takes one deal, and compares what has changed with what it shows.</summary>
public sealed class DealJudge
{
    private readonly Deal deal;
    private readonly HashSet<string> unopened = Possessions.Unopened;
    private readonly float[] values;

    public DealJudge(Deal deal)
    {
        this.deal = deal;
        values = [.. deal.Changes.Select(change => change.Now())];
        Before = After = Owned;
    }

    public Possessions Before { get; }

    public Possessions After { get; private set; }

    /// <summary>What there is by now.</summary>
    public Possessions Owned => Possessions.Now(unopened);

    public List<string> Faults { get; } = [];

    /// <summary>Exactly the price is in the purse. Some prices follow what is there.</summary>
    /// <param name="find">The deal as it stands.</param>
    public static Deal Fund(Func<Deal> find)
    {
        var deal = find();
        for (int i = 0; i < 3 && deal.IsOpen; i++)
        {
            foreach (var item in Purse.Sum(deal.Price).Select(part => part.item).Where(item => item != null))
            {
                int missing = item.quantity - Purse.Of(item.infoId);
                if (missing > 0)
                    DataManager.Instance.inventoryData.AddStackableItem(item.infoId, missing);
                else if (missing < 0)
                    Purse.Pay([new(item.infoId, -missing)], "", new());
            }
            deal = find();
        }
        return deal;
    }

    /// <summary>Whether the player got it. Who is refused keeps all.</summary>
    public bool Take()
    {
        bool isOpen = deal is { IsOpen: true, Missing: null }, isStep = deal.IsStep;
        var given = deal.Take();
        After = Owned;
        if (given == null && isOpen)
            Faults.Add("is open and can be paid, but nobody gets it");
        if (given != null && !isOpen)
            Faults.Add("is closed or cannot be paid, and can be had all the same");
        if (given != null && !isStep)
            Compare(given, After.Since(Before.With(deal.Price, -1).With(given, 1)));
        else if (After.Since(Before) is not "" and var difference)
            Faults.Add(isStep ? "changes something before its last step" : $"is refused, and changes something: {difference}");
        return given != null;
    }

    private void Compare(List<WSRewardData> given, string difference)
    {
        if (difference != "")
            Faults.Add($"changes more or less than it says: {difference}");
        if (deal.Goods.Count + deal.Changes.Count == 0 && !deal.IsNeedless)
            Faults.Add("does not show what it brings");
        var missing = deal.Goods.ConvertAll(CountOf);
        foreach (var thing in given)
        {
            int place = PlaceOf(good => Describe(good) == Describe(thing));
            if (place < 0)
                place = PlaceOf(good => CanBecome(good, thing));
            // A chest that is opened at once holds the stones of several ships.
            if (place < 0)
                place = deal.Goods.FindIndex(good => good.item?.infoId is ItemInfo.ItemID.shipShardChest1 or ItemInfo.ItemID.event01ShipShardChest && CanBecome(good, thing));
            if (place < 0)
                Faults.Add($"brings {Describe(thing)}, which it does not show");
            else
                missing[place] -= CountOf(thing);
        }
        for (int i = 0; i < missing.Count && deal.Draw == null; i++)
        {
            // Who is full by now gets what fits.
            if (missing[i] > 0 && (deal.Goods[i].item is not { } item || Purse.RoomFor(item.infoId) > 0))
                Faults.Add($"shows {Describe(deal.Goods[i])} and brings {missing[i]} less");
        }
        foreach (var (change, former) in deal.Changes.Zip(values))
        {
            if (change.Flows ? change.Now() == former : change.Now() != change.Then && (change.Chance >= 1 || change.Now() != former))
                Faults.Add($"leads from {former} to {change.Now()} {change.Term}, not to {change.Then}");
        }

        // Of a draw any of the goods can come, and more than once.
        int PlaceOf(Predicate<WSRewardData> isMeant) => Enumerable.Range(0, missing.Count).FirstOrDefault(i => (deal.Draw != null || missing[i] > 0) && isMeant(deal.Goods[i]), -1);
    }

    private static int CountOf(WSRewardData thing) => thing.item?.quantity ?? Math.Max(Math.Max(thing.petCount, thing.equipmentCount), 1);

    /// <summary>"gold:30", "Pet_03:0 with 2 stars".</summary>
    private static string Describe(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.pet => $"{thing} with {thing.pet.levelEvolution} stars",
        WSRewardData.RewardType.equipment => $"{thing.equipment?.rarity} {thing}",
        _ => thing.ToString(),
    };

    /// <summary>A random reward is shown as itself.</summary>
    private static bool CanBecome(WSRewardData good, WSRewardData thing)
    {
        const int draws = 3000;
        var drawn = ClaimRewardHelper.Instance.ValidateListRewards([good]);
        // One certain piece of many is too rare to come again.
        Func<WSRewardData, string> tell = good.item is { infoId: var chest } && (ItemInfo.IsChestInShop(chest) || ItemInfo.IsItemOldChest(chest)) ? StarsOf : Describe;
        return (drawn is not [var same] || same != good)
            && Enumerable.Range(0, draws).SelectMany(_ => ClaimRewardHelper.Instance.ValidateListRewards([good])).Any(one => tell(one) == tell(thing));
    }

    private static string StarsOf(WSRewardData thing) => $"{thing.type} {thing.pet?.levelEvolution} {thing.equipment?.rarity}";
}
