/*
 * Sets up a hangar of made-up drones on default data and shows it in a grid beside a list of
 * chosen sacrifices. A click in either list goes through Choose, which changes the selection and
 * refreshes the sacrifices. Sacrifice then gives up what is chosen.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Two hundred drones, some of them new, locked, away or beside the ship. Those that are clicked can be given up.</summary>
public sealed class GalleryDrones : Component
{
    private const int Count = 200;

    private UIPetScrollViewController grid;
    private UIPetSelectionListController sacrifices;
    private RectFrame target;

    protected override void OnStarted()
    {
        DataManager.ResetToDefault();
        var drones = DataManager.Instance.petData;
        var kinds = DOListPet.Instance.ListPetData;
        for (int i = 0; i < Count; i++)
        {
            // Types and ratings go round: drone 3 has rating 1 + 15 % 7 = 2 and level 1 + 39 = 40.
            // Ratings stay within 1 to 7 and levels within 1 to 70.
            var drone = new PetDetail(kinds[i % kinds.Count].petType, $"drone{i}", 1 + i * 5 % 7, isNew: i % 9 == 1) { level = 1 + i * 13 % 70, isLocked = i % 8 == 3 };
            drones.listPetDetail.Add(drone);
        }
        drones.currentPetOnLeftDetail = drones.listPetDetail[0];
        var isle = new TreasureLandV2Data(0, GameInformation.instance.treasureHuntV2Data.ListLocations[0]);
        // Drones 5, 16, 27 and so on are sent away. Drone 0, which flies beside the ship, is not
        // among them.
        isle.StartHunt([.. drones.listPetDetail.Where((_, i) => i % 11 == 5).Select(drone => new LightweightDroneInfo(drone))]);
        DataManager.Instance.treasureHuntV2Data.TreasureLandDatas = [isle];
        grid.callbackOnClickPet = (drone, _) => Choose(drone);
        grid.callbackOnClickExpand = () => PopupManager.Instance.CreateToast("More room");
        grid.StartShow(drones.listPetDetail, showExpandButton: true);
        (sacrifices.maxAmount, sacrifices.petDetailMain) = (5, drones.listPetDetail[0]);
        sacrifices.callbackOnClickPet = Choose;
        sacrifices.StartRefresh();
    }

    /// <summary>
    /// A click on a chosen drone takes it out; another is added while fewer than five are chosen,
    /// and ignored after that. Null only refreshes.
    /// </summary>
    private void Choose(PetDetail? drone)
    {
        var chosen = sacrifices.listPetSelected;
        if (drone != null && !chosen.Remove(drone) && chosen.Count < sacrifices.maxAmount)
            chosen.Add(drone);
        sacrifices.StartRefresh();
    }

    private void Sacrifice() => sacrifices.SacrificePet("drone-fed", target.Object);
}
