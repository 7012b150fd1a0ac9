using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of a ship's special skill.</summary>
public class IActiveSkillInfo : DataAsset
{
    public enum Type
    {
        Unknown,
        EmberClaw,
        GaleSlashes,
        FrostBurst,
        TriBlast,
        CharmBurst,
        MindStorm,
        GreatCrunch,
        FireLeviathan,
        CauldronBurst,
        MarchOfTheFlock,
    }

    public Picture spriteAvatar;
    public string myNameTerm = "";
    public string descriptionTerm = "";

    [PathOf<Template>]
    public string skillLauncherPath = "";

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<ActiveSkillLevel> levelInfo = [];

    public Type myType { get; set; }

    public int levelMax => levelInfo.Count;

    public string myName => Terms.Get(myNameTerm);

    public string description => Terms.Get(descriptionTerm);

    /// <summary>Null outside the levels that the skill has.</summary>
    public ActiveSkillLevel? GetLevel(int level) => level >= 1 && level <= levelInfo.Count ? levelInfo[level - 1] : null;

    /// <summary>The damage of one use. Level 0 tells the kind and the unit.</summary>
    public ActiveSkillValueDetailInfo GetMainValueDetail(int levelSkill, MountDetail? mountDetail)
    {
        var row = GetLevel(levelSkill);
        return new(ActiveSkillValueDetailInfo.TypeNameValue.ATK, ActiveSkillValueDetailInfo.TypeValue.Unit,
            row == null ? 0 : row.GetTotalDamagePerHit(mountDetail?.GrownLevel ?? 1) * row.numShotLoop);
    }
}

public class ActiveSkillLevel
{
    /// <summary>Seconds between two uses.</summary>
    public float cooldown;

    /// <summary>Hits of one use.</summary>
    public int numShotLoop;

    /// <summary>At ship level 1.</summary>
    public float basicDamagePerHit;

    /// <summary>Added for each further level that the ship has grown.</summary>
    public float percentDamageBonus;

    /// <summary>In whole points.</summary>
    public int GetTotalDamagePerHit(int levelOfMount) => (int)(basicDamagePerHit * (percentDamageBonus * (levelOfMount - 1) / 100 + 1));
}

/// <summary>A value of a special skill as the screens show it.</summary>
public record ActiveSkillValueDetailInfo(ActiveSkillValueDetailInfo.TypeNameValue typeNameValue, ActiveSkillValueDetailInfo.TypeValue typeValue, float value)
{
    public enum TypeNameValue
    {
        NONE,
        ATK,
    }

    public enum TypeValue
    {
        NONE,
        Unit,
    }
}

/// <summary>The special skills of a ship; the game gives each ship one.</summary>
public class ActiveSkillData : DataAsset
{
    public List<StackActiveSkillInfo> skillsInfo = [];
}

public class StackActiveSkillInfo : StackInfo<IActiveSkillInfo>;
