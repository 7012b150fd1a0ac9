using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The story: its chapters to leaf through, the chests of the chapter in view, and the way to the endless battle.</summary>
public sealed class UIStoryMode_Controller : PanelController
{
    private const int ChaptersInAct = 5;

    private UIStoryMode_WorldMap_Controller worldMapController;
    private ChapterRewardUnlockController rewardUnlockController;

    /// <summary>Behind the chapters, one for each act of the story.</summary>
    private List<Picture> scenes = [];

    private Image imgScene;
    private Text txtTitle;
    private Text txtChapter;
    private Button btnPrevious;
    private Button btnNext;

    private Button btnArcade;
    private SceneObject btnArcadeLock;
    private Text txtBestScore;

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    private static bool IsArcadeOpen => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.League);

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        Story.CheckForRewardChestCanUnlock();
        worldMapController.callbackOnChapter = ShowChapter;
        worldMapController.callbackOnClickMap = OnClickButtonShowMap;
        worldMapController.Show(Story.MapToPlay);
        CheckAndShowArcadeButton();
    }

    /// <summary>A map that cannot be played yet says what opens it.</summary>
    public void OnClickButtonShowMap(int mapIndex)
    {
        if (Story.CanPlay(mapIndex))
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(mapIndex));
        else
            PopupManager.Instance.CreateToast(WhatOpens(mapIndex));
    }

    public void OnClickButtonEndlessMode()
    {
        if (IsArcadeOpen)
            PopupManager.Instance.CreatePopupDialog(
                Terms.Get("UI/Arcade"), FBUtils.SafeStringFormat(Terms.Get("UI/ArcadeAbout"), AbbrevationUtility.AbbreviateAmount((int)DataManager.Instance.bestScoreInWeek2)),
                $"{Terms.Get("UI/Battle")}  {Markup.Icon("stamina")} {GameInformation.instance.endlessModeInfo.energyCost}", "",
                onSubmit: () => BattleStart.Endless(), hasXBtn: true, hasCancelBtn: false);
        else
            PopupManager.Instance.CreateToast(FBUtils.GetUnlockAtStageText(StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.League)));
    }

    public void OnClickButtonPrevious() => worldMapController.Turn(-1);

    public void OnClickButtonNext() => worldMapController.Turn(1);

    public void OnClickButtonClose() => MainMenuScreenController.instance.GoBack();

    internal static string WhatOpens(int mapIndex)
    {
        int chapter = Story.GetStageIndexByMapIndex(mapIndex);
        return chapter <= Story.currentStage && !Story.IsStageUnlocked(chapter) && Story.HasClearedAllMapInStage()
            ? FBUtils.SafeStringFormat(Terms.Get("Story/StarsToNext"), Story.GetTotalStars(), Story.GetStarRequiredToUnlockStage(chapter))
            : FBUtils.GetUnlockAtStageText(mapIndex);
    }

    private void ShowChapter(int chapter)
    {
        var info = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter];
        imgScene.Picture = scenes[Math.Min(chapter / ChaptersInAct, scenes.Count - 1)];
        txtTitle.Content = info.myName;
        txtChapter.Content = FBUtils.SafeStringFormat(Terms.Get("Story/Chapter"), chapter + 1);
        btnPrevious.Object.Active = chapter > 0;
        btnNext.Object.Active = chapter < GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode - 1;
        rewardUnlockController.Show(chapter);
    }

    private void CheckAndShowArcadeButton()
    {
        btnArcadeLock.Active = !IsArcadeOpen;
        btnArcade.Image.Grey = IsArcadeOpen ? 0 : 1;
        float best = DataManager.Instance.bestScoreInWeek2;
        txtBestScore.Content = !IsArcadeOpen ? FBUtils.SafeStringFormat(Terms.Get("Story/AfterStage"), FBUtils.StageLabel(StageUnlockFeatureController.Instance.GetUnlockStage(UnlockFeatureType.League) - 1))
            : best > 0 ? AbbrevationUtility.AbbreviateAmount((int)best) : "";
    }
}
