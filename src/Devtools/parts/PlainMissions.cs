/*
 * Fills lists of missions with rows and cells made from templates. Both lists first call
 * DataManager.BeginIfNobodyPlays and then read DOListMission; Show hands them each row with its
 * index, which picks the mission. A starter row moves from under way to complete to claimed by its
 * own buttons, which change only what is visible. A cell of the finished week keeps its mission
 * for the popup that a press opens.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A first mission as a plain row: its bar while it is under way, then its prizes and "Claim", then a mark.</summary>
public sealed class UIThalvaneScrollItemStarterMission : Component
{
    private Text txtTitle, txtDescription, txtProgress;
    private Button btnGo, btnCollect;
    private Slider sliderProgress;
    private SceneObject groupReward, btnClaimed;
    private Template prizePrefab;
    private List<RewardCellController_v2> prizes = [];

    public void InitMission(MissionInfomation info)
    {
        (txtTitle.Content, txtDescription.Content) = (Terms.Get(info.nameTerm), info.DescriptionFor(info.valueTarget));
        prizes.Show(info.rewards.Count, prizePrefab, groupReward, (prize, i) => prize.SetData(info.rewards[i].Convert()));
        StateProgress();
    }

    public void ShowProgress(int value, int target)
    {
        // The cast comes first, since whole numbers would give 0 for 3 of 4 instead of 0.75. A
        // target of 0 counts as 1 here, which avoids dividing by zero.
        sliderProgress.Value = (float)value / Math.Max(target, 1);
        txtProgress.Content = Markup.Share(value, target);
    }

    public void StateProgress() => Show(isUnderWay: true, isClaimed: false);

    public void StateComplete() => Show(isUnderWay: false, isClaimed: false);

    public void StateClaimed() => Show(isUnderWay: false, isClaimed: true);

    protected override void OnCreated() => (btnGo.Click, btnCollect.Click) = (StateComplete, StateClaimed);

    /// <summary>
    /// The prizes stay visible after claiming; only the collect button gives way to the mark.
    /// </summary>
    private void Show(bool isUnderWay, bool isClaimed)
    {
        sliderProgress.Object.Active = txtProgress.Object.Active = btnGo.Object.Active = isUnderWay;
        groupReward.Active = !isUnderWay;
        btnCollect.Object.Active = !isUnderWay && !isClaimed;
        btnClaimed.Active = isClaimed;
    }
}

/// <summary>The first missions of a new player, as many as there is room for.</summary>
public sealed class UIThalvaneStarterMission : Component
{
    private Template rowPrefab;
    private int maxShowMission = 3;
    private readonly List<UIThalvaneScrollItemStarterMission> listCurrentMission = [];

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        var missions = DOListMission.Instance.ListStarterMissionData;
        // The smaller count keeps the index inside the list when there are fewer missions than
        // places.
        listCurrentMission.Show(Math.Min(maxShowMission, missions.Count), rowPrefab, Object, (row, i) =>
        {
            row.InitMission(missions[i]);
            // Half the target in whole numbers: a target of 5 shows 2.
            row.ShowProgress(missions[i].valueTarget / 2, missions[i].valueTarget);
        });
    }
}

/// <summary>A mission of a week that is done: nothing but its picture. A press shows all of it.</summary>
public sealed class MissionCellCompletedPropController : Component
{
    private Image missionIcon;
    private WSOrderedMissionDetail missionDetail;

    public void SetData(WSOrderedMissionDetail mission)
    {
        missionDetail = mission;
        // A mission without info leaves the cell with no picture.
        missionIcon.Picture = mission.GetMissionInfo()?.missionIcon;
    }

    /// <summary>
    /// Needs SetData first, because the popup is given the stored mission. Its callback does
    /// nothing.
    /// </summary>
    public void OnClickButtonDetailPanel() => PopupManager.Instance.Open<MissionDetailPanelController>("popups/mission", popup => popup.Init(missionDetail, isLater: false, static _ => { }));
}

/// <summary>The third week, and all of it is done.</summary>
public sealed class DoneWeek : Component
{
    private Template cell;
    private readonly List<MissionCellCompletedPropController> cells = [];

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        // Index 2 is the third week, so the list must hold at least three.
        var missions = DOListMission.Instance.ListWeeklyBattlePassMission[2].All.ToList();
        cells.Show(missions.Count, cell, Object, (done, i) =>
        {
            // A fresh detail is built from the id alone, then marked as claimed and given its own
            // target as progress, so that it counts as fully done.
            var mission = new WSWeeklyMissionDetail(missions[i].id) { isClaimedReward = true };
            mission.currentValue = mission.GetRealTargetValue();
            done.SetData(mission);
        });
    }
}
