using System.Diagnostics;
using Cindertide.Engine;
using Cindertide.Engine.Desktop;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What a player waits for: the program, started as a new player starts it, and the first battle.</summary>
internal static class StartBench
{
    private const int MostSeconds = 30;

    public static double FirstPicture() => SecondsUntil("First picture");

    public static double Login() => SecondsUntil("Scene Login");

    public static double FirstPictureOfMany()
    {
        using var templates = new ManyTemplates();
        return FirstPicture();
    }

    public static double LoginOfMany()
    {
        using var templates = new ManyTemplates();
        return Login();
    }

    /// <summary>Until everything is there that the battle's first picture shows.</summary>
    public static double BattleLoad()
    {
        using var player = new TemporaryPlayer();
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        using var world = new World(seed: 1);
        using var window = new GameWindow(world, new() { Size = (576, 1024), Hidden = true });
        Scenes.LoadNow("MainMenu");
        window.Step();
        long start = Stopwatch.GetTimestamp();
        Fight.Begin(world, FightPlan.For("1"));
        window.Step();
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        return world.Log.Errors.Count == 0 ? seconds : throw new InvalidOperationException(world.Log.Errors[0]);
    }

    /// <summary>Until the home screen lies open. A frame takes at least its share of a second, as it does in a window.</summary>
    public static double Home()
    {
        using var player = new TemporaryPlayer();
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        using var world = new World(seed: 1);
        using var window = new GameWindow(world, new() { Size = (576, 1024), Hidden = true });
        DataManager.ResetToDefault();
        (DataManager.Instance.playerData.PlayerName, DataManager.Instance.firstSteps) = ("Maro", FirstSteps.Done);
        Scenes.LoadNow(Constant.SCENENAME_Login);
        var play = world.Root.Find("Login/Buttons/Play")!;
        while (!play.ActiveInScene || play.Parent!.LocalScale.X < 1)
            window.Step();
        play.Get<Button>()!.Click!();
        double seconds = 0;
        while (Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading)
        {
            long start = Stopwatch.GetTimestamp();
            window.Step();
            seconds += Math.Max(Stopwatch.GetElapsedTime(start).TotalSeconds, 1.0 / Clock.FramesPerSecond);
        }
        return world.Log.Errors.Count == 0 ? seconds : throw new InvalidOperationException(world.Log.Errors[0]);
    }

    private static double SecondsUntil(string line)
    {
        using var player = new TemporaryPlayer();
        using var display = VirtualDisplay.StartIfNeeded(576, 1024);
        long start = Stopwatch.GetTimestamp();
        using var program = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Cindertide.Desktop.dll"), "--size", "576x1024"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        program.ErrorDataReceived += (_, _) => { };
        program.BeginErrorReadLine();
        using var patience = new Timer(_ => program.Kill(), null, TimeSpan.FromSeconds(MostSeconds), Timeout.InfiniteTimeSpan);
        try
        {
            while (program.StandardOutput.ReadLine() is { } said)
            {
                if (said.Contains(line))
                    return Stopwatch.GetElapsedTime(start).TotalSeconds;
            }
            throw new InvalidOperationException($"The program never said \"{line}\".");
        }
        finally
        {
            program.Kill();
            program.WaitForExit();
        }
    }
}
