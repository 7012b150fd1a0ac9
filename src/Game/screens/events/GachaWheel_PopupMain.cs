using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The great wheel: a wheel full of prizes that spins take off.</summary>
public sealed class GachaWheel_PopupMain : DrawScreen<MetaEvent_GachaWheelData>
{
    /// <summary>Seconds from cabin to cabin, and at each that the light stops at.</summary>
    private const float DelayEachFrame = 0.07f, TimeToStop = 0.35f;

    /// <summary>Cabins that the light passes at least between two stops.</summary>
    private const int LeastSteps = 3;

    private PrizeWay progressBar;
    private Text txtLevel;

    /// <summary>The wheel that carries the cabins.</summary>
    private SceneObject wheel;

    private List<GachaWheel_RewardBox> gachaWheel_RewardBoxes = [];
    private Text spinLeftText, txtHub;
    private Button gachaButton;
    private Toggle skipAnimationToggle;

    /// <summary>0 before the first look.</summary>
    private int shownLevel;

    /// <summary>Where the light is.</summary>
    private int currentHighlightIndex;

    private static GachaWheelData Wheel => DataManager.Instance.GachaWheelData;

    public override void PanelWillAppear()
    {
        // He may have left before he had seen the last prizes.
        if (Wheel.PrizesLeft == 0)
            Wheel.Renew();
        base.PanelWillAppear();
    }

    public void OnRollClick() => Purchase.Start(Wheel.Spin, given =>
    {
        if (given != null)
            StartRoutine(ShowSpin(given, Wheel.LastFound));
    }, shows: false);

    public void OnSkipChanged(bool isOn)
    {
        Wheel.isSkipAnimation = isOn;
        ApplicationManager.enableSave = true;
    }

    protected override void Refresh()
    {
        ShowCabins(slot => slot.IsClaimed);
        ShowHub($"{Wheel.PrizesLeft}", "Events/WheelPrizesLeft");
        ShowLevel(Wheel.GachaLvl);
        progressBar.Show([.. Wheel.CurrentLevelConfig.MilestoneConfig.Select(milestone => new Prize(
            milestone.ExpRequired, milestone.Rewards, milestone.ExpRequired <= Wheel.GachaExp ? PrizeState.Taken : PrizeState.Ahead, Markup.Number(milestone.ExpRequired)))], Wheel.GachaExp, Wheel.GachaLvl);
        // What the next spin takes.
        ShowPurse(Wheel.HasTicket ? Event!.Token : ItemInfo.ItemID.diamond);
        gachaButton.ShowPrice(FBUtils.SafeStringFormat(Terms.Get("Events/WheelSpin"), Wheel.GeneralConfig.NumGachaPerTime), Wheel.Spin);
        skipAnimationToggle.SetSilently(Wheel.isSkipAnimation);
    }

    /// <summary>Whoever gives prizes up is asked.</summary>
    protected override void Close()
    {
        if (Wheel is { IsEntered: true, PrizesLeft: > 0 } && Event is { IsEventActive: true })
            PopupManager.Instance.CreatePopup_GachaWheel_AskQuit(Wheel.Won, Leave);
        else
            base.Close();
    }

    /// <summary>The last ones among all that this wheel gave.</summary>
    protected override IEnumerator Tell(List<WSRewardData> prizes)
    {
        yield return Wheel.PrizesLeft > 0 ? PopupManager.Instance.CreatePopupRewardsEvent(prizes)
            : PopupManager.Instance.CreatePopupRewardsEvent(Wheel.Won, Terms.Get("UI/GachaWheel_CompleteRewardNoti"));
    }

    protected override void Settle() => gachaWheel_RewardBoxes.ForEach(cabin => cabin.Light(isLit: false));

    private void Leave()
    {
        Wheel.Renew();
        base.Close();
    }

    /// <summary>A new one turns up before the player's eyes.</summary>
    private void ShowLevel(int level)
    {
        if (shownLevel > 0 && shownLevel != level)
            Moment.Play("badge-turns", txtLevel.Object.Parent!, () => txtLevel.Content = $"{level}");
        else
            txtLevel.Content = $"{level}";
        shownLevel = level;
    }

    private void ShowCabins(Predicate<GachaWheelSlotData> isGone)
    {
        for (int i = 0; i < gachaWheel_RewardBoxes.Count; i++)
            gachaWheel_RewardBoxes[i].Show([.. Wheel.currentSessionPool.Where(slot => slot.Cabin == i && !isGone(slot)).OrderBy(slot => slot.IsBehind)]);
    }

    private void ShowHub(string count, string term) => (spinLeftText.Content, txtHub.Content) = (count, Terms.Get(term));

    private IEnumerator ShowSpin(List<WSRewardData> given, IReadOnlyList<GachaWheelSlotData> found)
    {
        SetRolling(given);
        using var secret = GoodsFlight.KeepBack(this, given);
        bool isLast = Wheel.PrizesLeft == 0;
        ShowCabins(slot => slot.IsClaimed && !found.Contains(slot));
        if (!isLast && !Wheel.isSkipAnimation)
        {
            ShowHub($"0/{found.Count}", "Events/WheelFound");
            yield return Moment.Play("wheel-turns", wheel);
            for (int i = 0; i < found.Count; i++)
            {
                yield return RunLight(found[i].Cabin, found.Take(i).Select(slot => slot.Cabin).ToHashSet());
                ShowHub($"{i + 1}/{found.Count}", "Events/WheelFound");
                AudioManager.PlaySound(i == 0 ? "ui/great-wheel-stop" : $"ui/great-wheel-stop-{i + 1}");
                yield return WaitOrHurry(TimeToStop);
            }
        }
        SetRolling(null);
        secret.Dispose();
        yield return Tell(given);
        Show();
        yield return ShowWay();
        GivePoints();
        if (!isLast)
            yield break;
        while (PopupManager.Instance.HasActivePopup)
            yield return null;
        Wheel.Renew();
        Show();
        Moment.Play("cells-pop", wheel);
    }

    /// <summary>Until the points have run in, where they bring something.</summary>
    private IEnumerator ShowWay()
    {
        if (!Wheel.Milestones.IsOpen)
            yield break;
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        while (progressBar.IsFilling)
            yield return null;
    }

    /// <summary>Whoever left while the wheel turned finds here what its points have brought.</summary>
    protected override void Greet() => GivePoints();

    private static void GivePoints()
    {
        if (Wheel.Milestones is { IsOpen: true } points)
            Purchase.Start(points);
    }

    /// <summary>From roof to roof, until it stops at a prize that came.</summary>
    private IEnumerator RunLight(int cabin, HashSet<int> found)
    {
        for (int step = 0; !IsHurried && (step < LeastSteps || currentHighlightIndex != cabin); step++)
        {
            currentHighlightIndex = (currentHighlightIndex + 1) % gachaWheel_RewardBoxes.Count;
            Highlight(currentHighlightIndex, found);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.luckyWheelRolling);
            yield return WaitOrHurry(DelayEachFrame);
        }
        currentHighlightIndex = cabin;
        found.Add(cabin);
        Highlight(cabin, found);
    }

    private void Highlight(int lit, HashSet<int> found)
    {
        for (int i = 0; i < gachaWheel_RewardBoxes.Count; i++)
            gachaWheel_RewardBoxes[i].Light(i == lit, found.Contains(i));
    }
}
