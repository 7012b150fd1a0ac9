using System.Collections.Concurrent;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Gives the wanted pictures their pixels, drawn by background threads at the window's own resolution. After a change of
/// size the old pixels stay in use until all new ones are ready.
/// </summary>
internal sealed class PictureRasteriser : IDisposable
{
    private const int UploadPixelsPerFrame = 2_000_000;
    private const int LargestDrawnAhead = 450;

    /// <summary>How many windows full of pictures are kept. The home screen shows 12, a battle adds 7.</summary>
    private const int MostViews = 24;

    private const int FramesBetweenLooks = 60;

    private readonly PictureFiles files;
    private readonly Palettes palettes;
    private readonly BitmapCache cache;
    private readonly Log log;
    private readonly List<Picture> waiting = [];

    /// <summary>Drawn once and let go: they come back when they are shown, not ahead of it.</summary>
    private readonly HashSet<Picture> released = [];

    private readonly PictureUse use = new();
    private readonly BlockingCollection<Job> jobs = [];
    private readonly ConcurrentQueue<Job> done = new();
    private readonly Thread[] threads;
    private Atlas atlas = new();
    private Atlas? formerAtlas;
    private Dictionary<Picture, TextureRegion>? nextRegions;
    private bool isFull;
    private int frame;
    private int known;
    private int running;
    private int generation;
    private float pixelsPerUnit;

    public PictureRasteriser(PictureFiles files, BitmapCache cache, Log log)
    {
        this.files = files;
        this.cache = cache;
        this.log = log;
        palettes = new Palettes(files.Folder);
        threads = new Thread[Math.Clamp(Environment.ProcessorCount / 2, 1, 4)];
        for (int i = 0; i < threads.Length; i++)
        {
            threads[i] = new Thread(Work) { IsBackground = true, Name = "Pictures", Priority = ThreadPriority.BelowNormal };
            threads[i].Start();
        }
    }

    public bool IsBusy => running > 0;

    /// <summary>Letters share the pictures' textures.</summary>
    public Atlas Atlas => atlas;

    /// <summary>Window pixels to a world unit. A change starts a new atlas and draws everything that is in use once more.</summary>
    public bool SetScale(float newPixelsPerUnit)
    {
        if (newPixelsPerUnit == pixelsPerUnit)
            return false;
        pixelsPerUnit = newPixelsPerUnit;
        generation++;
        running = 0;
        // A second change before the first one is through: what was drawn meanwhile was never shown.
        if (nextRegions != null)
            atlas.Dispose();
        else
            formerAtlas = atlas;
        atlas = new Atlas();
        nextRegions = [];
        foreach (var picture in files.All)
        {
            if (picture.Region != null)
                Start(picture);
        }
        FinishChange();
        return true;
    }

    /// <summary>
    /// Once a frame, on the window's thread. With nothing else to do it also draws pictures that the game knows but has
    /// not shown yet, so that the first monster of its kind is there at once.
    /// </summary>
    public void Update(bool drawAhead = true)
    {
        for (; known < files.All.Count; known++)
            waiting.Add(files.All[known]);
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            if (!waiting[i].IsWanted)
                continue;
            Start(waiting[i]);
            waiting.RemoveAt(i);
        }
        if (drawAhead && ++frame % FramesBetweenLooks == 0)
            Release();
        if (drawAhead && !isFull && running == 0 && waiting.FindIndex(picture => !released.Contains(picture) && Math.Max(picture.Size.X, picture.Size.Y) <= LargestDrawnAhead) is >= 0 and var next)
        {
            Start(waiting[next]);
            waiting.RemoveAt(next);
        }
        for (int i = 0; i < files.All.Count; i++)
        {
            if (files.All[i].IsTooCoarse)
                Start(files.All[i]);
        }
        int pixels = 0;
        while (pixels < UploadPixelsPerFrame && done.TryDequeue(out var job))
        {
            if (job.Error != null)
                log.Error($"The picture {job.Picture} cannot be drawn", job.Error);
            using var result = job.Result!;
            if (job.Generation != generation)
            {
                if (job.Picture.Region == null)
                    Start(job.Picture);
                continue;
            }
            running--;
            // On a screen that opened meanwhile it may be larger than the job knew.
            job.Picture.IsTooCoarse |= job.Width < PixelsOf(job.Picture).Width;
            pixels += result.Pixels.Length;
            var region = atlas.Add(result, job.Width / job.Picture.Size.X);
            if (nextRegions != null && job.Picture.Region != null)
            {
                nextRegions[job.Picture] = region;
                continue;
            }
            if (job.Picture.Region is { } tooCoarse)
                atlas.Remove(tooCoarse);
            job.Picture.Region = region;
        }
        if (pixels == 0 && running == 0)
            atlas.KeepRoom();
        FinishChange();
        files.IsBusy = false;
        for (int i = 0; i < files.All.Count && !files.IsBusy; i++)
            files.IsBusy = files.All[i] is { IsWanted: true, Region: null };
    }

    /// <summary>The skies of former battles go, seven megabytes each in a small window, and the pages that hold nothing.</summary>
    public void Tidy()
    {
        if (nextRegions != null)
            return;
        use.OutOfSight(picture => !picture.IsOfScreens && atlas.HasOwnTexture(picture.Region!)).ForEach(LetGo);
        atlas.Shrink();
    }

    public void Dispose()
    {
        jobs.CompleteAdding();
        foreach (var thread in threads)
            thread.Join();
        atlas.Dispose();
        formerAtlas?.Dispose();
    }

    /// <summary>Pictures that were out of sight for long make room for others.</summary>
    private void Release()
    {
        double now = Environment.TickCount64 / 1000.0;
        long most = (long)(View.Width * View.Height * pixelsPerUnit * pixelsPerUnit * MostViews);
        use.Look(files.All, now);
        isFull = use.Pixels > most;
        // While the window changes its size each has two places.
        if (isFull && nextRegions == null)
            use.Surplus(now, most).ForEach(LetGo);
    }

    private void LetGo(Picture picture)
    {
        atlas.Remove(picture.Region!);
        picture.Region = null;
        released.Add(picture);
        waiting.Add(picture);
    }

    private void FinishChange()
    {
        if (nextRegions == null || running > 0)
            return;
        foreach (var (picture, region) in nextRegions)
            picture.Region = region;
        nextRegions = null;
        formerAtlas!.Dispose();
        formerAtlas = null;
    }

    private void Start(Picture picture)
    {
        picture.IsTooCoarse = false;
        running++;
        var (width, height) = PixelsOf(picture);
        jobs.Add(new Job(picture, files.FileOf(picture.Path).FullPath, generation, width, height));
    }

    private (int Width, int Height) PixelsOf(Picture picture)
    {
        float scale = pixelsPerUnit / picture.PixelsPerUnit * picture.Enlargement;
        return (Math.Max(1, (int)MathF.Round(picture.Size.X * scale)), Math.Max(1, (int)MathF.Round(picture.Size.Y * scale)));
    }

    private void Work()
    {
        foreach (var job in jobs.GetConsumingEnumerable())
        {
            if (job.Generation == Volatile.Read(ref generation))
            {
                try
                {
                    job.Result = Draw(job);
                }
                catch (Exception error)
                {
                    job.Error = error;
                    job.Result = DrawingRasteriser.DrawMissing(job.Width, job.Height);
                }
            }
            done.Enqueue(job);
        }
    }

    private Bitmap Draw(Job job)
    {
        var picture = job.Picture;
        if (job.File == null)
            return DrawingRasteriser.DrawMissing(job.Width, job.Height);
        if (job.File.EndsWith(".png", StringComparison.Ordinal))
            return DrawingRasteriser.DrawBitmapFile(job.File, job.Width, job.Height);
        string drawing = File.ReadAllText(job.File);
        if (!palettes.Fill(ref drawing, picture.Path, picture.Palette))
            job.Error = new FormatException($"There is no palette {picture.Palette}.");
        int mark = picture.Path.IndexOf('#');
        string groups = mark < 0 ? "" : picture.Path[(mark + 1)..];
        return cache.Get($"{drawing}#{groups}", job.Width, job.Height, () =>
            DrawingRasteriser.Draw(groups == "" ? drawing : DrawingRasteriser.Select(drawing, groups), job.Width, job.Height));
    }

    private sealed record Job(Picture Picture, string? File, int Generation, int Width, int Height)
    {
        public Bitmap? Result { get; set; }

        public Exception? Error { get; set; }
    }
}
