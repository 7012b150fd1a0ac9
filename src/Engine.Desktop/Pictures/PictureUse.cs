namespace Cindertide.Engine.Desktop;

/// <summary>Remembers when each picture was last shown, and names those that can go when there are too many.</summary>
internal sealed class PictureUse
{
    /// <summary>Seconds out of sight until a picture may go: what a monster or a panel shows now and then stays.</summary>
    public const double LeastRest = 30;

    private readonly Dictionary<Picture, double> shownAt = [];

    /// <summary>Of all that are drawn.</summary>
    public long Pixels { get; private set; }

    /// <summary>From time to time. What was drawn ahead counts as shown then.</summary>
    public void Look(IReadOnlyList<Picture> pictures, double now)
    {
        Pixels = 0;
        foreach (var picture in pictures)
        {
            if (picture.Region == null)
                continue;
            if (picture.IsWanted || !shownAt.ContainsKey(picture))
                shownAt[picture] = now;
            // Whoever shows it says so again in the next frame.
            picture.IsWanted = false;
            Pixels += PixelsOf(picture.Region);
        }
    }

    /// <summary>Those out of sight for the longest time, as many as are beyond that number of pixels.</summary>
    public List<Picture> Surplus(double now, long mostPixels)
    {
        var surplus = new List<Picture>();
        foreach (var (picture, time) in shownAt.OrderBy(entry => entry.Value))
        {
            if (Pixels <= mostPixels || now - time < LeastRest)
                break;
            surplus.Add(picture);
            Pixels -= PixelsOf(picture.Region!);
        }
        surplus.ForEach(picture => shownAt.Remove(picture));
        return surplus;
    }

    private static long PixelsOf(TextureRegion region)
    {
        var share = region.Max - region.Min;
        return (long)(share.X * region.Texture.Width * share.Y * region.Texture.Height);
    }
}
