using System.Diagnostics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>A player looks at home for a while, then opens a screen for the first time since the program was started.</summary>
internal static class ScreenBench
{
    private const int Runs = 3, FramesAtHome = 400, FramesOfOpening = 20;

    /// <summary>Until home itself stands.</summary>
    private const int FramesOfArrival = 10;

    /// <summary>The longest frame in which a screen opens, of all screens. Each counts as in its fastest run: what else the machine does falls out.</summary>
    public static double Opening()
    {
        string[] screens;
        using (new World(seed: 1))
            screens = [.. ScreenTable.Templates.Where(template => template.StartsWith("screens/", StringComparison.Ordinal) && template != "screens/home" && Assets.Exists<Template>(template))];
        return screens.Max(screen => Longest(after: FramesAtHome, FramesOfOpening, () => MainMenuScreenController.instance.Open<PanelController>(screen)));
    }

    /// <summary>The longest frame of home while the screens are made ready.</summary>
    public static double Waiting() => Longest(after: FramesOfArrival, FramesAtHome, static () => { });

    private static double Longest(int after, int frames, Action begin)
    {
        double[] fastest = new double[frames];
        Array.Fill(fastest, double.MaxValue);
        for (int run = 0; run < Runs; run++)
        {
            using var world = new World(seed: 1);
            // As in a window.
            world.Get<BackgroundWork>().HasWorkers = true;
            DataManager.ResetToDefault();
            (DataManager.Instance.storyModeData.currentMap, DataManager.Instance.playerData.level) = (70, 30);
            BattleSetup.OpenEvents();
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            world.Frames(after);
            long start = Stopwatch.GetTimestamp();
            begin();
            for (int i = 0; i < frames; i++)
            {
                world.Frames(1);
                fastest[i] = Math.Min(fastest[i], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                start = Stopwatch.GetTimestamp();
            }
        }
        return fastest.Max();
    }
}
