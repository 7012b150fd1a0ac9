/*
 * Adds the buttons for the egg, patrol and nest popups; OnStarted finds AddNests by its prefix and
 * its empty parameter list.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddNests()
    {
        var popups = PopupManager.Instance;
        // Made once, together with the buttons, so both egg popups are given this same object at
        // every click.
        var egg = EggStoreData.Homeless(ItemInfo.ItemID.MagicalEgg);
        Add("Egg, inside", () => popups.Open<EggRewardUiController>("popups/egg-inside", popup => popup.Init(egg.Info!)));
        Add("Egg, away", () => popups.Open<EggRemoveController>("popups/egg-remove", popup => popup.Init(egg, () => Say("gone"))));
        Add("Patrol", () => popups.Open<PanelShipPatrolCongratulation>("popups/patrol-level-up", popup => popup.Init(4, 5)));
        Add("Nests, room", () => popups.Open<EggGetSlotControllerV2>("popups/nest-room", popup => popup.Init(() => Say("more room"))));
    }
}
