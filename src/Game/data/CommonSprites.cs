#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Pictures and colours that many screens share.</summary>
public class CommonSprites
{
    public Picture adIcon, skipAdIcon, skipAdTicketIcon;
    public Picture rewardNormalBorder, rewardSpecialBorder;
    public Picture petFireBorder, petWaterBorder, petWoodBorder;
    public Picture petShardFireBorder, petShardWaterBorder, petShardWoodBorder;
    public Picture sprShipPedesFire, sprShipPedesWater, sprShipPedesWood;
    public Picture sprDronePedesEmpty, sprDronePedesFire, sprDronePedesWater, sprDronePedesWood;
    public Picture iconElementFire, iconElementWater, iconElementWood;
    public Color nameTagBgColorElementFire, nameTagBgColorElementWater, nameTagBgColorElementWood;
    public Dictionary<PriceInfo.Currency, Picture> currencyIcon = [];

    /// <summary>Null for what belongs to no element.</summary>
    public Picture IconOf(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => iconElementFire,
        ICharacterController.Element.water => iconElementWater,
        ICharacterController.Element.wood => iconElementWood,
        _ => null,
    };
}
