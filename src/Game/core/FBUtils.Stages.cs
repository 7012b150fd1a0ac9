using Cindertide.Engine;

namespace Cindertide.Game;

public static partial class FBUtils
{
    /// <summary>"Unlocks at stage 3-4", for a story map counted over all chapters.</summary>
    public static string GetUnlockAtStageTextShort(int targetStage) =>
        $"{Terms.Get("UI/Unlock at")} {SafeStringFormat(Terms.Get("Dungeons/Stage"), StageLabel(targetStage))}";

    /// <summary>Names the map that has to be won first.</summary>
    public static string GetUnlockAtStageText(int targetStage) => SafeStringFormat(Terms.Get("Tutorial/ClearStage15"), StageLabel(targetStage - 1));

    /// <summary>Chapter and map as players count them: "3-4".</summary>
    public static string StageLabel(int mapIndex)
    {
        var story = DataManager.Instance.storyModeData;
        return $"{story.GetStageIndexByMapIndex(mapIndex) + 1}-{story.GetSubMapIndexByMapIndex(mapIndex) + 1}";
    }

    /// <summary>Of the stages beside a map: "3-A".</summary>
    public static string ExtraStageLabel(int mapIndex)
    {
        var story = DataManager.Instance.storyModeData;
        int chapter = story.GetStageIndexByMapIndex(mapIndex);
        int place = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter].GetExtraMapIndex(story.GetSubMapIndexByMapIndex(mapIndex));
        return $"{chapter + 1}-{ConvertNumToCharacter(place + 1)}";
    }
}
