using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A feature with deals, and how to get them.</summary>
public sealed record DealSource(string Name, Func<IEnumerable<Deal>> All, Action Prepare)
{
    public static DealSource Of<T>() where T : IDeals => new(typeof(T).Name, T.All, T.Prepare);

    /// <summary>The same deal in another run, or as it stands after something has happened.</summary>
    public Deal? Find(string name) => All().FirstOrDefault(deal => deal.ToString() == name);

    /// <summary>What the player can get, and for how much.</summary>
    public string Shown => string.Join('\n', All().Select(deal => $"{deal} {(deal.IsOpen ? $"is open {deal.Left?.Invoke()} for {string.Join(", ", deal.Price)}" : "is closed")}"));
}

/// <summary>
/// One deal as its player meets it: with too little in the purse, with just enough, with a full bag, and with a program that
/// ends after any of the saves on the way.
/// </summary>
internal sealed class DealTrial(DealSource source, string name, bool isFull) : ISaveWitness
{
    /// <summary>After so many frames each save that was asked for is on disk.</summary>
    private const int settled = 90;

    /// <summary>For what can be had some times a day.</summary>
    private const int mostInARow = 30;

    private const int mostDaysToWait = 8;

    private static readonly DateTime noon = new(2026, 3, 10, 16, 0, 0);

    private readonly List<string> saved = [];

    /// <summary>What was there at first.</summary>
    private HashSet<string> unopened = [];

    public List<string> Faults { get; } = [];

    public override string ToString() => isFull ? $"{name} with a full bag" : name;

    /// <summary>The folder from which the next trial can go on; null when the deal was closed or a fault was found.</summary>
    public string? Run(string start)
    {
        string shown, broken = "";
        Possessions before, after;
        using (var world = StartGame(Ledger.Copy(start)))
        {
            if (source.Find(name) is not { IsOpen: true } deal)
            {
                if (source.Find(name) is { IsFree: false, BringsSomething: false, IsNeedless: false, Changes.Count: 0 } empty && empty.Left?.Invoke() is null or > 0)
                    Faults.Add("does not show what it brings");
                RefuseWithoutTrace("closed");
                return null;
            }
            if (isFull)
                FillUp();
            deal = Fund(deal);
            foreach (var part in deal.Price.Where(part => part.item != null))
            {
                Purse.Pay([new(part.item!.infoId, 1)], "", new());
                RefuseWithoutTrace($"open, but {part.item.infoId} is short");
                DataManager.Instance.inventoryData.AddStackableItem(part.item.infoId, 1);
            }

            DataManager.Save(saveInBackground: false, forceSave: true);
            unopened = Possessions.Unopened;
            before = Owned();
            world.Set<ISaveWitness>(this);
            float[] values = [.. deal.Changes.Select(change => change.Now())];
            bool isStep = deal.IsStep;
            var given = deal.Take();
            after = Owned();
            if (given == null)
                Faults.Add("is open and can be paid, but nobody gets it");
            else if (!isStep)
                Compare(deal, given, values, after.Since(before.With(deal.Price, -1).With(given, 1)));
            else if (after.Since(before) != "")
                Faults.Add("changes something before its last step");
            if (deal.Take() != null)
                Faults.Add("can be taken a second time");
            for (int frame = 0; frame < settled; frame++)
                world.Frame();
            if (Owned().Since(after) is not "" and var later)
                Faults.Add($"goes on when it is over: {later}");
            shown = source.Shown;
            Faults.AddRange(world.Log.Errors.Select(error => $"reports {error}"));
        }
        if (saved.Count == 0)
            Faults.Add("is not saved");
        foreach (string folder in saved)
        {
            using var world = StartGame(folder);
            if (Owned().Since(after) is not "" and var difference && (folder == saved[^1] || Owned().Since(before) != ""))
                broken = $"is not the same when the program ends on the way: {difference}";
            else if (folder == saved[^1] && source.Shown != shown)
                broken = $"is another one after the next start:\n{shown}\nbecame\n{source.Shown}";
        }
        if (broken != "")
            Faults.Add(broken);
        return Faults.Count == 0 ? saved[^1] : null;
    }

    /// <summary>What is used up, and says when it comes again, is there then.</summary>
    public void ComeAgain(string start)
    {
        DateTime day;
        TimeSpan wait;
        List<(ItemInfo.ItemID Item, int Quantity)> promised;
        string folder = Ledger.Copy(start);
        using (StartGame(folder))
        {
            for (int i = 0; i < mostInARow && source.Find(name) is { IsOpen: true } deal; i++)
                Fund(deal).Take();
            if (source.Find(name) is not { IsOpen: false, Next: { } next } closed)
                return;
            promised = AmountsOf(closed);
            (day, wait) = (next(), TimeLeft.Until(next()));
            if (wait <= TimeSpan.Zero || wait.TotalDays > mostDaysToWait)
                return;
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        using (StartGame(folder, noon + wait + TimeSpan.FromMinutes(1)))
        {
            ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
            // Some want to be earned as well.
            source.Prepare();
            if (source.Find(name) is not { } again)
                return;
            if (!again.IsOpen)
                Faults.Add(FormattableString.Invariant($"says that it comes again on {day:d MMMM}, and is still closed then"));
            var brought = AmountsOf(again);
            // Other goods are another day's; the same ones in another number were never true.
            if (promised.Select(good => good.Item).SequenceEqual(brought.Select(good => good.Item)) && !promised.SequenceEqual(brought))
                Faults.Add($"shows {string.Join(", ", promised)} while it is waited for, and then brings {string.Join(", ", brought)}");
        }
    }

    /// <summary>A festival can add to packs of the store meanwhile.</summary>
    private static List<(ItemInfo.ItemID Item, int Quantity)> AmountsOf(Deal deal) => deal.Draw != null || deal.Product != null ? []
        : [.. deal.Goods.Where(good => good.item != null).Select(good => (good.item.infoId, good.item.quantity))];

    void ISaveWitness.OnSaved(string? folder) => saved.Add(Ledger.Copy(folder!));

    /// <summary>As the program does it with the files of a folder. The clock stands, at noon if nothing else is said.</summary>
    internal static World StartGame(string folder, DateTime? time = null)
    {
        var world = new World(seed: 1);
        world.Clock.Trusted = () => time ?? noon;
        DataManager.Init(folder);
        ApplicationManager.StartSeasons();
        // By the calendar it never meets the fireworks.
        if (DataManager.Instance.metaEvent_RoadGift is { } tree)
            ApplicationManager.BeginSeason(tree.myType, tree.OperatingSeason);
        return world;
    }

    private Possessions Owned() => Possessions.Now(unopened);

    private void RefuseWithoutTrace(string why)
    {
        string before = DataManager.GenerateDataJsonString();
        if (source.Find(name)?.Take() != null)
            Faults.Add($"is {why}, and can be had all the same");
        else if (DataManager.GenerateDataJsonString() != before)
            Faults.Add($"is {why}, but something has changed");
    }

    /// <summary>Exactly the price is in the purse. Some prices follow what is there.</summary>
    private Deal Fund(Deal deal)
    {
        for (int i = 0; i < 3; i++)
        {
            foreach (var item in deal.Price.Select(part => part.item).Where(item => item != null))
            {
                int missing = item!.quantity - Purse.Of(item.infoId);
                if (missing > 0)
                    DataManager.Instance.inventoryData.AddStackableItem(item.infoId, missing);
                else if (missing < 0)
                    Purse.Pay([new(item.infoId, -missing)], "", new());
            }
            deal = source.Find(name)!;
        }
        return deal;
    }

    private void Compare(Deal deal, List<WSRewardData> given, float[] values, string difference)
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
            if (place < 0)
                Faults.Add($"brings {Describe(thing)}, which it does not show");
            else
                missing[place] -= CountOf(thing);
        }
        for (int i = 0; i < missing.Count && deal.Draw == null; i++)
        {
            if (missing[i] > 0)
                Faults.Add($"shows {Describe(deal.Goods[i])} and brings {missing[i]} less");
        }
        foreach (var (change, former) in deal.Changes.Zip(values))
        {
            if (change.Now() != change.Then && (change.Chance >= 1 || change.Now() != former))
                Faults.Add($"leads from {former} to {change.Now()} {change.Term}, not to {change.Then}");
        }

        // Of a draw any of the goods can come, and more than once.
        int PlaceOf(Predicate<WSRewardData> isMeant) => Enumerable.Range(0, missing.Count).FirstOrDefault(i => (deal.Draw != null || missing[i] > 0) && isMeant(deal.Goods[i]), -1);
    }

    private static int CountOf(WSRewardData thing) => thing.item?.quantity ?? 1;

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
        return drawn is not [var same] || same != good
            ? Enumerable.Range(0, draws).SelectMany(_ => ClaimRewardHelper.Instance.ValidateListRewards([good])).Any(one => Describe(one) == Describe(thing))
            : false;
    }

    /// <summary>No place is left in the hangar, the bag and the nests.</summary>
    private static void FillUp()
    {
        var save = DataManager.Instance;
        while (save.petData.totalPetSlotsEmpty > 0)
            save.petData.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        while (save.inventoryData.totalEquipmentSlotsEmpty > 0)
            save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Common), null);
        while (save.inventoryData.eggStoreData.numberOfEmptySlot > 0)
            save.inventoryData.eggStoreData.AddEgg(ItemInfo.ItemID.silverEgg, save.mountData.currentMountType);
    }
}
