using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>For steps that others wait for, be it a screen, a new day or the end of a battle.</summary>
internal static class Safely
{
    /// <summary>Each step that fails is reported, and costs only itself.</summary>
    public static void Do(params ReadOnlySpan<Action> steps)
    {
        var watch = World.Current.Watch;
        foreach (var step in steps)
        {
            watch.Begin(step);
            try
            {
                step();
            }
            catch (Exception error)
            {
                FirebaseInit.CrashlyticLogException(error);
            }
            watch.End();
        }
    }
}
