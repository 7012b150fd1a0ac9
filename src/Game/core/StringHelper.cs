using Cindertide.Engine;

namespace Cindertide.Game;

public static class StringHelper
{
    /// <summary>Every word with a capital first letter and small others; runs of blanks stay.</summary>
    public static string UpperFirst(string input) =>
        string.Join(' ', input.Split(' ').Select(word => word == "" ? "" : char.ToUpper(word[0]) + word[1..].ToLower()));

    /// <summary>A title as its language writes it: English gives every word a capital, the others none. "VIP" and "II" stay what they are.</summary>
    public static string Title(string input) => Terms.Language != Terms.English ? input
        : string.Join(' ', input.Split(' ').Select(word => word.Length > 1 && word == word.ToUpperInvariant() ? word : UpperFirst(word)));
}
