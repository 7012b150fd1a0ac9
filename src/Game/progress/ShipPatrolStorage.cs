using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the ships bring home while the player is away.</summary>
public partial class ShipPatrolStorage : UserStorage<ShipPatrolData>
{
    public static ShipPatrolStorage Instance => World.Current.Get<ShipPatrolStorage>();

    public override string FileName3 => "ShipPatrolDataV3";

    public override void ResetOnNewDay() => Data.quickClaimCount = 0;
}

public partial class ShipPatrolData
{
    /// <summary>Used today.</summary>
    public int quickClaimCount;
}
