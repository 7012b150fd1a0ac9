namespace Cindertide.Game;

/// <summary>A ship's special skill as the player has it.</summary>
public partial class ActiveSkillDetail
{
    public enum UnlockActiveSkillStatus
    {
        Already,
        NotEnoughLevel,
        Successful,
        Unknown,
    }

    public enum UpgradeActiveSkillStatus
    {
        NotBeUnlocked,
        NotEnoughLevel,
        MaxLevel,
        Successful,
        Unknown,
    }

    public IActiveSkillInfo.Type myType;
    public IMountInfo.MountType mountType;
    public int level = 1;
    public int levelMax;

    /// <summary>Stars of the ship.</summary>
    public int levelCanBeUnlocked;

    public bool unLocked;
    public int myIndex;

    [NotSaved] private IActiveSkillInfo _myInfo;
}

/// <summary>A lasting skill of one ship or drone as the player has it.</summary>
public partial class PassiveSkillDetail
{
    public enum TypeHost
    {
        pet,
        mount,
    }

    public enum UnlockPassiveSkillStatus
    {
        Already,
        NotEnoughLevel,
        Successful,
        Unknown,
    }

    public enum UpgradePassiveSkillStatus
    {
        NotBeUnlocked,
        NotEnoughSoulStone,
        NotEnoughDiamond,
        MaxLevel,
        Successful,
        Unknown,
    }

    public TypeHost typeHost;
    public IPassiveSkillInfo.Type myType;

    /// <summary>Of a ship's skill.</summary>
    public IMountInfo.MountType mountType;

    /// <summary>Of a drone's skill.</summary>
    public string petID;

    public int level = 1;
    public int levelMax;

    /// <summary>Stars of the host.</summary>
    public int levelCanBeUnlocked;

    public bool unLocked;

    /// <summary>As the host counts its skills.</summary>
    public int myIndex;

    [NotSaved] private IPassiveSkillInfo _myInfo;
}

/// <summary>A ship's or navy rank's bonus as the player has it.</summary>
public partial class BonusEffectDetail
{
    public enum UnlockBonusEffectStatus
    {
        Already,
        NotEnoughLevel,
        Successful,
        Unknown,
    }

    public IBonusEffectInfo.Type myType;
    public IBonusEffectInfo.Target myTarget;

    /// <summary>None for a bonus of a navy rank.</summary>
    public IMountInfo.MountType mountType;

    /// <summary>Stars of the ship.</summary>
    public int levelCanBeUnlocked;

    public bool unLocked;

    [NotSaved] private IBonusEffectInfo _myInfo;
}
