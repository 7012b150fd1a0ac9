namespace Cindertide.Game;

public partial class AchievementData : IDeals
{
    /// <summary>Steps that were reached and whose reward waits.</summary>
    public bool HasReward => Shown.Exists(achievement => achievement.Reward.IsOpen);

    /// <summary>All that waits, in one save. Gives what came.</summary>
    public List<WSRewardData> ClaimAll() => Deal.TakeAll(Shown.SelectMany(StepsToTake));

    /// <summary>Each one that is taken makes the next one the first.</summary>
    private static IEnumerable<Deal> StepsToTake(WSAchievementDetail achievement)
    {
        while (achievement.Reward is { IsOpen: true } reward)
            yield return reward;
    }

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.achievementData.achievements.Select(achievement => achievement.Reward);

    static void IDeals.Prepare()
    {
        var data = DataManager.Instance.achievementData;
        data.Init();
        data.achievements.ForEach(achievement => achievement.ForceComplete());
    }
}
