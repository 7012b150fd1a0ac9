using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Everything hostile that a wave puts on the screen. The wave gives it multipliers, installs it at two levels and runs it;
/// it ends in <see cref="DestroyEnemy"/>, killed or gone. Colliders tagged "Enemy" lie below its object.
/// </summary>
public partial class IEnemyController : ICharacterController, IWaveController
{
    public enum State
    {
        none,

        /// <summary>On its way into the view.</summary>
        intro,

        attack,
        retreat,
        die,
    }

    /// <summary>What its fall is to missions and records.</summary>
    public enum Tally
    {
        Enemy,
        Bullet,
        Nothing,
    }

    /// <summary>Values of templates are those of this level.</summary>
    public const int baseLevel = 100;

    private const float MoveSpeedIncreasePerLevel = 0.015f;
    private const float AttackSpeedIncreasePerLevel = 0.005f;
    private const float BulletSpeedIncreasePerLevel = 0.03f;
    public const float hpIncreasementPerLevel = 0.015f;
    internal const float scoreBonusIncreasementPerLevel = 0.025f;

    public State state;

    /// <summary>The template's are those before any level.</summary>
    public float hp = 1;

    public float maxHp;
    public int score;
    public bool hasArmor;

    /// <summary>Shots hurt more or less than usual by element.</summary>
    public bool canBoostElemental;

    public Collider? mainCollider;
    public string myNameTerm = "";

    /// <summary>Animates the body; its speed follows level, slow and freeze.</summary>
    public Animator? myAnimator;

    /// <summary>For deeds that live on its clips.</summary>
    public Animator Clips => Needed(myAnimator);

    /// <summary>What takes the colours of element, hits and status effects. All pictures below the object where the template names none.</summary>
    public List<Sprite> myBodyPartRenderers = [];

    public Template? hpBarPrefab;

    /// <summary>What the bar follows instead of the enemy.</summary>
    public SceneObject? _hpBarFollower;

    /// <summary>Parts that are shown in one mode only, and those whose place they take.</summary>
    public List<SceneObject> listObjHalloween = [];

    public List<SceneObject> listObjDefault = [];

    /// <summary>It is nobody's target and does not count as living: parts, shells, what carries pickups.</summary>
    public bool PreventAddToListEnemy;

    // What it is to those who count, freeze and push. Its class says what its like mostly are, its template the rest.

    public Tally countsAs;

    /// <summary>The star for kills does not ask for it: who flies around it has lost nobody.</summary>
    public bool SkipCountEnemyKilled;

    /// <summary>Neither ice nor stuns hold it.</summary>
    public bool cannotBeFrozen;

    public bool cannotBeSlowed;

    /// <summary>Nothing pushes it, pulls it or brings it to a halt.</summary>
    public bool cannotBePushed;

    /// <summary>Nothing makes gold of it: it is gold, or would leave less than it has to give.</summary>
    public bool cannotTurnToGold;

    /// <summary>Raised once when the enemy dies, then emptied: effects, auras and followers leave here.</summary>
    public Action? callbackDie;

    // The wave gives these multiples before the installation.
    public float hpMultiplierFromWave = 1;
    public float moveSpeedMultiplierFromWave = 1;
    public float attackSpeedMulplierFromWave = 1;
    public float bulletSpeedMultiplierFromWave = 1;

    // What the wave's multiples make of this enemy's level.
    public float moveSpeedMultiplierThisLevel = 1;
    public float attackSpeedMulplierThisLevel = 1;
    public float bulletSpeedMultiplierThisLevel = 1;

    public int hpLevel;
    public int atkLevel;

    /// <summary>Its place in its wave.</summary>
    public int index;

    private Held<HealthBarController> healthBar;
    private Element baseElement;
    private int baseScore;
    private bool baseHasArmor;

    public virtual TypeEnemy typeEnemy => TypeEnemy.Unknown;

    /// <summary>By which the screens know the face.</summary>
    public virtual TypeEnemy TypeOnCards => typeEnemy;

    public virtual bool isBoss => false;

    /// <summary>The boss himself, or one of his bodies: what spares bosses spares it.</summary>
    public bool IsOfBoss => Whole.isBoss;

    /// <summary>Counts among the enemies of the battle.</summary>
    public bool IsNormalEnemy => !SkipCountEnemyKilled;

    /// <summary>Whoever aims may choose it: it is one of the battle's living enemies. Nobody is who can never be hurt.</summary>
    public virtual bool IsTarget => !PreventAddToListEnemy && Object.Tag is not (Constant.tagHostage or Constant.tagObstacle or Constant.tagBomb);

    public virtual bool canBeDamaged { get; set; } = true;

    public virtual bool EnableHPBar => !Rules.TypesWithoutBar.Contains(typeEnemy);

    public string myName => Terms.Get(myNameTerm);

    public float ratioCurrentHp => maxHp <= 0 || hp <= 0 ? 0 : hp / maxHp;

    public bool isWeak => ratioCurrentHp < 0.3f;

    /// <summary>Installed and not dying.</summary>
    public bool IsFighting => isInstalled && state != State.die;

    /// <summary>Seconds of its own time since the last frame: its level, slow and freeze count.</summary>
    public float OwnDelta => Time.Delta * pace * attackSpeedMulplierThisLevel;

    /// <summary>How much more it has than its template: what its own explosions and lasers hurt is multiplied by it.</summary>
    public float hpGrowth => baseHp > 0 ? maxHp / baseHp : 1;

    public WaveMembership Membership { get; } = new();

    protected static GamePlayManager? Battle => GamePlayManager.instance;

    private EnemyRules Rules => World.Get<EnemyRules>();

    // Speeds are 1 at the base level.

    public static float GetMoveSpeedRatioForLevel(float level) => RatioForLevel(MoveSpeedIncreasePerLevel, level);

    public static float GetShotRateSpeedRatioForLevel(float level) => RatioForLevel(AttackSpeedIncreasePerLevel, level);

    public static float GetGunBulletSpeedRatioForLevel(float level) => RatioForLevel(BulletSpeedIncreasePerLevel, level);

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        (this.hpLevel, this.atkLevel, this.index) = (hpLevel, atkLevel, index);
        isInstalled = true;
        canBeDamaged = true;
        ScaleSpeeds(GetMoveSpeedRatioForLevel(atkLevel), GetShotRateSpeedRatioForLevel(atkLevel), GetGunBulletSpeedRatioForLevel(atkLevel));
        score = (int)MathF.Round((scoreBonusIncreasementPerLevel * hpLevel + 1) * baseScore);
        maxHp = baseHasArmor ? baseHp : hpMultiplierFromWave * baseHp * (hpIncreasementPerLevel * hpLevel + 1) * SeasonBoost();
        hasArmor = baseHasArmor;
        AddParameterFromChallengeGamePlayMode();
        hp = maxHp;
        CountTotalEnemiesSummoned();
        Battle?.enemyContainer?.AddEnemy(this);
        if (IsNormalEnemy)
            Battle?.IEnemyControllerOnSpawned(Object.Name);
        CreateHealthBar();
        Battle?.effectManager?.PreloadEffect(effDiePrefab);
        CheckHalloween();
        TakeElement();
        PaceChanged();
    }

    /// <summary>Anew at the same levels, already in the middle of the fight.</summary>
    public void ReInstall()
    {
        isInstalled = false;
        Install(hpLevel, atkLevel, index);
        state = State.attack;
    }

    /// <summary>A boss makes its helpers faster or slower than their level; 0 stands for the lowest level.</summary>
    public void InstallMinionSpeedRatioWhenInitFromBoss(float ratio)
    {
        if (ratio > 0)
        {
            moveSpeedMultiplierThisLevel *= ratio;
            attackSpeedMulplierThisLevel *= ratio;
            bulletSpeedMultiplierThisLevel *= ratio;
        }
        else
            ScaleSpeeds(GetMoveSpeedRatioForLevel(1), GetShotRateSpeedRatioForLevel(1), GetGunBulletSpeedRatioForLevel(1));
        PaceChanged();
    }

    /// <summary>A gun shoots as fast as its owner's level wants. After the gun's own installation.</summary>
    public void ChangeSpeedForGunBaseOnLevel(IGunController gun)
    {
        if (!gun.Alive())
            return;
        gun.basicAttackSpeed *= attackSpeedMulplierThisLevel;
        gun.speedOfBulletMultiplierByLevel = bulletSpeedMultiplierThisLevel;
        // A beam is over before the next one is due.
        if (gun is GunLaserController beam)
            beam.haste = attackSpeedMulplierThisLevel;
    }

    public virtual void Run()
    {
        Object.Active = true;
        state = State.intro;
        if (TimeImmortalWhenEnterScreen > 0 && !triggerImmortalAlongPath && !triggerImmortalWhenIntro)
            BeginEntryImmortality(TimeImmortalWhenEnterScreen);
    }

    public virtual void Retreat() => state = State.retreat;

    /// <summary>Back to what it was in its pool.</summary>
    public virtual void ResetData()
    {
        StopRoutines();
        Tween.KillAll(Object);
        state = State.none;
        isInstalled = false;
        canBeDamaged = false;
        (hp, score, hasArmor, element) = (baseHp, baseScore, baseHasArmor, baseElement);
        hpMultiplierFromWave = moveSpeedMultiplierFromWave = attackSpeedMulplierFromWave = bulletSpeedMultiplierFromWave = 1;
        ForgetHits();
        ForgetStatusEffects();
        callbackDie = null;
        Membership.Reset();
    }

    public void TurnOffMainCollider() => mainCollider?.Enabled = false;

    public void TurnOnMainCollider() => mainCollider?.Enabled = true;

    /// <summary>From modes that give it to everybody.</summary>
    protected virtual bool TakesArmor => true;

    /// <summary>What the mode gives all its enemies.</summary>
    protected void AddParameterFromChallengeGamePlayMode()
    {
        currentColdResistance = resistanceDetail.coldResistance;
        currentPoisonResistance = resistanceDetail.poisonResistance;
        canBoostElemental = false;
        if (Battle?.currentGamePlayInfo is not { } mode)
            return;
        if (mode.enemiesCanIncreaseColdResistance)
            currentColdResistance = 100;
        if (mode.enemiesCanIncreasePoisonResistance)
            currentPoisonResistance = 100;
        canBoostElemental = mode.enemiesCanBoostElemental;
        if (!mode.enemiesHaveArmor || baseHasArmor || !TakesArmor)
            return;
        hasArmor = true;
        maxHp = MathF.Ceiling(MathF.Max(1, baseHp / GameInformation.instance.EnemyArmourRatioRemote));
    }

    protected override void OnCreated()
    {
        (baseHp, baseScore, baseHasArmor, baseElement) = (hp, score, hasArmor, element);
        auras = new Held<EffectAuraController>[3];
        doses = [];
        lastSteps = new(this);
        poisonSource = new();
        if (myBodyPartRenderers.Count == 0)
            Object.GetAllInChildren(myBodyPartRenderers, includeInactive: true);
    }

    protected override void OnFrame()
    {
        if (!isInstalled)
            return;
        CountEntryImmortality();
        FadeHitFlash();
        CountStatusEffects();
    }

    protected override void OnDespawned() => ResetData();

    private static float RatioForLevel(float perLevel, float level) => (perLevel * level + 1) / (perLevel * baseLevel + 1);

    private void CountTotalEnemiesSummoned()
    {
        if (countsAs != Tally.Enemy || Battle?.collectionInfo is not { } tally)
            return;
        tally.totalNumberOfEnemies++;
        if (isBoss)
            tally.totalNumberOfBosses++;
        else
            tally.totalNumberOfMonster++;
    }

    private void ScaleSpeeds(float move, float attack, float bullet)
    {
        moveSpeedMultiplierThisLevel = moveSpeedMultiplierFromWave * move;
        attackSpeedMulplierThisLevel = attackSpeedMulplierFromWave * attack;
        bulletSpeedMultiplierThisLevel = bulletSpeedMultiplierFromWave * bullet;
    }

    private void CreateHealthBar()
    {
        if (hpBarPrefab == null || !Rules.ShowsBars || !EnableHPBar || healthBar.Current != null)
            return;
        var bar = Pools.Of(Constant.poolNameMonster).Spawn<HealthBarController>(hpBarPrefab, Object.Position);
        var below = new Vector2(0, bodyCharInfo.centerPos.Y - bodyCharInfo.bodySize.Y / 2 - 0.1f);
        bar.Install(_hpBarFollower ?? Object, below);
        healthBar = new(bar);
    }

    private void CheckHalloween()
    {
        bool isHalloween = BattleMode.Current.HasCostumes;
        foreach (var part in listObjDefault)
            part.Active = !isHalloween;
        foreach (var part in listObjHalloween)
            part.Active = isHalloween;
    }

    /// <summary>Pictures come in the colours of fire, wood and water.</summary>
    private void TakeElement()
    {
        if (element == Element.unknown)
            return;
        foreach (var part in myBodyPartRenderers)
            part.Palette = element.Palette();
    }

    /// <summary>In the endless mode the season favours one element.</summary>
    private float SeasonBoost() =>
        BattleMode.Current.IsLeague && element != Element.unknown && GameInformation.instance.EnableLeagueMeta()
            && LeagueSeasonMetaData.Instance.GetConstant() is var season && season.GetCurrentElementBoost() == element
            ? 1 + season.boostEnemyHpPercent : 1;
}
