namespace Cindertide.Game;

/// <summary>The daily wheel as it stands for the player.</summary>
public class LuckyWheelData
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

    public int numberOfFreeRoll;
    public int numberOfAdsWatched;
    public bool dontShowAgainToday;
    public DateTime lastWatchAdsTime;
    public int currentSelectedPosition;

    /// <summary>Battles until the wheel is offered again.</summary>
    public int gameCountLeft;

    /// <summary>Paid refreshes since the last free one.</summary>
    public int countRefreshInDay;

    public int freeAdUsed;

    public void InitData()
    {
    }
}
