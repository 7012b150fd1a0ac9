using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What players may not write to each other.</summary>
public class WordFilterInfo : DataAsset
{
    /// <summary>Words, and phrases with single blanks.</summary>
    public List<string> listWordBaned = [];

    /// <summary>Parts of web addresses.</summary>
    public List<string> listWebBaned = [];
}

/// <summary>Puts stars in the place of banned words and phrases, and of words that hold a banned address.</summary>
public sealed class WordCensor
{
    private readonly HashSet<string> words;
    private readonly string[] webs;

    public WordCensor(WordFilterInfo? wordFilterInfo)
        : this((wordFilterInfo ?? throw new ArgumentNullException(nameof(wordFilterInfo))).listWordBaned, wordFilterInfo.listWebBaned)
    {
    }

    public WordCensor(IEnumerable<string> censoredWords, IEnumerable<string> censoredWebs)
    {
        ArgumentNullException.ThrowIfNull(censoredWords);
        ArgumentNullException.ThrowIfNull(censoredWebs);
        words = [.. censoredWords.Select(word => word.Trim().ToLowerInvariant())];
        webs = [.. censoredWebs.Select(web => web.Trim().ToLowerInvariant()).Where(web => web != "")];
    }

    /// <summary>By the game's own list.</summary>
    public static bool IsClean(string text)
    {
        bool isClean = true;
        new WordCensor(GameInformation.instance.wordFilterInfo).CensorText(text, (result, _) => isClean = result);
        return isClean;
    }

    /// <summary>Answers at once with whether the text was clean, and the text as others may see it.</summary>
    public void CensorText(string text, Action<bool, string> onFinished)
    {
        if (onFinished == null || string.IsNullOrEmpty(text))
            return;
        string[] parts = text.Split(' ');
        string[] lower = Array.ConvertAll(parts, part => part.ToLowerInvariant());
        // The blank behind a banned word belongs to the stars of its phrase.
        bool[] isStarred = new bool[parts.Length], isJoined = new bool[parts.Length];
        for (int first = 0; first < parts.Length; first++)
        {
            if (Array.Exists(webs, lower[first].Contains))
            {
                isStarred[first] = true;
                continue;
            }
            for (int last = first; last < parts.Length; last++)
            {
                if (!words.Contains(string.Join(' ', lower, first, last - first + 1)) || lower[first] == "")
                    continue;
                Array.Fill(isStarred, true, first, last - first + 1);
                Array.Fill(isJoined, true, first, last - first);
            }
        }
        string censored = string.Concat(parts.Select((part, i) =>
            (part == "" ? " " : isStarred[i] ? new string('*', part.Length) : part) + (i == parts.Length - 1 ? "" : isJoined[i] ? "*" : " ")));
        onFinished(!isStarred.Contains(true), censored);
    }
}
