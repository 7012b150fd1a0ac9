using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The story: its map, the chests of the chapter in view, and what a click on a map or a gate leads to.</summary>
public sealed class UIStoryMode_Controller : PanelController
{
    /// <summary>Of the map, as long as the game runs.</summary>
    public sealed class Memory
    {
        /// <summary>The map where the squad was seen last.</summary>
        public int MarkerAt = -1;

        public bool IsPlayingAnimUnlock;

        public BattleStatus BattleStatus;

        /// <summary>The stage whose card the map opens by itself, as another screen wants it; -1 for none.</summary>
        public int LastMap = -1;

        /// <summary>The map that another screen wants to show; -1 for none.</summary>
        public int Asked = -1;

        public Errand Errand;

        /// <summary>The last battle of the story, and the map has not been seen since.</summary>
        public bool HasLost;
    }

    public enum BattleStatus
    {
        lose,
        win,

        /// <summary>Given up in the pause.</summary>
        quit,
    }

    /// <summary>What the result of a battle sends the player to the map for.</summary>
    public enum Errand
    {
        none,

        /// <summary>The next gate stays closed without them.</summary>
        stars,

        chest,
    }

    /// <summary>Seconds until the map stands, and for the change of its sky.</summary>
    private const float TimeLoadMap = 0.6f, SkyTime = 0.5f;

    /// <summary>Seconds in which everybody sees the open gate.</summary>
    private const float GateTime = 0.7f;

    /// <summary>Seconds in which a second click on a map counts for nothing.</summary>
    private const double Pause = 0.5;

    private UIStoryMode_WorldMap_Controller worldMapController;
    private ChapterRewardUnlockController rewardUnlockController;
    private ChapterRewardExtraUnlockController rewardExtraUnlockController;

    private Image imgScene;

    /// <summary>Fades in over the one before.</summary>
    private Image imgNextScene;

    /// <summary>The air before the isles.</summary>
    private SceneObject airHolder;

    private Template? currentAir;
    private Text txtTitle;
    private Text txtChapter;
    private Button btnPrevious;
    private Button btnNext;

    /// <summary>They come when there is something behind them.</summary>
    private SceneObject btnModes, btnStoryBook, btnReward;

    private RoutineSlot arrival;
    private double lastClickButtonShowMap = double.NegativeInfinity;

    /// <summary>How the last battle ended; of one that is still fought, lost.</summary>
    public static BattleStatus battleStatus { get => World.Current.Get<Memory>().BattleStatus; set => World.Current.Get<Memory>().BattleStatus = value; }

    /// <summary>Told by the result of a battle.</summary>
    public static bool HasLost { set => World.Current.Get<Memory>().HasLost = value; }

    /// <summary>The next look at the map begins with that.</summary>
    public static Errand NextErrand { set => World.Current.Get<Memory>().Errand = value; }

    public static bool IsPlayingAnimUnlock => World.Current.Get<Memory>().IsPlayingAnimUnlock;

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        worldMapController.Look();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Story.CheckForRewardChestCanUnlock();
        btnModes.Active = MainMenuScreenController.IsOpen(ScreenID.Modes);
        btnStoryBook.Active = DataManager.Instance.playerData.level >= StoryBookController.FirstLevel;
        worldMapController.callbackOnChapter = ShowChapter;
        Soon(() => worldMapController.Show(this));
        OnceSeen(() => arrival.Restart(this, Arrive()));
    }

    /// <summary>Whoever leaves at once has changed his mind: what was on its way to him opens neither where he goes now nor on his next visit.</summary>
    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        arrival.Stop();
        var memory = World.Get<Memory>();
        (memory.LastMap, memory.Asked, memory.Errand) = (-1, -1, Errand.none);
    }

    protected override void ShowChanges()
    {
        if (!IsPlayingAnimUnlock)
            worldMapController.Refresh();
    }

    /// <summary>For other screens: opens the story with a map in view.</summary>
    public static void ShowOnMap(int map)
    {
        World.Current.Get<Memory>().Asked = map;
        MainMenuScreenController.Current.GoToScreen(ScreenID.StoryMode);
    }

    /// <summary>For other screens: opens the story with the card of the next stage, whose gold button leads on.</summary>
    public static void ShowNextStage()
    {
        var memory = World.Current.Get<Memory>();
        // A gate that stands ready opens first.
        memory.LastMap = Story.IsGateReady ? -1 : HomePanelController.NextMap;
        MainMenuScreenController.Current.GoToScreen(ScreenID.StoryMode);
    }

    /// <summary>A map that cannot be played yet says what opens it.</summary>
    public void OnClickButtonShowMap(int mapIndex)
    {
        if (!Story.CanPlay(mapIndex))
            PopupManager.Instance.CreateToast(WhatOpens(mapIndex));
        else if (IsFirstClick())
            ShowMapDetails(mapIndex);
    }

    /// <summary>A stage beside a map.</summary>
    public void OnClickButtonShowMapExtra(int mapIndex, int extraMapIndex)
    {
        if (!Story.IsExtraStageUnlocked(mapIndex, extraMapIndex))
            PopupManager.Instance.CreateToast(FBUtils.GetUnlockAtStageText(mapIndex + 1));
        else if (IsFirstClick())
            ShowMapDetails(mapIndex, extraMapIndex);
    }

    /// <summary>A gate opens, or says what it wants. Who has just come sees it open by itself, in its turn.</summary>
    public void OnClickButtonUnlockStage(int stageIndex)
    {
        if (!arrival.IsRunning)
            TryGate(stageIndex);
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, ShowWayToReward);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, ShowWayToReward);

    private void TryGate(int stageIndex)
    {
        int next = Story.lastCurrentStage + 1;
        if (stageIndex >= GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode)
            PopupManager.Instance.CreateToast(Terms.Get("UI/ComingSoon"));
        else if (stageIndex > next || stageIndex == next && !Story.HasClearedAllMapInStage())
            PopupManager.Instance.CreateToast(Terms.Get("Error/StageIsLocked"));
        else if (stageIndex == next && Story.CanUnlockStage(stageIndex))
            StartRoutine(OpenChapter());
        else if (stageIndex == next)
            PopupManager.Instance.Open<UIStoryMode_WorldMap_StageUnlockInfo_Controller>("popups/map-gate", popup => popup.Init(LeadTo));
    }

    /// <summary>The map glides there, and the card of the stage opens.</summary>
    private void LeadTo(int map)
    {
        worldMapController.FindMap(map);
        ShowMapDetails(map);
    }

    /// <summary>The other ways to fly; their way back leads here.</summary>
    public void OnClickButtonModes() => MainMenuScreenController.Current.GoToScreen(ScreenID.Modes);

    /// <summary>A piece that came since the last look comes to light before the player's eyes.</summary>
    public void OnClickButtonStoryBook()
    {
        int level = StoryBookController.Level;
        bool isNew = level > Story.logbookLevel;
        Story.logbookLevel = level;
        ApplicationManager.enableSave = true;
        PopupManager.Instance.Open<StoryBookController>("popups/story-book", popup => popup.Init(isNew));
    }

    public void OnClickButtonPrevious() => worldMapController.Turn(-1);

    public void OnClickButtonNext() => worldMapController.Turn(1);

    public void OnClickButtonChapterRewardIndicator() => worldMapController.ScrollDownForChapterReward();

    public void OnClickButtonClose() => MainMenuScreenController.Current.GoBack();

    internal static string WhatOpens(int mapIndex)
    {
        int chapter = Story.GetStageIndexByMapIndex(mapIndex);
        return chapter <= Story.currentStage && !Story.IsStageUnlocked(chapter) && Story.HasClearedAllMapInStage()
            ? FBUtils.SafeStringFormat(Terms.Get("Story/StarsToNext"), Story.GetTotalStars(), Story.GetStarRequiredToUnlockStage(chapter))
            : FBUtils.GetUnlockAtStageText(mapIndex);
    }

    private static void ShowMapDetails(int map, int extra = -1)
    {
        // Whoever has opened one himself need not be shown another one.
        World.Current.Get<Memory>().LastMap = -1;
        PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(map, extra));
        if (extra < 0)
            ChapterWords.Say(map, static () => { });
        // After what the chapter has to say.
        MainMenuScreenController.instance?.stepByStepTutorialController.CheckToShowTutorialRemindUpgradeShip(map);
    }

    /// <summary>What the last battle has changed is shown one after the other: stars, the next chapter, the way of the squad.</summary>
    private IEnumerator Arrive()
    {
        yield return Wait.Seconds(TimeLoadMap);
        // A new level is celebrated first.
        yield return Wait.While(() => SceneLoader.Instance.isLoading || PopupManager.Instance.HasActivePopup);
        var memory = World.Get<Memory>();
        bool isAlone = memory.LastMap < 0;
        if (!isAlone)
            ShowMapDetails(memory.LastMap);
        yield return rewardUnlockController.ShowNewStars(worldMapController);
        yield return rewardExtraUnlockController.ShowNewStars(worldMapController);
        var (asked, errand) = (memory.Asked, memory.Errand);
        bool hasLost = memory.HasLost;
        (memory.Asked, memory.Errand, memory.HasLost) = (-1, Errand.none, false);
        if (errand == Errand.chest)
            yield return OpenChest();
        if (Story.IsGateReady)
            yield return OpenChapter();
        else if (errand == Errand.stars)
            TryGate(Story.lastCurrentStage + 1);
        else if (asked < 0)
        {
            yield return worldMapController.MoveSquad();
            if (isAlone)
            {
                // The player can have opened a stage meanwhile.
                yield return Wait.Until(static () => InGameNotiController.HasRoom);
                StoryOffers.Tell(hasLost);
            }
        }
        // Also when a gate has opened first.
        if (asked >= 0)
            worldMapController.FindMap(asked);
    }

    /// <summary>
    /// It may stand in another chapter than the one in view, which then comes back. Nothing else happens until the player has seen what
    /// was in it.
    /// </summary>
    private IEnumerator OpenChest()
    {
        int chapter = Story.ChapterOfChest, before = worldMapController.ChapterInView;
        if (chapter < 0)
            yield break;
        yield return worldMapController.GlideToChapter(chapter);
        // The map turns back before it gets to those far ahead.
        rewardUnlockController.Show(chapter);
        rewardExtraUnlockController.Show(chapter);
        if (!rewardUnlockController.OpenNext())
            rewardExtraUnlockController.OpenNext();
        yield return Wait.While(() => PopupManager.Instance.HasActivePopup || rewardUnlockController.IsOpening || rewardExtraUnlockController.IsOpening);
        if (chapter != before)
            worldMapController.FindMap(Story.MapToPlay);
    }

    private IEnumerator OpenChapter()
    {
        if (IsPlayingAnimUnlock)
            yield break;
        int chapter = Story.currentStage;
        yield return worldMapController.UnlockStageRoutine();
        // The gift of the new chapter may have come into view.
        ShowWayToReward();
        ApplicationManager.BlockTouch(true, GateTime);
        yield return Wait.Seconds(GateTime);
        bool isRead = false;
        PopupManager.Instance.Open<PopupNewChapter>("popups/new-chapter", popup =>
        {
            popup.onClose = () => isRead = true;
            popup.Init(chapter);
        });
        yield return Wait.Until(() => isRead);
        yield return worldMapController.MoveSquad();
    }

    private void ShowChapter(int chapter)
    {
        var info = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter];
        var look = ChapterLooks.Of(chapter);
        ShowSky(look.Scene);
        ShowAir(look.air);
        txtTitle.Content = info.myName;
        txtChapter.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Chapter"), chapter + 1);
        btnPrevious.Object.Active = chapter > 0;
        btnNext.Object.Active = chapter < GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode - 1;
        ShowWayToReward();
        rewardUnlockController.Show(chapter);
        rewardExtraUnlockController.Show(chapter);
    }

    /// <summary>What was taken here leaves the way to what waits elsewhere.</summary>
    private void ShowWayToReward(params object[] args) => btnReward.Active = Story.FindRewardElsewhere(worldMapController.ChapterInView) >= 0;

    private void ShowSky(Picture sky)
    {
        if (imgNextScene.Picture == sky)
            return;
        Tween.KillAll(imgNextScene);
        // One that was passed before it was drawn would leave the map in the dark.
        if (imgNextScene.Picture is not { Region: null })
            imgScene.Picture = imgNextScene.Picture ?? sky;
        imgNextScene.Picture = sky;
        imgNextScene.Color = Color.White.Faded(0);
        Tween.Fade(imgNextScene, 1, SkyTime);
    }

    private void ShowAir(Template? air)
    {
        if (air == currentAir)
            return;
        currentAir = air;
        foreach (var old in airHolder.Children.ToList())
            old.Destroy();
        air?.Instantiate(airHolder);
    }

    private bool IsFirstClick()
    {
        // Who comes for a chest sees it open first.
        if (Time.RealNow - lastClickButtonShowMap <= Pause || arrival.IsRunning && World.Get<Memory>().Errand == Errand.chest)
            return false;
        lastClickButtonShowMap = Time.RealNow;
        return true;
    }
}
