using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Takes what packs cost.</summary>
public interface IStore
{
    /// <param name="done">Told once, whether the pack is paid. Its goods are the business of <see cref="StoreGoods"/>.</param>
    void Buy(string productId, Action<bool> done);

    /// <summary>In US dollars.</summary>
    float PriceOf(string productId) => 0;
}

/// <summary>The store of this game: nothing costs money, but each product can be had only now and then.</summary>
public sealed class LocalStore : IStore
{
    private const int SecondsOfWeek = 7 * 86400;

    public static IStore Current => World.Current.Find<IStore>() ?? World.Current.Get<LocalStore>();

    /// <summary>How often the store gives a product, and when the next one is due.</summary>
    /// <param name="occasion">Of an event's packs: which time it is that the event runs.</param>
    public static FreeOffer OfferOf(string product, string occasion = "") => StoreTable.Instance.Find(product)?.per switch
    {
        StorePeriod.Own => new($"store.{product}"),
        StorePeriod.Day => new($"store.{product}") { PerDay = () => 1 },
        StorePeriod.Week => new($"store.{product}") { PerSet = () => 1, Pause = () => SecondsOfWeek },
        StorePeriod.Once or StorePeriod.Event => new($"store.{product}@{occasion}") { PerSet = () => 1, Pause = () => FreeOffer.Forever },
        _ => new($"store.{product}") { PerDay = () => 0 },
    };

    public void Buy(string productId, Action<bool> done) => done(StoreGoods.Find(productId) is { IsOpen: true });
}
