using Cindertide.Engine;

namespace Cindertide.Game;

public enum SpecialOfferPackType
{
    Starter,
    PlayGameOffer,
    WeeklyOffer,
    DailyOffer,
}

/// <summary>When one kind of special offer appears, and how many packs it shows. Times are in seconds.</summary>
public class SpecialOfferPackInfo
{
    public SpecialOfferPackType type;
    public string nameTerm = "";
    public string desciptionTerm = "";

    [PathOf<Picture>]
    public string backgroundPath = "";

    /// <summary>Logins, or battles played, from which it can appear.</summary>
    public int loginCondition, minCondition;

    /// <summary>Battles played up to which it can appear.</summary>
    public int maxCondition;

    public int numberOfPack = 1;
    public int duration = 900;

    /// <summary>Offers of this kind at the same time.</summary>
    public int maxCount = 1;

    public int showDelay = 1;

    public string myName => Terms.Get(nameTerm);

    /// <summary>How the names of its packs begin.</summary>
    public string Family => type switch
    {
        SpecialOfferPackType.Starter => "loginpack",
        SpecialOfferPackType.PlayGameOffer => "playgameoffer",
        SpecialOfferPackType.WeeklyOffer => "weeklyoffer",
        _ => "dailyoffer",
    };

    public string description => Terms.Get(desciptionTerm);

    public Picture? background => Assets.Load<Picture>(backgroundPath);
}

/// <summary>One pack of an offer, for money or for a video.</summary>
public class SpecialOfferPackItemInfo
{
    public bool isAds;

    /// <summary>The pack's gold, in first gold packs of the shop.</summary>
    public float GoldMultiplier = 1;

    /// <summary>Without the prefix of all products.</summary>
    public string packageId = "";

    public string nameTerm = "";
    public string desciptionTerm = "";
    public List<WSRewardData> rewards = [];

    [PathOf<Picture>]
    public string iconPath = "";

    public string PackageIdFull => Constant.ProductId(packageId);

    public string myName => Terms.Get(nameTerm);

    public string description => Terms.Get(desciptionTerm);

    public Picture? icon => Assets.Load<Picture>(iconPath);

    /// <summary>Call it before the pack is shown or given: its gold grows with the story.</summary>
    public void UpdateGoldReward()
    {
        if (rewards.Find(reward => reward.item?.infoId == ItemInfo.ItemID.gold) is { } gold)
            gold.item.quantity = GameInformation.instance.cashShopInfo.GoldIn(GoldMultiplier);
    }
}

/// <summary>All special offers and their packs.</summary>
public class SpecialOfferPackInfos : DataAsset
{
    public List<SpecialOfferPackInfo> specialOfferPacks = [];
    public List<SpecialOfferPackItemInfo> specialOfferItems = [];

    // Packs for a video, one list for each kind.
    public List<SpecialOfferPackItemInfo> starterFreeItems = [];
    public List<SpecialOfferPackItemInfo> dailyFreeItems = [];
    public List<SpecialOfferPackItemInfo> weeklyFreeItems = [];
    public List<SpecialOfferPackItemInfo> specialFreeItems = [];

    public void GetItem(string packageId, out SpecialOfferPackItemInfo? packInfo) => packInfo = specialOfferItems.Find(item => item.PackageIdFull == packageId);
}

public partial class GameInformation
{
    public SpecialOfferPackInfos specialOfferInfo => Assets.Load<SpecialOfferPackInfos>("DataObject/Shop/SpecialOffers")!;
}
