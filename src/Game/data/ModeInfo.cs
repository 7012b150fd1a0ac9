using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The rules of the endless mode.</summary>
public class EndlessModeInfo
{
    public int limitNumberOfVideoAdsRevive;
    public int limitTimeUseDiamondRevive;
    public int limitNumberOfFreeRevive;

    // While a mission asks for this monster, it comes more often up to a stage.
    public int monster21OverrideWeightForMission;
    public int monster21OverrideStageIndexLimit;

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

    /// <summary>Share of the hit points.</summary>
    public RandomValue _hpTriggerAngry = new(), _hpTriggerAngryAgain = new();

    public RandomValue _angryThreshold = new(), _angryDuration = new();
    public RandomValue _angryMoveSpeed = new(), _angryAtkSpeed = new(), _angryBulletSpeed = new(), _animationSpeed = new();
    public int _minAtkLevel, _overwriteAtkLevel;
}

/// <summary>The prizes of event leaderboards and of the sky tour.</summary>
public class EventInfo
{
    public LeaderboardEventPrizeInfo eventPrizeInfo => Assets.Load<LeaderboardEventPrizeInfo>("DataObject/Leaderbroad/LeadboardEventPrizeInfo");
}
