using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The isles of one chapter, the way from map to map, what lies beside it, and the gate to the next chapter.</summary>
public sealed class UIStoryMode_WorldMap_ChapterController : Component
{
    /// <summary>Seconds before the first map springs up, and between neighbours.</summary>
    private const float AppearDelay = 0.25f, AppearStep = 0.1f;

    /// <summary>From a map, a rock with a chest or a gate to what it stands on.</summary>
    private static readonly Vector2 underMap = new(0, -40), underBoss = new(0, 30), belowGate = new(0, -112);

    private List<Image> isles = [];
    private List<UIStoryMode_WorldMap_MapItem_Controller> maps = [];

    /// <summary>The way i leads to map i; the last one to the gate.</summary>
    private List<StoneWay> ways = [];

    /// <summary>Ends of the way: above the gate of the chapter below, and before the own one.</summary>
    private RectFrame entry, gateFoot;

    private UIStoryMode_WorldMap_StageLocker_Controller stageLocker;
    private UIStoryMode_WorldMap_InstantRewardView instantReward;
    private UIStoryMode_WorldMap_NodeRewardView nodeReward;
    private Template extraPathPrefab;
    private SceneObject extraPathHolder;
    private List<UIExtraPath> extraPaths = [];

    private UIStoryMode_Controller storyModeController;
    private BackgroundRoadData way;

    public int Index { get; private set; } = -1;

    public IReadOnlyList<UIStoryMode_WorldMap_MapItem_Controller> Maps => maps;

    public UIStoryMode_WorldMap_StageLocker_Controller Gate => stageLocker;

    /// <summary>The first side isle of a map; null without one.</summary>
    public UIStoryMode_WorldMap_ExtraMapItem_Controller? ExtraItemOf(int map) => extraPaths.Find(path => path.Object.Active && path.Item.mapIndex == map)?.Item;

    /// <param name="before">Of the chapter below; null for the first one.</param>
    public void Show(int chapter, BackgroundRoadData road, BackgroundRoadData? before, ChapterLook look, UIStoryMode_Controller storyMode)
    {
        (storyModeController, way) = (storyMode, road);
        if (chapter != Index)
        {
            Index = chapter;
            Arrange(road, before, look);
        }
        Refresh();
    }

    /// <summary>Shows what the player has reached by now.</summary>
    public void Refresh()
    {
        var story = DataManager.Instance.storyModeData;
        int first = story.GetMapIndexByStageIndexAndSubMapIndex(Index, 0);
        for (int i = 0; i < maps.Count; i++)
        {
            maps[i].Show(first + i, storyModeController);
            ways[i].IsLit = story.CanPlay(first + i);
        }
        bool hasNext = Index < GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode - 1;
        ways[^1].Object.Active = stageLocker.Object.Active = hasNext;
        if (hasNext)
        {
            ways[^1].IsLit = story.currentStage > Index;
            stageLocker.Show(Index + 1, storyModeController);
        }
        instantReward.Show(Index);
        nodeReward.Show(first + maps.Count - 2);
        ShowExtras(first);
    }

    /// <summary>Everything springs up, what is near a map first.</summary>
    public void Appear(int nearest)
    {
        foreach (var map in maps)
            map.Appear(AppearDelay + AppearStep * Math.Abs(map.mapIndex - nearest));
        foreach (var path in extraPaths)
        {
            if (path.Object.Active)
                path.Item.Appear(AppearDelay + AppearStep * (1 + Math.Abs(path.Item.mapIndex - nearest)));
        }
    }

    private void Arrange(BackgroundRoadData road, BackgroundRoadData? before, ChapterLook look)
    {
        float middle = Object.Frame!.Width / 2;
        for (int i = 0; i < maps.Count; i++)
        {
            bool isBoss = i == maps.Count - 1;
            maps[i].Object.Frame!.AnchoredPosition = road.maps[i];
            isles[i].Frame.AnchoredPosition = road.maps[i] + (isBoss ? underBoss : underMap);
            isles[i].Picture = isBoss ? look.IsleOfBoss : look.IsleOf(i);
            // What stands tall on an isle is at the outer edge.
            isles[i].FlipX = i % 2 == 1 ^ road.maps[i].X > middle;
        }
        maps[^1].Boss = look.Boss;
        stageLocker.Object.Frame!.AnchoredPosition = road.gate;
        gateFoot.AnchoredPosition = road.gate + belowGate / 2;
        instantReward.Object.Frame!.AnchoredPosition = road.gift;
        nodeReward.Object.Frame!.AnchoredPosition = road.wayside;
        ways[0].Object.Active = before != null;
        if (before != null)
        {
            entry.AnchoredPosition = before.gate - new Vector2(0, Object.Frame.Height);
            ways[0].Lay(entry, maps[0].Object.Frame);
        }
        for (int i = 1; i < maps.Count; i++)
            ways[i].Lay(maps[i - 1].Object.Frame, maps[i].Object.Frame);
        ways[^1].Lay(maps[^1].Object.Frame, gateFoot);
    }

    /// <summary>Each side isle has its place in the chapter, whatever map it belongs to.</summary>
    private void ShowExtras(int first)
    {
        var metas = GameInformation.instance.mapStoryModeInfo.listStageInfo[Index].metaDataInfos;
        int count = 0;
        for (int i = 0; i < metas.Count; i++)
        {
            for (int extra = 0; extra < metas[i].TotalExtraMap && count < way.extras.Count; extra++, count++)
            {
                if (extraPaths.Count == count)
                    extraPaths.Add(extraPathPrefab.Instantiate<UIExtraPath>(extraPathHolder));
                extraPaths[count].Object.Active = true;
                extraPaths[count].Load(maps[i].Object.Frame, way.extras[count], first + i, extra, storyModeController);
            }
        }
        for (; count < extraPaths.Count; count++)
            extraPaths[count].Object.Active = false;
    }
}

/// <summary>A stage beside the main way: its isle, and the stones that lead there from the map that opens it.</summary>
public sealed class UIExtraPath : Component
{
    private sealed class Roads
    {
        public bool AreHidden;
    }

    private StoneWay way;
    private UIStoryMode_WorldMap_ExtraMapItem_Controller item;

    /// <summary>In place of a stage that nobody shall know before it opens.</summary>
    private SceneObject goHidden;

    /// <summary>No way to a side isle is shown, for pictures of the map.</summary>
    public static bool isBlockShowRoad { get => World.Current.Get<Roads>().AreHidden; set => World.Current.Get<Roads>().AreHidden = value; }

    public UIStoryMode_WorldMap_ExtraMapItem_Controller Item => item;

    public void Load(RectFrame? parent, Vector2 place, int map, int extraMapIndex, UIStoryMode_Controller? storyMode)
    {
        Object.Frame!.AnchoredPosition = place;
        way.Lay(parent, item.Object.Frame);
        item.extraMapIndex = extraMapIndex;
        item.Show(map, storyMode);
        way.IsLit = item.IsUnlocked;
        goHidden.Active = !item.Object.Active;
        way.Object.Active = item.IsUnlocked && !isBlockShowRoad;
    }
}
