using Cindertide.Engine;

namespace Cindertide.Game;

// What upgrade screens show before the player agrees. Their texts are written by the screens.

/// <summary>An icon with a name, and where there is room a value or a few words.</summary>
public sealed class UIIconLabelController : Component
{
    public Image imageIcon;
    public Text textLabel;
    public Text? textValue;

    public void Show(Picture? icon, string label, string value = "")
    {
        imageIcon.Picture = icon;
        textLabel.Content = label;
        if (textValue != null)
            textValue.Content = value;
    }
}

/// <summary>One number now and after the upgrade.</summary>
public sealed class UIEstimateControllerNumber : Component
{
    public Text textLabel;
    public Text textValueCurrent;
    public Text textValueEstimate;
    public Image imageArrow;

    /// <param name="estimate">Empty while there is nothing to expect.</param>
    public void Show(string label, string current, string estimate = "")
    {
        textLabel.Content = label;
        textValueCurrent.Content = current;
        textValueEstimate.Content = estimate;
        imageArrow.Object.Active = textValueEstimate.Object.Active = estimate != "";
    }
}

/// <summary>Stars before and after.</summary>
public sealed class UIEstimateControllerStars : Component
{
    public Image imageArrow;
    public UIStarListV3 before;
    public UIStarListV3 after;

    /// <param name="estimate">0 while there is nothing to expect.</param>
    public void Show(int current, int estimate = 0)
    {
        before.StartShow(current);
        imageArrow.Object.Active = after.Object.Active = estimate > 0;
        after.StartShow(estimate);
    }
}

/// <summary>The ship before and after.</summary>
public sealed class UIEstimateControllerImageShip : Component
{
    public Image before;
    public Image after;
    public Image imageArrow;

    public void Show(IMountInfo ship, int current, int estimate)
    {
        before.Picture = IconAt(ship, current);
        after.Picture = IconAt(ship, estimate);
        imageArrow.Object.Active = estimate > current;
    }

    private static Picture IconAt(IMountInfo ship, int stars) => ship.models[Math.Clamp(stars - 1, 0, ship.models.Count - 1)].icon;
}

/// <summary>The icons of skills.</summary>
public sealed class UIEstimateControllerSkills : Component
{
    public List<Image> listSkill = [];

    public void Show(IReadOnlyList<Picture> icons)
    {
        for (int i = 0; i < listSkill.Count; i++)
        {
            listSkill[i].Object.Active = i < icons.Count;
            listSkill[i].Picture = i < icons.Count ? icons[i] : null;
        }
    }
}

/// <summary>The fill of a bar as a share.</summary>
public sealed class UIProgressBarController : Component
{
    private Slider bar;

    public float fillAmount
    {
        get => bar.NormalizedValue;
        set => bar.NormalizedValue = value;
    }
}

/// <summary>A bar with its name and a number: level, shards, experience.</summary>
public sealed class UIMountProgessController : Component
{
    public Text textLabel;
    public Text textQuantity;
    public UIProgressBarController imageValue;

    public void Show() => Object.SetActiveEx(true);

    public void Hide() => Object.SetActiveEx(false);
}

/// <summary>A skill or bonus that an evolution brings; a tap explains it.</summary>
public sealed class UISkillEvolutionScreen : Component, IClickTarget
{
    private Text txtSkill;
    private Image imgSkill;
    private Image borderSkill;

    /// <summary>Whom a bonus is for.</summary>
    private SceneObject tag;
    private Text txtTag;
    private TooltipText about;

    public void ShowNewSkillForShipEvolution(PassiveSkillDetail passiveSkillDetail, Picture _spriteSkill, string _txtSkill, Picture? _spriteBorder = null)
    {
        Show(_spriteSkill, _txtSkill, new(passiveSkillDetail.myInfo!.myName, Description: passiveSkillDetail.myInfo.description));
        borderSkill.Picture = _spriteBorder ?? borderSkill.Picture;
        tag.Active = false;
    }

    public void ShowBonusEffectForShipEvolution(BonusEffectDetail bonusEffectDetail, Picture _spriteEffect, string _txtBonus, string _txtTag)
    {
        Show(_spriteEffect, _txtBonus, new(bonusEffectDetail.myInfo!.Name, Description: bonusEffectDetail.myInfo.Description));
        tag.Active = true;
        txtTag.Content = _txtTag;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (about != null)
            PopupManager.Instance.CreatePopupInfoAutoPosition(about, Object.Frame);
    }

    private void Show(Picture icon, string text, TooltipText explanation)
    {
        imgSkill.Picture = icon;
        txtSkill.Content = text;
        about = explanation;
    }
}
