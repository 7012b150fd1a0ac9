using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The dives of a region as a small map: a way from below, something beside one of them, and the gate to the next region.</summary>
public sealed class UIMapList_Controller_WorldMap : Component
{
    /// <summary>Also says whether the map beside that one is meant.</summary>
    public Action<int, bool> callbackOnClickButtonBattle;

    public Action OnButtonResetHandler;

    private MapLayoutReader mapLayoutReader;

    /// <summary>One for each map, from the first.</summary>
    private List<UIMapListItem_Controller_SubmarineVolcano> listItem = [];

    private UIMapListItem_Controller_SubmarineVolcano extraItem;
    private Button buttonReset;
    private Image imgReset;
    private Picture sprResetLocked, sprResetOpen;

    /// <summary>In the open gate.</summary>
    private SceneObject swirl;

    /// <summary>Lines from each map to the next, and from the last one to the gate.</summary>
    private List<StoneWay> listLines = [];

    private StoneWay extraLine;

    public void StartShow(DungeonEvent_SubmarineVolcano_Data run)
    {
        int parent = run.SideDoor;
        mapLayoutReader.LoadMap(GameInformation.instance.mapSubmarineVolcanoInfo.GetMapLayout(run.mapLayout));
        mapLayoutReader.RePositionStoryStage([.. listItem.Select(item => item.Object), buttonReset.Object]);
        if (parent >= 0)
            extraItem.Object.Frame!.AnchoredPosition = mapLayoutReader.PlaceBeside(parent);
        for (int i = 0; i < listItem.Count; i++)
        {
            int map = i;
            listItem[i].Show(run.MapAt(i), run.NameOf(i), isCleared: i < run.currentMap, isOpen: i == run.currentMap, () => callbackOnClickButtonBattle(map, false));
            listLines[i].Lay(listItem[i].Object.Frame, i + 1 < listItem.Count ? listItem[i + 1].Object.Frame : buttonReset.Object.Frame);
            listLines[i].IsLit = i < run.currentMap;
        }
        extraItem.Object.Active = extraLine.Object.Active = parent >= 0;
        if (parent >= 0)
        {
            extraItem.Show(run.ExtraAt(parent), run.NameOf(parent, isBeside: true), run.listExtraStatusPassed[parent], run.CanPlayExtra(parent), () => callbackOnClickButtonBattle(parent, true));
            extraLine.Lay(listItem[parent].Object.Frame, extraItem.Object.Frame);
            extraLine.IsLit = parent < run.currentMap;
        }
        bool isDone = run.currentMap >= listItem.Count;
        imgReset.Picture = isDone ? sprResetOpen : sprResetLocked;
        swirl.Active = isDone;
        buttonReset.Click = OnButtonResetHandler;
    }
}

/// <summary>One dive: who waits there, dizzy when beaten, in the dark as long as nobody comes by.</summary>
public sealed class UIMapListItem_Controller_SubmarineVolcano : Component
{
    private Image bossAvatar;
    private SceneObject vfxStunBoss;
    private Image imgNode;
    private Picture sprCleared, sprOpen, sprLocked;
    private Text textFloorLevel;
    private SceneObject panelCleared;
    private SceneObject light;
    private Button buttonBattle;
    private Color shadow = Color.Clear;

    /// <summary>It hides who waits there until he is beaten.</summary>
    private Picture? chest;

    /// <summary>Whoever could go there should see it.</summary>
    private SceneObject? badge;

    public void Show(MapInfo? map, string number, bool isCleared, bool isOpen, Action play)
    {
        textFloorLevel.Content = number;
        imgNode.Picture = isCleared ? sprCleared : isOpen ? sprOpen : sprLocked;
        panelCleared.Active = vfxStunBoss.Active = isCleared;
        light.Active = isOpen;
        bool isHidden = chest != null && !isCleared;
        var (kind, element) = map!.Leader;
        (bossAvatar.Picture, bossAvatar.Palette) = isHidden ? (chest, "") : (kind?.bigAvatar, element.Palette());
        badge?.Active = isOpen;
        bossAvatar.Tint = isOpen ? Color.Clear : isCleared ? shadow.Faded(0.5f) : shadow;
        buttonBattle.Click = play;
    }
}
