using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The navy ranks, from the lowest.</summary>
public class NavyRankInfo : DataAsset
{
    public const string PATH_FILE = "DataObject/NavyRankInfo";

    public List<NavyRankRow> list = [];

    public static NavyRankInfo Instance => Assets.Load<NavyRankInfo>(PATH_FILE);

    public int GetRankIndex(int point) => Math.Max(list.FindLastIndex(row => row.pointRequire <= point), 0);
}

public class NavyRankRow
{
    /// <summary>Levels of all ships together.</summary>
    public int pointRequire;

    public string rankNameLocalizeId = "";
    public Picture rankIcon;

    /// <summary>Stays when a higher rank is reached.</summary>
    public IBonusEffectInfo bonusEffectInfo;

    public List<WSRewardData> firstTimeRewards = [];
    public List<WSRewardData> weeklyRewards = [];
}
