#nullable disable
namespace Cindertide.Game;

public enum FreeDailyType
{
    None,
    GoldShop,
    DiamondShop,
    LuckyWheel,
    Patrol,
}

/// <summary>What the player can still use for free today.</summary>
public class FreeDailyData : IResetOnNewDay
{
    public List<RowFreeDailyData> lists = [];

    public void InitData()
    {
        lists = [];
        ResetOnNewDay();
    }

    /// <summary>Takes the operators' allowances. With a text that cannot be read, yesterday's rows stay and the new day goes on.</summary>
    public void ResetOnNewDay()
    {
        if (RemoteTables.Read<FreeDailyData>(FirebaseRemoteConfigKey.kFreeDailyData) is { lists: { } rows })
            lists = rows;
        DataManager.ContinuousSave = true;
    }

    public bool IsFreeDaily(FreeDailyType type) => GetFreeDailyRemain(type) > 0;

    public int GetFreeDailyRemain(FreeDailyType type) => Find(type)?.num ?? 0;

    /// <param name="saves">Off where the caller saves it together with what it gives.</param>
    public void Minus(FreeDailyType type, int num, bool saves = true)
    {
        if (Find(type) is { num: > 0 } row)
            row.num -= num;
        if (saves)
            DataManager.Save(true, false);
    }

    private RowFreeDailyData Find(FreeDailyType type) => lists?.Find(row => row.type == type.ToString());
}

public class RowFreeDailyData
{
    /// <summary>The name of a <see cref="FreeDailyType"/>.</summary>
    public string type = "";

    /// <summary>Left today.</summary>
    public int num;
}
