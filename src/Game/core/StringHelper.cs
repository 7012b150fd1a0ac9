using Cindertide.Engine;

namespace Cindertide.Game;

public static class StringHelper
{
    /// <summary>
    /// A title. In English every word has a capital first letter and small others, and runs of blanks stay; other languages raise only the very
    /// first letter, and write names as their texts do.
    /// </summary>
    public static string UpperFirst(string input) => input == "" ? ""
        : Terms.Language != Terms.English ? char.ToUpper(input[0], Terms.Culture) + input[1..]
        : string.Join(' ', input.Split(' ').Select(word => word == "" ? "" : char.ToUpper(word[0]) + word[1..].ToLower()));
}
