using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The maps of a mode one after another: won, open, closed. The open one comes into view.</summary>
public sealed class UIMapList_Controller : Component
{
    /// <summary>Seconds between two rows that slide in.</summary>
    private const float Pause = 0.05f;

    /// <summary>Into the open map.</summary>
    public Action<int> callbackOnClickButtonBattle;

    /// <summary>Who waits there?</summary>
    public Action<int> callbackOnClickDetail;

    private ScrollView scrollRect;
    private Template assetListItem;

    /// <summary>The first map lies at the foot, and the way leads up.</summary>
    private bool isClimbed;

    /// <summary>Stands behind the last map when all are won.</summary>
    private SceneObject end;

    private readonly List<UIMapListItem_Controller> listItem = [];
    private RoutineSlot showing;

    /// <summary>The map that has come into view. As long as it is the open one, the list stays where the player has left it.</summary>
    private (int Chapter, int Map)? led;

    /// <param name="current">The next one to play; as many as there are maps when all are won.</param>
    /// <param name="chapter">Of the story; -1 for the maps of a mode. Those of the story show their stars, and can be flown again.</param>
    public void StartShow(IReadOnlyList<MapInfo> maps, int current, int chapter = -1)
    {
        while (listItem.Count < maps.Count)
            AddItem();
        end.Active = current >= maps.Count;
        if (isClimbed)
            end.MoveToBack();
        else
            end.MoveToFront();
        for (int i = 0; i < listItem.Count; i++)
        {
            listItem[i].Object.Active = i < maps.Count;
            if (i < maps.Count)
                listItem[i].Show(maps[i], i, current, chapter, callbackOnClickButtonBattle, callbackOnClickDetail);
        }
        if (led != (chapter, current))
            showing.Restart(this, SlideIn(maps.Count, chapter, current));
    }

    /// <summary>When the maps are shown next they slide in, and the open one comes into view.</summary>
    public void BeginAnew() => led = null;

    /// <inheritdoc cref="TemplateRows.Making"/>
    public IEnumerable<Action> Making(int count)
    {
        while (listItem.Count < count)
            yield return AddItem;
    }

    private void AddItem()
    {
        listItem.Add(assetListItem.Instantiate<UIMapListItem_Controller>(scrollRect.Content.Object));
        if (isClimbed)
            listItem[^1].Object.MoveToBack();
    }

    private IEnumerator SlideIn(int count, int chapter, int current)
    {
        led = null;
        for (int i = 0; i < count; i++)
            listItem[i].SlideIn(i * Pause);
        scrollRect.Content.RebuildNow();
        scrollRect.Center(listItem[isClimbed ? 0 : count - 1].Object.Frame!, atOnce: true);
        yield return Wait.RealSeconds(count * Pause);
        if (end.Active)
            scrollRect.Center(end.Frame!);
        else if (current >= 0)
            scrollRect.Center(listItem[current].Object.Frame!);
        led = (chapter, current);
    }
}

/// <summary>One map of a <see cref="UIMapList_Controller"/>. The open one is larger and holds the way into it.</summary>
public sealed class UIMapListItem_Controller : Component
{
    /// <summary>Seconds, and the way from the right edge.</summary>
    private const float Slide = 0.2f, Distance = 768;

    private const int MostStars = 3;

    private RectFrame panelContent;
    private SceneObject panelClosed, panelOpen;
    private List<Text> textFloorLevel = [];
    private Image imgFloor;
    private Image imgNumber;
    private Picture sprCleared, sprLocked;
    private SceneObject panelCleared, panelLocked;
    private UIMonserList_Controller monsterList;
    private UIRewardList_Controller rewardList, rewardListOpen;
    private Button buttonBattleHighlighted, buttonDetail;

    /// <summary>Only those of the story have them.</summary>
    private UIStarList? startList;

    private Button? buttonBattle;

    /// <summary>Lies over a floor that nobody has seen yet.</summary>
    private Color shadow = Color.Clear;

    private float height, heightOpen;

    public void Show(MapInfo map, int index, int current, int chapter, Action<int> play, Action<int> tell)
    {
        bool isOpen = index == current;
        panelOpen.Active = isOpen;
        panelClosed.Active = !isOpen;
        Object.Frame!.Height = isOpen ? heightOpen : height;
        foreach (var text in textFloorLevel)
            text.Content = chapter < 0 ? FBUtils.SafeStringFormat("{0}", index + 1) : $"{chapter + 1}-{index + 1}";
        if (isOpen)
        {
            monsterList.Show(map.listEnemyInfo);
            rewardListOpen.Show(map.GetRewards(), isCleared: false);
            buttonBattleHighlighted.Caption = Markup.Priced(Terms.Get("UI/Battle"), Markup.Amount(ItemInfo.ItemID.stamina, map.staminaCost));
            buttonBattleHighlighted.Click = () => play?.Invoke(index);
            buttonDetail.Click = () => tell?.Invoke(index);
            return;
        }
        bool isCleared = index < current;
        panelCleared.Active = isCleared && startList == null;
        panelLocked.Active = !isCleared;
        imgFloor.Tint = isCleared ? Color.Clear : shadow;
        imgNumber.Picture = isCleared ? sprCleared : sprLocked;
        if (startList == null || buttonBattle == null)
        {
            rewardList.Show(map.GetRewards(), isCleared);
            return;
        }
        startList.Object.Active = buttonBattle.Object.Active = isCleared;
        var story = DataManager.Instance.storyModeData;
        startList.StartShow(MostStars);
        startList.amount = story.GetTotalStarAtSubMapAndStage(chapter, index);
        startList.StartRefreshNew();
        buttonBattle.Click = () => play?.Invoke(index);
    }

    public void SlideIn(float delay)
    {
        Tween.KillAll(this);
        panelContent.X = Distance;
        Tween.Value(Distance, 0, Slide, x => panelContent.X = x).After(delay).InRealTime().LinkTo(this);
    }
}
