/*
 * Takes deals that go with an event until they are used up, on a day when all events end at the
 * next midnight. Run prepares each source before EndAt, so that events begun there get the same
 * end, and EndsWithItsEvent picks the deals.
 */
namespace Cindertide.Devtools;

/// <summary>All events end at midnight: what is used up by then must not say that it comes again.</summary>
internal static class LastEvening
{
    private const int MostInARow = 30;

    public static LedgerLine Run(string player)
    {
        int count = 0, usedUp = 0;
        List<string> faults = [];
        foreach (var source in Ledger.Sources)
        {
            using var world = Ledger.StartGame(Ledger.Copy(player));
            var end = DateTimeHelper.Instance.CalculateNextDay();
            source.Prepare();
            EndAt(end);
            foreach (string name in source.All().Select(deal => deal.ToString()).Distinct().ToList())
            {
                if (!EndsWithItsEvent(source, name, end))
                    continue;
                count++;
                for (int i = 0; i < MostInARow && source.Find(name) is { IsOpen: true }; i++)
                    DealJudge.Fund(() => source.Find(name)!).Take();
                if (source.Find(name) is not { IsOpen: false } closed)
                    continue;
                usedUp++;
                // A deal without Next passes, as a comparison with null is false; midnight itself
                // is already too late.
                if (closed.Next?.Invoke() >= end)
                    faults.Add($"{name} says that it comes again when its event is over");
            }
        }
        return new("last evening of events", count, usedUp, faults);
    }

    private static bool EndsWithItsEvent(DealSource source, string name, DateTime end)
    {
        if (source.Find(name) is not { IsOpen: true })
            return false;
        // Ends all events for one look: a deal that is open before and not now hangs on one. The
        // evening's end is then put back for the next steps.
        EndAt(DateTimeHelper.Instance.GetTimeNow());
        bool isGone = source.Find(name) is not { IsOpen: true };
        EndAt(end);
        return isGone;
    }

    private static void EndAt(DateTime moment)
    {
        foreach (var run in DataManager.Instance.EventRecords)
            run.timeToInActive = moment;
    }
}
