/*
 * Checks the way from SVG text to pixels: drawing the pictures in the art folder, showing chosen
 * groups alone, and keeping finished bitmaps on disk. The last two work on a small drawing whose
 * two squares fill the left and right halves, so a single pixel on either side tells what was
 * drawn.
 */
using System.Collections.Concurrent;
using Cindertide.Engine.Desktop;

namespace Cindertide.Engine.Tests;

public class PictureDrawingTests
{
    /// <summary>
    /// At 20 by 20 pixels one unit is one pixel: the path covers columns 0 to 9, its shifted copy
    /// 10 to 19. The right group borrows its path from the left one, so it must still find it when
    /// the left is hidden.
    /// </summary>
    private const string TwoSquares =
        """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 20 20"><g fill="#F00">
        <g id="left"><path id="square" d="M-10-10H0V10H-10Z"/></g><g id="right"><use href="#square" transform="translate(10,0)"/></g></g></svg>
        """;

    [Fact]
    public void EveryPictureCanBeDrawn()
    {
        using var world = new World(1);
        string art = Path.Combine(world.Get<AssetStore>().Root, "art");
        var palettes = new Palettes(art);
        // Several threads add to it, and collecting instead of asserting reports all faulty
        // pictures in one run.
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(Directory.EnumerateFiles(art, "*.svg", SearchOption.AllDirectories), file =>
        {
            string path = Path.GetRelativePath(art, file).Replace('\\', '/');
            string drawing = File.ReadAllText(file);
            palettes.Fill(ref drawing, path, "fire");
            try
            {
                // Some only say where the pictures of their parts go.
                using var bitmap = DrawingRasteriser.Draw(drawing, 24, 24);
                if (!drawing.Contains("data-part") && !bitmap.Pixels.ContainsAnyExcept(0u))
                    faults.Add($"{path} is empty");
            }
            catch (Exception error)
            {
                faults.Add($"{path}: {error.Message}");
            }
        });
        Assert.Empty(faults);
    }

    [Theory]
    [InlineData("left", true, false)]
    [InlineData("right", false, true)]
    [InlineData("-left", false, true)]
    [InlineData("left,right", true, true)]
    public void GroupsOfAPictureCanBeShownAlone(string groups, bool left, bool right)
    {
        var bitmap = DrawingRasteriser.Draw(DrawingRasteriser.Select(TwoSquares, groups), 20, 20);
        Assert.Equal(left, PixelAt(bitmap, 5, 10) != 0);
        Assert.Equal(right, PixelAt(bitmap, 15, 10) != 0);
    }

    [Fact]
    public void TheCacheKeepsPicturesAndSurvivesDamage()
    {
        using var folder = new AssetFolder();
        var cache = new BitmapCache(folder.Root);
        int drawn = 0;
        uint[] Get()
        {
            using var bitmap = cache.Get(TwoSquares, 20, 20, () =>
            {
                drawn++;
                return DrawingRasteriser.Draw(TwoSquares, 20, 20);
            });
            // The pixels are copied because the bitmap is disposed on return.
            return bitmap.Pixels.ToArray();
        }

        uint[] first = Get();
        Assert.Equal(first, Get());
        Assert.Equal(1, drawn);
        // The single file is what the second call was served from; once unreadable, it must lead
        // to a new drawing, not an error.
        File.WriteAllText(Assert.Single(Directory.GetFiles(folder.Root)), "damaged");
        Assert.Equal(first, Get());
        Assert.Equal(2, drawn);
    }

    /// <summary>
    /// Coordinates leave out the margin around the picture, so it is added to both row and column.
    /// </summary>
    private static uint PixelAt(Bitmap bitmap, int x, int y) => bitmap.Pixels[(y + Bitmap.Margin) * bitmap.Stride + x + Bitmap.Margin];
}
