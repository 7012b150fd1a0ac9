using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the tooltip of an item says: its name, what it is for, and how much of it the player has.</summary>
internal static class ItemTooltip
{
    /// <summary>On the light plate of a tooltip.</summary>
    private const string Strong = "#B8401F";

    private static PlayerData Player => DataManager.Instance.playerData;

    /// <param name="isBesideItem">Beside a frame, shards are explained by their drone, and countable items by their number too.</param>
    public static TooltipText Of(StackableItemData item, bool isBesideItem = false)
    {
        var id = item.infoId;
        var info = DOListItem.Instance.GetItemInfo(id);
        var text = new TooltipText(info?.myName ?? "", Description: info?.description ?? "") { UpperFirstTitle = !ItemInfo.IsItemRandomShipShard(id) };
        if (ItemInfo.IsItemAPerk(id))
            return text with { NameDescription = Terms.Get("UI/BattlePassPerkExpirePopUp"), Note = id == ItemInfo.ItemID.EggHatchPerk ? EggHatchNote() : "" };
        if (isBesideItem && ItemInfo.IsNewStackableItem(id))
            return text with { YouHaveValue = Markup.Number(Player.GetStackableItemNum(id)) };
        if (info?.ItemType == ItemType.PetShard)
        {
            var drone = DOListPet.Instance.GetPetInfo(ItemInfo.PetTypeFromItemId(id));
            if (isBesideItem && drone != null)
                text = text with { Name = drone.petName, Description = drone.basicAttackInfo.description };
            int shards = DataManager.Instance.petData.petShards.Find(shard => shard.petType == drone?.petType)?.quantity ?? 0;
            return text with { YouHaveValue = drone == null ? "" : Markup.Share(shards, drone.shardRequired) };
        }
        if (info?.ItemType == ItemType.MountSoulStone && ShipOf(id) is { } ship)
            return Wins(ship) ? text with { YouHaveValue = Markup.Share(ship.soulStone, ship.numSoulStonesNeedToSummon) } : text with
            {
                // Who lacks the ship is told how it comes: these stones wait for it.
                Description = FBUtils.SafeStringFormat(Terms.Get("Item/SoulStone_Pombrel_Stars_Desc"), ship.myInfo.mountName) + (ship.hasSummoned ? "" : $"<br>{ShipWayView.TitleOf(ShipWay.Of(ship))}"),
                YouHaveValue = ship.hasSummoned && !ship.IsMaxLevelEvolution ? Markup.Share(ship.soulStone, ship.numSoulStoneNeedToEvolve) : Markup.Number(ship.soulStone),
            };
        return text with { YouHaveValue = ValueOf(id), Note = ShopChest.Of(id) == null ? "" : ShopNote() };
    }

    /// <summary>Eggs and chests of the shop can be won before it opens.</summary>
    private static string ShopNote() => ScreenTable.Of(ScreenID.CashShop) is { IsOpen: false } shop ? $"{Terms.Get("Shop/OpensHere")} ({shop.WhatOpens})" : Terms.Get("Shop/OpensHere");

    /// <summary>What a piece of its kind can have; the piece itself shows its values where it is kept.</summary>
    public static TooltipText OfPiece(EquipmentItemData equipment)
    {
        var info = equipment.myInfo;
        var (stat, range) = (info.primaryStat, info.primaryStat.rdValue);
        var lines = new List<string> { Describe(stat.id, string.Create(Terms.Culture, $"<color={Strong}>{range.min:0.##} - {range.max:0.##}</color>")) };
        lines.AddRange(Enumerable.Repeat(Terms.Get("UI/RandomBonus"), (int)equipment.rarity));
        string stars = string.Concat(Enumerable.Repeat("<icon=ui/marks/star-full>", (int)equipment.rarity + 1));
        return new(info.myName, stars, string.Join("<br>", lines), Note: SetOf(equipment.infoId)) { Icon = info.icon };
    }

    /// <summary>A value that a piece has: "Ship attack +12".</summary>
    public static string OfStat(EquipmentItemStatData stat) => Describe(stat.id, stat.value.ToString("0.##", Terms.Culture));

    /// <summary>All that this very piece has.</summary>
    public static string OfStats(EquipmentItemData piece) =>
        piece.primaryStat.value > 0 ? string.Join("<br>", piece.substats.Where(stat => !stat.isDisable).Prepend(piece.primaryStat).Select(OfStat)) : "";

    private static string SetOf(ItemInfo.ItemID id)
    {
        if (DOListEquipmentSetBonus.Instance.GetSetBonusFromEquipment(id) is not { } set)
            return "";
        var pieces = set.EquipmentRequired.Distinct().Select(DOListItem.Instance.GetItemInfo).OfType<ItemInfo>().ToList();
        var bonuses = set.bonusStats.Where(stat => pieces.Count >= stat.numSetReq)
            .Select(stat => $"({stat.numSetReq}/{stat.numSetReq}) {Describe(stat.id, stat.rdValue.min.ToString("0.##", Terms.Culture))}");
        return string.Join("<br>", [$"<b><color={Strong}>{set.myName}</color></b>", FBUtils.Listed(pieces.Select(piece => piece.myName)), .. bonuses]);
    }

    private static string Describe(EquipmentItemStatId stat, string value) =>
        FBUtils.SafeStringFormat(GameInformation.instance.equipmentInfos.statDescription.GetStatDescriptionWithId(stat)?.description ?? "{0}", value);

    private static string ValueOf(ItemInfo.ItemID id) => id switch
    {
        ItemInfo.ItemID.gold or ItemInfo.ItemID.goldCollected => Markup.Number(Player.gold),
        ItemInfo.ItemID.diamond or ItemInfo.ItemID.diamondCollected => Markup.Number(Player.diamond),
        ItemInfo.ItemID.stamina or ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO or ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION => Markup.Number(Purse.Of(id)),
        ItemInfo.ItemID.vipPoint => VipPoints(),
        ItemInfo.ItemID.GenericShipPart => Markup.Number(Player.genericShipPart),
        _ => "",
    };

    private static string VipPoints()
    {
        var vip = Player.vipData;
        var next = GameInformation.instance.vipInfo.GetVipInfoForLevel(vip.vipLevel + 1);
        return next == null ? Markup.Number(vip.vipPoint) : Markup.Share(vip.vipPoint, next.vipPoint);
    }

    /// <summary>Null for stones of no single ship.</summary>
    private static MountDetail? ShipOf(ItemInfo.ItemID stone) => DataManager.Instance.mountData is var ships
        && stone != ItemInfo.ItemID.RandomSoultone ? ships.GetMountDetail(stone == ItemInfo.ItemID.originalMountSoulStone ? ships.originalMountType : ItemInfo.MountTypeFromItemId(stone)) : null;

    /// <summary>The player lacks the ship, and its stones bring it.</summary>
    private static bool Wins(MountDetail ship) => !ship.hasSummoned && ShipWay.Of(ship).IsByStones;

    private static string EggHatchNote()
    {
        var offer = FreeOffers.EggOfPerk;
        if (offer.IsOpen)
            return $"{Terms.Get("UI/BattlePassPerkEggHatchAvailable")} ({offer.Left}/{GameInformation.instance.maxTimeInstanceOpenChestPerk})";
        return offer.IsOver ? "" : TimeLeft.Text("UI/Refresh In:", offer.Wait);
    }
}
