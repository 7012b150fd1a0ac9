using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The day, the week or an event turns, or something is ready, while a screen opens, or soon after, or while something lies open over it: what is seen then is what is seen when it is opened anew.</summary>
internal sealed class MidnightHunt : Hunt
{
    /// <summary>Seconds. Most often the screen is still on its way.</summary>
    private const float LongestBefore = 0.6f, LongBefore = 5;

    private const int Visits = 10, MostTold = 4, LongestStart = 20, MostPresses = 2;

    /// <summary>Tell of the one thing that was pressed, as it was shown then; and what somebody says.</summary>
    private static readonly string[] ofAMoment = ["info#", "/event-bonus#", "/event-rules#", "/confirm-purchase#", "achievement#0/Panel#", "dialogues#", "notices#", "/Toast#"];

    /// <summary>Seconds until what a press has opened can be pressed.</summary>
    private const float TimeOfPress = 1;

    /// <summary>Of the clocks, while a screen is looked at again: offers can end in any second.</summary>
    private double? standsSince;

    /// <summary>That of the last visit.</summary>
    private DateTime turn;

    private World world = null!;
    private Hand hand = null!;

    public override string Name => "midnight";

    public override string Help => "the day or the week turns, or an egg, a hunt or a gift is ready, while something opens or lies open";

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
            // Monday brings a prize.
            DataManager.Instance.bestScoreInWeek2 = random.Next(600_000);
            int errors = 0;
            ScreenID[] places = [.. Enum.GetValues<ScreenID>().Where(static id => id != ScreenID.Home && MainMenuScreenController.CanGoTo(id))];
            for (int visit = 0; visit < Visits; visit++)
            {
                var id = places[random.Next(places.Length)];
                float before = random.Next(4) == 0 ? LongBefore : random.NextSingle() * LongestBefore;
                List<string> way = [];
                BeginAll();
                foreach (string fault in Visit(id, way, random, before).Concat(world.Log.Errors.Skip(errors)))
                    yield return $"{string.Join(" > ", way.Select(static step => step.Split('/')[^1]).Prepend($"{id}"))}, {before:0.00} s before {turn:dddd HH:mm:ss}: {fault}";
                errors = world.Log.Errors.Count;
            }
        }
    }

    private IEnumerable<string> Visit(ScreenID id, List<string> way, Random random, float before)
    {
        // What is new at a first visit is another thing.
        if (!Open(id, way))
            return [];
        hand.Wait(1.5f);
        var (owned, letters) = (Possessions.Now([]), Possessions.Unopened);
        for (int i = random.Next(MostPresses + 1); i > 0 && Hand.Choices(world.Root) is { Count: > 0 } choices; i--)
        {
            var chosen = choices[random.Next(choices.Count)].Object;
            way.Add(Appearance.PlaceOf(chosen));
            hand.Click(chosen);
            hand.Wait(TimeOfPress);
        }
        // A battle can begin a moment later.
        hand.Wait(1);
        Homecomer.LeaveAll(world);
        if (Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading)
        {
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            Homecomer.ComeHome(world);
            return [];
        }
        // Whatever can be had only once is gone the next time, and other goods of the day come at each press, as does another piece of gear.
        if (Possessions.Now([]).Since(owned) != "" || !letters.SetEquals(Possessions.Unopened) || way.Exists(static step => step.Split('/')[^1] is "Change#0" or "Wear#0"))
            return [];
        var today = DateTimeHelper.Instance.GetTimeNow().Date;
        turn = random.Next(3) switch { 0 => today.AddDays(1), 1 => today.AddDays(DaysToMonday), _ when Ready() is { Count: > 0 } ready => ready[random.Next(ready.Count)], _ => today.AddDays(1) };
        MovedClock.GoTo(turn.AddSeconds(-before - way.Count * TimeOfPress));
        if (!Open(id, way))
            return [];
        hand.Wait(before + 2);
        // What runs out is looked at each second.
        standsSince = world.Clock.RealNow;
        hand.Wait(1.2f);
        var (here, shown) = (Here, Appearance.Of(world));
        var (anew, again) = (OpenAnew(), OpenAnew());
        Homecomer.LeaveAll(world);
        standsSince = null;
        // What differs each time, such as the patrols that fly by, tells nothing of the day, and whoever comes on a way has seen what was new there. The league's rivals fly on all day.
        return shown.Keys.Union(anew.Keys)
            .Where(place => !Array.Exists(ofAMoment, place.Contains) && !(way.Count > 0 && place.Contains("/notice-badge#", StringComparison.Ordinal))
                && !(turn != turn.Date && place.Contains("/league#", StringComparison.Ordinal)) && anew.GetValueOrDefault(place) == again.GetValueOrDefault(place) && Appearance.Differs(place, shown, anew)).Take(MostTold)
            .Select(place => $"{Appearance.ShortOf(place)} shows {shown.GetValueOrDefault(place) ?? "nothing"}, anew {anew.GetValueOrDefault(place) ?? "nothing"}");

        // A place that opens with another tab then has nothing to compare.
        Dictionary<string, string> OpenAnew()
        {
            bool isOpen = Open(id, way);
            // As long as before: what moves stands where it stood.
            hand.Wait(before + 3.2f);
            return isOpen && Here == here ? Appearance.Of(world) : shown;
        }
    }

    /// <summary>All eggs hatch that can, all drones hunt, and what the shop gives away is taken: each comes at its own time.</summary>
    private static void BeginAll()
    {
        var save = DataManager.Instance;
        for (int nest = 0; nest < save.inventoryData.eggStoreData.slots.Count; nest++)
            save.inventoryData.eggStoreData.StartHatching(nest);
        save.treasureHuntV2Data.CheckAndRefreshTreasureHuntIfNeeded();
        save.treasureHuntV2Data.TreasureLandDatas.ForEach(AwayHunt.Send);
        FreeOffers.Gold.Deal().Take();
        FreeOffers.Diamonds.Deal().Take();
        Menu.CalculateNotificationBadge();
    }

    /// <summary>When something is, later than the way there takes.</summary>
    private static List<DateTime> Ready()
    {
        var save = DataManager.Instance;
        return
        [
            .. save.inventoryData.eggStoreData.slots.Where(static nest => nest.status == EggStatus.Hatching).Select(static nest => nest.endTime)
                .Concat(save.treasureHuntV2Data.TreasureLandDatas.Where(static land => land.IsHunting).Select(static land => land.TimeEnd))
                .Concat(new[] { save.shopData.Next, ShipPatrolStorage.Instance.Data.Next }.OfType<DateTime>())
                .Where(static ready => ready > DateTimeHelper.Instance.GetTimeNow().AddMinutes(1)),
        ];
    }

    private static int DaysToMonday => (8 - (int)DateTimeHelper.Instance.GetTimeNow().DayOfWeek) % 7 is > 0 and var days ? days : 7;

    /// <summary>By the same presses as before.</summary>
    private bool Open(ScreenID id, List<string> way)
    {
        Homecomer.LeaveAll(world);
        if (!MainMenuScreenController.CanGoTo(id))
            return false;
        Menu.GoToScreen(id, forceSetTab: true);
        foreach (string step in way)
        {
            hand.Wait(TimeOfPress);
            if (Hand.Choices(world.Root).Find(control => Appearance.PlaceOf(control.Object) == step) is not { } control)
                return false;
            hand.Click(control.Object);
        }
        return true;
    }

    private List<Toggle> Toggles()
    {
        var toggles = new List<Toggle>();
        world.Root.GetAllInChildren(toggles);
        return toggles;
    }
}
