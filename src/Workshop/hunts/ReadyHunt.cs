using System.Text.Json;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two players with the same game look at home for a while: for one of them the screens are made ready meanwhile, as in a window. Nothing
/// that he has, or sees in a screen that he opens then, may be another thing for it.
/// </summary>
internal sealed class ReadyHunt : Hunt
{
    private const int MostFrames = 12_000, LeastFrames = 600;

    /// <summary>An empty note of today's videos tells nothing, and how often was saved is a matter of time.</summary>
    private static readonly string[] chance = [".dateKey", "ShipPatrolDataV3"];

    /// <summary>Ships on patrol fly on, from when their screen is filled, and are counted as they lie.</summary>
    private const string Patrol = "/Round#0/";

    private static readonly DateTime now = new(2026, 3, 10, 16, 0, 0);

    private sealed record Stay(SortedDictionary<string, string> Save, Dictionary<string, string> Shown, List<string> Errors);

    public override string Name => "ready";

    public override string Help => "screens that are made ready behind home, beside those that are made when they open";

    public override IEnumerable<string> Play(int seed)
    {
        Stay alone = StayAtHome(seed, hasWorkers: false), ready = StayAtHome(seed, hasWorkers: true);
        return ready.Errors.Except(alone.Errors).Concat(Differences(alone.Save, ready.Save)).Concat(Differences(alone.Shown, ready.Shown));
    }

    private static IEnumerable<string> Differences(IReadOnlyDictionary<string, string> alone, IReadOnlyDictionary<string, string> ready) =>
        alone.Keys.Union(ready.Keys).Where(place => alone.GetValueOrDefault(place) != ready.GetValueOrDefault(place) && !Array.Exists(chance, place.EndsWith))
            .Select(place => $"{place}: {alone.GetValueOrDefault(place) ?? "nothing"}, made ready {ready.GetValueOrDefault(place) ?? "nothing"}");

    private static Stay StayAtHome(int seed, bool hasWorkers)
    {
        var random = new Random(seed);
        string folder = TemporaryPlayer.SetUpDevice(Path.Combine(ProgramFolders.Data, hasWorkers ? "ready" : "alone"));
        using var world = new World(seed);
        world.Get<BackgroundWork>().HasWorkers = hasWorkers;
        world.Clock.Trusted = () => now;
        world.Clock.Device = () => now.ToLocalTime();
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        DataManager.Init(folder);
        new SceneObject("Player").Add(new SamplePlayer
        {
            map = random.Next(3, 100), hasEvents = random.Next(2) == 0, isRich = random.Next(2) == 0, moreDrones = random.Next(20), eggs = random.Next(8), sideStars = random.Next(4),
        });
        // An id is drawn for each game, and files of their own know it.
        DataManager.Instance.playerData.tallyhiveUUID = "twins";
        var hand = new Hand(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Homecomer.ComeHome(world);
        world.Random = new(seed);
        for (int frame = 0; frame < MostFrames && (frame < LeastFrames || MainMenuScreenController.Current.IsGettingReady); frame++)
            hand.Frame();
        var save = new SortedDictionary<string, string>(StringComparer.Ordinal);
        NoteSave("at home", save);
        var shown = new Dictionary<string, string>();
        foreach (var row in ScreenTable.Templates.Select(ScreenTable.Of).Where(static row => row is { Exists: true, IsOpen: true, IsPopup: false } && row.Template != "screens/home"))
        {
            world.Random = new(seed);
            MainMenuScreenController.Current.Open<PanelController>(row.Template);
            hand.Wait(2);
            foreach (var (place, said) in Appearance.Of(world).Where(static seen => !seen.Key.Contains(Patrol, StringComparison.Ordinal)))
                shown[$"{row.Template}: {Appearance.ShortOf(place)}"] = said;
            Homecomer.LeaveAll(world);
        }
        NoteSave("after all screens", save);
        return new(save, shown, [.. world.Log.Errors]);
    }

    private static void NoteSave(string when, SortedDictionary<string, string> into)
    {
        using var save = JsonDocument.Parse(SaveFormat.Write(DataManager.Instance));
        Note(save.RootElement, when);

        void Note(JsonElement element, string place)
        {
            switch (element.ValueKind)
            {
                case JsonValueKind.Object:
                    foreach (var field in element.EnumerateObject())
                        Note(field.Value, $"{place}.{field.Name}");
                    break;
                case JsonValueKind.Array:
                    foreach (var (i, item) in element.EnumerateArray().Index())
                        Note(item, $"{place}[{i}]");
                    break;
                default:
                    into[place] = element.ToString();
                    break;
            }
        }
    }
}
