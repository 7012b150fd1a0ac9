using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Finds how long the guardian of each map has to stand for, and how fast its enemies may be so that a slow pilot takes as many hits as
/// its place in the chapter says; then the isles beside them. Prints "guardians", "attack" and "extraToughness" of assets/data/story.json.
/// </summary>
internal static class StoryTuning
{
    private const float Least = 0.25f, MostOfGuardians = 25, Slowest = 0.4f, Fastest = 1.4f;

    /// <summary>
    /// That a slow pilot takes, by the place in the chapter; the third one is the end of a flight. Who is new there shall see all of it,
    /// and hard maps are followed by easier ones.
    /// </summary>
    private static readonly float[] hits = [1.9f, 2, 2.3f, 2, 2.3f];

    /// <summary>Luck has its part: as if so many flights more had gone as they should.</summary>
    private const float Doubt = 4;

    /// <summary>On side isles, by an average pilot.</summary>
    private const float WinsOnIsles = 0.65f;

    public static int Run(string only, int runs, int rounds, int threads)
    {
        var sheet = StorySheet.Instance;
        int inChapter = sheet.mapsInChapter;
        int[] maps = [.. Enumerable.Range(0, sheet.MapCount).Where(map => only == "" || only.Split(',').Contains((map / inChapter + 1).ToString(CultureInfo.InvariantCulture)))];
        float[] guardians = [.. Enumerable.Range(0, sheet.MapCount).Select(sheet.OwnGuardians)];
        float[] attack = [.. Enumerable.Range(0, sheet.MapCount).Select(map => sheet.AttackOf(map) / StorySheet.At(sheet.attackLevel, map))];
        for (int round = 0; round < rounds; round++)
        {
            var flights = StoryFlights.Fly(maps, runs, 1 + round * runs, threads, map =>
            {
                var chapter = StorySheet.Instance.chapters[map / inChapter];
                int first = map / inChapter * inChapter;
                (chapter.guardians, chapter.attack) = ([.. guardians[first..(first + inChapter)]], [.. attack[first..(first + inChapter)]]);
            }, isUnsinkable: true);
            foreach (var of in flights)
            {
                // Only those who stand for long are slower for it: the waves are gone too soon.
                float wanted = MathF.Max(hits[of.Map % inChapter] - of.HitsOfWaves, 0.3f);
                attack[of.Map] = Math.Clamp(attack[of.Map] * (wanted * (runs + Doubt) / (of.HitsOfGuardian * runs + wanted * Doubt)), Slowest, Fastest);
                guardians[of.Map] = Math.Clamp(guardians[of.Map] * Math.Clamp(of.BestStand / MathF.Max(of.GuardianSeconds, 1), 0.4f, 3), Least, MostOfGuardians);
            }
            foreach (var chapter in flights.Chunk(inChapter))
            {
                string Line(Func<StoryFlights, float> value, string format) => string.Join(", ", chapter.Select(of => value(of).ToString(format, CultureInfo.InvariantCulture)));
                Console.WriteLine($"{chapter[0].Map / inChapter + 1}: \"guardians\": [{Line(of => guardians[of.Map], "0.##")}], \"attack\": [{Line(of => attack[of.Map], "0.##")}]"
                    + $"   after hits {Line(of => of.HitsOfWaves, "0.0")} and by guardians {Line(of => of.HitsOfGuardian, "0.0")} in seconds {Line(of => of.GuardianSeconds, "0")}");
            }
        }
        TuneIsles([.. SideIsle.All.Where(isle => maps.Contains(isle.Map))], runs, rounds, threads);
        return 0;
    }

    private static void TuneIsles(SideIsle[] isles, int runs, int rounds, int threads)
    {
        int inChapter = StorySheet.Instance.mapsInChapter;
        float[] found = [.. isles.Select(isle => ChapterOf(isle).extraToughness[isle.Map % inChapter])], won = new float[isles.Length];
        for (int round = 0; round < rounds; round++)
        {
            var results = FightCommand.InParallel(isles.Length * runs, threads, i =>
            {
                using var world = new World(round * runs + i % runs + 1);
                var isle = isles[i / runs];
                ChapterOf(isle).extraToughness[isle.Map % inChapter] = found[i / runs];
                var plan = isle.Plan(0).AsPlayer(round * runs + i % runs + 1);
                Fight.Begin(world, plan);
                return Fight.Watch(world, plan).Won ? 1f : 0;
            });
            for (int i = 0; i < isles.Length; i++)
            {
                won[i] = results.Skip(i * runs).Take(runs).Average();
                found[i] = Math.Clamp(found[i] * MathF.Exp(1.5f * (won[i] - WinsOnIsles) / (round + 1)), Least, MostOfGuardians);
            }
        }
        foreach (var of in isles.Index().GroupBy(isle => isle.Item.Map / inChapter))
        {
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"chapter {of.Key + 1}: \"extraToughness\": [{string.Join(", ", of.Select(isle => found[isle.Index].ToString("0.##", CultureInfo.InvariantCulture)))}], won at last: {string.Join(" ", of.Select(isle => won[isle.Index].ToString("P0", CultureInfo.InvariantCulture)))}"));
        }

        StorySheet.Chapter ChapterOf(SideIsle isle) => StorySheet.Instance.chapters[isle.Map / inChapter];
    }
}
