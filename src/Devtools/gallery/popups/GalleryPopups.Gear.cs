/*
 * Adds gallery entries for single pieces of gear, a choice menu, and a bag and hangar with too
 * little room. OpenPiece makes a piece, puts it in the inventory and opens it with NoGearScreen as
 * host, which stands in for a real screen. AddFull hands out things before it asks for room. What
 * they give goes into the current player's data.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

// What the player does with gear.
public sealed partial class GalleryPopups
{
    /// <summary>Nobody's screen.</summary>
    private sealed class NoGearScreen : IGearHost
    {
        public MountDetail Ship => DataManager.Instance.mountData.currentMountDetail;

        public void OnGearChanged() => Say("changed");

        /// <summary>
        /// Null, since there is no screen on which a piece could have a place.
        /// </summary>
        public SceneObject? PlaceOf(EquipmentItemData piece) => null;
    }

    private void AddGear()
    {
        Add("Gear", () => OpenPiece(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Common));
        Add("Gear, best", () => OpenPiece(ItemInfo.ItemID.Equipment_Clothes_16, Rarity.Legendary_2));
        Add("Menu", below => PopupManager.Instance.Open<PopupChoice>("popups/choice", popup => popup.Init(below, ["Worn first", "Newest first", "Stars"], 1, chosen => Say($"{chosen}"))));
        // The index varies the pieces: the last, 13, is thirteen kinds after the first, with
        // rarity value 4 and level 1.
        AddFull("Bag, full", WSRewardData.RewardType.equipment,
            i => DataManager.Instance.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_00 + i, (Rarity)(i / 3)) { level = i % 4 }, null));
        AddFull("Hangar, full", WSRewardData.RewardType.pet, i => DataManager.Instance.petData.AddNewPet(IPetInfo.PetType.Pet_00 + i, 1 + i / 3));
    }

    private void AddFull(string name, WSRewardData.RewardType kind, Action<int> give) => Add(name, () =>
    {
        // Runs at each opening, so the things pile up by 14 a time. MakeRoom comes after and
        // answers by callback.
        for (int i = 0; i < 14; i++)
            give(i);
        PopupManager.Instance.MakeRoom(kind, hasRoom => Say(hasRoom ? "room" : "no room"));
    });

    private static void OpenPiece(ItemInfo.ItemID kind, Rarity rarity)
    {
        // The fixed seed makes the random rolls the same at each opening.
        var piece = UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(kind, rarity, new Random(3));
        DataManager.Instance.inventoryData.AddEquipment(piece, null);
        new NoGearScreen().Open(piece);
    }
}
