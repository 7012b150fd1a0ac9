/*
 * Turns points into a navy rank, known by its place in a list of thresholds. The lookup takes the
 * last match, so it relies on the rising order that Problems checks.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The navy ranks, from the lowest.</summary>
public class NavyRankInfo : DataAsset
{
    public const string PATH_FILE = "DataObject/NavyRankInfo";

    public List<NavyRankRow> list = [];

    public static NavyRankInfo Instance => Assets.Load<NavyRankInfo>(PATH_FILE)!;

    /// <summary>
    /// With thresholds 0, 50 and 120, 60 points give index 1. No match gives -1, which is raised to
    /// 0, so an empty list also answers 0.
    /// </summary>
    public int GetRankIndex(int point) => Math.Max(list.FindLastIndex(row => row.pointRequire <= point), 0);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        flaws.Expect(list.Count > 0 && list[0].pointRequire == 0, "the first navy rank asks for something");
        // Equal thresholds fail too, since the search from the end would never return the lower of
        // two such rows.
        flaws.Expect(list.Zip(list.Skip(1)).All(pair => pair.First.pointRequire < pair.Second.pointRequire), "the navy ranks do not ask for more and more");
        foreach (var rank in list)
        {
            flaws.Text(rank.rankNameLocalizeId, $"the navy rank of {rank.pointRequire} points");
            flaws.Effect(rank.bonusEffectInfo, $"the navy rank of {rank.pointRequire} points");
        }
        return flaws;
    }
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
