/*
 * Gives each letter a fixed width by its rough kind, so that text can be measured without a font
 * file; widths are shares of the size, so the cache needs only face and letter as its key.
 */
using System.Numerics;
using System.Text;

namespace Cindertide.Engine;

/// <summary>Average widths without any picture, for worlds without a window.</summary>
public sealed class PlainGlyphs : GlyphSource
{
    private readonly Dictionary<(FontFace, Rune), Glyph> glyphs = [];

    public override (float Ascent, float Descent) Metrics(FontFace face) => (1.07f, 0.29f);

    public override Glyph Get(FontFace face, float size, float outline, Rune letter)
    {
        if (!glyphs.TryGetValue((face, letter), out var glyph))
        {
            // An m takes 0.9, or 0.72 in the narrow faces.
            float width = WidthOf(letter) * (face >= FontFace.CondensedBold ? 0.8f : 1);
            glyph = glyphs[(face, letter)] = new(width, new(0, 0.75f), new(width, 0.75f), null);
        }
        return glyph;
    }

    public override float Kerning(FontFace face, Rune left, Rune right) => 0;

    private static float WidthOf(Rune letter) => letter.Value switch
    {
        ' ' or '.' or ',' or ':' or ';' or '!' or '\'' or '|' or 'i' or 'j' or 'l' or 'I' => 0.28f,
        'm' or 'w' or 'M' or 'W' or '@' or '%' => 0.9f,
        >= 0x2E80 => 1,
        _ when Rune.IsUpper(letter) => 0.68f,
        _ => 0.58f,
    };
}
