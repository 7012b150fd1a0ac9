using System.Text;

namespace Cindertide.Engine;

/// <summary>
/// Where a line may end within a text that has no spaces there. Chinese and Japanese break between any two characters,
/// except that no line begins with a mark that closes something or ends with one that opens it; all others break at spaces.
/// </summary>
internal static class LineBreaks
{
    private const string Closing = "、。，．・：；？！…‥ー～）」』】〕〉》〗”’％々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.:;?!)]}%";
    private const string Opening = "（「『【〔〈《〖“‘([{";

    public static bool Allows(Rune former, Rune letter)
    {
        if (!IsIdeographic(former) && !IsIdeographic(letter) || Rune.IsDigit(former))
            return false;
        return !Contains(Closing, letter) && !Contains(Opening, former);
    }

    /// <summary>A Japanese word mostly ends where small words in hiragana do.</summary>
    public static bool EndsPhrase(Rune former, Rune letter) => IsHiragana(former) && !IsHiragana(letter) || former.Value is '、' or '。' or '！' or '？';

    private static bool IsHiragana(Rune letter) => letter.Value is >= 0x3041 and <= 0x309F;

    private static bool IsIdeographic(Rune letter) => letter.Value is >= 0x2E80 and < 0xA4D0 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000;

    private static bool Contains(string marks, Rune letter) => letter.IsBmp && marks.Contains((char)letter.Value);
}
