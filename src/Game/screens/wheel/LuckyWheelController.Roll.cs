using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// The light that runs from prize to prize. Where it stops is known from the start; it slows down over a counted way, so that
// it always stops there, however long a frame takes.
public sealed partial class LuckyWheelController
{
    // Prizes a second, and how fast the light gets there.
    private const float RollSpeed = 18, AccelerateSpeed = 12, SkipSpeed = 24, SlowestSpeed = 2;

    /// <summary>Seconds at least before it slows down.</summary>
    private const float MinRollTime = 2;

    // Prizes that it passes while it slows down.
    private const int ShortestStop = 24, LongestStop = 31, StopOfHop = 8;

    private const int Blinks = 8;

    /// <summary>The light, and two that trail behind it.</summary>
    private List<Image> selectedReward = [];

    /// <summary>Shown while it runs, in place of all that can be pressed otherwise.</summary>
    private SceneObject rolling;
    private SceneObject resting;

    private const string BackKey = "LuckyWheelController_OnCloseClicked";

    private float currentSelectedPosition;
    private Routine roll;
    private List<WSRewardData>? won;
    private bool forceEnd;

    /// <summary>The rest of the way in no time; a second press does not wait for that either.</summary>
    public void ForceStopRollFromUI()
    {
        if (forceEnd)
            Land();
        else
            forceEnd = true;
    }

    private bool isRolling => won != null;

    /// <summary>Who goes elsewhere meanwhile, by a notice, is told there what he has won.</summary>
    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        if (isRolling)
            Land();
    }

    /// <summary>The prize is the player's before the light moves.</summary>
    private void StartRolling(Deal spin)
    {
        if (isRolling)
            return;
        if (!spin.IsOpen)
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("UI/OutOfSpinMessage"), Constant.kOk);
        Purchase.Start(spin, prize =>
        {
            if (prize == null)
                return;
            SetRolling(prize);
            // Those before the last one, where they can still be told by what they were.
            roll = StartRoutine(Roll([.. prize.SkipLast(1).Select(PlaceOf).Where(place => place >= 0), Wheel.currentSelectedPosition]));
        }, shows: false);
    }

    /// <param name="prize">Null when the light rests.</param>
    private void SetRolling(List<WSRewardData>? prize)
    {
        won = prize;
        forceEnd = false;
        // The way out leads to the prize first.
        if (isRolling)
        {
            AudioManager.PlaySound("ui/wheel-pull");
            PressBackKeyController.instance.RegisterCallback(this, BackKey, Land);
        }
        else
            PressBackKeyController.instance.RemoveCallback(BackKey);
        ShowControls();
        rolling.Active = isRolling;
        resting.Active = !isRolling;
        selectedReward.ForEach(light => light.Object.Active = isRolling);
        // It may have been left in the middle of a blink.
        selectedReward[0].Color = Color.White;
    }

    private void Land()
    {
        roll.Stop();
        currentSelectedPosition = Wheel.currentSelectedPosition;
        var prize = won;
        SetRolling(null);
        MainMenuScreenController.Current.UpdateCashValue();
        if (prize is { Count: > 1 })
            ClaimRewardHelper.Instance.ShowClaimRewardUiSumUp(prize, null);
        else
            ClaimRewardHelper.Instance.ShowClaimRewardUi(prize, null);
    }

    private static int PlaceOf(WSRewardData prize) => Wheel.rewards.FindIndex(shown => prize.item is { } item && shown.infoId == item.infoId && shown.quantity == item.quantity);

    /// <param name="stops">One for each spin.</param>
    private IEnumerator Roll(List<int> stops)
    {
        float speed = 0;
        for (float rolled = 0; rolled < MinRollTime && !forceEnd; rolled += Time.Delta)
        {
            speed = MathF.Min(speed + AccelerateSpeed * Time.Delta, RollSpeed);
            Advance(speed * Time.Delta);
            yield return null;
        }
        for (int i = 0; i < stops.Count && !forceEnd; i++)
        {
            int stop = i > 0 ? StopOfHop : World.Random.Range(ShortestStop, LongestStop + 1);
            for (float way = WayTo(stops[i], stop); way > 0 && !forceEnd;)
            {
                float passed = MathF.Max(stop - way, 0) / stop;
                float step = MathF.Min(way, MathF.Max(RollSpeed * (1 - passed * passed) * (i > 0 ? 2 : 1), SlowestSpeed) * Time.Delta);
                way -= step;
                Advance(step);
                yield return null;
            }
            if (forceEnd)
                break;
            StopAt(stops[i]);
            yield return Wait.Seconds(0.2f);
            for (int blink = 0; blink < (i < stops.Count - 1 ? 2 : Blinks) && !forceEnd; blink++)
            {
                yield return Wait.Seconds(0.1f);
                AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.luckWheelSuccess);
                selectedReward[0].Color = Color.White.Faded(blink % 2 == 0 ? 0.5f : 1);
            }
        }
        // Who skips has seen enough: the light runs on to the last prize, and all of them are told at once.
        for (float way = WayTo(stops[^1], 0); way > 0; way -= SkipSpeed * Time.Delta)
        {
            Advance(MathF.Min(way, SkipSpeed * Time.Delta));
            yield return null;
        }
        StopAt(stops[^1]);
        yield return Wait.Seconds(0.3f);
        Land();
    }

    /// <param name="counted">Prizes that it passes at least.</param>
    private float WayTo(int place, int counted)
    {
        float before = (place - counted - currentSelectedPosition) % rewardCells.Count;
        return (before < 0 ? before + rewardCells.Count : before) + counted;
    }

    private void StopAt(int place)
    {
        currentSelectedPosition = place;
        PlaceLights();
    }

    private void Advance(float cells)
    {
        int before = (int)currentSelectedPosition;
        currentSelectedPosition = (currentSelectedPosition + cells) % rewardCells.Count;
        if ((int)currentSelectedPosition != before)
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.luckyWheelRolling);
        PlaceLights();
    }

    private void PlaceLights()
    {
        int count = rewardCells.Count;
        for (int i = 0; i < selectedReward.Count; i++)
            selectedReward[i].Object.Position = rewardCells[((int)currentSelectedPosition - i + count) % count].Object.Position;
    }
}
