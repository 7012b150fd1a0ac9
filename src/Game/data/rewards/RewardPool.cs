using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A row of a reward pool. A row with random types gives only those.</summary>
public class NestedItemDailyShopPackInfoElement : Weightable
{
    public List<ItemInfo.ItemID> listItemId = [];

    /// <summary>One for each item or random type.</summary>
    public List<int> listItemQuantity = [];

    public List<DailyShopOptionalRandom.Type>? lisstItemProfileId;
    public int loop = 1;
    public string? ExtentData = "";
}

public static class DailyShopOptionalRandom
{
    /// <summary>Rewards that are drawn when they are given. The amounts in the names are only names.</summary>
    public enum Type
    {
        PetShardX20,
        PetShardX40,
        Lumeling3Star,
        Lumeling4Star,
        Lumeling5Star,
        Equipment3Star,
        Equipment4Star,
        Equipment5Star,
        GoldPackX10K,
        GoldPackX20K,
        RareEquipmentEgg,
        SoulStoneX5,
        SoulStoneX20,
        RarePetEgg,
        DusklingShardX30,
        DusklingShardX50,
        CommonEquipmentEgg,
        DusklingShardX10,
        PetShardX10,
        DiamondX5,
        CommonPetEgg,
        ShipReward,
        none = 99999,
    }
}

/// <summary>
/// Reward lists written as one line: rows "item:quantity:weight" or "[RandomType]:quantity:weight", both with an optional
/// ":extent", and bundles "&lt;item:quantity,item:quantity&gt;:weight", all joined by "/".
/// </summary>
public static class RewardPool
{
    /// <summary>Malformed rows are reported and left out; an unknown random type throws.</summary>
    public static List<NestedItemDailyShopPackInfoElement> Parse(string text)
    {
        var rows = new List<NestedItemDailyShopPackInfoElement>();
        foreach (string entry in text?.Split('/') ?? [])
        {
            if (entry.Contains('<') && entry.Contains('>'))
                AddBundle(rows, entry);
            else
                AddPlain(rows, entry);
        }
        return rows;
    }

    /// <summary>
    /// The row at the index where the pool has it, else one by weight. An index below 0 becomes that of the drawn row, so
    /// that columns of one table can be read with it. Null when nothing can be drawn.
    /// </summary>
    public static T? DrawRow<T>(IList<T> rows, ref int rowIndex, Random? randomizer = null) where T : Weightable
    {
        if (rowIndex >= 0 && rowIndex < rows.Count)
            return rows[rowIndex];
        var row = Weightable.Randomize(rows, randomizer);
        if (rowIndex < 0)
            rowIndex = row == null ? -1 : rows.IndexOf(row);
        return row;
    }

    /// <summary>What one entry of an event's pool gives, by its weight, and which one that is. -1 for an empty pool.</summary>
    /// <param name="growth">Of gold, for each entry.</param>
    /// <param name="growsAll">Of all other items that the entry names, too.</param>
    public static (List<WSRewardData> Rewards, int Row) Draw(string pool, OffsetByStage growth, bool givesShips, bool growsAll = false)
    {
        int row = -1;
        if (DrawRow(Parse(pool), ref row) is not { } drawn)
            return ([], row);
        var randomizer = new Random(World.Current.Random.Range(0, int.MaxValue));
        var rewards = ToRewards(drawn, randomizer, randomizer.NextSingle(), givesShips);
        Grow(rewards, growth, row);
        growsAll &= drawn.lisstItemProfileId is not { Count: > 0 };
        foreach (var item in rewards.Select(reward => reward.item).Where(item => growsAll && item is { baseQuantity: 0 }))
            item.quantity = (int)MathF.Floor(item.quantity + (growth?.AtRow(row) ?? 0));
        return (rewards, row);
    }

    /// <summary>Gold that was written as an amount grows with the story.</summary>
    public static void Grow(List<WSRewardData> rewards, OffsetByStage growth, int row)
    {
        foreach (var reward in rewards)
        {
            if (reward.item is { infoId: ItemInfo.ItemID.gold, baseQuantity: > 0 } gold)
                gold.quantity = (int)MathF.Floor(gold.baseQuantity + (growth?.AtRow(row) ?? 0));
        }
    }

    public static List<WSRewardData> ToRewards(NestedItemDailyShopPackInfoElement row, Random? randomizer, float randSeed, bool givesShips)
    {
        if (row.lisstItemProfileId is { Count: > 0 } types)
            return [.. types.Select((type, i) => RandomReward(type, row.listItemQuantity[i], randomizer, randSeed, givesShips ? row.ExtentData : null))];
        return [.. row.listItemId.Select((item, i) => ItemReward(item, row.listItemQuantity[i], row.ExtentData))];
    }

    /// <summary>Draws what a random type stands for. A ship is given where its type is named, else an empty record.</summary>
    public static WSRewardData RandomReward(DailyShopOptionalRandom.Type type, int quantity, Random? randomizer, float randSeed, string? shipType = null)
    {
        switch (type)
        {
            case DailyShopOptionalRandom.Type.PetShardX10 or DailyShopOptionalRandom.Type.PetShardX20 or DailyShopOptionalRandom.Type.PetShardX40:
                return FromPool(GameInformation.instance.shopInfo.dailyShopInfo.myPoolPetShard);
            case DailyShopOptionalRandom.Type.SoulStoneX5 or DailyShopOptionalRandom.Type.SoulStoneX20:
                return FromPool(GameInformation.instance.shopInfo.dailyShopInfo.myPoolSoulStone);
            case >= DailyShopOptionalRandom.Type.Lumeling3Star and <= DailyShopOptionalRandom.Type.Lumeling5Star:
                var drone = UtilitiesForWebserviceOffline.CreateRewardPet(IPetInfo.PetType.PetFoodExp, type - DailyShopOptionalRandom.Type.Lumeling3Star + 3, null);
                if (drone != null)
                    drone.petCount = quantity;
                return drone ?? new();
            case >= DailyShopOptionalRandom.Type.Equipment3Star and <= DailyShopOptionalRandom.Type.Equipment5Star:
                var piece = GameInformation.instance.listResourceInfo.shopRareEquipmentEggRewardInfo.GetEquipmentType(randomizer);
                var rarity = type - DailyShopOptionalRandom.Type.Equipment3Star + Rarity.Magical;
                var equipment = UtilitiesForWebserviceOffline.CreateRewardEquipment(piece, rarity, randomizer);
                if (equipment != null)
                    equipment.equipmentCount = quantity;
                return equipment ?? new();
            case DailyShopOptionalRandom.Type.GoldPackX10K or DailyShopOptionalRandom.Type.GoldPackX20K:
                return Item(ItemInfo.ItemID.gold);
            case DailyShopOptionalRandom.Type.RareEquipmentEgg:
                return Item(ItemInfo.ItemID.equipmentEgg2);
            case DailyShopOptionalRandom.Type.RarePetEgg:
                return Item(ItemInfo.ItemID.petEgg2);
            case DailyShopOptionalRandom.Type.CommonEquipmentEgg:
                return Item(ItemInfo.ItemID.equipmentEgg1);
            case DailyShopOptionalRandom.Type.CommonPetEgg:
                return Item(ItemInfo.ItemID.petEgg1);
            case DailyShopOptionalRandom.Type.DusklingShardX10 or DailyShopOptionalRandom.Type.DusklingShardX30 or DailyShopOptionalRandom.Type.DusklingShardX50:
                return Item(ItemInfo.ItemID.Shard_Glimmerkin_PetFoodSkill);
            case DailyShopOptionalRandom.Type.DiamondX5:
                return Item(ItemInfo.ItemID.diamond);
            case DailyShopOptionalRandom.Type.ShipReward when DOListShip.Instance.GetMountInfo((IMountInfo.MountType)DataHelper.ReadInt(shipType)) is { } ship:
                return UtilitiesForWebserviceOffline.CreateRewardMount(ship.mountType, "");
            default:
                return new();
        }

        WSRewardData Item(ItemInfo.ItemID item) => new(new StackableItemData(item, quantity));

        WSRewardData FromPool(List<ItemDailyShopInfo> pool)
        {
            var useful = Useful(pool);
            return DailyShopInfo.GetItemFromPool([.. Enumerable.Range(0, useful.Count)], useful, randSeed) is { } drawn ? Item(drawn.item.infoId) : new();
        }
    }

    /// <summary>Soul stones of a complete ship are of use to nobody, as long as there are others.</summary>
    public static List<ItemDailyShopInfo> Useful(List<ItemDailyShopInfo> pool) =>
        pool.FindAll(entry => entry.weight > 0 && !IsOfCompleteShip(entry.itemInfoId)) is { Count: > 0 } useful ? useful : pool;

    private static bool IsOfCompleteShip(ItemInfo.ItemID item) =>
        ItemInfo.IsShipShardItem(item) && DataManager.Instance?.mountData.GetMountDetail(ItemInfo.MountTypeFromItemId(item)) is { NeedsNoSoulStones: true };

    public static WSRewardData ItemReward(ItemInfo.ItemID item, int quantity, string? extent = null) =>
        new(new StackableItemData(item, quantity, extent) { baseQuantity = item == ItemInfo.ItemID.gold ? quantity : 0 });

    /// <summary>"[Name]" is a random type, all else an item.</summary>
    internal static bool IsRandomType(string head, out DailyShopOptionalRandom.Type type)
    {
        type = DailyShopOptionalRandom.Type.none;
        if (!head.Contains('[') || !head.Contains(']'))
            return false;
        type = DataHelper.ParseEnum<DailyShopOptionalRandom.Type>(head.Replace("[", "").Replace("]", ""));
        return true;
    }

    private static void AddPlain(List<NestedItemDailyShopPackInfoElement> rows, string entry)
    {
        string[] parts = entry.Split(':');
        if (parts.Length < 3)
        {
            World.Current.Log.Error($"sth when wrong at: {entry}");
            return;
        }
        bool isRandom = IsRandomType(parts[0], out var type);
        rows.Add(new()
        {
            listItemId = [isRandom ? ItemInfo.ItemID.none : (ItemInfo.ItemID)DataHelper.ReadInt(parts[0])],
            listItemQuantity = [DataHelper.ReadInt(parts[1])],
            lisstItemProfileId = isRandom ? [type] : null,
            weight = DataHelper.ReadInt(parts[2]),
            ExtentData = parts.Length > 3 ? parts[3] : null,
        });
    }

    private static void AddBundle(List<NestedItemDailyShopPackInfoElement> rows, string entry)
    {
        int weightStart = entry.LastIndexOf(':');
        var row = new NestedItemDailyShopPackInfoElement { lisstItemProfileId = [] };
        if (weightStart >= 0)
        {
            row.weight = DataHelper.ReadInt(entry[(weightStart + 1)..]);
            entry = entry[..weightStart];
        }
        foreach (string member in entry.Replace("<", "").Replace(">", "").Split(','))
        {
            string[] parts = member.Split(':');
            if (parts.Length < 2)
                continue;
            if (IsRandomType(parts[0], out var type))
                row.lisstItemProfileId.Add(type);
            else
                row.listItemId.Add((ItemInfo.ItemID)DataHelper.ReadInt(parts[0]));
            row.listItemQuantity.Add(DataHelper.ReadInt(parts[1]));
        }
        if (row.listItemQuantity.Count > 0)
            rows.Add(row);
    }
}

public static partial class FBUtils
{
    /// <inheritdoc cref="RewardPool.Parse"/>
    public static List<NestedItemDailyShopPackInfoElement> GetConvertedPool(string randomPools) => RewardPool.Parse(randomPools);

    /// <summary>Every reward of every row, whatever the weights.</summary>
    public static List<WSRewardData> GetListRewardFromPool(List<NestedItemDailyShopPackInfoElement> pools) =>
        [.. (pools ?? []).Where(row => row != null).SelectMany(row => RewardPool.ToRewards(row, null, -1, givesShips: true))];
}
