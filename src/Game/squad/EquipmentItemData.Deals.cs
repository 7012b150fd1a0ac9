namespace Cindertide.Game;

// What a piece takes to become better, and what it brings who gives it away.
public partial class EquipmentItemData : IDeals
{
    /// <summary>Takes it off the ship that wears it.</summary>
    public Deal Sale() => SaleOf([this]);

    public static Deal SaleOf(List<EquipmentItemData> pieces) => new("gear-sale", string.Join(' ', pieces.Select(piece => piece.id)))
    {
        Price = [.. pieces.Select(piece => new WSRewardData(piece))],
        Goods = [new(ItemInfo.ItemID.gold, pieces.Sum(piece => piece.GetSalePrice()))],
    };

    /// <summary>Nothing is used up that does not make it likelier.</summary>
    /// <param name="food">The pieces that it uses up, whether or not it gains a level.</param>
    public Deal NextLevel(List<EquipmentItemData> food, List<ItemInfo.ItemID>? tickets = null) => Deal.For(tickets ?? [], used => Deal.For(food, eaten => NextLevelFor(eaten, used)));

    private Deal NextLevelFor(List<EquipmentItemData> food, List<ItemInfo.ItemID> tickets) => new("gear-level", id)
    {
        Price =
        [
            new(ItemInfo.ItemID.gold, GoldNeedToUpgrade()), new(ItemInfo.ItemID.diamond, DiamondNeedToUpgrade()),
            .. food.Select(piece => new WSRewardData(piece)), .. tickets.Select(ticket => new WSRewardData(ticket, 1)),
        ],
        Changes = [new("MountPetDetail/LevelUp", () => level, level + 1, Math.Min((UpgradeSuccessRate(food) + ExtraSuccessRate(tickets)) / 100, 1))],
        Left = () => !IsLevelMax() && food.Count > 0 && !food.Exists(piece => piece.IsWorn || piece == this) && DataManager.Instance.inventoryData.equipments.Contains(this) ? 1 : 0,
        Mark = () => Upgrade(food, tickets, null),
        IsPaidByMark = true,
    };

    static IEnumerable<Deal> IDeals.All()
    {
        var pieces = DataManager.Instance.inventoryData.equipments;
        return pieces.Select(piece => piece.NextLevel([.. pieces.Where(other => other != piece && !other.IsWorn).Take(3)])).Concat(pieces.Select(piece => piece.Sale()));
    }

    static void IDeals.Prepare()
    {
        for (int i = 0; i < 8; i++)
        {
            if (UtilitiesForWebserviceOffline.CreateRewardEquipment(ItemInfo.ItemID.Equipment_Weapon_01 + i % 3, (Rarity)(i % 4), null) is { equipment: { } piece })
                DataManager.Instance.inventoryData.AddEquipment(piece, null);
        }
    }
}
