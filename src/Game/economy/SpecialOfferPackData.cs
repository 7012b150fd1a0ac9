namespace Cindertide.Game;

/// <summary>The special offers that the player sees now, at most one of each type. Nothing is offered yet.</summary>
public partial class SpecialOfferPackData : IHomeFeature
{
    public List<WSSpecialOfferPack> specialOffers = [];

    public bool IsOnHome => Ends != null;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.Special_Offer);

    /// <summary>Of the offer that goes first.</summary>
    public DateTime? Ends => specialOffers.Where(offer => offer.expireTime > DateTimeHelper.Instance.GetTimeNow()).Min(offer => (DateTime?)offer.expireTime);

    public void CheckAndFixDateTimeBug()
    {
    }
}

public class WSSpecialOfferPack
{
    public SpecialOfferPackType type;

    /// <summary>Purchases left.</summary>
    public int countLeft;

    public int maxCount;
    public bool canPopUp;
    public List<WSSpecialOfferPackItem> packs = [];

    /// <summary>Products.</summary>
    public List<string> boughtPacksId = [];

    public DateTime createdDate;
    public DateTime expireTime;
}

public class WSSpecialOfferPackItem
{
    /// <summary>The product.</summary>
    public string packageId = "";

    public List<WSRewardData> rewards = [];
}
