using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a new star brings beside more power, in words: a skill, else a bonus.</summary>
public sealed class StarGiftView : Component
{
    private Image icon;
    private Text title;
    private Text words;

    /// <summary>Away when there is nothing to tell.</summary>
    public void Show(PassiveSkillDetail? skill, BonusEffectDetail? bonus)
    {
        Object.Active = skill != null || bonus != null;
        if (skill != null)
            (icon.Picture, title.Content, words.Content) = (skill.myInfo!.avatar, skill.myInfo.myName, skill.myInfo.description);
        else if (bonus != null)
            (icon.Picture, title.Content, words.Content) = (bonus.myInfo!.Avatar, bonus.myInfo.Name, bonus.myInfo.Description);
    }
}
