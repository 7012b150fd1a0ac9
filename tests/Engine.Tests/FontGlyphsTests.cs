/*
 * Checks FontGlyphs against known letter widths, compares its faces with each other and asks which
 * letters the fonts contain. Letters are passed as runes, so that one outside the basic plane
 * would also count as one.
 */
using System.Text;

namespace Cindertide.Engine.Tests;

public class FontGlyphsTests
{
    /// <summary>Widths that another font library measures, in 2048ths of the size.</summary>
    [Theory]
    [InlineData(FontFace.Regular, 'A', 1295)]
    [InlineData(FontFace.Regular, ' ', 532)]
    [InlineData(FontFace.Regular, 'm', 1896)]
    [InlineData(FontFace.Bold, '0', 1171)]
    [InlineData(FontFace.Regular, 'Ж', 1723)]
    public void LettersHaveTheFontsWidths(FontFace face, char letter, int width)
    {
        // The expected width is not multiplied by the size of 30, so Advance is a share of the
        // size: 1295 / 2048, or about 0.632, for the A.
        Assert.Equal(width / 2048f, new FontGlyphs().Get(face, 30, 0, new Rune(letter)).Advance, 0.0005f);
    }

    [Fact]
    public void AWordIsNarrowerInTheCondensedFace()
    {
        var glyphs = new FontGlyphs();
        float Width(FontFace face) => "Battle 1,240".EnumerateRunes().Sum(letter => glyphs.Get(face, 30, 0, letter).Advance);
        // The sum runs over a whole text, so single letters may differ more.
        Assert.InRange(Width(FontFace.CondensedBold) / Width(FontFace.Bold), 0.7f, 0.9f);
    }

    [Theory]
    [InlineData("海瞭한们ếãñ", true)]
    [InlineData("ܐ", false)]
    public void TheGameHasTheLettersOfItsLanguages(string letters, bool isThere)
    {
        using var world = new World(1);
        Assert.All(letters.EnumerateRunes(), letter => Assert.Equal(isThere, new FontGlyphs().Has(FontFace.Bold, letter)));
    }
}
