using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A button for what is free now and then: it says how often, counts down to the next time, and wears a badge while it can be pressed.</summary>
public sealed class RvAdButton : Component
{
    private Button button;

    /// <summary>The place where "3 left today" or "Every 8h" stands. Without it the button says so itself.</summary>
    private Text? note;

    private string term = "UI/Free";
    private FreeOffer? offer;
    private Func<Deal>? deal;
    private Func<string>? words;

    /// <summary>What else changes with the time.</summary>
    public Action? Refreshed;

    /// <param name="deal">What one press takes, if not the offer's own goods.</param>
    /// <param name="words">Where the button's own term does not say what comes.</param>
    public void Load(FreeOffer offer, Action take, Func<Deal>? deal = null, Func<string>? words = null)
    {
        (this.offer, this.deal, this.words) = (offer, deal, words);
        button.Click = () =>
        {
            if (offer.Film is { } film)
                RewardAdHelper.ShowRv(take, film);
            else
                take();
        };
        Refresh();
    }

    public void Refresh()
    {
        if (offer == null)
            return;
        var own = deal?.Invoke();
        // A press for something else takes as many as that has room for: what is left is told one by one, so that it never rises.
        string caption = words?.Invoke() ?? Terms.Get(term), left = !offer.IsByDay ? FBUtils.SafeStringFormat(Terms.Get("UI/FreeEvery"), TimeLeft.Duration(offer.Pause!()))
            : FBUtils.SafeStringFormat(Terms.Get("UI/LeftToday"), own == null ? offer.PressesLeft : offer.Left);
        string? wait = offer.IsOver || own?.Ends <= offer.Next ? Terms.Get("Offer/Taken") : offer.Wait > TimeSpan.Zero ? TimeLeft.Text(offer.Wait) : null;
        string sign = RewardAdHelper.SignOf(offer.Film);
        button.Interactable = offer.IsOpen && own?.IsOpen != false;
        button.Caption = note == null ? Markup.Priced(caption, wait ?? sign + left) : wait ?? sign + caption;
        if (note != null)
            note.Content = left;
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(button.Object.Frame, button.Interactable);
        Refreshed?.Invoke();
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
