namespace Cindertide.Game;

// What the season pass gives for as long as it runs.
public partial class PlayerData
{
    /// <summary>In the order in which they are shown.</summary>
    private static readonly ItemInfo.ItemID[] allPerks =
    [
        ItemInfo.ItemID.EggHatchPerk, ItemInfo.ItemID.EggChangeDropRatePerk, ItemInfo.ItemID.GoldPerk, ItemInfo.ItemID.DoublePetEXPPerk,
        ItemInfo.ItemID.FreeDailyShopRefreshPerk, ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk, ItemInfo.ItemID.RevivePerk, ItemInfo.ItemID.IncreaseSlotTimeBoxPerk,
    ];

    public List<ItemInfo> Perks => [.. allPerks.Where(HasPerk).Select(perk => DOListItem.Instance.GetItemInfo(perk)).OfType<ItemInfo>()];

    public void ResetOnNewDay()
    {
        DayActiveCount++;
        countPopupPremiumForInterstitial = interstitialShowOnDay = 0;
        TallyHiveController.Instance.SetProperty("active_day", DayActiveCountForTallyhive);
    }

    /// <summary>As a fraction of the gold collected.</summary>
    public float GetBonusGold => hasGoldSeasonPerk ? 0.3f : 0;

    public bool HasPerk(ItemInfo.ItemID perk) => ItemInfo.IsItemAPerk(perk) && Flag(perk);

    /// <summary>Nothing for other items.</summary>
    public void ReturnPerk(ItemInfo.ItemID perk)
    {
        if (ItemInfo.IsItemAPerk(perk))
            Flag(perk) = true;
    }

    public void UnlockPerk(ItemInfo.ItemID perk)
    {
        ReturnPerk(perk);
        if (perk == ItemInfo.ItemID.EggHatchPerk)
            FreeOffers.EggOfPerk.Renew();
        else if (perk == ItemInfo.ItemID.FreeDailyShopRefreshPerk)
            FreeOffers.ShopRefreshOfPerk.Renew();
        DataManager.Save(true, false);
    }

    /// <summary>The pass has ended.</summary>
    public void ResetAllPerks()
    {
        for (var perk = ItemInfo.ItemID.GoldPerk; perk <= ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk; perk++)
            Flag(perk) = false;
        hasIncreaseSlotTimeBoxPerk = false;
    }

    private ref bool Flag(ItemInfo.ItemID perk)
    {
        switch (perk)
        {
            case ItemInfo.ItemID.GoldPerk:
                return ref hasGoldSeasonPerk;
            case ItemInfo.ItemID.RevivePerk:
                return ref hasReviveSeasonPerk;
            case ItemInfo.ItemID.EggHatchPerk:
                return ref hasEggHatchSeasonPerk;
            case ItemInfo.ItemID.EggChangeDropRatePerk:
                return ref hasEggChangeDropRateSeasonPerk;
            case ItemInfo.ItemID.DoublePetEXPPerk:
                return ref hasDoublePetEXPPerk;
            case ItemInfo.ItemID.FreeDailyShopRefreshPerk:
                return ref hasFreeDailyShopRefreshPerk;
            case ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk:
                return ref hasIncreaseEquipmentUpgradeRatePerk;
            case ItemInfo.ItemID.IncreaseSlotTimeBoxPerk:
                return ref hasIncreaseSlotTimeBoxPerk;
            default:
                throw new ArgumentException($"{perk} is no perk", nameof(perk));
        }
    }
}
