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

    /// <summary>The gold for a ship's levels. Never for nothing: a table of the operators may know no price.</summary>
    public static Deal LevelOffer(OfferSaveData offer)
    {
        var pack = offer.offerData;
        int price = DOOfferLevelupDesign.Instance.PriceOf(pack.productPackId);
        return new("ship-level-offer", pack.productPackId)
        {
            Price = [new(ItemInfo.ItemID.diamond, price)],
            Goods = [.. pack.rewards, new(ItemInfo.ItemID.vipPoint, pack.vipPoint)],
            Left = () => price > 0 && !offer.isBought && offer.endTime > DateTimeHelper.Instance.GetTimeNow() ? 1 : 0,
            Mark = () => (offer.isBought, DataManager.Instance.playerData.lastTimeBuyLevelShipOffer) = (true, DateTimeHelper.Instance.GetTimeNow()),
        };
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var player = DataManager.Instance.playerData;
        return [player.NewName("Tern"), .. player.currentLevelShipOffer.Select(LevelOffer)];
    }

    static void IDeals.Prepare()
    {
        var save = DataManager.Instance;
        save.playerData.GetLevelupShipOffer(save.mountData.currentMountDetail, canCreateNew: true);
    }
}
