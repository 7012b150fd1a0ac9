namespace Cindertide.Game;

/// <summary>
/// The player's missions, and the one door through which everything reports progress to them. There are no missions yet:
/// what is reported counts for nothing.
/// </summary>
public partial class MissionData
{
    /// <summary>Found anew in the text of each save that is loaded.</summary>
    [NotSaved] public bool completedOldStarterMissions;

    private List<WSOrderedMissionDetail> _currentMissions = [];
    private List<WSOrderedMissionDetail> _allStarterMissions = [];
    public DateTime finishedMainMissionDate;
    public DateTime currentDailyMissionDate;

    public List<WSOrderedMissionDetail> currentMissions { get => _currentMissions ??= []; set => _currentMissions = value; }

    public List<WSOrderedMissionDetail> AllStarterMissions { get => _allStarterMissions ??= []; set => _allStarterMissions = value; }

    public bool finishedMainMission => false;

    public bool enableSeasonPass => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Battle_pass);

    public bool dailyMissionIsOn => currentDailyMissionDate != DateTime.MinValue;

    public void InitFirstMission()
    {
    }

    public void CheckAndFixDateTimeBug()
    {
    }

    public void ValidateData()
    {
    }

    public void ResetDailyMission(Action onFinished) => onFinished?.Invoke();

    /// <summary>With additive off the value replaces what was there.</summary>
    public void AddValueToOrderedMission(MissionInfomation.MissionValueType typeMission, int valueBonus, List<int> typeMonsters = null,
        bool additive = true, bool enableSave = true)
    {
    }

    /// <summary>The best value counts: a lower one changes nothing, unless it is forced.</summary>
    public void SetValueToOrderedMission(MissionInfomation.MissionValueType typeMission, int value, bool forceUpdate = false)
    {
    }
}
