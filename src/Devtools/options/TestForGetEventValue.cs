using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Writes into the log what events are told, in the form in which operators write it.</summary>
public static class TestForGetEventValue
{
    private const string TimePattern = "yyyy-MM-ddTHH:mm:ssZ";

    /// <summary>All that the settings of an event can say, with what stands there now.</summary>
    public static string GetJson<T>(string key) where T : FireBase_Event_Value, new()
    {
        string json = GameJson.Write(RemoteTables.Read<T>(key) ?? new());
        World.Current.Log.Info($">>> Key: {key} - Json: {json}");
        return json;
    }

    /// <summary>For an event of one day that begins now.</summary>
    public static void GetTimeStartAndExpire()
    {
        var now = World.Current.Clock.Device().ToUniversalTime();
        World.Current.Log.Info(">>> timeStart: " + now.ToString(TimePattern, CultureInfo.InvariantCulture));
        World.Current.Log.Info(">>> timeExpire: " + now.AddDays(1).ToString(TimePattern, CultureInfo.InvariantCulture));
    }

    /// <summary>How letters that were found fill the places of a word that has some of them twice.</summary>
    public static int[] Spread(string found, string word)
    {
        var log = World.Current.Log;
        int[] counts = new int[word.Length];
        foreach (var letters in found.ToUpperInvariant().Where(char.IsAsciiLetterUpper).GroupBy(letter => letter).OrderBy(letters => letters.Key))
        {
            int first = word.ToUpperInvariant().IndexOf(letters.Key, StringComparison.Ordinal);
            if (first < 0)
                continue;
            log.Info($"WORD: {letters.Key}");
            foreach (char letter in letters)
            {
                log.Info(FormattableString.Invariant($"{letter} - First: {first}"));
                int place = first;
                for (int other = first + 1; other < word.Length; other++)
                {
                    if (word[other] == word[first] && counts[other] < counts[first])
                        place = other;
                }
                log.Info(FormattableString.Invariant($"{letter} - Before: {place}"));
                counts[place]++;
            }
        }
        log.Info(string.Join('|', counts));
        return counts;
    }
}
