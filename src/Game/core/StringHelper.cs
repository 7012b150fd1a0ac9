using Cindertide.Engine;

namespace Cindertide.Game;

public static class StringHelper
{
    private static readonly HashSet<string> smallWords = ["a", "an", "and", "at", "by", "for", "from", "in", "of", "on", "or", "the", "to", "with"];

    /// <summary>Every word with a capital first letter and small others; runs of blanks stay.</summary>
    public static string UpperFirst(string input) =>
        string.Join(' ', input.Split(' ').Select(word => word == "" ? "" : char.ToUpper(word[0]) + word[1..].ToLower()));

    /// <summary>A title as its language writes it: English gives every word a capital but the small ones, the others none. "VIP", "II" and "3-Star" stay what they are.</summary>
    public static string Title(string input) => Terms.Language != Terms.English ? input
        : string.Join(' ', input.Split(' ').Select((word, i) => word.Any(char.IsUpper) || i > 0 && smallWords.Contains(word) ? word : UpperFirst(word)));
}
