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

    /// <summary>The place of the pack on sale; of the last one when all are sold.</summary>
    public int Current => Math.Clamp(maxPacks - numberOfPacks, 0, maxPacks - 1);

    public WSRewardData CurrentReward => listItems[Current];

    public PriceInfo CurrentPrice => listPrices[Current];

    /// <summary>Nobody pays for a ship that is his.</summary>
    public int Left => DataManager.Instance.mountData.GetMountDetail(CurrentReward.rewardMount) is { hasSummoned: true } ? 0 : numberOfPacks;

    /// <summary>How many packs in a row hold the same and cost the same.</summary>
    public int Alike => Enumerable.Range(Current, maxPacks - Current).TakeWhile(i =>
        listItems[i].type == WSRewardData.RewardType.item && listItems[i].ToString() == CurrentReward.ToString() && listPrices[i].ToString() == CurrentPrice.ToString()).Count();

    /// <summary>As reports call what diamonds were spent on.</summary>
    public string SpentOn => $"daily_{CurrentReward.GetItemTypeStr}_{CurrentReward.ConvertIfGold().item?.quantity ?? 1}";

    public bool IsGift => listPrices.TrueForAll(price => price.price == 0);

    /// <summary>It can come from another version.</summary>
    public bool IsWhole => maxPacks > 0 && listItems.Count == maxPacks && listPrices.Count == maxPacks;
}
