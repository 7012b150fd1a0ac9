namespace Cindertide.Game;

// The results of battles. They are judged here and now; the caller moves the story on.
public partial class WebserviceHelper
{
    /// <summary>Keeps the best score and grants the rewards of a first clear.</summary>
    public virtual void PostScoreStoryMode(CollectionInfo tally, BattlePromise promise, bool isWin, ServiceAnswer<WSPostScoreStoryModeResponse> answer)
    {
        var save = DataManager.Instance;
        var story = save.storyModeData;
        int map = story.currentMapSelected;
        save.todayGamePlayCount++;
        var reply = new WSPostScoreStoryModeResponse { egg = EggOf(tally) };
        (GameSetting.WinStreakStoryMode, GameSetting.LoseStreakStoryMode) =
            isWin ? (GameSetting.WinStreakStoryMode + 1, 0) : (0, GameSetting.LoseStreakStoryMode + 1);
        if (!GameSetting.IsDemoShip && map >= 0 && map < story.highScore.Count)
        {
            reply.highScore = story.highScore[map];
            story.highScore[map] = MathF.Max(story.highScore[map], tally.score);
        }
        if (isWin && !GameSetting.IsDemoShip && (promise.Rewards.Count > 0 ? promise.RewardsFor(1) : LaterStarRewards(story, tally)) is { } rewards)
        {
            string place = story.currentExtraMapSelected >= 0 ? $"post-score-extra-stage-{story.currentExtraMapSelected}" : $"post-score-{map}";
            Grant(rewards, reply, new("story-mode", place, "claim-reward"));
        }
        if (isWin || GameSetting.IsDemoShip)
            reply.promptIap = PackOfTrialShip(story);
        answer?.Invoke(true, null, reply);
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    /// <summary>The stars multiply what a victory gives, as long as the day has attempts.</summary>
    public virtual void PostScoreDungeonMode(DOShipDungeonV2StageDetail stage, CollectionInfo tally, BattlePromise promise, bool isWin, ServiceAnswer<WSPostScoreShipDungeonV2Response> answer)
    {
        DataManager.Instance.todayGamePlayCount++;
        var data = ShipDungeonV2Storage.Instance.Data;
        var record = data.CurrentShipDungeonV2DungeonStageData;
        var reply = new WSPostScoreShipDungeonV2Response { stars = stage.StarsOf(tally.score, promise), highScore = record.highScore, egg = EggOf(tally) };
        if (isWin && promise.Rewards.Count > 0)
        {
            // Begun yesterday, it was one of yesterday's.
            if (!promise.IsOver)
                data.TodayAttempt--;
            Grant(promise.RewardsFor(reply.stars), reply, new("dungeon", "post-score", "claim-reward"));
        }
        record.highScore = MathF.Max(record.highScore, tally.score);
        answer?.Invoke(true, null, reply);
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    /// <summary>Keeps the best score of the map; a victory pays its rewards and leads to the next one.</summary>
    /// <param name="place">What the log of resources calls the event.</param>
    public virtual void PostScoreEvent(DungeonEventData run, string place, CollectionInfo tally, BattlePromise promise, bool isWin, ServiceAnswer<WSPostScoreDungeonEventResponse> answer)
    {
        DataManager.Instance.todayGamePlayCount++;
        bool isOver = promise.IsOver;
        var reply = new WSPostScoreDungeonEventResponse { egg = EggOf(tally), highScore = run.highScore, isDayEnded = isOver };
        if (!isOver)
            run.highScore = MathF.Max(run.highScore, tally.score);
        if (isWin)
        {
            Grant(promise.RewardsFor(1), reply, new(place, "post-score", "claim-reward"));
            if (!isOver)
                run.MoveOn();
        }
        answer?.Invoke(true, null, reply);
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    public void PostScore(CollectionInfo tally, BattlePromise promise, ServiceAnswer<WSPostScoreResponse> answer)
    {
        var save = DataManager.Instance;
        save.todayGamePlayCount++;
        var reply = new WSPostScoreResponse { highScore = save.leaderboardDataV2.Best(promise.IsOver), egg = EggOf(tally) };
        Safely.Do(() => reply.rewardData = FillGiftBox(tally));
        if (BattleMode.Current is { IsLeague: true } && !promise.IsOver)
            PostBestTeam(BattleMode.Current.ScoreOf(tally));
        answer?.Invoke(true, null, reply);
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    /// <summary>The league gets the best squad.</summary>
    private void PostBestTeam(float score)
    {
        var save = DataManager.Instance;
        if (save.cachedBestTeam == null || score > save.cachedBestTeam.score)
            save.cachedBestTeam = WSLeaderBoardItem.OfPlayer(score);
        PostBestTeam();
    }

    /// <summary>After a league battle, and at home: one that could not be posted waits there.</summary>
    public void PostBestTeam()
    {
        var save = DataManager.Instance;
        var team = save.cachedBestTeam;
        if (team == null || !IsLocal && !DateTimeHelper.Instance.InternetReachability() || DateTimeHelper.Instance.GetTimeNow() >= save.leaderboardDataV2.leagueEndDate)
            return;
        PostScoreOffline(save.playerData.level, team, (isSuccess, _, _) =>
        {
            // Another battle can have been better meanwhile.
            if (isSuccess && DataManager.Instance?.cachedBestTeam == team)
                DataManager.Instance.cachedBestTeam = null;
        });
    }

    /// <summary>Every monster brings the day's gift boxes nearer. A full one is given at once.</summary>
    private static WSEndlessModeRewardData FillGiftBox(CollectionInfo tally)
    {
        var progress = DataManager.Instance.endlessModeRewardData;
        var box = GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo;
        var now = DateTimeHelper.Instance.GetTimeNow();
        var told = new WSEndlessModeRewardData
        {
            limitPoint = box.limitPoint,
            canGetCurrentReward = EndlessModeRewardData.Left > 0,
            rewardAvailableTimeLeft = (int)(now.Date.AddDays(1) - now).TotalSeconds,
        };
        if (!told.canGetCurrentReward)
            return told;
        told.startPoint = progress.currentPoint;
        progress.currentPoint += tally.numMonstersKilled;
        told.endPoint = Math.Min(progress.currentPoint, box.limitPoint);
        if (progress.currentPoint >= box.limitPoint)
        {
            progress.currentPoint = 0;
            DataManager.Instance.dayCounts[DayCounts.GiftBox]++;
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenBattleGiftBox, 1);
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenGameChest, 1);
            told.rewards = ClaimRewardHelper.Instance.StartClaimReward(box.GenerateRewards(), true, null, new("endless-mode", "post-score", "claim-reward"));
        }
        told.canGetMoreReward = EndlessModeRewardData.Left > 0;
        return told;
    }

    /// <summary>
    /// Experience among the rewards can bring a level, which has rewards of its own. A reward that cannot be given must not undo the
    /// victory, which would then be paid again.
    /// </summary>
    private static void Grant(List<WSRewardData> rewards, WSPostScoreStoryModeResponse reply, ResourceLogParams log)
    {
        var save = DataManager.Instance;
        int level = save.playerData.level;
        reply.rewards = [];
        Safely.Do(() => reply.rewards = ClaimRewardHelper.Instance.StartClaimReward(rewards, true, null, log));
        if (save.playerData.level > level)
            reply.levelUpRewards = save.playerData.LevelRewardsSince(level);
    }

    /// <summary>That the battle brings home; none without a free nest.</summary>
    public static ItemInfo.ItemID EggOf(CollectionInfo tally) =>
        tally.numberOfEgg > 0 && DataManager.Instance.inventoryData.eggStoreData.numberOfEmptySlot > 0 ? tally.eggType : ItemInfo.ItemID.none;

    /// <summary>For the stars that a replay adds; null without any.</summary>
    private static List<WSRewardData>? LaterStarRewards(StoryModeData story, CollectionInfo tally)
    {
        if (story.currentExtraMapSelected >= 0)
            return null;
        var had = story.listStarData[story.currentMapSelected].stars;
        int added = MapStars.Of(tally).Where((isWon, star) => isWon && !had[star]).Count();
        return added > 0 ? StoryBattle.PayOfStars(added) : null;
    }

    private static string PackOfTrialShip(StoryModeData story)
    {
        var ship = GameSetting.IsDemoShip ? ShipDemoController.Instance.CurrentDemoShip : story.StageSelected?.ShipTrialType ?? IMountInfo.MountType.None;
        bool isOwned = DataManager.Instance.mountData.GetMountDetail(ship) is { hasSummoned: true };
        return ship == IMountInfo.MountType.None || isOwned ? "" : DOListShip.Instance.GetMountInfo(ship)?.iapProductID ?? "";
    }
}
