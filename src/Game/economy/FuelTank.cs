namespace Cindertide.Game;

/// <summary>Fuel of one kind: how much there is, when more comes by itself, and what fills the tank at once.</summary>
public sealed record FuelTank
{
    public required ItemInfo.ItemID Item { get; init; }

    /// <summary>What is due comes first.</summary>
    public required Action Update { get; init; }

    public required Func<int> Most { get; init; }

    /// <summary>Until there is so much of it.</summary>
    public required Func<int, TimeSpan> Until { get; init; }

    /// <summary>Of the next flight.</summary>
    public required int Cost { get; init; }

    public required FreeOffer Free { get; init; }

    /// <summary>The smallest first.</summary>
    public required List<WSWingPack> Packs { get; init; }

    public int Held => Purse.Of(Item);

    public static FuelTank OfPlayer => new()
    {
        Item = ItemInfo.ItemID.stamina,
        Update = Save.playerData.reCaculateStamina,
        Most = () => Save.playerData.maxStamina,
        Until = Save.playerData.TimeUntilStamina,
        Cost = Save.storyModeData.MapInfoAt(Save.storyModeData.NextMap).staminaCost,
        Free = FreeOffers.Fuel,
        Packs = GameInformation.instance.cashShopInfo.wingPacks,
    };

    /// <summary>For dives of the Deep Forge.</summary>
    public static FuelTank Air => new()
    {
        Item = ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO,
        Update = Save.SubmarineVolcanoData.ReCaculateStamina,
        Most = () => Save.SubmarineVolcanoData.maxStamina,
        Until = Save.SubmarineVolcanoData.TimeUntilStamina,
        Cost = GameInformation.instance.mapSubmarineVolcanoInfo.staminaCost,
        Free = FreeOffers.VolcanoFuel,
        Packs = GameInformation.instance.cashShopInfo.EventSVWingPacks,
    };

    private static DataManager Save => DataManager.Instance;
}
