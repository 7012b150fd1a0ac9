namespace Cindertide.Game;

/// <summary>A ship's or navy rank's bonus as the player has it.</summary>
public class BonusEffectDetail : HostGift<IBonusEffectInfo>
{
    public IBonusEffectInfo.Type myType;
    public IBonusEffectInfo.Target myTarget;

    /// <summary>None for a bonus of a navy rank.</summary>
    public IMountInfo.MountType mountType;

    public BonusEffectDetail()
    {
    }

    /// <summary>Of a navy rank.</summary>
    public BonusEffectDetail(IBonusEffectInfo info) => OverrideBonusInfo(info);

    public BonusEffectDetail(IMountInfo? mountInfo, IBonusEffectInfo info, int levelCanBeUnlocked) : this(info)
    {
        mountType = mountInfo!.mountType;
        this.levelCanBeUnlocked = levelCanBeUnlocked;
    }

    /// <summary>Becomes another effect; what was unlocked stays so.</summary>
    public void OverrideBonusInfo(IBonusEffectInfo newSkill)
    {
        _myInfo = newSkill;
        myType = newSkill.myType;
        myTarget = newSkill.myTarget;
    }

    protected override IBonusEffectInfo? FindInfo() => DOListShip.Instance.GetMountInfo(mountType)?.bonusEffectData?.effectsInfo
        .Find(effect => effect.info?.myType == myType && effect.info.myTarget == myTarget)?.info;
}
