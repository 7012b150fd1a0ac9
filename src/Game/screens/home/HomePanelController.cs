using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The squad on display, the next flight, and the ways to everything else.</summary>
public partial class HomePanelController : PanelController
{
    /// <summary>Seconds in which the columns slide in.</summary>
    private const float SlideTime = 0.3f;

    private const float SlideWay = 180;

    /// <summary>On an ordinary morning; more only where more is new.</summary>
    private const int MostMarks = 5;

    /// <summary>From the middle to a single nest.</summary>
    private const float RoomOfNest = 244;

    private FormationUiLoader formationUiLoader;
    private Text txtShipName;

    /// <summary>The soul stones that the ship has for its next star, and needs.</summary>
    private SceneObject nextStar;

    private Slider wayToStar;
    private Text txtStones;

    /// <summary>The squad with its name and its next step; it stands lower where nothing comes below it.</summary>
    private RectFrame display;

    private Text txtStage;
    private Text txtStageName;
    private Text txtChapterName;
    private List<UIStarItem> stars = [];
    private Button btnBattle;

    private RectFrame leftButtons;
    private RectFrame rightButtons;
    private CollapseMenuView CollapseMenu;
    private TabbarPanelController tabBar;
    private ComingNextView comingNext;

    /// <summary>Eggs that hatch; before the first one "coming next" stands in their place. See <see cref="HomePart"/>.</summary>
    private SceneObject nests;

    private SceneObject mission;

    /// <summary>Entries that stand on both sides of the gold button, once the footer has no room for them.</summary>
    private List<HomeEntry> besideBattle = [];

    // Where they rest.
    private float displayHeight;
    private Vector2 besideNest;
    private float leftPlace;
    private float rightPlace;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    /// <inheritdoc cref="StoryModeData.NextMap"/>
    public static int NextMap => DataManager.Instance.storyModeData.NextMap;

    public SceneObject ButtonBattle => btnBattle.Object;

    /// <summary>The way that leads to a screen from here.</summary>
    public HomeEntry? WayTo(ScreenID screen) => Entries().FirstOrDefault(entry => entry.Screen == screen);

    public void OnButtonBattleClicked() => UIPanelTrialShip.Play(NextMap, () => BattleStart.Story(NextMap));

    public void OnButtonStoryModeClicked() => Menu.GoToScreen(ScreenID.StoryMode);

    public void OnButtonPombrelsClicked() => Menu.GoToScreen(ScreenID.PombrelDetail);

    public void OnButtonPetsClicked() => Menu.GoToScreen(ScreenID.PetList);

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        // The end of a battle sets it, so that its result can tell of the new power.
        CalculateDps.ignoreCheckUpdate = false;
        Safely.Do(InitTeamInfo, ShowNextFlight, RefreshEntries, ShowMoveInAnim);
    }

    protected override void ShowChanges()
    {
        if (!Object.ActiveInScene)
            return;
        Safely.Do(InitTeamInfo, ShowNextFlight, RefreshEntries);
    }

    public void InitTeamInfo()
    {
        formationUiLoader.Load();
        var ship = DataManager.Instance.mountData.currentMountDetail;
        txtShipName.Content = Markup.Named(ship.element, ship.myInfo.mountName);
        int needed = ship.IsMaxLevelEvolution ? 0 : ship.numSoulStoneNeedToEvolve, stones = ship.SoulStoneCanUseToEvolve();
        nextStar.Active = needed > 0;
        wayToStar.SetSilently(Math.Clamp((float)stones / Math.Max(needed, 1), 0, 1));
        txtStones.Content = Markup.Share(stones, needed);
    }

    /// <summary>The way that has opened last on the way from one level to another; null when there is none.</summary>
    public (Picture? Icon, string Name)? OpenedByLevels(int before, int level) =>
        Enumerable.Range(before + 1, level - before).Reverse().Select(OpenedByLevel).FirstOrDefault(static way => way != null);

    private (Picture? Icon, string Name)? OpenedByLevel(int level) =>
        Entries().FirstOrDefault(entry => entry.Exists && entry.UnlockLevel == level) is { } way ? (way.Icon, way.Name)
        // It has no way of its own: it lies beside the patrols.
        : StageUnlockFeatureController.Instance.GetUnlockLevel(UnlockFeatureType.Treasure_hunt) == level ? (WayTo(ScreenID.ShipPatrol)?.Icon, Terms.Get("TreasureHuntV2/Tab")) : null;

    /// <summary>After anything that may open a feature or leave news behind a button.</summary>
    public void CalculateNotificationBadge()
    {
        var badges = Menu.noticeBadgeManager;
        var marks = HomeEntry.MarksOf(besideBattle.Concat(Columns()).Where(way => way.Object.Active));
        // Those in the fold share one mark.
        var folded = marks.FindAll(mark => CollapseMenu.Folds(mark.Way.Object));
        marks.RemoveAll(folded.Contains);
        int most = MostMarks - (folded.Exists(HomeEntry.Calls) ? 1 : 0);
        // What lies at the thumb calls first, and keeps its still marks whoever else calls.
        var places = tabBar.Marks;
        tabBar.ShowBadges(places, most);
        int room = HomeEntry.ShowBadges(marks, badges, most - places.Count(static mark => mark.Notice != NoticeBadgeType.None), most - places.Count(HomeEntry.Calls));
        HomeEntry.ShowBadges(folded, badges, int.MaxValue);
        CollapseMenu.ShowBadge(badges, folded.ConvertAll(static mark => mark.Notice), hasRoom: room > 0);
        CheckStatusShipManager();
    }

    /// <summary>Ways from here behind which something new waits.</summary>
    public int WaysThatCall => HomeEntry.MarksOf(Columns().Concat(besideBattle).Where(way => way.Object.Active)).Count(mark => mark.Notice == NoticeBadgeType.Red);

    public bool Owns(TabbarPanelController footer) => footer == tabBar;

    /// <summary>The columns come in from their sides.</summary>
    public void ShowMoveInAnim()
    {
        Slide(leftButtons, leftPlace - SlideWay, leftPlace);
        Slide(rightButtons, rightPlace + SlideWay, rightPlace);
        formationUiLoader.StartPlayMoveInAnim();
    }

    /// <summary>And leave there, when another screen comes.</summary>
    public void HideScreenElements()
    {
        Slide(leftButtons, leftPlace, leftPlace - SlideWay);
        Slide(rightButtons, rightPlace, rightPlace + SlideWay);
    }

    protected override void OnCreated() =>
        (besideNest, displayHeight, leftPlace, rightPlace) = (nests.Frame!.AnchoredPosition, display.AnchoredPosition.Y, leftButtons.AnchoredPosition.X, rightButtons.AnchoredPosition.X);

    protected override void OnStarted()
    {
        var ships = DataManager.Instance.mountData;
        if (ships.newShipNotifyCount < MostShipNotices)
            ships.newShipNotifyCount++;
    }

    private static void Slide(RectFrame column, float from, float to)
    {
        Tween.KillAll(column);
        Tween.Value(from, to, SlideTime, x => column.AnchoredPosition = column.AnchoredPosition with { X = x }).Eased(Ease.OutQuad).LinkTo(column);
    }

    private IEnumerable<HomeEntry> Entries() => tabBar.Places.Concat(Columns()).Concat(besideBattle);

    private List<HomeEntry> Columns()
    {
        var entries = new List<HomeEntry>();
        leftButtons.Object.GetAllInChildren(entries, includeInactive: true);
        CollapseMenu.Object.GetAllInChildren(entries, includeInactive: true);
        return entries;
    }

    /// <summary>Ways come and go with what they lead to.</summary>
    public void RefreshEntries()
    {
        var columns = Columns();
        columns.ForEach(entry => entry.Refresh());
        CollapseMenu.Arrange();
        foreach (var entry in besideBattle)
        {
            entry.Refresh();
            entry.Object.Active &= !tabBar.HasRoom;
        }
        bool isFlanked = besideBattle.Exists(entry => entry.Object.Active);
        btnBattle.Object.Frame!.Size = btnBattle.Object.Frame.Size with { X = isFlanked ? 400 : 460 };
        ShowPart(mission);
        bool hasNests = ShowPart(nests), isSmall = hasNests && nests.Get<HomePart>()!.IsSmall;
        bool isAnnounced = (!hasNests || isSmall) && comingNext.Show(tabBar.Places.Concat(columns), isSmall);
        comingNext.Object.Active = isAnnounced;
        // One nest stands where the announcement begins.
        nests.Frame!.AnchoredPosition = nests.Frame.AnchoredPosition with { X = besideNest.X - (isAnnounced ? RoomOfNest : 0) };
        bool hasRowBelow = hasNests || isAnnounced;
        display.AnchoredPosition = display.AnchoredPosition with { Y = displayHeight - (hasRowBelow ? 0 : 56) };
        CalculateNotificationBadge();
    }

    /// <summary>False when there is nothing to show.</summary>
    private static bool ShowPart(SceneObject place)
    {
        if (place.Get<HomePart>() is not { } part)
            return false;
        // It is made before it fills itself.
        place.Active = true;
        return place.Active = part.Refresh();
    }

    private void ShowNextFlight()
    {
        var story = DataManager.Instance.storyModeData;
        int map = NextMap;
        txtStage.Content = FBUtils.StageLabel(map);
        txtStageName.Content = MapStoryModeInfo.NameOf(map);
        txtChapterName.Content = GateText(story) ?? GameInformation.instance.mapStoryModeInfo.listStageInfo[story.GetStageIndexByMapIndex(map)].myName;
        for (int i = 0; i < stars.Count; i++)
            stars[i].SetActive(story.listStarData[map].stars[i]);
        btnBattle.Caption = UIPanelTrialShip.CaptionOf(map);
    }

    /// <summary>While a chapter waits for stars: how many of them are there.</summary>
    private static string? GateText(StoryModeData story) => story.HasClearedAllMapInStage() && !story.IsGateReady
        ? FBUtils.SafeStringFormat(Terms.Get("Story/StarsToNext"), story.GetTotalStars(), story.GetStarRequiredToUnlockStage(story.currentStage))
        : null;
}
