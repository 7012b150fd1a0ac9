using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How near a lost battle came to the gift of its map.</summary>
public class PanelGiftBox_StoryMode : Component
{
    private const float TimeOfFill = 0.4f;

    public Slider imageProgress;
    public Text textProgress;

    /// <summary>The ship, on the way to the gift.</summary>
    public Image imgIndicator;

    private float share;

    /// <summary>A map that is won, now or before, has no gift left.</summary>
    public void Install(DataSubmitScoreOfMap? result, Picture? ship)
    {
        Object.Active = result is { isWin: false, hadClearedBefore: false, giftBoxLimitPoint: > 0 };
        if (!Object.Active)
            return;
        share = Math.Clamp((float)result!.giftBoxEndPoint / result.giftBoxLimitPoint, 0, 1);
        imgIndicator.Picture = ship;
        // Its points are single groups of foes, not the waves that the battle counts.
        textProgress.Content = $"{(int)(share * 100)}%";
        Place(0);
    }

    public IEnumerator Show()
    {
        if (Object.Active)
            yield return Tween.Value(0, share, TimeOfFill, Place).Eased(Ease.OutQuad).LinkTo(this);
    }

    private void Place(float value)
    {
        imageProgress.SetSilently(value);
        var marker = imgIndicator.Object.Frame;
        (marker!.AnchorMin, marker.AnchorMax) = (new(value, marker.AnchorMin.Y), new(value, marker.AnchorMax.Y));
    }
}

/// <summary>Every foe beaten in endless battles brings the day's gift boxes nearer; a full one opens here.</summary>
public class PanelGiftBox : Component
{
    private const float TimeOfCount = 1;

    public Slider imageProgress;
    public Text textProgress;
    public Text textWords;
    public Text textLimit;

    private WSEndlessModeRewardData data;
    private DateTime timeToDate;

    /// <summary>The box that the battle has filled is still closed on the screen.</summary>
    private bool isFull;

    private Action<List<WSRewardData>> opened;
    private Tween count;

    private int Left => EndlessModeRewardData.Left + (isFull ? 1 : 0);

    /// <param name="opened">Gets the gifts, which are the player's already, to show them.</param>
    public void Install(WSEndlessModeRewardData data, Action<List<WSRewardData>> opened)
    {
        (this.data, this.opened, isFull) = (data, opened, data.rewards is { Count: > 0 });
        timeToDate = DateTimeHelper.Instance.GetTimeNow().AddSeconds(data.rewardAvailableTimeLeft);
        imageProgress.Object.Active = data.canGetCurrentReward;
        if (data.canGetCurrentReward)
            Count(data.startPoint);
        else
            StartRoutine(CountDown());
    }

    /// <summary>At once, for who wants to leave before its turn. False when nothing is in it.</summary>
    public bool Open()
    {
        if (!isFull)
            return false;
        count.Kill();
        StartRoutine(ShowGifts());
        return true;
    }

    /// <summary>Counts what the battle has added, unless the player has opened the full box before.</summary>
    public IEnumerator Show()
    {
        if (!data.canGetCurrentReward || !isFull && data.rewards is { Count: > 0 })
            yield break;
        int shown = data.startPoint;
        yield return count = Tween.Value(data.startPoint, data.endPoint, TimeOfCount, value =>
        {
            if ((int)value == shown)
                return;
            AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.soundProgress, 0.5f);
            Count(shown = (int)value);
        }).Eased(Ease.InOutSine).LinkTo(this);
        yield return IGameOverUIController.UntilNothingIsOpen();
        if (isFull)
            yield return ShowGifts();
    }

    private IEnumerator ShowGifts()
    {
        var gifts = data.rewards;
        bool isClosed = isFull = false;
        PopupManager.Instance.Open<PanelGiftBoxOpenerController>("popups/gift-box", opener =>
        {
            opener.onClose = () => isClosed = true;
            opener.Init(gifts, data.limitPoint, Left);
        });
        while (!isClosed)
            yield return null;
        opened(gifts);
        yield return Tween.Value(data.limitPoint, 0, TimeOfCount, points => Count((int)points)).Eased(Ease.InOutSine).LinkTo(this);
        if (data.canGetMoreReward)
            yield break;
        imageProgress.Object.Active = false;
        StartRoutine(CountDown());
    }

    private void Count(int points)
    {
        imageProgress.SetSilently((float)points / Math.Max(data.limitPoint, 1));
        textProgress.Content = Markup.Share(points, data.limitPoint);
        textWords.Content = FBUtils.SafeStringFormat(Terms.Get("GamePlay/Shoot {0} enemies to open"), data.limitPoint - points);
        textLimit.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/LeftToday"), Left);
    }

    /// <summary>Until the next day brings new boxes.</summary>
    private IEnumerator CountDown()
    {
        textLimit.Content = "";
        while (timeToDate - DateTimeHelper.Instance.GetTimeNow() is { Ticks: > 0 } left)
        {
            textWords.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/NextBoxIn"), TimeLeft.Text(left));
            yield return Wait.Seconds(1);
        }
        imageProgress.Object.Active = true;
        Count(0);
    }
}
