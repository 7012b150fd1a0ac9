using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>When a ship's owner is offered what the ship lacks, and for how long.</summary>
public abstract class ShipOfferDesign : DataAsset
{
    /// <summary>Seconds that an offer stays open.</summary>
    public int durationTime;

    /// <summary>Seconds from its end to the next one for the same ship.</summary>
    public int cooldownTime;

    /// <summary>Offers start with this map of the story.</summary>
    public int activeStage;

    protected void TakeTimes(ShipOfferDesign other) => (durationTime, cooldownTime, activeStage) = (other.durationTime, other.cooldownTime, other.activeStage);

    /// <summary>Null for a ship that lacks nothing that is on sale.</summary>
    public abstract OfferSaveData? CreateNewOfferSave(MountDetail ship);

    protected OfferSaveData Offer(MountDetail ship, string product, int vipPoint, float bonusPercent, List<WSRewardData> rewards) => new()
    {
        mountType = ship.mountType,
        shipLevel = ship.level,
        shipStar = ship.levelEvolution,
        endTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(durationTime),
        offerData = new() { productPackId = product, vipPoint = vipPoint, bonusPercent = bonusPercent, rewards = rewards },
    };
}

/// <summary>Sells the gold for a ship's levels, up to the last one for which there are crystals.</summary>
public class DOOfferLevelupDesign : ShipOfferDesign
{
    public const string PATH_FILE = "DataObject/DOOfferLevelupDesign";

    /// <summary>The diamond pack whose worth in gold is the measure.</summary>
    private const int MeasuringPack = 2;

    /// <summary>Seconds without such offers after one was bought.</summary>
    public int cooldownBoughtTime;

    public List<OfferLevelUpShipDesignElement> rows = [];

    public static DOOfferLevelupDesign Instance => Assets.Load<DOOfferLevelupDesign>(PATH_FILE)!;

    public void MergeWithRemote()
    {
        if (RemoteTables.Read<DOOfferLevelupDesign>(FirebaseRemoteConfigKey.kOfferLevelUpShipDesign) is not { rows.Count: > 0 } remote)
            return;
        AuthorsTables.Change(this, table =>
        {
            table.TakeTimes(remote);
            (table.cooldownBoughtTime, table.rows) = (remote.cooldownBoughtTime, remote.rows);
        });
    }

    public override OfferSaveData? CreateNewOfferSave(MountDetail ship)
    {
        int goldCanBuy = GetGoldCanBuyWithDiamondPack(GameInformation.instance.cashShopInfo.diamondPacks.ElementAtOrDefault(MeasuringPack));
        if (ship.IsMaxLevelEvolution || goldCanBuy <= 0)
            return null;
        int goldNeed = ship.goldNeedToUpManyLevel(ship.level, ship.LevelWithinReach - ship.level);
        float percent = MathF.Ceiling((float)goldNeed / goldCanBuy * 100);
        if (rows.Find(row => row.minGrmPercent <= percent && percent <= row.maxGrmPercent) is not { } row)
            return null;
        // The smallest pack is always full.
        bool isFirst = row == rows[0];
        int gold = isFirst ? (int)(row.maxGrmPercent / 100 * goldCanBuy) : goldNeed;
        var offer = Offer(ship, row.productId, row.vipPoint, 0, [new(new StackableItemData(ItemInfo.ItemID.gold, gold))]);
        offer.bonusPercent = isFirst ? row.maxGrmPercent : percent;
        return offer;
    }

    /// <summary>The most gold for the pack's diamonds, the largest gold packs first.</summary>
    public static int GetGoldCanBuyWithDiamondPack(WSDiamondPack? diamondPack)
    {
        int diamonds = diamondPack?.rewards.Find(reward => reward.item?.infoId == ItemInfo.ItemID.diamond)?.item.quantity ?? 0, gold = 0;
        foreach (var pack in GameInformation.instance.cashShopInfo.goldPacks.Where(pack => pack.diamond > 0).Reverse())
        {
            gold += diamonds / pack.diamond * pack.GoldNow;
            diamonds %= pack.diamond;
        }
        return gold;
    }
}

/// <summary>A pack for a range of need, in percent of what the measuring pack buys.</summary>
public class OfferLevelUpShipDesignElement
{
    public float minGrmPercent;
    public float maxGrmPercent;

    public string productId = "";
    public int vipPoint;

    /// <summary>As the operators call the product.</summary>
    public string androidPackId { set => productId = value; }
}

/// <summary>Sells the shards and the gold for a ship's next star.</summary>
public class DOOfferEvolveDesign : ShipOfferDesign
{
    public const string PATH_FILE = "DataObject/DOOfferEvolveDesign";

    private const int GoldStep = 1000;

    /// <summary>One for each star that a ship can reach.</summary>
    public List<OfferEvolveShipDesignElement> offerElements = [];

    /// <summary>Ships whose shards are not sold by the ten.</summary>
    [MayBeEmpty]
    public List<ShipShardPriceData> shipshardRoundDatas = [];

    /// <summary>Packs by the diamonds that their content is worth, ascending.</summary>
    public List<DiamondToIapItem> diamondToIapItems = [];

    public static DOOfferEvolveDesign Instance => Assets.Load<DOOfferEvolveDesign>(PATH_FILE)!;

    public void MergeWithRemote()
    {
        if (RemoteTables.Read<DOOfferEvolveDesign>(FirebaseRemoteConfigKey.kOfferEvolveShipDesign) is not { offerElements.Count: > 0 } remote)
            return;
        AuthorsTables.Change(this, table =>
        {
            table.TakeTimes(remote);
            (table.offerElements, table.shipshardRoundDatas) = (remote.offerElements, remote.shipshardRoundDatas);
        });
    }

    public override OfferSaveData? CreateNewOfferSave(MountDetail ship)
    {
        if (ship.IsMaxLevelEvolution || offerElements.Find(element => element.star == ship.levelEvolution + 1) is not { } element)
            return null;
        var player = DataManager.Instance.playerData;
        var shard = ship.GetShardEvolve().item;
        var rewards = new List<WSRewardData>();
        int shardStep = (shipshardRoundDatas.Find(data => data.mountType == ship.mountType) ?? new()).multipleOf is > 0 and var step ? step : 1;
        Add(GameInformation.instance.GetMountShardId(ship.mountType), element.minShipShard, ship.numSoulStoneNeedToEvolve - ship.SoulStoneCanUseToEvolve(), shardStep);
        Add(shard.infoId, element.minElementShard, shard.quantity - player.GetStackableItemNum(shard.infoId), 1);
        Add(ItemInfo.ItemID.gold, element.minGold, ship.goldNeedToEvolve - player.gold, GoldStep);
        return GetIapItem(rewards, element.bonusPercent) is { } pack ? Offer(ship, pack.productId, pack.vipPoint, element.bonusPercent, rewards) : null;

        void Add(ItemInfo.ItemID item, int least, int missing, int step)
        {
            int amount = Math.Max(least, missing);
            if (amount > 0)
                rewards.Add(new(new StackableItemData(item, FBUtils.RoundUpToNearestMultiple(amount, step))));
        }
    }

    /// <summary>The smallest pack that is worth the items; a bonus of 2 sells them for half. Null when they are worth more than any pack.</summary>
    public DiamondToIapItem? GetIapItem(List<WSRewardData> items, float bonusPercent)
    {
        int worth = SeasonPassItemValue.InDiamonds(items);
        if (bonusPercent != 0)
            worth = (int)(worth / bonusPercent);
        return diamondToIapItems.Find(pack => pack.diamondCompare >= worth);
    }
}

public class OfferEvolveShipDesignElement
{
    public int star;

    // The pack never holds less.
    public int minShipShard, minGold, minElementShard;

    /// <summary>How many times its price the pack is worth.</summary>
    public float bonusPercent;
}

public class ShipShardPriceData
{
    public IMountInfo.MountType mountType;

    /// <summary>0 for the exact number.</summary>
    public int multipleOf = 10;
}

public class DiamondToIapItem
{
    /// <summary>The largest worth in diamonds that this pack covers.</summary>
    public int diamondCompare;

    public string productId = "";
    public int vipPoint;
}

/// <summary>What a unit of each item is worth in diamonds.</summary>
public class SeasonPassItemValue : DataAsset
{
    public const string PATH_FILE = "DataObject/SeasonPass/SeasonRewardValue";

    public Dictionary<ItemInfo.ItemID, float> dataValues = [];

    public static SeasonPassItemValue Instance => Assets.Load<SeasonPassItemValue>(PATH_FILE)!;

    /// <summary>Items without a value count nothing.</summary>
    public static int InDiamonds(List<WSRewardData> items)
    {
        var values = Instance.dataValues;
        return (int)items.Where(reward => reward.item != null).Sum(reward => values.GetValueOrDefault(reward.item.infoId) * reward.item.quantity);
    }
}
