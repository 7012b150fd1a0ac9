namespace Cindertide.Game;

/// <summary>How the player's pieces can be looked through.</summary>
public enum GearOrder
{
    /// <summary>Then the best.</summary>
    WornFirst,
    NewestFirst,
    Stars,
    Level,
    Kind,

    /// <summary>What can be given up most easily.</summary>
    WeakestFirst,
}

public static class GearOrders
{
    /// <summary>Pieces that are alike stay in the order in which they came.</summary>
    public static List<EquipmentItemData> In(this IEnumerable<EquipmentItemData> pieces, GearOrder order)
    {
        var ships = order == GearOrder.WornFirst ? DataManager.Instance.mountData.Wearers() : [];
        return
        [
            .. order switch
            {
                GearOrder.NewestFirst => pieces.Reverse().OrderBy(_ => 0),
                GearOrder.Stars => pieces.OrderByDescending(piece => piece.rarity).ThenByDescending(piece => piece.level).ThenByKind(),
                GearOrder.Level => pieces.OrderByDescending(piece => piece.level).ThenByDescending(piece => piece.rarity).ThenByKind(),
                GearOrder.Kind => pieces.OrderBy(_ => 0).ThenByKind().ThenByDescending(piece => piece.rarity).ThenByDescending(piece => piece.level),
                GearOrder.WeakestFirst => pieces.OrderBy(piece => piece.rarity).ThenBy(piece => piece.level).ThenByKind(),
                // Those of the rarest ships lead.
                _ => pieces.OrderByDescending(piece => ships.GetValueOrDefault(piece.id)?.myInfo.basicLevelEvolution ?? -1)
                    .ThenByDescending(piece => piece.level).ThenByDescending(piece => piece.rarity).ThenByKind(),
            },
        ];
    }

    private static IOrderedEnumerable<EquipmentItemData> ThenByKind(this IOrderedEnumerable<EquipmentItemData> pieces) =>
        pieces.ThenBy(piece => ItemInfo.ItemTypeForId(piece.infoId)).ThenByDescending(piece => piece.infoId);
}
