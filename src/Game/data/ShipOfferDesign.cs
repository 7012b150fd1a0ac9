using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>When a ship's owner is offered what the ship lacks, and for how long.</summary>
public abstract class ShipOfferDesign : DataAsset
{
    /// <summary>Seconds that an offer stays open.</summary>
    public int durationTime;

    /// <summary>Seconds from its end to the next one for the same ship.</summary>
    public int cooldownTime;

    /// <summary>Offers start with this map of the story.</summary>
    public int activeStage;

    /// <summary>Null for a ship that lacks nothing that is on sale.</summary>
    public abstract OfferSaveData CreateNewOfferSave(MountDetail ship);
}

/// <summary>Sells the gold for a ship's levels.</summary>
public partial class DOOfferLevelupDesign : ShipOfferDesign
{
    public const string PATH_FILE = "DataObject/DOOfferLevelupDesign";

    /// <summary>Seconds without such offers after one was bought.</summary>
    public int cooldownBoughtTime;

    public static DOOfferLevelupDesign Instance => Assets.Exists<DOOfferLevelupDesign>(PATH_FILE) ? Assets.Load<DOOfferLevelupDesign>(PATH_FILE) : null;

    public override OfferSaveData CreateNewOfferSave(MountDetail ship) => null;
}

/// <summary>Sells the shards and the gold for a ship's next star.</summary>
public partial class DOOfferEvolveDesign : ShipOfferDesign
{
    public const string PATH_FILE = "DataObject/DOOfferEvolveDesign";

    public static DOOfferEvolveDesign Instance => Assets.Exists<DOOfferEvolveDesign>(PATH_FILE) ? Assets.Load<DOOfferEvolveDesign>(PATH_FILE) : null;

    public override OfferSaveData CreateNewOfferSave(MountDetail ship) => null;
}
