namespace Cindertide.Engine.Desktop;

/// <summary>Remembers when each picture was last shown, and names those that can go when there are too many.</summary>
internal sealed class PictureUse
{
    /// <summary>Seconds out of sight until a picture may go: what a monster or a panel shows now and then stays.</summary>
    public const double LeastRest = 30;

    private readonly Dictionary<Picture, double> shownAt = [];
    private double lookedAt;

    /// <summary>Of all that are drawn.</summary>
    public long Pixels { get; private set; }

    /// <summary>From time to time. What was drawn ahead counts as shown then.</summary>
    public void Look(IReadOnlyList<Picture> pictures, double now)
    {
        (Pixels, lookedAt) = (0, now);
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
    public List<Picture> Surplus(double now, long mostPixels) =>
        Forget(shownAt.OrderBy(entry => entry.Value).TakeWhile(entry => Pixels > mostPixels && now - entry.Value >= LeastRest).Select(entry => entry.Key));

    /// <summary>Those of a kind that were not seen at the last look, nor since.</summary>
    public List<Picture> OutOfSight(Func<Picture, bool> isOfKind) =>
        Forget(shownAt.Where(entry => entry.Value < lookedAt && !entry.Key.IsWanted).Select(entry => entry.Key).Where(isOfKind));

    /// <summary>Each counts no more from when it is named.</summary>
    private List<Picture> Forget(IEnumerable<Picture> pictures)
    {
        var gone = new List<Picture>();
        foreach (var picture in pictures)
        {
            gone.Add(picture);
            Pixels -= PixelsOf(picture.Region!);
        }
        gone.ForEach(picture => shownAt.Remove(picture));
        return gone;
    }

    private static long PixelsOf(TextureRegion region)
    {
        var share = region.Max - region.Min;
        return (long)(share.X * region.Texture.Width * share.Y * region.Texture.Height);
    }
}
