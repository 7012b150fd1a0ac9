/*
 * Scrolls the world map from end to end in 600 steps and finds its slowest frame. This is done in
 * four new worlds: three are timed, and the fourth only records what each frame did. Steps are
 * compared by their index, so each run must set up the same state and scroll the same way.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Somebody throws the world map from its first isle to its last one.</summary>
internal static class MapBench
{
    private const int Runs = 3, Frames = 600;

    /// <summary>The longest frame. Each counts as in its fastest run: what else the machine does falls out.</summary>
    public static Figure LongestFrame()
    {
        double[] fastest = new double[Frames];
        string[] causes = new string[Frames];
        Array.Fill(fastest, double.MaxValue);
        // The last run only looks.
        for (int run = 0; run <= Runs; run++)
        {
            using var world = new World(seed: 1);
            DataManager.ResetToDefault();
            var story = DataManager.Instance.storyModeData;
            story.currentMap = GameInformation.instance.mapStoryModeInfo.TotalMaps - 1;
            story.lastCurrentStage = story.currentStage;
            for (int map = 0; map < story.currentMap; map++)
                (story.stars[map], story.listStarData[map]) = (3, new(3));
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            MainMenuScreenController.Current.GoToScreen(ScreenID.StoryMode);
            // Lets the opening of the screen pass before the clock starts.
            world.Frames(120);
            var view = world.Root.GetInChildren<LimitedElasticScrollRect>()!;
            for (int i = 0; i < Frames; i++)
            {
                // Goes from 0 to exactly 1, as the last i is 599.
                view.VerticalNormalizedPosition = i / (Frames - 1f);
                if (run == Runs)
                {
                    causes[i] = world.Watch.LookAt(world.Frame);
                    continue;
                }
                long start = System.Diagnostics.Stopwatch.GetTimestamp();
                world.Frames(1);
                // A step that took 5, 30 and 6 ms counts as 5; one that is slow in all three runs
                // stays slow.
                fastest[i] = Math.Min(fastest[i], System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
        return new(fastest.Max(), () => causes[Array.IndexOf(fastest, fastest.Max())]);
    }
}
