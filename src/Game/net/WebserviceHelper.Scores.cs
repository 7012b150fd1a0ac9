namespace Cindertide.Game;

// The results of battles. They are judged here and now; the caller moves the story on.
public partial class WebserviceHelper
{
    private static readonly ResourceLogParams storyReward = new("story-mode", "post-score", "claim-reward");

    /// <summary>Keeps the best score and grants the rewards of a first clear.</summary>
    public virtual void PostScoreStoryMode(CollectionInfo tally, bool isWin, ServiceAnswer<WSPostScoreStoryModeResponse> answer)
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
        if (isWin)
        {
            int level = save.playerData.level;
            if (FirstClearRewards(story) is { } rewards)
                reply.rewards = ClaimRewardHelper.Instance.StartClaimReward(rewards, true, null, storyReward);
            if (save.playerData.level > level)
            {
                var levels = Enumerable.Range(level + 1, save.playerData.level - level);
                reply.levelUpRewards = [.. levels.SelectMany(reached => GameInformation.instance.levelUpInfos.GenerateLevelUpReward(reached, save.mountData.originalMountType))];
            }
            reply.promptIap = PackOfTrialShip(story.mapInfoSelected);
        }
        answer?.Invoke(true, null, reply);
        DataManager.Save(true, false);
    }

    public void PostScore(CollectionInfo tally, ServiceAnswer<WSPostScoreResponse> answer)
    {
        var save = DataManager.Instance;
        save.todayGamePlayCount++;
        answer?.Invoke(true, null, new() { highScore = save.bestScoreInWeek2, egg = EggOf(tally) });
        DataManager.Save(true, false);
    }

    private static ItemInfo.ItemID EggOf(CollectionInfo tally) =>
        tally.numberOfEgg > 0 && DataManager.Instance.inventoryData.eggStoreData.numberOfEmptySlot > 0 ? tally.eggType : ItemInfo.ItemID.none;

    /// <summary>Null for a replay.</summary>
    private static List<WSRewardData> FirstClearRewards(StoryModeData story)
    {
        if (GameSetting.IsDemoShip)
            return null;
        if (story.currentExtraMapSelected < 0)
            return story.currentMapSelected == story.currentMap ? story.mapInfoSelected.GetRewards() : null;
        var extra = story.ListExtraStage.Find(record => record.parentMapIndex == story.currentMapSelected);
        return extra?.currentExtraStage == story.currentExtraMapSelected ? story.mapInfoSelected.MapExtraInfos[extra.currentExtraStage].GetRewards() : null;
    }

    private static string PackOfTrialShip(MapInfo map)
    {
        var ship = map?.ShipTrialType ?? IMountInfo.MountType.None;
        bool isOwned = DataManager.Instance.mountData.GetMountDetail(ship) is { hasSummoned: true };
        return ship == IMountInfo.MountType.None || isOwned ? "" : DOListShip.Instance.GetMountInfo(ship)?.iapProductID ?? "";
    }
}
