namespace Cindertide.Game;

/// <summary>The player's season pass. No pass starts yet.</summary>
public partial class SeasonPassData
{
    /// <summary>0 none yet, 1 the starter pass runs, 2 regular passes.</summary>
    public int StarterPassStatus;

    public int operatingSeason;
    public bool paid;
    public bool paidSuperPremium;

    /// <summary>The minimum date until a pass has started.</summary>
    public DateTime dateStart;

    /// <summary>Counts the passes.</summary>
    public int ID;

    /// <summary>The level reached in it.</summary>
    public int currentStep = 1;

    public int maxStep = 30;

    /// <summary>Season points on the way to the next level.</summary>
    public int currentPoint;

    /// <summary>Season points of a level.</summary>
    public int maxPoint = 100;

    /// <summary>Gained, and not shown yet.</summary>
    public int runAnimStackedPoint;

    public List<SeasonPassReward> rewards = [];

    public bool ShouldGenerateStarterSeasonPass =>
        StarterPassStatus == 0 && !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Battle_pass);

    /// <summary>For the panel that shows the pass.</summary>
    [NotSaved] public Action<SeasonPassData> onPointsChanged;

    public bool IsMaxedLevels() => currentStep >= maxStep;

    public void AddPoints(int points, bool dispatchChanged)
    {
        if (IsMaxedLevels())
            return;
        int total = Math.Max(currentStep * maxPoint + currentPoint + points, 0), before = currentStep;
        currentStep = Math.Min(total / maxPoint, maxStep);
        currentPoint = IsMaxedLevels() ? maxPoint : total % maxPoint;
        if (currentStep > before)
            ApplicationManager.LogEvent("battle_pass_reward_level", ("battle_pass_lv", currentStep), ("player_lv", DataManager.Instance.playerData.level));
        if (dispatchChanged)
            onPointsChanged?.Invoke(this);
    }

    public bool IsOutDate()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        var end = DataManager.Instance.nextSeasonPassDate;
        return end == DateTime.MinValue || now > end || end > now.AddDays(31);
    }

    public void ValidateData()
    {
    }

    public void Reset(bool isStarterBattlePass, Action onFailToReset, Action onStarted, Action onFinished, bool forceReset)
    {
    }
}

/// <summary>One step of the pass.</summary>
public class SeasonPassReward
{
    public int Index;
    public RewardInfo freeReward;
    public RewardInfo premiumReward;
    public RewardInfo superPremiumReward;

    /// <summary>Fills missing parts from the step's design.</summary>
    public void ValidateData(SeasonPassReward configured)
    {
        freeReward ??= Copy(configured.freeReward);
        premiumReward ??= Copy(configured.premiumReward);
        superPremiumReward ??= Copy(configured.superPremiumReward);
    }

    private static RewardInfo Copy(RewardInfo reward) => reward == null ? null : new(reward);
}
