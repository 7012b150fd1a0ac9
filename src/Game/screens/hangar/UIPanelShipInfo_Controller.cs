using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship can do, in words: its special skill first, then what it learns with its stars.</summary>
public sealed class UIPanelShipInfo_Controller : IPopupController
{
    private Text textName;
    private ScrollView scrollView;
    private Template itemPrefab;
    private readonly List<UIMountDetailStatusSkillListItemController> listItem = [];

    public void Init(MountDetail ship)
    {
        textName.Content = ship.myInfo.mountName;
        int active = ship.activeSkills.Count;
        listItem.Show(active + ship.passiveSkills.Count, itemPrefab, scrollView.Content.Object, (item, i) =>
        {
            if (i < active)
                item.ShowActiveSkill(ship, ship.activeSkills[i]);
            else
                item.ShowPassiveSkill(ship, ship.passiveSkills[i - active]);
        });
        scrollView.NormalizedPosition = new(0, 1);
        TakeBackKey("ShipDetail", Close);
        Show();
    }
}

/// <summary>One skill of a ship or a drone.</summary>
public sealed class UIMountDetailStatusSkillListItemController : Component
{
    private const float lockedAlpha = 0.45f;

    private Image imageIcon;
    private Text textName;
    private Text textInfo;
    private Text textStat;

    /// <summary>In place of the value: how many stars bring the skill.</summary>
    private SceneObject panelLock;
    private Text textStars;

    public void ShowActiveSkill(MountDetail ship, ActiveSkillDetail skill)
    {
        var value = skill.ShowValueDetail(ship);
        Show(skill.myInfo.spriteAvatar, skill.myInfo.myName, Terms.Get("MountPetDetail/Active"), skill.myInfo.description, Stat("MountPetDetail/SkillStatDamage", value.value, ""));
        ShowLock(skill.unLocked || ship.hasSummoned ? 0 : skill.levelCanBeUnlocked);
    }

    public void ShowPassiveSkill(MountDetail ship, PassiveSkillDetail skill) => ShowPassiveSkill(skill, skill.myInfo.GetMainValueDetailOnShip(skill.level, ship.currentAtkPower), "");

    /// <summary>Of a drone: each of its skills has levels of its own.</summary>
    public void ShowPassiveSkill(PassiveSkillDetail skill) => ShowPassiveSkill(skill, skill.ShowValueDetail(), FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/LevelSkill"), skill.level));

    private void ShowPassiveSkill(PassiveSkillDetail skill, PassiveSkillValueDetailInfo value, string level)
    {
        Show(skill.myInfo.avatar, skill.myInfo.myName, level, skill.myInfo.description, Stat(StatName(value.typeNameValue), value.value, Unit(value.typeValue)));
        ShowLock(skill.unLocked ? 0 : skill.levelCanBeUnlocked);
    }

    private static string StatName(PassiveSkillValueDetailInfo.TypeNameValue kind) => kind switch
    {
        PassiveSkillValueDetailInfo.TypeNameValue.HP => "MountPetDetail/SkillStatHp",
        PassiveSkillValueDetailInfo.TypeNameValue.ATK_Speed or PassiveSkillValueDetailInfo.TypeNameValue.ATK_SpeedBonus => "MountPetDetail/SkillStatAtkSpeed",
        PassiveSkillValueDetailInfo.TypeNameValue.CRIT_Bonus => "MountPetDetail/SkillStatCritical",
        PassiveSkillValueDetailInfo.TypeNameValue.ATK_DamageLimit => "MountPetDetail/SkillStatDmgLimit",
        PassiveSkillValueDetailInfo.TypeNameValue.ExpBonusToPet => "MountPetDetail/SkillStatPetExp",
        PassiveSkillValueDetailInfo.TypeNameValue.GoldBonus => "MountPetDetail/SkillStatGold",
        PassiveSkillValueDetailInfo.TypeNameValue.ScoreBonus => "MountPetDetail/SkillStatScore",
        PassiveSkillValueDetailInfo.TypeNameValue.Rate or PassiveSkillValueDetailInfo.TypeNameValue.RateBonus => "MountPetDetail/SkillStatRate",
        PassiveSkillValueDetailInfo.TypeNameValue.Duration or PassiveSkillValueDetailInfo.TypeNameValue.DurationBonus => "MountPetDetail/SkillStatDuration",
        PassiveSkillValueDetailInfo.TypeNameValue.Cooldown => "MountPetDetail/SkillStatCooldown",
        _ => "MountPetDetail/SkillStatDamage",
    };

    private static string Unit(PassiveSkillValueDetailInfo.TypeValue unit) => unit switch
    {
        PassiveSkillValueDetailInfo.TypeValue.Percent => Terms.Get("MountPetDetail/SkillUnitPercent"),
        PassiveSkillValueDetailInfo.TypeValue.Second => " " + Terms.Get("MountPetDetail/SkillUnitSec"),
        _ => "",
    };

    private static string Stat(string name, float value, string unit)
    {
        string number = value >= 1000 ? AbbrevationUtility.AbbreviateAmount((int)value) : value.ToString("0.##", CultureInfo.InvariantCulture);
        return $"{Markup.Aside(Terms.Get(name))}  {number}{unit}";
    }

    private void Show(Picture icon, string name, string kind, string info, string stat)
    {
        imageIcon.Picture = icon;
        textName.Content = kind == "" ? name : $"{name}  {Markup.Aside(kind)}";
        textInfo.Content = info;
        textStat.Content = stat;
    }

    private void ShowLock(int stars)
    {
        panelLock.Active = stars > 0;
        textStat.Object.Active = stars == 0;
        textStars.Content = stars.ToString(CultureInfo.InvariantCulture);
        imageIcon.Color = Color.White.Faded(stars > 0 ? lockedAlpha : 1);
    }
}
