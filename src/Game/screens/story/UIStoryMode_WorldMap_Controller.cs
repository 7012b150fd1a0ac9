using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The chapters side by side. It opens where the player's way goes on; a small ship marks the place.</summary>
public sealed class UIStoryMode_WorldMap_Controller : Component
{
    public Action<int> callbackOnChapter;
    public Action<int> callbackOnClickMap;

    private static readonly Vector2 aboveMap = new(0, 84), besideBoss = new(-168, 60);

    private ScrollView scrollView;
    private PageSnap pages;
    private Template chapterPrefab;
    private Image imageIndicator;

    /// <summary>Colours of the isles, one chapter after the other.</summary>
    private List<string> palettes = [];

    private readonly List<UIStoryMode_WorldMap_ChapterController> chapters = [];

    public void Show(int map)
    {
        var story = DataManager.Instance.storyModeData;
        int count = GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode;
        scrollView.Content.Width = count * scrollView.Viewport.Width;
        chapters.Show(count, chapterPrefab, scrollView.Content.Object, (chapter, i) => chapter.Show(i, palettes[i % palettes.Count], index => callbackOnClickMap(index)));
        scrollView.Content.RebuildNow();

        int page = story.GetStageIndexByMapIndex(map);
        imageIndicator.Picture = DataManager.Instance.mountData.currentMountDetail.GetCurrentModelInfo().modelSprite;
        int place = story.GetSubMapIndexByMapIndex(map);
        var ship = imageIndicator.Object.Parent;
        ship.SetParent(chapters[page].PlaceOf(place), keepWorldPlace: false);
        // A boss wants to be seen.
        ship.Frame.AnchoredPosition = story.GetMapIndexByStageIndexAndSubMapIndex(page, place + 1) < 0 ? besideBoss : aboveMap;
        pages.PageChanged = callbackOnChapter;
        pages.Show(page, atOnce: true);
        callbackOnChapter(page);
    }

    public void Turn(int step) => pages.Show(pages.Page + step);
}

/// <summary>The isles of one chapter, the way from map to map, and the gate while the chapter is closed.</summary>
public sealed class UIStoryMode_WorldMap_ChapterController : Component
{
    private List<Image> isles = [];
    private List<UIStoryMode_WorldMap_MapItem_Controller> maps = [];

    /// <summary>The way i leads from map i to the next one.</summary>
    private List<StoneWay> ways = [];

    private UIStoryMode_WorldMap_StageLocker_Controller stageLocker;
    private bool isMirrored;

    public SceneObject PlaceOf(int subMap) => maps[subMap].Object;

    public void Show(int chapter, string palette, Action<int> onClick)
    {
        var story = DataManager.Instance.storyModeData;
        // Every second chapter goes the other way round.
        if (chapter % 2 == 1 && !isMirrored)
            Mirror();
        foreach (var isle in isles)
            isle.Palette = palette;
        for (int i = 0; i < maps.Count; i++)
        {
            int map = story.GetMapIndexByStageIndexAndSubMapIndex(chapter, i);
            maps[i].Object.Active = map >= 0;
            maps[i].Show(map, onClick);
            if (i < ways.Count)
                ways[i].IsLit = story.CanPlay(map + 1);
        }
        stageLocker.Show(chapter);
    }

    private void Mirror()
    {
        isMirrored = true;
        foreach (var place in maps.Select(map => map.Object).Concat(isles.Select(isle => isle.Object)))
            place.LocalPosition = new Vector2(Canvas.ScreenSize.X, 0) + place.LocalPosition * new Vector2(-1, 1);
        foreach (var isle in isles)
            isle.FlipX = !isle.FlipX;
    }
}

/// <summary>One map: won with its stars, next, or not open yet. A chapter's last map shows its boss.</summary>
public sealed class UIStoryMode_WorldMap_MapItem_Controller : Component
{
    private Picture sprCurrentMap;
    private Picture sprNormal;
    private Picture sprLocked;

    private Button button;
    private Text texlLevel;
    private SceneObject panelStarList;
    private List<UIStarItem> listStarImage = [];
    private SceneObject imageLock;

    /// <summary>Around the place where the player is.</summary>
    private SceneObject currentStageObject;

    /// <summary>Only on the place of a boss.</summary>
    private Image bossAvatarImg;

    public int mapIndex { get; private set; }

    public void Show(int map, Action<int> onClick)
    {
        mapIndex = map;
        var story = DataManager.Instance.storyModeData;
        bool canPlay = story.CanPlay(map), isNext = map == story.MapToPlay, isWon = story.IsPassedMap(map);
        button.Click = () => onClick(mapIndex);
        button.IsMain = isNext;
        button.Image.Picture = !canPlay ? sprLocked : isNext ? sprCurrentMap : sprNormal;
        texlLevel.Content = FBUtils.StageLabel(map);
        texlLevel.Object.Active = canPlay && bossAvatarImg == null;
        imageLock.Active = !canPlay;
        currentStageObject.Active = isNext;
        panelStarList.Active = isWon;
        int stars = story.GetTotalStarAtIndexMap(map);
        for (int i = 0; i < listStarImage.Count; i++)
            listStarImage[i].SetActive(i < stars);
        if (bossAvatarImg == null)
            return;
        bossAvatarImg.Picture = BossOf(story.MapInfoAt(map))?.avatar;
        bossAvatarImg.Grey = canPlay ? 0 : 0.5f;
    }

    internal static MonsterInfoItem BossOf(MapInfo map) =>
        map?.listEnemyInfo.Select(enemy => GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType)).LastOrDefault(enemy => enemy is { isBoss: true });
}

/// <summary>Lies over a chapter that is closed and says what opens it.</summary>
public sealed class UIStoryMode_WorldMap_StageLocker_Controller : Component
{
    private Text textStar;
    private Text textCondition;
    private Slider progress;

    public void Show(int stageIndex)
    {
        var story = DataManager.Instance.storyModeData;
        Object.Active = !story.IsStageUnlocked(stageIndex);
        if (!Object.Active)
            return;
        int stars = story.GetTotalStars(), needed = story.GetStarRequiredToUnlockStage(stageIndex);
        textStar.Content = $"{stars}/{needed}";
        progress.SetSilently(MathF.Min(1, stars / MathF.Max(needed, 1)));
        int first = story.GetMapIndexByStageIndexAndSubMapIndex(stageIndex, 0);
        textCondition.Content = first > story.currentMap ? FBUtils.GetUnlockAtStageText(first) : Terms.Get("Story/MoreStars");
    }
}
