using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Short powers that the ship picks up in a battle.</summary>
public enum EBoosterType
{
    NONE,
    SHIELD,
    MAGNET,
    ALCHEMY,
    HYPER_DASH,
    DROP_DRONE,
}

/// <summary>What a booster is called, and what it puts on the ship.</summary>
public class BoosterConfig
{
    public EBoosterType boosterType;
    public string termName = "";
    public string termDesc = "";
    public Picture icon;

    /// <summary>Seconds; 0 ends by itself never.</summary>
    public float duration = 5;

    /// <summary>None for those that do all they do when they are collected.</summary>
    public Template prefab;

    public string DisplayName => Terms.Get(termName);

    public string DisplayDesc => Terms.Get(termDesc);
}

/// <summary>All boosters, each type once.</summary>
public class ListBoosterConfig : DataAsset
{
    public List<BoosterConfig> Boosters = [];

    public static ListBoosterConfig Instance => Assets.Load<ListBoosterConfig>("battle/boosters")!;

    /// <summary>Null for a type without a line.</summary>
    public BoosterConfig? Find(EBoosterType type) => Boosters.Find(booster => booster.boosterType == type);
}
