using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The whole story from the first isle at the bottom to the last one at the top, a chapter above the other. Only the
/// chapters around the view exist; they are used again for others while the player scrolls.
/// </summary>
public sealed partial class UIStoryMode_WorldMap_Controller : Component
{
    /// <summary>Told the chapter in the middle of the view whenever it changes.</summary>
    public Action<int> callbackOnChapter;

    /// <summary>Seconds of canvas movement for <see cref="CenterStage"/> when somebody watches.</summary>
    private const float GlideTime = 1;

    /// <summary>Where a map is shown in the view, from 0 at its lower edge.</summary>
    private const float OffsetCenterStage = 0.6f, OffsetFinishedBoss = 0.25f, OffsetMissingStars = 0.38f;

    private const int MostExtrasOfMap = 3;

    /// <summary>From the upper edge of the view: a gate nearer than the first is gone, beyond the second it is whole.</summary>
    private const float HeadOfScreen = 110, BelowHead = 190;

    /// <summary>From the lower edge: the buttons end, and a gate stands clear of them.</summary>
    private const float FootOfScreen = 250, AboveFoot = 350;

    private LimitedElasticScrollRect scrollRect;
    private RecycledList listChapters;

    /// <summary>Canvas units of each of the list's rows.</summary>
    private float chapterHeight;

    /// <summary>Free above the last chapter and below the first, for the head and the foot of the screen. The list's own.</summary>
    private float topPadding, bottomPadding;

    /// <summary>Invisible; stands where the view shall look.</summary>
    private RectFrame focus;

    private UIStoryMode_NodeMover nodeMover;

    /// <summary>The ways through a chapter, taken in turn.</summary>
    private List<BackgroundRoadData> backgroundRoadDatas = [];

    private UIStoryMode_Controller storyMode;
    private float gatesFadedAt;
    private Tween glide;

    /// <summary>The map whose neighbours spring up first as the player opens the map; -1 when it stands.</summary>
    private int appearsFrom = -1;

    /// <summary>In the middle of the view.</summary>
    public int ChapterInView { get; private set; }

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    private static MapStoryModeInfo Table => GameInformation.instance.mapStoryModeInfo;

    private static int LastMap => Table.TotalMaps - 1;

    private static UIStoryMode_Controller.Memory Memory => World.Current.Get<UIStoryMode_Controller.Memory>();

    /// <summary>Looks where the player's way goes on, before <see cref="Show"/>: no chapter is made that nobody will see.</summary>
    public void Look()
    {
        var (map, height) = WhereToLook(Story);
        scrollRect.Content.Height = Table.MaxStageStoryMode * chapterHeight + topPadding + bottomPadding;
        RefreshLimitScroll();
        CenterStage(map, height, atOnce: true);
        appearsFrom = map;
    }

    public void Show(UIStoryMode_Controller owner)
    {
        storyMode = owner;
        int chapters = Table.MaxStageStoryMode;
        listChapters.Show(chapters, (row, i) => ShowChapter(row.Get<UIStoryMode_WorldMap_ChapterController>(), chapters - 1 - i), fromTop: false);
        appearsFrom = -1;
        nodeMover.Stand(Memory.MarkerAt < 0 ? Story.MapToPlay : Math.Min(Memory.MarkerAt, Story.currentMap));
        (ChapterInView, gatesFadedAt) = (-1, float.NaN);
        TellChapter();
    }

    /// <summary>After something has changed.</summary>
    public void Refresh()
    {
        listChapters.Refresh();
        nodeMover.Object.MoveToFront();
    }

    /// <summary>The squad flies from where it was seen last to where the way goes on.</summary>
    public IEnumerator MoveSquad()
    {
        int from = Memory.MarkerAt, to = Story.MapToPlay;
        Memory.MarkerAt = to;
        if (from >= 0 && from < to && to - from <= Table.listStageInfo[0].mapInfoPath.Count)
            yield return nodeMover.Load([.. Enumerable.Range(from, to - from + 1)], null, focus: true, OffsetCenterStage);
        else
            nodeMover.Stand(to);
    }

    /// <summary>For scripted scenes: the squad flies from one map to another, whatever was won.</summary>
    /// <param name="boss">Whom it flies to; null for the one who waits at the last map.</param>
    /// <param name="itemDrop">What fell on the way.</param>
    public Routine TestMoveNode(int first, int last, Action? completed = null, Picture? boss = null, bool focus = true, float focusRatio = OffsetCenterStage, Picture? itemDrop = null) =>
        nodeMover.Load([.. Enumerable.Range(first, Math.Max(last - first + 1, 0))], completed, focus, focusRatio, boss ?? Story.MapInfoAt(last)?.Leader.Kind?.bigAvatar, itemDrop);

    /// <summary>Brings a map to a height of the view: 0 is its lower edge, 1 the upper one.</summary>
    public void CenterStage(int map, float height, bool atOnce = false) => CenterStage(PlaceOf(map), height, atOnce ? 0 : GlideTime);

    /// <param name="place">In the map's own units.</param>
    public void CenterStage(Vector2 place, float height, float time)
    {
        glide.Kill();
        focus.AnchoredPosition = place;
        if (time <= 0)
        {
            scrollRect.Center(focus, atOnce: true, height);
            return;
        }
        scrollRect.Stop();
        float from = scrollRect.Content.Object.LocalPosition.Y;
        float way = scrollRect.PositionThatShows(focus, height).Y - scrollRect.Content.AnchoredPosition.Y;
        glide = Tween.Value(0, way, time, gone =>
        {
            if (!scrollRect.IsDragged && !scrollRect.IsGliding)
                scrollRect.Content.Object.LocalPosition = scrollRect.Content.Object.LocalPosition with { Y = from + gone };
            else
                glide.Kill();
        }).Eased(Ease.OutQuart).LinkTo(this);
    }

    /// <summary>Keeps a moving place in view.</summary>
    internal void Follow(Vector2 place, float height)
    {
        glide.Kill();
        focus.AnchoredPosition = place;
        scrollRect.Center(focus, atOnce: false, height);
    }

    internal bool IsHeld => scrollRect.IsDragged;

    /// <summary>Leads to another chapter.</summary>
    public void Turn(int step)
    {
        int chapter = Math.Clamp(ChapterInView + step, 0, Table.MaxStageStoryMode - 1);
        CenterStage(MiddleOf(chapter), 0.5f, 0.5f);
    }

    /// <summary>Leads to the first chapter out of view where something waits, if there is one.</summary>
    public void ScrollDownForChapterReward()
    {
        if (Story.FindRewardElsewhere(ChapterInView) is >= 0 and var chapter)
            CenterStage(MiddleOf(chapter), 0.5f, GlideTime);
    }

    /// <summary>Ends when the chapter is there; until then nothing can be pressed.</summary>
    public IEnumerator GlideToChapter(int chapter)
    {
        if (chapter < 0 || chapter == ChapterInView)
            yield break;
        ApplicationManager.BlockTouch(true, GlideTime);
        CenterStage(MiddleOf(chapter), 0.5f, GlideTime);
        yield return Wait.Seconds(GlideTime);
        TellChapter();
    }

    /// <summary>Glides there; the map nods when it is in view.</summary>
    public void FindMap(int map)
    {
        CenterStage(map, OffsetCenterStage);
        StartRoutine(Nod());

        IEnumerator Nod()
        {
            yield return Wait.Seconds(GlideTime * 0.6f);
            ItemOf(map)?.Nod();
        }
    }

    /// <summary>Null while its chapter is far away.</summary>
    public UIStoryMode_WorldMap_MapItem_Controller? ItemOf(int map) => map < 0 || map > LastMap ? null : ChapterOf(Story.GetStageIndexByMapIndex(map))?.Maps[Story.GetSubMapIndexByMapIndex(map)];

    /// <summary>The first side isle of a map. Null without one, and while its chapter is far away.</summary>
    public UIStoryMode_WorldMap_MapItem_Controller? ExtraItemOf(int map) => map < 0 || map > LastMap ? null : ChapterOf(Story.GetStageIndexByMapIndex(map))?.ExtraItemOf(map);

    /// <summary>From the upper left corner of the whole map.</summary>
    public Vector2 PlaceOf(int map)
    {
        map = Math.Clamp(map, 0, LastMap);
        int chapter = Story.GetStageIndexByMapIndex(map);
        return RoadOf(chapter).maps[Story.GetSubMapIndexByMapIndex(map)] + CornerOf(chapter);
    }

    /// <summary>Of the gate that leads out of a chapter.</summary>
    public Vector2 PlaceOfGate(int chapter) => RoadOf(chapter).gate + CornerOf(chapter);

    public BackgroundRoadData RoadOf(int chapter) => backgroundRoadDatas[chapter % backgroundRoadDatas.Count];

    protected override void OnAfterFrame()
    {
        TellChapter();
        FadeGates();
    }

    /// <summary>Which map the world map opens on, and at what height of the view.</summary>
    internal static (int Map, float Height) WhereToLook(StoryModeData story)
    {
        int last = LastMap, next = Math.Min(story.currentMap, last);
        // The last battle leads there once; whoever comes back later finds the way on, also behind a gate that has opened meanwhile.
        int played = story.currentMapSelected, main = story.currentExtraMainMapSelected, extra = story.currentExtraMapSelected;
        story.currentMapSelected = story.currentExtraMainMapSelected = story.currentExtraMapSelected = -1;
        if (story.HasClearedAllMapInStage())
            return story.CanUnlockStage(story.currentStage)
                ? (story.currentMap - 1, OffsetFinishedBoss)
                : (Math.Clamp(story.LastNotEnoughStarMap, 0, story.currentMap - 1), OffsetMissingStars);
        if (main < 0 || extra < 0)
            return (played < 0 ? next : Math.Min(next, played + 1), OffsetCenterStage);
        // Whoever has won all that lies beside a map is led to the next one with something beside it.
        if (extra >= MostExtrasOfMap - 1 && story.ListExtraStage.Find(record => record.parentMapIndex == main)?.currentExtraStage > extra)
            main = story.FindNextMapIndexContainExtraMap(main) is >= 0 and var following && following <= story.currentMap ? following : next;
        return (Math.Clamp(main, 0, last), OffsetCenterStage);
    }

    private void ShowChapter(UIStoryMode_WorldMap_ChapterController? chapter, int index)
    {
        chapter!.Show(index, RoadOf(index), index > 0 ? RoadOf(index - 1) : null, ChapterLooks.Of(index), storyMode);
        if (appearsFrom >= 0)
            chapter.Appear(appearsFrom);
        nodeMover.Object.MoveToFront();
    }

    private UIStoryMode_WorldMap_ChapterController? ChapterOf(int chapter) =>
        listChapters.RowOf(Table.MaxStageStoryMode - 1 - chapter)?.Get<UIStoryMode_WorldMap_ChapterController>();

    /// <summary>The upper left one.</summary>
    private Vector2 CornerOf(int chapter) => new(0, -topPadding - (Table.MaxStageStoryMode - 1 - chapter) * chapterHeight);

    private Vector2 MiddleOf(int chapter) => CornerOf(chapter) + new Vector2(Canvas.ScreenSize.X, -chapterHeight) / 2;

    /// <summary>Nobody looks further ahead than the story wants.</summary>
    private void RefreshLimitScroll()
    {
        float hidden = scrollRect.Content.Height - scrollRect.Viewport.Height;
        scrollRect.limitScroll = Table.listLimitScroll.ElementAtOrDefault(Table.GetCurrentLimitScrollIdx(Story.currentMap)) is { } limit
            ? Math.Clamp((scrollRect.Content.Height + PlaceOf(limit.LimitStage).Y + limit.OffsetY - scrollRect.Viewport.Height) / hidden, 0, 1)
            : 1;
    }

    /// <summary>No gate shows between the things at the head and the foot of the screen.</summary>
    private void FadeGates()
    {
        float scrolled = scrollRect.Content.AnchoredPosition.Y;
        if (scrolled == gatesFadedAt)
            return;
        gatesFadedAt = scrolled;
        // Those out of sight, too: they may come back into it at once.
        for (int chapter = Math.Max(ChapterInView - 2, 0); chapter <= Math.Min(ChapterInView + 1, Table.MaxStageStoryMode - 1); chapter++)
        {
            float fromTop = -PlaceOfGate(chapter).Y - scrolled;
            float fromFoot = scrollRect.Viewport.Height - fromTop;
            float room = MathF.Min((fromTop - HeadOfScreen) / (BelowHead - HeadOfScreen), (fromFoot - FootOfScreen) / (AboveFoot - FootOfScreen));
            ChapterOf(chapter)?.Gate.Object.Get<CanvasGroup>()!.Alpha = Math.Clamp(room, 0, 1);
        }
    }

    private void TellChapter()
    {
        float middle = scrollRect.VerticalNormalizedPosition * (scrollRect.Content.Height - scrollRect.Viewport.Height) + scrollRect.Viewport.Height / 2;
        int chapter = Math.Clamp((int)((middle - bottomPadding) / chapterHeight), 0, Table.MaxStageStoryMode - 1);
        if (chapter == ChapterInView)
            return;
        ChapterInView = chapter;
        callbackOnChapter?.Invoke(chapter);
    }
}

/// <summary>Where things stand in a chapter, counted from its upper left corner.</summary>
public sealed class BackgroundRoadData
{
    public List<Vector2> maps = [];

    /// <summary>Side isles, in the order of the maps that they belong to.</summary>
    public List<Vector2> extras = [];

    /// <summary>The chapter's gift, and the reward on the way to its last map.</summary>
    public Vector2 gift, wayside;

    /// <summary>To the next chapter.</summary>
    public Vector2 gate;
}
