using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Strange Eggs: who and what comes out of the shop's eggs and chests, for as long as the event runs.</summary>
public sealed class Event06DetailController : EventScreen<MetaEvent_06_Data>
{
    private SceneObject drones, pieces;
    private Template rewardPrefab;
    private List<RewardCellController_v2> droneCells = [], pieceCells = [];

    public void GoToShop() => MainMenuScreenController.Current.GoToScreen(ScreenID.ShopPet);

    protected override void Refresh()
    {
        var data = Event!;
        var hatching = data.listRewardsConfigInNormalPetEgg.Concat(data.listRewardsConfigInRarePetEgg).Select(drone => drone.petType).Distinct();
        var inside = data.listRewardsConfigInNormalEquipmentEgg.Concat(data.listRewardsConfigInRareEquipmentEgg).Select(piece => piece.equipmentType).Distinct();
        Show([.. hatching.Select(type => UtilitiesForWebserviceOffline.CreateRewardPet(type, null)).OfType<WSRewardData>()], droneCells, drones);
        Show([.. inside.Select(type => new WSRewardData(type, 1))], pieceCells, pieces);
        pieceCells.ForEach(HideStars);
    }

    /// <summary>Each chest gives others.</summary>
    private static void HideStars(RewardCellController_v2 cell)
    {
        cell.ShowStars(0);
        cell.Get<RewardCellClickController>()!.OverwriteOnClicked = () =>
            PopupManager.Instance.CreatePopupInfoAutoPosition(ItemTooltip.OfPiece((EquipmentItemData)cell.CurrentItem!) with { NameDescription = "" }, cell.Object.Frame);
    }

    private void Show(List<WSRewardData> things, List<RewardCellController_v2> cells, SceneObject holder)
    {
        RewardCellController_v2.ShowAll(things, cells, rewardPrefab, holder);
        holder.Parent!.Active = things.Count > 0;
    }
}
