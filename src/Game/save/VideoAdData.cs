namespace Cindertide.Game;

/// <summary>How many rewarded videos of each kind were watched today, and when the next ones are due.</summary>
public class VideoAdData : IResetOnNewDay
{
    private bool isInitFirstTime;
    public int destroyedEggCount;
    public DateTime nextDestroyEggTime;
    public int earnedGoldCount;
    public DateTime nextEarnGoldTime;
    public int earnedDiamondCount;
    public DateTime nextEarnDiamondTime;
    public int earnedWingCount;
    public DateTime nextEarnWingTime;
    public int earnedFreeChestCount;
    public DateTime nextEarnFreeChestTime;
    public int earnedLuckyWheelCount;
    public DateTime nextEarnLuckyWheelTime;
    public int revivedFromAds;
    public int coinDropRVCount;
    public int piggyRVCount;
    public int piggyStageRVCount;
    public TimeSetData goldTimeSetData = new();
    public TimeSetData gemTimeSetData = new();

    public float destroyEggTimeLeft { set => nextDestroyEggTime = In(value); }

    public float earnWingTimeLeft { set => nextEarnWingTime = In(value); }

    public float earnFreeChestTimeLeft { set => nextEarnFreeChestTime = In(value); }

    public float earnLuckyWheelTimeLeft { set => nextEarnLuckyWheelTime = In(value); }

    private static VideoAdInfo Info => GameInformation.instance.videoAdInfo;

    /// <summary>Seconds that a new player waits for the first videos.</summary>
    private static int FirstDelay => RemoteTables.Read(FirebaseRemoteConfigKey.kDelayFirstViewReward, 120);

    public void InitData()
    {
        var first = In(FirstDelay);
        nextEarnGoldTime = nextEarnDiamondTime = nextEarnWingTime = nextEarnFreeChestTime = nextEarnLuckyWheelTime = first;
        goldTimeSetData = new();
        gemTimeSetData = new();
        isInitFirstTime = true;
        OnFetchRemoteConfigComplete();
    }

    /// <summary>Counts a video for gold and says when the next one is due.</summary>
    public void OnEarnedGold()
    {
        earnedGoldCount++;
        nextEarnGoldTime = In(goldTimeSetData.CountAndGetDelay(FirebaseRemoteConfigKey.kGoldTimeSetConfig, Info.DelayEarnGold));
    }

    /// <summary>Counts a video for diamonds and says when the next one is due.</summary>
    public void OnEarnedDiamond()
    {
        earnedDiamondCount++;
        nextEarnDiamondTime = In(gemTimeSetData.CountAndGetDelay(FirebaseRemoteConfigKey.kDiamondTimeSetConfig, Info.DelayEarnDiamond));
    }

    /// <summary>No wait is longer than it can have been made: a wrong clock may have set it.</summary>
    public void CheckAndFixDateTimeBug()
    {
        if (!isInitFirstTime)
        {
            InitData();
            return;
        }
        OnFetchRemoteConfigComplete();
        Limit(ref nextDestroyEggTime, Info.DelayEggDestroy);
        Limit(ref nextEarnDiamondTime, gemTimeSetData.delaySet);
        Limit(ref nextEarnGoldTime, goldTimeSetData.delaySet);
        Limit(ref nextEarnWingTime, Info.DelayEarnWing);
        Limit(ref nextEarnFreeChestTime, Info.DelayEarnFreeChest);
        Limit(ref nextEarnLuckyWheelTime, Info.DelayEarnLuckyWheel);
    }

    public void OnFetchRemoteConfigComplete()
    {
        (goldTimeSetData ??= new()).Bind(FirebaseRemoteConfigKey.kGoldTimeSetConfig);
        (gemTimeSetData ??= new()).Bind(FirebaseRemoteConfigKey.kDiamondTimeSetConfig);
    }

    public void ResetOnNewDay() =>
        destroyedEggCount = earnedGoldCount = earnedDiamondCount = earnedWingCount = earnedFreeChestCount = earnedLuckyWheelCount
            = revivedFromAds = coinDropRVCount = piggyRVCount = piggyStageRVCount = 0;

    private static DateTime In(float seconds) => DateTimeHelper.Instance.GetTimeNow().AddSeconds(seconds);

    private static void Limit(ref DateTime next, int delay)
    {
        var latest = In(Math.Max(delay, FirstDelay));
        if (next > latest)
            next = latest;
    }
}

/// <summary>Videos come in sets with a long pause after each.</summary>
public class TimeSetData
{
    public int earnedCount;
    public int maxEarnInSet;

    /// <summary>Seconds after a full set.</summary>
    public int delaySet;

    public void Bind(string key)
    {
        var rule = RemoteTables.Get<TimeSetInfo>(key);
        maxEarnInSet = rule.maxEarnInSet;
        delaySet = rule.resetTime;
    }

    /// <summary>Seconds until the next video.</summary>
    public int CountAndGetDelay(string key, int delayWithinSet)
    {
        Bind(key);
        earnedCount++;
        if (earnedCount < maxEarnInSet)
            return delayWithinSet;
        earnedCount = 0;
        return delaySet;
    }
}

public class TimeSetInfo
{
    public int maxEarnInSet;
    public int resetTime;
}
