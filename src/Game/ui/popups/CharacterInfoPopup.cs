using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A ship or a drone, whoever owns it: its name, its stars and what it does in battle.</summary>
public abstract class CharacterInfoPopup : IPopupController
{
    protected PanelNameTagController _pnlNameTagController;

    private Image _imgAvatar;
    private Image _imgSkillIcon;
    private Text _txtSkillName;
    private Text _txtSkillDescription;

    protected void Open(Picture? avatar, Picture? skillIcon, string skillName, string skillDescription)
    {
        _imgAvatar.Picture = avatar;
        _imgSkillIcon.Picture = skillIcon;
        _txtSkillName.Content = skillName;
        _txtSkillDescription.Content = skillDescription;
        TakeBackKey("PopupInfoController_Close", Close);
        Show();
    }
}

public sealed class PopupShipInfoController : CharacterInfoPopup
{
    public void Init(MountDetail ship)
    {
        _pnlNameTagController.SetData(ship);
        var skill = ship.myInfo.activeSkill.skillsInfo[0].info;
        Open(ship.GetCurrentModelInfo().modelSprite, skill.spriteAvatar, skill.myName, skill.description);
    }
}

public sealed class PopupPetInfoController : CharacterInfoPopup
{
    public void Init(PetDetail drone)
    {
        _pnlNameTagController.SetData(drone);
        var (info, attack) = (drone.myInfo, drone.myInfo.basicAttackInfo);
        var avatar = drone.GetCurrentModelInfo()?.modelSprite;
        if (drone.IsFood)
            Open(avatar, Assets.Load<Picture>("ui/icons/experience"), info.petName, info.description);
        else
            Open(avatar, attack.sprite, attack.myName, attack.description);
    }
}
