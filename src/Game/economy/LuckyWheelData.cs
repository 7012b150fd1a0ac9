using System.Globalization;

namespace Cindertide.Game;

/// <summary>The daily wheel as it stands for the player.</summary>
public partial class LuckyWheelData : IResetOnNewDay, IHomeFeature, IHasDates
{
    public int spinLeft;

    /// <summary>In the order of <see cref="listSlotIndex"/>.</summary>
    public List<StackableItemData> rewards = [];

    /// <summary>The design slot at each place of the wheel.</summary>
    public List<int> listSlotIndex = [];

    /// <summary>When the next free refresh is due.</summary>
    public DateTime refreshTime;

    /// <summary>Diamonds for a refresh before that.</summary>
    public int refreshPrice;

    /// <summary>The player does not want it to open by itself today.</summary>
    public bool dontShowAgainToday;
    public int currentSelectedPosition;

    /// <summary>Battles until the wheel is offered again.</summary>
    public int gameCountLeft;

    /// <summary>Paid refreshes since the last free one.</summary>
    public int countRefreshInDay;

    /// <summary>It opens by itself: a spin costs nothing, and the last time is some battles ago.</summary>
    public bool IsDueToShow => !dontShowAgainToday && gameCountLeft <= 0 && spinLeft > 0 && FreeOffers.WheelRoll.IsOpen;

    public NoticeBadgeType Notice => spinLeft > 0 || FreeOffers.WheelSpin.HasGift ? DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.LuckyWheel) : NoticeBadgeType.None;

    public int NewsCount => 0;

    public LuckyWheelInfo myInfo => GameInformation.instance.luckyWheelInfo!;

    /// <summary>Seconds from now.</summary>
    public float refreshTimeLeft { set => refreshTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(value); }

    /// <summary>A fresh wheel, with a free refresh due at once.</summary>
    public void InitData()
    {
        refreshTimeLeft = 0;
        refreshPrice = myInfo.refreshPrice;
        Fill();
    }

    public void ValidateData()
    {
        // A wheel from before a change of the design can name slots and items that are gone.
        if (listSlotIndex is not { Count: > 0 } || listSlotIndex.Exists(slot => slot >= myInfo.listSlot.Count) || rewards?.Count != listSlotIndex.Count
            || rewards.Exists(reward => reward.myInfo == null))
            InitData();
    }

    /// <summary>Gold follows the shop's base gold each time the wheel is shown.</summary>
    public void ValidateRewards()
    {
        foreach (var reward in rewards ?? [])
        {
            if (reward.infoId == ItemInfo.ItemID.gold && float.TryParse(reward.extent, CultureInfo.InvariantCulture, out float multiplier) && multiplier > 0)
                reward.quantity = GameInformation.instance.cashShopInfo.GoldIn(multiplier);
        }
    }

    public void ResetOfflineData()
    {
        dontShowAgainToday = false;
        currentSelectedPosition = 0;
        gameCountLeft = 0;
    }

    public void ResetOnNewDay() => ResetOfflineData();

    /// <summary>No wait is longer than the design's, whatever clock the save comes from.</summary>
    public void CheckAndFixDateTimeBug() => refreshTime = refreshTime.WithinCalendar(myInfo.refreshTimeLeft);
}
