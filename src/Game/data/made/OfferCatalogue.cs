using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/offers.json.</summary>
public sealed class OfferSheet : DataAsset
{
    public List<SpecialOfferPackInfo> kinds = [];
    public List<Pack> packs = [], free = [];

    public sealed class Pack
    {
        public string id = "", name = "", icon = "", rewards = "";

        /// <summary>In first gold packs of the shop.</summary>
        public float gold;
    }
}

/// <summary>Makes the table of special offers from the sheet.</summary>
public sealed class OfferCatalogue : IAssetSource
{
    private const string Path = "DataObject/Shop/SpecialOffers";

    private static OfferSheet Sheet => Assets.Load<OfferSheet>("offers")!;

    public object? Make(Type type, string path)
    {
        if (path != Path)
            return null;
        List<SpecialOfferPackItemInfo> starter = Free("start"), daily = Free("day"), weekly = Free("week"), afterBattles = Free("battles");
        return new SpecialOfferPackInfos
        {
            specialOfferPacks = Sheet.kinds,
            specialOfferItems = [.. Sheet.packs.Select(line => Make(line, line.id, isAds: false)), .. starter, .. daily, .. weekly, .. afterBattles],
            starterFreeItems = starter,
            dailyFreeItems = daily,
            weeklyFreeItems = weekly,
            specialFreeItems = afterBattles,
        };
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [Path] : [];

    public IEnumerable<KeyValuePair<string, string>> Texts(string folder) =>
        folder == "Offer" ? Sheet.packs.Concat(Sheet.free).Select(line => new KeyValuePair<string, string>(line.id, line.name)) : [];

    /// <summary>Each kind of offer has its own, so that one that is taken still waits in the others.</summary>
    private static List<SpecialOfferPackItemInfo> Free(string kind) => Sheet.free.ConvertAll(line => Make(line, $"{line.id}.{kind}", isAds: true));

    private static SpecialOfferPackItemInfo Make(OfferSheet.Pack line, string id, bool isAds)
    {
        var pack = new SpecialOfferPackItemInfo
        {
            isAds = isAds,
            packageId = id,
            nameTerm = "Offer/" + line.id,
            iconPath = "ui/icons/" + line.icon,
            GoldMultiplier = line.gold,
            rewards = ItemText.ReadRewards(line.rewards),
        };
        if (line.gold > 0)
            pack.rewards.Add(new(new StackableItemData(ItemInfo.ItemID.gold, 0)));
        return pack;
    }
}
