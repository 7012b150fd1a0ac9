/*
 * Checks that WordCensor ignores case, puts one star for each character, and reports false as soon
 * as something is masked.
 */
namespace Cindertide.Game.Tests;

public class WordCensorTests
{
    /// <summary>
    /// A match inside "abcX.com" masks the whole word, eight stars, but "BadWord!" passes with its
    /// mark attached.
    /// </summary>
    [Theory]
    [InlineData("You BadWord!", "You BadWord!", true)]
    [InlineData("You BadWord", "You *******", false)]
    [InlineData("a Very Rude here", "a ********* here", false)]
    [InlineData("very  rude", "very   rude", true)]
    [InlineData("visit abcX.com now", "visit ******** now", false)]
    [InlineData("room 2169", "room 2169", true)]
    public void BannedWordsBecomeStars(string text, string censored, bool clean) =>
        new WordCensor(["badword", "very rude"], ["x.com"]).CensorText(text, (isClean, result) => Assert.Equal((clean, censored), (isClean, result)));
}
