/*
 * Builds the player's squad at the start of a battle and again whenever another ship comes into
 * play. Install picks the squad from the battle mode, then makes the ship, hangs the drones on it
 * and arms them all. InPlay says which squad is meant: InitMount, InitPet and Load read it, so it
 * must be set before they run, and in that order, because drones need the ship's slots and arming
 * needs both. The succession code sets InPlay itself and goes through the same three steps.
 * mountController and petControllers hold the result and are replaced with each change.
 */
using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The squad of a battle: makes the ship and its drones from the save, arms them, and says where the player is.</summary>
public partial class PlayerManager : Component
{
    /// <summary>The place below the view from which ships fly in.</summary>
    public Vector2 startPos = new(0, -7);

    public TimeDurationOfMountState timeDurationOfState = new();
    public AuraInfos auras = new();
    public SquadEffects effects = new();

    /// <summary>Weapons that pickups give for a while.</summary>
    public Dictionary<TypePowerUp, Template> weapons = [];

    /// <summary>
    /// The three main details describe the player's own squad, not the one in play. Own is put
    /// together from them, so they must stay as they are while another squad flies.
    /// </summary>
    public MountDetail mainMountDetail { get; set; }

    public PetDetail? mainPetLeftDetail { get; set; }

    public PetDetail? mainPetRightDetail { get; set; }

    public IMountController mountController;
    /// <summary>
    /// Its identity matters: Remove credits points only if it is handed this very list.
    /// </summary>
    public List<IPetController> petControllers = [];

    /// <summary>Decoys: enemies shoot at the nearest of them instead of the ship.</summary>
    public List<PuppetController> listPuppet { get; set; } = [];

    /// <summary>
    /// Turns true one step after the squad is complete. Until then SetUpIntro does nothing.
    /// </summary>
    public bool isInstalled { get; protected set; }

    private static GamePlayManager Battle => GamePlayManager.Current;

    /// <summary>Each step needs those before it: drones get the ship's help before their guns are installed.</summary>
    public virtual IEnumerator Install()
    {
        if (isInstalled)
            yield break;
        // Comes first, because the ship and drones are made from InPlay and the list of waiting
        // squads leaves out the main ship.
        InitMainDetailOfMountAndPet();
        Battle.mountHealthBar?.Install(Battle.currentGamePlayInfo.MountMaxHP);
        InitMount();
        Battle.mountHealthBar?.BeginWith(mountController.hp);
        InitPet();
        Load();
        // Only after Load, which installs the gun whose index and level are read here.
        Battle.collectObject?.SwitchToGun(mountController.CurrentIndexGun, mountController.CurrentLevelGun);
        SetUpListMountInterChange();
        Battle.mountHealthBar?.RefreshImageHP();
        // The bonus is in percent: 100 gives 1 + 100 / 100, twice the time. Without event rules
        // the factor is 1.
        timePartnerActive = Battle.currentGamePlayInfo.timePartnerActive * (1 + (Battle.EventRules?.percentTimePartnerActiveBonus ?? 0) / 100);
        CountBonuses();
        Battle.callbackManager.callbackGetSpecialSkillItem = () => GamePlayManager.instance?.btnSkill?.CollectSpecialSkillItem();
        yield return null;
        isInstalled = true;
        yield return null;
    }

    /// <summary>
    /// If the squad is not installed yet, onFinished is dropped, not kept for later.
    /// </summary>
    public void SetUpIntro(Action onFinished)
    {
        if (isInstalled)
            mountController?.SetUpIntro(onFinished);
    }

    /// <summary>The drones that fly with the present ship.</summary>
    public List<IPetController> GetCurrentPetDetail() => petControllers;

    /// <summary>The ship's object while it is in play, else null: a fallen one that waits to return is out of sight.</summary>
    public SceneObject? GetMount() => mountController.IsThere() && mountController.currentState != IMountController.State.waitToRevive ? mountController.Object : null;

    /// <summary>At the ship and with it.</summary>
    public EffectController? ShowEffect(Template effect, IMountController ship)
    {
        var shown = GamePlayManager.instance?.effectManager?.CreateEffect(effect, ship.Object.Position);
        shown?.SetFollow(ship.Object, default);
        return shown;
    }

    /// <summary>Who flies in this mode.</summary>
    private void InitMainDetailOfMountAndPet()
    {
        var squad = BattleMode.Current.Squad;
        (mainMountDetail, mainPetLeftDetail, mainPetRightDetail) = (squad.mountDetail, squad.leftPet, squad.rightPet);
        InPlay = squad;
    }

    /// <summary>
    /// A ship's model must have a prefab; a drone without one is merely left out.
    /// </summary>
    private void InitMount()
    {
        mountController = InPlay.mountDetail.GetCurrentModelInfo().prefab!.Instantiate<IMountController>(Object, startPos);
        mountController.Install(InPlay.mountDetail);
        mountController.aura.Load(mountController.Object, auras);
        ReportFirstBattleOfShip();
    }

    private void InitPet()
    {
        // A new list instead of a cleared one: while a partner flies, the former list is kept for
        // the return of the player's own drones.
        petControllers = [];
        if (!Battle.currentGamePlayInfo.canSummonMyPets)
            return;
        AddPet(InPlay.leftPet, mountController.slotPetOnLeft, isLeft: true);
        AddPet(InPlay.rightPet, mountController.slotPetOnRight, isLeft: false);
        ReportFirstBattleOfDrones();
    }

    /// <summary>In the first battle the drones come late. They begin when they are told to fly.</summary>
    public void AddPetInTutorial(PetDetail left, PetDetail right)
    {
        (mainPetLeftDetail, mainPetRightDetail) = (left, right);
        // Built anew, so that InPlay includes the drones just set; collection checks read them
        // from there.
        InPlay = Own;
        AddPet(left, mountController.slotPetOnLeft, isLeft: true);
        AddPet(right, mountController.slotPetOnRight, isLeft: false);
        // Load is not run again here, as it would also install the ship's skills, equipment and
        // guns a second time.
        foreach (var pet in petControllers)
        {
            pet.InstallPassiveSkill();
            pet.InstallGun();
        }
    }

    private void AddPet(PetDetail? detail, SceneObject place, bool isLeft)
    {
        if (detail?.GetCurrentModelInfo()?.prefab is not { } model)
            return;
        // The slot's position is converted to this object's space, since the drone is made under
        // it.
        var pet = model.Instantiate<IPetController>(Object, Object.ToLocal(place.Position));
        pet.Install(detail, mountController);
        pet.SetUpFollow(place);
        pet.slotIndex = isLeft ? 0 : 1;
        petControllers.Add(pet);
        mountController.AddToMyListPet(pet);
        var joined = Battle.collectionInfo.listPetJoinBattle;
        // A drone's total starts at 0 when it first joins. One that is already listed keeps its
        // points; partners are not listed, so theirs start anew each time.
        if (!joined.Contains(detail))
        {
            detail.TotalGainScore = 0;
            if (!pet.isPartner)
                joined.Add(detail);
        }
        // Points count from here. A drone that comes at 100 and leaves at 250 gains 150; back at
        // 400 and gone at 500, it has 250.
        detail.InitScore = Battle.collectionInfo.score;
    }

    /// <summary>The drones in play have had their part in the points since they came.</summary>
    public void UpdateDataBeforeChangeMount()
    {
        float score = Battle.collectionInfo.score;
        foreach (var drone in petControllers)
        {
            if (drone.petDetail is not { } detail)
                continue;
            detail.TotalGainScore += score - detail.InitScore;
            // Moves the start forward, so that a second call at the same score adds nothing.
            detail.InitScore = score;
        }
    }

    /// <summary>What the squad fights with.</summary>
    private void Load()
    {
        // Where the mode forbids attacks, passive skills, equipment and bonuses are left out too,
        // not only guns.
        if (!Battle.currentGamePlayInfo.canAttack)
            return;
        InitPassiveSkillToPetAndMount();
        InitEquipmentToMount();
        InitBonusEffectMount();
        InitCollectionBonus();
        InitGunToPetAndMount();
        InitActiveSkillMount();
        mountController.MakeSuperShotReady();
    }

    private void InitPassiveSkillToPetAndMount()
    {
        mountController.InstallPassiveSkill();
        foreach (var pet in petControllers)
            pet.InstallPassiveSkill();
    }

    private void InitEquipmentToMount() => mountController.InstallMyEquipment(
        InPlay.mountDetail.cacheListWeapon, InPlay.mountDetail.cacheListClothes, InPlay.mountDetail.cacheListJewelry, InPlay.mountDetail.SetBonusData);

    private void InitBonusEffectMount() => mountController.InstallBonusEffect();

    private void InitCollectionBonus()
    {
        var left = petControllers.Count > 0 ? petControllers[0].petDetail : null;
        var right = petControllers.Count > 1 ? petControllers[1].petDetail : null;
        mountController.InstallCollectionBonus(InPlay.mountDetail, left, right);
        foreach (var pet in petControllers)
            pet.InitCollectionBonus(InPlay.mountDetail, left, right);
    }

    private void InitGunToPetAndMount()
    {
        mountController.InstallGun();
        // All drones receive the ship's bonuses before the first of their guns is installed.
        foreach (var pet in petControllers)
            GiveBonuses(mountController.petParameterBonus, pet.parameterBonus);
        foreach (var pet in petControllers)
            pet.InstallGun();
    }

    private void InitActiveSkillMount() => mountController.InstallActiveSkill();

    private static void GiveBonuses(CharacterPetParameterBonus from, CharactorParameterBonus to)
    {
        // Adds to what the drone has: 10 onto 5 makes 15, and a second call would make 25. So it
        // may run only once for each drone. The first four values come from the ship's Buff
        // fields, the others from fields of the same name.
        to.percentDamageBonus += from.percentDamageBonusBuff;
        to.percentAtkSpeedBonus += from.percentAtkSpeedBonusBuff;
        to.criticalChanceBonus += from.criticalChanceBonusBuff;
        to.percentCriticalDamageBonus += from.percentCriticalDamageBonusBuff;
        to.percentStatusEffectTimeBonus += from.percentStatusEffectTimeBonus;
        to.percentDamageBonusWhenEnemyHasElementalAbuse += from.percentDamageBonusWhenEnemyHasElementalAbuse;
        to.percentDamageBonusWhenEnemyIsUnbenefitcal += from.percentDamageBonusWhenEnemyIsUnbenefitcal;
        to.percentDamageBonusWhenEnemyIsWeak += from.percentDamageBonusWhenEnemyIsWeak;
        to.damageBonus += from.damageBonus;
    }
}
