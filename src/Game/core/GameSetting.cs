using System.Diagnostics;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum GamePlayMode
{
    None = -1,
    Endless = 0,
    Tutorial = 1,
    InterChange = 2,
    ElementalLand = 3,
    SurvivalDodging = 4,
    StoryMode = 5,
    TowerOfTrials = 6,
    TourDeSky = 7,
    ShipDungeon = 8,
    TestGamePlay = 9,
    SubmarineVolcano = 50,
    Expeditionary = 51,
    SubStoryMap = 52,
}

/// <summary>What this run of the program plays at the moment. Nothing of it is saved.</summary>
public static class GameSetting
{
    /// <summary>The category of a map.</summary>
    public enum EGameCategory
    {
        Normal = 0,
        GoldRush = 1,
        SaveHostage = 2,
        SubStoryMap = 100,
    }

    private sealed class State
    {
        public Action? OnChangePositionButtonSkill;
        public bool TestDropToken;
        public bool CheatingUpgrades;
        public bool ShowDebugDmg;
        public bool ExplainsHits;
        public bool OffersOpenUnasked;
        public bool IsTestMode;
        public int ForcedWheelPlace = -1;
        public long CheatLeagueEndTime;
        public Stopwatch EnterLevelStopWatch;
        public GamePlayMode GamePlayMode = GamePlayMode.Endless;
        public bool IsDemoShip;
        public bool IsDemoShipEvent;
        public int CurrentMapExpedition = -1;
        public int ParentOfExtraSubmarineMapId = -1;
        public int WinStreak;
        public int LoseStreak;
    }

    public const int DemoShipLevel = 13;

    public const int DemoNumSkills = 3;

    /// <summary>Seconds between the extra waves of a demo battle.</summary>
    public const int DemoTimGenChest = 5;

    private static State Now => World.Current.Get<State>();

    /// <summary>Battles were begun by a developer, and lead back to where that was.</summary>
    public static bool isTestMode { get => Now.IsTestMode; set => Now.IsTestMode = value; }

    /// <summary>Raised when the player moves the battle's skill button in the settings.</summary>
    public static event Action OnChangePositionButtonSkill
    {
        add => Now.OnChangePositionButtonSkill += value;
        remove => Now.OnChangePositionButtonSkill -= value;
    }

    /// <summary>Dying enemies drop tokens in every mode, as they do in the Deep Forge.</summary>
    public static bool TestDropToken { get => Now.TestDropToken; set => Now.TestDropToken = value; }

    /// <summary>Gear gains a level nearly every time.</summary>
    public static bool isCheatingEquipmentRateUpgrade { get => Now.CheatingUpgrades; set => Now.CheatingUpgrades = value; }

    /// <summary>Every single hit on an enemy shows what it cost.</summary>
    public static bool ShowDebugDmg { get => Now.ShowDebugDmg; set => Now.ShowDebugDmg = value; }

    /// <summary>Battles also explain the first hit that an element makes stronger, and the first that it makes weaker.</summary>
    public static bool ExplainsHits { get => Now.ExplainsHits; set => Now.ExplainsHits = value; }

    /// <summary>New special offers open by themselves at home.</summary>
    public static bool OffersOpenUnasked { get => Now.OffersOpenUnasked; set => Now.OffersOpenUnasked = value; }

    /// <summary>Where the lucky wheel stops; -1 for where chance wants it.</summary>
    public static int ForcedWheelPlace { get => Now.ForcedWheelPlace; set => Now.ForcedWheelPlace = value; }

    /// <summary>When the season ends that a developer has named, whatever the service says; 0 asks that.</summary>
    public static long cheatLeagueEndTime { get => Now.CheatLeagueEndTime; set => Now.CheatLeagueEndTime = value; }

    public static Stopwatch enterLevelStopWatch { get => Now.EnterLevelStopWatch; set => Now.EnterLevelStopWatch = value; }

    /// <summary>Keeps its last value after a battle, so that the home screen knows which mode just ended.</summary>
    public static GamePlayMode gamePlayMode
    {
        get => Now.GamePlayMode;
        set
        {
            Now.GamePlayMode = value;
            TallyHiveController.Instance?.SetProperty("mode_current", value.ToString());
        }
    }

    /// <summary>A battle with a borrowed ship: it leaves missions, scores and items untouched.</summary>
    public static bool IsDemoShip { get => Now.IsDemoShip; set => Now.IsDemoShip = value; }

    public static bool IsDemoShipEvent { get => Now.IsDemoShipEvent; set => Now.IsDemoShipEvent = value; }

    public static int CurrentMapExpedition { get => Now.CurrentMapExpedition; set => Now.CurrentMapExpedition = value; }

    public static int ParentOfExtraSubmarineMapId { get => Now.ParentOfExtraSubmarineMapId; set => Now.ParentOfExtraSubmarineMapId = value; }

    public static int WinStreakStoryMode
    {
        get => Now.WinStreak;
        set
        {
            Now.WinStreak = value;
            ReportStreak("win_streak", value);
        }
    }

    public static int LoseStreakStoryMode
    {
        get => Now.LoseStreak;
        set
        {
            Now.LoseStreak = value;
            ReportStreak("lose_streak", value);
        }
    }

    /// <summary>A main map of the story.</summary>
    public static bool IsPlayingStoryMode() => BattleMode.Current is { IsStory: true, IsExtraStage: false };

    public static bool IsPlayingStoryExtraStage() => BattleMode.Current.IsExtraStage;

    public static void FireOnChangePositionButtonSkill() => Now.OnChangePositionButtonSkill?.Invoke();

    private static void ReportStreak(string property, int value)
    {
        if (value >= 1)
            TallyHiveController.Instance?.SetProperty(property, value);
    }
}
