/*
 * Keeps a ledger of what changes in the purse for a few kinds of goods. Book compares the purse
 * with the amounts remembered from the call before and writes a line for each kind that differs;
 * the shares, the idle days and both printed texts are worked out from those lines on demand. A
 * change is put down to the cause named in the next call, so Book has to follow one cause before
 * another touches the purse.
 */
using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What came into a player's purse from where, and where it went, day by day.</summary>
internal sealed class Accounts
{
    public const string Battles = "battles";

    private static readonly ItemInfo.ItemID[] kinds = [ItemInfo.ItemID.gold, ItemInfo.ItemID.diamond, ItemInfo.ItemID.GenericShipPart, ItemInfo.ItemID.medal];

    private readonly List<Line> lines = [];
    /// <summary>
    /// Runs parallel to kinds, index by index. It starts from the purse as it is at creation, so
    /// what the player already holds is not booked as income.
    /// </summary>
    private readonly int[] counted = [.. kinds.Select(Purse.Of)];

    /// <summary>
    /// The day of the last line, so days must be booked in rising order, and quiet days after the
    /// last change do not count.
    /// </summary>
    private int Days => lines.Count == 0 ? 1 : lines[^1].Day;

    /// <summary>Everything that has changed since the last time has this cause.</summary>
    public void Book(int day, string cause)
    {
        for (int i = 0; i < kinds.Length; i++)
        {
            // Gains and losses between two calls cancel out: 100 gained and 30 spent leave one
            // line of 70.
            int now = Purse.Of(kinds[i]), change = now - counted[i];
            counted[i] = now;
            if (change != 0)
                lines.Add(new(day, kinds[i], cause, change));
        }
    }

    /// <summary>The share of all that came in, 0 to 1.</summary>
    public double ShareOf(ItemInfo.ItemID kind, string cause) => Income(kind) is > 0 and var all ? lines.Where(line => line.Kind == kind && line.Cause == cause && line.Change > 0).Sum(line => (double)line.Change) / all : 0;

    /// <summary>So many days' income were never spent.</summary>
    public double DaysUnused(ItemInfo.ItemID kind) => Income(kind) is > 0 and var all ? counted[Array.IndexOf(kinds, kind)] * Days / all : 0;

    /// <summary>One line for what came, and one for what went.</summary>
    public IEnumerable<string> Summary()
    {
        foreach (var kind in lines.GroupBy(line => line.Kind))
        {
            yield return Describe("came", kind.Where(line => line.Change > 0));
            yield return Describe("went", kind.Where(line => line.Change < 0));

            string Describe(string way, IEnumerable<Line> changes)
            {
                // The shares refer to all causes although ten at most are printed, so they can add
                // up to less than 100 %. Without changes the total is 0, but then no cause is left
                // to divide by it.
                var causes = changes.GroupBy(line => line.Cause).Select(of => (of.Key, Sum: of.Sum(line => Math.Abs((double)line.Change)))).OrderByDescending(of => of.Sum).ToList();
                double all = causes.Sum(of => of.Sum);
                return string.Create(CultureInfo.InvariantCulture, $"{kind.Key,-16} {way} {all,9:0}: {string.Join(", ", causes.Take(10).Select(of => $"{of.Key} {of.Sum / all:0%}"))}");
            }
        }
    }

    public IEnumerable<string> Table() => lines.GroupBy(line => (line.Day, line.Kind, line.Cause)).Select(of => string.Create(
        CultureInfo.InvariantCulture, $"{of.Key.Day,4} {of.Key.Kind,-16} {of.Key.Cause,-22}{of.Where(line => line.Change > 0).Sum(line => line.Change),9}{of.Where(line => line.Change < 0).Sum(line => line.Change),10}"));

    /// <summary>
    /// Added up as double, since a long career could exceed the range of int.
    /// </summary>
    private double Income(ItemInfo.ItemID kind) => lines.Where(line => line.Kind == kind && line.Change > 0).Sum(line => (double)line.Change);

    private readonly record struct Line(int Day, ItemInfo.ItemID Kind, string Cause, int Change);
}
