using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's progress in one mission. The range of its id says what kind it is.</summary>
public partial class WSOrderedMissionDetail : WSBaseDataResponse
{
    private const int FirstDaily = 2000, FirstWeekly = 3000, FirstOfEvents = 5000;

    public int week;
    public int missionId;
    public bool isClaimedReward;

    /// <summary>A daily mission begins anew when it is done; this is how often that came about since the last claim.</summary>
    public int pendingFinishedButNotClaim;

    public int currentValue;

    /// <summary>As it is shown.</summary>
    public int targetValue;

    /// <summary>What a mission really asks that is shown as 0 of 1.</summary>
    public int underlyingTargetValue;

    /// <summary>The best so far, for missions that count a high score.</summary>
    public int currentTargetValue;

    private int _fixedTargetValue = -1;

    /// <summary>The kinds of monsters that were counted.</summary>
    public List<int> typeMonsters = [];

    [NotSaved] private MissionInfomation? missionInfo;

    public WSOrderedMissionDetail()
    {
    }

    public WSOrderedMissionDetail(int missionId) => this.missionId = missionId;

    /// <summary>Fixed when it is first asked for: a level gained later makes no mission harder.</summary>
    public int fixedTargetValue
    {
        get
        {
            if (_fixedTargetValue == -1 && Info is { } info)
            {
                int level = DataManager.Instance?.playerData.level ?? 0;
                var scaled = info.scaledToPlayerLevel ? info.scaledData.Find(entry => entry.level == level) : null;
                targetValue = scaled == null ? info.valueTarget : (int)scaled.value;
                if (info.countAsASingleValue)
                    (underlyingTargetValue, targetValue) = (targetValue, 1);
                _fixedTargetValue = targetValue;
            }
            return _fixedTargetValue;
        }
        set => _fixedTargetValue = value;
    }

    /// <summary>Null for a mission that no longer exists.</summary>
    protected MissionInfomation? Info => missionInfo ??= GetMissionInfo();

    private int Progress
    {
        get => Info is { countAsHighScore: true } ? currentTargetValue : currentValue;
        set
        {
            if (Info is { countAsHighScore: true })
                currentTargetValue = value;
            else
                currentValue = value;
        }
    }

    public bool IsStarterMission() => missionId < FirstDaily;

    public bool IsDailyMission() => missionId is >= FirstDaily and < FirstWeekly;

    public bool IsWeeklyMission() => missionId is >= FirstWeekly and < FirstOfEvents;

    public bool IsEventMission() => missionId >= FirstOfEvents;

    public virtual MissionInfomation? GetMissionInfo()
    {
        var catalogue = DOListMission.Instance;
        return (IsEventMission() ? catalogue.GetEventSVMissionInfo(missionId)
            : IsWeeklyMission() ? catalogue.GetWeeklyMissionInfo(missionId)
            : IsDailyMission() ? catalogue.GetDailyBattlePassMissionInfo(missionId)
            : catalogue.GetStarterMissionInfo(missionId))!;
    }

    public bool IsOfType(MissionInfomation.MissionValueType type) => Info?.type == type;

    public bool IsCompleted() => Info != null && Progress >= GetRealTargetValue();

    /// <summary>Progress and target, as they are shown.</summary>
    public (int Progress, int Target) GetRequirement()
    {
        if (Info == null)
            return default;
        int target = GetRealTargetValue();
        return (Math.Clamp(Progress, 0, Math.Max(target, 0)), target);
    }

    /// <summary>Done, and not paid yet.</summary>
    public bool CanBeClaimed => !isClaimedReward && (IsCompleted() || pendingFinishedButNotClaim > 0);

    /// <summary>All that it pays, once it is done.</summary>
    public Deal Reward => new("mission", missionId)
    {
        Goods = Info == null ? [] : [.. Info.rewardsAsWsRewardData.Select(DeepCopy.Of), .. Info.rewards.Select(reward => reward.Convert())],
        Left = () => CanBeClaimed ? Math.Max(pendingFinishedButNotClaim, 1) : 0,
        Mark = MarkAsClaimed,
        Log = ClaimLog,
    };

    protected virtual ResourceLogParams ClaimLog => IsEventMission() ? new("submarine", "claim-reward-quest", "claim-reward", "null") : new("season-pass-mission", "null", "claim-reward", "null");

    public int GetRealTargetValue() => fixedTargetValue is var shown && Info is { countAsASingleValue: true } ? underlyingTargetValue : shown;

    public string GetLocalizedDesc() => Info?.DescriptionFor(GetRealTargetValue()) ?? "";

    public void Reset()
    {
        currentValue = currentTargetValue = 0;
        isClaimedReward = false;
    }

    /// <summary>For developers.</summary>
    public void ForceComplete()
    {
        (currentValue, currentTargetValue, _fixedTargetValue, underlyingTargetValue) = (99999999, 100, 0, 0);
        ApplicationManager.ShowInGameNoti(IN_GAME_NOTI.BATTLE_PASS, GetLocalizedDesc(), currentValue, currentTargetValue);
    }

    protected virtual void MarkAsClaimed()
    {
        isClaimedReward = true;
        pendingFinishedButNotClaim = Math.Max(pendingFinishedButNotClaim - 1, 0);
        var missions = DataManager.Instance.missionData;
        missions.ReportClaim(this);
        if (missions.AllStarterMissions.Contains(this))
            missions.getNewStarterMissionAndAddToCurrentList();
    }

    /// <summary>Takes what was done: a sum, a best or a value that replaces the former.</summary>
    internal void Count(int value, List<int>? monsters, bool isAdded)
    {
        if (Info!.type is MissionInfomation.MissionValueType.KillXTypeOfMonster or MissionInfomation.MissionValueType.KillXTypeOfMonster_Dungeon)
        {
            typeMonsters = [.. (typeMonsters ?? []).Union(monsters ?? [])];
            currentValue = typeMonsters.Count;
        }
        else if (Info.countAsHighScore)
        {
            currentTargetValue = Math.Max(currentTargetValue, value);
        }
        else
        {
            currentValue = isAdded ? (int)Math.Clamp((long)currentValue + value, int.MinValue, int.MaxValue) : value;
        }
        int target = GetRealTargetValue();
        if (!IsDailyMission())
        {
            Progress = Math.Min(Progress, target);
        }
        else if (target > 0 && Progress >= target)
        {
            pendingFinishedButNotClaim += Progress / target;
            Progress %= target;
        }
    }
}

/// <summary>A mission of the day, which can be done several times.</summary>
public class WSDailyMissionDetail : WSOrderedMissionDetail
{
    /// <summary>Today.</summary>
    public int CountClaimed;

    public WSDailyMissionDetail()
    {
    }

    public WSDailyMissionDetail(int missionId) : base(missionId)
    {
    }

    public override MissionInfomation? GetMissionInfo() =>
        DOListMission.Instance.GetDailyBattlePassMissionInfo(missionId) ?? DOListMission.Instance.GetOldDailyBattlePassMissionInfo(missionId);

    /// <summary>Season points that it brings each time.</summary>
    public int GetEarnBPPoint() => Info?.GetTotalWorth(ItemInfo.ItemID.SeasonPoint) ?? 0;

    /// <summary>It stays open until it has been done as often as the day allows.</summary>
    protected override void MarkAsClaimed()
    {
        base.MarkAsClaimed();
        ApplicationManager.LogEvent("daily_mission_completed", ("mission_id", missionId));
        isClaimedReward = ++CountClaimed >= (Info?.DailyLoop ?? 0);
        int target = GetRealTargetValue();
        if (!isClaimedReward && target > 0 && currentValue > target)
            currentValue = (currentValue - 1) % target + 1;
    }
}

public class WSWeeklyMissionDetail : WSOrderedMissionDetail
{
    public WSWeeklyMissionDetail()
    {
    }

    public WSWeeklyMissionDetail(int missionId) : base(missionId)
    {
    }

    public override MissionInfomation? GetMissionInfo() => DOListMission.Instance.GetWeeklyMissionInfo(missionId);

    protected override void MarkAsClaimed()
    {
        base.MarkAsClaimed();
        var (missions, pass) = (DataManager.Instance.missionData, DataManager.Instance.playerData.seasonPassData);
        ApplicationManager.LogEvent("battle_pass_mission_completed", ("mission_id", missionId), ("battle_pass_season_id", pass.ID),
            ("mission_count", missions.OpenWeeklyMissions.Count(mission => mission.isClaimedReward)), ("battle_pass_purchased", pass.paid));
    }
}

/// <summary>What a battle counted for one kind of mission.</summary>
public class WSMissionStatistic
{
    public int type;
    public int quantity;

    /// <summary>Kinds of enemies, where the mission counts them.</summary>
    public List<int> typeMonsters;
}

/// <summary>What a battle counted for one kind of achievement.</summary>
public class WSAchievementStatistic
{
    public int type;
    public int quantity;
}
