namespace Cindertide.Engine;

/// <summary>Vietnamese keyboards send a vowel and then its tone. Here both are one letter.</summary>
internal static class VietnameseTones
{
    private const string Vowels = "aăâeêioôơuưy";

    private static readonly Dictionary<char, string> tones = new()
    {
        ['\u0300'] = "àằầèềìòồờùừỳ",
        ['\u0301'] = "áắấéếíóốớúứý",
        ['\u0303'] = "ãẵẫẽễĩõỗỡũữỹ",
        ['\u0309'] = "ảẳẩẻểỉỏổởủửỷ",
        ['\u0323'] = "ạặậẹệịọộợụựỵ",
    };

    /// <summary>Null for what does not belong together.</summary>
    public static char? Join(char vowel, char tone)
    {
        if (!tones.TryGetValue(tone, out string? joined) || Vowels.IndexOf(char.ToLowerInvariant(vowel)) is not (>= 0 and var place))
            return null;
        return char.IsUpper(vowel) ? char.ToUpperInvariant(joined[place]) : joined[place];
    }
}
