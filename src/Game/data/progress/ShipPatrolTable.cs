using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What ships on patrol gather, and when one more joins them.</summary>
public sealed class ShipPatrolTable : DataAsset
{
    /// <summary>Of the full patrol, that the first ship gathers alone. Gold needs no share: it grows with the story.</summary>
    private const double FirstShare = 0.5;

    public List<PatrolGoods> items = [];

    /// <summary>The first one is there from the start.</summary>
    public List<PatrolLevel> levels = [];

    public static ShipPatrolTable Instance => Assets.Load<ShipPatrolTable>("DataObject/ShipPatrol")!;

    /// <summary>Counted from 1.</summary>
    public int LevelAt(int map) => Math.Max(levels.FindLastIndex(level => level.map <= map) + 1, 1);

    public PatrolLevel Level(int level) => levels[Math.Clamp(level, 1, levels.Count) - 1];

    public double PerHour(PatrolGoods goods, int level) => goods.itemId == ItemInfo.ItemID.gold
        ? goods.perHour * GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop
        : goods.perHour * (FirstShare + (1 - FirstShare) * (Math.Clamp(level, 1, levels.Count) - 1) / Math.Max(levels.Count - 1, 1));
}

public sealed class PatrolGoods
{
    public ItemInfo.ItemID itemId;

    /// <summary>Of the full patrol; gold in first gold packs.</summary>
    public double perHour;

    /// <summary>What there is room for, in hours of patrol, where that is more than the hold's.</summary>
    public int mostHours;
}

public sealed class PatrolLevel
{
    /// <summary>Maps of the story that the player has won.</summary>
    public int map;

    /// <summary>Joins the patrol.</summary>
    public IMountInfo.MountType ship;

    /// <summary>The hold is full then.</summary>
    public int hours;
}
