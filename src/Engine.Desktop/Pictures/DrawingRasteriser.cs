using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Cindertide.Engine.Desktop;

/// <summary>Draws SVG text and PNG files into bitmaps of a wished size. Works on any thread.</summary>
internal static class DrawingRasteriser
{
    private const string Missing =
        """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect x="3" y="3" width="94" height="94" rx="12" fill="#2B0838" stroke="#FF3D8B" stroke-width="6"/>
        <path d="M28 28L72 72M72 28L28 72" stroke="#FFB3D6" stroke-width="10" stroke-linecap="round"/></svg>
        """;

    public static Bitmap DrawMissing(int width, int height) => Draw(Missing, width, height);

    public static Bitmap Draw(string drawing, int width, int height)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(drawing) ?? throw new FormatException("The drawing is empty.");
        var frame = picture.CullRect;
        return Draw(width, height, canvas =>
        {
            canvas.Scale(width / frame.Width, height / frame.Height);
            canvas.Translate(-frame.Left, -frame.Top);
            canvas.DrawPicture(picture);
        });
    }

    public static Bitmap DrawBitmapFile(string fullPath, int width, int height)
    {
        using var image = SKImage.FromEncodedData(fullPath) ?? throw new FormatException("The file holds no picture.");
        return Draw(width, height, canvas => canvas.DrawImage(image, new SKRect(0, 0, width, height), new SKSamplingOptions(SKCubicResampler.Mitchell)));
    }

    public static unsafe Bitmap Draw(int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new Bitmap(width, height);
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        fixed (uint* pixels = &bitmap.Pixels[Bitmap.Margin * bitmap.Stride + Bitmap.Margin])
        {
            using var surface = SKSurface.Create(info, (nint)pixels, bitmap.Stride * 4);
            surface.Canvas.Clear(SKColors.Transparent);
            draw(surface.Canvas);
            surface.Flush();
        }
        bitmap.FillMargin();
        return bitmap;
    }

    /// <summary>
    /// Leaves only some named groups of a drawing in sight ("jaw,teeth"), or all but them ("-jaw,teeth"). What is out of
    /// sight stays in the file, as others may refer to it.
    /// </summary>
    public static string Select(string drawing, string groups)
    {
        if (groups.StartsWith(DrawingMarks.StillMark))
        {
            var still = XDocument.Parse(drawing).Root!;
            Hide(DrawingMarks.Outside(still, int.Parse(groups[1..])));
            return still.ToString(SaveOptions.DisableFormatting);
        }
        bool hides = groups.StartsWith('-');
        var names = groups.TrimStart('-').Split(',');
        var root = XDocument.Parse(drawing).Root!;
        var chosen = root.Descendants().Where(element => names.Contains((string?)element.Attribute("id"))).ToHashSet();
        if (chosen.Count == 0)
            throw new FormatException($"The drawing has no group {groups}.");
        var kept = chosen.SelectMany(element => element.AncestorsAndSelf()).ToHashSet();
        if (hides)
            Hide(chosen);
        else
            Hide(
            [
                .. kept.Where(element => !chosen.Contains(element)).SelectMany(element => element.Elements())
                    .Where(element => !kept.Contains(element) && element.Name.LocalName is not ("defs" or "style")),
            ]);
        return root.ToString(SaveOptions.DisableFormatting);
    }

    private static void Hide(IEnumerable<XElement> elements)
    {
        foreach (var element in elements)
            element.ReplaceWith(new XElement(element.Name.Namespace + "defs", element));
    }
}
