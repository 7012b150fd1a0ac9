namespace Cindertide.Game;

// What the season pass gives for as long as it runs.
public partial class PlayerData
{
    public bool GetBonusRevive => hasReviveSeasonPerk;

    /// <summary>As a fraction of the gold collected.</summary>
    public float GetBonusGold => hasGoldSeasonPerk ? 0.3f : 0;

    public bool CanUseDailyRefreshPerk => hasFreeDailyShopRefreshPerk && freeDailyRefreshUseCount > 0;

    public bool IsUsedDailyEggHatch => dailyEggHatchUsed >= GameInformation.instance.maxTimeInstanceOpenChestPerk;

    /// <summary>Negative once it has passed.</summary>
    public TimeSpan GetNextEggHatchPerkTime => nextEggHatchPerkTime - DateTimeHelper.Instance.GetTimeNow();

    public bool IsNextEggHatchPerkAvailable => DateTimeHelper.Instance.GetTimeNow() > nextEggHatchPerkTime;

    public bool HasPerk(ItemInfo.ItemID perk) => perk switch
    {
        ItemInfo.ItemID.GoldPerk => hasGoldSeasonPerk,
        ItemInfo.ItemID.RevivePerk => hasReviveSeasonPerk,
        ItemInfo.ItemID.EggHatchPerk => hasEggHatchSeasonPerk,
        ItemInfo.ItemID.EggChangeDropRatePerk => hasEggChangeDropRateSeasonPerk,
        ItemInfo.ItemID.DoublePetEXPPerk => hasDoublePetEXPPerk,
        ItemInfo.ItemID.FreeDailyShopRefreshPerk => hasFreeDailyShopRefreshPerk,
        ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk => hasIncreaseEquipmentUpgradeRatePerk,
        ItemInfo.ItemID.IncreaseSlotTimeBoxPerk => hasIncreaseSlotTimeBoxPerk,
        _ => false,
    };

    public void UnlockPerk(ItemInfo.ItemID perk)
    {
        SetPerk(perk, true);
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
            SetPerk(perk, false);
        SetPerk(ItemInfo.ItemID.IncreaseSlotTimeBoxPerk, false);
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

    private void SetPerk(ItemInfo.ItemID perk, bool isOwned)
    {
        switch (perk)
        {
            case ItemInfo.ItemID.GoldPerk:
                hasGoldSeasonPerk = isOwned;
                break;
            case ItemInfo.ItemID.RevivePerk:
                hasReviveSeasonPerk = isOwned;
                break;
            case ItemInfo.ItemID.EggHatchPerk:
                hasEggHatchSeasonPerk = isOwned;
                break;
            case ItemInfo.ItemID.EggChangeDropRatePerk:
                hasEggChangeDropRateSeasonPerk = isOwned;
                break;
            case ItemInfo.ItemID.DoublePetEXPPerk:
                hasDoublePetEXPPerk = isOwned;
                break;
            case ItemInfo.ItemID.FreeDailyShopRefreshPerk:
                hasFreeDailyShopRefreshPerk = isOwned;
                break;
            case ItemInfo.ItemID.IncreaseUpgradeEquipmentSuccessRatePerk:
                hasIncreaseEquipmentUpgradeRatePerk = isOwned;
                break;
            case ItemInfo.ItemID.IncreaseSlotTimeBoxPerk:
                hasIncreaseSlotTimeBoxPerk = isOwned;
                break;
        }
    }
}
