namespace Cindertide.Devtools;

/// <summary>Lets each event of the calendar run beside each other one: what one of them changes in prices and goods it changes then, too.</summary>
public static class EventPairs
{
    private const int DaysToSearch = 70;

    /// <summary>One line for each deal that two events change otherwise than alone. The player has no events of his own afterwards.</summary>
    public static List<string> Find(List<DealSource> sources)
    {
        var today = DateTimeHelper.Instance.GetTimeNow().Date;
        var calendar = GameInformation.instance.Festival;
        List<WSEventData> events = [.. calendar.Types.Select(type => Enumerable.Range(0, DaysToSearch).Select(day => calendar.Find(type, today.AddDays(day))).FirstOrDefault(static found => found != null)).OfType<WSEventData>()];
        foreach (var each in events)
            (each.timeStart, each.timeExpire) = ($"{today.AddDays(-3):yyyy-MM-dd}T00:00:00Z", $"{today.AddDays(30):yyyy-MM-dd}T00:00:00Z");
        var usual = Deals(sources, []);
        var alone = events.ConvertAll(each => Deals(sources, [each]));
        // Drawn anew at each look, or when an event begins, and still there after it.
        foreach (var (deal, _) in Deals(sources, []).Where(deal => usual.GetValueOrDefault(deal.Key) != deal.Value).ToList())
            usual.Remove(deal);
        List<string> faults = [];
        for (int i = 0; i < events.Count; i++)
        {
            for (int other = i + 1; other < events.Count; other++)
            {
                var both = Deals(sources, [events[i], events[other]]);
                faults.AddRange(usual.Where(deal => !IsRight(deal.Value, alone[i].GetValueOrDefault(deal.Key), alone[other].GetValueOrDefault(deal.Key), both.GetValueOrDefault(deal.Key)))
                    .Select(deal => $"{deal.Key} is {both[deal.Key]} with {events[i].eventType} and {events[other].eventType}, {alone[i][deal.Key]} and {alone[other][deal.Key]} with one of them, and else {deal.Value}"));
            }
        }
        return faults;
    }

    /// <summary>Where both change something, it is neither one's alone. A deal that goes with an event has no equal.</summary>
    private static bool IsRight(string usual, string? one, string? other, string? both) =>
        one == null || other == null || both == null || (one == usual ? both == other : other == usual ? both == one : both != one && both != other);

    private static Dictionary<string, string> Deals(List<DealSource> sources, List<WSEventData> running)
    {
        var save = DataManager.Instance;
        foreach (var type in DataManager.EventTypes)
            save.ForgetEvent(type);
        save.InitEventData(running);
        Dictionary<string, string> deals = [];
        foreach (var deal in sources.SelectMany(static source => source.All()))
            deals.TryAdd(deal.ToString(), $"{string.Join(',', deal.Price)} for {string.Join(',', deal.Goods)}");
        return deals;
    }
}
