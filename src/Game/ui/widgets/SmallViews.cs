using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

public sealed class ItemNumView : Component
{
    private Image icon;
    private Text txtValue;

    public void Load(Picture picture, string value)
    {
        icon.Picture = picture;
        txtValue.Content = value;
    }
}

/// <summary>A row of stars and how many there are in words.</summary>
public sealed class StarInfoRow : Component
{
    private Text starText;
    private UIStarListV3 starList;

    public void Load(int star)
    {
        starText.Content = string.Create(CultureInfo.InvariantCulture, $"{star} {Terms.Get("MountPetDetail/Star")}");
        starList.StartShow(star);
    }
}

/// <summary>Name, element and stars of a ship or a drone.</summary>
public sealed class PanelNameTagController : Component
{
    /// <summary>Coloured by the element.</summary>
    private Image _imageTag;
    private Image _imageElemental;
    private Text _txtName;
    private UIStarListV3 _starListV3;
    private bool _hideStar;

    private static CommonSprites Sprites => GameInformation.instance.commonSprites;

    public void SetData(MountDetail ship)
    {
        if (ship != null)
            SetData(ship.myInfo.mountName, ship.element, ship.levelEvolution);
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
            _starListV3.Object.Active = !_hideStar;
            _starListV3.StartShow(star);
        }
        if (_txtName != null)
            _txtName.Content = name;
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

/// <summary>The two looks of a button that still takes touches while it cannot do its work.</summary>
public class UIButtonController : Component
{
    public bool interactable = true;

    private List<SceneObject> listObjectEnable = [];
    private List<SceneObject> listObjectDisable = [];
    private List<Image> listUIEffect = [];
    private List<Text> listText = [];
    private List<Color> listColorCache = [];

    public virtual void SetEnable() => Show(true);

    public virtual void SetDisable() => Show(false);

    protected override void OnCreated() => listColorCache = listText.ConvertAll(text => text.Color);

    private void Show(bool enabled)
    {
        listObjectEnable.ForEach(part => part.Active = enabled);
        listObjectDisable.ForEach(part => part.Active = !enabled);
        listUIEffect.ForEach(image => image.Grey = enabled ? 0 : 1);
        for (int i = 0; i < listText.Count; i++)
            listText[i].Color = enabled && i < listColorCache.Count ? listColorCache[i] : Color.White;
    }
}

/// <summary>Texts that stand side by side get one size, that of the longest one.</summary>
public sealed class ResizeMinFontSize : Component
{
    private List<Text> m_TextList = [];

    /// <summary>In the next frame, when all have their frames.</summary>
    public void SetSizes() => Tween.Call(0, ApplySizes).InRealTime().LinkTo(this);

    public void ApplySizes()
    {
        m_TextList.ForEach(text => text.Size = 0);
        if (m_TextList.Count == 0)
            return;
        float size = m_TextList.Min(text => text.FittedSize);
        m_TextList.ForEach(text => text.Size = size);
    }

    protected override void OnEnabled() => SetSizes();
}

/// <summary>A reward, or anything else with a picture, in a row of others; a tap explains it.</summary>
public sealed class UIItemSimple : Component
{
    private RewardCellController cell;

    public void SetValue(WSRewardData rewardData) => cell.SetData(rewardData);

    public void SetValue(Picture icon, int quantity, int starCount = 0, string name = "", string description = "")
    {
        cell.SetData(icon, name, description, quantity);
        cell.ShowStars(starCount);
    }
}

/// <summary>Brings another object along that is only there while this one is.</summary>
public sealed class SpawnObject : Component
{
    private Template spawnObject;

    protected override void OnCreated()
    {
        if (Object.Children.Count == 0)
            Pools.Of(Constant.poolNameEffect).Spawn(spawnObject, Object);
    }
}
