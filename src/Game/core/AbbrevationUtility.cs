using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Large numbers as short texts. The arithmetic is single precision, so 1,050,000 reads 1.04M.</summary>
public static class AbbrevationUtility
{
    /// <summary>Letters that a buffer has to hold.</summary>
    public const int LongestNumber = 64;

    private static readonly (float Threshold, string Suffix)[] abbrevations =
    [
        (1e18f, "S"), (1e15f, "Q"), (1e12f, "T"), (1e9f, "B"), (1e6f, "M"), (1e3f, "K"),
    ];

    /// <summary>For scores and results: from a million on, with up to two decimals that are cut, not rounded.</summary>
    public static string AbbreviateNumber(float number)
    {
        Span<char> letters = stackalloc char[LongestNumber];
        return new(letters[..AbbreviateNumber(number, letters)]);
    }

    /// <summary>The same into a buffer; returns how many letters it took.</summary>
    public static int AbbreviateNumber(float number, Span<char> letters)
    {
        foreach (var (threshold, suffix) in abbrevations)
        {
            if (threshold < 1e6f || MathF.Abs(number) < threshold)
                continue;
            float quotient = number / threshold;
            bool isRound = number % threshold <= threshold * 0.01f;
            int count = Write(isRound ? MathF.Round(quotient, MidpointRounding.AwayFromZero) : MathF.Truncate(quotient), letters);
            float hundredths = isRound ? 0 : (quotient - MathF.Truncate(quotient)) * 100;
            if (hundredths != 0)
            {
                letters[count++] = Terms.Culture.NumberFormat.NumberDecimalSeparator[0];
                letters[count++] = (char)('0' + (int)hundredths / 10);
                if (hundredths < 10 || (int)hundredths % 10 != 0)
                    letters[count++] = (char)('0' + (int)hundredths % 10);
            }
            suffix.CopyTo(letters[count..]);
            return count + suffix.Length;
        }
        return Write(number, letters);
    }

    /// <summary>A score while it is flown for: with separators as on the boards, from a million on as above.</summary>
    public static int ShortScore(float score, Span<char> letters)
    {
        if (score >= 1e6f)
            return AbbreviateNumber(score, letters);
        ((int)score).TryFormat(letters, out int count, "N0", Terms.Culture);
        return count;
    }

    /// <summary>For amounts of rewards: from 99,999 on, with one decimal.</summary>
    public static string AbbreviateNumberWithK(float number)
    {
        if (MathF.Abs(number) < 99999)
            return Text(number);
        foreach (var (threshold, suffix) in abbrevations)
        {
            if (MathF.Abs(number) >= threshold)
                return (number / threshold).ToString("0.0", Terms.Culture) + suffix;
        }
        return Text(number);
    }

    /// <summary>For purses and cells, short and never more than there is: 9,999, then three digits: 12.4K, 128K, 3.14M.</summary>
    public static string AbbreviateAmount(long number)
    {
        Span<char> letters = stackalloc char[LongestNumber];
        return new(letters[..AbbreviateAmount(number, letters)]);
    }

    /// <summary>The same into a buffer; returns how many letters it took.</summary>
    public static int AbbreviateAmount(long number, Span<char> letters)
    {
        int count;
        if (Math.Abs(number) < 10_000)
        {
            number.TryFormat(letters, out count, "N0", Terms.Culture);
            return count;
        }
        int unit = 0;
        while (Math.Abs(number) < abbrevations[unit].Threshold)
            unit++;
        var (threshold, suffix) = abbrevations[unit];
        decimal share = number / (decimal)threshold;
        decimal step = Math.Abs(share) switch { < 10 => 100, < 100 => 10, _ => 1 };
        (Math.Truncate(share * step) / step).TryFormat(letters, out count, "0.##", Terms.Culture);
        suffix.CopyTo(letters[count..]);
        return count + suffix.Length;
    }

    private static int Write(float number, Span<char> letters) =>
        number.TryFormat(letters, out int count, provider: CultureInfo.InvariantCulture) ? count : 0;

    private static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);
}
