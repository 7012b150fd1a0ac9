using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Numbers as texts and numbers by chance, days, and what a pack's name says.</summary>
public static partial class Constant
{
    public static string FormatMoneyDisplay(long value) => value.ToString("N0", Terms.Culture);

    /// <summary>The one way from a float to an int: cut off, and at most the largest int.</summary>
    public static int ConvertFloatToIntCheckMax(float number) => number > 2147483648f ? int.MaxValue : (int)number;

    public static float CeilToNearestInterval(float d, float multiplier) => multiplier * MathF.Ceiling(d / multiplier);

    public static float Map(float value, float fromMin, float fromMax, float toMin, float toMax) =>
        (value - fromMin) / (fromMax - fromMin) * (toMax - toMin) + toMin;

    /// <summary>The first numbers of a range going up or its last going down, by a coin; empty when n takes them all.</summary>
    public static List<int> GetIndicesListFromRange(int range, int n)
    {
        if (n >= range)
            return [];
        bool fromStart = World.Current.Random.Range(0, 2) == 0;
        return [.. Enumerable.Range(0, n).Select(i => fromStart ? i : range - 1 - i)];
    }

    /// <summary>The Monday of the date's week, at the date's time of day.</summary>
    public static DateTime GetFirstDayOfWeek(DateTime date) => date.AddDays(-(((int)date.DayOfWeek + 6) % 7));

    public static bool IsPiggyBankPackId(string packId) => packId.ToLowerInvariant() is var id && id.Contains("piggy") && !IsStageOrWelcome(id);

    public static bool IsPiggyBankStagePackId(string packId) => packId.ToLowerInvariant() is var id && id.Contains("piggy") && IsStageOrWelcome(id);

    public static bool IsShipPackId(string packId) => packId.Contains("ship", StringComparison.Ordinal);

    private static bool IsStageOrWelcome(string id) => id.Contains("stage") || id.Contains("welcome");
}
