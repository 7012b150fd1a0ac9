using Cindertide.Engine;

namespace Cindertide.Game;

// How a skill finds its description, is unlocked and changes.
public partial class PassiveSkillDetail
{
    public PassiveSkillDetail()
    {
    }

    /// <summary>A ship's skill, still locked.</summary>
    public PassiveSkillDetail(IMountInfo ship, IPassiveSkillInfo info, int levelCanBeUnlocked)
    {
        typeHost = TypeHost.mount;
        mountType = ship.mountType;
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
    public PassiveSkillDetail(string petID, WSPassiveSkillDetail skill, int index, IPassiveSkillInfo info = null)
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

    /// <summary>Null when the host's catalogue does not have the skill.</summary>
    public IPassiveSkillInfo myInfo => _myInfo ??= typeHost == TypeHost.pet
        ? DOListPetPassiveSkill.Instance.GetPetPassiveSkillInfo(myType)
        : DOListShip.Instance.GetMountInfo(mountType)?.passiveSkill?.skillsInfo.Find(skill => skill.info?.myType == myType)?.info;

    public void ForceSetMyInfo(IPassiveSkillInfo info) => _myInfo = info;

    /// <summary>Becomes another skill and keeps what the player has reached.</summary>
    public void OverrideSkillInfo(IPassiveSkillInfo info)
    {
        _myInfo = info;
        myType = info.myType;
        levelMax = info.levelMax;
    }

    public bool CanUnlock(int levelEvolution, Action<UnlockPassiveSkillStatus> result = null)
    {
        var status = myInfo == null ? UnlockPassiveSkillStatus.Unknown
            : unLocked ? UnlockPassiveSkillStatus.Already
            : levelEvolution >= levelCanBeUnlocked ? UnlockPassiveSkillStatus.Successful
            : UnlockPassiveSkillStatus.NotEnoughLevel;
        result?.Invoke(status);
        return status == UnlockPassiveSkillStatus.Successful;
    }

    public void Unlock(int levelEvolution, Action<UnlockPassiveSkillStatus> result = null) => CanUnlock(levelEvolution, status =>
    {
        unLocked |= status == UnlockPassiveSkillStatus.Successful;
        result?.Invoke(status);
    });

    public void ForcedUnlock() => unLocked = true;

    public bool IsMaxLevel() => level >= levelMax;

    public bool CanLevelUp() => unLocked && !IsMaxLevel();

    /// <summary>Becomes another skill at its first level.</summary>
    public void Reroll(IPassiveSkillInfo.Type type)
    {
        myType = type;
        _myInfo = null;
        level = 1;
        levelMax = myInfo?.levelMax ?? level;
    }

    /// <summary>Null without a description.</summary>
    public PassiveSkillValueDetailInfo ShowValueDetail() => myInfo?.GetMainValueDetail(level);
}
