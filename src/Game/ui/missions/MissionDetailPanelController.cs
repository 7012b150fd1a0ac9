using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One mission by its name, with all that its row has no room for.</summary>
public sealed class MissionDetailPanelController : IPopupController
{
    private Text txtTitle;
    private DailyMissionListRowController row;

    /// <param name="isLater">Its turn has not come.</param>
    /// <param name="claim">What "Claim" does once the popup has gone.</param>
    public void Init(WSOrderedMissionDetail mission, bool isLater, Action<WSOrderedMissionDetail> claim)
    {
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
}
