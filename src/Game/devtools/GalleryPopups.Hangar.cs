using Cindertide.Engine;

namespace Cindertide.Game;

public sealed partial class GalleryPopups
{
    private void AddHangar()
    {
        var ships = DataManager.Instance.mountData;
        Add("Squad power", () => PopupManager.Instance.Open<ContentDetailTeamPower>("popups/team-power", popup => popup.Init(ships.currentMountDetail)));
        Add("New ship", () => PopupManager.Instance.CreatePopupShipRewardEvent(ships.currentMountDetail, () => Say("closed")));
        Add("Stars", () => PopupManager.Instance.Open<PopupShipStarInfo>("popups/star-info", popup => popup.Init(ships.currentMountDetail)));
        Add("Free stones", () => PopupManager.Instance.Open<UIMountDetailQuickEarnShards_Controller>("popups/free-stones", popup =>
        {
            var moth = ships.GetMountDetail(IMountInfo.MountType.Pombrel_05);
            moth.hasSummoned = true;
            popup.Init(moth, moth.passiveSkills[0]);
        }));
        Add("Evolve", () => PopupManager.Instance.Open<UIMountDetailUpgradeEvolution_Controller>("popups/evolve", popup => popup.Init(ships.currentMountDetail, popup.Close)));
    }
}
