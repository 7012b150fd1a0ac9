/*
 * Adds buttons for ship news, a ship offer and the list of new content; OnStarted finds AddOffers
 * by its prefix and its empty parameter list.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddOffers()
    {
        var popups = PopupManager.Instance;
        Add("Newest ship", () => popups.Open<NewShipUI_Controller>("popups/ship-news", popup => popup.StartShow()));
        Add("Ship to come", () => popups.Open<NewShipUI_ComingSoon_Controller>("popups/ship-soon", popup => popup.StartShow()));
        // The ship is changed at the click and before Offer, which gets the product id just
        // written. Both values stay changed after the popup.
        Add("Ship offer", () =>
        {
            // No ship is sold in the store, so one is lent its line there.
            var ship = DataManager.Instance.mountData.ShipOf(IMountInfo.MountType.Pombrel_15);
            (ship.hasSummoned, ship.myInfo.iapProductID) = (false, Constant.ProductId("loginpack.ship"));
            PanelLimitOfferController.Offer(ship.myInfo.iapProductID, DataManager.Instance.playerData.level, isTaken => Say(isTaken ? "taken" : "left"));
        });
        Add("What is new", () => popups.Open<ContentUpdatePanel>("popups/content-update", popup => popup.Init(new())));
    }
}
