using Cindertide.Engine;

namespace Cindertide.Game;

public enum StorePeriod
{
    /// <summary>As often as what is in the pack can be had.</summary>
    Own,

    Day,
    Week,
    Once,

    /// <summary>Each time that the event comes.</summary>
    Event,
}

/// <summary>How often the store gives each of its products.</summary>
public sealed class StoreTable : DataAsset
{
    public List<StoreProduct> products = [];

    public static StoreTable Instance => Assets.Load<StoreTable>("DataObject/Shop/StoreTable")!;

    /// <summary>Null for what is not to be had.</summary>
    public StoreProduct? Find(string product) => products.Find(row => row.product.EndsWith('*') ? product.StartsWith(row.product[..^1], StringComparison.Ordinal) : product == row.product);
}

public sealed class StoreProduct
{
    /// <summary>The end of its id, or how it begins: "dailyoffer*".</summary>
    public string product = "";

    public StorePeriod per;

    /// <summary>Of the story, counted from 1: from there on.</summary>
    public int chapter;
}
