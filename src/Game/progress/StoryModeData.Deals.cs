namespace Cindertide.Game;

// What waits on the world map: gifts of chapters, finds on the way, chests for stars.
public partial class StoryModeData : IDeals
{
    /// <summary>For whoever has opened the chapter. Null without one.</summary>
    public Deal? ChapterGift(int chapter) => ListChapterRewardUnlockData.Find(record => record.ID == chapter)?.instantReward is { rewards.Count: > 0 } gift ? new("chapter-gift", chapter)
    {
        Goods = gift.rewards,
        Left = () => chapter <= lastCurrentStage && !gift.isClaimed ? 1 : 0,
        Mark = () => gift.isClaimed = true,
        Log = new("story-mode", "chapter-map-reward", "claim-reward"),
    } : null;

    /// <summary>It lies behind the map. Null without one.</summary>
    public Deal? FindBehind(int map)
    {
        if (!IsContainNextNodeReward(map))
            return null;
        var find = GetOrCreateNodeRewardData(map);
        return new("map-find", map)
        {
            Goods = GameInformation.instance.mapStoryModeInfo.GetMapInfoMetaData(GetStageIndexByMapIndex(map), GetSubMapIndexByMapIndex(map)).nextNodeReward,
            Left = () => currentMap > map && !find.isClaimed ? 1 : 0,
            Mark = () => find.isClaimed = true,
            Log = new("story-mode", "node-reward", "claim-reward"),
        };
    }

    /// <summary>The first chest of the chapter that the player has not opened.</summary>
    /// <param name="isExtra">For the stars of the isles beside the way.</param>
    public Deal StarChest(ChapterRewardUnlockData record, bool isExtra)
    {
        var chests = isExtra ? Chapters[record.ID].ListRewardExtraChest : Chapters[record.ID].ListRewardChest;
        return new(isExtra ? "chapter-reward-extra" : "chapter-reward", record.ID)
        {
            Goods = chests.ElementAtOrDefault(record.CurrentUnlocked())?.Rewards ?? [],
            Left = record.CountUnlocked,
            Mark = () => record.Claim(isExtra),
        };
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var story = DataManager.Instance.storyModeData;
        for (int chapter = 0; chapter < Chapters.Count; chapter++)
        {
            if (story.ChapterGift(chapter) is { } gift)
                yield return gift;
        }
        for (int map = 0; map < GameInformation.instance.mapStoryModeInfo.TotalMaps; map++)
        {
            if (story.FindBehind(map) is { } find)
                yield return find;
        }
        foreach (var record in story.ListChapterRewardUnlockData.ToList())
            yield return story.StarChest(record, isExtra: false);
        foreach (var record in story.ListChapterRewardExtraUnlockData.ToList())
            yield return story.StarChest(record, isExtra: true);
    }

    static void IDeals.Prepare() => DataManager.Instance.storyModeData.CheckForRewardChestCanUnlock();
}
