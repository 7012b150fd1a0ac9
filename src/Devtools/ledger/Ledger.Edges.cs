namespace Cindertide.Devtools;

// What one ordinary sample of each kind does not show.
public sealed partial class Ledger
{
    /// <summary>Every ship, drone and piece of gear through all its steps, and all deals with players who are full, complete or at an end.</summary>
    public IEnumerable<LedgerLine> RunEdges()
    {
        string player = MakePlayer();
        return GrowthTrials.Run(() => StartGame(Copy(player))).Concat(DealStates.All.Select(state => Try(state.Name, state.Enter, player))).Append(LastEvening.Run(player));
    }

    private static LedgerLine Try(string state, Action enter, string player)
    {
        int count = 0, taken = 0;
        List<string> faults = [];
        foreach (var source in Sources)
        {
            using var world = StartGame(Copy(player));
            source.Prepare();
            enter();
            var names = source.All().GroupBy(deal => deal.Kind, deal => deal.ToString()).SelectMany(kind => kind.Distinct().Where((_, i) => i % (1 + kind.Count() / MostOfAKind) == 0)).ToList();
            foreach (string name in names)
            {
                count++;
                enter();
                if (source.Find(name) is not { IsOpen: true })
                    continue;
                DealJudge.Fund(() => source.Find(name)!);
                enter();
                if (source.Find(name) is not { IsOpen: true, Missing: null } deal)
                    continue;
                var judge = new DealJudge(deal);
                taken += judge.Take() ? 1 : 0;
                faults.AddRange(judge.Faults.Select(fault => $"{name}: {fault}"));
            }
            faults.AddRange(world.Log.Errors.Select(error => $"{source.Name} reports {error}").Distinct());
        }
        return new(state, count, taken, faults);
    }
}
