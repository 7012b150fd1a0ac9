namespace Cindertide.Game;

public enum FrameId
{
    None,
    Gold,
    Platinum,
    Gothic,
    Ice,
    Coffin,
    Toilet,
    ColdSteel,
    DragonScale,
    IceDragon,
    Meoterious,
    Hero,
    Legendary,
}

public enum FrameAvailableState
{
    None,
    Hired,
    Owned,
}

/// <summary>The frames around the player's portrait.</summary>
public partial class FrameData
{
    public FrameId selectedFrame;
    public List<FrameItemData> frames = [];
}

public partial class FrameItemData
{
    public FrameId id;
    public FrameAvailableState availableState;

    /// <summary>When a hire ends.</summary>
    public DateTime expiredDate;
}
