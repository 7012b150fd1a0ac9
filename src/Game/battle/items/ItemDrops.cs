using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One entry of a weighted list of drops.</summary>
public class ItemTypeDrop
{
    /// <summary>A pickup, or a holder that stands for a family of them.</summary>
    public Template item;

    public float weight = 1;
}

/// <summary>Stands for several pickups; the stronger the dropper, the better the one it becomes.</summary>
public class ItemHolderController : Component
{
    public List<ItemCanDropInfo> listItemInfo = [];

    public Template? GetCurrentPrefab(int hpLevel) => Weightable.Draw(listItemInfo, hpLevel, static (info, level) => info.WeightAt(level))?.item;
}

public class ItemCanDropInfo
{
    public Template item;
    public float baseWeight = 1;

    /// <summary>Weight for each level above <see cref="fromHpLevel"/>.</summary>
    public float ratioValueBonusPerHpLevel;

    public int fromHpLevel = 1;

    public float WeightAt(int hpLevel) => baseWeight + ratioValueBonusPerHpLevel * Math.Max(hpLevel - fromHpLevel, 0);
}
