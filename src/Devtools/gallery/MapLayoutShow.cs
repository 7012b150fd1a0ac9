using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A map as its wireframe wants it, with a stage in each place: those of the way, one of a story beside it, and one that stands aside.</summary>
public sealed class MapLayoutShow : Component
{
    private UIStoryMode_WorldMap_Custom tool;
    private SceneObject stages, isles, chests;
    private Template stage, subStory, sideMap, chest;

    protected override void OnStarted()
    {
        var story = DataManager.Instance.storyModeData;
        int first = Enumerable.Range(0, story.currentMap).First(map => story.KnownMap(map).MapExtraInfos.Count > 0);
        int count = tool.GridMap.Sum(grid => grid.Blocks.Count(block => block.type == MapDesignTool.BlockType.NormalStage));
        for (int i = 0; i < count; i++)
            Made<UIStoryMode_WorldMap_MapItem_Controller>(stage, stages).Show(first + i, null);
        tool.RePositionStoryStage();

        var places = isles.Children.ToList();
        var path = Made<UIExtraPath>(subStory, isles);
        path.Load(stages.Children[1].Frame, places[0].Frame!.AnchoredPosition, first, 0, null);
        ((UIStoryMode_WorldMap_SubStoryMapItem)path.Item).StayUntil(DateTimeHelper.Instance.GetTimeNow().AddMinutes(1));

        var side = Made<UIStoryMode_WorldMap_SideMapItem_Controller>(sideMap, isles);
        side.sideMapIndex = first + count;
        side.Show(first, null);
        side.Object.Frame!.AnchoredPosition = places[1].Frame!.AnchoredPosition;
        side.Appear();

        foreach (var place in chests.Children.ToList())
            Made<RectFrame>(chest, chests).AnchoredPosition = place.Frame!.AnchoredPosition;
    }

    /// <summary>Its place counts from the lower left corner.</summary>
    private static T Made<T>(Template template, SceneObject holder) where T : Component
    {
        var made = template.Instantiate<T>(holder);
        made.Object.Frame!.AnchorMin = made.Object.Frame.AnchorMax = default;
        return made;
    }
}
