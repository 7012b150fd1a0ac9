using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>All deals of one kind.</summary>
public sealed record LedgerLine(string Kind, int Count, int Open, List<string> Faults);

/// <summary>Finds every deal that the game's features list and tries each on a player in mid-game. Nobody has to register anything.</summary>
/// <param name="only">The one kind to try, or a single deal of it; null for all of them, and for the circles that they make together.</param>
public sealed partial class Ledger(string folder, string? only = null)
{
    /// <summary>The player has come so far.</summary>
    private const int Map = 60;

    /// <summary>Evenly over all of a kind.</summary>
    private const int MostOfAKind = 12;

    /// <summary>Prices can rise, and what was free can cost something the next time.</summary>
    private const int TimesInARow = 3;

    private readonly HashSet<string> told = [];

    public static readonly DateTime Noon = new(2026, 3, 10, 16, 0, 0);

    public static IEnumerable<DealSource> Sources => typeof(IDeals).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(IDeals)) && !type.IsInterface && !type.IsAbstract).OrderBy(type => type.Name, StringComparer.Ordinal)
        .Select(type => (DealSource)typeof(DealSource).GetMethod(nameof(DealSource.Of))!.MakeGenericMethod(type).Invoke(null, null)!);

    /// <summary>All that is in a folder, beside it.</summary>
    public static string Copy(string folder)
    {
        string copy = Path.Combine(Path.GetDirectoryName(folder)!, Path.GetRandomFileName());
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
        return copy;
    }

    /// <summary>As the program does it with the files of a folder. The clock stands, at noon if nothing else is said.</summary>
    public static World StartGame(string folder, DateTime? time = null, int seed = 1)
    {
        var world = new World(seed);
        world.Clock.Trusted = () => time ?? Noon;
        DataManager.Init(folder);
        ApplicationManager.StartSeasons();
        // By the calendar it never meets the fireworks.
        if (DataManager.Instance.metaEvent_RoadGift is { } tree)
            ApplicationManager.BeginSeason(tree.myType, tree.OperatingSeason);
        return world;
    }

    public IEnumerable<LedgerLine> Run(IEnumerable<DealSource>? sources = null)
    {
        string player = MakePlayer();
        List<DealSource> all = [.. sources ?? Sources];
        var lines = all.SelectMany(source => Try(source, player));
        return only != null ? lines
            : lines.Append(Compare("worth of deals", all, player, DealWorths.Find)).Append(Compare("circles of trades", all, player, TradeCircles.Find))
                .Append(Compare("events beside each other", all, player, _ => EventPairs.Find(all)));
    }

    private string MakePlayer()
    {
        string player = Directory.CreateDirectory(Path.Combine(folder, "player")).FullName;
        using (StartGame(player))
        {
            new SceneObject("Player").Add(new SamplePlayer { map = Map, hasEvents = true, sideStars = 3 });
            // They pay by themselves as soon as a deal has done what they ask for.
            DataManager.Instance.missionData.dailyMissions = [];
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        return player;
    }

    /// <summary>What shows only when all deals are there.</summary>
    private static LedgerLine Compare(string name, List<DealSource> sources, string player, Func<IEnumerable<Deal>, List<string>> find)
    {
        using var world = StartGame(Copy(player));
        sources.ForEach(source => source.Prepare());
        List<Deal> deals = [.. sources.SelectMany(source => source.All())];
        return new(name, deals.Count, deals.Count(deal => deal.IsOpen), find(deals));
    }

    private IEnumerable<LedgerLine> Try(DealSource source, string player)
    {
        string start = Copy(player);
        List<(string Kind, string Name, bool NeedsRoom)> deals;
        using (StartGame(start))
        {
            source.Prepare();
            deals = [.. source.All().Select(deal => (deal.Kind, deal.ToString(),
                deal.Goods.Exists(good => good.type != WSRewardData.RewardType.item || ItemInfo.IsItemTimeEggChest(good.item.infoId))))];
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        if (deals.Count == 0 && only == null)
            yield return new(source.Name, 0, 0, ["lists no deal; IDeals.Prepare can bring the player to where there are some"]);
        foreach (var kind in deals.Where(deal => only == null || only == deal.Kind || only == deal.Name).GroupBy(deal => deal.Kind))
        {
            var faults = new List<string>();
            int open = 0;
            foreach (var (_, name, needsRoom) in kind.Where((_, i) => i % (1 + kind.Count() / MostOfAKind) == 0))
            {
                string? place = start;
                for (int time = 0; time < TimesInARow && place != null; time++)
                {
                    place = Try(new(source, name, isFull: false, told), place);
                    open += time == 0 && place != null ? 1 : 0;
                }
                if (needsRoom)
                    Try(new(source, name, isFull: true, told), start);
                if (faults.Count == 0)
                {
                    var trial = new DealTrial(source, name, isFull: false, told);
                    trial.ComeAgain(start);
                    faults.AddRange(trial.Faults.Select(fault => $"{trial}: {fault}"));
                }
            }
            foreach (var twin in kind.GroupBy(deal => deal.Name).Where(twins => twins.Count() > 1))
                faults.Add($"{twin.Key}: there are {twin.Count()} of this name");
            if (open == 0 && faults.Count == 0)
                faults.Add("is never open; IDeals.Prepare can bring the player to where it is");
            yield return new(kind.Key, kind.Count(), open, faults);

            string? Try(DealTrial trial, string from)
            {
                string? next = trial.Run(from);
                faults.AddRange(trial.Faults.Select(fault => $"{trial}: {fault}"));
                return next;
            }
        }
    }
}
