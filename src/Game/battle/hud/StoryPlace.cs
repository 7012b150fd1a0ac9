using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where in the story a battle is.</summary>
public static class StoryPlace
{
    /// <summary>The wave that the player faces, and how many the map has; none where they never end.</summary>
    public static (int Wave, int Total) Waves(GamePlayManager battle)
    {
        int total = BattleMode.Current.CountsWaves ? battle.currentGamePlayInfo.GetTotalWaveThisStage() : 0;
        return total > 0 ? (Math.Clamp(battle.waveManager?.indexWave ?? 1, 1, total), total) : default;
    }

    /// <summary>The map's number and name; a stage beside a map has its own.</summary>
    public static string Name(int map, bool isExtra)
    {
        var story = DataManager.Instance.storyModeData;
        int chapter = story.GetStageIndexByMapIndex(map);
        if (chapter < 0)
            return "";
        return isExtra ? $"{FBUtils.ExtraStageLabel(map)}  {Terms.Get(story.KnownMap(map).MapExtraInfos[0].nameTerm)}" : $"{FBUtils.StageLabel(map)}  {MapStoryModeInfo.NameOf(map)}";
    }
}
