/*
 * Lets the current ship wear, upgrade and sell pieces from the save's inventory. General buttons
 * add pieces, dress the ship in a whole set or strip it, and each piece has its own row of
 * buttons. Wearing goes through the ship, while adding and upgrading change the inventory, so worn
 * pieces are recognised by asking the ship for their id. The summary shows the room used and the
 * set bonuses that result.
 */
using System.Globalization;

namespace Cindertide.Devtools;

/// <summary>The current ship puts equipment on; pieces are upgraded and sold.</summary>
public sealed class EquipmentBench : ListBench
{
    protected override string Summary
    {
        get
        {
            // Without a ship there are no sets, and the summary is just the line with the room
            // used.
            var sets = Ship?.SetBonusData.Select(bonus => $"{DOListEquipmentSetBonus.Instance.GetSetBonus(bonus.setID)?.myName} ({bonus.completion}): {Stats(bonus.Stats)}") ?? [];
            return string.Join("<br>", sets.Prepend($"{Inventory.totalEquipment} / {Inventory.totalEquipmentSlot}"));
        }
    }

    protected override IEnumerable<BenchAction> Actions =>
    [
        new("Any piece", () => Add(DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().ToList().GetRandom(), Rarity.Common)),
        new("A rare piece", () => Add(DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().ToList().GetRandom(), Rarity.Rare)),
        new("Wear a set", WearSet),
        Act("Take all off", () => Ship.UnEquipAllEquipment()),
        Ask<ExtendEquipmentSlotResult>("More room", Inventory.ExtendEquipmentSlot, result => result.status),
    ];

    private static InventoryData Inventory => Save.inventoryData;

    private static MountDetail Ship => Save.mountData.currentMountDetail;

    /// <summary>
    /// Rarest first, then highest level, which is the reverse of the order in which Upgrade picks
    /// its food.
    /// </summary>
    protected override IEnumerable<Line> Lines() => Inventory.equipments.OrderByDescending(piece => piece.rarity).ThenByDescending(piece => piece.level).Select(LineOf);

    private static string Add(ItemInfo info, Rarity rarity)
    {
        Inventory.AddEquipment(UtilitiesForWebserviceOffline.CreateNewEquipmentDetail(info.id, rarity, null), null);
        return info.myName;
    }

    /// <summary>One that counts on the current ship.</summary>
    private static string WearSet()
    {
        // Clears the ship first, so that the choice between left and right below starts from empty
        // places.
        Ship.UnEquipAllEquipment();
        // Sets bound to another element are passed over. The pattern with var gives the element a
        // name, so it can be compared twice.
        var set = DOListEquipmentSetBonus.Instance.ListDefines.FindAll(set => set.ElementRequired is var element
            && (element == ICharacterController.Element.unknown || element == Ship.element)).GetRandom();
        foreach (var id in set.EquipmentRequired)
        {
            Add(ItemInfo.Of(id), Rarity.Uncommon);
            // Takes the piece just added, which relies on AddEquipment putting new pieces at the
            // end of the list.
            var piece = Inventory.equipments[^1];
            // Left if that place is free, otherwise right: when a set holds two pieces of one
            // type, the first goes left and the second right.
            bool isLeft = Ship.GetEquipmentAt(piece.myInfo.ItemType, true) is "" or "-1";
            Ship.EquipEquipment(piece, isLeft, true);
        }
        return set.myName;
    }

    /// <summary>
    /// The piece itself stands for the line. Rarity is raised by one, so a rarity numbered 0 is
    /// shown as 1.
    /// </summary>
    private static Line LineOf(EquipmentItemData piece) => new(piece, piece.myInfo.icon, (int)piece.rarity + 1,
        $"{piece.myInfo.myName}  +{piece.level}{(Ship.IsEquipEquipment(piece.id) ? "  (worn)" : "")}",
        Stats(piece.substats.Prepend(piece.primaryStat)),
        Act("Wear left", () => Wear(piece, true)),
        Act("Wear right", () => Wear(piece, false)),
        Act("Take off", () => Ship.UnEquipEquipment(piece, true)),
        Ask<UpgradeEquipmentResult>("Upgrade", told =>
        {
            // Uses up to three pieces, the least rare and lowest in level first. The piece itself
            // and all worn ones are left out, so upgrading does not undress the ship. The list is
            // fixed before the upgrade changes the inventory.
            var food = Inventory.equipments.Where(other => other != piece && !Ship.IsEquipEquipment(other.id)).OrderBy(other => other.rarity).ThenBy(other => other.level).Take(3).ToList();
            piece.Upgrade(food, [], told);
        }, result => result.status != UpgradeEquipmentResult.Status.Successful ? result.status : result.upgradeSuccessfully ? "It worked" : "It failed"),
        Ask<int>("Sell", told =>
        {
            // Taken off before the sale, so the ship does not go on wearing a piece that is gone.
            Ship.UnEquipEquipment(piece, true);
            // Reports the quantity of the first reward, or 0 when the sale yields none.
            told(piece.Sale().Take()?[0].item.quantity ?? 0);
        }, gold => $"{gold} gold"));

    private static void Wear(EquipmentItemData piece, bool isLeft)
    {
        // Frees the piece from its present side first, so that moving it from left to right does
        // not leave it on both.
        Ship.UnEquipEquipment(piece, false);
        Ship.EquipEquipment(piece, isLeft, true);
    }

    /// <summary>
    /// Leaves out disabled stats and puts each value into its description; without a description
    /// the bare number is shown. Values keep at most two decimals and a point in every language:
    /// 12.5 stays 12.5, and 12 has no decimals.
    /// </summary>
    private static string Stats(IEnumerable<EquipmentItemStatData> stats) => string.Join(", ", stats.Where(stat => !stat.isDisable).Select(stat =>
        FBUtils.SafeStringFormat(GameInformation.instance.equipmentInfos.statDescription.GetStatDescriptionWithId(stat.id)?.description ?? "{0}",
            stat.value.ToString("0.##", CultureInfo.InvariantCulture))));
}
