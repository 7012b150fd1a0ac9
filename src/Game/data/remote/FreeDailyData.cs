namespace Cindertide.Game;

public enum FreeDailyType
{
    None,
    GoldShop,
    DiamondShop,
    LuckyWheel,
    Patrol,
}

/// <summary>What everybody can use for nothing each day, as the operators allow it.</summary>
public class FreeDailyData
{
    public List<RowFreeDailyData> lists = [];

    public static int Of(FreeDailyType type) =>
        type == FreeDailyType.None ? 0 : RemoteTables.Get<FreeDailyData>(FirebaseRemoteConfigKey.kFreeDailyData).lists.Find(row => row.type == type.ToString())?.num ?? 0;
}

public class RowFreeDailyData
{
    /// <summary>The name of a <see cref="FreeDailyType"/>.</summary>
    public string type = "";

    [Limits(0, 1000)]
    public int num;
}
