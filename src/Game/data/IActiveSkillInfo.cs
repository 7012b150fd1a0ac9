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
    public string skillLauncherPath = "";

    /// <summary>Entry i belongs to level i + 1.</summary>
    public List<ActiveSkillLevel> levelInfo = [];

    public Type myType { get; set; }

    public int levelMax => levelInfo.Count;

    public string myName => Terms.Get(myNameTerm);

    public string description => Terms.Get(descriptionTerm);

    /// <summary>Null outside the levels that the skill has.</summary>
    public ActiveSkillLevel GetLevel(int level) => level >= 1 && level <= levelInfo.Count ? levelInfo[level - 1] : null;
}

public class ActiveSkillLevel
{
    /// <summary>Seconds between two uses.</summary>
    public float cooldown;

    /// <summary>Hits of one use.</summary>
    public int numShotLoop;

    /// <summary>At ship level 1.</summary>
    public float basicDamagePerHit;

    /// <summary>Added for each further ship level.</summary>
    public float percentDamageBonus;
}

/// <summary>The special skills of a ship; the game gives each ship one.</summary>
public class ActiveSkillData : DataAsset
{
    public List<StackActiveSkillInfo> skillsInfo = [];
}

public class StackActiveSkillInfo
{
    /// <summary>The stars that unlock it.</summary>
    public int levelEvolutionCanBeUnlocked;

    public IActiveSkillInfo info;

    /// <summary>A saved ship takes this skill at the same place, whatever it had.</summary>
    public bool overrideCurrent;
}
