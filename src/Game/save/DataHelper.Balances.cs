#nullable disable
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

    /// <summary>Whether this diamond pack gives twice its diamonds now.</summary>
    public static bool DoubleFirstBuyDiamond(string packId) =>
        DataManager.Instance.metaEvent_DoubleFirstBuyDiamond is { hasStarted: true, isStillActive: true, isActive: 1 } doubling && doubling.CanBuyX2(packId);

    /// <summary>Balances stop at the largest number instead of falling below zero.</summary>
    internal static int Sum(int balance, int change) => (int)Math.Clamp((long)balance + change, int.MinValue, int.MaxValue);

    private static bool NotDefined<T>(T currency)
    {
        World.Current.Log.Error($"Not Define Yet! {currency}");
        return false;
    }
}
