using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The board of the fireworks: rockets are fired from the barge, and each one brings a prize that is left.</summary>
public sealed partial class Event_Firework_PopupEventFirework : DrawScreen<MetaEvent_FireworksData>
{
    private PrizeWay progressBar;
    private Event_Firework_RewardViewShip mainReward;
    private Template rewardPrefab;
    private SceneObject rewardHolder;

    /// <summary>All but the great prize.</summary>
    private List<Event_Firework_RewardView> rewardViews = [];

    private Button btnChangeReward, btnRefill;
    private Text txtRefill;
    private Button rollX1Button, rollX10Button;
    private Toggle skipAnimationToggle;

    /// <summary>Tells who else dreams of the great prize.</summary>
    private Event_Firework_BroadcastCreator broadCastCreator;

    /// <summary>Shows a newcomer what to press.</summary>
    private SceneObject? indicator;

    /// <summary>They lie where there are more tokens, which opens once the player is greeted.</summary>
    private bool seeksMissions;

    protected override bool HasMore => true;

    private static DataManager Save => DataManager.Instance;

    public void OnButtonRollClick() => Fire(1);

    public void OnButtonRollX10Click() => Fire(Event!.MostAtOnce);

    public void OnSkipChanged(bool isOn)
    {
        Event!.isSkipAnimation = isOn;
        ApplicationManager.enableSave = true;
    }

    public void OnButtonRefresh()
    {
        if (!Event!.NewBoard.IsOpen)
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("Error/RollMoreToRefresh"), Event.RocketsToNewBoard));
        else if (Event.HasGreatPrize)
            Purchase.Ask(Terms.Get("Events/NewBoard"), FBUtils.SafeStringFormat(Terms.Get("Events/GreatPrizeLeft"), Markup.Coloured(Event.MainName, "#FFDC00")), Event.NewBoard, Turn,
                brings: Terms.Get("Events/NewBoard"), loses: true);
        else
            Purchase.Start(Event.NewBoard, Turn);

        void Turn(List<WSRewardData>? given)
        {
            if (given != null)
                Moment.Play("cells-flip", rewardHolder, Show);
        }
    }

    public void OnButtonChangeRewardClick()
    {
        bool isFirst = !Event!.isChangedReward;
        PopupManager.Instance.Open<Event_Firework_PopupChangeReward>("popups/fireworks-choice", popup => popup.Init(Event, () =>
        {
            Moment.Play("prize-won", mainReward.Object, Show);
            if (isFirst)
                broadCastCreator.CreatePodCast();
        }));
    }

    protected override void GetMore() => ShowTokens(forMissions: false);

    protected override NoticeBadgeType NoticeOfMore => Event!.HasMissionReward ? NoticeBadgeType.Red : base.NoticeOfMore;

    protected override void TurnTo(string page) => seeksMissions = page == "Missions";

    protected override void ShowRules() => PopupManager.Instance.Open<Event_Firework_PopupInfo>("popups/fireworks-rules", popup => popup.InitData(Event!));

    protected override void Refresh()
    {
        var fireworks = Event!;
        var (slots, shares) = (fireworks.SlotDatas, fireworks.Shares);
        mainReward.Show(slots[0], shares[0]);
        rewardViews.Show(slots.Count - 1, rewardPrefab, rewardHolder, (view, i) => view.Show(slots[i + 1]));
        // What can still be chosen for a great prize that has become soul stones.
        btnChangeReward.Object.Active = slots[0].WishlistRewards.Count > 1;
        Badges.Mark(btnChangeReward.Object.Frame, slots[0].IsConvertedAsShard && slots[0].WishlistRewards.Exists(IsShipToWin), NoticeBadgeType.Green);
        btnRefill.Object.MoveToFront();
        txtRefill.Content = fireworks.RocketsToNewBoard is > 0 and var missing ? FBUtils.SafeStringFormat(Terms.Get("Events/ToGo"), missing) : Markup.Coloured(Terms.Get("UI/Free"), Markup.Gain);
        ShowWay(fireworks);
        ShowButtons(fireworks);
    }

    private void ShowTokens(bool forMissions) =>
        PopupManager.Instance.Open<Event_Firework_PopupGetToken>("popups/fireworks-tokens", popup => popup.Init(Event!, Show, forMissions));

    private static NoticeBadgeManager Badges => MainMenuScreenController.Current.noticeBadgeManager;

    private static bool IsShipToWin(WSRewardData wish) => Save.mountData.GetMountDetail(wish.rewardMount) is { hasSummoned: false };

    private void ShowWay(MetaEvent_FireworksData fireworks)
    {
        List<Deal> milestones = [.. fireworks.Milestones];
        var settings = fireworks.RemoteConfig.TotalMilestone;
        progressBar.Claimed = place => Purchase.Start(milestones[place], given =>
        {
            if (given != null)
                Moment.Play("prize-taken", progressBar.Steps[place].Object, Show);
        });
        progressBar.Show([.. milestones.Select((milestone, i) => new Prize(settings[i].DrawRequired, milestone.Goods,
            fireworks.IsClaimed(settings[i]) ? PrizeState.Taken : milestone.IsOpen ? PrizeState.Ready : PrizeState.Ahead, Markup.Number(settings[i].DrawRequired)))], fireworks.NumDrawnTotal);
    }

    private void ShowButtons(MetaEvent_FireworksData fireworks)
    {
        Deal one = fireworks.Rockets(1), many = fireworks.Rockets(fireworks.MostAtOnce);
        // The last prize takes one rocket, and one button.
        rollX10Button.Object.Active = fireworks.MostAtOnce > 1;
        bool isFirst = fireworks is { isChangedReward: true, NumDrawnTotal: 0 } && one.Missing == null;
        bool canFireMany = rollX10Button.Object.Active && many.Missing == null && !isFirst;
        // Gold is what the player can do, or what the hand shows him.
        rollX1Button.ShowPrice(FBUtils.SafeStringFormat(Terms.Get("Events/Fire"), 1), one, canFireMany ? "secondary" : "primary");
        rollX10Button.ShowPrice(FBUtils.SafeStringFormat(Terms.Get("Events/Fire"), fireworks.MostAtOnce), many, canFireMany ? "primary" : "secondary");
        (rollX10Button.IsMain, rollX1Button.IsMain) = (canFireMany, !canFireMany);
        skipAnimationToggle.SetSilently(fireworks.isSkipAnimation);
        if (isFirst && !indicator.Alive())
            indicator = TapArrow.CreateArrow(OnButtonRollClick, rollX1Button);
        else if (!isFirst && indicator.Alive())
            indicator!.Destroy();
    }

    /// <summary>The first visit brings a gift and the choice of the great prize; a later one shows where there is more to fire, once there is nothing left.</summary>
    protected override void Greet() => StartRoutine(Welcome());

    private IEnumerator Welcome()
    {
        var fireworks = Event!;
        int session = Save.playerData.sessionCount;
        (bool isForMissions, seeksMissions) = (seeksMissions, false);
        if (fireworks.firstSession < 0)
            fireworks.firstSession = session;
        if (fireworks.Welcome.Take() is { } gift)
        {
            Show();
            yield return Talk("Event_Fireworks");
            yield return ClaimRewardHelper.Instance.ShowClaimRewardUi(gift, null);
        }
        if (!fireworks.isChangedReward && fireworks.SlotDatas[0].WishlistRewards.Count > 1)
        {
            OnButtonChangeRewardClick();
            yield break;
        }
        if (isForMissions)
        {
            ShowTokens(forMissions: true);
            yield break;
        }
        if (fireworks.autoShowedPopupIap || fireworks.firstSession >= session || Purse.Of(fireworks.Token) > 0)
            yield break;
        fireworks.autoShowedPopupIap = true;
        ApplicationManager.enableSave = true;
        yield return Talk("Event_FireworksShells");
        GetMore();
    }
}
