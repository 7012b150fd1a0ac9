namespace Cindertide.Game;

// Purchases, and the offers made for single ships.
public partial class PlayerData
{
    /// <summary>Of the last purchase, but never before the rules of the starter packs began to count.</summary>
    public DateTime GetLastPurchaseIapTime
    {
        get
        {
            var last = listPurchasedIAP is { Count: > 0 } ? listPurchasedIAP[^1].purchasedDate : DateTime.MinValue;
            return last < firstLoginDate_version_newStaterPack ? firstLoginDate_version_newStaterPack : last;
        }
    }

    public void AddPurchaseIap(string packId, string? version = null)
    {
        (listPurchasedIAP ??= []).Add(new()
        {
            iapId = packId,
            purchasedDate = DateTimeHelper.Instance.GetTimeNow(),
            version = string.IsNullOrEmpty(version) ? VersionInfoData.fullVersionCode : version,
            status = 1,
        });
        TallyHiveController.Instance.SetProperty("iap_count", listPurchasedIAP.Count);
    }

    /// <summary>Null when there is nothing to offer: levels that the player can pay are none. After a purchase of any such offer the next one waits.</summary>
    public OfferSaveData? GetLevelupShipOffer(MountDetail ship, bool canCreateNew) =>
        ship.level + ship.LevelsFor(gold) >= ship.LevelWithinReach ? null
            : ShipOffer(currentLevelShipOffer ??= [], DOOfferLevelupDesign.Instance, ship, canCreateNew, lastTimeBuyLevelShipOffer.AddSafely(DOOfferLevelupDesign.Instance.cooldownBoughtTime));

    /// <summary>Null when there is nothing to offer: a star that the ship can have already is no offer.</summary>
    public OfferSaveData? GetEvolveShipOffer(MountDetail ship, bool canCreateNew) =>
        ship.CanEvolve() ? null : ShipOffer(currentEvolveShipOffer ??= [], DOOfferEvolveDesign.Instance, ship, canCreateNew, DateTime.MinValue);

    internal static OfferSaveData? ShipOffer(List<OfferSaveData> offers, ShipOfferDesign? design, MountDetail ship, bool canCreateNew, DateTime notBefore)
    {
        if (design == null || DataManager.Instance.storyModeData.currentMap < design.activeStage)
            return null;
        // What was offered for another star is no longer what the ship lacks.
        offers.RemoveAll(offer => offer.mountType == ship.mountType && offer.shipStar != ship.levelEvolution);
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (notBefore > now)
            return null;
        int place = offers.FindIndex(offer => offer.mountType == ship.mountType);
        if (place >= 0)
        {
            var offer = offers[place];
            if (offer.isBought)
                return null;
            if (offer.endTime >= now)
                return WorkedOutAnew(offer, design.CreateNewOfferSave(ship));
            if (offer.endTime.AddSafely(design.cooldownTime) >= now)
                return null;
            if (ship.IsMaxLevelEvolution)
            {
                offers.RemoveAt(place);
                return null;
            }
        }
        var made = canCreateNew ? design.CreateNewOfferSave(ship) : null;
        if (made == null)
            return null;
        if (place >= 0)
            offers[place] = made;
        else
            offers.Add(made);
        return made;
    }

    /// <summary>It stands for a day, and what the ship lacks changes meanwhile: it may need less, or what was there for it went elsewhere.</summary>
    /// <param name="now">Null while there is nothing to offer.</param>
    private static OfferSaveData? WorkedOutAnew(OfferSaveData offer, OfferSaveData? now)
    {
        if (now == null)
            return null;
        (offer.shipLevel, offer.bonusPercent, offer.offerData) = (now.shipLevel, now.bonusPercent, now.offerData);
        return offer;
    }
}
