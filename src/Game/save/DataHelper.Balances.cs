using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rules that reach across the sections of the save.</summary>
public static partial class DataHelper
{
    /// <summary>Adds to a balance, or takes from it. It does not ask whether the balance suffices: callers do, with <see cref="IsEnoughBalance(PlayerData, PriceInfo.Currency, float)"/>.</summary>
    public static void UpdateBalance(PlayerData data, PriceInfo.Currency currency, float amount, string placement, string placementDetail,
        string reason, string rewardDetail)
    {
        if (data == null)
            return;
        int change = (int)amount;
        switch (currency)
        {
            case PriceInfo.Currency.gold:
                data.Gold = Sum(data.gold, change);
                break;
            case PriceInfo.Currency.diamond:
                data.Diamond = Sum(data.diamond, change);
                break;
            case PriceInfo.Currency.socialPoint:
                data.socialPoint = Sum(data.socialPoint, change);
                break;
            case PriceInfo.Currency.medal:
                data.medal = Sum(data.medal, change);
                break;
            case >= PriceInfo.Currency.token_1 and <= PriceInfo.Currency.token_20:
                data.AddStackableItemNum(PriceInfo.CurrencyToItemId(currency), change, true, null);
                break;
            default:
                NotDefined(currency);
                break;
        }
        string name = currency.ToString(), type = PriceInfo.GetResourceType(currency).ToString();
        if (amount > 0)
            TallyHiveController.Instance.LogResourcesEarn(name, type, amount, rewardDetail, placement, placementDetail, reason);
        else if (amount < 0)
            TallyHiveController.Instance.LogResourcesSpend(name, type, amount, rewardDetail, placement, placementDetail, reason);
    }

    public static bool IsEnoughBalance(PlayerData data, PriceInfo.Currency currency, float amount)
    {
        if (data == null)
            return false;
        switch (currency)
        {
            case PriceInfo.Currency.gold:
                return amount <= data.gold;
            case PriceInfo.Currency.diamond:
                return amount <= data.diamond;
            case PriceInfo.Currency.socialPoint:
                return amount <= data.socialPoint;
            case PriceInfo.Currency.medal:
                return amount <= data.medal;
            case PriceInfo.Currency.ads or PriceInfo.Currency.free or PriceInfo.Currency.iap:
                return true;
            case >= PriceInfo.Currency.token_1 and <= PriceInfo.Currency.token_20:
                return amount <= data.GetStackableItemNum(PriceInfo.CurrencyToItemId(currency));
            default:
                return NotDefined(currency);
        }
    }

    public static bool IsEnoughBalance(PlayerData data, ItemInfo.ItemID currency, float amount)
    {
        if (data == null)
            return false;
        return currency switch
        {
            ItemInfo.ItemID.gold => amount <= data.gold,
            ItemInfo.ItemID.diamond => amount <= data.diamond,
            ItemInfo.ItemID.Shard_Fire or ItemInfo.ItemID.Shard_Water or ItemInfo.ItemID.Shard_Wood => amount <= data.GetStackableItemNum(currency),
            _ => NotDefined(currency),
        };
    }

    public static bool IsEnoughBalance(PlayerData data, WSRewardData reward) => IsEnoughBalance(data, reward.item.infoId, reward.item.quantity);

    /// <summary>The shard that every ship of an element takes.</summary>
    public static ItemInfo.ItemID ConvertToShardElementItem(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => ItemInfo.ItemID.Shard_Fire,
        ICharacterController.Element.wood => ItemInfo.ItemID.Shard_Wood,
        ICharacterController.Element.water => ItemInfo.ItemID.Shard_Water,
        _ => ItemInfo.ItemID.none,
    };

    /// <summary>Reads prices like "gold:100/diamond:5/iap:pack_1"; null for an empty text.</summary>
    public static List<PriceInfo> Convert(string listPrices)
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

    /// <summary>Whether this diamond pack gives twice its diamonds now.</summary>
    public static bool DoubleFirstBuyDiamond(string packId) =>
        DataManager.Instance.metaEvent_DoubleFirstBuyDiamond is { hasStarted: true, isStillActive: true, isActive: 1 } doubling && doubling.CanBuyX2(packId);

    /// <summary>Balances stop at the largest number instead of falling below zero.</summary>
    internal static int Sum(int balance, int change) => (int)Math.Clamp((long)balance + change, int.MinValue, int.MaxValue);

    /// <summary>0 for what is no whole number.</summary>
    public static int ReadInt(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    private static bool NotDefined<T>(T currency)
    {
        World.Current.Log.Error($"Not Define Yet! {currency}");
        return false;
    }
}
