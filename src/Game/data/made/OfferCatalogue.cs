using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/offers.json.</summary>
public sealed class OfferSheet : DataAsset
{
    public List<SpecialOfferPackInfo> kinds = [];
    public List<Pack> packs = [], free = [];

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var pack in packs.Concat(free))
            flaws.Expect(Assets.Exists<Picture>(pack.IconPath), $"the pack {pack.id} has no picture \"{pack.IconPath}\"");
        // What no offer shows can still come as a letter.
        foreach (var pack in packs.Where(pack => !Array.Exists(Enum.GetValues<ItemInfo.ItemID>(), item => ItemInfo.ProductOf(item) == pack.id)))
        {
            flaws.Expect(kinds.Exists(kind => pack.id.StartsWith(kind.Family, StringComparison.Ordinal)),
                $"no offer shows the pack {pack.id}: its id has to begin with {string.Join(" or ", kinds.Select(kind => kind.Family))}");
        }
        return flaws;
    }

    public sealed class Pack
    {
        public string id = "", name = "", icon = "", rewards = "";

        /// <summary>In first gold packs of the shop.</summary>
        public float gold;

        internal string IconPath => "ui/icons/" + icon;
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
            iconPath = line.IconPath,
            GoldMultiplier = line.gold,
            rewards = ItemText.ReadRewards(line.rewards),
        };
        if (line.gold > 0)
            pack.rewards.Add(new(new StackableItemData(ItemInfo.ItemID.gold, 0)));
        return pack;
    }
}
