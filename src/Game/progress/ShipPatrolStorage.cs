using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the ships bring home while the player is away.</summary>
public partial class ShipPatrolStorage : UserStorage<ShipPatrolData>
{
    public static ShipPatrolStorage Instance => World.Current.Get<ShipPatrolStorage>();

    public override string FileName3 => "ShipPatrolDataV3";
}

public partial class ShipPatrolData : IHomeFeature
{
    /// <summary>What the ships have gathered.</summary>
    public List<ShipPatrolItem> shipPatrolItem = [];

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.QuickPatrol);
}

/// <summary>One kind of goods that the patrol gathers, up to a limit.</summary>
public class ShipPatrolItem
{
    /// <summary>Ready to be claimed.</summary>
    public int quantity;

    /// <summary>Gathered since <see cref="quantity"/> was last brought up to date.</summary>
    public int pendingQuantity;
    public int maxQuantity;

    public int CurrentQuantity => quantity + pendingQuantity;
}
