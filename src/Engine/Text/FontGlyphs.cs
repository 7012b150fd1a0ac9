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
        "OpenSans-Regular", "OpenSans-SemiBold", "OpenSans-Bold", "OpenSans-ExtraBold",
        "OpenSans_Condensed-Regular", "OpenSans_Condensed-SemiBold", "OpenSans_Condensed-Bold", "OpenSans_Condensed-ExtraBold",
    ];

    /// <summary>Letters that the game's own family lacks, each in a lighter and a bolder cut.</summary>
    private static readonly (string Language, string FileName)[] otherScripts = [("zh-CN", "NotoSansSC"), ("ja", "NotoSansJP"), ("ko", "NotoSansKR")];

    private readonly Dictionary<string, FontFile> fonts = [];
    private readonly Dictionary<(FontFace, Rune), Glyph> glyphs = [];
    private readonly Dictionary<(Rune, Rune), float> kerning = MakeKerning();

    public override (float Ascent, float Descent) Metrics(FontFace face) => (FontOf(face).Ascent, FontOf(face).Descent);

    public override Glyph Get(FontFace face, float size, float outline, Rune letter)
    {
        if (!glyphs.TryGetValue((face, letter), out var glyph))
        {
            float width = FontWith(face, letter)?.Advance(letter) ?? 1;
            glyph = glyphs[(face, letter)] = new(width, new(0, 0.75f), new(width, 0.75f), null);
        }
        return glyph;
    }

    /// <summary>Whether the game brings this letter itself.</summary>
    public bool Has(FontFace face, Rune letter) => FontWith(face, letter) != null;

    public override float Kerning(FontFace face, Rune left, Rune right) => kerning.GetValueOrDefault((left, right));

    /// <summary>Chinese characters look different in Japanese.</summary>
    public override void OnLanguageChanged()
    {
        glyphs.Clear();
        Version++;
    }

    protected override bool IsThere(Rune letter) => Has(FontFace.Bold, letter);

    protected FontFile FontOf(FontFace face) => Load(fileNames[(int)face]);

    /// <summary>The first of the game's fonts that has it, that of the player's language before those of others; null when none has.</summary>
    protected FontFile? FontWith(FontFace face, Rune letter)
    {
        var own = FontOf(face);
        if (own.Has(letter))
            return own;
        if (letter.Value < 0x2000)
            return null;
        string cut = face.Narrow() <= FontFace.CondensedSemiBold ? "-SemiBold" : "-ExtraBold";
        foreach (var (_, fileName) in otherScripts.OrderBy(script => script.Language != Terms.Language))
        {
            if (Load(fileName + cut) is var font && font.Has(letter))
                return font;
        }
        return null;
    }

    private FontFile Load(string fileName)
    {
        if (!fonts.TryGetValue(fileName, out var font))
            font = fonts[fileName] = new(Path.Combine(AppContext.BaseDirectory, "fonts", fileName + ".ttf"));
        return font;
    }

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
