using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Base of every gun: who fires it, how it is started, held and stopped, whom it tells of hits and misses. What its shots
/// are worth is in IGunController.Values.cs.
/// </summary>
public abstract partial class IGunController : Component
{
    public enum TypeGun
    {
        normal,
        particle,
        butt,
        spray,
        slash,
        Laser,
        Curve,
    }

    public enum State
    {
        none,
        shot,
    }

    public enum ShotState
    {
        NORMAL,
        SUPER_LEVEL,
    }

    private const float GrowthOfModel = 0.12f;

    public ShotState shotState;
    public Picture? sprIconItemGun;

    /// <summary>What it shoots, also before it was in use.</summary>
    public virtual Picture? IconOfShot => sprIconItemGun;

    /// <summary>Off in a pause of shooting; the routine goes on and waits.</summary>
    public bool canShot = true;

    public bool isGunOfEnemy;

    /// <summary>Taps, deaths or other things say when it fires.</summary>
    public bool isCalled;

    public bool isInstalled;
    public float speedOfBulletMultiplier = 1;

    /// <summary>Multiple of the bullets' speed that an enemy's level brings.</summary>
    public float speedOfBulletMultiplierByLevel = 1;

    /// <summary>Divides the waits between turns.</summary>
    public float attackSpeedMultiplier = 1;

    /// <summary>Multiple of the bullets' size: the grander the look of its ship, the larger.</summary>
    public float bulletScale = 1;

    /// <summary>Instead of the bullets' own, for those who count kills.</summary>
    public IBulletInfo.BulletStyle? styleOfBullet;

    public ICharacterController? whoShot;

    /// <summary>A part of another gun, which earns situational bonuses for it.</summary>
    public bool isFiredByAnother;

    /// <summary>Place in the gun's own list of levels, counted from 0; -1 before the first.</summary>
    public int currentLevel = -1;

    protected AudioClip? sfxShot;
    private bool _canAddParameterBonus = true;
    private bool hasSetCheckCallBackForGun;
    [NotCopied] private SituationalBonuses? situations;
    [NotCopied] private Action<IBulletController> leaveSaveList;

    public Action? callbackStopAddParameterBonus;
    public Action? callbackStartWaveShot;
    public Action? callbackShotMiss;
    public Action<SceneObject, IBulletInfo>? callbackHitEnemy;
    public Action<IEnemyController>? callbackKillEnemy;
    public Action? callbackShotMissEffectConditionBefore;
    public Action? callbackShotHitEffectConditionBefore;

    public virtual TypeGun typeGun => TypeGun.normal;

    public State currentState { get; set; }

    public float currentSizeOfBulletIncrease { get; set; }

    public virtual float currentRangeShot { get; set; }

    public virtual float currentSpeedOfBullet { get; set; }

    /// <summary>The bullets join the gun's list of those in flight.</summary>
    public bool canAddBulletToSaveList { get; set; }

    /// <summary>Situational bonuses may be gained; off also takes back those that hold.</summary>
    public bool canAddParameterBonus
    {
        get => _canAddParameterBonus && !isFiredByAnother;
        set
        {
            _canAddParameterBonus = value;
            if (value || callbackStopAddParameterBonus == null)
                return;
            callbackStopAddParameterBonus();
            SetInfoAgain();
            ApplyAttackSpeedMultiplier();
        }
    }

    /// <summary>Without a description the gun keeps the table that its template carries.</summary>
    public virtual void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        currentLevelOfBullet = levelOfBullet;
        if (gunInfo != null)
            GunValue = new(gunInfo, levelOfBullet);
        else if (GunValue is { } table)
        {
            int level = Math.Max(levelOfBullet, 1);
            table.freezeStatusEffect.Init(level);
            table.poisonStatusEffect.Init(level);
            table.burnStatusEffect.Init(level);
        }
        whoShot = host;
        isInstalled = true;
        AskForBoost();
    }

    /// <summary>At another level, with the same table. The host sets its own values again.</summary>
    public void InstallAgain(ICharacterController? host, int levelOfBullet)
    {
        isInstalled = false;
        ResetBasicValue();
        Install(host, levelOfBullet);
    }

    /// <summary>Without one the template's own sound stays.</summary>
    public void SetSfxShot(AudioClip? clip) => sfxShot = clip ?? sfxShot;

    /// <summary>A value that bullets copy has changed.</summary>
    public virtual void SetInfoAgain()
    {
    }

    public virtual void ResetData()
    {
        StopRoutines();
        ResetBasicValue();
        whoShot = null;
        parameterBonusFromHost = null;
        RemoveAllCallback();
        isInstalled = false;
        currentState = State.none;
        canShot = _canAddParameterBonus = true;
        speedOfBulletMultiplier = speedOfBulletMultiplierByLevel = attackSpeedMultiplier = 1;
    }

    public virtual void RemoveAllCallback()
    {
        situations?.Leave(this);
        situations = null;
        hasSetCheckCallBackForGun = false;
        callbackStopAddParameterBonus = callbackStartWaveShot = callbackShotMiss = null;
        callbackHitEnemy = null;
        callbackKillEnemy = null;
        callbackShotMissEffectConditionBefore = callbackShotHitEffectConditionBefore = null;
    }

    /// <summary>From 1: the grander the look of its ship, the larger its bullets.</summary>
    public virtual void SetModel(int model) => bulletScale = 1 + GrowthOfModel * (model - 1);

    // Levels of the gun itself: more barrels, other bullets. Past the last one comes a short super level.

    public void SetGunLevel(int level)
    {
        currentLevel = level - 1;
        IncreaseLevel();
    }

    public virtual void IncreaseLevel()
    {
    }

    public virtual int TotalNormalLevel() => 0;

    // Shooting. A gun that shoots is not started again.

    public virtual void SetUpShot()
    {
    }

    public virtual void SetUpStopShot()
    {
    }

    /// <summary>After some seconds of game time, if it is still there and active. Between two stages it waits for the next one.</summary>
    public Routine SetUpShot(float wait) => StartRoutine(ShootAfter(wait));

    public virtual void PauseShot() => SetCanShot(false);

    public virtual void ResumeShot() => SetCanShot(true);

    /// <summary>Holds it also before it shoots: what starts it then has to let it go.</summary>
    public void PauseShotFromUi()
    {
        var before = (isInstalled, currentState);
        (isInstalled, currentState) = (true, State.shot);
        PauseShot();
        (isInstalled, currentState) = before;
    }

    public virtual void SetUpCharge()
    {
    }

    public virtual void StopCharge()
    {
    }

    /// <summary>With that many barrels side by side, as the dual gun does. Guns without barrels do nothing.</summary>
    public virtual void SetUpShotWithNumGun(int count, bool startNow)
    {
    }

    public virtual void SetAttackSpeedMultiplier(float ratio)
    {
        if (isInstalled)
            attackSpeedMultiplier = ratio;
    }

    public virtual void ApplyAttackSpeedMultiplier()
    {
    }

    public void SetSpeedOfBulletMultiplier(float ratio)
    {
        if (isInstalled)
            speedOfBulletMultiplier = ratio;
    }

    public virtual void ApplySpeedOfBulletMultiplier()
    {
    }

    public virtual void AddBulletToSaveList(IBulletController bullet)
    {
    }

    public virtual void RemoveBulletFromSaveList(IBulletController bullet)
    {
    }

    /// <summary>The same, made once for all bullets.</summary>
    public Action<IBulletController> LeaveSaveList => leaveSaveList ??= RemoveBulletFromSaveList;

    public virtual void RemoveAllBulletFromSaveList()
    {
    }

    public void ResetAttackSpeedMultiplier()
    {
        attackSpeedMultiplier = 1;
        ApplyAttackSpeedMultiplier();
    }

    public void ResetSpeedOfBulletMultiplier()
    {
        speedOfBulletMultiplier = 1;
        ApplySpeedOfBulletMultiplier();
    }

    protected override void OnDestroyed() => RemoveAllCallback();

    /// <summary>A part of the gun in the colours of its shots. Those of enemies keep their own.</summary>
    protected void TakeElement(SceneObject? part)
    {
        if (!isGunOfEnemy && part?.Get<Sprite>() is { } sprite)
            sprite.Palette = currentElementOfBullet.Palette();
    }

    /// <summary>The host's situational bonuses begin to count, once until the next reset.</summary>
    public void SetCheckCallBackForGun()
    {
        if (hasSetCheckCallBackForGun || !canAddParameterBonus)
            return;
        hasSetCheckCallBackForGun = true;
        situations = SituationalBonuses.For(this);
    }

    private System.Collections.IEnumerator ShootAfter(float wait)
    {
        if (wait > 0)
            yield return Wait.Elapsed(() => wait);
        while (!CheckLogicGamePlay.IsFighting)
            yield return null;
        SetUpShot();
    }

    private void SetCanShot(bool value)
    {
        if (isInstalled && currentState == State.shot)
            canShot = value;
    }
}
