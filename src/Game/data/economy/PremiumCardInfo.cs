using Cindertide.Engine;

namespace Cindertide.Game;

public class DOPremiumCardInfo : DataAsset
{
    public List<PremiumCardInfo> CardInfos = [];

    public override IEnumerable<string> Problems() =>
        ((string[])[GameConstant.CARD_PREMIUM_ID, GameConstant.CARD_SUPER_PREMIUM_ID]).Where(id => !CardInfos.Exists(card => card.CardId == id)).Select(id => $"there is no card {id}");
}

/// <summary>A card that gives something every day for a while.</summary>
public class PremiumCardInfo
{
    public string CardId = "";
    public string LocalizedName = "";

    /// <summary>Seconds that one purchase lasts.</summary>
    public long ActiveDuration;

    [Product]
    public string IapPackId = "";
    public List<WSItemNum> Rewards = [];

    /// <summary>Shown on the card.</summary>
    public int totalDiamondsWorth;
}

/// <summary>The numbers of a card that operators can change.</summary>
public class PremiumCardInfoDiamond
{
    public string CardId = "";
    public int dailyDiamond;
    public int instantDiamond;
    public int freeAdsLuckyWheelPerDay;
    public int freeAdsRevivePerDay;
    public int bonusMaxFuel;
}
