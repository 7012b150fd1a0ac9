using Cindertide.Engine;

namespace Cindertide.Game;

public enum UnlockStatus
{
    Already,
    NotEnoughLevel,
    Successful,
    Unknown,
}

/// <summary>A skill or effect that a ship or drone gets with its stars, as the player has it.</summary>
public abstract class HostGift<TInfo> where TInfo : DataAsset
{
    /// <summary>Stars of the host.</summary>
    public int levelCanBeUnlocked;

    public bool unLocked;

    [NotSaved] protected TInfo? _myInfo;

    /// <summary>Null when the catalogues no longer have it.</summary>
    public TInfo? myInfo => _myInfo ??= FindInfo();

    public bool CanUnlock(int levelEvolution, Action<UnlockStatus>? result = null)
    {
        var status = myInfo == null ? UnlockStatus.Unknown
            : unLocked ? UnlockStatus.Already
            : levelEvolution >= levelCanBeUnlocked ? UnlockStatus.Successful
            : UnlockStatus.NotEnoughLevel;
        result?.Invoke(status);
        return status == UnlockStatus.Successful;
    }

    public void Unlock(int levelEvolution, Action<UnlockStatus>? result = null)
    {
        var status = UnlockStatus.Unknown;
        unLocked |= CanUnlock(levelEvolution, found => status = found);
        result?.Invoke(status);
    }

    /// <summary>Whatever the stars.</summary>
    public void ForcedUnlock() => unLocked = true;

    protected abstract TInfo? FindInfo();
}

/// <summary>A gift that has levels of its own.</summary>
public abstract class HostSkill<TInfo> : HostGift<TInfo> where TInfo : DataAsset
{
    public int level = 1;
    public int levelMax;

    /// <summary>As the host counts its skills; on a ship the special one is 0.</summary>
    public int myIndex;

    public bool IsMaxLevel() => level >= levelMax;

    public bool CanLevelUp() => unLocked && !IsMaxLevel();
}
