namespace Cindertide.Game;

/// <summary>What the products of the store hold, and where it is written down that the player has had them.</summary>
public sealed partial class StoreGoods : IDeals
{
    private static readonly Func<string, Pack?>[] cases =
        [SeasonPass, PremiumCard, Nest, ChapterPack, StarterPack, DiamondPack, TokenPack, WeeklyPack, EventPack, PiggyBank, PiggyBankOfStages, SpecialOffer, Ship];

    /// <summary>How the id of every product begins.</summary>
    private static readonly string prefix = Constant.ProductId("");

    private StoreGoods()
    {
    }

    private static DataManager Save => DataManager.Instance;

    private static GameInformation Tables => GameInformation.instance;

    /// <summary>
    /// A product as it stands for the player now; null for one that nobody knows. Its goods and all marks are in one save.
    /// <see cref="Purchase"/> asks the store for it.
    /// </summary>
    /// <param name="productId">With the beginning of all products or without.</param>
    /// <param name="isLimited">Off for tools, and for letters that bring a product: what the player can have in the store stays as it is.</param>
    public static Deal? Find(string productId, bool isLimited = true)
    {
        string product = KeyOf(productId);
        if (PackOf(product) is not { } pack)
            return null;
        var offer = LocalStore.OfferOf(product, pack.Occasion);
        int chapter = StoreTable.Instance.Find(product)?.chapter ?? 0;
        return new(pack.Kind, product)
        {
            Product = isLimited && pack.Film == null ? product : null,
            Film = isLimited ? pack.Film : null,
            Goods = pack.Goods,
            Changes = pack.Changes,
            IsSent = pack.IsSent,
            SentAs = MailDetail.MailType.SpecialPack,
            Left = () => !isLimited ? 1 : Save.storyModeData.currentStage + 1 >= chapter && pack.IsThere() && offer.IsOpen ? 1 : 0,
            Next = () => NextOf(product, pack),
            Mark = !isLimited ? pack.Mark : () =>
            {
                offer.Use();
                var player = Save.playerData;
                bool hasDiamonds = pack.Goods.Exists(good => good.item?.infoId == ItemInfo.ItemID.diamond);
                (player.idIAPPackageBoughtRecent, player.justBoughtIAPPackage) = (hasDiamonds ? Constant.ProductId(product) : "", hasDiamonds || player.justBoughtIAPPackage);
                Save.achievementData.AddValueToAchievement(AchievementValueType.IAP, 1);
                pack.Mark();
            },
            Log = new(pack.Kind, Constant.ProductId(product), "purchase-iap", "null"),
        };
    }

    /// <summary>When a product that is not to be had now comes back; the end of all days for never.</summary>
    public static DateTime NextOf(string productId)
    {
        string product = KeyOf(productId);
        return PackOf(product) is { } pack ? NextOf(product, pack) : DateTime.MaxValue;
    }

    /// <summary>Gives a product that is paid, and marks it as had. Null when it is gone.</summary>
    public static List<WSRewardData>? Complete(string productId) => Find(productId)?.Take();

    static IEnumerable<Deal> IDeals.All() => Products.Distinct().Select(product => Find(product)!).Concat(Save.cashShopData.specialPacks.Where(pack => pack.isSubscribed).Select(pack => pack.Stop));

    /// <summary>The bank is full, offers run, events too, and a pack that renews itself.</summary>
    static void IDeals.Prepare()
    {
        Save.cashShopData.specialPacks.Find(pack => pack.info!.renews)?.FinishBoughtSpecialPack();
        Save.metaEvent_20_Data ??= new() { myType = IEventData.Type.MetaEvent_20, timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(3) };
        Save.playerData.UpdatePiggyBalance(int.MaxValue);
        Save.metaEvent_PiggyBankStages.ForEach(bank => bank.diamondAdded = bank.diamondLimit);
        foreach (var items in Tables.specialOfferInfo.specialOfferItems.Chunk(4))
        {
            Save.specialOfferPackData.specialOffers.Add(new()
            {
                countLeft = items.Length, expireTime = DateTimeHelper.Instance.GetTimeNow().AddDays(1),
                packs = [.. items.Select(item => new WSSpecialOfferPackItem { packageId = item.PackageIdFull })],
            });
        }
    }

    internal static string KeyOf(string productId) => productId.StartsWith(prefix, StringComparison.Ordinal) ? productId[prefix.Length..] : productId;

    private static DateTime NextOf(string product, Pack pack)
    {
        if (StoreTable.Instance.Find(product) == null)
            return DateTime.MaxValue;
        var next = LocalStore.OfferOf(product, pack.Occasion).Next;
        return pack.Next > next ? pack.Next : next;
    }

    private static Pack? PackOf(string product)
    {
        foreach (var find in cases)
        {
            if (find(product) is { } found)
                return found;
        }
        return null;
    }

    private sealed record Pack(string Kind, List<WSRewardData> Goods)
    {
        /// <summary>Offered now, and not had yet.</summary>
        public Func<bool> IsThere { get; init; } = () => true;

        /// <summary>When it comes back, as far as it decides that itself.</summary>
        public DateTime Next { get; init; }

        public Action Mark { get; init; } = () => { };

        public List<Change> Changes { get; init; } = [];

        /// <inheritdoc cref="Deal.IsSent"/>
        public Predicate<WSRewardData> IsSent { get; init; } = _ => false;

        /// <summary>A video pays it, not the store.</summary>
        public Film? Film { get; init; }

        /// <inheritdoc cref="LocalStore.OfferOf"/>
        public string Occasion { get; init; } = "";
    }
}
