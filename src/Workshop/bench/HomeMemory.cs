using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Engine.Desktop;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What the program holds of the machine's memory while a player looks at the home screen. Measured in a process of its own, with its window and its sounds.</summary>
internal static class HomeMemory
{
    /// <summary>The argument that makes this process the one that is measured; "far" comes home after a battle in each chapter.</summary>
    public const string Visit = "--visit-home";

    private const string Far = "far";

    /// <summary>Seconds at home until it is looked at: by then all is drawn and rendered.</summary>
    private const float Stay = 15;

    private const float BattleSeconds = 3;

    private static readonly Lazy<(double First, double Later, double Far)> visits = new(() =>
    {
        using var player = new TemporaryPlayer();
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        return (Measure(player.Folder), Measure(player.Folder), Measure(player.Folder, Far));
    });

    /// <summary>Nothing was drawn before.</summary>
    public static double FirstStart() => visits.Value.First;

    public static double LaterStart() => visits.Value.Later;

    public static double AfterAllChapters() => visits.Value.Far;

    public static int Run(string[] args)
    {
        using var world = new World();
        using var window = new GameWindow(world, new() { Size = (576, 1024) });
        if (!File.Exists(Path.Combine(ProgramFolders.Data, DataManager.fileName)))
        {
            DataManager.Init();
            (DataManager.Instance.playerData.PlayerName, DataManager.Instance.firstSteps) = ("Maro", FirstSteps.Done);
            DataManager.Instance.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.END;
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        world.Routines.Start(Look(goesFar: args is [_, Far]));
        window.Run();
        return world.Log.Errors.Count == 0 ? 0 : throw new InvalidOperationException(world.Log.Errors[0]);
    }

    private static double Measure(string folder, params string[] way)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(HomeMemory).Assembly.Location, "bench", Visit, .. way]) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment[ProgramFolders.DataVariable] = folder;
        start.Environment[ProgramFolders.CacheVariable] = Path.Combine(folder, "cache");
        using var program = Process.Start(start)!;
        program.ErrorDataReceived += (_, _) => { };
        program.BeginErrorReadLine();
        // The sound device may have had its say before.
        string said = program.StandardOutput.ReadToEnd().Split('\n')[^1];
        program.WaitForExit();
        return program.ExitCode == 0 ? double.Parse(said, CultureInfo.InvariantCulture) : throw new InvalidOperationException("The home screen was not reached.");
    }

    /// <summary>Presses the title's button, looks around at home, tells what it costs and leaves.</summary>
    private static IEnumerator Look(bool goesFar)
    {
        var root = World.Current.Root;
        while (root.Find("Login/Buttons/Play") is not { ActiveInScene: true } play || play.Parent!.LocalScale.X < 1)
            yield return null;
        root.Find("Login/Buttons/Play")!.Get<Button>()!.Click!();
        while (Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading)
            yield return null;
        yield return Wait.RealSeconds(Stay);
        if (goesFar)
        {
            int maps = 0;
            foreach (var chapter in GameInformation.instance.mapStoryModeInfo.listStageInfo)
            {
                BattleSetup.Story(maps + chapter.mapInfoPath.Count / 2);
                maps += chapter.mapInfoPath.Count;
                yield return SceneLoader.Instance.LoadLevel(Constant.SCENENAME_GamePlay);
                yield return Wait.RealSeconds(BattleSeconds);
            }
            yield return SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
            yield return Wait.RealSeconds(Stay);
        }
        using var self = Process.GetCurrentProcess();
        Console.Write((self.WorkingSet64 / 1e6).ToString(CultureInfo.InvariantCulture));
        World.Current.Get<Display>().QuitWanted = true;
    }
}
