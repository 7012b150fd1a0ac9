/*
 * Checks how TextLayout breaks, measures and shrinks text and places the caret, and how the Text
 * component keeps what it is told. Arrange fits a text into bounds, after which FontSize, Size and
 * Fits tell how that went, while Measure gives the size without bounds. Where lines break is read
 * from the height of the caret by Lines and compared with test data in which "|" marks each break.
 * The layout tests create a World first, though they do not pass it on.
 */
namespace Cindertide.Engine.Tests;

public class TextTests
{
    private static readonly TextStyle style = new() { Size = 100, Align = Align.TopLeft };

    /// <summary>Where each line starts in the text, as its caret tells.</summary>
    private static string[] Lines(string text, TextLayout layout)
    {
        var lines = new List<string>();
        // NaN differs from every number, so the first character always opens a line and lines[^1]
        // exists. A line break belongs to the line it ends.
        float height = float.NaN;
        for (int i = 0; i < text.Length; i++)
        {
            float next = layout.CaretAt(i).Min.Y;
            if (next != height)
                lines.Add("");
            height = next;
            lines[^1] += text[i];
        }
        return [.. lines];
    }

    /// <summary>
    /// A space at the end of a line takes no room: "aaaaaaaa " has nine characters where eight fit.
    /// </summary>
    [Theory]
    [InlineData("aaa aaa aaa", "aaa aaa |aaa")]
    [InlineData("aaa\naaa aaa aaa", "aaa\n|aaa aaa |aaa")]
    [InlineData("aaaaaaaaaa a", "aaaaaaaa|aa a")]
    [InlineData("aa aaaaaaaaa", "aa |aaaaaaaa|a")]
    [InlineData("aaaaaaaa aaa", "aaaaaaaa |aaa")]
    public void LongLinesBreakBetweenWordsAndInsideOnlyIfTheyMust(string text, string lines) => AssertLines(lines, text, style);

    /// <summary>Eight characters fit into a line.</summary>
    [Theory]
    [InlineData("aa aa aa a", "aa aa |aa a")]
    [InlineData("aaaaaaaa a", "aaaaaaaa |a")]
    [InlineData("aa aa aa aaaa", "aa aa aa |aaaa")]
    public void NoWordStandsAloneBelowCentredLines(string text, string lines) => AssertLines(lines, text, style with { Align = Align.Top });

    /// <summary>Eight characters fit into a line.</summary>
    private static void AssertLines(string lines, string text, TextStyle style)
    {
        using var world = new World(1);
        var layout = new TextLayout();
        // Takes a letter as 58 wide at size 100: eight need 464 and have 465, while nine would
        // need 522.
        layout.Arrange(text, style, new(default, new(58 * 8 + 1, 1000)));
        Assert.Equal(lines.Split('|'), Lines(text, layout));
    }

    /// <summary>Eight characters fit into a line.</summary>
    [Theory]
    [InlineData("船は今夜、海の底へ向かう。", "船は今夜、海の|底へ向かう。")]
    [InlineData("青い船が深い海へ行く", "青い船が深い海へ|行く")]
    [InlineData("一二三四五六七八。九", "一二三四五六七|八。九")]
    [InlineData("一二三四五六七「八九」", "一二三四五六七|「八九」")]
    [InlineData("一二三四五六ショップ", "一二三四五六|ショップ")]
    [InlineData("一二三四五六12日", "一二三四五六|12日")]
    [InlineData("一二三四五六 受け取る", "一二三四五六 |受け取る")]
    [InlineData("배를 타고 바다 아래로", "배를 타고 바다 |아래로")]
    public void EachScriptBreaksItsLinesInItsOwnWay(string text, string lines)
    {
        using var world = new World(1);
        var layout = new TextLayout();
        // A full-width character is as wide as the font size, so eight take 800 of the 801. In the
        // fourth case the eighth character would still fit, but "。" may not begin a line and takes
        // it along to the next.
        layout.Arrange(text, style, new(default, new(801, 1000)));
        Assert.Equal(lines.Split('|'), Lines(text, layout));
    }

    [Fact]
    public void ATextSaysWhatItWasToldLastHoweverItWasTold()
    {
        using var world = new World(1);
        var text = new SceneObject("text").Add<Text>();
        text.Write("12,345");
        // Shorter than the text before, so nothing of "12,345" may be left behind it.
        text.Write("99");
        Assert.Equal("99", text.Content);
        text.Content = "gold";
        text.Write("gold");
        Assert.Equal("gold", text.Content);
        text.Write("7");
        // Null counts as empty, and it also has to displace the 7 that came through Write.
        text.Content = null!;
        Assert.Equal("", text.Content);
    }

    [Fact]
    public void TagsTakeNoRoomAndUnknownOnesAreText()
    {
        using var world = new World(1);
        var layout = new TextLayout();
        float plain = layout.Measure("aab", style).X;
        Assert.Equal(plain, layout.Measure("<color=#FF0000>a</color>a<color=red>b</color>", style).X, 3);
        float letter = layout.Measure("a", style).X;
        // At size 100, both 200% and 200 double the middle letter, so the line grows by exactly
        // one letter.
        Assert.Equal(plain + letter, layout.Measure("a<size=200%>a</size>b", style).X, 2);
        Assert.Equal(plain + letter, layout.Measure("a<size=200>a</size>b", style).X, 2);
        Assert.Equal(layout.Measure("a<b", style with { Rich = false }).X, layout.Measure("a<b", style).X, 3);
        Assert.True(layout.Measure("<wish>aab", style).X > plain);
        Assert.True(layout.Measure("<b>a</b>", style with { Rich = false }).X > plain);
    }

    [Fact]
    public void BestFitShrinksALittleThenNarrowsThenShrinks()
    {
        using var world = new World(1);
        var layout = new TextLayout();
        var fitting = style with { MinSize = 20, Wrap = false };
        var wide = layout.Measure("aaaaaaaaaa", fitting with { MinSize = 0 });
        // With 95.5 % of the room needed, the size drops to the whole number below, 95.
        layout.Arrange("aaaaaaaaaa", fitting, new(default, new(wide.X * 0.955f, 200)));
        Assert.Equal((95, true), (layout.FontSize, layout.Fits));
        // Ten letters of 58 need 580, so 500 is about 86 %. The size stays at 100 and the letters
        // get narrower instead.
        layout.Arrange("aaaaaaaaaa", fitting, new(default, new(500, 200)));
        Assert.Equal((100, true), (layout.FontSize, layout.Fits));
        // Narrowing has its limit: at size 54 the letters would need about 313, and 240 is some 77
        // % of that. From there on the size has to shrink.
        layout.Arrange("aaaaaaaaaa", fitting, new(default, new(240, 200)));
        Assert.Equal((54, true), (layout.FontSize, layout.Fits));
        // Even at MinSize the text is too wide, so the size stops at 20 and Fits says no.
        layout.Arrange("aaaaaaaaaa", fitting, new(default, new(24, 200)));
        Assert.Equal((20, false), (layout.FontSize, layout.Fits));
    }

    [Fact]
    public void ALowRoomMakesLettersSmallerButNotNarrow()
    {
        using var world = new World(1);
        var layout = new TextLayout();
        layout.Arrange("aaaa", style with { MinSize = 20 }, new(default, new(500, 100)));
        Assert.True(layout.Fits);
        // The width was sufficient and only the height was short, so the text must be as wide as
        // letters of the smaller size are by nature.
        Assert.Equal(layout.Size.X, new TextLayout().Measure("aaaa", style with { Size = layout.FontSize }).X, 2);
    }

    /// <summary>Narrow letters stand out beside others: they are for what stays in its line with them. Two lines have room here, a little smaller.</summary>
    [Theory]
    [InlineData(440, false, "aaaa aaaa", false)]
    [InlineData(440, true, "aaaa |aaaa", true)]
    [InlineData(300, false, "aaaa |aaaa", true)]
    public void LettersGetNarrowOnlyToStayInTheirLine(float width, bool breaksEarly, string lines, bool areWide)
    {
        using var world = new World(1);
        var layout = new TextLayout();
        string text = lines.Replace("|", "");
        // The height of 1.85 lines holds two lines only at about 92 % of the size. One line is
        // kept if narrowing is enough for it, unless BreaksEarly prefers the break.
        layout.Arrange(text, style with { MinSize = 20, BreaksEarly = breaksEarly }, new(default, new(width, layout.Measure("a", style).Y * 1.85f)));
        Assert.True(layout.Fits);
        Assert.Equal(lines.Split('|'), Lines(text, layout));
        string line = lines.Split('|')[0].TrimEnd();
        // Compares the width with that of the first line at the same size: a difference below 0.5
        // means that the letters were not narrowed.
        Assert.Equal(areWide, MathF.Abs(layout.Size.X - new TextLayout().Measure(line, style with { Size = layout.FontSize }).X) < 0.5f);
    }

    [Fact]
    public void TheCaretFindsItsWayBack()
    {
        using var world = new World(1);
        var layout = new TextLayout();
        const string text = "ab cd\n\nef gh ij\n";
        layout.Arrange(text, style with { Align = Align.Center, Rich = false }, Bounds.Around(default, new(340, 900)));
        // The caret has one place more than there are characters, behind the last one. Here that
        // is on the empty line after the final break, and the empty line in the middle must be
        // found again as well.
        for (int i = 0; i <= text.Length; i++)
            Assert.Equal(i, layout.IndexAt(layout.CaretAt(i).Center));
    }
}
