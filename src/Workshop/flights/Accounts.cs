using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What came into a player's purse from where, and where it went, day by day.</summary>
internal sealed class Accounts
{
    /// <summary>Of the story. Those of other modes have its name behind it.</summary>
    public const string Battles = "battles";

    public static readonly ItemInfo.ItemID[] Kinds =
    [
        ItemInfo.ItemID.gold, ItemInfo.ItemID.diamond, ItemInfo.ItemID.GenericShipPart, ItemInfo.ItemID.medal,
        ItemInfo.ItemID.Shard_Fire, ItemInfo.ItemID.Shard_Water, ItemInfo.ItemID.Shard_Wood,
    ];

    private readonly List<Line> lines = [];
    private readonly int[] counted = [.. Kinds.Select(Purse.Of)];

    private int Days => lines.Count == 0 ? 1 : lines[^1].Day;

    /// <summary>Everything that has changed since the last time has this cause.</summary>
    /// <returns>The changes, in the order of <see cref="Kinds"/>.</returns>
    public int[] Book(int day, string cause)
    {
        int[] changes = new int[Kinds.Length];
        for (int i = 0; i < Kinds.Length; i++)
        {
            int now = Purse.Of(Kinds[i]), change = changes[i] = now - counted[i];
            counted[i] = now;
            if (change != 0)
                lines.Add(new(day, Kinds[i], cause, change));
        }
        return changes;
    }

    /// <summary>The share of all income that battles brought, 0 to 1.</summary>
    public double ShareOfBattles(ItemInfo.ItemID kind) =>
        Income(kind) is > 0 and var all
            ? lines.Where(line => line.Kind == kind && line.Cause.StartsWith(Battles, StringComparison.Ordinal) && line.Change > 0).Sum(line => (double)line.Change) / all
            : 0;

    /// <summary>So many days' income were never spent.</summary>
    /// <param name="since">The first day whose income counts.</param>
    /// <param name="saved">Of it, for something that is not yet within reach.</param>
    public double DaysUnused(ItemInfo.ItemID kind, int since = 1, int saved = 0) =>
        Income(kind, since) is > 0 and var all ? Math.Max(counted[Array.IndexOf(Kinds, kind)] - saved, 0) * (Days - since + 1) / all : 0;

    /// <summary>What a cause has brought, each time.</summary>
    public string Average(string cause, int times) => string.Join(", ", lines.Where(line => line.Cause == cause).GroupBy(line => line.Kind)
        .Select(kind => string.Create(CultureInfo.InvariantCulture, $"{kind.Sum(line => (double)line.Change) / times:0.#} {kind.Key}")));

    /// <summary>One line for what came, and one for what went.</summary>
    public IEnumerable<string> Summary()
    {
        foreach (var kind in lines.GroupBy(line => line.Kind))
        {
            yield return Describe("came", kind.Where(line => line.Change > 0));
            yield return Describe("went", kind.Where(line => line.Change < 0));

            string Describe(string way, IEnumerable<Line> changes)
            {
                var causes = changes.GroupBy(line => line.Cause).Select(of => (of.Key, Sum: of.Sum(line => Math.Abs((double)line.Change)))).OrderByDescending(of => of.Sum).ToList();
                double all = causes.Sum(of => of.Sum);
                return string.Create(CultureInfo.InvariantCulture, $"{kind.Key,-16} {way} {all,9:0}: {string.Join(", ", causes.Take(10).Select(of => $"{of.Key} {of.Sum / all:0%}"))}");
            }
        }
    }

    public IEnumerable<string> Table() => lines.GroupBy(line => (line.Day, line.Kind, line.Cause)).Select(of => string.Create(
        CultureInfo.InvariantCulture,
        $"{of.Key.Day,4} {of.Key.Kind,-16} {of.Key.Cause,-22}{of.Where(line => line.Change > 0).Sum(line => line.Change),9}{of.Where(line => line.Change < 0).Sum(line => line.Change),10}"));

    private double Income(ItemInfo.ItemID kind, int since = 1) => lines.Where(line => line.Kind == kind && line.Day >= since && line.Change > 0).Sum(line => (double)line.Change);

    private readonly record struct Line(int Day, ItemInfo.ItemID Kind, string Cause, int Change);
}
