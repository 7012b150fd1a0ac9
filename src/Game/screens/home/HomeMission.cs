using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The mission that is next, above the squad: a prize that waits, else what is nearest to its end and can be done now.</summary>
public sealed class HomeMission : HomePart
{
    private DailyMissionListRowController row;

    // The places to which prizes fly.
    private SceneObject gold;
    private SceneObject diamonds;
    private SceneObject firstWeek;

    /// <summary>Inactive while there is nothing to take.</summary>
    public SceneObject ButtonClaim => row.ButtonClaim;

    public override bool Refresh()
    {
        var next = DataManager.Instance.missionData.Next.FirstOrDefault(mission =>
            mission.CanBeClaimed || ScreenTable.Of(HomePanelController.PlaceOfMission(mission.GetMissionInfo()!.type)) is { Exists: true, IsOpen: true });
        if (next == null)
            return false;
        row.onClaimClicked = Claim;
        row.SetData(next);
        return true;
    }

    /// <summary>To the list that it stands in.</summary>
    public void OnClick()
    {
        var (menu, mission) = (MainMenuScreenController.Current, row.missionDetail);
        if (mission is NewbieQuest_MissionDetail)
            menu.GoToScreen(ScreenID.FirstWeek);
        else if (mission.IsDailyMission() || mission.IsWeeklyMission())
            menu.GoToScreen(ScreenID.BattlePass);
        else
            menu.Open<MissionListController>("screens/missions", window => window.forceOpenTab = MissionListController.MissionsTabID.Mission);
    }

    public void Claim() => Claim(row);

    private void Claim(DailyMissionListRowController claimed) => GoodsFlight.Take(claimed.missionDetail.Reward, claimed.Prize, PlaceOf, _ =>
    {
        if (Object.ActiveInScene)
            Moment.Play("row-turns", Object, () => Object.Active = Refresh());
        DataManager.Instance.metaEvent_NewbieQuest?.ReportMilestone();
        MainMenuScreenController.Current.CalculateNotificationBadge();
    });

    private SceneObject? PlaceOf(ItemInfo.ItemID item) => item switch
    {
        ItemInfo.ItemID.gold => gold,
        ItemInfo.ItemID.diamond => diamonds,
        ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST => firstWeek,
        _ => null,
    };
}
