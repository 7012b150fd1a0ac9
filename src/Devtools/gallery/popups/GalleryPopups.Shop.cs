/*
 * Adds buttons for the odds of three shop chests and for the bonus panel; OnStarted calls AddShop
 * by reflection.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddShop()
    {
        Add("Odds of an egg", () => PopupManager.Instance.ShowOdds(ShopChest.FineDroneEgg));
        Add("Odds of a chest", () => PopupManager.Instance.ShowOdds(ShopChest.FineGearChest));
        Add("Odds of stones", () => PopupManager.Instance.ShowOdds(ShopChest.StoneChest));
        Add("Super Bonus", () =>
        {
            // Added before the panel opens, and again at every click: two clicks give 40 tickets.
            DataManager.Instance.shopData.superBonusData.ticket += 20;
            PopupManager.Instance.Open<SuperBonusPanelController>("popups/super-bonus", popup => popup.StartShow());
        });
    }
}
