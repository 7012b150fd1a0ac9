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

    // The same once more, in their order.
    CondensedRegular,
    CondensedSemiBold,
    CondensedBold,
    CondensedExtraBold,
}

public static class FontFaces
{
    /// <summary>As heavy, in narrow letters.</summary>
    public static FontFace Narrow(this FontFace face) => face < FontFace.CondensedRegular ? face + (int)FontFace.CondensedRegular : face;
}

/// <summary>One letter at one size. Offset goes from the pen on the baseline to the picture's upper left corner, y up; all as shares of the text's size.</summary>
public sealed record Glyph(float Advance, Vector2 Offset, Vector2 Size, TextureRegion? Region);

/// <summary>Gives letters to draw and their measures.</summary>
public abstract class GlyphSource
{
    /// <summary>That of the running world; the letters without pictures where no window was opened.</summary>
    public static GlyphSource Current
    {
        get
        {
            var world = World.Current;
            if (world.Find<GlyphSource>() is { } source)
                return source;
            world.Set<GlyphSource>(new FontGlyphs());
            return world.Find<GlyphSource>()!;
        }
    }

    /// <summary>Grows when letters must be asked for again: their pictures were drawn, moved or dropped.</summary>
    public int Version { get; protected set; }

    /// <summary>Height above and below the baseline for a size of 1.</summary>
    public abstract (float Ascent, float Descent) Metrics(FontFace face);

    /// <summary>The outline is the full stroke width behind the letter, as a share of the size; 0 draws the letter itself.</summary>
    public abstract Glyph Get(FontFace face, float size, float outline, Rune letter);

    /// <summary>Whether somebody can read it here. Letters of scripts that run from right to left would stand in the wrong order.</summary>
    public bool CanWrite(Rune letter) => letter.Value is not (>= 0x590 and < 0x900) && IsThere(letter);

    /// <summary>A share of the size, mostly negative.</summary>
    public abstract float Kerning(FontFace face, Rune left, Rune right);

    public virtual void OnLanguageChanged()
    {
    }

    /// <summary>Some font has it.</summary>
    protected abstract bool IsThere(Rune letter);
}
