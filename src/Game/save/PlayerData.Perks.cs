namespace Cindertide.Game;

// What the season pass gives for as long as it runs.
public partial class PlayerData
{
    public void ResetOnNewDay()
    {
        DayActiveCount++;
        countPopupPremiumForInterstitial = interstitialShowOnDay = 0;
        if (HasPerk(ItemInfo.ItemID.FreeDailyShopRefreshPerk))
            ResetFreeDailyRefreshPerk();
        TallyHiveController.Instance.SetProperty("active_day", DayActiveCountForTallyhive);
    }

    public bool GetBonusRevive => hasReviveSeasonPerk;

    /// <summary>As a fraction of the gold collected.</summary>
    public float GetBonusGold => hasGoldSeasonPerk ? 0.3f : 0;

    public bool CanUseDailyRefreshPerk => hasFreeDailyShopRefreshPerk && freeDailyRefreshUseCount > 0;

    public bool IsUsedDailyEggHatch => dailyEggHatchUsed >= GameInformation.instance.maxTimeInstanceOpenChestPerk;

    /// <summary>Negative once it has passed.</summary>
    public TimeSpan GetNextEggHatchPerkTime => nextEggHatchPerkTime - DateTimeHelper.Instance.GetTimeNow();

    public bool IsNextEggHatchPerkAvailable => DateTimeHelper.Instance.GetTimeNow() >= nextEggHatchPerkTime;

    public bool HasPerk(ItemInfo.ItemID perk) => ItemInfo.IsItemAPerk(perk) && Flag(perk);

    public void UnlockPerk(ItemInfo.ItemID perk)
    {
        if (ItemInfo.IsItemAPerk(perk))
            Flag(perk) = true;
        if (perk == ItemInfo.ItemID.EggHatchPerk)
        {
            ResetEggHatchPerk();
            nextEggHatchPerkTime = DateTime.MinValue;
        }
        else if (perk == ItemInfo.ItemID.FreeDailyShopRefreshPerk)
        {
            ResetFreeDailyRefreshPerk();
        }
        DataManager.Save(true, false);
    }

    /// <summary>The pass has ended.</summary>
    public void ResetAllPerks()
    {
        for (var perk = ItemInfo.ItemID.GoldPerk; perk <= ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk; perk++)
            Flag(perk) = false;
        hasIncreaseSlotTimeBoxPerk = false;
    }

    /// <summary>Calls back only when a free refresh was left.</summary>
    public void UseFreeDailyRefresh(Action onFinished)
    {
        if (!CanUseDailyRefreshPerk)
            return;
        freeDailyRefreshUseCount--;
        onFinished?.Invoke();
    }

    public void ResetFreeDailyRefreshPerk() => freeDailyRefreshUseCount = GameInformation.instance.dailyShopFreeRefreshCount;

    /// <summary>Calls back only when the perk may open an egg now.</summary>
    public void UseDailyEggHatch(Action onFinished)
    {
        if (!hasEggHatchSeasonPerk || IsUsedDailyEggHatch || !IsNextEggHatchPerkAvailable)
            return;
        dailyEggHatchUsed++;
        hasUsedDailyEggHatch = true;
        if (IsUsedDailyEggHatch)
            nextEggHatchPerkTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(GameInformation.instance.eggHatchPerkDelay);
        onFinished?.Invoke();
    }

    public void ResetEggHatchPerk()
    {
        dailyEggHatchUsed = 0;
        hasUsedDailyEggHatch = false;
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
