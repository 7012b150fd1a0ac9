/*
 * Condenses the battles of a career into figures with limits, and prints and judges several
 * careers together. Of computes the figures from the steps; Show groups the careers by pilot,
 * prints the chapters of the first one, then lets Judge compare the median of each figure with its
 * limits. A figure that was never reached is infinite, which counts as a miss or a success
 * depending on its upper limit.
 */
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The way of one pilot through the story, and the figures by which it is judged.</summary>
internal sealed record CareerReport(AutoPilot.Skill Pilot, IReadOnlyList<CareerStep> Steps, IReadOnlyList<CareerFigure> Figures, IReadOnlyList<string> Errors)
{
    /// <summary>More power than before an upgrade that is worth a visit to the hangar.</summary>
    private const float WorthIt = 0.02f;

    /// <summary>Maps in which the pace is set.</summary>
    private const int FirstAct = 25;

    public static CareerReport Of(AutoPilot.Skill pilot, List<CareerStep> steps, int maps, IReadOnlyList<string> errors)
    {
        int toDoor = steps.FindIndex(step => step.Map == FirstAct - 1 && step.Result.Won) + 1;
        // Without that win the whole career counts as the act, and the wait afterwards is taken
        // over an empty list, which gives 1.
        var act = toDoor > 0 ? steps[..toDoor] : steps;
        var (least, most) = pilot == AutoPilot.Skill.Average ? (45, 70) : pilot == AutoPilot.Skill.Slow ? (45, 110) : (25, 70);
        return new(pilot, steps,
        [
            new("battles to the end of chapter 5", toDoor > 0 ? toDoor : double.PositiveInfinity, least, most),
            new("maps of the story won", steps.Where(step => step.Result.Won).Select(step => step.Map).Distinct().Count(), maps, maps),
            new("times in a row on one map", Longest(steps, (step, former) => step.Map == former?.Map) + 1, 1, 4),
            new("battles from one upgrade worth making to the next, up to there", LongestWait(act), 1, pilot == AutoPilot.Skill.Slow ? 6 : 4),
            new("the same afterwards", LongestWait(steps[act.Count..]), 1, 8),
            new("% that ships are away from the levels that the maps are made for", 100 * steps.Where(step => step.IsNew && step.Result.Won).Select(step => step.Level / (double)step.Fitting - 1).DefaultIfEmpty().Average(), -20, 20),
            new("minutes until the fuel is used up", steps.Find(step => step.Waited)?.Minutes ?? double.PositiveInfinity, 30, double.PositiveInfinity),
        ], errors);
    }

    /// <summary>The first way of each pilot, chapter by chapter, then all figures. True when all is as it should be.</summary>
    public static bool Show(CareerReport[] careers)
    {
        bool isGood = true;
        foreach (var ways in careers.GroupBy(career => career.Pilot))
        {
            Console.WriteLine($"A {ways.Key.Name} pilot");
            ways.First().ShowChapters();
            // Not short-circuited: Judge also prints, so it has to run for each pilot even after a
            // miss.
            isGood &= Judge([.. ways]);
            ShowHardest([.. ways]);
            Console.WriteLine();
        }
        foreach (string error in careers.SelectMany(career => career.Errors).Distinct().Take(5))
            Console.Error.WriteLine(error);
        return isGood && Array.TrueForAll(careers, career => career.Errors.Count == 0);
    }

    /// <summary>Where most battles were lost, on average, and against what.</summary>
    private static void ShowHardest(CareerReport[] careers)
    {
        int inChapter = Assets.Load<StorySheet>("story")!.mapsInChapter;
        foreach (var lost in careers.SelectMany(career => career.Steps).Where(step => !step.Result.Won).GroupBy(step => step.Map).OrderByDescending(lost => lost.Count()).Take(8))
        {
            // Counts mentions, not battles: a defeat that names three waves adds one to each of
            // them.
            var waves = lost.SelectMany(step => step.Result.HurtBy.Split("; ")).GroupBy(wave => wave).OrderByDescending(wave => wave.Count()).Take(4);
            // Six defeats on a map in four careers are shown as 1.5. With 5 maps in a chapter, map
            // 27 is printed as 6-3.
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"lost {lost.Count() / (double)careers.Length,4:0.#} times at {lost.Key / inChapter + 1}-{lost.Key % inChapter + 1} to {string.Join("; ", waves.Select(wave => $"{wave.Key} ({wave.Count()})"))}"));
        }
    }

    /// <summary>Luck has its part: the career in the middle counts.</summary>
    private static bool Judge(CareerReport[] careers)
    {
        bool isGood = true;
        for (int i = 0; i < careers[0].Figures.Count; i++)
        {
            // Figures are matched by position, and name and limits come from the first career, so
            // the careers must list the same figures in the same order.
            var (name, _, least, most) = careers[0].Figures[i];
            double[] values = [.. careers.Select(career => career.Figures[i].Value).Order()];
            // For an even number of careers this is the upper of the two in the middle: of four
            // sorted values, the third. Infinite values sort last.
            double middle = values[values.Length / 2];
            bool isIn = middle >= least && middle <= most;
            isGood &= isIn;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isIn ? "ok  " : "MISS")}{middle,6:0} {name} ({least:0} to {most:0}; {string.Join(' ', values.Select(value => value.ToString("0", CultureInfo.InvariantCulture)))})"));
        }
        return isGood;
    }

    /// <summary>Small upgrades add up.</summary>
    private static int LongestWait(List<CareerStep> steps)
    {
        // Counts battles up to and including the one whose gains bring the sum to WorthIt. Gains
        // of 0.01, 0 and 0.02 give 3, after which count and sum start afresh. A wait still open at
        // the end of the list counts too.
        int longest = 1, now = 1;
        float gain = 0;
        foreach (var step in steps)
        {
            gain += step.Gain;
            longest = Math.Max(longest, now);
            (now, gain) = gain >= WorthIt ? (1, 0) : (now + 1, gain);
        }
        return longest;
    }

    /// <summary>
    /// Counts how often in a row a step continues the one before it, so the first of a run adds
    /// nothing: maps 7, 7, 7 give 2, and the caller adds 1. The first step is given null as its
    /// predecessor.
    /// </summary>
    private static int Longest(List<CareerStep> steps, Func<CareerStep, CareerStep?, bool> goesOn)
    {
        int longest = 0, now = 0;
        for (int i = 0; i < steps.Count; i++)
        {
            now = goesOn(steps[i], i > 0 ? steps[i - 1] : null) ? now + 1 : 0;
            longest = Math.Max(longest, now);
        }
        return longest;
    }

    private void ShowChapters()
    {
        int inChapter = Assets.Load<StorySheet>("story")!.mapsInChapter;
        Console.WriteLine("chapter  battles  lost  replays  seconds  ship            level/fitting  stars  power  drones  gold  minutes");
        // Lies below the first chapter, so the first new map opens one; the call this causes finds
        // an empty part and prints nothing.
        int chapter = -1;
        var part = new List<CareerStep>();
        foreach (var step in Steps)
        {
            // Whoever goes back for a star is still on the way to the next map.
            if (step.IsNew && step.Map / inChapter > chapter)
            {
                ShowChapter(chapter, part);
                part.Clear();
                chapter = step.Map / inChapter;
            }
            part.Add(step);
        }
        // The loop prints a chapter when the next one begins, so the last is still waiting here.
        ShowChapter(chapter, part);
    }

    private static void ShowChapter(int chapter, List<CareerStep> part)
    {
        // Average and the last element would both throw on an empty list.
        if (part.Count == 0)
            return;
        // Ship, level, power, gold and the like show the state at the last battle of the chapter,
        // while the counts and the seconds cover all of its battles.
        var last = part[^1];
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{chapter + 1,7}{part.Count,9}{part.Count(step => !step.Result.Won),6}{part.Count(step => !step.IsNew),9}{part.Average(step => step.Result.Seconds),9:0}  {last.Ship,-14}{last.Level,7}/{last.Fitting,-8}{last.Stars,5}{last.Power,7:0}{last.Drones,8}{last.GoldAfter,6}{last.Minutes,9:0}"));
    }
}

/// <summary>
/// Both limits belong to the permitted range, and Value or Most may be infinite.
/// </summary>
internal sealed record CareerFigure(string Name, double Value, double Least, double Most);
