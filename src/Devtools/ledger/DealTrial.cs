namespace Cindertide.Devtools;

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
/// <param name="told">Errors that others have reported: they are no deal's own.</param>
internal sealed class DealTrial(DealSource source, string name, bool isFull, HashSet<string> told) : ISaveWitness
{
    /// <summary>After so many frames each save that was asked for is on disk.</summary>
    private const int Settled = 90;

    /// <summary>For what can be had some times a day.</summary>
    private const int MostInARow = 30;

    private const int MostDaysToWait = 8;

    private readonly List<string> saved = [];

    public List<string> Faults { get; } = [];

    public override string ToString() => isFull ? $"{name} with a full bag" : name;

    /// <summary>The folder from which the next trial can go on; null when the deal was closed or a fault was found.</summary>
    public string? Run(string start)
    {
        string shown, broken = "";
        DealJudge judge;
        using (var world = Ledger.StartGame(Ledger.Copy(start)))
        {
            if (source.Find(name) is not { IsOpen: true } deal)
            {
                if (source.Find(name) is { IsFree: false, BringsSomething: false, IsNeedless: false, Changes.Count: 0 } empty && empty.Left?.Invoke() is null or > 0)
                    Faults.Add("does not show what it brings");
                RefuseWithoutTrace("closed");
                return null;
            }
            if (isFull)
                DealStates.FillUp();
            deal = Fund();
            foreach (var part in deal.Price.Where(part => part.item != null))
            {
                Purse.Pay([new(part.item!.infoId, 1)], "", new());
                RefuseWithoutTrace($"open, but {part.item.infoId} is short");
                DataManager.Instance.inventoryData.AddStackableItem(part.item.infoId, 1);
            }

            DataManager.Save(saveInBackground: false, forceSave: true);
            judge = new(deal);
            world.Set<ISaveWitness>(this);
            judge.Take();
            Faults.AddRange(judge.Faults);
            if (deal.Take() != null)
                Faults.Add("can be taken a second time");
            for (int frame = 0; frame < Settled; frame++)
                world.Frame();
            if (judge.Owned.Since(judge.After) is not "" and var later)
                Faults.Add($"goes on when it is over: {later}");
            shown = source.Shown;
            Faults.AddRange(world.Log.Errors.Select(error => $"reports {error}").Where(told.Add));
        }
        if (saved.Count == 0)
            Faults.Add("is not saved");
        foreach (string folder in saved)
        {
            using var world = Ledger.StartGame(folder);
            if (judge.Owned.Since(judge.After) is not "" and var difference && (folder == saved[^1] || judge.Owned.Since(judge.Before) != ""))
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
        using (Ledger.StartGame(folder))
        {
            for (int i = 0; i < MostInARow && source.Find(name) is { IsOpen: true }; i++)
                Fund().Take();
            if (source.Find(name) is not { IsOpen: false, Next: { } next } closed)
                return;
            promised = AmountsOf(closed);
            (day, wait) = (next(), TimeLeft.Until(next()));
            if (wait <= TimeSpan.Zero || wait.TotalDays > MostDaysToWait)
                return;
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        using (Ledger.StartGame(folder, Ledger.Noon + wait + TimeSpan.FromMinutes(1)))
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

    private Deal Fund() => DealJudge.Fund(() => source.Find(name)!);

    private void RefuseWithoutTrace(string why)
    {
        string before = DataManager.GenerateDataJsonString();
        if (source.Find(name)?.Take() != null)
            Faults.Add($"is {why}, and can be had all the same");
        else if (DataManager.GenerateDataJsonString() != before)
            Faults.Add($"is {why}, but something has changed");
    }
}
