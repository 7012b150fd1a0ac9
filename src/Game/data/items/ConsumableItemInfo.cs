using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that is bought for the next battle.</summary>
public class ConsumableItemInfo
{
    public enum Type
    {
        SpecialSkillPotion,
        EnergyDrink,
        SwiftAttack,
        GlimmerkinExpBoost,
        Shield,
        BoostDmg1,
        BoostDmg2,
        BoostDmg3,
    }

    public Type myType;

    [PathOf<Picture>]
    public string spritePath = "";

    public string description = "";
    public PriceInfo priceInfo = new();

    public Picture? sprite => Assets.Load<Picture>(spritePath);
}
