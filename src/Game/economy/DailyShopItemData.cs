namespace Cindertide.Game;

/// <summary>One offer of a stocked shop: packs that are sold one after the other.</summary>
public class DailyShopItemData
{
    public List<WSRewardData> listItems = [];

    /// <summary>One for each pack.</summary>
    public List<PriceInfo> listPrices = [];

    /// <summary>Still for sale.</summary>
    public int numberOfPacks;

    public int maxPacks;
}
