using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of a passive skill of ships or drones: what it is called, what it is worth at each level.</summary>
public class IPassiveSkillInfo : DataAsset
{
    public enum Type
    {
        Unknown, Leadership, Fireball, DiagonalIce, HomingLeaves, EagleEyes, BossSharpshooter, SwiftHands, ExploitTheUnbenefitcal,
        ExploitTheWeak, GreatAmmunition, ElementalAbuse, BossFighter, ComboStrike, SteadyAim, Berserk, CloseCombat, Sharpshooter,
        InspiringCompanion, WanderingSouls, BodyDivision, Alchemy, QuickLearner, ElementSwitch, Medalist, TormentBoost, TormentExtender,
        TormentReimburser, TheGoldenFleece, ChainPower, ChainCrit, NearSight, BloodThirsty, SuddenDeath, WealthyMagic, QuickCooldown,
        Fearless, SpeedDose, CritDose, AttackStimulant, CritStimulant, SpeedStimulant, FirstTouch, FirstCrit, ThirdShot, ThirdCrit,
        BreakOut, Bleeding, ExtraGuns, SharkBite, SharkBite2, SharkHead, JadeTurtleShield, SharkHead2, DiagonalIce2, HomingLeaves2,
        Fireball2, IceBall, IceBall2, LeafBall1, LeafBall2, TurtleShieldTrail, WanderingSouls2, MeleeBlade, Chakram, JellyDance,
        JellyDance02, JellyBall, JellyBall02, DragonBall, DragonBall02, Brothercall, SkillMount17_01, SkillMount17_02,
        SkillMount18Samurai_01, SkillMount18Samurai_02, RotateKatana, SkillMount19Craw_01, SkillMount19Craw_02, SkillMount20Deer_01,
        SkillMount20Deer_02, BlizzWarden, SkillMount21Luna_01, SkillMount21Luna_02, DarkMoonMount21Luna, SkillMount22_01, SkillMount22_02,
        SuperSquadroneMount22Arcade, SkillMount23_01, SkillMount23_02, SuperSquadroneMount23Paladin,
    }

    /// <summary>How the shown value depends on the ship that has the skill.</summary>
    public enum ValueOnShip
    {
        /// <summary>The value of the level, on drones as well.</summary>
        Same,

        /// <summary>A percentage of the ship's attack power.</summary>
        ShareOfAttack,

        /// <summary>The value of the level, but only on a ship.</summary>
        ShipOnly,
    }

    [PathOf<Picture>]
    public string pathAvatar = "";

    public string myNameTerm = "";
    public string descriptionTerm = "";

    /// <summary>The template that the battle makes for the skill; empty for those that only raise values.</summary>
    [PathOf<Template>]
    public string skillLauncherPath = "";

    public PassiveSkillValueDetailInfo.TypeNameValue valueKind;
    public PassiveSkillValueDetailInfo.TypeValue valueUnit;

    public ValueOnShip valueOnShip;

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<PassiveSkillLevel> levelInfo = [];

    public Type myType { get; set; }

    public int levelMax => levelInfo.Count;

    public Picture avatar => Assets.Load<Picture>(pathAvatar)!;

    public string myName => Terms.Get(myNameTerm);

    public string description => Terms.Get(descriptionTerm);

    /// <summary>Null outside the levels that the skill has.</summary>
    public PassiveSkillLevel? GetLevel(int level) => level >= 1 && level <= levelInfo.Count ? levelInfo[level - 1] : null;

    /// <summary>Without a host. Level 0 tells the kind and the unit.</summary>
    public PassiveSkillValueDetailInfo GetMainValueDetail(int level) =>
        new(valueKind, valueUnit, valueOnShip == ValueOnShip.Same ? GetLevel(level)?.value ?? 0 : 0);

    public PassiveSkillValueDetailInfo GetMainValueDetailOnShip(int level, float attackPower)
    {
        float value = GetLevel(level)?.value ?? 0;
        return new(valueKind, valueUnit, valueOnShip == ValueOnShip.ShareOfAttack ? attackPower * value / 100 : value);
    }
}

/// <summary>One level of a passive skill. Each skill uses the numbers that it needs.</summary>
public class PassiveSkillLevel
{
    /// <summary>What the skill gives at this level, in its own unit. Skills that shoot: percent of the host's damage.</summary>
    public float value;

    /// <summary>What a skill that works for a while gives meanwhile, or each step of one that builds up. In percent, or in the unit of the value.</summary>
    public float bonus;

    /// <summary>The most that a growing bonus can reach.</summary>
    public float limit;

    /// <summary>Shots or uses a second.</summary>
    public float atkSpeed;

    /// <summary>Seconds.</summary>
    public float cooldown;

    /// <summary>How it fires at this level, where that is not the same at all levels.</summary>
    public SkillVolley? volley;

    public float TurnsPerSecond => cooldown > 0 ? 1 / cooldown : atkSpeed;
}

/// <summary>What a level changes about the shots of a skill. 0 leaves it as it stands in the weapon's line.</summary>
public class SkillVolley
{
    /// <summary>Seconds for which what it sends round the ship circles.</summary>
    public float lasts;

    /// <summary>Shots of a turn from each gun: side by side, and one row after the other. They share the damage.</summary>
    public int count;

    public int rows;

    /// <summary>Units a second; degrees for what circles.</summary>
    public float speed;

    /// <summary>Of the ring that opens around the ship. Each of them fires.</summary>
    public int lights;
}

/// <summary>A value of a skill as the screens show it.</summary>
public record PassiveSkillValueDetailInfo(PassiveSkillValueDetailInfo.TypeNameValue typeNameValue, PassiveSkillValueDetailInfo.TypeValue typeValue, float value)
{
    public enum TypeNameValue
    {
        NONE, HP, ATK_Damage, ATK_Speed, ATK_DamageBonus, ATK_SpeedBonus, ATK_DamageBonusToPet, CRIT_Bonus, ATK_DamageLimit,
        ExpBonusToPet, GoldBonus, ScoreBonus, Rate, RateBonus, Duration, DurationBonus, Cooldown,
    }

    public enum TypeValue
    {
        NONE,
        Unit,
        Percent,
        Second,
    }
}

/// <summary>The passive skills of a ship.</summary>
public class PassiveSkillData : DataAsset
{
    public List<StackPassiveSkillInfo> skillsInfo = [];
}

public class StackPassiveSkillInfo : StackInfo<IPassiveSkillInfo>;
