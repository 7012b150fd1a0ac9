using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player sees of rockets whose prizes are his already.
public sealed partial class Event_Firework_PopupEventFirework
{
    /// <summary>Seconds that the light runs at least, and from one prize to the next.</summary>
    private const float SpinDuration = 3, DelayEachFrame = 0.3f;

    private const float Pause = 0.1f, UnlitAlpha = 0.5f;
    private const int Blinks = 8;

    /// <summary>The places where rockets rise from, and where they burst.</summary>
    private SceneObject barge, sky;

    protected override void Settle() => Light(-1, isRunning: false);

    private void Fire(int rockets)
    {
        if (IsBusy)
            return;
        // A draw can bring a new board.
        List<int> open = [.. Event!.SlotDatas.Index().Where(slot => slot.Item.Remain > 0).Select(slot => slot.Index)];
        Purchase.Start(Event.Rockets(rockets), won =>
        {
            if (won != null)
                StartRoutine(ShowFlight(won, open, Event!.LastPlaces));
        }, shows: false);
    }

    private IEnumerator ShowFlight(List<WSRewardData> won, List<int> open, IReadOnlyList<int> places)
    {
        SetRolling(won);
        if (!Event!.isSkipAnimation && open.Count > 1)
        {
            if (places.Count == 1)
            {
                yield return Moment.Play("rocket", barge, to: sky);
                yield return RunLight(open, places[0]);
            }
            else
            {
                yield return Moment.Play("rockets", barge, to: sky, count: places.Count);
            }
        }
        SetRolling(null);
        yield return Tell(won);
    }

    protected override IEnumerator Tell(List<WSRewardData> prizes)
    {
        yield return TellGoods(prizes.FindAll(prize => prize.type != WSRewardData.RewardType.mount));
        Show();
        foreach (var great in prizes.FindAll(prize => prize.type == WSRewardData.RewardType.mount))
            yield return MainMenuScreenController.Current.ShowWon(Save.mountData.ShipOf(great.rewardMount));
    }

    private static Routine TellGoods(List<WSRewardData> prizes) => prizes.Count switch
    {
        0 => Routine.Ended,
        1 => ClaimRewardHelper.Instance.ShowClaimRewardUi(prizes, null),
        _ => PopupManager.Instance.CreatePopupRewardsEvent(prizes),
    };

    /// <summary>From prize to prize among those that were left, until it stops at the one that came.</summary>
    private IEnumerator RunLight(List<int> open, int result)
    {
        int at = -1;
        for (float passed = 0; !IsHurried && (passed < SpinDuration || open[at] != result); passed += DelayEachFrame)
        {
            at = (at + 1) % open.Count;
            Light(open[at]);
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.luckyWheelRolling);
            yield return WaitOrHurry(DelayEachFrame);
        }
        // One sound for all blinks.
        AudioManager.PlaySound("ui/wheel-pick");
        for (int i = 0; i < Blinks && !IsHurried; i++)
        {
            Light(i % 2 == 0 ? -1 : result);
            yield return WaitOrHurry(Pause);
        }
        Light(-1, isRunning: false);
        yield return Moment.Play("prize-won", ViewOf(result).Object);
    }

    private Event_Firework_RewardView ViewOf(int place) => place == 0 ? mainReward : rewardViews[place - 1];

    /// <param name="place">-1 for none.</param>
    /// <param name="isRunning">What the light has left lies in the dark.</param>
    private void Light(int place, bool isRunning = true)
    {
        for (int i = 0; i <= rewardViews.Count; i++)
        {
            ViewOf(i).SetLit(i == place);
            ViewOf(i).Get<CanvasGroup>()!.Alpha = isRunning && i != place ? UnlitAlpha : 1;
        }
    }
}
