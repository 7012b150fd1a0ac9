using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A chest in the item catalogue.</summary>
public class ChestInfo : ItemInfo;

/// <summary>An egg: how long it hatches and how it looks while it does.</summary>
public class EggInfo : ItemInfo
{
    /// <summary>Seconds.</summary>
    public int hatchTime;

    /// <summary>How many rewards it holds, shown before it is opened.</summary>
    public Vector2 numberOfRewardRange = new(1, 1);

    public Picture? sprFull, sprTop1, sprTop2, sprBot1, sprBot2, sprLight;
}
