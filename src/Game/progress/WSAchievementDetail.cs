using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's progress in one achievement, or in a sequence of them.</summary>
public class WSAchievementDetail : WSBaseDataResponse
{
    public int achievementId;
    public int currentValue;
    public bool isClaimedReward;

    /// <summary>The target of the last step of a sequence that was claimed.</summary>
    public int lastClaimRewardValue;

    public bool convertedToSequence;

    public WSAchievementDetail()
    {
    }

    public WSAchievementDetail(int achievementId) => this.achievementId = achievementId;

    /// <summary>What the step pays that is next, once it is reached.</summary>
    public Deal Reward => new("achievement", achievementId)
    {
        Goods = GetCurrentRewards().ConvertAll(reward => reward.Convert()),
        Left = () => IsCompleted() && !IsClaimedReward() ? 1 : 0,
        Mark = MarkAsClaimed,
        Log = new("achievement", "null", "claim-reward"),
    };

    /// <summary>How many steps of a sequence were claimed and done, of how many.</summary>
    public (int Claimed, int Done, int All) Steps => GetAchievementInfoFromListAll() is { isSequence: true } info
        ? (StepsUpTo(lastClaimRewardValue, info), StepsUpTo(Math.Max(lastClaimRewardValue, currentValue), info), info.sequenceTask.Count)
        : (isClaimedReward ? 1 : 0, isClaimedReward || IsCompleted() ? 1 : 0, 1);

    /// <summary>
    /// What is done counts for the steps to come, also while one waits to be claimed. Only what can begin anew, such as days in a
    /// row, stands still meanwhile.
    /// </summary>
    public bool IsCounting => !(IsOfType(AchievementValueType.LoginContinuous) || IsOfType(AchievementValueType.PlayLeagueIn1Day) ? IsCompleted() : IsClaimedReward());

    /// <summary>The target of the highest step that was reached and not claimed yet; 0 without one.</summary>
    public int Waiting => GetAchievementInfoFromListAll() switch
    {
        { isSequence: true } info => info.sequenceTask.FindLast(step => step.valueTarget <= currentValue && step.valueTarget > lastClaimRewardValue)?.valueTarget ?? 0,
        { } info when !isClaimedReward && currentValue >= info.valueTarget => info.valueTarget,
        _ => 0,
    };

    private AchievementInfomation? Step => GetAchievementInfoFromListAll() is { isSequence: true, sequenceTask.Count: > 0 } info
        ? info.sequenceTask.Find(step => step.valueTarget > lastClaimRewardValue) ?? info.sequenceTask[^1]
        : GetAchievementInfoFromListAll();

    /// <summary>Null, with an error line, for one that is no longer in force.</summary>
    public AchievementInfomation? GetAchievementInfo()
    {
        var info = DOListAchievement.Instance.GetAchievementInfo(achievementId);
        if (info == null)
            World.Current.Log.Error($"[AchievementInfomation] Cant get Info id: {achievementId}");
        return info;
    }

    public AchievementInfomation? GetAchievementInfoFromListAll() =>
        DOListAchievement.Instance.GetAchievementInfo(achievementId) ?? DOListAchievement.Instance.AllListAchievementData.Find(info => info.id == achievementId);

    public bool IsOfType(AchievementValueType type) => GetAchievementInfoFromListAll()?.type == type;

    public int GetCurrentTarget() => Step?.valueTarget ?? 0;

    public List<MissionRewardInfo> GetCurrentRewards() => Step?.rewards ?? [];

    public bool IsCompleted() => Step is { } step && currentValue >= step.valueTarget;

    /// <summary>Of a sequence: the last step was claimed.</summary>
    public bool IsClaimedReward() => GetAchievementInfoFromListAll() is { isSequence: true, sequenceTask.Count: > 0 } info
        ? lastClaimRewardValue >= info.sequenceTask[^1].valueTarget
        : isClaimedReward;

    private static int StepsUpTo(int value, AchievementInfomation info) => info.sequenceTask.Count(step => step.valueTarget <= value);

    private void MarkAsClaimed()
    {
        isClaimedReward = true;
        lastClaimRewardValue = GetCurrentTarget();
        DataManager.Instance.achievementDataDirty = true;
    }

    /// <summary>For developers.</summary>
    public void ForceComplete()
    {
        currentValue = 1000000000;
        DataManager.Instance.achievementDataDirty = true;
    }
}
