namespace Cindertide.Game;

/// <summary>An amount in one currency; store purchases have a product instead.</summary>
public class PriceInfo
{
    public enum Currency
    {
        none = -1,
        gold,
        diamond,
        socialPoint,
        medal,
        ads,
        free,
        iap,
        token_1 = 1000, token_2, token_3, token_4,
        token_newbie_quest,
        token_gacha_wheel,
        token_7, token_8, token_9, token_10, token_11, token_12, token_13, token_14, token_15, token_16, token_17, token_18, token_19, token_20,
    }

    /// <summary>What a balance change is called in analytics.</summary>
    public enum ResourcesType
    {
        none,
        currency,
        event_item,
        equipment,
        drone,
        item,
    }

    private const int TokenItemOffset = 59000;

    /// <summary>The store product, or its place in the product map in angle brackets.</summary>
    public string packId = "";

    public int price;
    public Currency currency;

    public PriceInfo()
    {
    }

    public PriceInfo(Currency currency, int price, string packId = "") => InitData(currency, price, packId);

    public PriceInfo(PriceInfo other) => InitData(other);

    public string FormattedPackId => packId.Contains('<') && packId.Contains('>') ? GameInformation.instance.GetIAPMapString(packId) : packId;

    public static ItemInfo.ItemID CurrencyToItemId(Currency currency) => currency switch
    {
        Currency.diamond => ItemInfo.ItemID.diamond,
        Currency.socialPoint => ItemInfo.ItemID.socialPoint,
        Currency.medal => ItemInfo.ItemID.medal,
        >= Currency.token_1 and <= Currency.token_20 => (ItemInfo.ItemID)(currency + TokenItemOffset),
        _ => ItemInfo.ItemID.gold,
    };

    /// <summary>Null for items that are no currency.</summary>
    public static Currency? CurrencyOf(ItemInfo.ItemID item) => item switch
    {
        ItemInfo.ItemID.gold => Currency.gold,
        ItemInfo.ItemID.diamond => Currency.diamond,
        ItemInfo.ItemID.socialPoint => Currency.socialPoint,
        ItemInfo.ItemID.medal => Currency.medal,
        >= ItemInfo.ItemID.EVENT_TOKEN_01 and <= ItemInfo.ItemID.EVENT_TOKEN_20 => (Currency)(item - TokenItemOffset),
        _ => null,
    };

    public static ResourcesType GetResourceType(Currency currency) => currency < Currency.token_1 ? ResourcesType.currency : ResourcesType.event_item;

    public static ResourcesType GetResourceType(ItemInfo.ItemID itemId) => (int)itemId < 10 ? ResourcesType.currency : ResourcesType.item;

    /// <summary>
    /// What a <see cref="Deal"/> takes for it: nothing where a video would pay. Store products have a deal of their own; with
    /// such a price, or none, nobody can have anything.
    /// </summary>
    public List<WSRewardData> Things() => currency switch
    {
        Currency.free or Currency.ads => [],
        Currency.none or Currency.iap => [new()],
        _ => [new(CurrencyToItemId(currency), price)],
    };

    public void InitData(Currency currency, int price, string packId)
    {
        this.currency = currency;
        this.price = price;
        this.packId = packId;
    }

    public void InitData(PriceInfo other) => InitData(other.currency, other.price, other.packId);

    public override string ToString() => $"{price} {currency}";
}

/// <summary>The size of a storage and the price of its next extension.</summary>
public class BasicSlotInfo
{
    public int currentSlot = 29;
    public PriceInfo priceInfoNeedToExtend = new();

    public void Init(BasicSlotInfo other)
    {
        currentSlot = other.currentSlot;
        priceInfoNeedToExtend ??= new();
        priceInfoNeedToExtend.currency = other.priceInfoNeedToExtend.currency;
        priceInfoNeedToExtend.price = other.priceInfoNeedToExtend.price;
    }
}

/// <summary>The rule by which a storage grows.</summary>
public class SlotSteps
{
    [Limits(1, 10_000)]
    public int first = 50, last = 150, every = 5;

    /// <summary>Of each step.</summary>
    public int diamonds = 10;

    /// <summary>The last entry has the price -1: no more steps.</summary>
    public List<BasicSlotInfo> Make()
    {
        var steps = new List<BasicSlotInfo>();
        for (int slots = first; ; slots += every)
        {
            bool grows = every > 0 && slots + every <= last;
            steps.Add(new() { currentSlot = slots, priceInfoNeedToExtend = new(PriceInfo.Currency.diamond, grows ? diamonds : -1) });
            if (!grows)
                return steps;
        }
    }
}
