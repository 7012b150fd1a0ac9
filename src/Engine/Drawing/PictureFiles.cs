/*
 * Finds the files behind picture paths and hands out shared Picture objects by path and palette.
 * The constructor reads colours and borders from kit.json; the rest is looked up on first request
 * and then kept, missing files included, so later changes in the folder go unnoticed. Get and
 * Exists rely on FileOf, which keeps what Find learns about a file, while LayersOf and PointsOf
 * load the drawing's XML through RootOf and keep only the results.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Xml.Linq;

namespace Cindertide.Engine;

/// <summary>
/// The pictures of an art folder: sizes and borders, read from the files themselves. That is all a headless world needs;
/// in a window the rasteriser adds the pixels.
/// </summary>
public sealed class PictureFiles : PictureSource
{
    private static readonly Vector2 missingSize = new(100, 100);

    private readonly Dictionary<(string Path, string Palette), Picture> pictures = [];
    private readonly Dictionary<string, PictureFile> files = [];
    /// <summary>
    /// By file name without folder, so pictures of the same name in different folders share their
    /// borders.
    /// </summary>
    private readonly Dictionary<string, Vector4> insets = [];
    private readonly Dictionary<(string Palette, string Mark), Color> colors = [];
    private readonly Dictionary<string, IReadOnlyList<PictureLayer>> layers = [];
    private readonly Dictionary<(string Path, string Name), Vector2[]> points = [];
    private readonly List<Picture> all = [];
    private readonly Log log;

    public PictureFiles(string folder, Log log)
    {
        Folder = folder;
        this.log = log;
        // Must come before the first Get, because a picture takes its borders when it is made.
        ReadKit(System.IO.Path.Combine(folder, "ui", "kit.json"));
    }

    public string Folder { get; }

    /// <summary>Every picture that was asked for, in that order.</summary>
    public IReadOnlyList<Picture> All => all;

    public override bool Exists(string path) => FileOf(path).FullPath != null;

    public override Color? ColorOf(string palette, string mark) => colors.TryGetValue((palette, mark), out var color) ? color : null;

    public override IReadOnlyList<PictureLayer> LayersOf(string path)
    {
        // A bitmap, a missing file or a path with '#' has no root here and counts as one unnamed
        // layer.
        if (!layers.TryGetValue(path, out var known))
            known = layers[path] = RootOf(path) is { } root ? DrawingMarks.Layers(path, root) : base.LayersOf(path);
        return known;
    }

    public override IReadOnlyList<Vector2> PointsOf(string path, string name)
    {
        // Marks come in the drawing's pixels and are turned into world units once for each path
        // and name.
        if (!points.TryGetValue((path, name), out var known))
            known = points[(path, name)] = RootOf(path) is { } root ? Array.ConvertAll(DrawingMarks.PointsOf(root, name), point => point / View.PixelsPerUnit) : [];
        return known;
    }

    public override Picture? Get(string path, string palette = "")
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (pictures.TryGetValue((path, palette), out var picture))
            return picture;
        var file = FileOf(path);
        if (file.FullPath == null)
            log.Error($"There is no picture {path}");
        // Without colour marks a drawing looks the same in every palette, so the neutral picture
        // answers and is kept under both keys, but stands only once in All. The inner Get has an
        // empty palette and so goes no deeper.
        if (!file.HasPalette && palette != "")
            picture = Get(path);
        else
        {
            string name = path[(path.LastIndexOf('/') + 1)..];
            // A path with '#' still gets the size of the whole file; borders are zero where the
            // kit names none.
            picture = new Picture(path, palette, file.Size) { Insets = insets.GetValueOrDefault(name) };
            all.Add(picture);
        }
        pictures[(path, palette)] = picture!;
        return picture;
    }

    /// <summary>Where the picture is drawn from; without a full path when there is no such file.</summary>
    public PictureFile FileOf(string path)
    {
        // Paths that differ only from '#' on share one entry: "a#b" looks up "a".
        int mark = path.IndexOf('#');
        string plain = mark < 0 ? path : path[..mark];
        if (files.TryGetValue(plain, out var file))
            return file;
        file = Find(plain);
        // A failed search is kept as well, so the disk is not asked again for it.
        files[plain] = file;
        return file;
    }

    /// <summary>
    /// Parses the file anew on each call, which is why callers keep what they take from it.
    /// </summary>
    private XElement? RootOf(string path) =>
        !path.Contains('#') && FileOf(path).FullPath is { } file && file.EndsWith(".svg", StringComparison.Ordinal) ? XDocument.Load(file).Root : null;

    private PictureFile Find(string path)
    {
        string start = System.IO.Path.Combine(Folder, path);
        try
        {
            // A drawing wins over a bitmap of the same name.
            if (File.Exists(start + ".svg"))
            {
                // Hundreds of small files before home stands: a reader for each would be larger than the file.
                string text = Encoding.UTF8.GetString(File.ReadAllBytes(start + ".svg"));
                // One of the four marks is enough to need a picture of its own for each palette.
                return new(start + ".svg", SizeOfDrawing(text), text.Contains("{main}") || text.Contains("{light}") || text.Contains("{dark}") || text.Contains("{glow}"));
            }
            if (File.Exists(start + ".png"))
                return new(start + ".png", SizeOfBitmap(start + ".png"), false);
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            // Unreadable content ends like a missing file: the size methods throw FormatException,
            // and after the log entry the result has no path and measures 100 x 100.
            log.Error($"The picture {path} cannot be read", error);
        }
        return new(null, missingSize, false);
    }

    private static Vector2 SizeOfDrawing(string text)
    {
        const string mark = "viewBox=\"";
        int start = text.IndexOf(mark, StringComparison.Ordinal);
        if (start < 0)
            throw new FormatException("The drawing has no viewBox.");
        start += mark.Length;
        // The box lists left, top, width and height, so "0 0 120 80" gives 120 x 80.
        string[] numbers = text[start..text.IndexOf('"', start)].Split((char[])[' ', ','], StringSplitOptions.RemoveEmptyEntries);
        return new(float.Parse(numbers[2], CultureInfo.InvariantCulture), float.Parse(numbers[3], CultureInfo.InvariantCulture));
    }

    private static Vector2 SizeOfBitmap(string fullPath)
    {
        // The picture's own size may stand far behind the start, so up to 262144 bytes are read,
        // or the whole of a shorter file.
        using var file = File.OpenRead(fullPath);
        // A photograph can carry a small picture of itself in front.
        byte[] start = new byte[Math.Min(file.Length, 1 << 18)];
        file.ReadExactly(start);
        return BitmapHeader.SizeOf(start) ?? throw new FormatException("The file holds no picture.");
    }

    private void ReadKit(string kit)
    {
        // Without a kit, borders stay zero and ColorOf gives null.
        if (!File.Exists(kit))
            return;
        using var document = JsonDocument.Parse(File.ReadAllText(kit));
        // Both groups fill one table, so a role replaces an element's colour where name and mark
        // agree. A kit that exists needs both groups and the insets, since GetProperty throws for
        // a missing name.
        foreach (string group in (string[])["elements", "roles"])
        {
            foreach (var palette in document.RootElement.GetProperty(group).EnumerateObject())
            {
                foreach (var color in palette.Value.EnumerateObject())
                    colors[(palette.Name, color.Name)] = Color.Parse(color.Value.GetString()!);
            }
        }
        foreach (var entry in document.RootElement.GetProperty("insets").EnumerateObject())
        {
            var sides = entry.Value;
            // Left, top, right, bottom, the order that Picture.Insets expects.
            insets[entry.Name] = new(sides[0].GetSingle(), sides[1].GetSingle(), sides[2].GetSingle(), sides[3].GetSingle());
        }
    }
}

/// <summary>HasPalette tells whether the drawing takes the colours of an element or a role.</summary>
public sealed record PictureFile(string? FullPath, Vector2 Size, bool HasPalette);
