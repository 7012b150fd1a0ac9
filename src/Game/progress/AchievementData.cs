namespace Cindertide.Game;

/// <summary>The player's achievements, and the one door through which everything reports progress to them.</summary>
public partial class AchievementData : IResetOnNewDay, IHasDates
{
    private static readonly (AchievementValueType Type, int Level)[] shipLevels =
    [
        (AchievementValueType.Pombrel25Level, 25), (AchievementValueType.Pombrel60Level, 60), (AchievementValueType.Pombrel100Level, 100),
        (AchievementValueType.Pombrel200Level, 200), (AchievementValueType.Pombrel300Level, 300), (AchievementValueType.Pombrel400Level, 400),
    ];

    private static readonly (AchievementValueType Type, int Stars)[] shipStars =
    [
        (AchievementValueType.Pombrel5Stars, 5), (AchievementValueType.Pombrel10Stars, 10), (AchievementValueType.Pombrel15Stars, 15), (AchievementValueType.Pombrel20Stars, 20),
    ];

    /// <summary>One for each of the catalogue; none until <see cref="Init"/>.</summary>
    public List<WSAchievementDetail> achievements = [];

    /// <summary>They go on if the day on which some were missing has not come after all.</summary>
    private List<EndedRow> endedRows = [];

    /// <summary>Those that the player sees. The tower's counts from its first victory on, but waits for the treasure hunt.</summary>
    public List<WSAchievementDetail> Shown => achievements.FindAll(achievement =>
        !achievement.IsOfType(AchievementValueType.ClearToT) || StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Treasure_hunt));

    private static DOListAchievement? Catalogue => DOListAchievement.Instance;

    /// <summary>Brings the list in line with the catalogue.</summary>
    public void Init()
    {
        foreach (var info in Catalogue!.ListAchievementData)
        {
            if (!achievements.Exists(achievement => achievement.achievementId == info.id))
                achievements.Add(new(info.id));
        }
        ValidateData();
    }

    /// <summary>Takes over what the rest of the save knows, and drops what the catalogue no longer has.</summary>
    public void ValidateData()
    {
        var save = DataManager.Instance;
        achievements.RemoveAll(achievement => achievement.GetAchievementInfoFromListAll() == null);
        Replace(AchievementValueType.ClearMapStory, save.storyModeData.currentMap);
        Replace(AchievementValueType.GlimmerDex, save.glimmerdexData.CollectedCount);
        ValidateDataForMount();
        JoinSequences();
        achievements.RemoveAll(achievement => Catalogue!.GetAchievementInfo(achievement.achievementId) == null);
    }

    /// <summary>Counts ships and equipment anew; the numbers can fall.</summary>
    public void ValidateDataForMount()
    {
        var save = DataManager.Instance;
        var ships = save.mountData.listMountDetail.FindAll(ship => ship.hasSummoned);
        foreach (var (type, level) in shipLevels)
            Replace(type, ships.Count(ship => ship.level >= level));
        foreach (var (type, stars) in shipStars)
            Replace(type, ships.Count(ship => ship.levelEvolution >= stars));
        Replace(AchievementValueType.PombrelMaxSkill, ships.Count(ship => ship.IsMaxAllSkill()));
        // Gear can be sold or given away before its step is claimed.
        Replace(AchievementValueType.UpEquipmentTo12, save.inventoryData.equipments.Count(piece => piece.level >= 12), keepsSteps: true);
    }

    /// <summary>Days were missing before this one.</summary>
    public void EndRow(DateTime day)
    {
        if (achievements.Find(achievement => achievement.IsOfType(AchievementValueType.LoginContinuous) && !achievement.IsCompleted()) is { currentValue: > 0 } row)
            endedRows.LayAside(new() { days = row.currentValue, missedOn = day });
        SetValueToAchievement(AchievementValueType.LoginContinuous, 0, forceUpdate: true);
    }

    /// <summary>The row goes on where it seemed to have ended, however often that was.</summary>
    public void CheckAndFixDateTimeBug()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        foreach (var row in endedRows.FindAll(row => row.missedOn > now))
        {
            AddValueToAchievement(AchievementValueType.LoginContinuous, row.days);
            endedRows.Remove(row);
        }
    }

    public void ResetOnNewDay()
    {
        SetValueToAchievement(AchievementValueType.PlayLeagueIn1Day, 0, forceUpdate: true);
        AddValueToAchievement(AchievementValueType.LoginContinuous, 1);
    }

    public void AddValueToAchievement(AchievementValueType type, int value) =>
        Change(type, achievement => achievement.currentValue = (int)Math.Clamp((long)achievement.currentValue + value, int.MinValue, int.MaxValue));

    /// <summary>The best value counts: a lower one changes nothing, unless it is forced.</summary>
    public void SetValueToAchievement(AchievementValueType type, int value, bool forceUpdate = false) =>
        Change(type, achievement => achievement.currentValue = forceUpdate ? value : Math.Max(achievement.currentValue, value));

    /// <summary>Whether somebody still counts this.</summary>
    public bool HasOpenAchievement(AchievementValueType type) => achievements.Exists(achievement => achievement.IsOfType(type) && achievement.IsCounting);

    private void Change(AchievementValueType type, Action<WSAchievementDetail> change)
    {
        // Midnight comes to trials, too.
        if (GameSetting.IsDemoShip && type is not (AchievementValueType.LoginContinuous or AchievementValueType.PlayLeagueIn1Day))
            return;
        if (achievements.Count == 0)
            Init();
        foreach (var achievement in achievements.FindAll(achievement => achievement.IsOfType(type) && achievement.IsCounting))
        {
            int waiting = achievement.Waiting;
            change(achievement);
            ApplicationManager.enableSave = true;
            Note(achievement, waiting);
        }
    }

    private static void Note(WSAchievementDetail achievement, int waitedBefore)
    {
        DataManager.Instance.achievementDataDirty = true;
        if (achievement.Waiting > waitedBefore)
            ApplicationManager.LogEvent("unlock_achievement", ("achievement_id", achievement.achievementId));
    }

    /// <param name="keepsSteps">The number can fall, but not below a step that waits to be claimed.</param>
    private void Replace(AchievementValueType type, int value, bool keepsSteps = false)
    {
        foreach (var achievement in achievements)
        {
            if (!achievement.IsOfType(type))
                continue;
            int waiting = achievement.Waiting;
            achievement.currentValue = keepsSteps ? Math.Max(value, waiting) : value;
            Note(achievement, waiting);
        }
    }

    /// <summary>Steps that were achievements of their own once hand over how far the player came.</summary>
    private void JoinSequences()
    {
        foreach (var info in Catalogue!.ListAchievementData.Where(info => info.isSequence))
        {
            if (achievements.Find(achievement => achievement.achievementId == info.id) is not { convertedToSequence: false } sequence)
                continue;
            foreach (var step in achievements.FindAll(achievement => achievement != sequence && achievement.IsOfType(info.type) && achievement.IsCompleted()))
            {
                sequence.currentValue = Math.Max(sequence.currentValue, step.currentValue);
                if (step.isClaimedReward)
                    sequence.lastClaimRewardValue = Math.Max(sequence.lastClaimRewardValue, step.currentValue);
            }
            sequence.convertedToSequence = true;
            achievements.RemoveAll(achievement => achievement != sequence && achievement.IsOfType(info.type));
        }
    }
}

/// <summary>Days in a row, until some were missing.</summary>
public sealed class EndedRow
{
    public int days;

    /// <summary>The day on which that showed.</summary>
    public DateTime missedOn;
}
