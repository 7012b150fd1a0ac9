using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Everything hostile that a wave puts on the screen. Colliders tagged "Enemy" lie below its object.</summary>
public class IEnemyController : ICharacterController, IWaveController
{
    public enum State
    {
        none,
        intro,
        attack,
        retreat,
        die,
    }

    public enum TypeEnemy
    {
        Unknown, Monster_MagicChest,
        Monster_01 = 11, Monster_02, Monster_03, Monster_04, Monster_05, Monster_06, Monster_07, Monster_08, Monster_09, Monster_10, Monster_11,
        Monster_12, Monster_13, Monster_14, Monster_15, Monster_16, Monster_17, Monster_18, Monster_19, Monster_20, Monster_21, Monster_22,
        Monster_23, Monster_24, Monster_25, Monster_26, Monster_27, Monster_28, Monster_29, Monster_30, Monster_31, Monster_32, Monster_33,
        Monster_34, Monster_35, Monster_36, Monster_37, Monster_38, Monster_39, Monster_40, Monster_41, Monster_42, Monster_43, Monster_44,
        Monster_45, Monster_46, Monster_47, Monster_48, Monster_49, Monster_50, Monster_51, Monster_52, Monster_53, Monster_54, Monster_55,
        Monster_56, Monster_57, Monster_58, Monster_59, Monster_60, Monster_61, Monster_62, Monster_63, Monster_64, Monster_65,
        Boss01 = 1001, Boss02, Boss03, Boss04, Boss05, Boss06, Boss07, Boss08, Boss09, Boss10,
        EventMonster_01 = 2001,
        MiniBoss_01 = 3001, MiniBoss_02, MiniBoss_03, MiniBoss_04, MiniBoss_05, MiniBoss_06, MiniBoss_07, MiniBoss_08, MiniBoss_09, MiniBoss_10,
        MiniBoss_11, MiniBoss_12, MiniBoss_13, MiniBoss_14, MiniBoss_15, MiniBoss_16, MiniBoss_17, MiniBoss_18, MiniBoss_19, MiniBoss_20,
        MiniBoss_21, MiniBoss_22, MiniBoss_23, MiniBoss_24, MiniBoss_25, MiniBoss_26, MiniBoss_27, MiniBoss_28, MiniBoss_29, MiniBoss_30,
        MiniBoss_31, MiniBoss_32, MiniBoss_33, MiniBoss_34, MiniBoss_35, MiniBoss_36, MiniBoss_37, MiniBoss_38, MiniBoss_39, MiniBoss_40,
        MiniBoss_41, MiniBoss_42, MiniBoss_43, MiniBoss_44, MiniBoss_45, MiniBoss_46, MiniBoss_47, MiniBoss_48, MiniBoss_49, MiniBoss_50,
        MiniBoss_51,
        Easy_MiniBoss_01 = 4001, Easy_MiniBoss_02, Easy_MiniBoss_03, Easy_MiniBoss_04, Easy_MiniBoss_05, Easy_MiniBoss_06, Easy_MiniBoss_07,
        Easy_MiniBoss_08, Easy_MiniBoss_09, Easy_MiniBoss_10, Easy_MiniBoss_11, Easy_MiniBoss_12, Easy_MiniBoss_13, Easy_MiniBoss_14,
        Easy_MiniBoss_15, Easy_MiniBoss_16, Easy_MiniBoss_17, Easy_MiniBoss_18, Easy_MiniBoss_19, Easy_MiniBoss_20, Easy_MiniBoss_21,
        Easy_MiniBoss_22, Easy_MiniBoss_23, Easy_MiniBoss_24, Easy_MiniBoss_25, Easy_MiniBoss_26, Easy_MiniBoss_27, Easy_MiniBoss_28,
        Easy_MiniBoss_29, Easy_MiniBoss_30, Easy_MiniBoss_31, Easy_MiniBoss_32, Easy_MiniBoss_33, Easy_MiniBoss_34, Easy_MiniBoss_35,
        Easy_MiniBoss_36, Easy_MiniBoss_37, Easy_MiniBoss_38, Easy_MiniBoss_39, Easy_MiniBoss_40, Easy_MiniBoss_41, Easy_MiniBoss_42,
        Easy_MiniBoss_43, Easy_MiniBoss_44, Easy_MiniBoss_45, Easy_MiniBoss_46, Easy_MiniBoss_47, Easy_MiniBoss_48, Easy_MiniBoss_49,
        EasyBoss_01 = 5001, EasyBoss_02, EasyBoss_03, EasyBoss_04, EasyBoss_05, EasyBoss_06, EasyBoss_07, EasyBoss_08, EasyBoss_09, EasyBoss_10,
        EasyBoss_11, EasyBoss_12, EasyBoss_13, EasyBoss_14, EasyBoss_15, EasyBoss_16, EasyBoss_17, EasyBoss_18, EasyBoss_19, EasyBoss_20,
        EasyBoss_21, EasyBoss_22, EasyBoss_23, EasyBoss_24, EasyBoss_25, EasyBoss_26, EasyBoss_27, EasyBoss_28, EasyBoss_29, EasyBoss_30,
        EasyBoss_31, EasyBoss_32, EasyBoss_33, EasyBoss_34, EasyBoss_35, EasyBoss_36, EasyBoss_37, EasyBoss_38, EasyBoss_39, EasyBoss_40,
        EasyBoss_41, EasyBoss_42, EasyBoss_43, EasyBoss_44, EasyBoss_45, EasyBoss_46, EasyBoss_47, EasyBoss_48, EasyBoss_49,
        Obstacle_01 = 6001, Obstacle_02, Obstacle_03, Obstacle_04, Obstacle_05, Obstacle_06, Obstacle_07, Obstacle_08, Obstacle_09, Obstacle_10,
        Hostage_01 = 7001,
    }

    private const float TimeBetweenEffectsHit = 0.15f;

    public State state;
    public float hp = 1;
    public float maxHp;
    public int score;
    public bool hasArmor;

    /// <summary>Shots hurt more or less than usual by element.</summary>
    public bool canBoostElemental;

    public Collider mainCollider;
    public string myNameTerm = "";

    /// <summary>Raised once when the enemy dies, then emptied: effects, auras and followers leave here.</summary>
    public Action callbackDie;

    // Given by the wave before the installation.
    public float hpMultiplierFromWave = 1;
    public float moveSpeedMultiplierFromWave = 1;
    public float attackSpeedMulplierFromWave = 1;
    public float bulletSpeedMultiplierFromWave = 1;

    // What they make of this enemy's level.
    public float moveSpeedMultiplierThisLevel = 1;
    public float attackSpeedMulplierThisLevel = 1;
    public float bulletSpeedMultiplierThisLevel = 1;

    public int hpLevel;
    public int atkLevel;

    /// <summary>Its place in its wave.</summary>
    public int index;

    private double nextEffectHit;

    public virtual TypeEnemy typeEnemy => TypeEnemy.Unknown;

    public virtual bool isBoss => false;

    /// <summary>Counts among the enemies of the battle.</summary>
    public virtual bool IsNormalEnemy => true;

    public virtual bool canBeDamaged { get; set; } = true;

    public virtual bool isFreeze => false;

    public virtual bool isSlow => false;

    public virtual bool isPoisoned => false;

    public virtual bool isBurned => false;

    public string myName => Terms.Get(myNameTerm);

    public float ratioCurrentHp => maxHp <= 0 || hp <= 0 ? 0 : hp / maxHp;

    public bool isWeak => ratioCurrentHp < 0.3f;

    public bool LookAtTarget { get; set; }

    public WaveExtraData WaveExtraData { get; set; }

    public Action<IWaveController> OnFinished { get; set; }

    public Action<SceneObject> OnReachedDestination { get; set; }

    public Action<IWaveController> OnReachedEndPosMovePath { get; set; }

    public bool syncReachEndPosIntroPath { get; set; }

    public bool startMoveIdlePath { get; set; }

    public bool didCountMoveIdlePath { get; set; }

    public int syncGroupID { get; set; }

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
        (this.hpLevel, this.atkLevel, this.index) = (hpLevel, atkLevel, index);
        isInstalled = true;
        maxHp = hp;
        var battle = GamePlayManager.instance;
        battle?.enemyContainer?.AddEnemy(this);
        if (IsNormalEnemy)
            battle?.IEnemyControllerOnSpawned(Object.Name);
    }

    public virtual void Run()
    {
        Object.Active = true;
        state = State.intro;
    }

    public virtual void Retreat() => state = State.retreat;

    /// <summary>Back to what it was in its pool.</summary>
    public virtual void ResetData()
    {
        state = State.none;
        isInstalled = false;
        callbackDie = null;
        OnFinished = null;
    }

    /// <summary>A shot touches the enemy: damage, status effects, the shot's own callbacks.</summary>
    public virtual void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
    }

    /// <summary>It begins to die. Only the first call counts.</summary>
    public virtual void SetUpDie()
    {
    }

    /// <summary>The last step of every life, dead or gone: out of the list of the living, the wave is told, back to the pool.</summary>
    public virtual void DestroyEnemy()
    {
        GamePlayManager.instance?.enemyContainer?.RemoveEnemy(this);
        var finished = OnFinished;
        OnFinished = null;
        finished?.Invoke(this);
        Object.Despawn();
    }

    public virtual void SetUpSlow(float time, float percentSpeedSlow)
    {
    }

    public virtual void SetUpFreeze(float time, bool hasStunnedEffect)
    {
    }

    public virtual void SetUpKnockBack(float time, Vector2 knockBackRange)
    {
    }

    public virtual void SetUpGravitated(GravityInfo gravityInfo)
    {
    }

    public virtual void FinishGravitated()
    {
    }

    /// <summary>Asked before each hit effect: a hail of shots shows only some of them.</summary>
    public virtual bool AddEffectHit()
    {
        if (Time.Now < nextEffectHit)
            return false;
        nextEffectHit = Time.Now + TimeBetweenEffectsHit;
        return true;
    }

    // The marks that a shot of a strong or weak element leaves.

    public virtual void CreateEffectIncreaseElemental()
    {
    }

    public virtual void CreateEffectDecreaseElemental()
    {
    }

    protected override void OnDespawned() => ResetData();
}

/// <summary>Enemies that fly along ways and can be pushed, frozen and pulled.</summary>
public class IMonsterController : IEnemyController
{
    /// <summary>The next one of a chain.</summary>
    public IMonsterController nextMonster;
}
