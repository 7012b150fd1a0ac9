using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A shop that is stocked by chance: the daily shop, and the exchange shops of events.</summary>
public class DailyShopInfo : DataAsset
{
    public int Version;

    /// <summary>Seconds between two free restocks.</summary>
    public int refreshFreeTimeLeft = 28800;

    public PriceInfo refreshPrice = new();
    private List<ItemDailyShopInfo> soulStones, petShards;
    public List<ItemDailyShopPackInfo> listFeaturedItemInfos = [];
    public List<ItemDailyShopPackInfo> listDailyItemInfos = [];

    /// <summary>Paid restocks a day, where the remote value does not say otherwise.</summary>
    public int maxRefreshByDiamond;

    /// <summary>Where the table names none, all ships that are not tied to an event.</summary>
    public List<ItemDailyShopInfo> myPoolSoulStone => soulStones ??= ChestCatalogue.SoulStonePool();

    /// <summary>Where the table names none, all drones.</summary>
    public List<ItemDailyShopInfo> myPoolPetShard { get => petShards ??= ChestCatalogue.DroneShardPool(); set => petShards = value; }

    public int RemoteRefreshByDiamond =>
        RemoteTables.Read<int>(FirebaseRemoteConfigKey.kLimitRefreshDailyShop) is var limit && limit != -1 ? limit : maxRefreshByDiamond;

    /// <summary>
    /// One item among the listed places of a pool, without a quantity; the place is taken out of the list. Null when
    /// nothing is left or all weights are 0.
    /// </summary>
    public static WSRewardData? GetItemFromPool(List<int> poolIndex, List<ItemDailyShopInfo> poolItem, float randSeed)
    {
        float target = poolIndex.Sum(i => poolItem[i].weight) * randSeed, sum = 0;
        foreach (int i in poolIndex)
        {
            sum += poolItem[i].weight;
            if (sum <= target)
                continue;
            poolIndex.Remove(i);
            return new(new StackableItemData(poolItem[i].itemInfoId, 0));
        }
        return null;
    }

    /// <summary>The offers of a new stock, one for each pack; null when the table is broken.</summary>
    /// <param name="chance">One that goes on after a restart, so that nobody can draw again; else the world's.</param>
    public List<DailyShopItemData>? GenerateListDailyItemData(Random? chance = null) => Generate(listDailyItemInfos, chance);

    /// <inheritdoc cref="GenerateListDailyItemData"/>
    public List<DailyShopItemData>? GenerateListFeaturedItemData(Random? chance = null) => Generate(listFeaturedItemInfos, chance);

    private static List<DailyShopItemData>? Generate(List<ItemDailyShopPackInfo> packs, Random? chance)
    {
        try
        {
            return [.. packs.Select(pack => pack.Generate(chance))];
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or InvalidOperationException)
        {
            World.Current.Log.Error("GenerateListDailyItemData error", error);
            return null;
        }
    }
}

public class ItemDailyShopInfo : Weightable
{
    public ItemInfo.ItemID itemInfoId;
}

/// <summary>Amounts that depend on the story: ranges for each row, joined by "/".</summary>
public class OffsetByStage
{
    [Growth]
    public string offset = "";

    public int stageRatio = 1;

    /// <summary>What the stage that the player has reached adds to an amount.</summary>
    public static float At(string offset, int stageRatio)
    {
        int stage = DataManager.Instance?.storyModeData.currentMap ?? 0;
        return stageRatio == 0 ? 0 : DataHelper.OffsetAtStage(offset, stage) * (stage / stageRatio);
    }

    public float AtRow(int row) => offset.Split('/') is var rows && row >= 0 && row < rows.Length ? At(rows[row], stageRatio) : 0;
}

/// <summary>
/// One offer of a stocked shop. Its pools are columns of one table: the row drawn in the first holds for the others.
/// </summary>
public class ItemDailyShopPackInfo : IJudged
{
    private const int MostOfOne = 1000;

    /// <summary>Rows "item:quantity:weight:loop:extent" or "[RandomType]:quantity:weight", joined by "/".</summary>
    [Filled, Pool]
    public List<string> randomPools = [];

    /// <summary>For each pool the prices of its rows, "currency:amount" joined by "/".</summary>
    [Prices]
    public List<string> listPrices = [];

    public List<OffsetByStage> listOffsetValue = [];

    public IEnumerable<string> Problems()
    {
        int rows = randomPools.FirstOrDefault()?.Split('/').Length ?? 0;
        for (int pool = 0; pool < randomPools.Count; pool++)
        {
            bool canBeRead = new PoolAttribute().Refuse(randomPools[pool]) == null;
            foreach (string entry in randomPools[pool].Split('/'))
            {
                if (entry.Split(':') is [_, _, _, var loop, ..] && !(int.TryParse(loop, CultureInfo.InvariantCulture, out int times) && times is >= 1 and <= MostOfOne))
                    yield return $"randomPools[{pool}] offers \"{entry}\" {loop} times";
                // What grows with the story is at least one.
                else if (canBeRead && ItemDailyShopPackInfoElement.Parse(entry, pool < listOffsetValue.Count ? 1 : 0) is { BringsSomething: false })
                    yield return $"randomPools[{pool}] has \"{entry}\", which brings nothing";
            }
            if (string.IsNullOrEmpty(listPrices.ElementAtOrDefault(pool)))
                yield return $"randomPools[{pool}] has no prices";
            else if (listPrices[pool].Split('/').Length is var prices && prices < rows)
                yield return $"listPrices[{pool}] has {prices} prices for {rows} rows";
        }
    }

    public DailyShopItemData Generate(Random? chance = null)
    {
        var packs = new List<(WSRewardData Reward, PriceInfo Price)>();
        var randomizer = new Random(chance?.Next() ?? World.Current.Random.Range(0, int.MaxValue));
        float randSeed = randomizer.NextSingle();
        int row = -1;
        for (int pool = 0; pool < randomPools.Count; pool++)
        {
            var (reward, price, count) = RandomRewardPoolAt(pool, randomizer, randSeed, ref row);
            if (reward != null)
                packs.AddRange(Enumerable.Repeat((reward, price!), count));
        }
        // Before the tower nobody has a medal.
        if (DataManager.Instance != null && !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Tower_of_trial) && packs.Exists(static pack => !IsForMedals(pack.Price)))
            packs.RemoveAll(static pack => IsForMedals(pack.Price));
        return new() { listItems = packs.ConvertAll(static pack => pack.Reward), listPrices = packs.ConvertAll(static pack => pack.Price), numberOfPacks = packs.Count, maxPacks = packs.Count };

        static bool IsForMedals(PriceInfo price) => price is { currency: PriceInfo.Currency.medal };
    }

    /// <summary>No reward when the pool has no row.</summary>
    public (WSRewardData? Reward, PriceInfo? Price, int Count) RandomRewardPoolAt(int index, Random randomizer, float randSeed, ref int randRowIdx)
    {
        var rows = GetConvertedPool(index);
        if (rows == null || RewardPool.DrawRow(rows, ref randRowIdx, randomizer) is not { } row)
            return (null, null, 1);
        var prices = GetConvertedPrice(index) ?? throw new InvalidOperationException($"Pool {index} has no prices");
        PriceInfo? price = null;
        if (randRowIdx >= 0 && randRowIdx < prices.Count)
            price = prices[randRowIdx];
        else
            World.Current.Log.Error($"sth went wrong with list price! {randRowIdx}");
        if (row.itemProfileId != DailyShopOptionalRandom.Type.none)
            return (RewardPool.RandomReward(row.itemProfileId, row.quantity, randomizer, randSeed), price, 1);
        return (row.ToReward(), price, row.loop);
    }

    public List<ItemDailyShopPackInfoElement>? GetConvertedPool(int idx)
    {
        if (idx < 0 || idx >= randomPools.Count)
            return null;
        var offsets = idx < listOffsetValue.Count ? listOffsetValue[idx] : null;
        var rows = new List<ItemDailyShopPackInfoElement>();
        string[] entries = randomPools[idx].Split('/');
        for (int i = 0; i < entries.Length; i++)
        {
            if (ItemDailyShopPackInfoElement.Parse(entries[i], offsets?.AtRow(i) ?? 0) is { } row)
                rows.Add(row);
            else
                World.Current.Log.Error($"sth when wrong at: {entries[i]}");
        }
        return rows;
    }

    public List<PriceInfo>? GetConvertedPrice(int idx) => idx >= 0 && idx < listPrices.Count ? DataHelper.Convert(listPrices[idx]) : null;
}

/// <summary>One row of a stocked shop's pool.</summary>
public class ItemDailyShopPackInfoElement : Weightable
{
    public ItemInfo.ItemID itemInfoId = ItemInfo.ItemID.none;
    public int quantity;
    public DailyShopOptionalRandom.Type itemProfileId = DailyShopOptionalRandom.Type.none;

    /// <summary>How often the reward is offered, one after the other.</summary>
    public int loop = 1;

    /// <summary>Gold: a factor of the first gold pack. Ship or drone: its type.</summary>
    public string ExtentData = "";

    /// <summary>Not so where a table names a ship or a drone that does not exist, or 0 of something.</summary>
    public bool BringsSomething => itemInfoId switch
    {
        ItemInfo.ItemID.gold => true,
        ItemInfo.ItemID.TargetMount => DOListShip.Instance.GetMountInfo((IMountInfo.MountType)DataHelper.ReadInt(ExtentData)) != null,
        ItemInfo.ItemID.TargetPet => DOListPet.Instance.ListPetData.Exists(drone => (int)drone.petType == DataHelper.ReadInt(ExtentData)),
        ItemInfo.ItemID.none => quantity > 0 && itemProfileId is not (DailyShopOptionalRandom.Type.none or DailyShopOptionalRandom.Type.ShipReward),
        _ => quantity > 0,
    };

    /// <summary>Null for an entry with fewer than three parts.</summary>
    public static ItemDailyShopPackInfoElement? Parse(string entry, float offset)
    {
        string[] parts = entry.Split(':');
        if (parts.Length < 3)
            return null;
        var row = new ItemDailyShopPackInfoElement
        {
            quantity = (int)MathF.Floor(offset + DataHelper.ReadInt(parts[1])),
            weight = DataHelper.ReadInt(parts[2]),
            loop = parts.Length > 3 ? int.Parse(parts[3], CultureInfo.InvariantCulture) : 1,
            ExtentData = parts.Length > 4 ? parts[4] : "",
        };
        if (!RewardPool.IsRandomType(parts[0], out row.itemProfileId))
            row.itemInfoId = (ItemInfo.ItemID)DataHelper.ReadInt(parts[0]);
        return row;
    }

    public WSRewardData ToReward()
    {
        switch (itemInfoId)
        {
            case ItemInfo.ItemID.gold:
                float factor = ExtentData == "" ? 1 : FBUtils.ParseFloat(ExtentData);
                int gold = GameInformation.instance.cashShopInfo.GoldIn(factor > 0 ? factor : 1);
                return new(new StackableItemData(itemInfoId, gold, ExtentData == "" ? "1.0" : ExtentData));
            case ItemInfo.ItemID.TargetPet:
                var type = (IPetInfo.PetType)int.Parse(ExtentData, CultureInfo.InvariantCulture);
                int stars = Math.Clamp(DOListPet.Instance.GetPetInfo(type)?.rarityValue ?? 1, 1, 5);
                return UtilitiesForWebserviceOffline.CreateRewardPet(type, stars, DataManager.Instance?.randomProvider.GetOrCreateNewRandomObject(RandomProvider.MailBoxNormalEgg))
                    ?? throw new InvalidOperationException($"There is no drone {ExtentData}");
            case ItemInfo.ItemID.TargetMount:
                return UtilitiesForWebserviceOffline.CreateRewardMount((IMountInfo.MountType)int.Parse(ExtentData, CultureInfo.InvariantCulture), "");
            default:
                return new(new StackableItemData(itemInfoId, quantity, ExtentData));
        }
    }
}
