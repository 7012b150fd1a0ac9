namespace Cindertide.Game;

/// <summary>The rules of the endless mode.</summary>
public class EndlessModeInfo
{
    public int limitNumberOfVideoAdsRevive;
    public int limitTimeUseDiamondRevive;
    public int limitNumberOfFreeRevive;

    /// <summary>Of the monster with bombs in every third stage, while a mission of the week asks for them. All others have about 1.</summary>
    public int monster21OverrideWeightForMission;

    public List<int> diamondNeedToRevive = [];
    public DailyBattleGiftBoxInfo dailyBattleGiftBoxInfo = new();

    /// <summary>Stamina for a battle: more for players with better scores.</summary>
    public int energyCost => LeagueEnergyCost.GetFuelCost(DataManager.Instance.bestScoreInWeek2);
}

/// <summary>What a battle costs players whose best score of the week reaches this.</summary>
public class LeagueEnergyCost
{
    private const int Least = 3;

    public float score;
    public int fuelCost;

    public static int GetFuelCost(float currentScore) =>
        RemoteTables.Get<List<LeagueEnergyCost>>(FirebaseRemoteConfigKey.kLeagueEnergyCost).FindLast(row => row.score <= currentScore)?.fuelCost ?? Least;
}

/// <summary>The rules of the story's extra stages.</summary>
public class StoryExtraStageInfo
{
    public int maxRevive;
    public int maxShipHP = 1;
    public List<int> diamondNeedToRevive = [];
    public int limitNumberOfVideoAdsRevive;
    public int limitTimeUseDiamondRevive;
    public BossAngryConfig bossAngryConfig = new();
}

/// <summary>When a boss loses its temper, and what it can do then.</summary>
public class BossAngryConfig
{
    public bool _canAngry;

    /// <summary>Percent of its hit points, drawn once for each fight.</summary>
    public RandomValue _hpTriggerAngry = new(30, 40);

    /// <summary>Who has gained more than this percentage since the last time stays calm.</summary>
    public RandomValue _hpTriggerAngryAgain = new(3, 5);

    /// <summary>Seconds of calm after each time.</summary>
    public RandomValue _angryThreshold = new(2, 2);

    public RandomValue _angryDuration = new(5, 6);

    // Times as fast.
    public RandomValue _angryMoveSpeed = new(3, 5), _angryAtkSpeed = new(3, 5), _angryBulletSpeed = new(3, 5), _animationSpeed = new(1, 1.5f);

    /// <summary>A boss below it takes the other level for the rest of the fight; -1 for none.</summary>
    public int _minAtkLevel = -1;

    public int _overwriteAtkLevel;
}
