namespace Cindertide.Game;

/// <summary>The special offers that the player sees now, at most one of each type.</summary>
public partial class SpecialOfferPackData : IHomeFeature
{
    public List<WSSpecialOfferPack> specialOffers = [];

    /// <summary>Battles of today after which the offer for them comes again, if nobody has looked at it.</summary>
    public int gamePlayOfferAppearAt;

    public bool IsOnHome => Ends != null;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.Special_Offer);

    public int NewsCount => 0;

    /// <summary>Of the offer that goes first; one that is taken hurries nobody while another has something left.</summary>
    public DateTime? Ends
    {
        get
        {
            var running = specialOffers.Where(offer => offer.expireTime > DateTimeHelper.Instance.GetTimeNow()).ToList();
            return running.OrderBy(offer => !offer.HasGift).ThenBy(offer => offer.expireTime).FirstOrDefault()?.expireTime;
        }
    }

    public bool HasGift => specialOffers.Exists(offer => offer.HasGift);

    public WSSpecialOfferPack? Of(SpecialOfferPackType type) => specialOffers.Find(offer => offer.type == type);
}

public class WSSpecialOfferPack
{
    public SpecialOfferPackType type;

    /// <summary>Purchases left.</summary>
    public int countLeft;

    public int maxCount;

    /// <summary>The player has not looked at it since it came.</summary>
    public bool canPopUp;

    public List<WSSpecialOfferPackItem> packs = [];

    /// <summary>Products.</summary>
    public List<string> boughtPacksId = [];

    public DateTime createdDate;
    public DateTime expireTime;

    public bool CanPopup => canPopUp && !IsBoughAll;

    public bool IsBoughAll => packs.Count > 0 && packs.TrueForAll(pack => IsBoughtPack(pack.packageId));

    public bool IsBoughtPack(string productId) => packs.Count > 0 && boughtPacksId.Contains(productId);

    /// <summary>The offer runs, and something in it can still be had.</summary>
    public bool HasGift => Gifts > 0;

    public int Gifts => packs.Count(pack => StoreGoods.Find(pack.packageId) is { IsOpen: true });

    /// <summary>The free one first.</summary>
    public IEnumerable<WSSpecialOfferPackItem> InOrder => packs.OrderBy(pack => !pack.packageId.Contains("free", StringComparison.Ordinal)).ThenBy(pack => pack.packageId, StringComparer.Ordinal);
}

public class WSSpecialOfferPackItem
{
    /// <summary>The product.</summary>
    public string packageId = "";

    public List<WSRewardData> rewards = [];
}
