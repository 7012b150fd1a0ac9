/*
 * Fills one row for a chest that can be opened from stock, for nothing, or for a price. SetData
 * keeps the chest and starts the countdown, whose callback is the one way into Refresh. Refresh
 * then picks the deal through Offer and sets button, note and badge from the same state, so the
 * three agree.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A common egg or chest: one for nothing now and then, and those that the player holds. In between it can have a price.</summary>
public sealed class ShopPanelFreeEggRowController : Component
{
    private Image picture;
    private Text txtName, txtNote, txtTickets;
    private ShopBuyButton button;
    private Button btnInfo;
    private ShopChest chest;
    private Action whenOpened;
    private Countdown countdown = new();

    private bool HasSome => chest.Held > 0;

    private bool IsGift => HasSome || chest.Free!.IsOpen;

    /// <summary>
    /// Held ones go first, then the open free one, then a single one for its price. A chest that is
    /// not for sale keeps its free deal even while that is closed.
    /// </summary>
    private Deal Offer => HasSome ? chest.OpenHeld(chest.HeldAtOnce) : IsGift || !chest.IsForSale ? chest.Free! : chest.Buy(1);

    /// <param name="opened">What else changes on the screen.</param>
    public void SetData(ShopChest shown, Action opened)
    {
        (chest, whenOpened) = (shown, opened);
        (picture.Picture, txtName.Content) = (chest.Info.icon, chest.Info.myName);
        txtTickets.Content = ShopPanelRowController.Tickets(chest);
        btnInfo.Click = () => PopupManager.Instance.ShowOdds(chest);
        countdown.Start(this, IsGift ? DateTime.MinValue : chest.Free!.Next?.Invoke() ?? DateTime.MinValue, _ => Refresh(), whenOpened);
    }

    private void Refresh()
    {
        // The button shows the deal of this moment, but opening asks Offer again: once the last
        // held one is gone, the next may be free or cost something.
        button.Load(Offer, () => ShopPanelRowController.Open(chest, () => Offer, whenOpened));
        if (HasSome)
            button.Get<Button>()!.Caption = FBUtils.SafeStringFormat(Terms.Get("Shop/Open"), chest.HeldAtOnce);
        button.Get<Button>()!.Role = IsGift ? "confirm" : "secondary";
        // Left is read just when nothing is held and the gift is open, so Offer is the free deal
        // here.
        txtNote.Content = IsGift ? FBUtils.SafeStringFormat(Terms.Get("Events/Left"), HasSome ? chest.Held : Offer.Left!())
            : chest is { IsForSale: true, Free.Next: { } next } ? TimeLeft.Text("UI/Shop_FreeIn", TimeLeft.Until(next())) : Terms.Get("UI/FreeAgainIn");
        MainMenuScreenController.instance?.noticeBadgeManager.Mark(button.Object.Frame!, IsGift);
    }
}
