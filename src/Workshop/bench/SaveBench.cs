/*
 * Fills a new save with fully grown ships, hundreds of drones and pieces of equipment and the
 * traces of old mails, then gives the median time of writing it as text. It all happens in memory,
 * through the game's own methods for adding things.
 */
using Cindertide.Engine;
using Cindertide.Game;
using Cindertide.Game.Drovemark;

namespace Cindertide.Workshop;

/// <summary>The save of somebody who has played for a year.</summary>
internal static class SaveBench
{
    private const int Drones = 300;
    private const int Pieces = 300;
    private const int FormerMails = 500;

    /// <summary>What a save takes from the frame that it is made in.</summary>
    public static double TextTime()
    {
        using var world = new World(seed: 1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        foreach (var ship in save.mountData.listMountDetail)
        {
            ship.ForcedSummon();
            (ship.level, ship.levelEvolution) = (400, MountData.levelEvolutionMax);
        }
        // Food is left out, and the loop below goes round the remaining kinds until the number is
        // reached.
        var kinds = DOListPet.Instance.ListPetData.FindAll(drone => !drone.IsFood);
        for (int i = 0; i < Drones; i++)
            save.petData.AddNewPet(kinds[i % kinds.Count].petType, PetData.levelEvolutionMax);
        var designs = DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().ToList();
        for (int i = 0; i < Pieces; i++)
            save.inventoryData.AddEquipment(UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(designs[i % designs.Count].id, Rarity.Legendary, null), null);
        // One mail is removed for each that is added, so the box does not grow; what counts is
        // whatever the save keeps of former mails.
        for (int i = 0; i < FormerMails; i++)
        {
            save.mailBoxData.CreateAndAddNewMail("Cindertide", MailDetail.MailType.Event, new WSRewardData(new StackableItemData(ItemInfo.ItemID.gold, i)), 0);
            save.mailBoxData.RemoveMail(save.mailBoxData.listMails[0]);
        }
        // Unmeasured writes first, so that one-time work such as compiling falls outside the
        // median.
        for (int i = 0; i < 20; i++)
            SaveFormat.Write(save);
        return BenchCommand.MedianTime(200, () => SaveFormat.Write(save));
    }
}
