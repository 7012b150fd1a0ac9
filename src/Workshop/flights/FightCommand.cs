/*
 * Flies automated battles from the command line and turns what happened into a printed table and
 * an exit code. FightCommand.Run reads the options and either hands over to the runner of a larger
 * trial or builds FightPlans, copies them for a row of seeds and spreads them over threads with
 * InParallel. Fight.Run then makes a World for one plan, Begin sets up ship, squad and pilot
 * before it loads the scene, and Watch steps the frames and gathers the numbers. The FightResult
 * compares these with the plan's goal, and Run counts the plans that missed. SideIsle supplies the
 * plans for stages beside the story's maps.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Lets a bot play battles without a window, several at a time, and judges how they went.</summary>
internal static class FightCommand
{
    private const string Usage =
        """
        usage: workshop fight MAP|story|isles|tower|forge|expedition|endless|modes|events|career|bosses|tune|dives [--ship NAME] [--level N] [--pilot NAME] [--seed N] [--runs N] [--threads N] [--keep FOLDER] [--only NAME] [--booster NAME] [-o FILE.svg]
          MAP      a map of the story, "14" or "3-4", or a side isle, "2-A"; without --ship and --level with what players have there;
                   --booster lets one of a kind (SHIELD ...) come every twenty seconds, to see what it is worth
          story    every map, eight times by an average pilot and eight times by a slow one, with what players have when they come there:
                   who misses its marks is flown three times as often again. A map misses when it is won 35 points less or more often than the
                   middle of the six around it, or when its guardian falls too soon or stands too long; -o draws the curve.
                   Then whether ships that have hardly grown lose
          isles    the stages beside the story's maps: an average pilot who has just won the map wins about two tries out of three;
                   --only takes those with it in their name, "2-A Captives' Rock"
          tower    its floors, by average pilots on three places of the story: the upper ones have to be harder
          forge, expedition   their maps, by the same pilots: foes have to resist in the first waves as in the last ones
          bosses   every boss and guardian (or those with --only in their name) at three attack speeds: it comes, attacks, changes,
                   is hurt, falls once and leaves nothing
          tune     how long the guardian of each map should stand, how fast its enemies may be, and how tough those of the isles beside it
                   (or in the chapters that --only names: "3,4"), in three --rounds: prints lines for the story
          dives    what a good pilot scores on each deck of the wrecks, and how many stars that and an average pilot's score bring:
                   prints lines for the wrecks
          endless  how far ships of several levels come
          modes    every mode (or those with --only in their name) from the home screen and back, once won and once lost; pays it once?
          events   eight weeks of the calendar (or --runs) in the life of an eager and of a casual player: every event opens, gives
                   something to both for what fell in their battles, and lets the eager one close a round
          career   new players go through the whole story and live on until day 120, fly in every mode that is open, take what lies
                   ready at home, send hunts, spend what they find, and wait for stamina: a good pilot, an average and a slow one
                   (or those with --only in their name), each --runs times (usually once), as luck has its part; says what came
                   from where and where it went, what a battle of each mode costs and brings, and how many presses take what is free
                   in a morning (the ways there, the mail and new hunts are not counted);
                   --keep leaves each one's first battles, its money day by day, and saves there, one before each map of the story,
                   one for each evening and one for the last day: name one of them in CINDERTIDE_DATA to look at its screens with "shot";
                   and "squads.json", the table of what players have (assets/data/gallery)
        """;

    /// <summary>
    /// The --pilot option needs one of these names exactly; career's --only takes a part of a name,
    /// in any case.
    /// </summary>
    private static readonly AutoPilot.Skill[] pilots = [AutoPilot.Skill.Good, AutoPilot.Skill.Average, AutoPilot.Skill.Slow];

    /// <summary>Luck decides about fewer.</summary>
    private const int FewestToJudge = 30;

    /// <summary>
    /// Gives 1 when something missed its marks, 0 when nothing did, and 2 when no battle was named.
    /// </summary>
    public static int Run(string[] args)
    {
        // First of all: whoever looks for the folder afterwards finds this one.
        using var player = new TemporaryPlayer();
        using var world = new World(1);
        var words = new Words(args, Usage, "--ship", "--level", "--pilot", "--seed", "--runs", "--threads", "--keep", "--only", "--rounds", "--booster", "-o");
        string what = words.Name, keep = words.Text("--keep");
        var ship = words.Read("--ship", BattleSetup.DefaultShip, (name, _) => ShipOf(name));
        // Zero stands for "not given" in level and runs, so that the branches below can put in
        // their own usual numbers: 8 for events, 1 for career, 3 for dives.
        int level = words.Number("--level", 0), seed = words.Number("--seed", 1), runs = words.Number("--runs", 0);
        var pilot = words.Read("--pilot", null, (name, _) => Array.Find(pilots, pilot => pilot.Name == name) ?? throw new FormatException($"There is no pilot {name}."));
        var booster = words.Read("--booster", EBoosterType.NONE, (name, _) => Enum.TryParse<EBoosterType>(name, ignoreCase: true, out var type) ? type : throw new FormatException($"There is no booster {name}."));
        // Half the processors, but from 1 to 4 threads: one processor gives 0, raised to 1, and
        // sixteen give 8, cut to 4.
        int threads = words.Number("--threads", Math.Clamp(Environment.ProcessorCount / 2, 1, 4));
        // The branches from here to "bosses" return the exit code of a runner of their own; only
        // story, isles, endless and single battles go on to Plan.
        if (what == "modes")
            return ModeRounds.Run(seed, words.Text("--only"));
        if (what == "events")
            return EventWeeks.Run(runs > 0 ? runs : 8, seed);
        if (what == "career")
        {
            runs = runs > 0 ? runs : 1;
            var chosen = Array.FindAll(pilots, pilot => pilot.Name.Contains(words.Text("--only"), StringComparison.OrdinalIgnoreCase));
            // One index covers pilot and run: with 3 runs, i = 4 is the second pilot with seed +
            // 1. Only the first run of each pilot gets a folder to keep things in, so that later
            // runs do not write into the same one.
            var careers = InParallel(chosen.Length * runs, threads, i =>
                Career.Run(chosen[i / runs], seed + i % runs, i % runs == 0 && keep != "" ? Path.Combine(keep, chosen[i / runs].Name) : ""));
            // The table draws on the squads of all careers, also of those runs that kept no
            // folder.
            if (keep != "")
                File.WriteAllText(Path.Combine(keep, "squads.json"), PlayersSquads.Write(careers.Select(career => career.Squads)));
            return CareerReport.Show(careers) ? 0 : 1;
        }
        if (what == "tune")
            return StoryTuning.Run(words.Text("--only"), runs > 0 ? runs : StoryFlights.Usual, words.Number("--rounds", 3), threads);
        if (what is "tower" or "forge" or "expedition")
            return EventFloors.Run(
                what switch { "tower" => GamePlayMode.TowerOfTrials, "forge" => GamePlayMode.SubmarineVolcano, _ => GamePlayMode.Expeditionary }, runs > 0 ? runs : 2, seed, threads);
        if (what == "dives")
            return DiveScores.Run(runs > 0 ? runs : 3, threads);
        if (what == "bosses")
            return ShowTrials(BossTrials.Plan(words.Text("--only"), seed), threads);
        var plans = Plan(what, ship, level, words.Text("--only"));
        // Plan gives null only when no name was given; a name that is no battle throws in
        // FightPlan.For instead.
        if (plans == null)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var started = Stopwatch.StartNew();
        // For the story, --runs belongs to these flights, so this has to come before runs is set
        // to 1 below. Their misses start the count that the weak ships' battles add to.
        int missed = what == "story" ? StoryFlights.Run(runs > 0 ? runs : StoryFlights.Usual, seed, threads, words.Text("-o")) : 0;
        if (runs == 0 || what == "story")
            runs = what == "isles" ? StoryFlights.Usual : 1;
        // Giving a ship or a level asks for a plain ship, so the players' squads are used only
        // when both are left out.
        bool asPlayer = what != "story" && what != "endless" && level == 0 && words.Text("--ship") == "";
        // Copies of one plan lie next to each other: two plans, 3 runs and seed 5 give the seeds
        // 5, 6, 7, 5, 6, 7. The chunks below rely on this order. A pilot that was named replaces
        // the plan's own.
        plans =
        [
            .. from plan in plans
            from run in Enumerable.Range(seed, runs)
            select (asPlayer ? plan.AsPlayer(run) : plan with { Seed = run }) with { Pilot = pilot ?? plan.Pilot, Booster = booster },
        ];
        var results = InParallel(plans.Length, threads, i => Fight.Run(plans[i]));
        if (what != "isles")
            Console.WriteLine($"{"map",-8}{"ship",-14}{"level",5}  {"result",-7}{"hits",5}{"seconds",9}{"boss",6}{"empty",7}{"waves",7}{"kills",7}{"gold",7}{"drops",7}{"stars",7}{"special",9}  marks");
        // InParallel keeps the order of the plans, so a chunk of this size holds the tries of
        // exactly one plan.
        foreach (var tries in results.Chunk(runs))
        {
            if (what == "isles")
                Console.WriteLine($"{tries[0].Plan.Name,-8}won {tries.Count(result => result.Won)} of {runs}, the guardians stood for {StoryFlights.Middle(tries.Where(result => result.Won).Select(result => result.BossSeconds)):0} s");
            else if (what != "story" || tries[0].Missed != "")
                Array.ForEach(tries, Console.WriteLine);
            // A plan misses only when more than half of its tries do: 4 of 8 still pass, 5 of 8
            // count as one miss.
            missed += tries.Count(result => result.Missed != "") * 2 > runs ? 1 : 0;
        }
        // FightResult.Missed does not look at who won when the goal is Share, so the wins of these
        // tries are judged here, all together.
        missed += MissedBySideIsles([.. results.Where(result => result.Plan.Goal == FightGoal.Share)]);
        double played = results.Sum(result => result.Seconds), took = started.Elapsed.TotalSeconds;
        // The plans were multiplied by the runs above; dividing gives back how many different ones
        // there were.
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{results.Length} battles, {missed} of {plans.Length / runs} plans missed their marks; {played:0} s played in {took:0} s, {played / took:0} times faster"));
        return missed > 0 ? 1 : 0;
    }

    /// <summary>A single one of them may go either way.</summary>
    private static int MissedBySideIsles(FightResult[] results)
    {
        const float least = 0.5f, most = 0.8f;
        if (results.Length == 0)
            return 0;
        float won = results.Count(result => result.Won) / (float)results.Length;
        // With 20 tries and 5 wins the line still says ok, as 20 is below the least number to
        // judge; with 30 tries and 14 wins, 47 %, it is a miss.
        bool isGood = results.Length < FewestToJudge || won is >= least and <= most;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isGood ? "ok  " : "MISS")} {won:P0} of the tries on side isles were won ({least:P0} to {most:P0})"));
        return isGood ? 0 : 1;
    }

    /// <summary>
    /// Looks the name up in the roster without regard to case and turns the entry's number into the
    /// game's type; an unknown name throws a FormatException.
    /// </summary>
    public static IMountInfo.MountType ShipOf(string name)
    {
        var entry = Assets.Load<Roster>("roster")!.Ships.FirstOrDefault(ship => ship.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return (IMountInfo.MountType)(entry ?? throw new FormatException($"There is no ship {name}.")).Type;
    }

    /// <summary>
    /// The battles to fly, still without the seeds, squads and pilot that Run puts in.
    /// </summary>
    private static FightPlan[]? Plan(string what, IMountInfo.MountType ship, int level, string only)
    {
        // The filter sees number and title together, so either can be searched for; an empty
        // filter is contained in all of them and keeps them all.
        if (what == "isles")
            return [.. SideIsle.All.Where(isle => $"{isle.Name} {Terms.Get(isle.Info.nameTerm)}".Contains(only, StringComparison.OrdinalIgnoreCase)).Select(isle => isle.Plan(level))];
        // A level that was given replaces the three usual ones. Without a goal, only errors or a
        // missing end can make these battles miss.
        if (what == "endless")
            return [.. (level > 0 ? [level] : new[] { 1, 20, 60 }).Select(one => new FightPlan(FightPlan.Endless, ship, one, FightGoal.None))];
        var sheet = StorySheet.Instance;
        if (what is not ("" or "story"))
        {
            var plan = FightPlan.For(what, level);
            // An isle keeps the ship and goal of its own plan. On a map of the story the fitting
            // level has to win, while a level chosen by hand may go either way.
            return [plan.SideIsle != "" ? plan : plan with { Ship = ship, Goal = level > 0 ? FightGoal.None : FightGoal.Win }];
        }
        // In the middle of each chapter. Who is a beginner cannot be too weak.
        var middles = Enumerable.Range(2, sheet.chapters.Count - 2).Select(chapter => chapter * sheet.mapsInChapter + sheet.mapsInChapter / 2);
        // Chapters count from 0 here, so the weak ships begin in the third: with 10 maps to a
        // chapter the first is index 25. They get a tenth of the fitting level, rounded down, 57
        // becoming 5, and winning is the miss.
        return what == "story" ? [.. middles.Select(i => new FightPlan(i, ship, sheet.FittingLevel(i) / 10, FightGoal.Lose))] : null;
    }

    private static int ShowTrials(TrialPlan[] plans, int threads)
    {
        var results = InParallel(plans.Length, threads, i => BossTrials.Run(plans[i]));
        Console.WriteLine(BossTrials.Header);
        Array.ForEach(results, Console.WriteLine);
        int missed = results.Count(result => result.Missed != "");
        Console.WriteLine($"{results.Length} fights, {missed} missed their marks");
        // No fights at all also count as a failure, so an --only that matches no boss does not
        // pass for a success.
        return missed > 0 || results.Length == 0 ? 1 : 0;
    }

    /// <summary>Each thread runs worlds of its own.</summary>
    internal static T[] InParallel<T>(int count, int threads, Func<int, T> run)
    {
        // A result goes to the index of its job, so the order of the array does not depend on
        // which thread finishes first. No two threads write to the same place, which is why there
        // is no lock.
        var results = new T[count];
        var queue = new ConcurrentQueue<int>(Enumerable.Range(0, count));
        // Never more threads than jobs, and none for a count of 0, which gives an empty array.
        // ToList makes the threads once; a lazy sequence would make new ones when it is gone
        // through again to join them.
        var workers = Enumerable.Range(0, Math.Min(threads, count)).Select(_ => new Thread(() =>
        {
            // Threads take the next job when they are free, so one long battle does not hold up a
            // fixed share of the others.
            while (queue.TryDequeue(out int i))
                results[i] = run(i);
        })).ToList();
        // All are started before the first is joined; doing both in one pass would run them one
        // after the other.
        workers.ForEach(worker => worker.Start());
        workers.ForEach(worker => worker.Join());
        return results;
    }
}

/// <summary>
/// What FightResult.Missed asks of a battle, besides ending without errors.
/// </summary>
internal enum FightGoal
{
    None,
    Win,
    /// <summary>
    /// Here a battle that does not end is no miss, only a won one is.
    /// </summary>
    Lose,

    /// <summary>Some of the tries are won.</summary>
    Share,
}

/// <summary>
/// Maps count from 0, unlike the names that players use. Plans do not change: variants are made
/// with "with", so one plan can serve several threads and seeds.
/// </summary>
internal sealed record FightPlan(int Map, IMountInfo.MountType Ship, int Level, FightGoal Goal, int Seed = 1)
{
    /// <summary>
    /// Negative, so that it cannot be the index of a map; Name relies on that.
    /// </summary>
    public const int Endless = -1;

    /// <summary>The name of the stage beside the map; empty for the map itself.</summary>
    public string SideIsle { get; init; } = "";

    public AutoPilot.Skill Pilot { get; init; } = AutoPilot.Skill.Good;

    /// <summary>Comes again and again.</summary>
    public EBoosterType Booster { get; init; }

    /// <summary>What a player has there; null for a plain ship of that level.</summary>
    public PlayersSquad? Squad { get; init; }

    /// <summary>Hits are counted, but the ship flies on.</summary>
    public bool IsUnsinkable { get; init; }

    /// <summary>The isle lets only this ship in: it comes as the player got it, with the squad's drones and gear.</summary>
    public bool IsShipAsked { get; init; }

    public string Name => Map < 0 ? "endless" : SideIsle != "" ? SideIsle : (Map + 1).ToString(CultureInfo.InvariantCulture);

    /// <summary>With what one of the players has when he comes here: each seed is the next one.</summary>
    public FightPlan AsPlayer(int seed)
    {
        // Isles are flown when their map is won.
        int map = Math.Min(Map + (SideIsle != "" ? 1 : 0), StorySheet.Instance.MapCount - 1);
        // An isle beside map index 13 takes the squad of players who have come to index 14; beside
        // the last map it stays at the last one, as there is no next.
        var squad = PlayersSquads.Instance.At(map, seed);
        // Where the isle asks for a ship, ship and level stay those of the plan, and the squad
        // goes along only to equip it in Fight.Begin.
        return this with { Seed = seed, Squad = squad, Ship = IsShipAsked ? Ship : squad.Ship, Level = IsShipAsked ? Level : squad.Level };
    }

    /// <summary>A map of the story, from 1 or as "2-4", a side isle like "2-A", or "endless". Level 0 is one that fits.</summary>
    public static FightPlan For(string map, int level = 0)
    {
        // Isles are tried first, since NumberOf would refuse the letter in "2-A". The type is
        // written with its namespace because this record has a property of the same name.
        if (Workshop.SideIsle.Find(map) is { } isle)
            return isle.Plan(level);
        var story = StorySheet.Instance;
        int number = map == "endless" ? Endless : NumberOf(map, story);
        // The sheet is asked for a fitting level only for its own maps; an endless battle without
        // a level starts at 1.
        return new(number, BattleSetup.DefaultShip, level > 0 ? level : number == Endless ? 1 : story.FittingLevel(number), FightGoal.None);
    }

    /// <summary>From 0, of "14" or, as players call it, "2-4".</summary>
    private static int NumberOf(string map, StorySheet story)
    {
        // Stays 1 for a plain number, which makes the formula below give the place itself.
        int chapter = 1;
        string[] parts = map.Split('-');
        // With 10 maps to a chapter, "2-4" is (2 - 1) * 10 + 4 = 14 and gives index 13, the same
        // as "14". The place is held to the chapter's length only when a chapter is named, so
        // "1-14" is refused. The pattern "var number" fits any value and only gives it a name.
        if (parts.Length <= 2 && int.TryParse(parts[^1], CultureInfo.InvariantCulture, out int place)
            && (parts.Length == 1 || int.TryParse(parts[0], CultureInfo.InvariantCulture, out chapter) && place <= story.mapsInChapter)
            && (chapter - 1) * story.mapsInChapter + place is var number && place >= 1 && chapter >= 1 && number <= story.MapCount)
            return number - 1;
        throw new UsageException($"\"{map}\" is no battle: name a map of the story (\"14\" or \"2-4\"), a side isle (\"2-A\") or \"endless\".");
    }
}

/// <summary>A stage beside a map of the story, which counts from 0, and how players call it: "2-A".</summary>
internal sealed record SideIsle(int Map, string Name, MapInfo Info)
{
    /// <summary>
    /// A query that reads the game's information anew whenever it is gone through. The index of a
    /// map is reckoned from the length of its own chapter, so it relies on chapters of equal
    /// length. The letter comes from the place among the chapter's extra maps, 0 being A.
    /// </summary>
    public static IEnumerable<SideIsle> All =>
        from chapter in GameInformation.instance.mapStoryModeInfo.listStageInfo.Index()
        from map in chapter.Item.metaDataInfos.Index()
        where map.Item.IsContainExtraMap
        select new SideIsle(
            chapter.Index * chapter.Item.metaDataInfos.Count + map.Index, $"{chapter.Index + 1}-{(char)('A' + chapter.Item.GetExtraMapIndex(map.Index))}",
            chapter.Item.GetMapInfo(map.Index)!.MapExtraInfos[0]);

    /// <summary>Null for other names.</summary>
    public static SideIsle? Find(string name) => name.Contains('-') ? All.FirstOrDefault(isle => isle.Name == name) : null;

    /// <summary>An average pilot who has just won the map; a ship that is asked for is as the player got it.</summary>
    /// <param name="level">0 is one that fits.</param>
    public FightPlan Plan(int level)
    {
        var ship = Info.ShipRequired;
        bool isFree = ship == IMountInfo.MountType.None;
        // A free choice of ship gets the level that fits the map; a ship that is asked for gets
        // the one its own MountDetail starts with. A level above 0 from the caller goes before
        // both.
        int usual = isFree ? Assets.Load<StorySheet>("story")!.FittingLevel(Map) : new MountDetail(ship, -1).level;
        return new(Map, isFree ? BattleSetup.DefaultShip : ship, level > 0 ? level : usual, FightGoal.Share) { SideIsle = Name, Pilot = AutoPilot.Skill.Average, IsShipAsked = !isFree };
    }
}

/// <summary>
/// The numbers that Watch gathered from one battle. Ended is false when time ran out first, and
/// then Won alone does not tell how it stood.
/// </summary>
internal sealed record FightResult(FightPlan Plan, string Ship, bool Won, bool Ended, int Hits, float Seconds, int Waves,
    int Kills, int Gold, int Drops, int Stars, float BossSeconds, float EmptySeconds, int Errors, string HurtBy)
{
    private const int MostHits = 3;
    /// <summary>
    /// In seconds, both ends included: 90 and 180 still pass. It applies only to battles that have
    /// to be won.
    /// </summary>
    private const float Shortest = 90, Longest = 180;

    /// <summary>Where a battle without an end stands, and who is there.</summary>
    public string Left { get; init; } = "";

    /// <summary>Of the hits, those that came while a guardian was there.</summary>
    public int HitsOfGuardian { get; init; }

    /// <summary>Seconds that a foe stands in view, in the first and in the second half of the waves before the guardian.</summary>
    public (float Early, float Late) FoesStand { get; init; }

    /// <summary>Of the squad's damage, what special skills did.</summary>
    public float BySpecial { get; init; }

    /// <summary>
    /// The broken marks, joined by commas; empty when all were kept, which is what callers test
    /// for. It is worked out from the plan and the numbers whenever it is read.
    /// </summary>
    public string Missed
    {
        get
        {
            var missed = new List<string>();
            if (Errors > 0)
                missed.Add($"{Errors} errors");
            // Who is too weak may dodge for ever.
            if (!Ended && Plan.Goal != FightGoal.Lose)
                missed.Add("no end");
            if (Plan.Goal == FightGoal.Win)
            {
                if (!Won)
                    missed.Add("lost");
                if (Hits > MostHits)
                    missed.Add("too many hits");
                // Only a won battle is judged by its length, as a lost one is already named as
                // such and may stop at any time.
                if (Won && Seconds is < Shortest or > Longest)
                    missed.Add(Seconds < Shortest ? "too short" : "too long");
            }
            else if (Plan.Goal == FightGoal.Lose && Won)
                missed.Add("won with a weak ship");
            return string.Join(", ", missed);
        }
    }

    /// <summary>
    /// The widths have to match the heading that FightCommand.Run prints. What hurt the ship is
    /// added only when the battle was not won.
    /// </summary>
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"{Plan.Name,-8}{Ship,-14}{Plan.Level,5}  {(!Ended ? "-" : Won ? "won" : "lost"),-7}{Hits,5}{Seconds,9:0}"
        + $"{BossSeconds,6:0}{EmptySeconds,7:0}{Waves,7}{Kills,7}{Gold,7}{Drops,7}{Stars,7}{BySpecial,9:0.0%}  {(Missed == "" ? "ok" : "MISS " + Missed)}{Left}{(Won || HurtBy == "" ? "" : " to " + HurtBy)}");
}

/// <summary>One battle in a world of its own.</summary>
internal static class Fight
{
    private const float LongestFight = 600;
    /// <summary>
    /// Counted in frames, because Watch compares it with the clock's frame number.
    /// </summary>
    private const int FramesToBooster = 20 * Clock.FramesPerSecond;

    /// <summary>That every player owns soon.</summary>
    private static readonly IPetInfo.PetType[] drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02];

    /// <summary>The battle's scene, with a bot at the helm.</summary>
    public static void Begin(World world, FightPlan plan)
    {
        // The scene is loaded last, so that ship, squad and pilot are in place when the battle
        // starts.
        if (plan.Map == FightPlan.Endless)
            BattleSetup.Endless(plan.Ship, plan.Level, drones);
        else if (plan.SideIsle != "")
            BattleSetup.SideIsle(plan.Map, plan.Ship, plan.Level, drones);
        else
            BattleSetup.Story(plan.Map, plan.Ship, plan.Level, drones);
        // A ship that was asked for must not be exchanged, so the squad only equips it; otherwise
        // the squad comes with its own. Without a squad the plain ship and the two drones stay.
        if (plan.IsShipAsked)
            plan.Squad?.Equip(DataManager.Instance.mountData.currentMountDetail);
        else
            plan.Squad?.Board();
        world.Get<AutoPilot>().Pilot = plan.Pilot;
        Scenes.LoadNow("GamePlay");
    }

    public static FightResult Run(FightPlan plan)
    {
        // The world is gone once this returns; the result holds only the plan, numbers and texts,
        // so it can outlive it.
        using var world = new World(plan.Seed);
        Begin(world, plan);
        return Watch(world, plan);
    }

    /// <summary>Runs the battle that has begun until it is won or lost.</summary>
    /// <param name="longest">Seconds after which it is left as it is.</param>
    public static FightResult Watch(World world, FightPlan plan, float longest = LongestFight)
    {
        // Begin must have loaded the scene before, as the manager is taken to be there.
        var battle = GamePlayManager.instance!;
        bool hasEnded = false;
        battle.callbackManager.callbackEndGame += () => hasEnded = true;
        float damage = 0, damageBySpecial = 0;
        battle.callbackManager.callbackHurtEnemy += (shot, lost) =>
        {
            damage += lost;
            damageBySpecial += shot.style == IBulletInfo.BulletStyle.skill ? lost : 0;
        };
        var input = world.Get<Input>();
        // Counted from the present frame, so a world that has already run for a while still gets
        // the whole time.
        long last = world.Clock.FrameNumber + (long)(longest * Clock.FramesPerSecond);
        int hits = 0, hitsOfGuardian = 0;
        float bossSeconds = 0, emptySeconds = 0, bonusSeconds = 0, health = 0;
        var hurtBy = new List<string>();
        // Place 0 is for the first half of the waves, 1 for the second.
        var (inView, fallen) = (new float[2], new int[2]);
        while (!hasEnded && world.Clock.FrameNumber < last)
        {
            world.Frame();
            input.EndFrame();
            // A gift after the battle makes it no longer.
            if (battle.waveManager.isGivingBonus)
            {
                // These seconds are taken off the time played at the end, and the rest of the loop
                // is left out so that they enter no other tally.
                bonusSeconds += Clock.FrameLength;
                continue;
            }
            // If the battle is not in play on the very frame that divides evenly, this gift is
            // left out and the next comes twenty seconds later.
            if (plan.Booster != EBoosterType.NONE && battle.currentState == GamePlayManager.State.play && world.Clock.FrameNumber % FramesToBooster == 0 && battle.Mount is { } taker)
            {
                var item = DOBoostersDroprateConfig.Instance.DropItems.Find(row => row.Type == plan.Booster)!.dropItemPrefab;
                (battle.itemManager.CreateItem(item, taker.Object.Position) as ItemBoosterDrop)?.SetBoosterType(plan.Booster);
            }
            // Puts back the most health seen so far after each frame. The hits still count, since
            // they are read from healthLost and not from hp.
            if (plan.IsUnsinkable && battle.Mount is { hp: > 0 } ship)
                ship.hp = health = MathF.Max(health, ship.hp);
            // Adds at most one entry a frame, with the waves that have something on the field: a
            // loss of 2 at once gives one entry now and one in the next frame.
            if (battle.collectionInfo.healthLost > hurtBy.Count)
                hurtBy.Add(string.Join(" and ", Pools.Of(Constant.poolNameWave).SubPools.Where(wave => wave.Spawned.Count > 0).Select(wave => wave.Template.Name)));
            if (battle.enemyContainer.listEnemies.Exists(enemy => enemy is { isBoss: true, state: IEnemyController.State.attack }))
            {
                bossSeconds += Clock.FrameLength;
                // Here hits still holds the total of the frame before, so the difference is what
                // was lost in this one; it may be brought up to date only further down.
                hitsOfGuardian += battle.collectionInfo.healthLost - hits;
            }
            else
            {
                // With the guardian at wave 11, wave 5 gives 10 and is early, wave 6 gives 12 and
                // is late.
                int half = battle.waveManager.indexWave * 2 > battle.waveManager.indexWaveToFightBoss ? 1 : 0;
                // Adds up over the foes: three in view for one second make 3 seconds.
                inView[half] += battle.enemyContainer.listEnemies.Count(static enemy => enemy.IsInsideView) * Clock.FrameLength;
                // The count of the fallen runs through the whole battle, so the late half takes
                // off the early one: 40 by the middle and 100 in all leave 60. In the early half
                // the factor is 0 and nothing is taken off.
                fallen[half] = battle.CountEnemyDied - fallen[1 - half] * half;
            }
            hits = battle.collectionInfo.healthLost;
            // Nobody to be seen.
            if (battle.currentState == GamePlayManager.State.play && !battle.enemyContainer.listEnemies.Exists(enemy => enemy.IsInsideView))
                emptySeconds += Clock.FrameLength;
        }
        var tally = battle.collectionInfo;
        int drops = tally.dualShotCollectedCount + tally.doubleScoreCollectedCount + tally.specialSkillCollectedCount + tally.teamPowerUpCollectedCount;
        // Prints five different errors at most, though the result below counts them all, repeats
        // included.
        foreach (string error in world.Log.Errors.Distinct().Take(5))
            Console.Error.WriteLine(error);
        // Stars count only for a win. A foe's time in view is the sum of its half divided by the
        // fallen, 120 seconds over 40 giving 3; the divisor is at least 1, so a half without any
        // fallen does not divide by zero.
        return new(
            plan, DOListShip.Instance.GetMountInfo(plan.Ship)?.mountName ?? plan.Ship.ToString(), battle.isWin, hasEnded, tally.healthLost,
            battle.SecondsPlayed - bonusSeconds, battle.waveManager.indexWave, battle.CountEnemyDied, tally.gold, drops,
            battle.isWin ? BattleMode.Current.Stars(battle).Count(isWon => isWon) : 0, bossSeconds, emptySeconds, world.Log.Errors.Count, string.Join("; ", hurtBy))
        {
            HitsOfGuardian = hitsOfGuardian,
            FoesStand = (inView[0] / Math.Max(fallen[0], 1), inView[1] / Math.Max(fallen[1], 1)),
            BySpecial = damageBySpecial / MathF.Max(damage, 1),
            Left = hasEnded ? "" : " in " + Standing(battle),
        };
    }

    /// <summary>For whoever looks why a battle does not go on: its wave, and who is left of it.</summary>
    public static string Standing(GamePlayManager battle)
    {
        var waves = Pools.Of(Constant.poolNameWave).SubPools.Where(wave => wave.Spawned.Count > 0).Select(wave => wave.Template.Name);
        // Foes alike in name, state and being in view are put together with their number, which
        // keeps the line short when many are left.
        var foes = battle.enemyContainer.listEnemies.GroupBy(enemy => $"{enemy.Object.Name} ({enemy.state}{(enemy.IsInsideView ? "" : ", out of view")})").Select(same => $"{same.Count()} {same.Key}");
        return $"wave {battle.waveManager.indexWave} [{string.Join(", ", waves)}] with {string.Join(", ", foes.DefaultIfEmpty("nobody"))}";
    }
}
