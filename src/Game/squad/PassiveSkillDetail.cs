namespace Cindertide.Game;

/// <summary>A lasting skill of one ship or drone as the player has it.</summary>
public class PassiveSkillDetail : HostSkill<IPassiveSkillInfo>
{
    /// <summary>Soul stones from each level to the next one.</summary>
    private static readonly int[] prices = [0, 10, 20, 50, 100];

    public enum TypeHost
    {
        pet,
        mount,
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

    /// <summary>Below 0 where no level follows.</summary>
    public int numSoulStonesNeedToUpdgradePassiveSkill => level >= 0 && level < prices.Length ? prices[level] : -1;

    /// <summary>A ship's skill, for soul stones alone. The caller saves. <see cref="MountDetail.UpgradePassiveSkill"/> is what the hangar offers.</summary>
    public void Upgrade(MountDetail ship, Action<UpgradePassiveSkillStatus>? result = null)
    {
        int price = numSoulStonesNeedToUpdgradePassiveSkill;
        var status = typeHost == TypeHost.pet || myInfo == null ? UpgradePassiveSkillStatus.Unknown
            : !unLocked ? UpgradePassiveSkillStatus.NotBeUnlocked
            : IsMaxLevel() || price < 0 ? UpgradePassiveSkillStatus.MaxLevel
            : ship.soulStone < price ? UpgradePassiveSkillStatus.NotEnoughSoulStone
            : UpgradePassiveSkillStatus.Successful;
        if (status != UpgradePassiveSkillStatus.Successful)
        {
            result?.Invoke(status);
            return;
        }
        ship.soulStone -= price;
        CalculateDps.Record();
        level++;
        result?.Invoke(status);
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>Null without a description.</summary>
    public PassiveSkillValueDetailInfo? ShowValueDetail() => myInfo?.GetMainValueDetail(level);

    protected override IPassiveSkillInfo? FindInfo() => typeHost == TypeHost.pet
        ? DOListPetPassiveSkill.Instance.GetPetPassiveSkillInfo(myType)
        : DOListShip.Instance.GetMountInfo(mountType)?.passiveSkill?.skillsInfo.Find(skill => skill.info?.myType == myType)?.info;
}
