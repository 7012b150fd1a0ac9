using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A lasting bonus that a ship's stars or a navy rank give.</summary>
public class IBonusEffectInfo : DataAsset
{
    public enum Type
    {
        UNKNOWN = 0,
        ATTACK_POWER,
        ATTACK_SPEED,
        CRIT_RATE,
        CRIT_DAMAGE,
        STATUS_EFFECT_DURATION,
        ELEMENTAL_DAMAGE,
        STATUS_EFFECT_DAMAGE,
        ATTACK_POWER_FLAT,
        ACTIVE_SKILL = 101,
    }

    public enum Target
    {
        UNKNOWN,
        DRONE,
        SHIP,
        TEAM,
        UTILITY,
    }

    public string pathAvatar = "";

    /// <summary>In percent; only a flat attack bonus is plain damage.</summary>
    public float myStatValue;

    public Type myType { get; set; }

    public Target myTarget { get; set; }

    public Picture avatar => Assets.Load<Picture>(pathAvatar);
}

/// <summary>The bonus effects of a ship.</summary>
public class BonusEffectData : DataAsset
{
    public List<StackBonusEffectInfo> effectsInfo = [];
}

public class StackBonusEffectInfo
{
    /// <summary>The stars that unlock it.</summary>
    public int levelEvolutionCanBeUnlocked;

    public IBonusEffectInfo info;

    /// <summary>A saved ship takes this effect at the same place, whatever it had.</summary>
    public bool overrideCurrent;
}
