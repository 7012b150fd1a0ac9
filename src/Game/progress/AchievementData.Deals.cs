namespace Cindertide.Game;

public partial class AchievementData : IDeals
{
    /// <summary>Steps that were reached and whose reward waits.</summary>
    public bool HasReward => achievements?.Exists(achievement => achievement.Reward.IsOpen) ?? false;

    /// <summary>All that waits, in one save. Gives what came.</summary>
    public List<WSRewardData> ClaimAll()
    {
        List<WSRewardData> given = [];
        foreach (var achievement in achievements)
        {
            while (achievement.Reward.Take() is { } more)
                given.AddRange(more);
        }
        return given;
    }

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.achievementData.achievements?.Select(achievement => achievement.Reward) ?? [];

    static void IDeals.Prepare()
    {
        var data = DataManager.Instance.achievementData;
        data.Init();
        data.achievements.ForEach(achievement => achievement.ForceComplete());
    }
}
