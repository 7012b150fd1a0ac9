using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The hunt in which a single ship digs on each land.</summary>
public sealed class TreasureHuntInfo : DataAsset
{
    public int maxNumberOfLand = 1;

    /// <summary>Of each place.</summary>
    public List<PriceInfo> landUnlockPrices = [];

    /// <summary>Of other lands at once.</summary>
    public PriceInfo refreshPrice = new();

    /// <summary>Seconds until they come by themselves.</summary>
    public int refreshTime = 86_400;

    public List<TreasureLandInfo> treasureLands = [];
}

public sealed class TreasureLandInfo
{
    public TreasureLandType type;
    public string nameTerm = "";

    /// <summary>Seconds that a ship without gear digs there.</summary>
    public int time;
}
