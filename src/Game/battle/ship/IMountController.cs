using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The player's ship in battle: three guns, its drones, its hit points, and the host of every skill and bonus.</summary>
public class IMountController : ICharacterController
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

    public State currentState;

    /// <summary>Whole points; a hit takes one.</summary>
    public float hp = 3;

    public Bound bound = new(-2.6f, 2.6f, 4.6f, -4.6f);
    public SceneObject firePosition;
    public SceneObject slotPetOnLeft;
    public SceneObject slotPetOnRight;

    /// <summary>What pickups must touch.</summary>
    public MyCollider2D myVirtualCollider;

    /// <summary>What draws pickups in.</summary>
    public MyCollider2D myMagnetAura;

    public List<Template> listGunPrefab = [];
    public CharactorParameterBonus parameterBonus = new();
    public CharacterPetParameterBonus petParameterBonus = new();
    public IMountCallbackManager myCallbackManager;
    public Animator myAnimator;

    /// <summary>One for each of its gun templates, in the same order.</summary>
    public List<IGunController> listGunController = [];

    public IGunController currentActiveGun;

    public MountDetail mountDetail { get; set; }

    public IPombrelSkillController currentActiveSkill { get; set; }

    /// <summary>Level-up pickups included.</summary>
    public int currentLevelOfMount { get; set; } = 1;

    public bool isPartner { get; set; }

    public bool isMountInterChange { get; set; }

    /// <summary>It follows the finger.</summary>
    public bool canTouch { get; set; }

    /// <summary>No hit reaches it.</summary>
    public virtual bool immortal => false;

    /// <summary>Gas and paralysis do nothing to it.</summary>
    public bool isImmune { get; set; }

    public bool isSilent { get; set; }

    public virtual bool isUsingDoubleScore => false;

    public List<IPetController> myPets { get; set; } = [];

    public int CurrentIndexGun => listGunController.IndexOf(currentActiveGun);

    /// <summary>From 1; 0 before the first.</summary>
    public int CurrentLevelGun => (currentActiveGun?.currentLevel ?? -1) + 1;

    public virtual void Install(MountDetail detail)
    {
        mountDetail = detail;
        currentLevelOfMount = detail.level;
        hp = baseHp = GamePlayManager.instance?.currentGamePlayInfo.MountMaxHP ?? hp;
        isInstalled = true;
    }

    /// <summary>It flies in from below; the call comes when it has arrived.</summary>
    public virtual void SetUpIntro(Action onFinished)
    {
        currentState = State.intro;
        Tween.MoveY(Object, -3, 1).Eased(Ease.OutBack).OnComplete(() => onFinished?.Invoke());
    }

    public virtual void SetUpFly()
    {
        if (!isInstalled || currentState is State.fly or State.die)
            return;
        currentState = State.fly;
        canTouch = true;
        myCallbackManager?.onShot?.Invoke();
    }

    public void SetCanTouch(bool canTouch) => this.canTouch = canTouch;

    /// <summary>Without a revive being offered; as a quit it leaves no blame.</summary>
    public virtual void ForceToDie(bool isQuit)
    {
        currentState = State.die;
        GamePlayManager.instance?.SetUpEndGame(false);
    }

    /// <summary>Off the top of the screen, after a won battle.</summary>
    public virtual void MoveOverScreen() => Tween.MoveY(Object, 7, 1).Eased(Ease.InQuad);

    public virtual void SetUpRevive()
    {
    }

    /// <summary>The special skill, when it is ready.</summary>
    public virtual void SetUpSkill()
    {
    }

    public virtual void SetImmune(bool immune) => isImmune = immune;

    public virtual void SetUpBeforeUsingSpecialSkill() => GamePlayManager.instance?.backgroundManager?.DimBG();

    public virtual void SetUpAfterUsingSpecialSkill() => GamePlayManager.instance?.backgroundManager?.UnDimBG();

    public void AddToMyListPet(IPetController pet) => myPets.Add(pet);

    // Pickups.

    public virtual void GetItemGun(int gunIndex)
    {
    }

    public virtual void GetItemDualGun()
    {
    }

    public virtual void GetItemDoubleScore()
    {
    }

    public virtual void GetItemPombrelSpecialSkill() => GamePlayManager.instance?.callbackManager.callbackGetSpecialSkillItem?.Invoke();

    public virtual void GetItemLevelUp(int level, int times)
    {
    }

    public virtual void GetItemHpBonus(float hpBonus)
    {
    }

    /// <summary>The weapon of a power-up, for a while.</summary>
    public virtual void GetItemWeapon(TypePowerUp weapon)
    {
    }
}
