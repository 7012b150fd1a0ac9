/*
 * Shows the opening popup with sample goods, from a single drone to a chest of 24 stacks.
 * AddOpenings builds the goods through Drone, Piece and Item and hands them to AddOpening, which
 * makes the button. The goods are built along with the button, so every click passes the same
 * list.
 */
namespace Cindertide.Devtools;

// What comes out of eggs and chests.
public sealed partial class GalleryPopups
{
    private void AddOpenings()
    {
        AddOpening("Egg, common", ItemInfo.ItemID.petEgg1, Drone(2, 2));
        AddOpening("Egg, best", ItemInfo.ItemID.petEgg2, Drone(7, 5));
        AddOpening("Egg, with extras", ItemInfo.ItemID.petEgg1, Drone(2, 2), Item(ItemInfo.ItemID.gold, 160), Item(ItemInfo.ItemID.diamond, 5));
        // The remainder is taken before the sum, so the stars run 3, 4, 5, 2 and repeat: drone 1
        // gets 2 + 1 = 3, drone 4 gets 2 + 0 = 2.
        AddOpening("Eggs, ten", ItemInfo.ItemID.petEgg2, [.. Enumerable.Range(1, 10).Select(number => Drone(number, 2 + number % 4))]);
        AddOpening("Chest of gear", ItemInfo.ItemID.equipmentEgg1, Piece(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare));
        // Relies on seven ids in a row from Equipment_Weapon_01. Rarities run from 0 to 3 and
        // start over, so the fifth piece has 0 again.
        AddOpening("Chests, seven", ItemInfo.ItemID.equipmentEgg2, [.. Enumerable.Range(0, 7).Select(number => Piece(ItemInfo.ItemID.Equipment_Weapon_01 + number, (Rarity)(number % 4)))]);
        AddOpening("Egg of goods", ItemInfo.ItemID.goldEgg, Item(ItemInfo.ItemID.gold, 9_600), Item(ItemInfo.ItemID.Random_Drone_1_Star, 9), Item(ItemInfo.ItemID.equipmentEgg1, 1));
        // Needs 24 ids in a row; the quantities run from 4 to 27.
        AddOpening("Chest, full", ItemInfo.ItemID.event01ShipShardChest, [.. Enumerable.Range(0, 24).Select(number => Item(ItemInfo.ItemID.SoulStone_Pombrel_00 + number, 4 + number))]);
    }

    private static WSRewardData Drone(int number, int stars) => new(new WSPetDetail { petType = (IPetInfo.PetType)number, levelEvolution = stars });

    private static WSRewardData Piece(ItemInfo.ItemID id, Rarity rarity) => new(UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(id, rarity, null));

    private static WSRewardData Item(ItemInfo.ItemID id, int quantity) => new(new StackableItemData(id, quantity));

    /// <summary>
    /// Its parameters keep the reflection in OnStarted from calling it. Note and Again go by the
    /// count alone: with ten goods there is a hint and a priced repeat, with any other count an
    /// empty note and null.
    /// </summary>
    private void AddOpening(string name, ItemInfo.ItemID from, params List<WSRewardData> goods) => Add(name, () => PopupManager.Instance.ShowOpening(
        new(goods, from)
        {
            Note = () => goods.Count == 10 ? "The next five stars come in 50 eggs or sooner" : "",
            Again = () => goods.Count == 10 ? (Markup.Priced("Open 10", Markup.Icon("diamond") + " 900"), () => Say("again")) : null,
        },
        () => Say("closed")));
}
