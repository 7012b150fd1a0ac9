using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One skill of a ship or a drone in words. Some cards also raise it.</summary>
public sealed class UIMountDetailStatusSkillListItemController : Component
{
    private const float LockedAlpha = 0.45f;

    /// <summary>Of a card, and of what it has besides its words.</summary>
    private const float LeastHeight = 148, HeightWithoutWords = 72;

    private Image imageIcon;
    private Text textName;
    private Text textInfo;
    private Text textStat;

    /// <summary>How many stars bring the skill.</summary>
    private SceneObject panelLock;
    private Text textStars;

    // Missing where the card only tells.
    private Text? textLevel;
    private Button? buttonUpgrage;
    private SceneObject? complete;

    private Action? upgrade;

    public void ShowActiveSkill(MountDetail ship, ActiveSkillDetail skill)
    {
        string stat = $"{Markup.Icon("attack")} {PassiveSkillView.Number(skill.ShowValueDetail(ship)!.value)}";
        Show(skill.myInfo!.spriteAvatar, skill.myInfo.myName, $"{Markup.Aside(Terms.Get("MountPetDetail/Active"))}<br>{skill.myInfo.description}", stat, skill.level);
        ShowLock(skill.unLocked || ship.hasSummoned ? 0 : skill.levelCanBeUnlocked);
        HideLevelOf(ship);
    }

    public void ShowPassiveSkill(MountDetail ship, PassiveSkillDetail skill)
    {
        ShowPassiveSkill(skill, ShipSkillView.ValueOn(ship, skill, skill.level));
        HideLevelOf(ship);
    }

    /// <summary>Of a drone.</summary>
    public void ShowPassiveSkill(PassiveSkillDetail skill) => ShowPassiveSkill(skill, skill.ShowValueDetail());

    /// <summary>Its next level can be had here. After the skill has been shown.</summary>
    /// <param name="price">Empty for a complete skill.</param>
    /// <param name="canPay">All that it takes is there.</param>
    public void ShowUpgrade(string caption, string price, bool canPay, Action click)
    {
        upgrade = click;
        complete!.Active = price == "";
        buttonUpgrage!.Object.Active = price != "";
        buttonUpgrage.Caption = $"{caption}<br><size=92%>{price}</size>";
        buttonUpgrage.Role = canPay ? "confirm" : "secondary";
    }

    public void OnClickButtonUpgrade() => upgrade?.Invoke();

    private void ShowPassiveSkill(PassiveSkillDetail skill, PassiveSkillValueDetailInfo? value)
    {
        Show(skill.myInfo!.avatar, skill.myInfo.myName, skill.myInfo.description, PassiveSkillView.StatOf(value), skill.level);
        ShowLock(skill.unLocked ? 0 : skill.levelCanBeUnlocked);
    }

    private void Show(Picture icon, string name, string info, string stat, int level)
    {
        imageIcon.Picture = icon;
        textName.Content = name;
        textInfo.Content = info;
        if (Object.Parent?.Get<Column>() != null)
            Object.Frame!.Size = Object.Frame.Size with { Y = MathF.Max(LeastHeight, textInfo.Ask(1).Preferred + HeightWithoutWords) };
        textStat.Content = stat;
        textLevel?.Content = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/LevelSkill"), level);
        complete?.Active = false;
        buttonUpgrage?.Object.Active = false;
    }

    /// <summary>Those of the player alone can grow.</summary>
    private void HideLevelOf(MountDetail ship)
    {
        if (!ship.hasSummoned)
            textLevel?.Object.Active = false;
    }

    private void ShowLock(int stars)
    {
        panelLock.Active = stars > 0;
        textStars.Content = stars.ToString(CultureInfo.InvariantCulture);
        imageIcon.Color = Color.White.Faded(stars > 0 ? LockedAlpha : 1);
        if (textLevel != null)
            textLevel.Object.Active = stars == 0;
        else
            textStat.Object.Active = stars == 0;
    }
}
