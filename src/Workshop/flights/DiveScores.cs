using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Lets pilots dive to every deck with what players have when their ship has the advised level of the wrecks. Prints the "scores" lines of assets/data/battle/wrecks.json, and how
/// many stars the present ones give.
/// </summary>
internal static class DiveScores
{
    private static readonly AutoPilot.Skill[] pilots = [AutoPilot.Skill.Good, AutoPilot.Skill.Average];

    public static int Run(int runs, int threads)
    {
        int wrecks = ICharacterController.Elements.Count, decks;
        using (new World(1))
            decks = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[0].ListStageDetail.Count;
        var dives = FightCommand.InParallel(wrecks * decks * pilots.Length * runs, threads, i =>
            Dive(i / (decks * pilots.Length * runs), i / (pilots.Length * runs) % decks, pilots[i / runs % pilots.Length], i % runs + 1));
        for (int wreck = 0; wreck < wrecks; wreck++)
        {
            var ofDecks = dives.Skip(wreck * decks * pilots.Length * runs).Take(decks * pilots.Length * runs).Chunk(pilots.Length * runs).ToList();
            string scores = string.Join(", ", ofDecks.Select(deck => MathF.Round(Middle(deck.Take(runs).Select(dive => dive.Score)) / 10) * 10));
            string Stars(int pilot) => string.Join(" ", ofDecks.Select(deck => deck.Skip(pilot * runs).Take(runs).Average(dive => dive.Stars).ToString("0.0", CultureInfo.InvariantCulture)));
            Console.WriteLine($"\"{ICharacterController.Elements[wreck]}\": [{scores}]   stars of a good pilot: {Stars(0)}, of an average one: {Stars(1)}");
        }
        // The first star is for everybody, the third for a dive that went well.
        double usual = dives.Where((_, i) => i / runs % pilots.Length == 1).Average(dive => dive.Stars);
        bool isGood = usual is >= 1.7 and <= 2.5;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(isGood ? "ok  " : "MISS")} an average pilot gets {usual:0.0} stars (1.7 to 2.5)"));
        return isGood ? 0 : 1;
    }

    private static float Middle(IEnumerable<float> values) => values.Order().ToList() is var sorted ? sorted[sorted.Count / 2] : 0;

    private static (float Score, int Stars) Dive(int wreck, int deck, AutoPilot.Skill pilot, int seed)
    {
        using var world = new World(seed);
        var stage = GameInformation.instance.ShipDungeonV2Info.ListDungeonTypeInfo[wreck].ListStageDetail[deck];
        BattleSetup.Dive(wreck, deck);
        PlayersSquads.Instance.WithLevel(stage.RecommendedShipLevel, seed).Board();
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
        return (score / ShipDungeonCatalogue.WorthOf(stage.map), stage.StarsOf(score));
    }
}
