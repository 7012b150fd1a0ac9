namespace Cindertide.Engine;

/// <summary>
/// Lines of assets/text that nothing shows. A term is read when something names it as a whole, or its beginning ("Error/", "BonusEffectInfo/Bonus_")
/// and the rest can be put together from known words: "Welcome_Title", or a kind and what follows it, "KillBossdesc".
/// </summary>
/// <param name="named">All that is named: whole terms, beginnings, words.</param>
/// <param name="kinds">Names of kinds, which can stand in a term.</param>
public sealed class UnreadTerms(IEnumerable<string> terms, IEnumerable<string> named, IEnumerable<string> kinds)
{
    private readonly HashSet<string> terms = [.. terms];
    private readonly HashSet<string> named = new(named, StringComparer.OrdinalIgnoreCase);

    /// <summary>In their own letters: "ui/" is a folder of pictures.</summary>
    private readonly HashSet<string> beginnings = [.. named];

    private readonly HashSet<string> kinds = new(kinds, StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> words = new(named.Concat(kinds).Where(word => word != "" && !word.Contains('/')), StringComparer.OrdinalIgnoreCase);

    public IEnumerable<string> All => terms.Where(term => !IsRead(term)).Order(StringComparer.Ordinal);

    private bool IsRead(string term)
    {
        if (named.Contains(term))
            return true;
        // Many texts have a form for a single thing; one of them says when there is nothing.
        if (((string[])["1", "_None"]).Any(ending => term.EndsWith(ending, StringComparison.Ordinal) && terms.Contains(term[..^ending.Length]) && IsRead(term[..^ending.Length])))
            return true;
        for (int length = term.IndexOf('/') + 1; length < term.Length; length++)
        {
            if (beginnings.Contains(term[..length]) && !terms.Contains(term[..length]) && IsMade(term[length..]))
                return true;
        }
        return false;
    }

    /// <summary>"KillBossdesc", "SHIP_CRIT_RATE_Description", "07_Name": known words and numbers, one after the other.</summary>
    private bool IsMade(string rest)
    {
        if (words.Contains(rest) || rest.All(char.IsAsciiDigit))
            return true;
        for (int length = rest.Length - 1; length > 0; length--)
        {
            string word = rest[..length];
            bool isNumber = word.All(char.IsAsciiDigit);
            if ((isNumber || length > 2 && kinds.Contains(word)) && words.Contains(rest[length..])
                || (isNumber || length > 2 && words.Contains(word)) && rest[length] == '_' && length + 1 < rest.Length && IsMade(rest[(length + 1)..]))
                return true;
        }
        return false;
    }
}
