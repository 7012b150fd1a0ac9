using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Pictures of the window, one after another, in a folder of their own. One that looks like the one before is left out.</summary>
public sealed class PictureRow(Display display, string folder)
{
    private byte[] last = [];
    private string? awaited;

    public int Count { get; private set; }

    /// <summary>Whoever calls it in each frame gets as many as the window can write.</summary>
    public void Take()
    {
        if (display.PictureWanted != null)
            return;
        Look();
        Directory.CreateDirectory(folder);
        display.PictureWanted = awaited = Path.Combine(folder, FormattableString.Invariant($"{Count + 1:000}.png"));
    }

    /// <summary>False while the last one is still to come.</summary>
    public bool End()
    {
        if (display.PictureWanted != null)
            return false;
        Look();
        World.Current.Log.Info($"{Count} pictures in {folder}");
        return true;
    }

    private void Look()
    {
        if (awaited == null || !File.Exists(awaited))
            return;
        byte[] shown = File.ReadAllBytes(awaited);
        if (shown.AsSpan().SequenceEqual(last))
            File.Delete(awaited);
        else
            (last, Count) = (shown, Count + 1);
        awaited = null;
    }
}
