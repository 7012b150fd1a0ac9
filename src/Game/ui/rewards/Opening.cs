using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What came out of eggs or chests, for <see cref="PopupManager.ShowOpening"/>. The player has it already.</summary>
/// <param name="goods">As they were given.</param>
/// <param name="from">The egg or chest; none for a drone that was made of shards.</param>
public sealed class Opening(List<WSRewardData> goods, ItemInfo.ItemID from = ItemInfo.ItemID.none)
{
    public const int MostSteps = 4;

    private const int RankOfShips = 7;

    /// <summary>The best one last; items of a kind together.</summary>
    public List<WSRewardData> Goods { get; } = [.. Purse.Sum(goods).OrderBy(RankOf)];

    /// <summary>In place of the shell's name.</summary>
    public string Title { get; init; } = "";

    /// <summary>A line below what came: how far the next sure one is. Asked again when a day begins, as with <see cref="Again"/>.</summary>
    public Func<string>? Note { get; init; }

    /// <summary>A button for the next ones, with its price, and what it does once this has closed; null when there are none. A sale can end before it is pressed.</summary>
    public Func<(string Caption, Action Open)?>? Again { get; init; }

    public ItemInfo? From { get; } = DOListItem.Instance.GetItemInfo(from);

    public bool IsChest { get; } = LooksLikeChest(from);

    /// <summary>Of an egg that holds no drone.</summary>
    public string Palette { get; } = PaletteOf(from);

    /// <summary>What is shown large: a drone, a ship or a piece of equipment. Null where only items came.</summary>
    public WSRewardData? Best => Goods.FindLast(thing => thing.type != WSRewardData.RewardType.item);

    /// <summary>How good it is, from 1 on: so often the shell trembles.</summary>
    public int Steps => Goods.Count == 0 ? 1 : Math.Clamp(RankOf(Goods[^1]) - 1, 1, MostSteps);

    /// <summary>Each has a shell of its own, and the best one opens last.</summary>
    public bool IsRow => Goods.Count > 1 && Goods.TrueForAll(thing => thing.type != WSRewardData.RewardType.item);

    /// <summary>The template of <see cref="Game.Moment"/> that opens it.</summary>
    public string Moment => IsRow ? IsChest ? "chest-ten" : "egg-ten"
        : IsChest ? "chest-open"
        // A first meeting takes its time.
        : Best is { } best && IsNew(best) && Steps < MostSteps ? "drone-hatched" : "egg-open";

    /// <summary>The egg or chest itself, closed and large.</summary>
    public static Picture ShellOf(ItemInfo.ItemID from) => Assets.Load<Picture>(LooksLikeChest(from) ? "ui/scenes/chest-closed" : "ui/scenes/egg-hatch-1")!.In(PaletteOf(from));

    /// <summary>The first drone of its kind that the player has.</summary>
    public bool IsNew(WSRewardData thing) =>
        thing is { type: WSRewardData.RewardType.pet, pet: var drone }
        && DataManager.Instance.petData.listPetDetail.Count(own => own.petType == drone.petType) <= Goods.Count(other => other.pet?.petType == drone.petType);

    private static bool LooksLikeChest(ItemInfo.ItemID from) =>
        from is ItemInfo.ItemID.equipmentEgg1 or ItemInfo.ItemID.equipmentEgg2 or ItemInfo.ItemID.equipmentEgg3 or ItemInfo.ItemID.equipmentLegendaryEgg
            or ItemInfo.ItemID.shipShardChest1 or ItemInfo.ItemID.event01ShipShardChest or ItemInfo.ItemID.newbieBox_2 or ItemInfo.ItemID.newbieBox_3;

    /// <summary>Large in the colours that it has on its cell.</summary>
    private static string PaletteOf(ItemInfo.ItemID from) => from switch
    {
        ItemInfo.ItemID.petEgg1 or ItemInfo.ItemID.newbieBox_1 or ItemInfo.ItemID.petEggWood => "wood",
        ItemInfo.ItemID.petEgg2 or ItemInfo.ItemID.equipmentEgg2 or ItemInfo.ItemID.newbieBox_2 or ItemInfo.ItemID.petEggWater => "water",
        ItemInfo.ItemID.petEggFire => "fire",
        ItemInfo.ItemID.silverEgg => "neutral",
        ItemInfo.ItemID.MagicalEgg or ItemInfo.ItemID.petEgg3 or ItemInfo.ItemID.equipmentEgg3 or ItemInfo.ItemID.shipShardChest1 => "secondary",
        ItemInfo.ItemID.event01ShipShardChest => "confirm",
        ItemInfo.ItemID.SuperMagicalEgg or ItemInfo.ItemID.newbieBox_3 => "danger",
        _ => "primary",
    };

    /// <summary>1 to 7, as the plates of cells count.</summary>
    private static int RankOf(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.pet => thing.pet.levelEvolution,
        WSRewardData.RewardType.mount => RankOfShips,
        WSRewardData.RewardType.equipment => (int)thing.equipment.rarity + 1,
        _ => 1 + 2 * (int)(DOListItem.Instance.GetItemInfo(thing.item.infoId)?.borderRarity ?? 0),
    };
}
