using Cindertide.Engine;

namespace Cindertide.Game;

// Where each kind of thing is kept. A new kind is a line in PlaceOf, unless its number already lies among those of the player's list.
public static partial class Purse
{
    private static readonly Place gold = new(_ => Player.gold, (_, change) => Player.Gold = DataHelper.Sum(Player.gold, change));
    private static readonly Place diamonds = new(_ => Player.diamond, (_, change) => Player.Diamond = DataHelper.Sum(Player.diamond, change));
    private static readonly Place socialPoints = new(_ => Player.socialPoint, (_, change) => Player.socialPoint = DataHelper.Sum(Player.socialPoint, change));
    private static readonly Place medals = new(_ => Player.medal, (_, change) => Player.medal = DataHelper.Sum(Player.medal, change));
    private static readonly Place fuel = new(_ => Player.staminaInfo.stamina, (_, change) => ChangeFuel(change));
    private static readonly Place anyShipsStones = new(_ => Player.genericShipPart, (_, change) => Player.genericShipPart = DataHelper.Sum(Player.genericShipPart, change));
    private static readonly Place skillOrbs = new(_ => Player.specialSkillItem, (_, change) => Player.specialSkillItem = DataHelper.Sum(Player.specialSkillItem, change));
    private static readonly Place flasks = new(_ => Player.petDoubleExpItem, (_, change) => Player.petDoubleExpItem = DataHelper.Sum(Player.petDoubleExpItem, change));
    private static readonly Place soulStones = new(item => ShipOf(item)?.soulStone ?? 0, ChangeSoulStones);
    private static readonly Place shards = new(item => ShardOf(item)?.quantity ?? 0, ChangeShards);
    private static readonly Place fuelOfEvents = new(item => DungeonEventData.With(item)?.EventStamina.stamina ?? 0, (item, change) => DungeonEventData.With(item)?.ConsumeStamina(-change));
    private static readonly Place list = new(item => Player.GetStackableItemNum(item), (item, change) => Player.AddStackableItemNum(item, change, logEvent: true, null));

    // What nobody can pay with.
    private static readonly Place experience = new(_ => Player.exp, (_, change) => Player.AddExp(change), isMoney: false);
    private static readonly Place seasonPoints = new(_ => Player.seasonPassData.TotalPoints, (_, change) => Player.seasonPassData.AddPoints(change, dispatchChanged: true), isMoney: false);
    private static readonly Place vipPoints = new(_ => Player.vipData.vipPoint, (_, change) => Player.vipData.AddPoints(change), isMoney: false);
    private static readonly Place perks = new(item => Player.HasPerk(item) ? 1 : 0, (item, _) => Player.UnlockPerk(item), isMoney: false);
    private static readonly Place seasonPass = new(_ => Player.seasonPassData.paid ? 1 : 0, (_, _) => Player.seasonPassData.paid = true, isMoney: false);
    private static readonly Place endlessSky = new(_ => Save.isEndlessModeUnlocked ? 1 : 0, (_, _) => Save.isEndlessModeUnlocked = true, isMoney: false);
    private static readonly Place noAdverts = new(_ => Save.IsPayingUser ? 1 : 0, (_, _) => EndAdverts(), isMoney: false);
    private static readonly Place nests = new(item => Save.inventoryData.eggStoreData.slots.Count(slot => slot.status != EggStatus.Empty && slot.egg == item), (item, change) => Save.inventoryData.AddEggs(item, change), isMoney: false);
    private static readonly Place drones = new(item => Save.petData.listPetDetail.Count(drone => drone.petType == ItemInfo.PetTypeFromRewardItemId(item)), AddDrones, isMoney: false);

    private static PlayerData Player => Save.playerData;

    /// <summary>The player can have it and keep it.</summary>
    public static bool Keeps(ItemInfo.ItemID item) => PlaceOf(item) != null;

    /// <summary>These stand for something else, are worth only what is done with them at once, or lie with the feature that they belong to.</summary>
    public static bool IsKeptByNobody(ItemInfo.ItemID item) =>
        ItemInfo.ItemTypeForId(item) == ItemType.Letter || ItemInfo.IsEquipmentItem(item) || ItemInfo.IsChestInShop(item)
        || item is ItemInfo.ItemID.none or ItemInfo.ItemID.bronzeKey or ItemInfo.ItemID.trophy or ItemInfo.ItemID.TargetMount or ItemInfo.ItemID.TargetPet
            or ItemInfo.ItemID.EQUIPMENT_RANDOM or ItemInfo.ItemID.socialEgg or ItemInfo.ItemID.petEgg3 or ItemInfo.ItemID.equipmentEgg3 or ItemInfo.ItemID.SelectSoulstone or ItemInfo.ItemID.equipmentBox or ItemInfo.ItemID.PetRare10
            or >= ItemInfo.ItemID.IAP_TARGET_PACKAGE and <= ItemInfo.ItemID.IAP_MAX_VALUE_ENUM
            or ItemInfo.ItemID.SPEED_UP_PATROL_LIMIT or ItemInfo.ItemID.REMOVE_RV_ADS or ItemInfo.ItemID.DailyDiamond or ItemInfo.ItemID.BonusMaxFuel
            or ItemInfo.ItemID.Random_Shard_Element or ItemInfo.ItemID.BestScoreInLeaderboard or ItemInfo.ItemID.SERVER_RESTORE_ACCOUNT;

    /// <summary>Adds to what there is, or takes from it, without a report. False, with an error line, for a thing that would vanish.</summary>
    public static bool Change(ItemInfo.ItemID item, int change)
    {
        if (PlaceOf(item) is { } place)
        {
            place.Change(item, change);
            return true;
        }
        if (!IsKeptByNobody(item))
            World.Current.Log.Error($"{item} is kept nowhere: it needs a line in Purse.PlaceOf");
        return false;
    }

    private static Place? PlaceOf(ItemInfo.ItemID item) => item switch
    {
        ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected => gold,
        ItemInfo.ItemID.diamond or ItemInfo.ItemID.diamondCollected => diamonds,
        ItemInfo.ItemID.exp => experience,
        ItemInfo.ItemID.socialPoint => socialPoints,
        ItemInfo.ItemID.stamina => fuel,
        ItemInfo.ItemID.vipPoint => vipPoints,
        ItemInfo.ItemID.battlePass => seasonPass,
        ItemInfo.ItemID.medal => medals,
        ItemInfo.ItemID.SeasonPoint => seasonPoints,
        ItemInfo.ItemID.GenericShipPart => anyShipsStones,
        ItemInfo.ItemID.ConsumableSpecialSkill => skillOrbs,
        ItemInfo.ItemID.ConsumableX2Exp => flasks,
        ItemInfo.ItemID.endlessModeTicket => endlessSky,
        ItemInfo.ItemID.RemoveAds => noAdverts,
        ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO or ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION => fuelOfEvents,
        _ when IsInList(item) => list,
        _ when ItemInfo.IsItemAPerk(item) => perks,
        _ when ItemInfo.IsRewardPetItem(item) => drones,
        _ when ItemInfo.IsItemTimeEggChest(item) => nests,
        _ => ItemInfo.ItemTypeForId(item) switch
        {
            ItemType.MountSoulStone => soulStones,
            ItemType.PetShard => shards,
            _ => null,
        },
    };

    /// <summary>Crystals, tickets and whatever else is counted by its number, also kinds that are still to come; event tokens; chests that wait to be opened.</summary>
    public static bool IsInList(ItemInfo.ItemID item) =>
        item is >= ItemInfo.ItemID.Shard_Fire and <= ItemInfo.ItemID.Shard_Wood or >= ItemInfo.ItemID.Revive_Ticket and < ItemInfo.ItemID.BestScoreInLeaderboard
        || ItemInfo.IsEventToken(item) || ItemInfo.IsChestInShop(item) && GameInformation.instance.EnableStackChestInShop();

    private static MountDetail? ShipOf(ItemInfo.ItemID soulStone) => Save.mountData.GetMountDetail(
        soulStone == ItemInfo.ItemID.originalMountSoulStone ? Save.mountData.originalMountType : ItemInfo.MountTypeFromItemId(soulStone));

    private static PetShard? ShardOf(ItemInfo.ItemID item) => Save.petData.petShards.Find(shard => shard.petType == ItemInfo.PetTypeFromItemId(item));

    private static void ChangeFuel(int change)
    {
        if (change < 0)
        {
            Player.ConsumeStamina(-change);
            return;
        }
        Player.staminaInfo.stamina = DataHelper.Sum(Player.staminaInfo.stamina, change);
        Player.reCaculateStamina();
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    private static void EndAdverts()
    {
        Save.IsPayingUser = true;
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_PAYING_USER);
    }

    private static void ChangeSoulStones(ItemInfo.ItemID item, int change)
    {
        if (ShipOf(item) is { } ship)
            ship.soulStone = DataHelper.Sum(ship.soulStone, change);
        else
            World.Current.Log.Error($"Cant add mount item: {item}");
    }

    private static void ChangeShards(ItemInfo.ItemID item, int change)
    {
        var shard = ShardOf(item);
        if (shard == null)
            Save.petData.petShards.Add(shard = new(ItemInfo.PetTypeFromItemId(item), 0));
        shard.quantity = DataHelper.Sum(shard.quantity, change);
    }

    private static void AddDrones(ItemInfo.ItemID item, int count)
    {
        for (int i = 0; i < count; i++)
            Save.petData.AddNewPet(ItemInfo.PetTypeFromRewardItemId(item), -1);
    }

    /// <param name="of">How much there is.</param>
    /// <param name="change">Adds to it; what is money can also be taken.</param>
    private sealed class Place(Func<ItemInfo.ItemID, int> of, Action<ItemInfo.ItemID, int> change, bool isMoney = true)
    {
        public bool IsMoney => isMoney;

        public int Of(ItemInfo.ItemID item) => of(item);

        public void Change(ItemInfo.ItemID item, int by) => change(item, by);
    }
}
