using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lets a light run over a picture again and again, to draw the eye to it.</summary>
public static class HighlighterManager
{
    /// <summary>Seconds from one side to the other.</summary>
    private const float SweepTime = 1.5f;

    private sealed class Sweeps : Dictionary<Image, ShineSweep>;

    private static Sweeps All => World.Current.Get<Sweeps>();

    /// <summary>A picture that is lit already starts over; an inactive one stays as it is.</summary>
    public static void StartSetVisible(Image? image, bool visible)
    {
        if (!visible)
        {
            if (image != null && All.Remove(image, out var ended) && ended.Alive())
                ended.Destroy();
            return;
        }
        if (image is not { Object.ActiveInScene: true })
            return;
        // Popups take their pictures with them.
        foreach (var gone in All.Keys.Where(lit => !lit.Alive()).ToArray())
            All.Remove(gone);
        if (!All.TryGetValue(image, out var sweep) || !sweep.Alive())
            All[image] = sweep = image.Object.Add<ShineSweep>();
        (sweep.Length, sweep.Pause, sweep.InRealTime) = (SweepTime, 0, false);
        sweep.Play();
    }

    public static void Clear()
    {
        foreach (var image in All.Keys.ToArray())
            StartSetVisible(image, false);
    }
}
