using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way to what the ship is offered says which it is: a star, or levels.</summary>
public sealed class ShipOfferEntry : HomeEntry
{
    protected override string Caption => ShipOffers.Now is { HasStar: false } ? Terms.Get("UI/Upgrade Offer Title") : Name;

    public override void Refresh()
    {
        icon.Picture = Assets.Load<Picture>(ShipOffers.Now is { HasStar: false } ? "ui/marks/arrow-up" : "ui/icons/star-badge");
        base.Refresh();
    }
}
