/*
 * Adds gallery entries for missions, achievements and the season, whose callbacks report through
 * Say. The season entries share ShowPass, which differs by track, and EndSeason, which brings the
 * save past a season's end before the popup for the new one opens.
 */
namespace Cindertide.Devtools;

// What the season and the missions open.
public sealed partial class GalleryPopups
{
    private void AddMissions()
    {
        // Takes the first starter mission, so the list must not be empty.
        Add("Mission", () => PopupManager.Instance.Open<MissionDetailPanelController>("popups/mission",
            popup => popup.Init(DataManager.Instance.missionData.AllStarterMissions[0], isLater: false, _ => Say("claimed"))));
        Add("Achievement", () => PopupManager.Instance.Open<AchievementDetailPanelController>("popups/achievement",
            popup => popup.Init(DataManager.Instance.achievementData.achievements[0], _ => Say("claimed"))));
        Add("Season pass", () => ShowPass(SeasonTrack.Premium));
        Add("Season pass, super", () => ShowPass(SeasonTrack.SuperPremium));
        Add("Season points", from => PopupManager.Instance.Open<SeasonPointPurchaseDetailController>("popups/season-points", popup => popup.Init(from.Object, () => Say("bought"))));
        Add("Season, new", () =>
        {
            // Must come first, as the popup is given no season of its own and relies on the save.
            EndSeason(DataManager.Instance);
            PopupManager.Instance.ShowPopupNewBattlePass();
        });
    }

    /// <summary>The player came some way in it, and left gifts lying.</summary>
    private static void EndSeason(DataManager save)
    {
        // The order is needed: the first validation comes before points are added to the season,
        // the date is then set one second into the past, and the second validation finds it
        // passed. The points go in without a change notice.
        save.ValidatePreSeasonPassData();
        save.playerData.seasonPassData.AddPoints(1200, dispatchChanged: false);
        save.nextSeasonPassDate = DateTimeHelper.Instance.GetTimeNow().AddSeconds(-1);
        save.ValidatePreSeasonPassData();
    }

    private static void ShowPass(SeasonTrack track) =>
        PopupManager.Instance.Open<SeasonPassPurchaseDetailController>("popups/season-pass", popup => popup.Init(track, bought => Say($"bought {bought}")));
}
