/*
 * Lets the player remove an egg from its nest, free or for diamonds. Init keeps the nest and the
 * callback, and Refresh fills all that can change while the popup is open. Refresh runs again on
 * ShowChanges, after a removal that did not go through, and when the wait for the free one ends.
 * Both buttons lead to Remove, which starts the purchase and, on success, closes the popup and
 * then tells the caller.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An egg can go for its nest: now and then for nothing, or for diamonds.</summary>
public sealed class EggRemoveController : IPopupController
{
    private Image imgEgg;
    private Text txtName, txtTime;
    private Button btnVideo, btnDiamond;

    /// <summary>Shown in place of the free button, until the next time.</summary>
    private SceneObject videoCountDownContainer;

    private CDTimeView txtVideoCountdown;
    private readonly Countdown hatching = new();
    private EggSlotData data;
    private Action onEggRemoved;

    private static FreeOffer Free => FreeOffers.EggRemoval;

    /// <param name="removed">Its nest is empty.</param>
    public void Init(EggSlotData nest, Action removed)
    {
        (data, onEggRemoved) = (nest, removed);
        imgEgg.Picture = Opening.ShellOf(nest.egg);
        txtName.Content = nest.Info?.myName ?? "";
        Refresh();
        TakeBackKey("EggRemoveController_OnButtonBackClicked", Close);
        Show();
    }

    public void OnDiamondRemoveClicked() => Remove(isFree: false);

    public void OnVideoRemoveClicked() => Remove(isFree: true);

    protected override void ShowChanges()
    {
        Refresh();
    }

    private void Refresh()
    {
        // A new egg has no running time, so its full duration is shown. Any other counts down to
        // endTime and changes to the ready text if that passes while the popup is open.
        if (data.status == EggStatus.NewEgg)
            txtTime.Content = Timed(TimeLeft.Duration(data.HatchTime));
        else
            hatching.Start(this, data.endTime, left => txtTime.Content = left > TimeSpan.Zero ? Timed(TimeLeft.Text(left)) : Terms.Get("EggDetail/Ready"));
        btnDiamond.ShowPrice(Terms.Get("UI/Now"), EggStoreData.Remove(data, isFree: false));
        // Nobody pays for what is free, unless it saves him a video.
        btnDiamond.Object.Active = !Free.IsOpen || QvAdsHelper.HasAdverts;
        // The free button and the countdown exclude each other, as both follow Free.IsOpen.
        btnVideo.Object.Active = Free.IsOpen;
        btnVideo.Caption = Markup.Priced(Terms.Get("UI/Free"), FBUtils.SafeStringFormat(Terms.Get("UI/LeftToday"), Free.Left));
        videoCountDownContainer.Active = !Free.IsOpen;
        if (Free.IsOpen)
            return;
        // Its end calls Refresh, which brings the free button back if the offer is open by then.
        txtVideoCountdown.Load(Free.Next, Refresh);
        txtVideoCountdown.Play();
    }

    private static string Timed(string time) => $"<icon=ui/marks/timer> {time}";

    private void Remove(bool isFree)
    {
        // A press that arrives once the popup is no longer open must not start another purchase.
        if (!IsOpen)
            return;
        Purchase.Start(EggStoreData.Remove(data, isFree), given =>
        {
            // Null means that the egg is still there: the popup stays open with prices and offers
            // read again.
            if (given == null)
            {
                Refresh();
                return;
            }
            AudioManager.PlaySound("ui/egg-tip");
            Close();
            // Called last, when the nest is already empty; the panel's Refresh then chooses
            // another egg to show.
            onEggRemoved();
        });
    }
}
