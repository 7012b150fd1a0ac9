using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's ship in battle: three guns, its drones, its hit points, and the host of every skill and bonus.</summary>
public partial class IMountController : ICharacterController
{
    public enum State
    {
        none,
        intro,

        /// <summary>Only then it fires, collects and can be hit.</summary>
        fly,

        die,
        waitToRevive,
    }

    /// <summary>Who steers. Several can have taken the helm at once; each leaves only his own hold on it.</summary>
    [Flags]
    public enum Helm
    {
        Player = 0,

        /// <summary>Or a lesson.</summary>
        Pause = 1,

        Booster = 2,
        Script = 4,
    }

    /// <summary>Below the field, out of everybody's reach.</summary>
    private const float ParkedY = -100;

    private const float IntroY = -3;

    public State currentState;

    /// <summary>Whole points; a hit takes one.</summary>
    public float hp = 3;

    public Bound bound = new(-2.6f, 2.6f, 4.6f, -4.6f);
    public MountMovermentController movermentController;
    public SceneObject firePosition;
    public SceneObject slotPetOnLeft;
    public SceneObject slotPetOnRight;
    public Collider myMainCollider;

    /// <summary>What pickups must touch.</summary>
    public MyCollider2D myVirtualCollider;

    /// <summary>What draws pickups in.</summary>
    public MyCollider2D myMagnetAura;

    public CharactorParameterBonus parameterBonus = new();
    public CharacterPetParameterBonus petParameterBonus = new();
    public IMountCallbackManager myCallbackManager;
    public ShipLook look;
    public AuraOfPcPlayer aura = new();
    private Helm helm;

    public MountDetail mountDetail { get; set; }

    /// <summary>The ship's level, with pickups that raise it.</summary>
    public int currentLevelOfMount { get; set; } = 1;

    public int saveCurrentLvOfMount { get; private set; } = 1;

    public bool isPartner { get; set; }

    public bool isMountInterChange { get; set; }

    /// <summary>It follows the finger.</summary>
    public bool canTouch { get => field && helm == Helm.Player; set; }

    public List<IPetController> myPets { get; set; } = [];

    private bool IsGone => currentState is State.die or State.waitToRevive;

    private static GamePlayManager? Battle => GamePlayManager.instance;

    public virtual void Install(MountDetail detail)
    {
        if (isInstalled)
            return;
        mountDetail = detail;
        currentState = State.none;
        currentLevelOfMount = saveCurrentLvOfMount = detail.level;
        element = detail.KnownInfo?.element ?? element;
        itemLevelUpCollected = 0;
        parameterBonus.ResetData();
        petParameterBonus.ResetData();
        RegisterReach();
        baseHp = Battle?.currentGamePlayInfo.MountMaxHP ?? hp;
        hp = BattleMode.Current.HpAtStart(detail, baseHp);
        ListenToOwnCallbacks();
        PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);
        effects.Preload();
        isInstalled = true;
    }

    /// <summary>It flies in from below; the call comes when it has arrived.</summary>
    public void SetUpIntro(Action onFinished)
    {
        if (!isInstalled || currentState != State.none)
            return;
        currentState = State.intro;
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxTitleWind);
        Tween.MoveY(Object, IntroY, 1).Eased(Ease.OutBack).OnComplete(() => onFinished?.Invoke());
    }

    public void SetUpFly()
    {
        if (!isInstalled || currentState is State.fly or State.die)
            return;
        currentState = State.fly;
        Shoot();
        canTouch = true;
    }

    /// <summary>With all guns that go with the ship's own.</summary>
    public void Shoot() => myCallbackManager?.onShot?.Invoke();

    public void StopShooting()
    {
        currentActiveGun?.SetUpStopShot();
        myCallbackManager?.onStopShooting?.Invoke();
    }

    public void SetCanTouch(bool canTouch) => this.canTouch = canTouch;

    /// <summary>The ship does not follow the finger until this one lets go. Whoever could not steer before still cannot afterwards.</summary>
    public void TakeHelm(Helm steersman) => helm |= steersman;

    public void LeaveHelm(Helm steersman) => helm &= ~steersman;

    /// <summary>Off the top of the screen, after a won battle.</summary>
    public void MoveOverScreen() => MoveByItself(10);

    public void MoveToTopOfScreen() => MoveByItself(1);

    public void MoveToBottomOfScreen() => MoveByItself(0.1f);

    public void AddToMyListPet(IPetController pet) => myPets.Add(pet);

    /// <summary>Out of the battle for good.</summary>
    public virtual void SelfDestruction(bool removeCallback)
    {
        StopRoutines();
        Tween.KillAll(Object);
        canTouch = false;
        Protect(Protection.Hidden);
        ResetStatus();
        EndPickups();
        foreach (var gun in listGunController)
            gun.ResetData();
        Park();
        LeaveReach();
        myCallbackManager?.onDestroy?.Invoke();
        RemoveAllCallback(removeCallback);
        Object.Active = false;
    }

    public override void RemoveAllCallback(bool removeCallback)
    {
        if (removeCallback)
            myCallbackManager?.RemoveAllCallback();
    }

    protected override void OnCreated()
    {
        baseHp = hp;
        if (Battle != null)
            CreateGuns();
    }

    private void Park() => Object.Position = new(Object.Position.X, ParkedY);

    private void MoveByItself(float y)
    {
        if (!isInstalled || currentState != State.fly)
            return;
        StopRoutines();
        canTouch = false;
        Protect(Protection.Scripted);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.mountMoveOverScreen);
        Tween.MoveY(Object, y, 1).Eased(Ease.InSine);
    }

    private void RegisterReach()
    {
        if (Battle is not { } battle)
            return;
        foreach (var container in (ItemContainerController[])[battle.itemGoldContainer, battle.powerUpContainer, battle.itemContainer])
        {
            if (container == null)
                continue;
            if (myVirtualCollider != null)
                container.AddToColliderNeedToCheck(myVirtualCollider);
            if (myMagnetAura != null)
                container.AddToColliderNeedToCheck(myMagnetAura);
        }
    }

    private void LeaveReach()
    {
        foreach (var container in (ItemContainerController?[])[Battle?.itemGoldContainer, Battle?.powerUpContainer, Battle?.itemContainer])
        {
            container?.RemoveColliderNeedToCheck(myVirtualCollider);
            container?.RemoveColliderNeedToCheck(myMagnetAura);
        }
    }

    /// <summary>The ship answers to its own callbacks like everybody else who listens there.</summary>
    private void ListenToOwnCallbacks()
    {
        if (myCallbackManager == null)
            return;
        myCallbackManager.controller = this;
        myCallbackManager.onCollectItemLevelUp += RaiseLevel;
        myCallbackManager.onShot += () =>
        {
            if (currentActiveGun == null)
                return;
            currentActiveGun.canAddParameterBonus = true;
            currentActiveGun.SetUpShot();
            // It may have flown in through gas.
            if (isSilent)
                currentActiveGun.PauseShot();
        };
        myCallbackManager.onBeginUseDualGun += () => listGunController.ForEach(gun => gun.SetUpShotWithNumGun(2, true));
        myCallbackManager.onFinishUseDualGun += () => listGunController.ForEach(gun => gun.SetUpShotWithNumGun(1, true));
        myCallbackManager.onBeginSilent += () => currentActiveGun?.PauseShot();
        myCallbackManager.onFinishSilent += () =>
        {
            if (currentActiveGun == null)
                return;
            currentActiveGun.currentState = IGunController.State.shot;
            currentActiveGun.ResumeShot();
        };
        myCallbackManager.onBeginShotSlowly += () => SetPaceOfGun(0.5f);
        myCallbackManager.onFinishShotSlowly += () => SetPaceOfGun(1);
        myCallbackManager.onHideAndWaitToRevive += () =>
        {
            SetPaceOfGun(1);
            if (currentActiveGun == null)
                return;
            currentActiveGun.canAddParameterBonus = false;
            currentActiveGun.SetUpStopShot();
        };
    }

    /// <summary>All guns, since the ship may switch before its pace is its own again.</summary>
    private void SetPaceOfGun(float ratio)
    {
        foreach (var gun in listGunController)
        {
            gun.SetAttackSpeedMultiplier(ratio);
            gun.ApplyAttackSpeedMultiplier();
            gun.SetSpeedOfBulletMultiplier(ratio);
            gun.ApplySpeedOfBulletMultiplier();
        }
    }
}
