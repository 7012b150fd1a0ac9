/*
 * Carries a finished battle from its tally into the save. SetDataEndGame comes first and completes
 * the tally in place: basic values, bonuses through callbacks, experience of the drones, then the
 * statistics. When the score has its reply, one of the HandleAfterSubmitScore methods gives the
 * finds to the player through TakeCollected, updates story or leaderboard and leaves a result for
 * the home scene. Rewards for new levels wait in tmpLevelUpRewards, and PayUnseenLevels pays those
 * that a later battle would overwrite. SaveHaul covers a result that could not be written.
 */
namespace Cindertide.Game;

/// <summary>
/// Closes the books of a finished battle and writes its result into the save. One bonus, mission or report that fails costs
/// itself and nothing else: the battle has been flown.
/// </summary>
public static partial class UtilitiesForGamePlayManager
{
    private static readonly ResourceLogParams storyReward = new("story-mode", "submit-story-mode", "claim-reward");
    private static readonly ResourceLogParams levelUpReward = new("story-mode", "levelup-reward", "claim-reward");
    private static readonly ResourceLogParams endlessReward = new("league", "submit-score-endless", "claim-reward");

    /// <summary>The tally becomes the record that everything later reads: basic values, then the bonuses on them.</summary>
    public static void SetDataEndGame(GamePlayManager battle)
    {
        var tally = battle.collectionInfo;
        var save = DataManager.Instance;
        var squad = battle.playerManager;
        var callbacks = battle.callbackManager;
        var info = battle.currentGamePlayInfo;
        save.mountData.ResetCurrentMountDetail();
        Safely.Do(CalculateDps.Record);
        // What was found with a ship on loan stays where it was.
        if (GameSetting.IsDemoShip)
            tally.gold = tally.diamond = 0;
        // Stays 0 unless AddStars later counts a won map; extra stages leave it alone.
        tally.stars = 0;
        // Must come before ReportToMissions, which passes it on, and before MoveOn raises
        // currentMap. With currentMap at 12 a win gives 13 and a defeat 12.
        tally.levelPassed = save.storyModeData.currentMap + (battle.isWin ? 1 : 0);
        Safely.Do(() => WordEventManager.KeepLetters(tally));
        Safely.Do(() => ReportToMissions(battle));
        (tally.lastLvOfPetOnLeft, tally.lastExpOfPetOnLeft) = LevelOf(info.canSummonMyPets ? squad.mainPetLeftDetail : null);
        (tally.lastLvOfPetOnRight, tally.lastExpOfPetOnRight) = LevelOf(info.canSummonMyPets ? squad.mainPetRightDetail : null);
        squad.UpdateDataBeforeChangeMount();
        // Those that are taught need not have flown.
        foreach (var drone in tally.listPetJoinBattle.Concat([save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail]).OfType<PetDetail>())
        {
            // The state before this battle's experience. LevelsGained subtracts LastLevel, so
            // taking it after AddExp would hide each gain. A drone that is in both lists is
            // written twice with the same values.
            drone.LastExp = drone.exp;
            drone.LastLevel = drone.level;
        }
        // Without a score there is no experience, and the bonuses on score and experience stay
        // unraised.
        if (tally.score > 0)
        {
            tally.basicScore = tally.score;
            // Both start equal, so exp / basicExp is 1 until a bonus raises exp. The score is
            // above 0 and the result is rounded up, so basicExp is at least 1 and can be divided
            // by.
            tally.exp = tally.basicExp = ExpOf(tally.score);
            RaiseOnce(ref callbacks.callbackBonusScore);
            if (info.canAddExpToPets && !GameSetting.IsDemoShip)
            {
                // Raised before the drones learn, because both ways below read tally.exp with the
                // bonuses in it.
                RaiseOnce(ref callbacks.callbackBonusExpToPet);
                // Here each drone learns from its own score, scaled by the battle's bonus. A drone
                // with a score of 1000 has 1000 experience; if bonuses raised the battle's from
                // 2000 to 2400, it gets 1200. The cast to float keeps the division from being done
                // in whole numbers.
                if (BattleMode.Current.DronesLearnAlone)
                    tally.listPetJoinBattle.ForEach(drone => drone.AddExp(Constant.ConvertFloatToIntCheckMax((float)ExpOf(drone.TotalGainScore) * tally.exp / tally.basicExp), ignoreCheckUpdateDPS: true));
                else
                    GiveExpToDrones(save, tally.exp, battle.Promise.MoreExp);
            }
        }
        if (tally.gold > 0)
        {
            // Kept before the callbacks change tally.gold: GoldOf puts the player's bonus on this
            // value.
            tally.basicGold = tally.gold;
            RaiseOnce(ref callbacks.callbackBonusGold);
        }
        tally.basicDiamond = tally.diamond;
        tally.isFullEgg = save.inventoryData.eggStoreData.numberOfEmptySlot == 0;
        // Has to precede GenerateMissionStatistic, which reads the list of kinds from the tally.
        tally.typeMonstersKilled = GenerateListMonsterKilled(tally);
        tally.missionStatistics = GenerateMissionStatistic(battle);
        tally.achievementStatistics = GenerateAchievementStatistic(battle);
    }

    /// <summary>The kinds of ordinary monsters that were killed, as missions count them.</summary>
    public static List<int> GenerateListMonsterKilled(CollectionInfo tally)
    {
        var kinds = new List<int>();
        // Slot 0 stands for no monster, so the count begins at 1.
        for (int number = 1; number < tally.numMonsterKilled.Length; number++)
        {
            // Takes slots 1 to 51 and 60, the same kinds that the event records count, and turns
            // the slot back into an enum value: slot 1 becomes Monster_01.
            if (tally.numMonsterKilled[number] > 0 && number is <= 51 or 60)
                kinds.Add((int)IEnemyController.TypeEnemy.Monster_01 + number - 1);
        }
        return kinds;
    }

    public static void HandleAfterSubmitScoreOnStoryMode(GamePlayManager battle, WSPostScoreStoryModeResponse reply)
    {
        var save = DataManager.Instance;
        if (GameSetting.IsDemoShip || battle.isWin)
            save.promptIap = reply.promptIap;
        var result = new DataSubmitScoreStoryMode { response = reply, isWin = battle.isWin };
        // A flight with a ship on loan changes nothing in the story, but the home scene still gets
        // its result.
        if (!GameSetting.IsDemoShip)
            WriteIntoStory(battle, result);
        save.dataSubmitScoreStoryMode = Fill(result, battle);
    }

    public static void HandleAfterSubmitScoreOnEndlessMode(GamePlayManager battle, WSPostScoreResponse reply)
    {
        var save = DataManager.Instance;
        var tally = battle.collectionInfo;
        // Comes first because it sets hasBestScore, which is read just below.
        TakeCollected(battle, reply.egg, reply.highScore, endlessReward);
        if (BattleMode.Current.IsLeague)
        {
            if (tally.hasBestScore && save.didFinishedTutorial)
                save.remindRatingData.AddTimeGetHighScoreInEndLessMode();
            Safely.Do(() => save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.PlayEndless, 1));
            Safely.Do(() => save.achievementData.AddValueToAchievement(AchievementValueType.PlayLeagueIn1Day, 1));
        }
        bool isOfLastWeek = battle.Promise.IsOver;
        float score = BattleMode.Current.ScoreOf(tally);
        // Stays null for last week's battle, in a mode that does not show it, or when working it
        // out fails.
        WSRankChanged? rise = null;
        // Asked before Keep stores the new score, so that it is compared with the place held until
        // now.
        if (battle.currentGamePlayInfo.canShowPassOtherPlayer && !isOfLastWeek)
            Safely.Do(() => rise = save.leaderboardDataV2.Rise(score));
        if (tally.score > 0)
            save.leaderboardDataV2.Keep(score, isOfLastWeek);
        save.dataSubmitScoreEndlessMode = Fill(new DataSubmitScoreEndlessMode { response = reply, leagueRankChanged = rise }, battle);
    }

    /// <summary>Once for each battle, before its result moves the story on.</summary>
    public static void Count(GamePlayManager battle, bool hasNewLevel, Action? countLoss = null)
    {
        Safely.Do(() => battle.Events.Judged(hasNewLevel));
        if (battle.currentGamePlayInfo.canAddMissionStatitics)
        {
            // Guarded one by one, so missions that fail do not cost the achievements.
            Safely.Do(() => AddValueToMissionData(battle));
            Safely.Do(() => AddValueToAchievementData(battle));
        }
        // The report counts this defeat among those of a map of the story; elsewhere it names the earlier ones.
        Action[] last = BattleMode.Current.IsStory ? [Lose, battle.Events.Ended] : [battle.Events.Ended, Lose];
        Safely.Do(last);

        void Lose() => countLoss?.Invoke();
    }

    private static void GiveExpToDrones(DataManager save, int exp, float more)
    {
        // The extra is a share: 1000 experience with 0.5 more gives 1500. Both drones get the full
        // amount, it is not split, and an empty side is skipped.
        int gained = Constant.ConvertFloatToIntCheckMax(exp * (1 + more));
        save.petData.currentPetOnLeftDetail?.AddExp(gained, ignoreCheckUpdateDPS: true);
        save.petData.currentPetOnRightDetail?.AddExp(gained, ignoreCheckUpdateDPS: true);
    }

    /// <summary>
    /// Grows with the root of the score and is rounded up: 250 gives 500, 1000 gives 1000, so four
    /// times the score brings twice the experience.
    /// </summary>
    private static int ExpOf(float score) => Constant.ConvertFloatToIntCheckMax(MathF.Ceiling(10 * MathF.Sqrt(10 * score)));

    private static (int Level, int Exp) LevelOf(PetDetail? drone) => drone == null ? (1, 0) : (drone.level, drone.exp);

    /// <summary>
    /// The field is emptied before the first call, so closing the books again finds nothing to
    /// raise. Each subscriber is guarded by itself; invoked as one delegate, the first that throws
    /// would stop the rest.
    /// </summary>
    private static void RaiseOnce(ref Action? callback)
    {
        var raised = callback;
        callback = null;
        foreach (var bonus in raised?.GetInvocationList() ?? [])
            Safely.Do((Action)bonus);
    }

    private static void WriteIntoStory(GamePlayManager battle, DataSubmitScoreStoryMode result)
    {
        var save = DataManager.Instance;
        var story = save.storyModeData;
        var tally = battle.collectionInfo;
        var reply = result.response;
        // Remembered now, because MoveOn selects the next map.
        int map = story.currentMapSelected;
        TakeCollected(battle, reply.egg, reply.highScore, storyReward);
        if (battle.isWin)
            AddStars(story, tally);
        // The total goes in as it stands, so it has to follow AddStars.
        Safely.Do(() => save.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.CollectStars, story.GetTotalStars(), additive: false));
        // Must be judged before MoveOn raises currentMap, or a first clear would pass for a
        // replay. A won extra stage is not called a replay, although its map lies behind the
        // newest one.
        result.hadClearedBefore = map < story.currentMap && !(battle.isWin && story.currentExtraMapSelected >= 0);
        if (!battle.isWin && map == story.currentMap && story.mapInfoSelected is { } info)
        {
            // At least 1, so a defeat in the last stage still leaves a limit to fill. With 5
            // stages, index 3 and 10 waves the limit is 2 * 10 = 20, and 13 cleared waves fill the
            // box to 13.
            int stagesLeft = Math.Max(info.mapDetail.listStagesInfo.Count - battle.waveManager.indexStage, 1);
            result.giftBoxLimitPoint = tally.totalWave * stagesLeft;
            result.giftBoxEndPoint = Math.Min(tally.numWaveCleared, result.giftBoxLimitPoint);
        }
        else if (battle.isWin && MoveOn(save, story))
            result.giftBoxEndPoint = result.giftBoxLimitPoint = 100;
        if (battle.isWin)
            KeepLevelUpRewards(reply.levelUpRewards);
        FillBanks(battle.isWin);
        // After the stars were added, so that they count for the chests.
        Safely.Do(story.CheckForRewardChestCanUnlock);
    }

    /// <summary>Whoever flies maps fills the small piggy banks, whether he wins or not.</summary>
    internal static void FillBanks(bool isWin) => Safely.Do(() =>
    {
        var save = DataManager.Instance;
        foreach (var bank in save.metaEvent_PiggyBankStages.FindAll(bank => bank.canShow))
            save.playerData.UpdatePiggyStageBalance(bank.myType, isWin ? bank.winScore : bank.loseScore);
    });

    /// <summary>For the home screen, which shows and pays them. What it has not shown yet is paid at once, and shown with them.</summary>
    /// <param name="log">Of that; the story's without one.</param>
    public static void KeepLevelUpRewards(List<StackableItemData>? rewards, ResourceLogParams? log = null)
    {
        // No new rewards leave the waiting ones as they are.
        if (rewards == null)
            return;
        // Has to come before the assignment below, which would drop unpaid rewards.
        PayUnseenLevels(log);
        DataManager.Instance.tmpLevelUpRewards = rewards;
    }

    /// <summary>A level that home has not shown yet fills the tank of who flies on and has too little for it: nobody sells him fuel that is his. Only once.</summary>
    public static void FillTankForUnseenLevel()
    {
        var save = DataManager.Instance;
        // Needs both: rewards that still wait and a tank that is not full. Paying empties the
        // list, so a second call returns here.
        if (save.tmpLevelUpRewards is not { Count: > 0 } || save.playerData.staminaInfo.stamina >= save.playerData.maxStamina)
            return;
        PayUnseenLevels(null);
        save.playerData.ResetStaminaInfo();
    }

    private static void PayUnseenLevels(ResourceLogParams? log)
    {
        var save = DataManager.Instance;
        foreach (var unseen in save.tmpLevelUpRewards)
            save.inventoryData.AddStackableItem(unseen.infoId, unseen.quantity, log ?? levelUpReward);
        // What was paid moves to a list of its own, from which it can still be shown. A new list
        // then replaces the waiting one; clearing it would also empty the list that the reply
        // handed over.
        save.paidLevelUpRewards.AddRange(save.tmpLevelUpRewards);
        save.tmpLevelUpRewards = [];
    }

    /// <summary>What was found belongs to the player now, and the score stands beside his best one.</summary>
    public static void TakeCollected(GamePlayManager battle, ItemInfo.ItemID egg, float highScore, ResourceLogParams log)
    {
        var save = DataManager.Instance;
        var tally = battle.collectionInfo;
        // Set before anything is given out, so SaveHaul does not give it a second time if a later
        // step throws.
        tally.isTaken = true;
        tally.highScore = highScore;
        // Only a higher score is a new best; an equal one is not.
        tally.hasBestScore = BattleMode.Current.ScoreOf(tally) > highScore;
        if (egg != ItemInfo.ItemID.none)
            Safely.Do(() => save.inventoryData.eggStoreData.AddEgg(egg, save.mountData.currentMountType));
        // This amount includes the bonuses that were put on the gold.
        if (tally.gold > 0)
            save.inventoryData.AddStackableItem(ItemInfo.ItemID.goldCollected, tally.gold, log);
        foreach (var (token, count) in tally.DictEventTokenCollected)
            save.inventoryData.AddStackableItem(token, count, log);
    }

    /// <summary>When the result cannot be written: what was found is the player's all the same.</summary>
    public static void SaveHaul(GamePlayManager battle)
    {
        var tally = battle.collectionInfo;
        // Without a reply the egg is read from the tally, and the battle's own score goes in as
        // the high score.
        if (!tally.isTaken && !GameSetting.IsDemoShip)
            TakeCollected(battle, WebserviceHelper.EggOf(tally), tally.score, storyReward);
        // Happens in any case, also when nothing was left to take.
        ApplicationManager.enableSave = true;
    }

    private static void AddStars(StoryModeData story, CollectionInfo tally)
    {
        bool killedMost = tally.percentEnemiesKilled >= MapStars.KillsForStar;
        int map = story.currentMapSelected;
        if (story.currentExtraMapSelected >= 0)
        {
            if (story.ListExtraStage.Find(extra => extra.parentMapIndex == map) is not { } record)
                return;
            // Fills the list up to the stage that was flown: with one entry and stage index 2, two
            // are added, and index 2 exists.
            while (record.extraStageStarsData.Count <= story.currentExtraMapSelected)
                record.extraStageStarsData.Add(new());
            int extraBefore = story.GetTotalExtraStageStars();
            record.extraStageStarsData[story.currentExtraMapSelected].AddWin(!tally.mountLostHp, killedMost);
            // The difference of the totals before and after AddWin, so a win that brings no new
            // star gives 0.
            story.numChangeStarExtra = story.GetTotalExtraStageStars() - extraBefore;
            story.oldMapSelected = map;
            return;
        }
        story.listStarData[map].AddWin(!tally.mountLostHp, killedMost);
        tally.stars = story.listStarData[map].CountTotalStar();
        // Only a better result goes on. With 2 stars stored and 3 now, the change is 1; otherwise
        // the stored count and numChangeStar stay untouched.
        if (story.stars[map] >= tally.stars)
            return;
        story.numChangeStar = tally.stars - story.stars[map];
        story.stars[map] = tally.stars;
        story.oldMapSelected = map;
    }

    /// <summary>A first clear opens what comes next; false for a replay.</summary>
    private static bool MoveOn(DataManager save, StoryModeData story)
    {
        if (story.currentExtraMapSelected >= 0)
        {
            var record = story.ListExtraStage.Find(extra => extra.parentMapIndex == story.currentMapSelected);
            // Only a win on the newest extra stage opens the next. The method returns false either
            // way, so an extra stage does not fill the gift box.
            if (record?.currentExtraStage == story.currentExtraMapSelected)
                record.currentExtraStage++;
            return false;
        }
        // A map that was won before opens nothing.
        if (story.currentMapSelected != story.currentMap)
            return false;
        story.currentMap++;
        // Selects the map that was just opened, so code after MoveOn no longer finds the flown one
        // in currentMapSelected.
        story.Select(story.currentMap);
        Safely.Do(save.OnIncreaseMap);
        if (story.lastCurrentStage < story.currentStage)
            save.remindRatingData.forcedRemind = true;
        if (save.isInGamePlayTutorial)
            save.ChangeToNextTutorialStage();
        return true;
    }

    /// <summary>
    /// Writes into the result it was given and returns it with its own type, so calls can be
    /// nested. The tally is shared, not copied: later changes to it show in the result.
    /// </summary>
    public static T Fill<T>(T result, GamePlayManager battle) where T : DataSubmitScore
    {
        result.mainMountDetail = battle.playerManager.mainMountDetail;
        result.mainPetLeftDetail = battle.playerManager.mainPetLeftDetail;
        result.mainPetRightDetail = battle.playerManager.mainPetRightDetail;
        result.gamePlayCollectInfo = battle.collectionInfo;
        result.canShowPet = battle.currentGamePlayInfo.canSummonMyPets;
        return result;
    }
}
