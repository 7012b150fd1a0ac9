using System.Text.RegularExpressions;

namespace Cindertide.Game.Tests;

public class WordCensorTests
{
    [Theory]
    [InlineData("You BadWord!", "You BadWord!", true)]
    [InlineData("You BadWord", "You *******", false)]
    [InlineData("a Very Rude here", "a ********* here", false)]
    [InlineData("very  rude", "very   rude", true)]
    [InlineData("visit abcX.com now", "visit ******** now", false)]
    [InlineData("room 2169", "room 2169", true)]
    public void BannedWordsBecomeStars(string text, string censored, bool clean) =>
        new WordCensor(["badword", "very rude"], ["x.com"]).CensorText(text, (isClean, result) => Assert.Equal((clean, censored), (isClean, result)));

    [Theory]
    [InlineData("b?d", "A bad bid, badly", "A *** ***, badly")]
    [InlineData("dar*", "the dark dare", "the **** ****")]
    [InlineData("x.y", "x.y xzy", "*** xzy")]
    public void JokersStandForLetters(string search, string text, string censored) =>
        Assert.Equal(censored, Regex.Replace(text, WordCensor.ToRegexPattern(search), WordCensor.StarCensoredMatch));

    [Theory]
    [InlineData("one,two", "one|two")]
    [InlineData(",two,", "|two|")]
    [InlineData("\"a, b\",\"say \"\"hi\"\"\"", "a, b|say \"hi\"")]
    [InlineData("\"\",x", "|x")]
    public void QuotesKeepCommasInsideAField(string line, string fields) => Assert.Equal(fields.Split('|'), WordFilterInfo.SplitCsvLine(line));
}
