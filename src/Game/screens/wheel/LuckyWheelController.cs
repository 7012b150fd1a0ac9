using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The daily wheel: eight prizes, spins that are free or cost diamonds, and other prizes for who likes none of these.</summary>
public sealed partial class LuckyWheelController : PanelController
{
    // Where the buttons stand: one alone, or the green one and the golden one beside each other. Neither lies in the middle: who presses once more where the gift was pays nothing.
    private const float Middle = 384, AsideFree = 196, AsidePaid = 556;

    /// <summary>The prizes in the order of the wheel, clockwise from the top.</summary>
    private List<RewardCellController_v2> rewardCells = [];

    private Text txtDiamond;
    private Text txtSpinLeft;
    private RvAdButton btnVideoSpin;
    private Button btnSpinDiamond;
    private Button btnRefreshByDiamond;
    private Text txtTimeLeft;
    private Toggle toggleDontShowAgainToday;

    private RoutineSlot countdown;

    private static LuckyWheelData Wheel => DataManager.Instance.luckyWheelData;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        currentSelectedPosition = Wheel.currentSelectedPosition;
        btnVideoSpin.Load(FreeOffers.WheelSpin, () => StartRolling(Wheel.FreeSpin), () => Wheel.FreeSpin,
            () => Wheel.FreeAtOnce > 1 ? Markup.Times(Terms.Get("UI/Free"), Wheel.FreeAtOnce) : Terms.Get("UI/FreeSpin"));
        RefreshUI();
        countdown.Restart(this, Count());
    }

    protected override void ShowChanges()
    {
        if (!isRolling)
            RefreshUI();
    }

    public void OnCloseClicked()
    {
        if (isRolling)
            Land();
        else
            MainMenuScreenController.Current.GoBack();
    }

    public void OnClickToggle(bool opensByItself)
    {
        Wheel.dontShowAgainToday = !opensByItself;
        ApplicationManager.enableSave = true;
    }

    public void OnButtonSpinDiamondClicked() => StartRolling(Wheel.Spin);

    public void OnRefreshClicked()
    {
        var deal = Wheel.OtherPrizes;
        if (deal.IsFree || deal.Missing != null)
            Purchase.Start(deal, ShowOthers);
        else
            Purchase.Ask(Constant.kNotice, FBUtils.SafeStringFormat(Terms.Get("Error/RefreshNow"), Wheel.refreshPrice), deal, ShowOthers);
    }

    private void ShowOthers(List<WSRewardData>? given)
    {
        if (given == null)
            return;
        AudioManager.PlaySound("ui/wares");
        RefreshUI();
        foreach (var cell in rewardCells)
            CommonTweenFunction.ZoomIn(cell.Object);
    }

    private void RefreshUI()
    {
        Wheel.ValidateRewards();
        toggleDontShowAgainToday.SetSilently(!Wheel.dontShowAgainToday);
        for (int i = 0; i < rewardCells.Count; i++)
            rewardCells[i].SetData(new(Wheel.rewards[i]));
        ShowControls();
    }

    /// <summary>What can be pressed now, and what it costs.</summary>
    private void ShowControls()
    {
        // What is won shows when the light has stopped.
        int hidden = won?.Sum(prize => prize.item?.infoId == ItemInfo.ItemID.diamond ? prize.item.quantity : 0) ?? 0;
        txtDiamond.Content = AbbrevationUtility.AbbreviateAmount(DataManager.Instance.playerData.diamond - hidden);
        bool hasSpins = Wheel.spinLeft > 0;
        txtSpinLeft.Content = Wheel.SpinsLeft.ToString(CultureInfo.InvariantCulture);

        // The day's gift comes alone: nobody has to choose between two free ones.
        bool isGift = hasSpins && FreeOffers.WheelRoll.IsOpen;
        // Who presses on must not pay while a free one is left.
        bool isFree = !isGift && Wheel.FreeSpin.IsOpen;
        btnVideoSpin.Object.Active = !isGift;
        // Nor does a spin for nothing call beside it that the wheel no longer has.
        btnSpinDiamond.Object.Active = hasSpins || !isFree;
        Place(btnSpinDiamond.Object, isGift ? Middle : AsidePaid);
        Place(btnVideoSpin.Object, btnSpinDiamond.Object.Active ? AsideFree : Middle);
        btnVideoSpin.Refresh();
        btnVideoSpin.Object.Get<Button>()!.IsMain = isFree;
        btnSpinDiamond.IsMain = !isFree;
        btnSpinDiamond.Interactable = hasSpins;
        btnSpinDiamond.ShowPrice(Markup.Times(Terms.Get("UI/Spin"), Wheel.SpinsAtOnce), Wheel.Spin, isFree ? "secondary" : "primary");

        int seconds = Wheel.SecondsToFreeWheel;
        txtTimeLeft.Content = seconds > 0 ? TimeLeft.Text("UI/Shop_FreeIn", TimeSpan.FromSeconds(seconds)) : Terms.Get("UI/NewSpinsToo");
        txtTimeLeft.Object.Active = seconds > 0 || Wheel.spinLeft < Wheel.myInfo.maxSpin;
        // They call only while free spins wait for them.
        btnRefreshByDiamond.ShowPrice("", Wheel.OtherPrizes, !hasSpins && !isFree && LuckyWheelData.FreeSpins > 0 ? "primary" : seconds > 0 ? "secondary" : "confirm");
        // Once the day has had all that diamonds bring, others come with time alone, and the time stands there.
        btnRefreshByDiamond.Object.Active = Wheel.OtherPrizes.IsOpen;
        MainMenuScreenController.Current.noticeBadgeManager.Mark(btnSpinDiamond.Object.Frame, isGift);
    }

    private static void Place(SceneObject button, float x) => button.Frame!.AnchoredPosition = button.Frame.AnchoredPosition with { X = x };

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            ShowControls();
        }
    }
}
