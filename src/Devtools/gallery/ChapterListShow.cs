/*
 * Fills the list with the current chapter's maps and writes each click on it into a text.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The maps of the chapter that the player has come to, as a list.</summary>
public sealed class ChapterListShow : Component
{
    private UIMapList_Controller list;
    private Text last;

    protected override void OnStarted()
    {
        var story = DataManager.Instance.storyModeData;
        // The list counts from 0 within the chapter, the story across all chapters: if first is 8,
        // current map 10 is handed over as 2, and a click on 2 adds 8 again.
        int first = story.GetMapIndexByStageIndexAndSubMapIndex(story.currentStage, 0);
        list.callbackOnClickButtonBattle = map => last.Content = $"Fly {FBUtils.StageLabel(first + map)}";
        list.callbackOnClickDetail = map => last.Content = $"Who waits in {FBUtils.StageLabel(first + map)}?";
        int maps = GameInformation.instance.mapStoryModeInfo.listStageInfo[story.currentStage].mapInfoPath.Count;
        list.StartShow([.. Enumerable.Range(first, maps).Select(story.KnownMap)], story.currentMap - first, story.currentStage);
    }
}
