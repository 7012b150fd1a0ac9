using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Players who come home with little: no fuel, no money, few stars, a weak squad, a full bag. Whoever then does only what the screen
/// suggests still comes from one battle to the next.
/// </summary>
internal sealed class AnywhereHunt : Hunt
{
    /// <summary>The day's free fuel is enough for them.</summary>
    private const int Battles = 4;

    private const int DeedsToTell = 12;

    public override string Name => "anywhere";

    public override string Help => "players who lack something, anywhere in the story: what the screen suggests still leads them from battle to battle";

    public override IEnumerable<string> Play(int seed)
    {
        var random = new Random(seed);
        using var world = new World(seed);
        world.Get<BackgroundWork>().HasWorkers = true;
        var hand = new Hand(world);
        var start = new DateTime(2026, 3, random.Next(1, 29), random.Next(24), 0, 0, DateTimeKind.Utc);
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        DataManager.Init();
        string player = MakePlayer(random, seed);
        world.Routines.Start(ApplicationManager.instance.StartServices());
        hand.Until(static () => ApplicationManager.instance.isInited, 20);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);

        var evening = new FirstEvening(world);
        var deeds = new List<string>();
        while (!evening.IsStuck && evening.Flights.Values.Sum() < Battles)
        {
            evening.Step();
            if (evening.Pressed?.Caption is { } pressed && deeds.LastOrDefault() != pressed)
                deeds.Add(pressed);
            hand.Frame();
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
        }
        return evening.Faults.Concat(world.Log.Errors.Distinct()).Select(fault => $"{player}: {fault} after {string.Join(", ", deeds.TakeLast(DeedsToTell))}");
    }

    private static string MakePlayer(Random random, int seed)
    {
        int map = random.Next(1, StoryModeData.TotalMaps);
        var about = new List<string> { FBUtils.StageLabel(map) };
        var player = new SamplePlayer { map = map, hasEvents = map > 12, eggs = random.Next(5), weekDays = random.Next(-1, 9), hasDived = Is("no dives left") };
        if (Is("many drones"))
            player.moreDrones = 60;
        new SceneObject("Player").Add(player);
        var save = DataManager.Instance;
        PlayersSquads.Instance.At(Is("a weak squad") ? map * 2 / 3 : map, seed).Board();
        if (Is("no fuel"))
            save.playerData.staminaInfo.stamina = random.Next(3);
        if (Is("no gold"))
            save.playerData.Gold = random.Next(50);
        if (Is("no diamonds"))
            save.playerData.Diamond = random.Next(5);
        if (Is("few stars"))
        {
            for (int i = 0; i < map; i++)
                (save.storyModeData.listStarData[i], save.storyModeData.stars[i]) = (new(1), 1);
        }
        return string.Join(", ", about);

        bool Is(string what)
        {
            bool isSo = random.Next(2) == 0;
            if (isSo)
                about.Add(what);
            return isSo;
        }
    }
}
