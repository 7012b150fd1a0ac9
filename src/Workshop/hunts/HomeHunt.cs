using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Players come home when something is to be told or learnt, press at random, and meanwhile other things happen. After each visit
/// somebody sensible takes over: he comes home, misses nothing there, and gets into a battle.
/// </summary>
internal sealed class HomeHunt : Hunt
{
    private const int Visits = 6, MostPresses = 12, MostSteps = 24, Attempts = 4;

    /// <summary>Frames of the longest way into a battle, with a lesson, a gate and some levels for the ship.</summary>
    private const int LongestWay = 60 * Clock.FramesPerSecond;

    /// <summary>Seconds that somebody just looks at home.</summary>
    private const float LongestLook = 12;

    /// <summary>A month and a year, in hours.</summary>
    private static readonly int[] longBreaks = [31 * 24, 365 * 24];

    private static readonly string[] links = ["battlepass", "fireworks", "xmas", "fortune-tree"];
    private static readonly IN_GAME_NOTI[] notices = [IN_GAME_NOTI.NEWBIE_QUEST_EVENT_MISSION, IN_GAME_NOTI.BATTLE_PASS, IN_GAME_NOTI.SPECIAL_EVENT_MISSION];
    private static readonly ScreenID[] places = [ScreenID.StoryMode, ScreenID.PetList, ScreenID.BattlePass, ScreenID.FirstWeek, ScreenID.Modes];

    private readonly List<string> faults = [];
    private readonly List<string> steps = [];
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;

    public override string Name => "home";

    public override string Help => "lessons and news of home at the wrong moment, with others in between: the player stays free to fly";

    public override bool KnowsWindow => true;

    public override IEnumerable<string> Play(int seed)
    {
        faults.Clear();
        steps.Clear();
        random = new(seed);
        Begin(seed, new DateTime(2026, 1, 1, 16, 0, 0, DateTimeKind.Utc).AddHours(random.Next(365 * 24)));
        string kind = Prepare();
        for (int visit = 0; visit < Visits && faults.Count == 0; visit++)
        {
            if (visit > 0)
                LiveOn();
            ComeHome();
            for (int press = random.Next(1, MostPresses); press > 0 && IsAtHome; press--)
            {
                Do();
                hand.Wait(random.Next(3) == 0 ? random.NextSingle() * 3 : random.NextSingle() * 0.6f);
            }
            LookWhetherAllIsWell();
        }
        world.Dispose();
        return faults.Select(fault => $"{kind}: {fault}");
    }

    private void Begin(int seed, DateTime now)
    {
        world = Furnish(new(seed), seed);
        world.Clock.Trusted = world.Clock.Device = () => now.AddSeconds(world.Clock.RealNow);
        // Who waits in vain for ten seconds is told nothing: the log knows.
        world.Log.Written = (level, text) =>
        {
            if (level == LogLevel.Error || level == LogLevel.Warning && text.StartsWith("The lesson", StringComparison.Ordinal))
                Blame(text);
        };
        hand = new(world);
        DataManager.Init();
    }

    /// <summary>New players, and those in the middle and at the end of the story.</summary>
    private string Prepare()
    {
        int kind = random.Next(5);
        if (kind > 1)
        {
            string name = UnusualVisits.Names.ElementAt(random.Next(UnusualVisits.Names.Count));
            UnusualVisits.Prepare(name);
            return name;
        }
        int map = random.Next(12, kind == 0 ? 50 : 100);
        new SceneObject("Player").Add(new SamplePlayer { map = map, hasEvents = random.Next(2) == 0 });
        return $"a player at {FBUtils.StageLabel(map)}";
    }

    /// <summary>What lies between two visits.</summary>
    private void LiveOn()
    {
        var save = DataManager.Instance;
        for (int won = random.Next(3); won > 0 && save.storyModeData.currentMap < StoryModeData.TotalMaps; won--)
        {
            int map = save.storyModeData.currentMap++;
            (save.storyModeData.listStarData[map], save.storyModeData.stars[map]) = (new(3), 3);
            save.playerData.Level++;
            Note("a map won");
        }
        if (random.Next(4) == 0)
        {
            save.tmpLevelUpRewards = [new StackableItemData(ItemInfo.ItemID.diamond, 5)];
            Note("a level reached");
        }
        if (random.Next(3) == 0)
            Pass(random.Next(4) == 0 ? Pick(longBreaks) : random.Next(1, 300));
        world.Get<DeepLink>().Text = random.Next(6) == 0 ? Pick(links) : "";
        if (random.Next(6) == 0)
            Note($"home opens with {MainMenuScreenController.OpensWith = Pick(places)}");
        if (random.Next(8) == 0)
            Restart();
    }

    private void Restart()
    {
        Note("closed and started again");
        DataManager.Save(saveInBackground: false, forceSave: true);
        var now = world.Clock.Trusted();
        world.Dispose();
        Begin(random.Next(1, 1000), now);
    }

    private void Pass(int hours)
    {
        Note($"{hours} hours");
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddHours(hours));
    }

    private void ComeHome()
    {
        WaitForScene();
        if (world.Get<Display>().QuitWanted)
            Restart();
        Note("home");
        if (Scenes.Current == "")
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        else
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        WaitForScene();
        if (random.Next(3) > 0)
            FinishMission();
        hand.Wait(random.Next(4) == 0 ? LongestLook : random.NextSingle() * 5);
    }

    private void FinishMission()
    {
        Note("a mission done");
        ApplicationManager.ShowOrQueueInGameNoti(Pick(notices), "Win 5 stages", 5, 5);
    }

    private void Do()
    {
        var rings = new List<ForcedTutorialController>();
        world.Root.GetAllInChildren(rings);
        if (random.Next(3) == 0 && rings.Count > 0)
            Press("the ring", rings[0].Object.Find("Focus")!.Position);
        else if (random.Next(2) == 0 && InGameNotiController.Instance?.Object.FindDeep("Notice") is { ActiveInScene: true } notice)
            Press("the notice", notice.Frame!.WorldMiddle);
        else
            DoAnything();
    }

    private void DoAnything()
    {
        switch (random.Next(20))
        {
            case < 3:
                Note("Escape");
                hand.Press(Key.Escape);
                break;
            case 3:
                Note("Enter");
                hand.Press(Key.Enter);
                break;
            case 4:
                Press("the middle", Vector2.Zero);
                break;
            case 5:
                Pass(random.Next(1, 40));
                break;
            case 6:
                FinishMission();
                break;
            case 7:
                Note("the window left for a moment");
                world.Notify(AppNotice.FocusLost);
                hand.Wait(0.2f);
                world.Notify(AppNotice.FocusGained);
                break;
            case 8:
                Note("a link");
                DeepLink.Follow(Pick(links));
                break;
            case 9:
                Note("everything closed");
                PressBackKeyController.instance.NavigateToHomeScreen(static () => { }, hideLoadingAfterFinish: true);
                break;
            case 10 when random.Next(3) == 0:
                Restart();
                ComeHome();
                break;
            default:
                if (Hand.Choices(world.Root) is { Count: > 0 } choices && Pick(choices) is var chosen)
                    Press($"{chosen.Object.Parent?.Name}/{chosen.Object.Name}", chosen.Object.Frame!.WorldMiddle);
                break;
        }
    }

    private void LookWhetherAllIsWell()
    {
        // Gold buttons also lead to gifts and levels: whoever has enough of them goes home again.
        for (int attempt = 0; attempt < Attempts && IsAtHome; attempt++)
        {
            Note("wants home");
            var homecomer = new Homecomer(world);
            Go(homecomer.Step, () => !IsAtHome || Homecomer.IsFree || homecomer.Presses > Homecomer.Patience);
            if (IsAtHome && !Homecomer.IsFree)
            {
                Blame($"home is locked below {world.Get<Screens>().At(Vector2.Zero)?.Object.PathInScene}");
                return;
            }
            LookAround();
            Note("wants to fly");
            DataManager.Instance.playerData.ResetStaminaInfo();
            var newcomer = new Newcomer(world);
            long end = world.Clock.FrameNumber + LongestWay;
            Go(newcomer.Step, () => !IsAtHome || world.Clock.FrameNumber > end);
        }
        if (IsAtHome)
            Blame($"no way leads into a battle from {MainMenuScreenController.Current.Place?.Name ?? "home"}");
    }

    /// <summary>What is on its way may arrive.</summary>
    private void LookAround()
    {
        string[] missing = [.. Homecomer.Missing(world)];
        for (int second = 0; second < 5 && missing.Length > 0; second++)
        {
            hand.Wait(1);
            missing = [.. Homecomer.Missing(world).Intersect(missing)];
        }
        foreach (string thing in missing)
            Blame($"home misses {thing}");
    }

    private static bool IsAtHome => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading;

    private void Go(Action step, Func<bool> isThere)
    {
        while (!isThere())
        {
            step();
            hand.Frame();
        }
    }

    private T Pick<T>(IReadOnlyList<T> all) => all[random.Next(all.Count)];

    private void Press(string name, Vector2 place)
    {
        Note(name);
        hand.Click(place);
    }

    private void Note(string step)
    {
        steps.Add(step);
        if (steps.Count > MostSteps)
            steps.RemoveAt(0);
    }

    private void Blame(string fault) => faults.Add($"{fault}, after: {string.Join(", ", steps)}");

    private void WaitForScene() => Go(static () => { }, () => !SceneLoader.Instance.isLoading);
}
