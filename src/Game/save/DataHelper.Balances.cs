using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rules that reach across the sections of the save.</summary>
public static partial class DataHelper
{
    /// <summary>Adds to a balance, or takes from it. It does not ask whether the balance suffices: <see cref="Purse"/> does.</summary>
    public static void UpdateBalance(PriceInfo.Currency currency, int amount, string? placement, string? placementDetail, string? reason, string? rewardDetail)
    {
        var item = PriceInfo.CurrencyToItemId(currency);
        if (PriceInfo.CurrencyOf(item) == currency)
            Purse.Change(item, amount);
        else
            World.Current.Log.Error($"Not Define Yet! {currency}");
        string name = currency.ToString(), type = PriceInfo.GetResourceType(currency).ToString();
        if (amount > 0)
            TallyHiveController.Instance.LogResourcesEarn(name, type, amount, rewardDetail, placement, placementDetail, reason);
        else if (amount < 0)
            TallyHiveController.Instance.LogResourcesSpend(name, type, amount, rewardDetail, placement, placementDetail, reason);
    }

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

    /// <inheritdoc cref="Sum"/>
    internal static int Times(int amount, int count) => (int)Math.Clamp((long)amount * count, int.MinValue, int.MaxValue);
}
