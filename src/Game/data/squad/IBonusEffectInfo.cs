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

    public Type myType;
    public Target myTarget;

    /// <summary>In percent; only a flat attack bonus is plain damage.</summary>
    public float myStatValue;

    public float StatValue => myStatValue;

    public Picture? Avatar => Assets.Load<Picture>($"ui/icons/effects/{myTarget}-{myType}".ToLowerInvariant().Replace('_', '-'));

    public string Name => Terms.Get($"BonusEffectInfo/Type_{myType}");

    public string Description => GetDescriptionWithValue(myStatValue.ToString(Terms.Culture));

    /// <summary>Whom it helps.</summary>
    public string Tag => Terms.Get($"BonusEffectInfo/Target_{myTarget}");

    public string GetDescriptionWithValue(string value) => FBUtils.SafeStringFormat(GetDescriptionWithOutValue(), value);

    public string GetDescriptionWithOutValue() => Terms.Get($"BonusEffectInfo/Bonus_{myTarget}_{myType}_Description");
}

/// <summary>The bonus effects of a ship.</summary>
public class BonusEffectData : DataAsset
{
    public List<StackBonusEffectInfo> effectsInfo = [];
}

public class StackBonusEffectInfo : StackInfo<IBonusEffectInfo>;
