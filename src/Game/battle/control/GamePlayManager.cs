using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The one manager of a battle: installs everything in a fixed order, holds the battle's state and tally, and leads every
/// actor to every other. It exists from the creation of the battle's scene to its end.
/// </summary>
public partial class GamePlayManager : Component, IShownWhenReady
{
    public enum State
    {
        none,

        /// <summary>Consumables can be chosen until the first touch.</summary>
        buyConsumableItem,

        play,
        endgame,
    }

    public enum SubState
    {
        none,
        pause,
        changeMount,
    }

    private sealed class Statics
    {
        public bool HideAllEnemyHPBar;
    }

    /// <summary>Seconds that a gun's super level lasts.</summary>
    public const float GeneralOverClockTime = 5;

    /// <summary>Charges of the special skill that every battle begins with.</summary>
    private const int SpecialSkillsAtStart = 1;

    /// <summary>Seconds from the first touch to the first wave.</summary>
    private const float TimeToFirstWave = 1;

    protected const string backKey = "GamePlayManager_OpenPauseScreen";

    public State currentState;
    public SubState currentSubState;

    /// <summary>Rules that this scene brings itself. Those of all other modes are read when they are needed.</summary>
    public Dictionary<GamePlayMode, GamePlayModeInfo> modeInfos = [];

    // One of the parts that run the battle.
    public PlayerManager playerManager;
    public WaveManager waveManager;
    public BackgroundManager backgroundManager;
    public CloudController cloudController;
    public EffectManager effectManager;
    public ExplosionManager explosionManager;
    public ItemManager itemManager;
    public FloatingTextManager floatingTextManager;
    public PoolManagerForGamePlay poolManager;
    public ShakeController shakeController;
    public EnemyContainerController enemyContainer;
    public ItemContainerController itemGoldContainer;
    public ItemContainerController powerUpContainer;
    public ItemContainerController itemContainer;

    // The display. Any of it may be missing.
    public CollectBoosterNoti collectBoosterNoti;
    public CollectBoosterNoti collectBoosterDropDroneNoti;
    public PanelComboInfoController comboInfo;
    public PassUserController passUser;
    public PanelStageGoals stageGoals;
    public PanelListPartnerController listPartner;
    public CollectInfoController collectObject;
    public PanelLootItemsController lootItemIndicatorController;
    public HealthBarOfPlayerController mountHealthBar;
    public FightBossProgressBarController fightBossProgressBar;
    public DiveProgress diveProgress;
    public BossHealthBarController bossHealthBar;
    public BossWarning bossWarning;
    public BossWarning bigBossWarning;
    public BossWarning bonusStage;
    public ButtonPauseController btnPause;
    public ButtonSkillController btnSkill;
    public ButtonSuperSquadroneController btnSuperSquadrone;
    public HandGuideController handGuide;
    public ConsumableItemPanelInGameController consumableItems;
    public PanelPauseManager panelPause;
    public PanelAskForReviveController panelAskForRevive;
    public Panel_StoryModeVictoryController panelVictory;

    /// <summary>The result opens here. A battle without it leads straight home.</summary>
    public SceneObject resultHolder;

    /// <summary>Shown where a hit meets somebody who cannot be hurt.</summary>
    public Template? HitShieldEffectPrefab;

    private string music;
    private bool isPriceBack;
    private IGameOverUIController? result;

    /// <summary>Null when nobody flies.</summary>
    public static GamePlayManager? instance => World.Exists ? World.Current.Find<GamePlayManager>() : null;

    /// <summary>For whoever is there only in a battle.</summary>
    public static GamePlayManager Current => instance ?? throw new InvalidOperationException("There is no battle");

    /// <summary>During a dash no enemy shows its hit points.</summary>
    public static bool HideAllEnemyHPBar
    {
        get => World.Current.Get<Statics>().HideAllEnemyHPBar;
        set => World.Current.Get<Statics>().HideAllEnemyHPBar = value;
    }

    public BoosterManager boosterManager { get; private set; }

    public CallbackInGamePlay callbackManager { get; } = new();

    public CollectionInfo collectionInfo { get; protected set; } = new();

    public BattleEvents Events { get; private set; }

    public TimeScaleManager timeScaleManager => TimeScaleManager.Instance;

    /// <summary>Made when it is first asked for; null where nobody would see it.</summary>
    public IGameOverUIController? panelResult =>
        result.Alive() ? result : result = resultHolder == null ? null : Assets.Load<Template>(BattleMode.Current.ResultScreen)!.Instantiate<IGameOverUIController>(resultHolder);

    /// <summary>A band lies across the field.</summary>
    public bool IsAnnouncing => bossWarning is { Object.Active: true } || bigBossWarning is { Object.Active: true } || bonusStage is { Object.Active: true };

    /// <summary>All is written down, and the player looks at the result.</summary>
    public bool ShowsResult => result.Alive() && result.IsAsking;

    /// <summary>The ship in play, or null.</summary>
    public IMountController? Mount => playerManager?.mountController is { } mount && mount.Alive() ? mount : null;

    public GamePlayModeInfo currentGamePlayInfo
    {
        get
        {
            var mode = GameSetting.gamePlayMode;
            if (!modeInfos.TryGetValue(mode, out var info))
                modeInfos[mode] = info = Assets.Load<GamePlayModeInfo>(BattleMode.Current.Rules)!;
            return info;
        }
    }

    public bool IsPauseGame => currentSubState == SubState.pause;

    public bool isPlayingDungeonEvent => BattleMode.Current.IsEvent;

    public int CountEnemySpawned { get; private set; }

    public int CountEnemyDied { get; private set; }

    /// <summary>The scene can be shown.</summary>
    public bool canShowScene { get; protected set; }

    /// <summary>It cannot be flown.</summary>
    public bool hasFailed { get; private set; }

    /// <summary>What the result pays, as it stood when the battle began.</summary>
    public BattlePromise Promise { get; protected set; }

    /// <summary>The ship is brought back once for nothing.</summary>
    public bool letsMrTolvikHelpToRevive { get; set; }

    public float CachedTotalTeamPower { get; private set; }

    /// <summary>A battle that tells a story says itself what a chest holds; false leaves it to the chest.</summary>
    public virtual bool OpenChest(MagicChestController chest) => false;

    public void IEnemyControllerOnSpawned(string name) => CountEnemySpawned += CountsEnemies ? 1 : 0;

    public void IEnemyControllerOnDied(string name) => CountEnemyDied += CountsEnemies ? 1 : 0;

    private bool CountsEnemies => waveManager is not { isGivingBonus: true };

    internal const int MostSparks = 30;

    /// <summary>Every shot of the enemies that is in the air turns to sparks; of a whole sky some are enough.</summary>
    public void SweepFoeShots()
    {
        int sparks = 0;
        foreach (var subPool in Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools)
        {
            foreach (var shot in subPool.Spawned.ToArray())
            {
                if (sparks++ < MostSparks)
                    ShowFizzle(shot.Position);
                if (shot.Get<IBulletController>() is not { } bullet)
                    continue;
                bullet.Spend();
                bullet.SelfDestruction();
            }
        }
    }

    /// <summary>A shot turns to sparks there.</summary>
    internal void ShowFizzle(Vector2 place) => effectManager?.CreateEffectPoolOfEnemy(poolManager?.effectShotFizzles, place);

    /// <summary>The nearest shot of the enemies that is no farther away; null without one.</summary>
    public static SceneObject? FindBulletOfEnemyInArea(Vector2 position, float radius) => Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(shots => shots.Spawned)
        .Where(shot => shot.Active && Vector2.DistanceSquared(shot.Position, position) <= radius * radius).MinBy(shot => Vector2.DistanceSquared(shot.Position, position));

    protected override void OnCreated()
    {
        World.Set(this);
        BattleLayers.Install(World);
        enemyContainer ??= Object.GetOrAdd<EnemyContainerController>();
        shakeController ??= Object.GetOrAdd<ShakeController>();
        boosterManager = Object.GetOrAdd<BoosterManager>();
        if (!DataManager.isInited)
            BattleSetup.Story(0);
        Events = new(this);
        Promise = BattleStart.TakePromise(GameSetting.gamePlayMode) ?? BattleMode.Current.Promise;
    }

    protected override void OnStarted() => StartRoutine(Begin());

    protected override void OnFrame()
    {
        TrackingTimePlayBattle();
        WatchForSteering();
    }

    protected override void OnDestroyed()
    {
        callbackManager.Destroy();
        StopLessons();
        currentGamePlayInfo?.DestroyAll();
        PressBackKeyController.instance.RemoveCallback(backKey);
        // It may have been left in the middle of a dash.
        timeScaleManager.Reset();
        HideAllEnemyHPBar = false;
        if (World.Find<GamePlayManager>() != this)
            return;
        World.Remove<GamePlayManager>();
        PoolManagerForGamePlay.Leave();
    }

    /// <summary>The tune that was drawn for this battle.</summary>
    public void PlayBattleMusic()
    {
        AudioManager.PlayMusic(BattleMode.Current.Music(DataAudioList.Instance.listAudioInGamePlay, music));
        AudioManager.FadeMusic(0.5f, 1);
    }

    /// <summary>Ship and squad, pools, waves: each needs what was installed before it.</summary>
    protected virtual IEnumerator InstallGameRoutine()
    {
        // Made behind the overlay: the first item and the first word would hold up the battle.
        _ = (DOListItem.Instance, Dialogue_Manager.instance);
        BindMap();
        InstallBackground();
        yield return null;
        yield return playerManager.Install();
        timeScaleManager.Reset();
        poolManager?.CreatePrefabInPoolFirst();
        waveManager.Install();
        if (BattleMode.Current.Resume is { } record)
            waveManager.ResumeGame(record);
        yield return waveManager.CreatePoolOfEnemies(true);
        callbackManager.callbackMountIsBleeding += () => collectionInfo.mountLostHp = true;
        callbackManager.callbackClearAllObject += SweepFoeShots;
        CachedTotalTeamPower = RoundedUpTeamPower();
        PressBackKeyController.instance.RegisterCallback(backKey, GoBack);
        ListenForLessons();
    }

    protected virtual void SetUpUiBeforeStart()
    {
        var info = currentGamePlayInfo;
        if (info.canAttack)
        {
            btnSkill?.Install(SpecialSkillsAtStart);
            if (GameSetting.IsDemoShip)
                btnSkill?.SetQuantityAgain(GameSetting.DemoNumSkills);
        }
        else
            btnSkill?.SetDisableForever();
        // A ship that is tried out brings nothing home.
        if (GameSetting.IsDemoShip)
            collectObject?.SetDisableForever();
        if (info.hasWayToBoss && BattleMode.Current.TimeLimit <= 0)
            fightBossProgressBar?.SetProgress(0, true);
        else
            fightBossProgressBar?.SetDisableForever();
        if (!info.canSummonBoss)
            bossHealthBar?.SetDisableForever();
        panelVictory?.SetActive(false);
        btnSuperSquadrone?.Install(null, null);
        foreach (var part in PlayParts())
            part?.Hide(true);
        foreach (var part in (HudPart?[])[panelPause, panelAskForRevive, bossHealthBar, handGuide, consumableItems, stageGoals, listPartner])
            part?.Hide(true);
        if (info.canBuyConsumableItem)
            currentState = State.buyConsumableItem;
        if (info.canSummonPartner && !letsMrTolvikHelpToRevive)
        {
            ListPartnerInfo.Init();
            listPartner?.Install(ListPartnerInfo.partnersInfo, playerManager.timePartnerActive);
        }
    }

    protected virtual IEnumerator ShowPlayerAndStartRoutine()
    {
        canShowScene = true;
        while (SceneLoader.Instance.isLoading || Mount == null)
            yield return null;
        playerManager.SetUpIntro(() =>
        {
            Mount?.SetCanTouch(true);
            handGuide?.Show();
            stageGoals?.Show();
            listPartner?.Show();
            if (currentState == State.buyConsumableItem)
                consumableItems?.Show();
        });
        Mount!.myCallbackManager.onFirstTouch += BeginPlay;
    }

    /// <summary>Gives back what the battle has cost, and tells why the player is not in it. The first flight is tried again from the title.</summary>
    public string GiveUpScene() => LeadHome("Battle/NotMade");

    /// <summary>Where a battle leads by itself: a developer's flight to the page where it was chosen.</summary>
    protected static string SceneOfHome => GameSetting.isTestMode ? Constant.SCENENAME_TestGamePlay : Constant.SCENENAME_MainMenu;

    private string LeadHome(string reason)
    {
        GiveBackPrice();
        PlayerNotices.Tell(Terms.Get(reason));
        return !DataManager.Instance.IsFirstBattleAhead || !BattleMode.Current.IsLesson || GameSetting.isTestMode ? SceneOfHome : Constant.SCENENAME_Login;
    }

    /// <summary>Once.</summary>
    private void GiveBackPrice()
    {
        if (Promise != null && !isPriceBack)
            BattleMode.Of(Promise.Mode).GiveBack(Promise);
        isPriceBack = true;
        DataManager.Instance.openBattle = null;
    }

    private HudPart[] PlayParts() => [btnSkill, btnPause, collectObject, lootItemIndicatorController, fightBossProgressBar, mountHealthBar];

    private static void CountTheStart()
    {
        var save = DataManager.Instance;
        UIStoryMode_Controller.battleStatus = UIStoryMode_Controller.BattleStatus.lose;
        BattleMode.Current.Enter();
        BattleEvents.Entered();
        save.dataSubmitScoreStoryMode = null;
        save.dataSubmitScoreEndlessMode = null;
        save.dataSubmitScoreDungeonEvent = null;
        save.dataSubmitScoreShipDungeonV2 = null;
        save.dataSubmitScoreTowerOfTrials = null;
        save.dataSubmitScoreSubmarineVolcano = null;
        save.dataSubmitScoreExpedition = null;
        if (GameSetting.IsDemoShip)
            return;
        save.totalBattleEnter++;
        save.gamePlayAdditionalRewardData.countGamePlayDidNotWatchVideo++;
        if (!save.isPayingUser)
            save.countGamePlayToShowVideoAds++;
        if (save.luckyWheelData.gameCountLeft > 0)
            save.luckyWheelData.gameCountLeft--;
    }

    /// <summary>A fault ends the routine that makes the battle, and nothing else would lead out of an empty sky.</summary>
    private IEnumerator Begin()
    {
        bool isMade = false;
        yield return StartRoutine(StartBattle(() => isMade = true));
        if (isMade)
            yield break;
        hasFailed = true;
        // Whoever still loads it leads on by himself.
        while (SceneLoader.Instance.isLoading)
            yield return null;
        SceneLoader.Instance.LoadLevel(GiveUpScene());
    }

    private IEnumerator StartBattle(Action made)
    {
        CountTheStart();
        AudioManager.StopMusic();
        yield return null;
        music = currentGamePlayInfo.ChooseMusic(DataAudioList.Instance.listAudioInGamePlay.listBGMGamePlay);
        PlayBattleMusic();
        yield return InstallGameRoutine();
        SetUpUiBeforeStart();
        var showing = StartRoutine(ShowPlayerAndStartRoutine());
        // What is flown without the league or an event needs no connection.
        if (BattleMode.Current is { IsStory: false, IsLesson: false } && !GameSetting.IsDemoShip)
            StartRoutine(CheckInternetInBattle());
        startGameTime = Time.Now;
        Events.Started();
        BattleMode.Current.Begun();
        ApplicationManager.DemandUpdate();
        yield return showing;
        made();
    }

    private void BindMap()
    {
        if (currentGamePlayInfo is not LimitedModeInfo limited)
            return;
        limited.Init(BattleMode.Current.Map);
        letsMrTolvikHelpToRevive |= GameSetting.IsDemoShip || DataManager.Instance.isInGamePlayTutorial || BattleMode.Current.HasHelp;
    }

    private void InstallBackground()
    {
        if (backgroundManager == null)
            return;
        if (currentGamePlayInfo is LimitedModeInfo { myMapDetail.listStagesInfo: [var first, ..] })
            backgroundManager.Install(first.pathBg, first.backgroundDecorParticleType);
        else
            backgroundManager.Install(BattleMode.Current.Sky);
    }

    /// <summary>Called when a booster has been picked up. Drones have a plate of their own: both can come at once.</summary>
    public void ShowCollectBoosterNoti(EBoosterType type, string extendData) =>
        (type == EBoosterType.DROP_DRONE ? collectBoosterDropDroneNoti : collectBoosterNoti)?.Show(type, extendData);

    private void TakePartner()
    {
        if (listPartner is not { isInstalled: true })
            return;
        if (listPartner.panelPartnerSelected is { } chosen)
            playerManager.SetDataForPartner(chosen);
        listPartner.Hide();
        ListPartnerInfo.ClearList();
    }

    /// <summary>The first touch.</summary>
    private void BeginPlay()
    {
        Mount!.SetUpFly();
        foreach (var pet in playerManager.GetCurrentPetDetail())
            pet.SetUpFly();
        handGuide?.Hide();
        consumableItems?.Hide();
        stageGoals?.Hide();
        TakePartner();
        foreach (var part in PlayParts())
            part?.Show();
        if (currentGamePlayInfo.canBurningLife)
            mountHealthBar?.BurningLife(Mount);
        currentState = State.play;
        // Now it costs what was paid.
        DataManager.Instance.openBattle = null;
        ApplicationManager.enableSave = true;
        btnSkill?.StartRegenerateManaFirstTime();
        consumableItems?.UseSelectedItems();
        playerManager.CheckButtonSuperSquadrone(playerManager.mainMountDetail, playerManager.mainPetLeftDetail, playerManager.mainPetRightDetail);
        Tween.Call(TimeToFirstWave, waveManager.CreateWaves).LinkTo(this);
        if (BattleMode.Current.TimeLimit is > 0 and var seconds)
        {
            timeOfEnd = Time.Now + seconds;
            Tween.Call(seconds, () => SetUpEndGame(true)).LinkTo(this);
            diveProgress?.Begin(this, seconds, BattleMode.Current.Marks);
        }
        if (BattleMode.Current.ShowsScore)
            comboInfo?.StartCount();
        if (currentGamePlayInfo.canShowPassOtherPlayer)
            passUser?.Begin(BattleMode.Current.Board);
        if (currentGamePlayInfo.canAddScoreBytime)
            StartRoutine(DoActionAddScoreByTime());
    }
}
