namespace Cindertide.Game;

/// <summary>The player's season pass: season points lead from step to step, each with a free reward and two for who paid.</summary>
public partial class SeasonPassData : IHomeFeature
{
    private const int Weeks = 4;

    /// <summary>The first step is a gift.</summary>
    private const int PointsAtStart = 100;

    /// <summary>0 none yet, 1 the starter pass runs, 2 regular passes.</summary>
    public int StarterPassStatus;

    /// <summary>Counts the resets; chooses the rewards.</summary>
    public int operatingSeason;

    public bool paid;
    public bool paidSuperPremium;

    /// <summary>The minimum date until a pass has started.</summary>
    public DateTime dateStart;

    /// <summary>Counts the passes.</summary>
    public int ID;

    /// <summary>The step reached in it.</summary>
    public int currentStep = 1;

    public int maxStep = 30;

    /// <summary>Season points on the way to the next step.</summary>
    public int currentPoint;

    /// <summary>Season points of a step.</summary>
    public int maxPoint = 100;

    // What the panel has shown; -1 before it ever did.
    public int lastRunAnimCurrentStep = -1;
    public int lastRunAnimCurrentPoint;

    /// <summary>It has begun, and the player has not been told.</summary>
    public bool reset;

    public List<SeasonPassReward> rewards = [];

    /// <summary>For the panel that shows the pass.</summary>
    [NotSaved] public Action<SeasonPassData> onPointsChanged;

    /// <summary>In this run of the game: it opens with its first reward and offers nothing yet.</summary>
    [NotSaved] public bool justUnlocked;

    /// <summary>The passes have shown themselves in this run of the game.</summary>
    [NotSaved] public bool wasOffered;

    public static double SecondsOfStarterPass => (Config?.StarterPassDurtaion ?? 0) * (double)DateTimeHelper.DAY_SEC;

    public bool IsStarterSeasonPass => StarterPassStatus == 1;

    public bool ShouldGenerateStarterSeasonPass =>
        StarterPassStatus == 0 && !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Battle_pass);

    private static SeasonPassConfig? Config => GameInformation.instance.SeasonPassConfig;

    /// <summary>Since the season began.</summary>
    public int TotalPoints => currentStep * maxPoint + (IsMaxedLevels() ? 0 : currentPoint);

    public int PointsToLastStep => Math.Max(maxStep * maxPoint - TotalPoints, 0);

    /// <summary>Of them, those that the player has seen coming.</summary>
    public int ShownPoints
    {
        get => lastRunAnimCurrentStep * maxPoint + lastRunAnimCurrentPoint;
        set => (lastRunAnimCurrentStep, lastRunAnimCurrentPoint) = value >= TotalPoints ? (currentStep, currentPoint) : (value / maxPoint, value % maxPoint);
    }

    /// <summary>Of letters with what was left behind in it.</summary>
    public string LetterTitle => MailDetail.Titled("Mail/SeasonPassReward_Title", ID);

    public bool IsMaxedLevels() => currentStep >= maxStep;

    public bool IsMaxedPointsInLevel() => currentPoint >= maxPoint;

    /// <summary>Whether so many points more open the next step.</summary>
    public bool IsLevelUpWhenClaimed(int points) => !IsMaxedLevels() && currentPoint + points >= maxPoint;

    /// <summary>Whether a mission of this kind was done in this season, and claimed: those of its weeks last as long as it does.</summary>
    public bool HasCompletedMission(MissionInfomation.MissionValueType type) =>
        DataManager.Instance.missionData.currentWeeklyMissions.Exists(week => week.Exists(mission => mission.isClaimedReward && mission.IsOfType(type)));

    public bool IsOutDate()
    {
        var now = DateTimeHelper.Instance.GetInternetTimeNow();
        var end = DataManager.Instance.nextSeasonPassDate;
        return end == DateTime.MinValue || now >= end || end > now.AddDays(31);
    }

    public int GetMaxWeekCount() => Weeks;

    public int GetCurrentWeek() => Math.Min(DateTimeHelper.Instance.GetCurrentWeek(), Weeks);

    /// <summary>The next step more of the egg store's nests: any reward of the pass counts, claimed or not.</summary>
    public bool HasPerkIncreaseTimeBoxSlot() => rewards.Exists(step => step.superPremiumReward?.reward == ItemInfo.ItemID.IncreaseSlotTimeBoxPerk);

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

    /// <summary>When a pass that begins now ends, in the server's zone.</summary>
    public DateTime GetNextSeasonPassResetTime(bool isStarter)
    {
        var today = DateTimeHelper.Instance.GetInternetTimeNow().Date;
        if (isStarter)
            return today.AddDays(Config!.StarterPassDurtaion);
        var month = today.AddDays(1 - today.Day);
        return Config!.ResetDays.Min(day => (today.Day < day ? month : month.AddMonths(1)).AddDays(day - 1));
    }

    /// <summary>
    /// The player may see it from now on: a starter pass that waited for him runs its full length, and nobody is told of
    /// seasons that went by before.
    /// </summary>
    public void OnFirstTimeUnlockBattlePass()
    {
        justUnlocked = true;
        reset = false;
        if (IsStarterSeasonPass)
            DataManager.Instance.nextSeasonPassDate = GetNextSeasonPassResetTime(isStarter: true);
    }

    /// <summary>As it is now, with the same rewards.</summary>
    public SeasonPassData Copy() => (SeasonPassData)MemberwiseClone();

    /// <summary>Takes the place of a pass that began too early.</summary>
    public void Continue(SeasonPassData early)
    {
        (paid, paidSuperPremium) = (paid || early.paid, paidSuperPremium || early.paidSuperPremium);
        AddPoints(Math.Max(early.currentStep * early.maxPoint + early.currentPoint - PointsAtStart, 0), false);
    }

    /// <summary>After loading.</summary>
    public void ValidateData()
    {
        if (lastRunAnimCurrentStep == -1)
            (lastRunAnimCurrentStep, lastRunAnimCurrentPoint) = (currentStep, currentPoint);
        if (IsStarterSeasonPass)
            return;
        // An end that lies a little before its day would cost the last evening.
        var (save, due) = (DataManager.Instance, GetNextSeasonPassResetTime(isStarter: false));
        if ((due - save.nextSeasonPassDate).TotalDays is > 0 and <= 1)
            save.nextSeasonPassDate = due;
        rewards.ForEach(step => step.CheckRewardData());
    }

    /// <summary>Completes the steps from their design.</summary>
    public void FillMissingRewards()
    {
        if (rewards.Count == 0)
            return;
        var designed = GameInformation.instance.GetCurrentSeasonRewardList()!.rewards;
        foreach (var step in rewards)
        {
            if (designed.Find(design => design.Index == step.Index) is { } design)
                step.ValidateData(design);
        }
    }

    /// <summary>Begins a new pass, unless the former still runs. Its unclaimed rewards are the business of <paramref name="onStarted"/>.</summary>
    public void Reset(bool isStarterBattlePass, Action? onFailToReset, Action onStarted, Action onFinished, bool forceReset)
    {
        if (!forceReset && !IsOutDate())
            return;
        onStarted?.Invoke();
        currentStep = currentPoint = lastRunAnimCurrentStep = lastRunAnimCurrentPoint = 0;
        paid = paidSuperPremium = false;
        dateStart = DateTimeHelper.Instance.GetTimeNow().Date;
        DataManager.Instance.nextSeasonPassDate = GetNextSeasonPassResetTime(isStarterBattlePass);
        ID++;
        operatingSeason++;
        rewards = Config!.GetRewardList(isStarterBattlePass, operatingSeason).rewards.ConvertAll(step => new SeasonPassReward(step));
        rewards.ForEach(step => step.CheckRewardData());
        maxStep = rewards.Count;
        reset = true;
        onFinished?.Invoke();
        DataManager.Instance.playerData.ResetAllPerks();
        AddPoints(PointsAtStart, true);
        (lastRunAnimCurrentStep, lastRunAnimCurrentPoint) = (currentStep, currentPoint);
    }
}

/// <summary>As it stood at its end, with the missions of its weeks.</summary>
public sealed class EndedSeason
{
    public SeasonPassData? pass;
    public DateTime end;
    public List<List<WSWeeklyMissionDetail>>? weeks;
}

/// <summary>One step of the pass.</summary>
public class SeasonPassReward
{
    public int Index;
    public RewardInfo? freeReward;
    public RewardInfo? premiumReward;
    public RewardInfo? superPremiumReward;

    public SeasonPassReward()
    {
    }

    /// <summary>A copy of which nothing is claimed.</summary>
    public SeasonPassReward(SeasonPassReward other)
    {
        Index = other.Index;
        ValidateData(other);
        foreach (var reward in Tracks)
            reward.claim = false;
    }

    /// <summary>Null where the step has nothing on that track.</summary>
    public RewardInfo? On(SeasonTrack track) =>
        (track == SeasonTrack.Free ? freeReward : track == SeasonTrack.Premium ? premiumReward : superPremiumReward) is { reward: not ItemInfo.ItemID.none } reward
            ? reward : null;

    private IEnumerable<RewardInfo> Tracks => new[] { freeReward, premiumReward, superPremiumReward }.Where(reward => reward != null)!;

    /// <summary>Fills missing parts from the step's design.</summary>
    public void ValidateData(SeasonPassReward configured)
    {
        freeReward ??= Copy(configured.freeReward);
        premiumReward ??= Copy(configured.premiumReward);
        superPremiumReward ??= Copy(configured.superPremiumReward);
    }

    /// <summary>Gold that waits grows with the shop's; a perk that was claimed is the player's.</summary>
    public void CheckRewardData()
    {
        foreach (var reward in Tracks.Where(reward => reward is { claim: false, reward: ItemInfo.ItemID.gold }))
            reward.quantity = GameInformation.instance.cashShopInfo.GoldIn(MathF.Max(FBUtils.ParseFloat(reward.extentData), 1));
        ReturnPerks();
    }

    /// <summary>What was used of them today stays used.</summary>
    public void ReturnPerks()
    {
        foreach (var reward in Tracks.Where(reward => reward.claim))
            DataManager.Instance.playerData.ReturnPerk(reward.reward);
    }

    private static RewardInfo? Copy(RewardInfo? reward) => reward == null ? null : new(reward);
}
