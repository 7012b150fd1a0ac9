using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One achievement: its steps as stars, how far the next one is, and what it pays.</summary>
public sealed class AchievementRowController : Component, ILooksAgain
{
    private const float DoneAlpha = 0.55f;

    private Image icon;
    private Text textDescription;
    private UIStarList stars;
    private Slider sliderProgress;
    private Image barFill;
    private Text txtProgress;
    private SceneObject rewardContainer;
    private Template prizePrefab;
    private Button buttonGo;
    private Button buttonClaim;
    private SceneObject buttonClaimed;
    private SceneObject closed;
    private Text txtWhatOpens;

    private readonly List<RewardCellController_v2> prizes = [];
    private Action<AchievementRowController> claim;

    public WSAchievementDetail achievementDetail { get; private set; }

    public SceneObject Prize => rewardContainer;

    /// <summary>Whether something stands below the prize: a way, what opens it, "Claim" or the mark of what is done.</summary>
    public bool HasFoot => buttonGo.Object.Active || closed.Active || buttonClaim.Object.Active || buttonClaimed.Active;

    /// <summary>Holds the star of the step that was claimed last.</summary>
    public SceneObject Socket => stars.GetParent.Children[Math.Max(achievementDetail.Steps.Claimed - 1, 0)];

    public void SetData(WSAchievementDetail detail, Action<AchievementRowController> claimed)
    {
        (achievementDetail, claim) = (detail, claimed);
        var info = detail.GetAchievementInfoFromListAll()!;
        int target = detail.GetCurrentTarget();
        bool isDone = detail.IsClaimedReward(), isReady = detail.Reward.IsOpen;
        icon.Picture = MissionCatalogue.IconOf(info.type.ToString());
        textDescription.Content = FBUtils.Counted(info.descriptionTerm, target);
        stars.StartShow(detail.Steps.All);
        LightStars();
        sliderProgress.Value = isDone ? 1 : Math.Clamp((float)detail.currentValue / Math.Max(target, 1), 0, 1);
        barFill.Palette = isDone || isReady ? "confirm" : "primary";
        HighlighterManager.StartSetVisible(barFill, isReady);
        txtProgress.Content = $"{AbbrevationUtility.AbbreviateAmount(Math.Clamp(isDone ? target : detail.currentValue, 0, target))}/{AbbrevationUtility.AbbreviateAmount(target)}";
        var goods = detail.Reward.Goods;
        prizes.Show(goods.Count, prizePrefab, rewardContainer, (prize, i) =>
        {
            prize.SetData(goods[i]);
            prize.SetTextQuantity(AbbrevationUtility.AbbreviateAmount(goods[i].GetItemQuantity));
        });
        buttonClaim.Object.Active = isReady;
        buttonClaimed.Active = isDone;
        // There is no place where days go by, and operators can close others.
        var place = isDone || isReady || PlaceOf(info.type) is ScreenID.Home ? null : ScreenTable.Of(PlaceOf(info.type));
        buttonGo.Object.Active = place is { Exists: true, IsOpen: true };
        closed.Active = place is { Exists: true, IsOpen: false };
        if (closed.Active)
            txtWhatOpens.Content = place!.WhatOpens;
        Object.GetOrAdd<CanvasGroup>().Alpha = isDone ? DoneAlpha : 1;
    }

    public void LookAgain()
    {
        if (achievementDetail != null)
            SetData(achievementDetail, claim);
    }

    /// <summary>A click on the row itself.</summary>
    public void OnClickButtonDetailPanel() => PopupManager.Instance.Open<AchievementDetailPanelController>("popups/achievement", popup => popup.Init(achievementDetail, ClaimBeside));

    public void LightStars()
    {
        stars.amount = achievementDetail.Steps.Claimed;
        stars.StartRefreshNew();
    }

    protected override void OnCreated()
    {
        buttonGo.Click = () =>
        {
            if (!GoodsFlight.HasJustTaken)
                MainMenuScreenController.Current.GoToScreen(PlaceOf(achievementDetail.GetAchievementInfoFromListAll()!.type));
        };
        buttonClaim.Click = () => claim(this);
    }

    private void ClaimBeside(WSAchievementDetail achievement)
    {
        if (this.Beside(row => row.achievementDetail == achievement) is { } row)
            row.claim(row);
        else
            Purchase.Start(achievement.Reward);
    }

    private static ScreenID PlaceOf(AchievementValueType type) => UIAchievement_Controller.GetScreenIdFromAchievementType(type);
}
