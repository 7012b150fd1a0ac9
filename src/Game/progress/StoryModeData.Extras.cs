/*
 * Answers which extra maps and way rewards a map has, and keeps the player's records of them.
 * Questions about content go through MetaAt, which turns an index outside the story into null and
 * so into "no". Records are made at the first request, so even asking can add one to the lists.
 */
namespace Cindertide.Game;

// Extra maps beside those of the story, and rewards on the way from one map to the next.
public partial class StoryModeData
{
    /// <summary>They open one after another once their main map is cleared.</summary>
    public bool IsExtraStageUnlocked(int mapIndex, int extra)
    {
        if (mapIndex < 0 || mapIndex >= currentMap)
            return false;
        var record = ListExtraStage.Find(data => data.parentMapIndex == mapIndex);
        // Reached only for a cleared map, so no record arises here for one still ahead.
        if (record == null)
            ListExtraStage.Add(record = new() { parentMapIndex = mapIndex });
        // With currentExtraStage at 1, extras 0 and 1 are open and 2 is not.
        return record.currentExtraStage >= extra;
    }

    public bool IsContainExtraMap(int mapIndex) => MetaAt(mapIndex) is { IsContainExtraMap: true };

    public int FindNextMapIndexContainExtraMap(int currentMapIndex)
    {
        for (int map = currentMapIndex + 1; map < TotalMaps; map++)
        {
            if (IsContainExtraMap(map))
                return map;
        }
        return -1;
    }

    public bool IsContainNextNodeReward(int mapIndex) => MetaAt(mapIndex) is { nextNodeReward.Count: > 0 };

    public NodeRewardData GetOrCreateNodeRewardData(int mapIndex)
    {
        // parentStageId is compared with a map's index, not a chapter's.
        var record = ListNodeRewards.Find(data => data.parentStageId == mapIndex);
        if (record == null)
            ListNodeRewards.Add(record = new() { parentStageId = mapIndex });
        return record;
    }

    private MapInfoMetaData? MetaAt(int mapIndex) =>
        mapIndex < 0 || mapIndex >= TotalMaps ? null
        : GameInformation.instance.mapStoryModeInfo.GetMapInfoMetaData(GetStageIndexByMapIndex(mapIndex), GetSubMapIndexByMapIndex(mapIndex));
}
