using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One level of the skill that a ship has with its favourites: what it gives, and what each of the three needs for it.</summary>
public sealed class UICollectionBonusRow : Component
{
    private Text textLevel;
    private Text textStat;
    private PartnerCell ship;
    private PartnerCell left;
    private PartnerCell right;
    private SceneObject reachedMark;

    public int Level { get; private set; }

    public List<SceneObject> Places => [ship.Object, left.Object, right.Object];

    /// <param name="reached">The level of the squad that flies.</param>
    public void LoadSkill(ShipPartners partners, int level, int reached)
    {
        Level = level;
        var (wanted, skill) = (partners.Levels[level - 1], partners.SkillAt(level));
        textLevel.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/LevelSkill"), level);
        textStat.Content = "+" + PassiveSkillView.ValueOf(skill.ShowValueDetail());
        textStat.Color = Color.Parse(level <= reached ? Markup.Gain : "#FFD97A");
        ship.Show(partners, wanted.mountDataRequire);
        left.Show(partners, wanted.petDataRequire[0]);
        right.Show(partners, wanted.petDataRequire[1]);
        reachedMark.Active = level <= reached;
    }
}

/// <summary>The ship or one of its favourites, with the stars and the level that are asked for. A click leads to a drone.</summary>
public sealed class PartnerCell : Component
{
    private Image plate;
    private Image picture;
    private Image state;
    private UIStarListV3 stars;
    private Text textLevel;

    private IPetInfo.PetType drone;

    public void Show(ShipPartners partners, BonusCollectionMountData wanted)
    {
        Get<Button>()!.Interactable = false;
        textLevel.Content = "";
        Show(partners.IsMet(wanted), partners.Ship.element, partners.Ship.GetCurrentModelInfo().icon, wanted.star, isShip: true);
    }

    public void Show(ShipPartners partners, BonusCollectionPetData wanted)
    {
        drone = wanted.petType;
        var info = IPetInfo.Of(drone);
        textLevel.Content = wanted.level > 1 ? wanted.level.ToString(CultureInfo.InvariantCulture) : "";
        Show(partners.IsMet(wanted), info.element, info.Icon, wanted.star, isShip: false);
    }

    public void OnClick() => DroneSteps.Open(drone);

    private void Show(bool isMet, ICharacterController.Element element, Picture? icon, int count, bool isShip)
    {
        plate.Palette = isMet ? element.ToString() : "neutral";
        picture.Picture = icon;
        state.Picture = Assets.Load<Picture>(isMet ? "ui/marks/check" : "ui/marks/lock");
        stars.UseOldStarDisplay = !isShip;
        stars.StartShow(count);
    }
}
