namespace Cindertide.Game;

// Stars of maps, of whole chapters and of extra maps.
public partial class StoryModeData
{
    public int GetTotalStars() => stars.Sum();

    public int GetTotalStarAtIndexMap(int indexMap) => At(stars, indexMap);

    public int GetTotalStarAtSubMapAndStage(int indexStage, int indexSubMap) => GetTotalStarAtIndexMap(GetMapIndexByStageIndexAndSubMapIndex(indexStage, indexSubMap));

    public StoryModeStarData? GetStarDataAtSubMapAndStage(int indexStage, int indexSubMap) =>
        GetMapIndexByStageIndexAndSubMapIndex(indexStage, indexSubMap) is >= 0 and var map ? listStarData.ElementAtOrDefault(map) : null;

    public int GetTotalStarAtIndexStage(int indexStage)
    {
        int first = GetMapIndexByStageIndexAndSubMapIndex(indexStage, 0);
        return first < 0 ? 0 : stars.Skip(first).Take(Chapters[indexStage].mapInfoPath.Count).Sum();
    }

    /// <summary>Of each map's extra maps only the first one counts.</summary>
    public int GetTotalExtraStageStars() =>
        ListExtraStage.Where(extra => !extra.ObsoleteStage && extra.extraStageStarsData.Count > 0).Sum(extra => extra.extraStageStarsData[0].CountTotalStar());

    public StoryModeStarData? GetStarDataAtExtraStage(int parentMapIndex, int extraMapIndex) =>
        ListExtraStage.Find(extra => extra.parentMapIndex == parentMapIndex) is { ObsoleteStage: false } record
        && extraMapIndex >= 0 && extraMapIndex < record.extraStageStarsData.Count ? record.extraStageStarsData[extraMapIndex] : null;

    public int GetTotalStarAtExtraStage(int parentMapIndex, int extraMapIndex) => GetStarDataAtExtraStage(parentMapIndex, extraMapIndex)?.CountTotalStar() ?? 0;

    public bool IsPassedMap(int mapIndex) => GetTotalStarAtIndexMap(mapIndex) > 0;

    /// <summary>Won maps that lack stars, the easiest ones first. Where a try has brought nothing, another map comes before the next one.</summary>
    public IEnumerable<int> MapsWithStarsLeft =>
        Enumerable.Range(0, Math.Clamp(currentMap, 0, stars.Count)).Where(map => stars[map] < 3).OrderBy(map => listStarData[map].NextGoal == 1).ThenBy(GetEnterLevelCounter);

    /// <summary>The first map that lacks a star; -1 when none does.</summary>
    public int StoryMode_FindFarestMapMissStar() => stars.FindIndex(count => count < 3);

    /// <summary>The last cleared map that lacks a star; -1 when none does.</summary>
    public int LastNotEnoughStarMap => stars.Take(currentMap).ToList().FindLastIndex(count => count < 3);
}
