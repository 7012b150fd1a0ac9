using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Lets pilots dive to every deck, on a day for each kind of enemies that can stay away there, with what players have when their ship has the
/// advised level of the wrecks. Prints the "scores" lines of assets/data/battle/wrecks.json, and how many stars the present ones give.
/// </summary>
internal static class DiveScores
{
    /// <summary>Kinds that come in any case.</summary>
    private const int Least = 2;

    /// <summary>Of what the third star asks for on a day: it is for a dive that went well, and can be won whoever stays away.</summary>
    private const float LeastShare = 0.85f;

    private static readonly AutoPilot.Skill[] pilots = [AutoPilot.Skill.Good, AutoPilot.Skill.Average];

    public static int Run(int runs, int threads)
    {
        List<Day> days;
        using (new World(1))
        {
            days =
            [
                .. GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo.Index().SelectMany(wreck => wreck.Item.ListStageDetail.Index()
                    .SelectMany(deck => Enumerable.Range(0, deck.Item.scoresWithout.Count).Select(away => new Day(wreck.Index, deck.Index, deck.Item.scoresWithout.Count, away)))),
            ];
        }
        var dives = FightCommand.InParallel(days.Count * pilots.Length * runs, threads, i => Dive(days[i / runs / pilots.Length], pilots[i / runs % pilots.Length], i % runs + 1))
            .Chunk(pilots.Length * runs).Zip(days, (of, day) => (Day: day, Good: of[..runs], Average: of[runs..])).ToList();
        int missed = 0;
        foreach (var wreck in dives.GroupBy(dive => dive.Day.Wreck))
        {
            var decks = wreck.GroupBy(dive => dive.Day.Deck).ToList();
            string scores = string.Join(", ", decks.Select(deck => $"[{string.Join(", ", deck.Select(day => MathF.Round(day.Good.Average(dive => dive.Score) / 10) * 10))}]"));
            Console.WriteLine($"\"{ICharacterController.Elements[wreck.Key]}\": [{scores}]");
            foreach (var deck in decks)
            {
                float[] shares = [.. deck.Select(day => day.Good.Average(dive => dive.Share))];
                bool isFair = shares.Min() >= LeastShare;
                missed += isFair ? 0 : 1;
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isFair ? "ok  " : "MISS")} deck {deck.Key + 1,2}: {deck.Average(day => day.Good.Average(dive => dive.Stars)):0.0} stars for a good pilot, ")
                    + string.Create(CultureInfo.InvariantCulture, $"{deck.Average(day => day.Average.Average(dive => dive.Stars)):0.0} for an average one; of the third star's score, day by day: ")
                    + string.Join(' ', shares.Select(share => share.ToString("0%", CultureInfo.InvariantCulture))));
            }
        }
        // The first star is for everybody, the third for a dive that went well.
        double usual = dives.Average(day => day.Average.Average(dive => dive.Stars));
        bool isGood = usual is >= 1.7 and <= 2.5;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isGood ? "ok  " : "MISS")} an average pilot gets {usual:0.0} stars (1.7 to 2.5)"));
        return missed + (isGood ? 0 : 1);
    }

    private static (float Score, float Share, int Stars) Dive(Day day, AutoPilot.Skill pilot, int seed)
    {
        using var world = new World(seed);
        var stage = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[day.Wreck].ListStageDetail[day.Deck];
        BattleSetup.Dive(day.Wreck, day.Deck);
        PlayersSquads.Instance.WithLevel(stage.RecommendedShipLevel, seed).Board();
        var data = ShipDungeonV2Storage.Instance.Data;
        data.ForceSetLastRefresh(DateTimeHelper.Instance.GetTimeNow());
        data.CurrentShipDungeonV2DungeonStageData.ListMonsterTypeIndexGenerated = [[.. Enumerable.Range(0, day.Kinds).Where(kind => kind != day.Away || day.Kinds <= Least)]];
        world.Get<AutoPilot>().Pilot = pilot;
        Scenes.LoadNow("GamePlay");
        var battle = GamePlayManager.instance!;
        // It would end the dive with the last star.
        battle.diveProgress = null!;
        var input = world.Get<Input>();
        for (float left = stage.timeLimit + 30; left > 0 && !battle.IsEnding; left -= Clock.FrameLength)
        {
            world.Frame();
            input.EndFrame();
        }
        float score = battle.collectionInfo.score;
        return (score / ShipDungeonCatalogue.WorthOf(stage.map), score / stage.StarChallenge[^1], stage.StarsOf(score));
    }

    /// <param name="Away">The kind that stays away, by its place in the map's list.</param>
    private sealed record Day(int Wreck, int Deck, int Kinds, int Away);
}
