namespace Cindertide.Game;

/// <summary>A stocked shop as the player has it: the daily one, and those in which events trade their tokens.</summary>
public partial class DailyShopData
{
    /// <summary>From then on new goods cost nothing.</summary>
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
