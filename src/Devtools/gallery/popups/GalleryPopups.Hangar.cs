/*
 * Adds gallery entries for the popups of the hangar: power, stars, soul stones, skills and
 * evolution. Most work on the ship being flown, and the free stones entry uses a fixed one.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddHangar()
    {
        // Taken once, at registration, while the entries ask it for the current ship at each
        // opening.
        var ships = DataManager.Instance.mountData;
        Add("Squad power", () => PopupManager.Instance.Open<ContentDetailTeamPower>("popups/team-power", popup => popup.Init(ships.currentMountDetail)));
        Add("New ship", () => PopupManager.Instance.CreatePopupShipRewardEvent(ships.currentMountDetail, () => Say("closed")));
        Add("Stars", () => PopupManager.Instance.Open<PopupShipStarInfo>("popups/star-info", popup => popup.Init(ships.currentMountDetail)));
        Add("Free stones", () => PopupManager.Instance.Open<UIMountDetailQuickEarnShards_Controller>("popups/free-stones", popup =>
        {
            var moth = ships.ShipOf(IMountInfo.MountType.Pombrel_05);
            // Set in the player's own data before the popup is filled, so the ship counts as won
            // afterwards too.
            moth.hasSummoned = true;
            popup.Init(moth, moth.passiveSkills[0].myInfo!.myName, MountData.SoulStoneNeedToUpgradePassiveSkill(moth.passiveSkills[0].level));
        }));
        Add("Raise a skill", () =>
        {
            var ship = ships.currentMountDetail;
            // The popup gets a function, not a finished view, so it can build the view again from
            // the ship's present state.
            PopupManager.Instance.Open<UIMountDetailUpgradeSkillup_Controller>("popups/skill-upgrade", popup => popup.Init(ship, () => ShipSkillView.Of(ship, ship.activeSkills[0])));
        });
        Add("Soul stones", () => ApplicationManager.PromptForSoulStones(ships.currentMountDetail, 5, 30, evolves: true));
        Add("Evolve", () => PopupManager.Instance.Open<UIMountDetailUpgradeEvolution_Controller>("popups/evolve", popup => popup.Init(ships.currentMountDetail, popup.Close)));
    }
}
