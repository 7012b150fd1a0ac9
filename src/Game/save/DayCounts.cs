namespace Cindertide.Game;

/// <summary>How often the player did today what a day limits, by name. The one counter for all of it; it begins anew with the day.</summary>
public sealed class DayCounts : IResetOnNewDay
{
    // What no free offer stands for.
    public const string GiftBox = "gift-box", VipChest = "vip-chest", GiftShown = "gift-shown", PackShown = "pack-shown", PrizeShown = "prize-shown", VipRevive = "vip-revive";

    private Dictionary<string, int> counts = [];

    /// <summary>Tokens that battles have brought.</summary>
    public static string DropsOf(ItemInfo.ItemID token) => $"drop.{token}";

    public int this[string name] { get => counts.GetValueOrDefault(name); set => counts[name] = value; }

    public void ResetOnNewDay() => counts.Clear();
}
