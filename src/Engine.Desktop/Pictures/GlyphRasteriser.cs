using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Draws letters at their real size in the window, when they are first used. A letter that the game's fonts lack is
/// taken from the system's.
/// </summary>
internal sealed class GlyphRasteriser : FontGlyphs, IDisposable
{
    private const float WidestOutline = 0.5f;

    private readonly Dictionary<(FontFace Face, int Pixels, int Outline, Rune Letter), Glyph> drawn = [];
    private readonly Dictionary<string, SKTypeface> typefaces = [];
    private readonly SKPaint paint = new() { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };
    private Atlas atlas = null!;
    private float pixelsPerUnit;

    /// <summary>All letters are drawn anew, into this atlas.</summary>
    public void Restart(Atlas newAtlas, float pixelsPerCanvasUnit)
    {
        atlas = newAtlas;
        pixelsPerUnit = pixelsPerCanvasUnit;
        drawn.Clear();
        Version++;
    }

    public override Glyph Get(FontFace face, float size, float outline, Rune letter)
    {
        int pixels = Snap(size * pixelsPerUnit);
        int stroke = outline <= 0 ? 0 : (int)MathF.Round(Math.Min(outline, WidestOutline) * 100);
        if (!drawn.TryGetValue((face, pixels, stroke, letter), out var glyph))
        {
            var watch = World.Current.Watch;
            watch.Begin("drawing", "letters");
            glyph = drawn[(face, pixels, stroke, letter)] = Draw(face, pixels, stroke / 100f, letter);
            watch.End();
        }
        return glyph;
    }

    public override void OnLanguageChanged()
    {
        foreach (var key in drawn.Keys.Where(key => !FontOf(key.Face).Has(key.Letter)).ToArray())
            drawn.Remove(key);
        base.OnLanguageChanged();
    }

    protected override bool IsThere(Rune letter)
    {
        if (base.IsThere(letter))
            return true;
        using var other = SKFontManager.Default.MatchCharacter(letter.Value);
        using var font = new SKFont(other ?? SKTypeface.Empty);
        return font.ContainsGlyph(letter.Value);
    }

    public void Dispose()
    {
        foreach (var typeface in typefaces.Values)
            typeface.Dispose();
        paint.Dispose();
    }

    /// <summary>Texts that grow and shrink share their letters: small sizes go by one pixel, bigger ones by two, four, eight.</summary>
    private static int Snap(float pixels)
    {
        int step = pixels < 40 ? 1 : pixels < 80 ? 2 : pixels < 160 ? 4 : 8;
        return Math.Clamp((int)MathF.Round(pixels / step) * step, 6, 400);
    }

    private Glyph Draw(FontFace face, int pixels, float outline, Rune letter)
    {
        string text = letter.ToString();
        var file = FontWith(face, letter);
        string path = (file ?? FontOf(face)).Path;
        if (!typefaces.TryGetValue(path, out var typeface))
            typeface = typefaces[path] = SKTypeface.FromFile(path);
        using var other = file != null ? null : SKFontManager.Default.MatchCharacter(letter.Value);
        using var font = new SKFont(other ?? typeface, pixels) { Hinting = SKFontHinting.None, Subpixel = true };
        float advance = file?.Advance(letter) ?? font.MeasureText(text) / pixels;
        using var shape = font.GetTextPath(text);
        var bounds = shape.Bounds;
        if (bounds.Width <= 0 || bounds.Height <= 0)
            return new(advance, default, default, null);
        float reach = outline * pixels / 2 + 1;
        int left = (int)MathF.Floor(bounds.Left - reach), top = (int)MathF.Floor(bounds.Top - reach);
        int width = (int)MathF.Ceiling(bounds.Right + reach) - left, height = (int)MathF.Ceiling(bounds.Bottom + reach) - top;
        paint.Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = outline * pixels;
        using var bitmap = DrawingRasteriser.Draw(width, height, canvas =>
        {
            canvas.Translate(-left, -top);
            canvas.DrawPath(shape, paint);
        });
        return new(advance, new Vector2(left, -top) / pixels, new Vector2(width, height) / pixels, atlas.Add(bitmap, 1));
    }
}
