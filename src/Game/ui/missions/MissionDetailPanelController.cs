using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One mission by its name, with all that its row has no room for.</summary>
public sealed class MissionDetailPanelController : IPopupController
{
    private Text txtTitle;
    private DailyMissionListRowController row;
    private bool isWaiting;

    /// <param name="isLater">Its turn has not come.</param>
    /// <param name="claim">What "Claim" does once the popup has gone.</param>
    public void Init(WSOrderedMissionDetail mission, bool isLater, Action<WSOrderedMissionDetail> claim)
    {
        isWaiting = isLater;
        txtTitle.Content = Terms.Get(mission.GetMissionInfo()!.nameTerm);
        row.SetData(mission, isLater);
        row.onClaimClicked = shown =>
        {
            Close();
            claim(shown.missionDetail);
        };
        TakeBackKey("MissionDetailPanelController_OnClickButtonClose", Close);
        Show();
        if (mission.IsWeeklyMission())
            ApplicationManager.LogEvent("battle_pass_mission_info_open", ("mission_id", mission.missionId));
        else if (mission.IsDailyMission())
            ApplicationManager.LogEvent("daily_mission_info_open", ("mission_id", mission.missionId), ("mission_completed", mission.isClaimedReward));
    }

    /// <summary>Its "Go" leads away, and something may have been done there.</summary>
    public override void LookAgain()
    {
        base.LookAgain();
        row.SetData(DataManager.Instance.missionData.AsItIsNow(row.missionDetail), isWaiting);
    }
}
