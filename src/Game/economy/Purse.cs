namespace Cindertide.Game;

/// <summary>What the player can pay with, each amount wherever the save keeps it. How things come in: <see cref="ClaimRewardHelper"/>.</summary>
public static partial class Purse
{
    private static DataManager Save => DataManager.Instance;

    /// <summary>0 for what cannot be counted.</summary>
    public static int Of(ItemInfo.ItemID item) => PlaceOf(item)?.Of(item) ?? 0;

    /// <summary>So many more are of use to the player. Of most things that is any number.</summary>
    public static int RoomFor(ItemInfo.ItemID item) => item switch
    {
        ItemInfo.ItemID.exp => Save.playerData.ExpToLastLevel,
        ItemInfo.ItemID.SeasonPoint => Save.playerData.seasonPassData.PointsToLastStep,
        _ when ItemInfo.IsItemAPerk(item) => Save.playerData.HasPerk(item) ? 0 : 1,
        _ => int.MaxValue,
    };

    /// <summary>Every purse has its end. What would lie beyond it is sold to nobody.</summary>
    public static bool CanTake(WSRewardData thing) => thing.item is not { } item || (long)Of(item.infoId) + item.quantity <= int.MaxValue;

    /// <summary>Enough of an item; the very drone or piece of equipment, and it may go.</summary>
    public static bool Holds(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.item => thing.item.quantity >= 0 && (PlaceOf(thing.item.infoId) is { IsMoney: true } place ? place.Of(thing.item.infoId) : 0) >= thing.item.quantity,
        WSRewardData.RewardType.pet => Save.petData.GetPetDetail(thing.pet.id) is { isLocked: false },
        WSRewardData.RewardType.equipment => thing.equipment is { } piece && Save.inventoryData.equipments.Contains(piece),
        _ => false,
    };

    /// <summary>
    /// The same price, or the same goods, with each item named once: also gold, by whichever factor it was counted. A part below nothing stays by itself:
    /// it is never held.
    /// </summary>
    public static List<WSRewardData> Sum(List<WSRewardData> things) =>
    [
        .. things.Select((thing, place) => (thing, place))
            .GroupBy(entry => IsAmount(entry.thing.item) ? entry.thing.item.infoId : (object)entry.place, entry => entry.thing)
            .Select(alike => alike.Count() == 1 ? alike.First() : new(alike.First().item.infoId, (int)Math.Min(alike.Sum(thing => (long)thing.item.quantity), int.MaxValue))),
    ];

    /// <summary>Callers ask <see cref="Holds"/> first; <see cref="Deal.Take"/> does.</summary>
    /// <param name="what">The name under which spent diamonds are reported.</param>
    public static void Pay(List<WSRewardData> price, string what, ResourceLogParams log)
    {
        foreach (var thing in price)
        {
            if (thing.type == WSRewardData.RewardType.item)
                Pay(thing.item.infoId, thing.item.quantity, what, log);
            else if (thing.type == WSRewardData.RewardType.pet)
                Save.petData.GiveAway(Save.petData.GetPetDetail(thing.pet.id));
            else
                Save.inventoryData.RemoveEquipment(thing.equipment);
        }
    }

    private static void Pay(ItemInfo.ItemID item, int amount, string what, ResourceLogParams log)
    {
        if (PriceInfo.CurrencyOf(item) is { } currency)
        {
            DataHelper.UpdateBalance(currency, -amount, log.placement, log.placementDetail, log.reason, log.resourcesDetails);
            if (currency == PriceInfo.Currency.diamond)
                ApplicationManager.LogSpendDiamond(what, amount);
            return;
        }
        Use(item, amount);
        Report(item, amount, log);
    }

    /// <summary>For prices that an upgrade takes by itself.</summary>
    public static void Report(ItemInfo.ItemID item, int amount, ResourceLogParams log)
    {
        if (amount > 0)
            TallyHiveController.Instance.LogResourcesSpend(item.ToString(), PriceInfo.GetResourceType(item).ToString(), amount, log.resourcesDetails, log.placement, log.placementDetail, log.reason);
    }

    /// <summary>Tells no report.</summary>
    public static void Use(ItemInfo.ItemID item, int amount) => Change(item, -amount);

    /// <summary>What <see cref="Use"/> has taken for nothing.</summary>
    public static void GiveBack(ItemInfo.ItemID item, int amount) => Change(item, amount);

    /// <summary>Gold that came from a factor is one as well; else an extent tells which kind of a thing is meant.</summary>
    private static bool IsAmount(StackableItemData? item) => item is { quantity: >= 0, infoId: ItemInfo.ItemID.gold } or { quantity: >= 0, extent: null or "" };
}
