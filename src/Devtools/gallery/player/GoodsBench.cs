/*
 * Lists the deals of the ledger's sources, narrowed by a search text, and starts their purchase.
 * Lines walks source by source and deal by deal, while About and IconOf work out the price text
 * and the picture. A deal's ToString is its key throughout: it is searched, shown, used as the
 * line's subject and used to find the deal again.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Everything that can be bought, claimed or drawn, products of the store among them. Each can be had here as its screen gives it.</summary>
public sealed class GoodsBench : ListBench
{
    private string wanted = "";

    protected override string Summary => "";

    protected override IEnumerable<BenchAction> Actions =>
    [
        // Opens what waits for an event or a place in the story.
        Act("Prepare", () =>
        {
            foreach (var source in Ledger.Sources)
                source.Prepare();
        }),
        Act("Next day", () =>
        {
            // Only counts and ad data in the save are renewed; the clock is not set here, unlike
            // in the mail bench.
            Save.dayCounts.ResetOnNewDay();
            Save.videoAdData = new();
        }),
    ];

    /// <summary>
    /// The key is interned because the base page compares subjects by reference, and ToString may
    /// build a new string each time. Get looks the deal up again when pressed instead of using the
    /// one listed.
    /// </summary>
    protected override IEnumerable<Line> Lines() =>
        from source in Ledger.Sources
        from deal in source.All()
        where deal.ToString().Contains(wanted, StringComparison.OrdinalIgnoreCase)
        select new Line(string.Intern(deal.ToString()), IconOf(deal), deal.IsOpen ? 3 : 1, deal.ToString(),
            $"{string.Join(", ", deal.Goods.Select(good => good.ToString()).Concat(deal.Changes.Select(change => Terms.Get(change.Term))))}\n{About(deal)}",
        [
            Act("Get", () => Purchase.Start(source.Find(deal.ToString())!)),
            .. StoreGoods.Find(deal.Id, isLimited: false) is { } product && product.Kind == deal.Kind ? [Act("Get anyway", () => Purchase.Start(product))] : Array.Empty<BenchAction>(),
        ]);

    private void Search(string text)
    {
        // Show runs Lines again with the new text. A chosen deal that is filtered out stays
        // chosen, but the page's own actions appear until it is listed again.
        wanted = text.Trim();
        Show();
    }

    private static string About(Deal deal)
    {
        string price = deal.IsFree ? "free" : string.Join(", ", deal.Price);
        // The bounds on the year leave out the least and the greatest DateTime, years 1 and 9999,
        // so such a deal reads as closed instead of showing a meaningless date.
        return deal.IsOpen ? price : StoreGoods.Find(deal.Id) != null && StoreGoods.NextOf(deal.Id) is { Year: > 1 and < 9999 } next ? $"{price}, again {next:d MMM HH:mm}" : $"{price}, closed";
    }

    /// <summary>
    /// Goods without an item or icon are passed over; the gift picture serves when none has one.
    /// </summary>
    private static Picture IconOf(Deal deal) => deal.Goods.Select(good => good.item?.myInfo?.icon).FirstOrDefault(icon => icon != null) ?? Assets.Load<Picture>("ui/icons/gift")!;
}
