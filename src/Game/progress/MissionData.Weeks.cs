namespace Cindertide.Game;

// The season's missions of each week. They rest unless the operators call for them: then each week brings its own, and all stay until the season ends.
public partial class MissionData
{
    private List<List<WSWeeklyMissionDetail>>? _currentWeeklyMissions;

    /// <summary>Of the season that ended last.</summary>
    internal List<List<WSWeeklyMissionDetail>>? endedWeeklyMissions;

    /// <summary>Week by week. None while they rest: what was done stays in the save, as the operators' values can fail to come.</summary>
    public List<List<WSWeeklyMissionDetail>> currentWeeklyMissions
    {
        get
        {
            if (!RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableWeeklyMissions))
                return [];
            var catalogue = DOListMission.Instance.ListWeeklyBattlePassMission;
            if (_currentWeeklyMissions?.Count != catalogue.Count)
                _currentWeeklyMissions = catalogue.ConvertAll(_ => new List<WSWeeklyMissionDetail>());
            for (int week = 0; week < catalogue.Count; week++)
            {
                if (_currentWeeklyMissions[week].Count == 0)
                    _currentWeeklyMissions[week].AddRange(catalogue[week].All.Select(info => new WSWeeklyMissionDetail(info.id) { week = week + 1 }));
            }
            return _currentWeeklyMissions;
        }
    }

    /// <summary>Of the weeks that have begun.</summary>
    public IEnumerable<WSWeeklyMissionDetail> OpenWeeklyMissions => enableSeasonPass && dailyMissionIsOn ? currentWeeklyMissions.Take(Week).SelectMany(missions => missions) : [];

    /// <summary>Those that are still to begin, counted from 1; none while weekly missions rest.</summary>
    public IEnumerable<int> WeeksToCome => currentWeeklyMissions.Exists(missions => missions.Count > 0) ? Enumerable.Range(Week + 1, currentWeeklyMissions.Count - Week) : [];

    private static int Week => DataManager.Instance.playerData.seasonPassData.GetCurrentWeek();

    public bool IsWeeklyMissionActive(MissionInfomation.MissionValueType type) => OpenWeeklyMissions.Any(mission => mission.IsOfType(type) && !mission.IsCompleted());

    /// <summary>In the last week, and nothing is left to claim.</summary>
    public bool IsAllWeeklyMissionsCompleted() =>
        Week >= DataManager.Instance.playerData.seasonPassData.GetMaxWeekCount() && OpenWeeklyMissions.All(mission => mission.IsCompleted() && mission.isClaimedReward);

    /// <summary>A new season has its own.</summary>
    public void BeginWeeks() => (endedWeeklyMissions, _currentWeeklyMissions) = (_currentWeeklyMissions, null);

    /// <summary>It had not ended after all.</summary>
    /// <param name="before">Of the season before it.</param>
    public void ContinueWeeks(List<List<WSWeeklyMissionDetail>>? before) => (_currentWeeklyMissions, endedWeeklyMissions) = (endedWeeklyMissions, before);

    /// <summary>At the end of a season: what is done and was not claimed comes by mail. Gives its season points.</summary>
    public int CollectPointsFromUnclaimedMissions()
    {
        var save = DataManager.Instance;
        int points = 0;
        foreach (var mission in currentWeeklyMissions.SelectMany(missions => missions).Where(mission => mission.CanBeClaimed))
        {
            mission.isClaimedReward = true;
            foreach (var reward in mission.GetMissionInfo()!.rewards)
            {
                if (reward.rewardItem == ItemInfo.ItemID.SeasonPoint)
                    points += reward.numberOfRewardItem;
                else
                    save.mailBoxData.CreateAndAddNewMail(save.playerData.seasonPassData.LetterTitle, MailDetail.MailType.SeasonPassReward, reward.Convert(), GameConstant.expireMailTime);
            }
        }
        return points;
    }
}
