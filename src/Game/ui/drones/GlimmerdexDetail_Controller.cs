using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The card of one kind of drone. Whom the player has never had is a dark shape on it.</summary>
public sealed class GlimmerdexDetail_Controller : Component
{
    // A card turns over twice, and lies on its face for a moment.
    private const float QuarterTurn = 0.04f;
    private const float TimeOnFace = 0.08f;

    private SceneObject imagePetCard;
    private SceneObject cardBack;
    private FormationPrefabHolder imagePetAvatar;

    /// <summary>Shine behind the drone, in the colours of its element.</summary>
    private List<Image> lights = [];

    private Text textPetName;
    private Text textPetDescription;
    private Image imageSkillIcon;
    private Text textSkillName;
    private Text textSkillDescription;
    private UIStarListV3? stars;

    /// <summary>Shows everything: no secrets here.</summary>
    private bool showsAll;

    private RoutineSlot turning;

    public IPetInfo.PetType petType { get; private set; }

    public void StartShow(IPetInfo.PetType newPetType)
    {
        petType = newPetType;
        LieStill();
    }

    /// <summary>The card is turned over to another one.</summary>
    public void StartChangePet(IPetInfo.PetType newPetType)
    {
        petType = newPetType;
        turning.Restart(this, Turn());
    }

    protected override void OnDisabled()
    {
        if (turning.IsRunning)
            LieStill();
    }

    private void LieStill()
    {
        turning.Stop();
        Tween.KillAll(imagePetCard);
        imagePetCard.LocalScale = Vector2.One;
        cardBack.Active = false;
        StartRefresh();
    }

    private IEnumerator Turn()
    {
        yield return ScaleTo(0);
        cardBack.Active = true;
        yield return ScaleTo(1);
        yield return Wait.RealSeconds(TimeOnFace);
        yield return ScaleTo(0);
        cardBack.Active = false;
        StartRefresh();
        yield return ScaleTo(1);
    }

    private Tween ScaleTo(float width)
    {
        Tween.KillAll(imagePetCard);
        return Tween.Scale(imagePetCard, new Vector2(width, 1), QuarterTurn).Eased(width > 0 ? Ease.OutCirc : Ease.InCirc).InRealTime();
    }

    private void StartRefresh()
    {
        if (DOListPet.Instance.GetPetInfo(petType) is not { } info)
            return;
        if (showsAll || DataManager.Instance.glimmerdexData.myGlimmerdex.Contains(petType))
            imagePetAvatar.Show(info.models[0]);
        else
            imagePetAvatar.ShowUnknown(info.models[0]);
        foreach (var light in lights)
            light.Palette = info.element.ToString();
        textPetName.Content = Markup.Named(info.element, info.petName);
        textPetDescription.Content = info.about;
        imageSkillIcon.Picture = info.basicAttackInfo.sprite;
        textSkillName.Content = info.basicAttackInfo.myName;
        textSkillDescription.Content = info.basicAttackInfo.description;
        stars?.StartShow(info.rarityValue);
    }
}
