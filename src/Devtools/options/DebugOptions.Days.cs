/*
 * Moves what runs on days and weeks forward, back or to its end by writing straight into the save
 * and then telling the game. The console fills the properties first, and the methods read them
 * when they run. Most actions change records through Save, League or Missions, and those that need
 * it then save, dispatch an event or open a screen. That order matters, because schedulers and
 * scenes read the records after the change. Player, Now, SaveAll and Tell are shared with the rest
 * of the class.
 */
using System.Collections;
using System.ComponentModel;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// What goes by days and weeks: league, season pass, missions, gifts, eggs, reminders.
public sealed partial class DebugOptions
{
    /// <summary>
    /// Seconds, used both for the wait before the league's week ends and for the time until forced
    /// eggs hatch.
    /// </summary>
    private const int ForcedTime = 10;

    /// <summary>
    /// RefreshFreeChest and TestAllNotify both walk this list, so an offer added here is renewed by
    /// the one and made to remind by the other.
    /// </summary>
    private static readonly FreeOffer[] shopChests = [FreeOffers.DroneEgg, FreeOffers.GearChest, FreeOffers.FineDroneEgg, FreeOffers.FineGearChest, FreeOffers.ShipChest];

    [Category("Cheat Finish League")] public int leagueScore { get; set; }

    /// <summary>
    /// Counts season lengths after LeaderboardDataV2.startEndTime, so 0 gives that time itself and
    /// 2 gives it plus twice offsetEndTime.
    /// </summary>
    [Category("Cheat Finish League")] public int nextSeasonIndex { get; set; }

    [Category("LeagueMeta")] public int LeagueMetaSeasonIndex { get; set; }

    [Category("Battle Pass")] public int BattlePassPointToAdd { get; set; }

    /// <summary>
    /// Days to go back from today's midnight: 1 makes the last login yesterday, 0 makes it today.
    /// </summary>
    [Category("Utils"), Sort(7)] public int CheatDay { get; set; } = 1;

    /// <summary>In seconds.</summary>
    [Category("Notify")] public int NotiTime { get; set; }

    private static LeaderboardDataV2 League => Save.leaderboardDataV2;

    private static MissionData Missions => Save.missionData;

    /// <summary>The week is over with that score, and the season of that number runs.</summary>
    [Category("Cheat Finish League")]
    public void CheatEnd()
    {
        (League.hasReward, League.scoreOfLastLeague, League.leaderboards, League.currentLeagueRank) = (true, leagueScore, [], LeagueV2.Noob);
        // Comes after the board is emptied and the score and rank are set, so that it works on the
        // finished week's state and not on the old board.
        League.GenerateNPC();
        (League.isRankedUp, League.hasNewVersion, League.currentLeagueId) = (false, true, "1");
        Save.bestScoreInWeek2 = leagueScore;
        League.leagueEndDate = Now.AddSeconds(LeaderboardDataV2.offsetEndTime);
        // The end time is kept in GameSetting and then handed over as if the server had sent it.
        // The event follows last, so that its listeners find the new time.
        GameSetting.cheatLeagueEndTime = LeaderboardDataV2.startEndTime + nextSeasonIndex * LeaderboardDataV2.offsetEndTime;
        League.SetEndTimeFromServer(GameSetting.cheatLeagueEndTime);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnChangeSeasonEndTime);
        ApplicationManager.TurnLeague();
    }

    /// <summary>In ten seconds.</summary>
    [Category("Cheat Finish League")]
    public void CheatFinishLeague()
    {
        // Returns at once; the routine waits in real seconds and only then ends the week.
        World.Current.Routines.Start(Finish());

        IEnumerator Finish()
        {
            yield return Wait.RealSeconds(ForcedTime);
            EndWeek();
        }
    }

    [Category("LeagueMeta")]
    public void SetLeagueMetaSeasonIndex()
    {
        // The override is set before the panel is shown again, so that it draws the chosen season.
        // With no panel in the scene only the override changes.
        LeagueSeasonMetaData.SeasonOverride = LeagueMetaSeasonIndex;
        World.Current.Root.GetInChildren<LeagueLeaderboardPanelV2Controller>()?.ShowFromTest();
    }

    [Category("LeagueMeta")]
    public void NextSeason()
    {
        LeagueMetaSeasonIndex++;
        SetLeagueMetaSeasonIndex();
    }

    [Category("LeagueMeta")]
    public void PrevSeason()
    {
        // Stops at -1: from 0 it goes to -1, and a further press stays there. NextSeason has no
        // such bound.
        LeagueMetaSeasonIndex = Math.Max(LeagueMetaSeasonIndex - 1, -1);
        SetLeagueMetaSeasonIndex();
    }

    [Category("Battle Pass")]
    public void CheatNextSeasonPass()
    {
        // That of beginners is over.
        Pass.StarterPassStatus = 2;
        // Runs after the starter status is set, so that the forced reset already finds the
        // beginners' pass over.
        ApplicationManager.ResetSeasonPass(forceReset: true);
    }

    [Category("Battle Pass")] public void AddBattlePassPoint() => Player.seasonPassData.AddPoints(BattlePassPointToAdd, dispatchChanged: true);

    /// <summary>To a file beside the save; changed by hand, it can be read again. The next season of that list gives what it says.</summary>
    [Category("Season Rewards")] public void ExportSeasonRewards() => Tell(SeasonRewards.ExportJson());

    [Category("Season Rewards")] public void ExportSuperPremiumRewards() => Tell(SeasonRewards.ExportSuperPremiumRewardOnly());

    [Category("Season Rewards")] public void ImportSeasonRewards() => SeasonRewards.ImportFile();

    [Category("Season Rewards")] public void CopyPremiumToSuper() => SeasonRewards.GenerateSuperPremiumRewards();

    [Category("Season Rewards")] public void LetPlayersNameTheirShip() => SeasonRewards.ConvertRandomToSlectShipShard();

    /// <summary>
    /// Fetched anew at each use, so the actions work on the season that is current at that moment.
    /// They need a list to exist for it.
    /// </summary>
    private static SeasonPassRewardList SeasonRewards => GameInformation.instance.GetCurrentSeasonRewardList()!;

    /// <summary>Thirty points, as a reward.</summary>
    public void CheatBattlpassScore()
    {
        const int points = 30;
        Player.seasonPassData.AddPoints(points, dispatchChanged: true);
        PopupManager.Instance.CreatePopupSSPointColect(points);
    }

    public void CheatCompleteQuestBp()
    {
        // Missions without info give null, which OfType drops. Distinct makes each kind count
        // once: for kinds A, A and B there are two calls, each adding 10. ToList ends the reading
        // before the loop starts to change missions.
        foreach (var kind in Missions.dailyMissions.Select(mission => mission.GetMissionInfo()?.type).OfType<MissionInfomation.MissionValueType>().Distinct().ToList())
            Missions.AddValueToOrderedMission(kind, 10);
    }

    /// <summary>The next starter mission, and the next one of the day or of the main line.</summary>
    [Category("Mission&Achievement")]
    public void CompleteAMission()
    {
        // Its result is ignored, so one call can complete a starter mission and one other besides.
        Complete(Missions.currentStarterMissions);
        // After those of the day come the weeks'.
        if (!Complete(Missions.dailyMissionIsOn ? Missions.dailyMissions : Missions.currentMissions) && Missions.dailyMissionIsOn)
            Complete(Missions.currentWeeklyMissions.SelectMany(week => week));

        // Completes the first open mission in list order and returns true. It returns false when
        // the list is empty or all done, which is what sends the caller on to the weekly ones.
        static bool Complete(IEnumerable<WSOrderedMissionDetail> missions)
        {
            var open = missions.FirstOrDefault(mission => !mission.IsCompleted());
            open?.ForceComplete();
            return open != null;
        }
    }

    /// <summary>
    /// Takes the first open achievement in list order; when all are completed, nothing happens.
    /// </summary>
    [Category("Mission&Achievement")]
    public void CompleteAAchievement() => Save.achievementData.achievements.Find(achievement => !achievement.IsCompleted())?.ForceComplete();

    [Category("Battle Pass")] public void SpawnBattlePassNoti() => ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "test", 10, 10);

    [Category("In Game Noti")] public void SpawnPiggyNoti() => ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.PIGGY, 10, 30);

    [Category("DailyLogin")] public void ComeToNextDay() => TurnGift(1);

    [Category("DailyLogin")] public void ComeToPrevDay() => TurnGift(-1);

    /// <summary>The player was here so many days ago; starting is a new day.</summary>
    [Category("Utils"), Sort(8)]
    public void CheatNextDay()
    {
        // Counts from midnight, not from the present hour: with CheatDay 1, on the 10th at 15:00
        // this gives the 9th at 00:00. It is saved before the login scene loads.
        Save.lastLogedInDate = Now.Date.AddDays(-CheatDay);
        SaveAll();
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_Login);
    }

    /// <summary>All free chests of the shop are there again.</summary>
    [Category("Shop")]
    public void RefreshFreeChest()
    {
        foreach (var offer in shopChests)
            offer.Renew();
        SaveAll();
    }

    /// <summary>Who is out on a hunt is back, drones and ships.</summary>
    [Category("Utils")]
    public void CheatForceCompleteForTreasureHunt()
    {
        // The two hunt records end differently: the newer one by its end time, the older one by
        // its status.
        foreach (var land in Save.treasureHuntV2Data.TreasureLandDatas.Where(land => land.IsHunting))
            land.TimeEnd = Now;
        foreach (var land in Save.treasureHuntData.treasureLandDatas.Where(land => land.status == TreasureLandData.Status.Hunting))
            land.status = TreasureLandData.Status.FinishHunting;
        SaveAll();
    }

    /// <summary>Every nest holds an egg that hatches in ten seconds.</summary>
    [Category("Utils")]
    public void CheatFinishDroneBox()
    {
        // Overwrites each slot whatever it held, so an egg already lying there is replaced. The
        // event goes out once for each nest.
        foreach (var nest in Save.inventoryData.eggStoreData.slots)
        {
            (nest.status, nest.egg, nest.endTime) = (EggStatus.Hatching, ItemInfo.ItemID.silverEgg, Now.AddSeconds(ForcedTime));
            EventSystemServiceStatic.DispatchAll(GameConstant.OnOpenTimeBox);
        }
    }

    [Category("Notify")]
    public void CreateFakeNotify() => ApplicationManager.instance.ScheduleNotification(ENUM_NOTI.NONE, "test", "hello world", NotiTime, keepsDistance: false);

    /// <summary>Whatever reminds the player does so within minutes.</summary>
    [Category("Notify")]
    public void TestAllNotify()
    {
        // Only nests that already hatch are shortened; the others stay as they are.
        foreach (var nest in Save.inventoryData.eggStoreData.slots.Where(nest => nest.status == EggStatus.Hatching))
            nest.endTime = Now.AddMinutes(1);
        foreach (var chest in shopChests)
        {
            chest.Renew();
            int wait = chest.Pause?.Invoke() ?? 0;
            // Sets the last use so that the pause ends a minute from now. With a pause of 300
            // seconds, last lies 240 seconds back, and 300 later is 60 seconds ahead. Used is the
            // full number of a set, or 1 where the offer names none. It must follow Renew, which
            // would otherwise undo it.
            Save.videoAdData.Set(chest.Name, new() { used = chest.PerSet?.Invoke() ?? 1, last = Now.AddMinutes(1).AddSeconds(-wait) });
        }
        if (Save.specialOfferPackData.Of(SpecialOfferPackType.WeeklyOffer) is { } weekly)
            weekly.expireTime = Now.AddMinutes(5);
        SaveAll();
        // Comes last, since the reminders are to be planned from the times changed above.
        ApplicationManager.instance.ScheduleNotifications();
    }

    /// <summary>At home, as soon as nothing else is told.</summary>
    [Category("Special offer")] public bool OffersOpenUnasked { get => GameSetting.OffersOpenUnasked; set => GameSetting.OffersOpenUnasked = value; }

    /// <summary>
    /// Clears the date of the last gift and moves the count of gifts received by the given days,
    /// never below 0: from 0, a step of -1 stays at 0. The gift screen opens only where the main
    /// menu exists.
    /// </summary>
    private static void TurnGift(int days)
    {
        var gifts = Save.dailyLoginRewardData;
        gifts.lastReceiveRewardDate = DateTime.MinValue;
        gifts.NumberOfRewardReceived = Math.Max(gifts.NumberOfRewardReceived + days, 0);
        if (MainMenuScreenController.instance is { } menu)
            menu.GoToScreen(ScreenID.DailyGift);
    }
}
