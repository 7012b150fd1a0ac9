/*
 * Fills a name tag from a ship, a drone or plain values. The ship and drone overloads unpack their
 * details into the general SetData, which writes stars and name and picks the element's method;
 * that one passes a shared colour and icon to Show. Parts that are null are skipped, so a tag may
 * lack some of them.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Name, element and stars of a ship or a drone.</summary>
public sealed class PanelNameTagController : Component
{
    /// <summary>Coloured by the element.</summary>
    private Image? _imageTag;
    private Image _imageElemental;
    private Text _txtName;
    private UIStarListV3? _starListV3;

    /// <summary>Stands before the stars of a ship: one to three plumes.</summary>
    private Image? _imageGrade;
    private bool _hideStar;

    public UIStarListV3? Stars => _starListV3;

    private static CommonSprites Sprites => GameInformation.instance.commonSprites;

    public void SetData(MountDetail ship)
    {
        // Without a ship the tag keeps what it showed before.
        if (ship == null)
            return;
        SetData(ship.myInfo.mountName, ship.element, ship.levelEvolution);
        // Clamped to the three grades there are: a rarity of 0 loads grade-1, one of 5 loads
        // grade-3.
        if (_imageGrade != null)
            _imageGrade.Picture = Assets.Load<Picture>($"ui/marks/grade-{Math.Clamp(ship.myInfo.basicRarity, 1, 3)}");
    }

    public void SetData(PetDetail drone)
    {
        if (drone != null)
            SetData(drone.myInfo.petName, drone.element, drone.levelEvolution);
    }

    public void SetData(string name, ICharacterController.Element element, int star)
    {
        if (_starListV3 != null)
        {
            // Set on each call, so _hideStar overrides whatever state the list was left in; the
            // star count is passed on even while it is hidden.
            _starListV3.Object.Active = !_hideStar;
            _starListV3.StartShow(star);
        }
        if (_txtName != null)
            _txtName.Content = name;
        // Any element but these three leaves the colour and icon as they were.
        if (element == ICharacterController.Element.fire)
            SetFire();
        else if (element == ICharacterController.Element.wood)
            SetWood();
        else if (element == ICharacterController.Element.water)
            SetWater();
    }

    public void SetFire() => Show(Sprites.nameTagBgColorElementFire, Sprites.iconElementFire);

    public void SetWood() => Show(Sprites.nameTagBgColorElementWood, Sprites.iconElementWood);

    public void SetWater() => Show(Sprites.nameTagBgColorElementWater, Sprites.iconElementWater);

    private void Show(Color color, Picture icon)
    {
        if (_imageTag != null)
            _imageTag.Color = color;
        if (_imageElemental != null)
            _imageElemental.Picture = icon;
    }
}
