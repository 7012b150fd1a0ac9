using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The day turns while a screen opens, or soon after: what it shows then is what it shows when it is opened anew.</summary>
internal sealed class MidnightHunt : Hunt
{
    /// <summary>Seconds. Most often the screen is still on its way.</summary>
    private const float LongestBefore = 0.6f, LongBefore = 5;

    private const int Visits = 10, MostTold = 4, LongestStart = 20;

    /// <summary>Of the clocks, while a screen is looked at again: offers can end in any second.</summary>
    private double? standsSince;

    private World world = null!;
    private Hand hand = null!;

    public override string Name => "midnight";

    public override string Help => "the day turns while a screen opens";

    public override bool KnowsWindow => true;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    /// <summary>With the tab that is open: some screens choose it by what is new.</summary>
    private string Here => $"{PressBackKeyController.instance.GetCurrentKeyBackStack()} {Menu.Place?.Template} {string.Join(' ', Toggles().Where(tab => tab.On).Select(tab => tab.Object.Name))}";

    public override IEnumerable<string> Play(int seed)
    {
        var random = new Random(seed);
        using (world = Furnish(new(seed), seed))
        {
            hand = new(world);
            var start = new DateTime(2026, 3, 1 + random.Next(28), 16, 0, 0, DateTimeKind.Utc);
            world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(standsSince ?? world.Clock.RealNow);
            DataManager.Init();
            new SceneObject("Player").Add(new SamplePlayer { map = random.Next(10, 100), hasEvents = random.Next(2) == 0, isRich = random.Next(2) == 0, eggs = random.Next(5), moreDrones = 5 });
            world.Routines.Start(ApplicationManager.instance.StartServices());
            if (!hand.Until(static () => ApplicationManager.instance.isInited, LongestStart))
                throw new TimeoutException("The program does not start.");
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            Homecomer.ComeHome(world);
            int errors = 0;
            ScreenID[] places = [.. Enum.GetValues<ScreenID>().Where(static id => id != ScreenID.Home && MainMenuScreenController.CanGoTo(id))];
            for (int visit = 0; visit < Visits; visit++)
            {
                var id = places[random.Next(places.Length)];
                float before = random.Next(4) == 0 ? LongBefore : random.NextSingle() * LongestBefore;
                foreach (string fault in Visit(id, before).Concat(world.Log.Errors.Skip(errors)))
                    yield return $"{id}, {before:0.00} s before midnight: {fault}";
                errors = world.Log.Errors.Count;
            }
        }
    }

    private IEnumerable<string> Visit(ScreenID id, float before)
    {
        // What is new at a first visit is another thing.
        if (!Open(id))
            return [];
        hand.Wait(1.5f);
        Homecomer.LeaveAll(world);
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1).AddSeconds(-before));
        if (!Open(id))
            return [];
        hand.Wait(before + 2);
        // What runs out is looked at each second.
        standsSince = world.Clock.RealNow;
        hand.Wait(1.2f);
        var (here, shown) = (Here, Appearance.Of(world));
        var (anew, again) = (OpenAnew(), OpenAnew());
        Homecomer.LeaveAll(world);
        standsSince = null;
        // What differs each time, such as the patrols that fly by, tells nothing of the day.
        return shown.Keys.Union(anew.Keys)
            .Where(place => anew.GetValueOrDefault(place) == again.GetValueOrDefault(place) && Appearance.Differs(place, shown, anew)).Take(MostTold)
            .Select(place => $"{Appearance.ShortOf(place)} shows {shown.GetValueOrDefault(place) ?? "nothing"}, anew {anew.GetValueOrDefault(place) ?? "nothing"}");

        // A place that opens with another tab then has nothing to compare.
        Dictionary<string, string> OpenAnew()
        {
            bool isOpen = Open(id);
            // As long as before: what moves stands where it stood.
            hand.Wait(before + 3.2f);
            return isOpen && Here == here ? Appearance.Of(world) : shown;
        }
    }

    private bool Open(ScreenID id)
    {
        Homecomer.LeaveAll(world);
        if (!MainMenuScreenController.CanGoTo(id))
            return false;
        Menu.GoToScreen(id, forceSetTab: true);
        return true;
    }

    private List<Toggle> Toggles()
    {
        var toggles = new List<Toggle>();
        world.Root.GetAllInChildren(toggles);
        return toggles;
    }
}
