namespace Cindertide.Game;

// The settings and marks that belong to no section, in the order in which they are saved.
public partial class DataManager
{
    /// <summary>Of the battle that is played.</summary>
    [NotSaved] public string gameId;

    [NotSaved] public ScreenID nextScreenID;
    [NotSaved] public string promptIap;
    [NotSaved] public bool hasNewVersion;
    [NotSaved] public bool hasForceUpdate;
    [NotSaved] public float startGameTime;
    [NotSaved] public DateTime startGameDateTime;

    // The last battle's result, until the home scene has shown it.
    [NotSaved] public DataSubmitScoreEndlessMode? dataSubmitScoreEndlessMode;
    [NotSaved] public DataSubmitScoreStoryMode? dataSubmitScoreStoryMode;
    [NotSaved] public DataSubmitScoreTowerOfTrials? dataSubmitScoreTowerOfTrials;
    [NotSaved] public DataSubmitScoreSubmarineVolcano? dataSubmitScoreSubmarineVolcano;
    [NotSaved] public DataSubmitScoreExpedition? dataSubmitScoreExpedition;
    [NotSaved] public DataSubmitScoreDungeonEvent? dataSubmitScoreDungeonEvent;
    [NotSaved] public DataSubmitScoreDungeonMode? dataSubmitScoreShipDungeonV2;

    [NotSaved] public bool achievementDataDirty = true;
    [NotSaved] public bool showedRegister;
    [NotSaved] public bool isEndlessModeUnlocked;

    /// <summary>Of a level reached in battle, until the home screen has shown them.</summary>
    public List<StackableItemData> tmpLevelUpRewards = [];

    /// <summary>Those of earlier levels, which were paid because the next level came before home: they are told together.</summary>
    [NotSaved] public List<StackableItemData> paidLevelUpRewards = [];

    /// <summary>Home has still to celebrate it, paid or not.</summary>
    public bool HasUntoldLevel => tmpLevelUpRewards.Count + paidLevelUpRewards.Count > 0;

    /// <summary>Of the files beside this one, when it was written: see <see cref="StorageHelper.SaveChanged"/>.</summary>
    public Dictionary<string, string> storageStates = [];

    public float musicVolume = 1;
    public float soundVolume = 1;
    public PositionOfButtonSkillInGame positionOfButtonSkillInGame = PositionOfButtonSkillInGame.MiddleLeft;

    /// <summary>How far the ship goes for a way of the finger.</summary>
    public float sensitivity = 1.5f;

    public bool canUseForceTouchForIOS;

    /// <summary>A second finger, wherever it taps, fires the special skill.</summary>
    public bool canUseDoubleFinger = true;

    /// <summary>60 frames a second instead of 30.</summary>
    public bool isHighFPS = true;

    public int currentDialogStoryMode;
    public bool isPayingUser;
    public bool forceShowBanner;

    /// <summary>Endless mode, in the current week of the league.</summary>
    public float bestScoreInWeek2;

    public WSLeaderBoardItem? cachedBestTeam;
    private LeaderboardDataV2 _leaderboardDataV2;
    public bool didShowTreasureHuntTutorial;
    public bool didShowDialogueFirstTimeFailedInStoryMode;
    public bool didShowDialogueIntroduceStarterMission;
    public bool needShowEndlessModeTutorial;
    public bool didOpenDungeon;
    public bool didOpenTowerOfTrials;
    public bool didShowLeagueModeTutorialThroughStarter;
    private RemindRatingData _remindRatingData;
    public BattleDefaultTab battleDefaultTab;
    public int totalBattleEnter;
    private List<CommunityProgress> _communityProgress;
    public int loginCount;
    public int todayGamePlayCount;

    /// <summary>Seconds of battle today.</summary>
    public int TimePlayBattleInDay;

    public bool dungeon_first_start;

    /// <summary>See <see cref="IsFirstBattleAhead"/>.</summary>
    public FirstSteps firstSteps;

    public StepByStepTutorialStageV2 stepByStepTutorialStageV2;
    public DateTime lastLogedInDateByServerTime;

    /// <summary>Far days that a wrong clock has brought once, and that the calendar has given back since.</summary>
    public List<DateTime> daysGivenBack = [];

    /// <summary>A day at midnight; a later one starts the daily work.</summary>
    public DateTime lastLogedInDate;

    /// <summary>The last day that was known for sure, and how many days began for the player since then.</summary>
    public DateTime settledDate;

    public int daysSinceSettled;

    /// <summary>Nobody has told the date since this game began: its clock can have been behind all the time.</summary>
    public bool isDateDoubtful;

    /// <summary>The end of the visit before this run.</summary>
    [NotSaved] public DateTime leftAt;

    /// <summary>When the player was seen here, as far as that is noted: of a program that was killed only the day.</summary>
    public DateTime LastMoment => lastLogedInDate > playerData.lastLostFocusTime ? lastLogedInDate : playerData.lastLostFocusTime;

    /// <summary>Of the last copy of this very game where its copies lie now. Another account or folder has none yet.</summary>
    public DateTime lastSaveTime;

    /// <summary>The moments of the last copies that this game has made or seen, wherever they lie: another one may take their place.</summary>
    public List<DateTime> knownCopies = [];

    public DateTime lastDateOnline;
    public float timezoneOffset;
    public List<int> featuredMonsters = [];
    public int rewardVersion;
    public DateTime lastReceiveEndSeasonReward;

    /// <summary>Battles since the last interstitial.</summary>
    public int countGamePlayToShowVideoAds;

    public DateTime nextSeasonPassDate;

    /// <summary>The pass that ended last, and when: it goes on if the clock was ahead.</summary>
    private SeasonPassData? endedSeasonPass;

    private DateTime endOfEndedSeasonPass;

    /// <summary>Those before it. Who knows the date has none.</summary>
    private List<EndedSeason> earlierSeasons = [];

    public bool needTrackLifeTimeSpent;

    /// <summary>Seconds played.</summary>
    public int timeSpentInSecond;

    public List<ShopItemTracker> ShopItemTrackers = [];
    public int saveVersionCode;

    /// <summary>A newer version has played on it, and may again.</summary>
    public bool IsOfNewerVersion => saveVersionCode > LATEST_VERSION_CODE;

    public bool isOldUserAndNotApplyGachawheel;

    public bool IsPayingUser
    {
        get => isPayingUser;
        set
        {
            isPayingUser = value;
            TallyHiveController.Instance.SetProperty("is_iap_user", value ? 1 : 0);
        }
    }

    /// <summary>As the operators' tables name the player's kind.</summary>
    public string userType => isPayingUser ? "paid" : "non-paid";

    /// <summary>Its gold, its egg and its skills are still to come. Who has won a map without it needs none of them.</summary>
    public bool IsFirstBattleAhead => firstSteps != FirstSteps.Done && storyModeData.currentMap == 0;

    public bool didFinishedTutorial => stepByStepTutorialStageV2 == StepByStepTutorialStageV2.None;

    public bool isInGamePlayTutorial => stepByStepTutorialStageV2 is StepByStepTutorialStageV2.PlayStage1_1 or StepByStepTutorialStageV2.PlayStage1_2;

    public void ChangeToNextTutorialStage() => stepByStepTutorialStageV2++;
}
