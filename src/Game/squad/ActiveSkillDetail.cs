namespace Cindertide.Game;

/// <summary>A ship's special skill as the player has it.</summary>
public class ActiveSkillDetail : HostSkill<IActiveSkillInfo>
{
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

    public ActiveSkillDetail()
    {
    }

    public ActiveSkillDetail(IMountInfo? mountInfo, IActiveSkillInfo info, int levelCanBeUnlocked)
    {
        mountType = mountInfo!.mountType;
        myType = info.myType;
        levelMax = info.levelMax;
        this.levelCanBeUnlocked = levelCanBeUnlocked;
    }

    /// <summary>The numbers of the skill's level. A level that the skill no longer has counts as its last.</summary>
    public ActiveSkillLevel? levelInfo => myInfo?.GetLevel(Math.Min(level, myInfo.levelMax));

    /// <summary>Becomes another skill and keeps what the player has reached.</summary>
    public void OverrideSkillInfo(IActiveSkillInfo? newSkill)
    {
        _myInfo = newSkill;
        myType = newSkill!.myType;
        levelMax = newSkill.levelMax;
    }

    /// <summary>For nothing. The caller saves. <see cref="MountDetail.UpgradeActiveSkill"/> is what the hangar offers.</summary>
    public void Upgrade(Action<UpgradeActiveSkillStatus>? result = null)
    {
        var status = myInfo == null ? UpgradeActiveSkillStatus.Unknown
            : !unLocked ? UpgradeActiveSkillStatus.NotBeUnlocked
            : IsMaxLevel() ? UpgradeActiveSkillStatus.MaxLevel
            : UpgradeActiveSkillStatus.Successful;
        if (status != UpgradeActiveSkillStatus.Successful)
        {
            result?.Invoke(status);
            return;
        }
        CalculateDps.Record();
        level++;
        result?.Invoke(status);
        CalculateDps.CheckUpdate(false, true);
    }

    /// <summary>The damage of one use, or null without a description.</summary>
    public ActiveSkillValueDetailInfo? ShowValueDetail(MountDetail mountDetail) => myInfo?.GetMainValueDetail(level, mountDetail);

    protected override IActiveSkillInfo? FindInfo() =>
        DOListShip.Instance.GetMountInfo(mountType)?.activeSkill?.skillsInfo.Find(skill => skill.info?.myType == myType)?.info;
}
