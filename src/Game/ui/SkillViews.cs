using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A skill of a ship as the screens show it, the special one like the others.</summary>
/// <param name="ValueAt">What it does at a level.</param>
public sealed record ShipSkillView(string Kind, Picture Icon, string Name, string About, int Level, string StatName, Func<int, string> ValueAt, Deal NextLevel)
{
    public static ShipSkillView Of(MountDetail ship, ActiveSkillDetail skill) => new(
        skill.myType.ToString(), skill.myInfo!.spriteAvatar, skill.myInfo.myName, skill.myInfo.description, skill.level, ActiveSkillView.GetMainStatName(skill),
        level => PassiveSkillView.Number(skill.myInfo.GetMainValueDetail(level, ship).value), ship.BetterSkill(skill));

    public static ShipSkillView Of(MountDetail ship, PassiveSkillDetail skill) => new(
        skill.myType.ToString(), skill.myInfo!.avatar, skill.myInfo.myName, skill.myInfo.description, skill.level, PassiveSkillView.GetMainStatName(ValueOn(ship, skill, skill.level)),
        level => PassiveSkillView.ValueOf(ValueOn(ship, skill, level)), ship.BetterSkill(skill));

    public static PassiveSkillValueDetailInfo ValueOn(MountDetail ship, PassiveSkillDetail skill, int level) => skill.myInfo!.GetMainValueDetailOnShip(level, ship.currentAtkPower);
}

/// <summary>What a ship's special skill does, in words.</summary>
public static class ActiveSkillView
{
    public static string GetMainStatName(ActiveSkillDetail skill) =>
        skill.myInfo!.GetMainValueDetail(0, null).typeNameValue == ActiveSkillValueDetailInfo.TypeNameValue.ATK ? Terms.Get("MountPetDetail/SkillStatDamage") : "";
}

/// <summary>What a passive skill does, in words.</summary>
public static class PassiveSkillView
{
    public static string GetMainStatName(PassiveSkillValueDetailInfo? value) => Terms.Get("MountPetDetail/" + value!.typeNameValue switch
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
        PassiveSkillValueDetailInfo.TypeValue.Second => Terms.Get("MountPetDetail/SkillUnitSec"),
        _ => "",
    };

    /// <summary>"12%".</summary>
    public static string ValueOf(PassiveSkillValueDetailInfo? value) => Number(value!.value) + GetMainStatUnit(value);

    /// <summary>"Critical chance 12%".</summary>
    public static string StatOf(PassiveSkillValueDetailInfo? value) => $"{Markup.Aside(GetMainStatName(value))}  {ValueOf(value)}";

    internal static string Number(float value) => value >= 1000 ? AbbrevationUtility.AbbreviateAmount((int)value) : value.ToString(value >= 100 ? "0" : "0.##", Terms.Culture);
}
