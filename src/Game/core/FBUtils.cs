using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Small helpers that the whole program calls.</summary>
public static partial class FBUtils
{
    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    public static void SetActiveEx(this SceneObject go, bool value)
    {
        if (go.Alive())
            go.Active = value;
    }

    /// <summary>Neither destroyed nor put away: it can be seen, aimed at, followed.</summary>
    public static bool IsThere([NotNullWhen(true)] this SceneObject? go) => go.Alive() && go.ActiveInScene;

    /// <summary>Where to strike it: the middle of a body may lie far from its object.</summary>
    public static Vector2 PlaceToHit(this SceneObject target) => target.Get<ICharacterController>()?.bodyCentre ?? target.Position;

    public static bool IsThere([NotNullWhen(true)] this Component? component) => component.Alive() && component.Object.ActiveInScene;

    /// <summary>By their own flags.</summary>
    public static int ChildCountActive(SceneObject parent) => parent.Children.Count(static child => child.Active);

    public static void DestroyAllChild(SceneObject parent)
    {
        foreach (var child in parent.Children.ToList())
            child.Destroy();
    }

    public static SceneObject? FindFirstLayerChildWithTag(SceneObject parent, string tag) => parent.Children.FirstOrDefault(child => child.Tag == tag);

    /// <summary>The text with the amount as {0}. A single one can have words of its own: those of the term with a "1" behind it.</summary>
    public static string Counted(string term, int amount, params object[] others) =>
        SafeStringFormat(Terms.Get(amount == 1 && Terms.Has(term + "1") ? term + "1" : term), [Constant.FormatMoneyDisplay(amount), .. others]);

    /// <summary>One after the other, with the language's own comma.</summary>
    public static string Listed(IEnumerable<string> names) => string.Join(Terms.Get("UI/Comma"), names);

    /// <summary>Fills {0}, {1} ..., large numbers with separators. When they do not fit, the text itself comes back and the fault is logged.</summary>
    public static string SafeStringFormat(string input, params object[] args)
    {
        try
        {
            return string.Format(Numbers.Instance, input, args);
        }
        catch (Exception error) when (error is FormatException or ArgumentNullException)
        {
            World.Current.Log.Error($"\"{input}\" does not take {args?.Length ?? 0} values", error);
            return input;
        }
    }

    /// <summary>A rest of time in its largest unit, rounded up.</summary>
    public static string ToTimeBlock(TimeSpan timeSpan)
    {
        if (timeSpan.TotalDays >= 1)
            return $"{MathF.Ceiling((float)timeSpan.TotalDays)}d";
        return timeSpan.TotalHours >= 1 ? $"{MathF.Ceiling((float)timeSpan.TotalHours)}h" : $"{MathF.Ceiling((float)timeSpan.TotalMinutes)}p";
    }

    public static string ConvertFloatToString(float number) => AbbrevationUtility.AbbreviateNumber(number);

    /// <summary>1 is A, 26 is Z.</summary>
    public static string ConvertNumToCharacter(int number) => ((char)('A' - 1 + number)).ToString();

    /// <summary>A price in a currency of the world: decimals only where it has some.</summary>
    public static string FormatCurrency(decimal number, string currencySymbol) => currencySymbol + number.ToString(number == decimal.Truncate(number) ? "N0" : "N", Terms.Culture);

    public static int RoundUpToNearestMultiple(int a, int b) =>
        b == 0 ? throw new ArgumentException("b must not be zero.") : b * ((a + b - 1) / b);

    public static string Truncate(string input, int maxLength)
    {
        if (maxLength < 1 || string.IsNullOrEmpty(input))
            return "";
        if (input.Length <= maxLength)
            return input;
        return maxLength <= 3 ? "..." : input[..(maxLength - 3)] + "...";
    }

    /// <summary>0 for a text that is no number.</summary>
    public static float ParseFloat(string? value) =>
        float.TryParse(value, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : 0;

    public static bool IsValidEmail(string email) => !string.IsNullOrWhiteSpace(email) && EmailForm().IsMatch(email);

    public static bool IsValidUrl(string url) =>
        !string.IsNullOrWhiteSpace(url) && Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    /// <summary>A moment of the server's clock as the player's own clock has it: "Yesterday, 18:40". With its year where that could be taken for another one.</summary>
    public static string MomentText(DateTime serverTime)
    {
        const int nearlyAYear = 300;
        var moment = DateTime.SpecifyKind(serverTime.AddHours(-DateTimeHelper.BASE_UTC_HOUR_OFFSET), DateTimeKind.Utc).ToLocalTime();
        string time = moment.ToString("HH:mm", CultureInfo.InvariantCulture);
        return (DeviceInfo.Time.Date - moment.Date).Days switch
        {
            0 => SafeStringFormat(Terms.Get("UI/TodayAt"), time),
            1 => SafeStringFormat(Terms.Get("UI/YesterdayAt"), time),
            > nearlyAYear or < -nearlyAYear => SafeStringFormat(Terms.Get("UI/YearDayAndTime"), moment),
            _ => SafeStringFormat(Terms.Get("UI/DayAndTime"), moment),
        };
    }

    public static string GenerateRandomString(int length)
    {
        var text = new StringBuilder(length);
        for (int i = 0; i < length; i++)
            text.Append(Letters[World.Current.Random.Range(0, Letters.Length)]);
        return text.ToString();
    }

    /// <summary>Weights below 0 do not count; -1 when nothing can be picked.</summary>
    public static int GetRandomWeightedIndex(IReadOnlyList<int> weights)
    {
        if (weights == null || weights.Count == 0)
            return -1;
        float sum = 0;
        foreach (int weight in weights)
            sum += Math.Max(weight, 0);
        float draw = World.Current.Random.Value, total = 0;
        int last = -1;
        for (int i = 0; i < weights.Count; i++)
        {
            if (weights[i] <= 0)
                continue;
            last = i;
            total += weights[i] / sum;
            if (draw <= total)
                return i;
        }
        return last;
    }

    public static T PickRandom<T>(this IEnumerable<T> source) => source.PickRandom(1).Single();

    /// <summary>At most that many different entries.</summary>
    public static IEnumerable<T> PickRandom<T>(this IEnumerable<T> source, int count)
    {
        T[] shuffled = [.. source];
        World.Current.Random.Shuffle(shuffled);
        return shuffled.Take(count);
    }

    public static List<T> PickRandomAllowDuplicate<T>(this IEnumerable<T> source, int count)
    {
        ArgumentNullException.ThrowIfNull(source);
        T[] items = [.. source];
        if (items.Length == 0)
            throw new InvalidOperationException("Source must contain at least one element.");
        return [.. Enumerable.Range(0, count).Select(_ => World.Current.Random.Pick(items))];
    }

    /// <summary>32 small hexadecimal digits.</summary>
    public static string CalculateMD5(string input) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(input)));

    public static string CompressBrotli(string text)
    {
        using var output = new MemoryStream();
        using (var packer = new BrotliStream(output, CompressionLevel.Optimal))
            packer.Write(Encoding.UTF8.GetBytes(text));
        return Convert.ToBase64String(output.ToArray());
    }

    public static string DecompressBrotli(string compressedInput)
    {
        using var reader = new StreamReader(new BrotliStream(new MemoryStream(Convert.FromBase64String(compressedInput)), CompressionMode.Decompress));
        return reader.ReadToEnd();
    }

    public static T? DeepClone<T>(T obj) where T : class => obj == null ? null : DeepCopy.Of(obj);

    /// <summary>In the player's language, whole numbers as everywhere else.</summary>
    private sealed class Numbers : IFormatProvider, ICustomFormatter
    {
        public static readonly Numbers Instance = new();

        public object? GetFormat(Type? type) => type == typeof(ICustomFormatter) ? this : Terms.Culture.GetFormat(type);

        public string Format(string? format, object? value, IFormatProvider? provider) => value switch
        {
            int number when string.IsNullOrEmpty(format) => Constant.FormatMoneyDisplay(number),
            IFormattable other => other.ToString(format, Terms.Culture),
            _ => $"{value}",
        };
    }

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+$", RegexOptions.IgnoreCase)]
    private static partial Regex EmailForm();
}
