using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A mission of any kind: what it asks, how far it is and what it pays. Its button claims it or leads to where it can be done;
/// while that place is closed, the row says what opens it.
/// </summary>
public class DailyMissionListRowController : Component, ILooksAgain
{
    private const float DoneAlpha = 0.55f;
    private static readonly Color waiting = new(1, 1, 1, 0.4f);

    private Image missionIcon;
    private Text textDescription;
    private Slider sliderProgress;
    private Image barFill;
    private Text txtProgress;
    private SceneObject rewardContainer;
    private Template prizePrefab;

    /// <summary>A token for each time that it can be done today, in place of the first prize.</summary>
    private SceneObject repeated;

    private SceneObject times;
    private Template timePrefab;

    /// <summary>What each of the <see cref="times"/> pays.</summary>
    private Text txtEach;

    private Button buttonGo;
    private Button buttonClaim;
    private SceneObject buttonClaimed;
    private SceneObject locked;
    private Text txtWhatOpens;

    /// <summary>Off where there is no room for them.</summary>
    private bool showsTimes = true;

    private bool isWaiting;

    private readonly List<RewardCellController_v2> prizes = [];
    private readonly List<Image> marks = [];

    /// <summary>A click on "Claim"; without it the row claims by itself and tells what came.</summary>
    public Action<DailyMissionListRowController>? onClaimClicked;

    public WSOrderedMissionDetail missionDetail { get; private set; }

    /// <summary>Inactive while there is nothing to do, or no way there.</summary>
    public SceneObject ButtonGo => buttonGo.Object;

    /// <summary>Inactive while there is nothing to take.</summary>
    public SceneObject ButtonClaim => buttonClaim.Object;

    /// <summary>Of what it pays.</summary>
    public SceneObject Prize => rewardContainer;

    /// <param name="isLater">Its turn has not come: nothing can be done about it.</param>
    public void SetData(WSOrderedMissionDetail mission, bool isLater = false)
    {
        (missionDetail, isWaiting) = (mission, isLater);
        var info = mission.GetMissionInfo();
        var (progress, target) = mission.GetRequirement();
        bool isDone = mission.isClaimedReward, isReady = mission.CanBeClaimed && !isLater;
        if (isDone || isReady || info!.countAsASingleValue)
            (progress, target) = info!.countAsASingleValue ? (isDone || isReady ? 1 : 0, 1) : (target, target);

        missionIcon.Picture = info.missionIcon;
        textDescription.Content = info.DescriptionFor(mission.GetRealTargetValue());
        sliderProgress.Value = target > 0 ? (float)progress / target : 0;
        barFill.Palette = isDone || isReady ? "confirm" : "primary";
        HighlighterManager.StartSetVisible(barFill, isReady);
        txtProgress.Content = $"{AbbrevationUtility.AbbreviateAmount(progress)}/{AbbrevationUtility.AbbreviateAmount(target)}";
        ShowPrizes(mission.Reward.Goods, (mission as WSDailyMissionDetail)?.CountClaimed ?? 0, info.DailyLoop);

        var place = ScreenTable.Of(HomePanelController.PlaceOfMission(info.type));
        bool isToDo = !isDone && !isReady && !isLater;
        bool isExpired = !isDone && !isReady && mission is NewbieQuest_MissionDetail ofDay && ofDay.IsExpired();
        buttonClaim.Object.Active = isReady;
        buttonClaimed.Active = isDone;
        locked.Active = isExpired || isToDo && place is { Exists: true, IsOpen: false };
        buttonGo.Object.Active = isToDo && !locked.Active;
        if (locked.Active)
            txtWhatOpens.Content = isExpired ? Terms.Get("Mission/DayOver") : place!.WhatOpens;
        Object.GetOrAdd<CanvasGroup>()!.Alpha = isDone || isLater ? DoneAlpha : 1;
    }

    public void LookAgain()
    {
        if (missionDetail != null)
            SetData(DataManager.Instance.missionData.AsItIsNow(missionDetail), isWaiting);
    }

    /// <summary>A click on the row itself.</summary>
    public void OnClickButtonDetailPanel() => PopupManager.Instance.Open<MissionDetailPanelController>("popups/mission", popup => popup.Init(missionDetail, isWaiting, ClaimBeside));

    protected override void OnCreated() => (buttonGo.Click, buttonClaim.Click) = (OnClickButtonGo, OnClickButtonClaim);

    public void OnClickButtonGo()
    {
        if (!GoodsFlight.HasJustTaken)
            HomePanelController.GoToMissionType(missionDetail.GetMissionInfo()!.type);
    }

    private void ClaimBeside(WSOrderedMissionDetail mission)
    {
        if (this.Beside(row => row.missionDetail == mission) is { } row)
            row.OnClickButtonClaim();
        else
            Purchase.Start(mission.Reward);
    }

    private void OnClickButtonClaim()
    {
        if (onClaimClicked != null)
            onClaimClicked(this);
        else
            Purchase.Start(missionDetail.Reward, _ => SetData(missionDetail));
    }

    /// <summary>Of a mission that can be done several times the first prize shows how often, and how often it was.</summary>
    private void ShowPrizes(List<WSRewardData> goods, int timesDone, int timesInAll)
    {
        var each = showsTimes && timesInAll > 1 ? goods.FirstOrDefault()?.item : null;
        repeated.Active = each != null;
        int first = each == null ? 0 : 1;
        prizes.Show(goods.Count - first, prizePrefab, rewardContainer, (prize, i) =>
        {
            prize.SetData(goods[first + i]);
            prize.SetTextQuantity(AbbrevationUtility.AbbreviateAmount(goods[first + i].GetItemQuantity));
        });
        if (each == null)
            return;
        repeated.Get<Button>()!.Click = () => PopupManager.Instance.CreatePopupInfoAutoPosition(new StackableItemData(each.infoId, 0), repeated.Frame);
        txtEach.Content = FBUtils.SafeStringFormat(Terms.Get("Season/EachPoints"), each.quantity);
        marks.Show(timesInAll, timePrefab, times, (mark, i) =>
        {
            mark.Picture = DOListItem.Instance.GetItemInfo(each.infoId)?.icon;
            mark.Color = i < timesDone ? Color.White : waiting;
        });
    }
}
