namespace Cindertide.Game;

public enum ENUM_COMMUNITY
{
    NONE,
    GROUP,
    FANPAGE,
    STUDIO,
}

/// <summary>A social channel that the player followed, and got the reward for.</summary>
public class CommunityProgress
{
    public ENUM_COMMUNITY type;
    public DateTime DateComplete;

    public CommunityProgress()
    {
    }

    public CommunityProgress(ENUM_COMMUNITY type, DateTime dateComplete)
    {
        this.type = type;
        DateComplete = dateComplete;
    }
}

/// <summary>Rewarded videos watched for one item of the shops.</summary>
public class ShopItemTracker
{
    public string UID;
    public int NumAdsWatched;
}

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

/// <summary>What the player's purchases brought, and which thresholds were reported.</summary>
public class PersonalizedData
{
    /// <summary>In US dollars.</summary>
    public double revenueGenerated;

    public List<string> accumulatedHistory = [];
}
