using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

// How tables and operators write numbers, prices and rewards.
public static partial class DataHelper
{
    /// <summary>Of what was drawn from a pool, which should have a price for each of its rows. Where they are too few, the last one stands; null where there is none at all.</summary>
    /// <param name="place">For the log.</param>
    public static PriceInfo? PriceOfRow(string listPrices, int row, string place)
    {
        if (Convert(listPrices) is not { Count: > 0 } prices)
            return null;
        if (row >= prices.Count)
            World.Current.Log.Error($"{place}: no price for row {row + 1} of its pool");
        return prices[Math.Clamp(row, 0, prices.Count - 1)];
    }

    /// <summary>Reads prices like "gold:100/diamond:5/iap:pack_1"; null for an empty text.</summary>
    public static List<PriceInfo>? Convert(string listPrices)
    {
        if (string.IsNullOrEmpty(listPrices))
            return null;
        var prices = new List<PriceInfo>();
        foreach (string entry in listPrices.Split('/'))
        {
            string[] parts = entry.Split(':');
            if (parts.Length < 2)
            {
                World.Current.Log.Error($"sth went wrong: {entry}");
                continue;
            }
            var currency = ParseEnum<PriceInfo.Currency>(parts[0]);
            prices.Add(currency == PriceInfo.Currency.iap ? new(currency, 0, parts[1].Trim()) : new(currency, ReadInt(parts[1])));
        }
        return prices;
    }

    public static string ConvertToString(List<WSRewardData> listRewards) => listRewards == null ? "" : string.Join('/', listRewards);

    /// <summary>By name in any case, or by number; throws for anything else.</summary>
    public static T ParseEnum<T>(string value) where T : struct, Enum => Enum.Parse<T>(value.Trim(), ignoreCase: true);

    /// <summary>Reads values that depend on the story's progress, like "0:4:0,5:999:400"; the first range that holds the stage counts.</summary>
    public static float OffsetAtStage(string _rawOffset, int _stage)
    {
        foreach (string range in (_rawOffset ?? "").Split(','))
        {
            string[] parts = range.Split(':');
            if (parts.Length >= 3 && ReadInt(parts[0]) <= _stage && _stage <= ReadInt(parts[1]))
                return FBUtils.ParseFloat(parts[2]);
        }
        return 0;
    }

    public static int ReadInt(string? text, int otherwise = 0) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : otherwise;
}
