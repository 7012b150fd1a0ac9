using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>A map of the story, flown by an average and a slow pilot with what players have when they come there.</summary>
internal sealed record StoryFlights(int Map, FightResult[] Average, FightResult[] Slow)
{
    /// <summary>Of each pilot. Luck has its part: who misses the marks is flown again, so many times as often.</summary>
    public const int Usual = 8, SecondLook = 3;

    /// <summary>To the middle of the six maps around it, in shares of the flights that are won.</summary>
    private const float MostAway = 0.35f;

    private const int Around = 3;

    /// <summary>Of a battle, in seconds.</summary>
    private const float Shortest = 75, Longest = 180;

    public static readonly AutoPilot.Skill[] Pilots = [AutoPilot.Skill.Average, AutoPilot.Skill.Slow];

    private IEnumerable<FightResult> All => Average.Concat(Slow);

    public float Seconds => Middle(All.Where(fight => fight.Won).Select(fight => fight.Seconds));

    /// <summary>For how long the guardian stands; 0 when nobody has beaten him.</summary>
    public float GuardianSeconds => Middle(All.Where(fight => fight.Won).Select(fight => fight.BossSeconds));

    // By a slow pilot.
    public float HitsOfGuardian => Slow.Average(fight => (float)fight.HitsOfGuardian);

    public float HitsOfWaves => Slow.Average(fight => (float)fight.Hits) - HitsOfGuardian;

    public float EmptySeconds => All.Average(fight => fight.EmptySeconds);

    public bool HasBoss => Map % StorySheet.Instance.mapsInChapter == StorySheet.Instance.mapsInChapter - 1;

    /// <summary>Seconds that its guardian should stand.</summary>
    public (float Least, float Most) Stand => HasBoss ? (30, 45) : (10, 30);

    public float BestStand => HasBoss ? 36 : 16;

    public static float ShareWon(FightResult[] fights) => fights.Length == 0 ? 0 : fights.Count(fight => fight.Won) / (float)fights.Length;

    public static float Middle(IEnumerable<float> values) => values.Order().ToList() is { Count: > 0 } sorted ? (sorted[sorted.Count / 2] + sorted[(sorted.Count - 1) / 2]) / 2 : 0;

    /// <param name="prepare">Changes the data of the world in which a map is flown.</param>
    /// <param name="isUnsinkable">Only slow pilots fly, but to the end, and count their hits: a few flights tell as much as many that are won or lost.</param>
    public static StoryFlights[] Fly(IReadOnlyList<int> maps, int runs, int seed, int threads, Action<int>? prepare = null, bool isUnsinkable = false)
    {
        var pilots = isUnsinkable ? [AutoPilot.Skill.Slow] : Pilots;
        var fights = FightCommand.InParallel(maps.Count * pilots.Length * runs, threads, i =>
        {
            using var world = new World(seed + i % runs);
            int map = maps[i / runs / pilots.Length];
            prepare?.Invoke(map);
            var plan = new FightPlan(map, BattleSetup.DefaultShip, 1, FightGoal.None) { Pilot = pilots[i / runs % pilots.Length], IsUnsinkable = isUnsinkable }.AsPlayer(seed + i % runs);
            Fight.Begin(world, plan);
            return Fight.Watch(world, plan);
        });
        return [.. fights.Chunk(pilots.Length * runs).Select((both, i) => new StoryFlights(maps[i], both[..^runs], both[^runs..]))];
    }

    /// <summary>All maps, or those that are named, and the verdict on each and on the whole. Returns the number of misses.</summary>
    public static int Run(int runs, int seed, int threads, string chart)
    {
        var flights = Fly([.. Enumerable.Range(0, StorySheet.Instance.MapCount)], runs, seed, threads);
        var doubtful = flights.Where(of => of.Misses(flights).Any()).Select(of => of.Map).ToList();
        foreach (var again in Fly(doubtful, SecondLook * runs, seed + runs, threads))
            flights[again.Map] = new(again.Map, [.. flights[again.Map].Average, .. again.Average], [.. flights[again.Map].Slow, .. again.Slow]);
        Console.WriteLine($"{"map",-6}{"guardian",-22}{"stands",6}{"average",9}{"slow",6}{"hits",6}{"seconds",9}{"empty",7}  marks");
        int missed = 0;
        foreach (var of in flights)
        {
            string marks = string.Join(", ", of.Misses(flights));
            missed += marks == "" ? 0 : 1;
            Console.WriteLine(of.Describe() + (marks == "" ? "ok" : "MISS " + marks));
        }
        missed += Judge("guardians stand for {0:0} s", Middle(flights.Where(of => !of.HasBoss).Select(of => of.GuardianSeconds)), 10, 30);
        missed += Judge("bosses stand for {0:0} s", Middle(flights.Where(of => of.HasBoss).Select(of => of.GuardianSeconds)), 30, 45);
        missed += Judge("an average pilot wins {0:0}% of the maps within two tries", 100 * flights.Average(of => 1 - MathF.Pow(1 - ShareWon(of.Average), 2)), 90, 100);
        missed += Judge("a slow pilot wins {0:0}% of the flights", 100 * flights.Average(of => ShareWon(of.Slow)), 60, 90);
        if (chart != "")
            StoryChart.Save(flights, chart);
        return missed;
    }

    private static int Judge(string text, float value, float least, float most)
    {
        bool isGood = value >= least && value <= most;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isGood ? "ok  " : "MISS")} {string.Format(CultureInfo.InvariantCulture, text, value)} ({least:0} to {most:0})"));
        return isGood ? 0 : 1;
    }

    private string Describe() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Map + 1,-6}{StoryMapSheet.Instance.chapters[Map / StorySheet.Instance.mapsInChapter].maps[Map % StorySheet.Instance.mapsInChapter].guardian,-22}{GuardianSeconds,6:0}"
        + $"{ShareWon(Average),9:0%}{ShareWon(Slow),6:0%}{All.Average(fight => fight.Hits),6:0.0}{Seconds,9:0}{EmptySeconds,7:0}  ");

    private IEnumerable<string> Misses(StoryFlights[] all)
    {
        foreach (var (pilot, of) in new (string, Func<StoryFlights, FightResult[]>)[] { ("average", of => of.Average), ("slow", of => of.Slow) })
        {
            float away = ShareWon(of(this)) - Middle(all.Where(other => other != this && Math.Abs(other.Map - Map) <= Around).Select(other => ShareWon(of(other))));
            if (MathF.Abs(away) >= MostAway)
                yield return $"{(away < 0 ? "harder" : "easier")} than its neighbours for {(pilot == "slow" ? "a slow" : "an average")} pilot";
        }
        if (GuardianSeconds < Stand.Least || GuardianSeconds > Stand.Most)
            yield return GuardianSeconds < Stand.Least ? "the guardian falls too soon" : "the guardian stands too long";
        if (Seconds is < Shortest or > Longest)
            yield return Seconds < Shortest ? "too short" : "too long";
        if (All.Any(fight => !fight.Ended))
            yield return "no end";
        if (All.Sum(fight => fight.Errors) is > 0 and var errors)
            yield return $"{errors} errors";
    }
}
