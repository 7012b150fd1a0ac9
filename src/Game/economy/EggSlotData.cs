namespace Cindertide.Game;

public enum EggStatus
{
    Empty,
    NewEgg,
    Hatching,
    Hatched,
}

/// <summary>A nest. One without a place in the <see cref="EggStoreData"/> is an egg for which there was none.</summary>
public class EggSlotData
{
    public EggStatus status;
    public ItemInfo.ItemID egg;

    /// <summary>The ship in use when the egg came.</summary>
    public IMountInfo.MountType mountType;

    /// <summary>Of the hatching.</summary>
    public DateTime endTime;

    /// <summary>Null while nothing lies here.</summary>
    public EggInfo? Info => status == EggStatus.Empty ? null : GameInformation.instance.GetEggInfo(egg);

    /// <summary>Seconds that an egg of its kind takes.</summary>
    public int HatchTime => GameInformation.instance.GetEggInfo(egg)?.hatchTime ?? 0;

    /// <summary>Of the hatching; all of it for an egg that has not begun.</summary>
    public int SecondsLeft => status switch
    {
        EggStatus.NewEgg => HatchTime,
        EggStatus.Hatching => (int)Math.Clamp(TimeLeft.Until(endTime).TotalSeconds, 0, int.MaxValue),
        _ => 0,
    };

    /// <summary>It is ready once its time has come.</summary>
    public void CheckTime()
    {
        if (status != EggStatus.Hatching || endTime > DateTimeHelper.Instance.GetTimeNow())
            return;
        status = EggStatus.Hatched;
        Announce();
    }

    /// <summary>The egg was opened, or thrown away.</summary>
    public void ResetData()
    {
        (status, mountType, endTime) = (EggStatus.Empty, IMountInfo.MountType.None, DateTimeHelper.Instance.GetTimeNow());
        Announce();
    }

    internal void Announce() => EventSystemServiceStatic.DispatchAll(GameConstant.OnOpenTimeBox);
}
