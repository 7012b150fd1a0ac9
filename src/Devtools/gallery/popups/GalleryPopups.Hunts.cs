/*
 * Adds an entry that shows the goods of a treasure hunt at the last location in the list.
 */
namespace Cindertide.Devtools;

public sealed partial class GalleryPopups
{
    private void AddHunts()
    {
        var land = new TreasureLandV2Data(0, GameInformation.instance.treasureHuntV2Data.ListLocations[^1]);
        // The hunt starts at registration, with as many drones as there are requirements, and each
        // opening shows this same hunt.
        land.StartHunt([.. DOListPet.Instance.ListPetData.Take(land.RequirementData.Count).Select(kind => new LightweightDroneInfo(new PetDetail(kind.petType, "", 4, isNew: false)))]);
        Add("Treasure", () => PopupManager.Instance.Open<PopupHuntFound>("popups/hunt-found", popup => popup.Init(land, land.Goods)));
    }
}
