using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What is taught, in the order of a first evening.
public sealed partial class StepByStepTutorialController
{
    private const int LevelsToBuy = 2;

    /// <summary>From that map on, who never had a ship above that level is reminded.</summary>
    private const int FirstMapToRemind = 4, LevelShipSkipRemindTutorialUpgrade = 3;

    /// <summary>Seconds to see what a press has brought.</summary>
    private const float TimeToSee = 1.3f;

    private const float PaleButton = 0.4f;

    private static UIUpgradeScreen? Hangar => Menu.Object.GetInChildren<UIUpgradeScreen>();

    private IEnumerator GoToBattle1()
    {
        ApplicationManager.LogEvent("tutorial_step_mainmenu");
        yield return Press(() => homePanel.ButtonBattle, () =>
        {
            Finish(StepByStepTutorialStageV2.PlayStage1_1);
            homePanel.OnButtonBattleClicked();
        }, "FirstRun_Battle");
    }

    /// <summary>The gold of the first battle becomes levels.</summary>
    private IEnumerator FeedPombrel2()
    {
        if (Hangar == null)
            yield return Talk("FirstRun_UpgradeShip");
        yield return FeedPombrelToLevel("FirstRun_Upgrade", () => Finish(StepByStepTutorialStageV2.PlayStage1_2));
        ApplicationManager.LogEvent("tutorial_step_pombrel");
    }

    /// <summary>In the hangar, which would begin with a ship that waits to be taken. What the purse lacks is given.</summary>
    private IEnumerator FeedPombrelToLevel(string line, Action learnt)
    {
        Menu.GoToMountDetail(Save.mountData.currentMountDetail);
        int bought = 0;
        yield return Press(() => (Hangar?.Page as UIMountDetailStatusStatsController)?.ButtonFeed, () =>
        {
            var stats = (UIMountDetailStatusStatsController)Hangar!.Page!;
            var ship = Save.mountData.currentMountDetail;
            if (Save.playerData.gold < ship.expLimit)
                DataHelper.UpdateBalance(PriceInfo.Currency.gold, ship.expLimit, "ship_detail", "null", "feed", "null");
            if (ship.CanFeedToUpLevel())
                stats.Feed();
            // What it gives is given once, also to who leaves now.
            if (++bought == 1)
                learnt();
        }, line, LevelsToBuy);
        if (isLost)
            yield break;
        // From here on only the way back can be pressed, and nothing else shall look as if it could.
        using var pale = Hangar?.Page is UIMountDetailStatusStatsController page ? Hold.Fade(this, page.ButtonFeed, PaleButton) : null;
        yield return Wait.RealSeconds(TimeToSee);
        yield return Press(() => Hangar?.ButtonClose, () => Hangar!.ButtonCloseOnClick());
    }

    /// <summary>The first drone that does not fly yet finds its place beside the ship.</summary>
    private IEnumerator EquipPet3()
    {
        if (Hangar?.Page is not UIPetList_Controller)
        {
            yield return Talk("FirstRun_FindDrone");
            Menu.GoToScreen(ScreenID.PetList);
        }
        yield return WaitFor(() => Hangar?.Page is UIPetList_Controller);
        // Whoever has found out alone needs no lesson.
        if (Save.petData.DroneForEmptySide != null)
            yield return Press(() => (Hangar?.Page as UIPetList_Controller)?.ButtonJoin, () => ((UIPetList_Controller)Hangar!.Page!).Join(), "FirstRun_TakeDrone");
        Finish(StepByStepTutorialStageV2.StarterMission);
        ApplicationManager.LogEvent("tutorial_step_pet");
    }

    private IEnumerator TutorialNewbieQuest()
    {
        whenLeft = () => Finish(StepByStepTutorialStageV2.END);
        yield return ShowWay(ScreenID.FirstWeek, "FirstRun_Week");
        Finish(StepByStepTutorialStageV2.END);
        EventNewbieQuest_Popupmain? week = null;
        yield return WaitFor(() => (week = Menu.Object.GetInChildren<EventNewbieQuest_Popupmain>()) != null);
        if (week!.MissionOfEggs is { } mission)
            yield return Press(() => mission.ButtonGo, mission.OnClickButtonGo, "FirstRun_Go");
    }

    /// <summary>A mission of the first week is done, and none has ever paid.</summary>
    private static bool IsFirstPrizeDue => Save.dayCounts[DayCounts.PrizeShown] == 0 && Save.missionData.Next.FirstOrDefault() is { CanBeClaimed: true }
        && Save.metaEvent_NewbieQuest is { } week && week.OpenMissions.Any() && !week.OpenMissions.Any(mission => mission.isClaimedReward);

    /// <summary>The mission stands above the squad, with its prize. Offered once a day.</summary>
    private IEnumerator TakeFirstPrize()
    {
        Save.dayCounts[DayCounts.PrizeShown]++;
        ApplicationManager.enableSave = true;
        HomeMission? Mission() => homePanel.Object.GetInChildren<HomeMission>();
        yield return Press(() => Mission()?.ButtonClaim, () => Mission()!.Claim(), "FirstRun_Prize");
    }

    private IEnumerator UnlockBattlePass()
    {
        whenLeft = () => Finish(StepByStepTutorialStageV2.None);
        // It leads to the prizes, of which the first one waits, and no pass is offered unasked.
        // Nor is anything told of seasons that went by before it.
        (Save.playerData.seasonPassData.justUnlocked, Save.playerData.seasonPassData.reset) = (true, false);
        yield return ShowWay(ScreenID.BattlePass, "FirstRun_Season");
        Finish(StepByStepTutorialStageV2.None);
    }

    /// <summary>Something new flies to its place, and is looked at.</summary>
    private IEnumerator ShowWay(ScreenID screen, string line)
    {
        grip?.Dispose();
        if (homePanel.TellNewWays(screen) is { } flight)
            yield return flight;
        TakeGrip();
        yield return Press(() => homePanel.WayTo(screen)?.Object, () => homePanel.WayTo(screen)!.Open(), line);
    }

    /// <summary>A mission leads to endless flights for the first time: the player finds their card himself, and knows the way from then on.</summary>
    /// <returns>False when he has been there, or cannot go yet.</returns>
    public bool ShowWayToEndless()
    {
        if (isPlaying || !Save.needShowEndlessModeTutorial || Save.didShowLeagueModeTutorialThroughStarter || !MainMenuScreenController.CanGoTo(ScreenID.Modes))
            return false;
        Save.didShowLeagueModeTutorialThroughStarter = true;
        Menu.GoToScreen(ScreenID.Modes);
        StartRoutine(Play(TutorialEndless()));
        return true;
    }

    private IEnumerator TutorialEndless()
    {
        BattleButtonController? Card() => Menu.Object.GetInChildren<BattleController>()?.CardOf(GamePlayMode.Endless);
        yield return Press(() => Card()?.Object, () => Card()!.OnButtonClicked());
    }

    /// <summary>The details of a later stage are open, and no ship has ever grown.</summary>
    public void CheckToShowTutorialRemindUpgradeShip(int mapIndex)
    {
        if (isPlaying || mapIndex < FirstMapToRemind || Save.playerData.tutorialRemindUpradeShipCompleted
            || Save.mountData.listMountDetail.Exists(ship => ship.hasSummoned && ship.level > LevelShipSkipRemindTutorialUpgrade))
            return;
        Save.playerData.tutorialRemindUpradeShipCompleted = true;
        StartRoutine(Play(TutorialRemindUpgradeShipIe(mapIndex)));
    }

    private IEnumerator TutorialRemindUpgradeShipIe(int map)
    {
        UIPanelStoryMapDetail? Card() => PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>();
        yield return WaitFor(() => Card() is { IsOpen: true });
        yield return Talk("UpgradeShip_1");
        yield return Press(() => Card()?.MainShip, () => Card()!.PointerClickShip());
        yield return FeedPombrelToLevel("UpgradeShip_Press", () => { });
        // The map opens the card again by itself.
        yield return WaitFor(() => Card() is { IsOpen: true });
        yield return Talk("UpgradeShip_2");
    }
}
