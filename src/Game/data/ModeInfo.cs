using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The rules of the endless mode.</summary>
public class EndlessModeInfo
{
    /// <summary>Stamina for one battle.</summary>
    public int energyCost = 5;

    public int limitNumberOfVideoAdsRevive;
    public int limitTimeUseDiamondRevive;
    public int limitNumberOfFreeRevive;

    // While a mission asks for this monster, it comes more often up to a stage.
    public int monster21OverrideWeightForMission;
    public int monster21OverrideStageIndexLimit;

    public List<int> diamondNeedToRevive = [];
    public DailyBattleGiftBoxInfo dailyBattleGiftBoxInfo = new();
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
