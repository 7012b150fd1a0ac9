/*
 * Counts the consumables a player holds, one entry for each kind. The list is made from the
 * catalogue when GetDetail first needs it, and adding goes through GetDetail, so it always finds a
 * list.
 */
namespace Cindertide.Game;

public class ConsumableItemDetail
{
    public ConsumableItemInfo.Type type;
    public int quantity;

    public ConsumableItemDetail()
    {
    }

    public ConsumableItemDetail(ConsumableItemInfo.Type type, int quantity)
    {
        this.type = type;
        this.quantity = quantity;
    }

    public bool IsEmpty() => quantity < 1;
}

/// <summary>What the player holds for the next battles, by kind.</summary>
public class ConsumableItemData
{
    public List<ConsumableItemDetail> listConsumableItemDetail;

    /// <summary>One empty entry for each kind of the catalogue; an existing list stays.</summary>
    public void LoadDefaultFromGameInfomation() =>
        listConsumableItemDetail ??= [.. GameInformation.instance.consumableItemInfos.Select(info => new ConsumableItemDetail(info.myType, 0))];

    public void AddNewConsumableItemData(ConsumableItemDetail detail)
    {
        if (detail == null)
            return;
        // Holding 2 and adding 3 leaves one entry of 5. Only a kind without an entry stores the
        // caller's own object, which then is the holding.
        if (GetDetail(detail.type) is { } held)
            held.quantity += detail.quantity;
        else
            listConsumableItemDetail.Add(detail);
    }

    /// <summary>
    /// Asking creates nothing: a missing list or kind counts as empty.
    /// </summary>
    public bool IsEmpty(ConsumableItemInfo.Type type) => listConsumableItemDetail?.Find(detail => detail.type == type)?.IsEmpty() ?? true;

    /// <summary>
    /// Gives the stored entry itself, so changing its quantity changes the holding; null for a kind
    /// without an entry.
    /// </summary>
    public ConsumableItemDetail? GetDetail(ConsumableItemInfo.Type type)
    {
        LoadDefaultFromGameInfomation();
        return listConsumableItemDetail.Find(detail => detail.type == type);
    }
}
