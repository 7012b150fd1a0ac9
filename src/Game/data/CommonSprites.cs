using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Pictures and colours that many screens share.</summary>
public class CommonSprites
{
    public Picture adIcon, skipAdTicketIcon;
    public Picture sprShipPedesFire, sprShipPedesWater, sprShipPedesWood;
    public Picture iconElementFire, iconElementWater, iconElementWood;
    public Color nameTagBgColorElementFire, nameTagBgColorElementWater, nameTagBgColorElementWood;
    public Dictionary<SpecialOfferPackType, SpecialOfferBorderData> specialOfferBorder = [];

    /// <summary>Null for what belongs to no element.</summary>
    public Picture? IconOf(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => iconElementFire,
        ICharacterController.Element.water => iconElementWater,
        ICharacterController.Element.wood => iconElementWood,
        _ => null,
    };
}

/// <summary>How one kind of special offer looks. Packs that bring a little for nothing have a frame and colours of their own.</summary>
public class SpecialOfferBorderData
{
    public Color titleColor, buttonColor, adsTitleColor, adsButtonColor;

    /// <summary>Of the name of a pack that was taken.</summary>
    public Color grayColor;

    /// <summary>Below the banner.</summary>
    public Color tabLineColor;

    public Picture borderSprite, adsBorderSprite;
    public Picture iconSprite;

    /// <summary>The banner with the offer's name.</summary>
    public Picture tabBg;

    public string tabTitleId = "";
}
