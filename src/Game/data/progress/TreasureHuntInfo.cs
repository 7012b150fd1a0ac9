using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hunt in which a single ship digs on each land.</summary>
public sealed class TreasureHuntInfo : DataAsset
{
    [Limits(1, 100)]
    public int maxNumberOfLand = 1;

    /// <summary>Of each place; the last one holds for all that follow.</summary>
    public List<PriceInfo> landUnlockPrices = [];

    /// <summary>Of other lands at once.</summary>
    public PriceInfo refreshPrice = new();

    /// <summary>Seconds until they come by themselves.</summary>
    [Limits(1, 100_000_000)]
    public int refreshTime = 86_400;

    public List<TreasureLandInfo> treasureLands = [];

    public PriceInfo PriceOf(int place) => landUnlockPrices[Math.Min(place, landUnlockPrices.Count - 1)];
}

public sealed class TreasureLandInfo
{
    public TreasureLandType type;
    public string nameTerm = "";

    /// <summary>Seconds that a ship without gear digs there.</summary>
    public int time;

    /// <summary>What can be found there: one of each entry. Empty for soul stones of its element, gold and diamonds.</summary>
    public List<TreasureLandRewardInfo> defaultReward = [];
}

public sealed class TreasureLandRewardInfo
{
    public List<ItemIdAndWeight> reward = [];

    /// <summary>None where nothing has any weight.</summary>
    public ItemInfo.ItemID GetItemType() => Weightable.Draw(reward, static item => item.weight)?.itemId ?? ItemInfo.ItemID.none;
}
