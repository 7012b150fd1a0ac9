namespace Cindertide.Game;

/// <summary>Fuel of one kind: how much there is, when more comes by itself, and what fills the tank at once.</summary>
public sealed record FuelTank
{
    public required ItemInfo.ItemID Item { get; init; }

    /// <summary>What is due comes first.</summary>
    public required Action Update { get; init; }

    /// <summary>That come by themselves; 0 for none.</summary>
    public required Func<int> Most { get; init; }

    /// <summary>Until there is so much of it.</summary>
    public required Func<int, TimeSpan> Until { get; init; }

    /// <summary>Of the next flight; 0 where flights take none.</summary>
    public required int Cost { get; init; }

    public required FreeOffer Free { get; init; }

    /// <summary>The smallest first.</summary>
    public required List<WSWingPack> Packs { get; init; }

    public int Held => Purse.Of(Item);

    /// <summary>None comes by itself any more.</summary>
    public bool IsFull => Most() is > 0 and var most && Held >= most;

    public static FuelTank OfPlayer => new()
    {
        Item = ItemInfo.ItemID.stamina,
        Update = Save.playerData.reCaculateStamina,
        Most = () => Save.playerData.maxStamina,
        Until = Save.playerData.TimeUntilStamina,
        Cost = Save.storyModeData.KnownMap(Save.storyModeData.NextMap).staminaCost,
        Free = FreeOffers.Fuel,
        Packs = GameInformation.instance.cashShopInfo.wingPacks,
    };

    /// <summary>For dives of the Deep Forge.</summary>
    public static FuelTank Air =>
        OfEvent(ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO, GameInformation.instance.mapSubmarineVolcanoInfo.staminaCost,
            FreeOffers.VolcanoFuel, GameInformation.instance.cashShopInfo.EventSVWingPacks);

    /// <summary>For the lanterns of the expedition, whose way takes none.</summary>
    public static FuelTank Oil => OfEvent(ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION, 0, FreeOffers.ExpeditionFuel, GameInformation.instance.cashShopInfo.EventExpeditionWingPacks);

    private static DataManager Save => DataManager.Instance;

    private static FuelTank OfEvent(ItemInfo.ItemID item, int cost, FreeOffer free, List<WSWingPack> packs)
    {
        var run = DungeonEventData.With(item) ?? throw new InvalidOperationException($"The event that takes {item} does not run");
        return new() { Item = item, Update = run.ReCaculateStamina, Most = () => run.maxStamina, Until = run.TimeUntilStamina, Cost = cost, Free = free, Packs = packs };
    }
}
