namespace Cindertide.Game;

// What the account itself sells.
public partial class PlayerData : IDeals
{
    /// <summary>Each one costs more than the one before.</summary>
    /// <param name="isFree">A present.</param>
    public Deal NewName(string wanted, bool isFree = false) => new("change_username")
    {
        Price = isFree ? [] : [new(ItemInfo.ItemID.diamond, GameInformation.instance.GetChangeNamePrice(changeNameCount))],
        Changes = [new("UI/Rename", () => changeNameCount, changeNameCount + 1)],
        Mark = () => (PlayerName, changeNameCount) = (wanted, changeNameCount + 1),
    };

    /// <summary>The gold for a ship's levels.</summary>
    public static Deal LevelOffer(OfferSaveData offer) => ShipOffer(
        "ship-level-offer", offer, DOOfferLevelupDesign.Instance.PriceOf(offer.offerData.productPackId), (int)MathF.Round(offer.bonusPercent / 100), () => DataManager.Instance.playerData.lastTimeBuyLevelShipOffer = DateTimeHelper.Instance.GetTimeNow());

    /// <summary>What a ship lacks for its next star, for a part of its worth.</summary>
    public static Deal StarOffer(OfferSaveData offer)
    {
        float worth = MathF.Max(offer.offerData.bonusPercent, 1);
        return ShipOffer("ship-star-offer", offer, (int)MathF.Ceiling(SeasonPassItemValue.InDiamonds(offer.offerData.rewards) / worth), (int)MathF.Round(worth), null);
    }

    /// <summary>Never for nothing: a table of the operators may know no price.</summary>
    /// <param name="worth">How many times its price.</param>
    private static Deal ShipOffer(string kind, OfferSaveData offer, int diamonds, int worth, Action? mark) => new(kind, $"{offer.mountType}-{offer.offerData.productPackId}")
    {
        Price = [new(ItemInfo.ItemID.diamond, diamonds)],
        PriceBefore = worth > 1 ? [new(ItemInfo.ItemID.diamond, diamonds * worth)] : null,
        Goods = [.. offer.offerData.rewards, new(ItemInfo.ItemID.vipPoint, offer.offerData.vipPoint)],
        Left = () => diamonds > 0 && !offer.isBought && offer.endTime > DateTimeHelper.Instance.GetTimeNow() ? 1 : 0,
        Mark = () =>
        {
            offer.isBought = true;
            mark?.Invoke();
        },
    };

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
