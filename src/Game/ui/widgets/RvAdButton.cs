using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button for what is free now and then: it says how often, counts down to the next time, and wears a badge while it can be pressed.</summary>
public sealed class RvAdButton : Component
{
    private Button button = null!;

    /// <summary>Where "3 left today" stands. Without it the button says so itself.</summary>
    private Text? note;

    private string term = "UI/Free";
    private RewardAd_Type adType;
    private FreeOffer? offer;
    private Func<bool>? isPossible;
    private string? words;

    /// <param name="isPossible">What else it needs.</param>
    /// <param name="words">Where the button's own term does not say what comes.</param>
    public void Load(FreeOffer offer, Action take, Func<bool>? isPossible = null, string? words = null)
    {
        (this.offer, this.isPossible, this.words) = (offer, isPossible, words);
        button.Click = () => RewardAdHelper.ShowRv(take, offer.Placement ?? offer.Name);
        Refresh();
    }

    public void Refresh()
    {
        if (offer == null)
            return;
        string caption = words ?? Terms.Get(term), left = FBUtils.SafeStringFormat(Terms.Get("UI/LeftToday"), offer.Left);
        string? wait = offer.Wait > TimeSpan.Zero ? TimeLeft.Text(offer.Wait) : null;
        button.Interactable = offer.IsOpen && isPossible?.Invoke() != false;
        button.Caption = note == null ? Markup.Priced(caption, wait ?? RewardAdHelper.SignOf(adType) + left) : wait ?? RewardAdHelper.SignOf(adType) + caption;
        if (note != null)
            note.Content = left;
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(button.Object.Frame, button.Interactable);
    }

    protected override void OnEnabled() => StartRoutine(Count());

    private IEnumerator Count()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            Refresh();
        }
    }
}
