namespace Cindertide.Game;

// What the account itself sells.
public partial class PlayerData : IDeals
{
    private const float LevelOfferPart = 0.8f;

    /// <summary>Each one costs more than the one before.</summary>
    /// <param name="isFree">A present.</param>
    public Deal NewName(string wanted, bool isFree = false) => new("change_username")
    {
        Price = isFree ? [] : [new(ItemInfo.ItemID.diamond, GameInformation.instance.GetChangeNamePrice(changeNameCount))],
        Changes = [new("UI/Rename", () => changeNameCount, changeNameCount + 1)],
        Mark = () =>
        {
            // Whoever hears of the new name shows the next price as well.
            changeNameCount++;
            PlayerName = wanted;
        },
    };

    /// <summary>The gold for a ship's levels.</summary>
    public static Deal LevelOffer(OfferSaveData offer) => ShipOffer(
        "level-up-offer", offer, LevelOfferPart, () => DataManager.Instance.playerData.lastTimeBuyLevelShipOffer = DateTimeHelper.Instance.GetTimeNow());

    /// <summary>What a ship lacks for its next star.</summary>
    public static Deal StarOffer(OfferSaveData offer) => ShipOffer("evolve-offer", offer, 1 / MathF.Max(offer.offerData.bonusPercent, 1), null);

    /// <summary>Never for nothing: a table of the operators may hold what has no price.</summary>
    /// <param name="part">Of what the shop takes for the same.</param>
    private static Deal ShipOffer(string kind, OfferSaveData offer, float part, Action? mark)
    {
        var gold = offer.offerData.rewards.FindAll(reward => reward.item?.infoId == ItemInfo.ItemID.gold);
        int usual = SeasonPassItemValue.InDiamonds([.. offer.offerData.rewards.Except(gold)]) + CashShop.PriceOf(gold.Sum(reward => reward.item.quantity));
        int diamonds = (int)MathF.Ceiling(usual * part);
        return new(kind, $"{offer.mountType}-{offer.offerData.productPackId}")
        {
            Price = [new(ItemInfo.ItemID.diamond, diamonds)],
            PriceBefore = usual > diamonds ? [new(ItemInfo.ItemID.diamond, usual)] : null,
            Goods = [.. offer.offerData.rewards, new(ItemInfo.ItemID.vipPoint, offer.offerData.vipPoint)],
            Left = () => diamonds > 0 && !offer.isBought && offer.endTime > DateTimeHelper.Instance.GetTimeNow() ? 1 : 0,
            Mark = () =>
            {
                offer.isBought = true;
                mark?.Invoke();
            },
            Log = new(kind, "null", "purchase", "null"),
        };
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var player = DataManager.Instance.playerData;
        return [player.NewName("Tern"), .. player.currentLevelShipOffer.Select(LevelOffer), .. player.currentEvolveShipOffer.Select(StarOffer)];
    }

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        save.playerData.GetLevelupShipOffer(save.mountData.currentMountDetail, canCreateNew: true);
        save.playerData.GetEvolveShipOffer(save.mountData.currentMountDetail, canCreateNew: true);
    }
}
