namespace Cindertide.Game;

public enum ExcuteType
{
    None,
    ResetOnNewDay,
    SpecificTime,
}

/// <summary>Gifts that come again and again for a while.</summary>
public class CronJobData
{
    /// <summary>With the day it names each run.</summary>
    public string JobId;

    public ExcuteType ExcuteType;
    public DateTime StartDate;
    public DateTime ExpiredDate;
    public DateTime NextTask;
    public bool IsActive;

    /// <summary>What each run gives.</summary>
    public List<WSItemNum> listRewards = [];

    /// <summary>The premium card that brought it.</summary>
    public string ExtentData;
}
