namespace Cindertide.Game;

/// <summary>A lasting skill of one ship or drone as the player has it.</summary>
public class PassiveSkillDetail : HostSkill<IPassiveSkillInfo>
{
    public enum TypeHost
    {
        pet,
        mount,
    }

    public TypeHost typeHost;
    public IPassiveSkillInfo.Type myType;

    /// <summary>Of a ship's skill.</summary>
    public IMountInfo.MountType mountType;

    /// <summary>Of a drone's skill.</summary>
    public string petID;

    public PassiveSkillDetail()
    {
    }

    /// <summary>A ship's skill, still locked.</summary>
    public PassiveSkillDetail(IMountInfo? ship, IPassiveSkillInfo info, int levelCanBeUnlocked)
    {
        typeHost = TypeHost.mount;
        mountType = ship!.mountType;
        myType = info.myType;
        levelMax = info.levelMax;
        this.levelCanBeUnlocked = levelCanBeUnlocked;
    }

    /// <summary>A drone's skill, still locked.</summary>
    public PassiveSkillDetail(string petID, IPassiveSkillInfo info, int levelCanBeUnlocked)
    {
        typeHost = TypeHost.pet;
        this.petID = petID;
        myType = info.myType;
        levelMax = info.levelMax;
        this.levelCanBeUnlocked = levelCanBeUnlocked;
    }

    /// <summary>A skill that the drone has learnt. The description is looked up where none is given.</summary>
    public PassiveSkillDetail(string petID, WSPassiveSkillDetail skill, int index, IPassiveSkillInfo? info = null)
    {
        typeHost = TypeHost.pet;
        this.petID = petID;
        myType = skill.type;
        level = skill.level;
        levelCanBeUnlocked = 1;
        unLocked = true;
        myIndex = index;
        _myInfo = info;
        levelMax = myInfo?.levelMax ?? level;
    }

    /// <summary>The numbers of the skill's level. A level that the skill no longer has counts as its last.</summary>
    public PassiveSkillLevel? levelInfo => myInfo?.GetLevel(Math.Min(level, myInfo.levelMax));

    public void ForceSetMyInfo(IPassiveSkillInfo info) => _myInfo = info;

    /// <summary>Becomes another skill and keeps what the player has reached.</summary>
    public void OverrideSkillInfo(IPassiveSkillInfo info)
    {
        _myInfo = info;
        myType = info.myType;
        levelMax = info.levelMax;
    }

    /// <summary>Becomes another skill at its first level.</summary>
    public void Reroll(IPassiveSkillInfo.Type type)
    {
        myType = type;
        _myInfo = null;
        level = 1;
        levelMax = myInfo?.levelMax ?? level;
    }

    /// <summary>Null without a description.</summary>
    public PassiveSkillValueDetailInfo? ShowValueDetail() => myInfo?.GetMainValueDetail(level);

    protected override IPassiveSkillInfo? FindInfo() => typeHost == TypeHost.pet
        ? DOListPetPassiveSkill.Instance.GetPetPassiveSkillInfo(myType)
        : DOListShip.Instance.GetMountInfo(mountType)?.passiveSkill?.skillsInfo.Find(skill => skill.info?.myType == myType)?.info;
}
