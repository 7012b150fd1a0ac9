using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One skill of a drone that gets new ones, and whether it is kept.</summary>
public sealed class UIPetDetailUpgrade_SkillRerollEstimateItem_Controller : Component
{
    /// <summary>Of all skills together, and of one where there are few.</summary>
    private const float Room = 660, Widest = 156;

    /// <summary>Narrower ones have only the lock.</summary>
    private const float RoomForWord = 126;

    public Action<PassiveSkillDetail>? onSelect;
    public Action<PassiveSkillDetail>? onKeep;

    private Image imageSkillIcon;
    private Text textLevel;
    private SceneObject imageFrameSelected;
    private Button buttonSkillLock;
    private Image imageButtonLock;
    private Text textSkillLock;

    private IPassiveSkillInfo.Type shown;

    public PassiveSkillDetail Skill { get; private set; }

    /// <summary>It has become another skill, and the player has not seen it.</summary>
    public bool HasChanged => Object.Active && Skill.myType != shown;

    public SceneObject Picture => imageSkillIcon.Object;

    public void Show(PassiveSkillDetail skill, int count, bool isSelected, bool isKept, bool canBeKept)
    {
        Skill = skill;
        Refresh();
        imageFrameSelected.Active = isSelected;
        buttonSkillLock.Role = isKept ? "confirm" : canBeKept ? "secondary" : "disabled";
        imageButtonLock.Picture = Assets.Load<Picture>(isKept ? "ui/marks/lock" : "ui/icons/lock-open");
        textSkillLock.Content = Terms.Get(isKept ? "MountPetDetail/Kept" : "MountPetDetail/Keep");
        FitInto(Math.Min(Widest, Room / count));
    }

    /// <summary>Its icon and level as they are now.</summary>
    public void Refresh()
    {
        shown = Skill.myType;
        imageSkillIcon.Picture = Skill.myInfo!.avatar;
        textLevel.Content = Markup.Number(Skill.level);
    }

    public void OnClickButtonView() => onSelect?.Invoke(Skill);

    public void OnClickButtonLock() => onKeep?.Invoke(Skill);

    private void FitInto(float width)
    {
        const float gap = 18, icon = 124, edge = 34;
        Object.Frame!.Width = width;
        imageSkillIcon.Object.LocalScale = new(Math.Min(1, (width - gap / 2) / icon));
        buttonSkillLock.Object.Frame!.Width = width - gap;
        textSkillLock.Object.Active = width >= RoomForWord;
        imageButtonLock.Object.LocalPosition = new Vector2(width >= RoomForWord ? -edge : 0, imageButtonLock.Object.LocalPosition.Y);
    }
}
