using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a ship's special skill does in numbers, and what its next level takes.</summary>
public static class ActiveSkillView
{
    public static int GetSoulStoneAmountToUpgrade(ActiveSkillDetail skill) => MountData.SoulStoneNeedToUpgradeActiveSkill(skill.level);

    public static int GetGoldAmountToUpgrade(ActiveSkillDetail skill) => MountData.GoldNeedToUpgradeActiveSkill(skill.level);

    public static string GetMainStatName(ActiveSkillDetail skill) =>
        skill.myInfo.GetMainValueDetail(0, null).typeNameValue == ActiveSkillValueDetailInfo.TypeNameValue.ATK ? Terms.Get("MountPetDetail/SkillStatDamage") : "";

    public static string ValueOf(ActiveSkillValueDetailInfo value) => PassiveSkillView.Number(value.value);
}

/// <summary>What a passive skill does in numbers, and what its next level takes on a ship.</summary>
public static class PassiveSkillView
{
    public static int GetSoulStoneAmountToUpgrade(PassiveSkillDetail skill) => MountData.SoulStoneNeedToUpgradePassiveSkill(skill.level);

    public static int GetGoldAmountToUpgrade(PassiveSkillDetail skill) => MountData.GoldNeedToUpgradePassiveSkill(skill.level);

    public static string GetMainStatName(PassiveSkillValueDetailInfo value) => Terms.Get("MountPetDetail/" + value.typeNameValue switch
    {
        PassiveSkillValueDetailInfo.TypeNameValue.HP => "SkillStatHp",
        PassiveSkillValueDetailInfo.TypeNameValue.ATK_Speed or PassiveSkillValueDetailInfo.TypeNameValue.ATK_SpeedBonus => "SkillStatAtkSpeed",
        PassiveSkillValueDetailInfo.TypeNameValue.CRIT_Bonus => "SkillStatCritical",
        PassiveSkillValueDetailInfo.TypeNameValue.ATK_DamageLimit => "SkillStatDmgLimit",
        PassiveSkillValueDetailInfo.TypeNameValue.ExpBonusToPet => "SkillStatPetExp",
        PassiveSkillValueDetailInfo.TypeNameValue.GoldBonus => "SkillStatGold",
        PassiveSkillValueDetailInfo.TypeNameValue.ScoreBonus => "SkillStatScore",
        PassiveSkillValueDetailInfo.TypeNameValue.Rate or PassiveSkillValueDetailInfo.TypeNameValue.RateBonus => "SkillStatRate",
        PassiveSkillValueDetailInfo.TypeNameValue.Duration or PassiveSkillValueDetailInfo.TypeNameValue.DurationBonus => "SkillStatDuration",
        PassiveSkillValueDetailInfo.TypeNameValue.Cooldown => "SkillStatCooldown",
        _ => "SkillStatDamage",
    });

    public static string GetMainStatUnit(PassiveSkillValueDetailInfo value) => value.typeValue switch
    {
        PassiveSkillValueDetailInfo.TypeValue.Percent => Terms.Get("MountPetDetail/SkillUnitPercent"),
        PassiveSkillValueDetailInfo.TypeValue.Second => " " + Terms.Get("MountPetDetail/SkillUnitSec"),
        _ => "",
    };

    /// <summary>"12%".</summary>
    public static string ValueOf(PassiveSkillValueDetailInfo value) => Number(value.value) + GetMainStatUnit(value);

    /// <summary>"Critical chance 12%".</summary>
    public static string StatOf(PassiveSkillValueDetailInfo value) => $"{Markup.Aside(GetMainStatName(value))}  {ValueOf(value)}";

    internal static string Number(float value) => value >= 1000 ? AbbrevationUtility.AbbreviateAmount((int)value) : value.ToString("0.##", CultureInfo.InvariantCulture);
}
