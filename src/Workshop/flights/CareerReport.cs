using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The way of one pilot through the story, and the figures by which it is judged.</summary>
internal sealed record CareerReport(AutoPilot.Skill Pilot, IReadOnlyList<CareerStep> Steps, IReadOnlyList<CareerFigure> Figures, Accounts Accounts, IReadOnlyList<string> Errors)
{
    /// <summary>Battles from one upgrade to the next.</summary>
    public const int LongestPatience = 2;

    /// <summary>The share of power that a star or a new ship brings: enemies fall that much sooner.</summary>
    private const float Felt = 0.08f;

    /// <summary>Minutes of play.</summary>
    private const double LongestDrought = 5;

    /// <summary>% of the power of the ship in use: their element makes up for the rest where it counts double.</summary>
    private const int LeastOfNewcomers = 80;

    /// <summary>More than that is money without a use.</summary>
    public const int MostDaysUnused = 5;

    /// <summary>That take what is free on a day like most others, offers included. The ways there, the mail and new hunts are not counted.</summary>
    public const int MostPresses = 10;

    /// <summary>Maps of the first two chapters: the first evening.</summary>
    private const int FirstChapters = 10;

    /// <summary>Maps in which the pace is set.</summary>
    private const int FirstAct = 25;

    public static CareerReport Of(AutoPilot.Skill pilot, List<CareerStep> steps, int maps, Accounts accounts, IReadOnlyList<string> errors)
    {
        var beginning = steps.TakeWhile(step => step.Map < FirstChapters).ToList();
        int toDoor = steps.FindIndex(step => step.Map == FirstAct - 1 && step.Result.Won) + 1;
        var (least, most) = pilot == AutoPilot.Skill.Average ? (30, 70) : pilot == AutoPilot.Skill.Slow ? (30, 110) : (25, 70);
        return new(pilot, steps,
        [
            new("minutes until chapter 3 begins", beginning.Count < steps.Count ? steps[beginning.Count].Minutes : double.PositiveInfinity, 0, 60),
            new("flights of a stage before that, at most", beginning.GroupBy(step => (step.Map, step.IsIsle)).Max(stage => stage.Count()), 1, 2),
            new("battles to the end of chapter 5", toDoor > 0 ? toDoor : double.PositiveInfinity, least, most),
            new("maps of the story won", steps.Where(step => step.Result.Won).Select(step => step.Map).Distinct().Count(), maps, maps),
            new("times in a row on one map", Longest(steps, (step, former) => step.Map == former?.Map) + 1, 1, 4),
            new("% of the upgrades to which a result's golden button leads are at most two battles away", 100 * Waits(steps).Average(wait => wait.Battles <= LongestPatience ? 1 : 0), 90, 100),
            new("battles from one upgrade that is felt in the next battle to another", steps.Count / (double)Math.Max(steps.Count(step => step.Gain >= Felt), 1), 0, 9),
            new("% that ships are away from the levels that the maps are made for",
                100 * steps.Where(step => step.IsNew && step.Result.Won).Select(step => step.Level / (double)step.Fitting - 1).DefaultIfEmpty().Average(), -20, 20),
            new("% of the power of the ship in use, at least, have those that the story brings",
                100 * steps.SelectMany(step => step.Newcomers).DefaultIfEmpty().Min(), LeastOfNewcomers, double.PositiveInfinity),
            new("minutes on new maps without anything new, at most", Droughts(steps).Max(drought => drought.Minutes), 0, LongestDrought),
            new("minutes until the fuel is used up", steps.Find(step => step.Waited)?.Minutes ?? double.PositiveInfinity, 30, double.PositiveInfinity),
            new("% of all gold that battles bring", 100 * accounts.ShareOfBattles(ItemInfo.ItemID.gold), 70, 90),
            new("days' income of gold are left at the end", accounts.DaysUnused(ItemInfo.ItemID.gold), 0, MostDaysUnused),
            new("days' income of diamonds are left at the end", accounts.DaysUnused(ItemInfo.ItemID.diamond), 0, MostDaysUnused),
        ], accounts, errors);
    }

    /// <summary>What the battles beside the story have cost and brought, mode by mode.</summary>
    public IReadOnlyList<string> Sorties { get; init; } = [];

    /// <summary>That came to each map, as <see cref="PlayersSquads"/> writes them.</summary>
    public IReadOnlyList<string> Squads { get; init; } = [];

    /// <summary>The first way of each pilot, chapter by chapter, then all figures. True when all is as it should be.</summary>
    public static bool Show(CareerReport[] careers)
    {
        bool isGood = true;
        foreach (var ways in careers.GroupBy(career => career.Pilot))
        {
            Console.WriteLine($"A {ways.Key.Name} pilot");
            ways.First().ShowChapters();
            foreach (string line in ways.First().Accounts.Summary())
                Console.WriteLine(line);
            foreach (string line in ways.First().Sorties)
                Console.WriteLine(line);
            isGood &= Judge([.. ways]);
            ShowCalls([.. ways]);
            ShowWaits([.. ways]);
            ShowDroughts([.. ways]);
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
        foreach (var lost in careers.SelectMany(career => career.Steps).Where(step => !step.Result.Won).GroupBy(step => step.Map).OrderByDescending(lost => lost.Count()).Take(8))
        {
            var waves = lost.SelectMany(step => step.Result.HurtBy.Split("; ")).GroupBy(wave => wave).OrderByDescending(wave => wave.Count()).Take(4);
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"lost {lost.Count() / (double)careers.Length,4:0.#} times at {Label(lost.Key)} to {string.Join("; ", waves.Select(wave => $"{wave.Key} ({wave.Count()})"))}"));
        }
    }

    /// <summary>Badges should go when everything was taken.</summary>
    private static void ShowCalls(CareerReport[] careers)
    {
        var visits = careers.SelectMany(career => career.Steps).ToList();
        var calls = visits.SelectMany(visit => visit.Calls).GroupBy(place => place).OrderByDescending(place => place.Count());
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{visits.Average(visit => visit.Calls.Count):0.0} badges stay at home: {string.Join(", ", calls.Select(place => $"{place.Key} {place.Count() / (double)visits.Count:0%}"))}"));
    }

    private static string Label(int map)
    {
        int inChapter = Assets.Load<StorySheet>("story")!.mapsInChapter;
        return $"{map / inChapter + 1}-{map % inChapter + 1}";
    }

    private static void ShowWaits(CareerReport[] careers)
    {
        var tooLong = careers.SelectMany(career => Waits(career.Steps)).Where(wait => wait.Battles > LongestPatience).ToList();
        if (tooLong.Count > 0)
            Console.WriteLine("waited for an upgrade: " + string.Join(", ", tooLong.OrderBy(wait => wait.Last.Number).Select(wait => $"{wait.Battles} battles to {Label(wait.Last.Map)}")));
    }

    private static void ShowDroughts(CareerReport[] careers)
    {
        var dry = careers.SelectMany(career => Droughts(career.Steps)).Where(drought => drought.Minutes > LongestDrought).GroupBy(drought => drought.Next.Map).OrderBy(map => map.Key).ToList();
        if (dry.Count > 0)
            Console.WriteLine("nothing new before " + string.Join(", ",
                dry.Select(map => string.Create(CultureInfo.InvariantCulture, $"{Label(map.Key)} for {map.Max(drought => drought.Minutes):0} minutes"))));
    }

    /// <summary>Luck has its part: the career in the middle counts.</summary>
    private static bool Judge(CareerReport[] careers)
    {
        bool isGood = true;
        for (int i = 0; i < careers[0].Figures.Count; i++)
        {
            var (name, _, least, most) = careers[0].Figures[i];
            double[] values = [.. careers.Select(career => career.Figures[i].Value).Order()];
            double middle = values[values.Length / 2];
            bool isIn = middle >= least && middle <= most;
            isGood &= isIn;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{(isIn ? "ok  " : "MISS")}{middle,7:0.0#} {name} ({least:0} to {most:0}; {string.Join(' ', values.Select(value => value.ToString("0.0#", CultureInfo.InvariantCulture)))})"));
        }
        return isGood;
    }

    /// <summary>How many battles each upgrade took that a result offered, and the last of them.</summary>
    private static IEnumerable<(int Battles, CareerStep Last)> Waits(IReadOnlyList<CareerStep> steps)
    {
        int battles = 0;
        foreach (var step in steps)
        {
            battles++;
            if (!step.OffersGrowth)
                continue;
            yield return (battles, step);
            battles = 0;
        }
    }

    /// <summary>From each battle that shows or brings something new to the next one, without those on maps that the pilot knows.</summary>
    private static IEnumerable<(double Minutes, CareerStep Next)> Droughts(IReadOnlyList<CareerStep> steps)
    {
        double minutes = 0;
        foreach (var step in steps.DistinctBy(step => (step.Map, step.IsIsle)))
        {
            if (step.Sights.Count > 0 || step.Newcomers.Count > 0)
            {
                yield return (minutes, step);
                minutes = 0;
            }
            minutes += step.Result.Seconds / 60;
        }
    }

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
        Console.WriteLine("chapter  battles  lost  replays  seconds  ship            level/fitting  stars    power  drones   gold  minutes");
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
        ShowChapter(chapter, part);
    }

    private static void ShowChapter(int chapter, List<CareerStep> part)
    {
        if (part.Count == 0)
            return;
        var last = part[^1];
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{chapter + 1,7}{part.Count,9}{part.Count(step => !step.Result.Won),6}{part.Count(step => !step.IsNew),9}{part.Average(step => step.Result.Seconds),9:0}"
            + $"  {last.Ship,-14}{last.Level,7}/{last.Fitting,-8}{last.Stars,5}{last.Power,9:0}{last.Drones,8}{last.GoldAfter,7}{last.Minutes,9:0}"));
    }
}

internal sealed record CareerFigure(string Name, double Value, double Least, double Most);
