using System.Text;

namespace Cindertide.Engine;

/// <summary>
/// The letters of the game's own fonts, which lie in the folder fonts beside the program. Here they have their true
/// measures and no pictures; a window adds those.
/// </summary>
public class FontGlyphs : GlyphSource
{
    /// <summary>The font brings no kerning; these pairs are the ones whose gap shows in titles.</summary>
    private static readonly (string Left, string Right, float Share)[] gaps =
    [
        ("A", "TVWY", -0.06f),
        ("L", "TVWY", -0.06f),
        ("TVWY", "A", -0.06f),
        ("TVWYF", "aeocdgqsu", -0.045f),
        ("T", "rmnpvwxyz", -0.035f),
        ("PF", "A", -0.05f),
        ("TVWYFPr7", ".,", -0.08f),
    ];

    private static readonly string[] fileNames =
    [
        "OpenSans-Regular", "OpenSans-SemiBold", "OpenSans-Bold", "OpenSans-ExtraBold", "OpenSans_Condensed-Bold", "OpenSans_Condensed-ExtraBold",
    ];

    private readonly FontFile?[] fonts = new FontFile?[fileNames.Length];
    private readonly Dictionary<(FontFace, Rune), Glyph> glyphs = [];
    private readonly Dictionary<(Rune, Rune), float> kerning = MakeKerning();

    protected static string PathOf(FontFace face) => Path.Combine(AppContext.BaseDirectory, "fonts", fileNames[(int)face] + ".ttf");

    public override (float Ascent, float Descent) Metrics(FontFace face) => (FontOf(face).Ascent, FontOf(face).Descent);

    public override Glyph Get(FontFace face, float size, float outline, Rune letter)
    {
        if (!glyphs.TryGetValue((face, letter), out var glyph))
        {
            float width = FontOf(face) is var font && font.Has(letter) ? font.Advance(letter) : 1;
            glyph = glyphs[(face, letter)] = new(width, new(0, 0.75f), new(width, 0.75f), null);
        }
        return glyph;
    }

    public override float Kerning(FontFace face, Rune left, Rune right) => kerning.GetValueOrDefault((left, right));

    protected FontFile FontOf(FontFace face) => fonts[(int)face] ??= new FontFile(PathOf(face));

    private static Dictionary<(Rune, Rune), float> MakeKerning()
    {
        var pairs = new Dictionary<(Rune, Rune), float>();
        foreach (var (lefts, rights, share) in gaps)
        {
            foreach (var left in lefts.EnumerateRunes())
            {
                foreach (var right in rights.EnumerateRunes())
                    pairs[(left, right)] = share;
            }
        }
        return pairs;
    }
}
