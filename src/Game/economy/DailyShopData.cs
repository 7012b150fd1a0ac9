namespace Cindertide.Game;

/// <summary>A stocked shop as the player has it: the daily one, and those in which events trade their tokens.</summary>
public partial class DailyShopData
{
    /// <summary>From then on new goods cost nothing, and all changes can be had again.</summary>
    public DateTime refreshTime;

    /// <summary>In the order of the shop's table.</summary>
    public List<DailyShopItemData> items = [];

    public List<BuyMountSoulstoneHistory> buyMountSoulstoneHistories = [];
    public List<BuyPetShardHistory> buyPetShardHistories = [];

    /// <summary>Of the table that the goods were drawn from.</summary>
    public int versionCode;

    // New goods until refreshTime: how often diamonds can still bring them, and how often they came for nothing.
    public int remainingRefreshByDiamond;
    public int adsRefreshUsed;
    public int freeRefreshUsed_v2;

    /// <summary>Seconds from now; what is free until then can be had again.</summary>
    public float refreshTimeLeft
    {
        set
        {
            refreshTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(value);
            adsRefreshUsed = freeRefreshUsed_v2 = 0;
        }
    }

    private static DailyShopInfo Table => GameInformation.instance.shopInfo.dailyShopInfo;

    /// <summary>No wait is longer than it can have been made.</summary>
    public void CheckAndFixDateTimeBug()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (refreshTime > now.AddSeconds(Table.refreshFreeTimeLeft))
            refreshTime = now.AddSeconds(Table.refreshFreeTimeLeft);
        if (refreshTime <= now && freeRefreshUsed_v2 > 0)
            refreshTimeLeft = Table.refreshFreeTimeLeft;
    }

    public void LogBuyMountSoulstoneHistory(IMountInfo.MountType mountType, int quantity)
    {
        var history = buyMountSoulstoneHistories.Find(entry => entry.mountType == mountType);
        if (history == null)
            buyMountSoulstoneHistories.Add(history = new() { mountType = mountType });
        history.quantity += quantity;
    }

    public void LogBuyPetShardHistory(IPetInfo.PetType petType, int quantity)
    {
        var history = buyPetShardHistories.Find(entry => entry.petType == petType);
        if (history == null)
            buyPetShardHistories.Add(history = new() { petType = petType });
        history.quantity += quantity;
    }
}

public class BuyMountSoulstoneHistory
{
    public IMountInfo.MountType mountType;
    public int quantity;
}

public class BuyPetShardHistory
{
    public IPetInfo.PetType petType;
    public int quantity;
}
