using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using Cindertide.Engine;
using Cindertide.Engine.Desktop;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// The longest frames of a player's first minutes: he starts the program, looks at home for a while, opens each screen and wins a battle.
/// Each visit is a process of its own, as much happens only once in one. The visit in the middle counts: what else the machine does falls out.
/// </summary>
internal static class ScreenBench
{
    /// <summary>The argument that makes this process such a visit.</summary>
    public const string Visit = "--visit-screens";

    private const int Visits = 3, FramesAtHome = 600, FramesOfOpening = 20, FramesBetween = 30, FramesOfBattle = 300, FramesOfEnd = 500;

    private static readonly Lazy<Frame[][]> visits = new(() =>
    {
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        return [.. Enumerable.Range(0, Visits).Select(_ => Measure())];
    });

    /// <summary>While the screens are made ready.</summary>
    public static Figure Waiting() => Middle(0);

    /// <summary>In which a screen opens for the first time, of all screens.</summary>
    public static Figure Opening() => Middle(1);

    /// <summary>From the last foe to the standing result.</summary>
    public static Figure Result() => Middle(2);

    /// <summary>Leads this process through the visit and tells the longest frame of each part.</summary>
    /// <param name="looks">Tells what they did as well, which takes time by itself.</param>
    public static int Run(bool looks)
    {
        using var world = new World(seed: 1);
        world.Watch.Limit = looks ? 1 : 0;
        using var window = new GameWindow(world, new() { Size = (576, 1024), Hidden = true });
        // As in a window that is seen.
        world.Get<BackgroundWork>().HasWorkers = true;
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        (save.playerData.PlayerName, save.playerData.level, save.storyModeData.currentMap, save.stepByStepTutorialStageV2) = ("Maro", 30, 70, StepByStepTutorialStageV2.END);
        BattleSetup.OpenEvents();
        Scenes.LoadNow(Constant.SCENENAME_Login);
        var play = world.Root.Find("Login/Buttons/Play")!;
        while (!play.ActiveInScene || play.Parent!.LocalScale.X < 1)
            window.Step();
        play.Get<Button>()!.Click!();
        Arrive(Constant.SCENENAME_MainMenu);
        var waiting = Longest("home", FramesAtHome);
        var openings = new List<Frame>();
        foreach (string screen in ScreenTable.Templates.Where(template => template.StartsWith("screens/", StringComparison.Ordinal) && template != "screens/home" && Assets.Exists<Template>(template)))
        {
            openings.Add(Longest(screen, FramesOfOpening, () => MainMenuScreenController.Current.Open<PanelController>(screen)));
            MainMenuScreenController.Current.GoHome();
            Longest("home", FramesBetween);
        }
        BattleSetup.Story(0);
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_GamePlay);
        Arrive(Constant.SCENENAME_GamePlay);
        world.Get<AutoPilot>();
        Longest("battle", FramesOfBattle);
        var result = Longest("result", FramesOfEnd, () => GamePlayManager.Current.SetUpEndGame(true));
        foreach (var longest in (Frame[])[waiting, openings.MaxBy(frame => frame.Time)!, result])
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{longest.Time} {longest.Cause}"));
        return world.Log.Errors.Count == 0 ? 0 : throw new InvalidOperationException(world.Log.Errors[0]);

        void Arrive(string scene)
        {
            while (Scenes.Current != scene || SceneLoader.Instance.isLoading)
                window.Step();
        }

        // Without the compiler's share: what players get is compiled ahead.
        Frame Longest(string where, int frames, Action? begin = null)
        {
            var longest = new Frame(0, where);
            if (begin != null)
                PopupManager.Instance.StartRoutine(Press(begin));
            for (int i = 0; i < frames; i++)
            {
                var compiled = JitInfo.GetCompilationTime(currentThread: true);
                window.Step();
                double time = (window.LastFrame - (JitInfo.GetCompilationTime(currentThread: true) - compiled)).TotalMilliseconds;
                if (time > longest.Time)
                    longest = new(time, $"{where}, frame {i + 1}{(world.Watch.Cause is { } cause ? $", {cause}" : "")}");
            }
            return longest;
        }

        // Within the next frame, as all that a player does.
        static IEnumerator Press(Action begin)
        {
            yield return null;
            begin();
        }
    }

    private static Figure Middle(int figure) => new(visits.Value.Select(visit => visit[figure].Time).Order().ElementAt(Visits / 2), () =>
    {
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        return string.Join('\n', visits.Value.Append(Measure("looks")).Select(visit => visit[figure].Cause));
    });

    private static Frame[] Measure(params string[] how)
    {
        using var player = new TemporaryPlayer();
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(ScreenBench).Assembly.Location, "bench", Visit, .. how]) { RedirectStandardOutput = true })!;
        string[] said = program.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        program.WaitForExit();
        return program.ExitCode == 0
            ? [.. said[^3..].Select(line => line.Split(' ', 2)).Select(parts => new Frame(double.Parse(parts[0], CultureInfo.InvariantCulture), parts[1]))]
            : throw new InvalidOperationException("The visit broke off.");
    }

    private sealed record Frame(double Time, string Cause);
}
