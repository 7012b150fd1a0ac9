using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>As the service names the leagues of a player.</summary>
public enum League
{
    None = -1,
    Noob,
    Trainers_I, Trainers_II, Trainers_III,
    Hunters_I, Hunters_II, Hunters_III,
    Knights_I, Knights_II, Knights_III,
    Paladin_I, Paladin_II, Paladin_III,
    Heroes_I, Heroes_II, Heroes_III,
    Legends,
}

/// <summary>The leagues of a week, from the lowest.</summary>
public enum LeagueV2
{
    None = -1,
    Noob,
    Trainers,
    Hunters,
    Knights,
    Paladin_I, Paladin_II, Paladin_III,
    Heroes_I, Heroes_II, Heroes_III,
    Legends,
}

/// <summary>What the leagues give.</summary>
public class LeagueInfo
{
    public SeasonV2PrizeInfos seasonV2PrizeInfos => SeasonV2PrizeInfos.Instance;
}

/// <summary>The leagues of the week with their scores and prizes, from the lowest.</summary>
public class SeasonV2PrizeInfos : DataAsset
{
    public List<SeasonV2PrizeItem> prizes = [];

    public static SeasonV2PrizeInfos Instance => Assets.Load<SeasonV2PrizeInfos>("DataObject/League/SeasonV2PrizeInfos")!;

    /// <summary>The best league that a score reaches.</summary>
    public SeasonV2PrizeItem? Reached(float score) => prizes.FindLast(league => league.minScore <= score);

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        flaws.Expect(
            prizes.Select(league => league.id).SequenceEqual(Enum.GetValues<LeagueV2>().Where(id => id != LeagueV2.None).Order()),
            "the leagues of the week are not all there, from the lowest");
        flaws.Expect(prizes.Zip(prizes.Skip(1)).All(pair => pair.First.minScore < pair.Second.minScore), "the leagues of the week do not ask for more and more");
        foreach (var league in prizes)
        {
            flaws.Text(league.nameTerm, $"league {league.id}");
            flaws.Rewards(league.GetRewards(ICharacterController.Element.fire), $"league {league.id}");
        }
        return flaws;
    }
}

public class SeasonV2PrizeItem
{
    public LeagueV2 id;
    public string nameTerm = "";

    /// <summary>In every week.</summary>
    public List<WSRewardData> rewards = [];

    /// <summary>Of the element of the week.</summary>
    public int crystals;

    /// <summary>The week's best flight must reach it.</summary>
    public float minScore;

    public Picture iconPath;

    public string myName => Terms.Get(nameTerm);

    public Picture icon => iconPath;

    /// <summary>The prize in a week of that element.</summary>
    public List<WSRewardData> GetRewards(ICharacterController.Element element)
    {
        var crystal = DataHelper.ConvertToShardElementItem(element);
        return crystal == ItemInfo.ItemID.none || crystals == 0 ? rewards : [.. rewards.Take(1), new(new StackableItemData(crystal, crystals)), .. rewards.Skip(1)];
    }
}
