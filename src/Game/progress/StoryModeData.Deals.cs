/*
 * Turns the story's rewards into deals, each with its goods, a check of what is left and an action
 * that marks it as taken. The listing walks chapter gifts, finds behind maps, then the chests of
 * the main and the extra stars, and yields a deal even when nothing is left of it. Left and Mark
 * are closures over the saved record, so a deal that is kept sees later progress and claims.
 */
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
        // Leaves before a record is made for a map without a reward, and guarantees the metadata
        // that is read below with "!".
        if (!IsContainNextNodeReward(map))
            return null;
        var find = GetOrCreateNodeRewardData(map);
        // Cleared means that currentMap has moved past it: the find of map 4 opens when currentMap
        // is 5.
        return new("map-find", map)
        {
            Goods = GameInformation.instance.mapStoryModeInfo.GetMapInfoMetaData(GetStageIndexByMapIndex(map), GetSubMapIndexByMapIndex(map))!.nextNodeReward,
            Left = () => currentMap > map && !find.isClaimed ? 1 : 0,
            Mark = () => find.isClaimed = true,
            Log = new("story-mode", "node-reward", "claim-reward"),
        };
    }

    /// <summary>One of the chapter's chests.</summary>
    /// <param name="isExtra">For the stars of the isles beside the way.</param>
    public Deal StarChest(ChapterRewardUnlockData record, int place, bool isExtra)
    {
        // The record's ID serves as an index into Chapters, so it must lie within that list.
        var chests = isExtra ? Chapters[record.ID].ListRewardExtraChest : Chapters[record.ID].ListRewardChest;
        string kind = isExtra ? "chapter-reward-extra" : "chapter-reward";
        // The second chest of record 2 gets the key "2.1" in both lists; only the kind tells them
        // apart. A place without a chest gets empty goods.
        return new(kind, $"{record.ID}.{place}")
        {
            Goods = chests.ElementAtOrDefault(place)?.Rewards ?? [],
            Left = () => record.IsReady(place) ? 1 : 0,
            Mark = () => record.Claim(isExtra, place),
            Log = new(kind, "null", "claim-reward", "null"),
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
        foreach (bool isExtra in new[] { false, true })
        {
            // Walks a copy, so the list may change while the caller is still between two deals.
            foreach (var record in (isExtra ? story.ListChapterRewardExtraUnlockData : story.ListChapterRewardUnlockData).ToList())
            {
                for (int place = 0; place < record.IsOpened.Count; place++)
                    yield return story.StarChest(record, place, isExtra);
            }
        }
    }

    static void IDeals.Prepare() => DataManager.Instance.storyModeData.CheckForRewardChestCanUnlock();
}
