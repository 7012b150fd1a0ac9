using System.Numerics;
using System.Text;

namespace Cindertide.Engine;

/// <summary>A cut of the game's one type family.</summary>
public enum FontFace
{
    Regular,
    SemiBold,
    Bold,
    ExtraBold,
    CondensedBold,
    CondensedExtraBold,
}

/// <summary>One letter at one size. Offset goes from the pen on the baseline to the picture's upper left corner, y up; all in units of the text's own size.</summary>
public sealed record Glyph(float Advance, Vector2 Offset, Vector2 Size, TextureRegion? Region);

/// <summary>Gives letters to draw and their measures. Without a window a plain source with average widths serves.</summary>
public abstract class GlyphSource
{
    /// <summary>Height above and below the baseline for a size of 1.</summary>
    public abstract (float Ascent, float Descent) Metrics(FontFace face);

    /// <summary>The outline is the full stroke width behind the letter, as a share of the size; 0 draws the letter itself.</summary>
    public abstract Glyph Get(FontFace face, float size, float outline, Rune letter);

    public abstract float Kerning(FontFace face, Rune left, Rune right);
}
