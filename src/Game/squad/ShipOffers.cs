namespace Cindertide.Game;

/// <summary>What the ship that flies is offered now.</summary>
public sealed class ShipOffers : IHomeFeature
{
    private static DataManager Save => DataManager.Instance;

    private static IEnumerable<OfferSaveData> Open => new[]
    {
        Save.playerData.GetEvolveShipOffer(Save.mountData.currentMountDetail, canCreateNew: false), Save.playerData.GetLevelupShipOffer(Save.mountData.currentMountDetail, canCreateNew: false),
    }.OfType<OfferSaveData>();

    /// <summary>Null when there is nothing.</summary>
    public static ShipOffers? Now => Open.Any() ? new() : null;

    /// <summary>One of them is a star.</summary>
    public bool HasStar => Save.playerData.GetEvolveShipOffer(Save.mountData.currentMountDetail, canCreateNew: false) != null;

    public DateTime? Ends => Open.Min(offer => (DateTime?)offer.endTime);
}
