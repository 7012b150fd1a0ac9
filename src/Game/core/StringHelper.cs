namespace Cindertide.Game;

public static class StringHelper
{
    /// <summary>Every word with a capital first letter and small others; runs of blanks stay.</summary>
    public static string UpperFirst(string input) =>
        string.Join(' ', input.Split(' ').Select(word => word == "" ? "" : char.ToUpper(word[0]) + word[1..].ToLower()));
}
