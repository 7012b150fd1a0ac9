/*
 * Binds a drone to a ship, arms its guns from its record and runs it through the battle. Install
 * subscribes it to the ship's callbacks; the passive and collection skills then fill
 * parameterBonus, InstallGun hands that to the guns, and SetUpFly starts the fire, so the calls
 * belong in this order. During the battle, silence and pause hold the guns, level pick-ups arm
 * them again, and the ship's callbacks drive fall and revival. ResetData undoes the binding, after
 * which the drone can be installed again. The behaviours are told of each of these turns and may
 * bring guns of their own.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A drone beside the ship: it keeps to its place and fires its gun as strong as its record says. What a kind does beyond
/// that is a part of its template, not a class of its own.
/// </summary>
public class IPetController : ICharacterController
{
    private const float NormalSpeed = 1, SpeedOfBerserk = 2;
    private const float SizeOfAura = 0.5f;

    public Animator myAnimator;
    /// <summary>
    /// One object for the drone's whole life: InstallGun gives this same instance to each gun, and
    /// ResetData empties it instead of replacing it.
    /// </summary>
    public CharactorParameterBonus parameterBonus = new();
    /// <summary>
    /// May be null; then only the guns of the behaviours are armed, and GetItemLevelUp has to call
    /// Armed itself.
    /// </summary>
    public IGunController? gunController;

    public IGunController Gun => Needed(gunController);

    /// <summary>The share of the way to its place that it flies each second.</summary>
    public float speedFollow = 20;

    /// <summary>0 left, 1 right, then the places of dropped drones.</summary>
    public int slotIndex;

    /// <summary>Its body hurts whom it touches.</summary>
    public bool canMakeDamage;

    /// <summary>Off while it is away from its place.</summary>
    public bool canFollow = true;

    public SceneObject objFollow;

    /// <summary>The ease of its bullets when the battle begins.</summary>
    public Ease easeOfBullets;

    private readonly List<DroneBehaviour> behaviours = [];
    private readonly List<IGunController> guns = [];
    private int powerUpCollected;
    /// <summary>
    /// Set by SetUpFly and SetUpRevive, cleared by a fall or a reset; it keeps a second SetUpFly
    /// from starting the guns twice.
    /// </summary>
    private bool isFlying;

    /// <summary>
    /// One bit for each cause of silence, so that the end of one cause does not lift another.
    /// </summary>
    private Silence silence;

    /// <summary>The gas that it is in and has felt.</summary>
    private readonly List<Collider> clouds = [];

    public IMountController? host { get; set; }

    public PetDetail? petDetail { get; set; }

    /// <summary>
    /// Decided by the place that it follows, not by slotIndex; before SetUpFollow has given it a
    /// place, it is not the left one.
    /// </summary>
    public bool IsLeftPet => host != null && objFollow == host.slotPetOnLeft;

    public bool IsRightPet => host != null && objFollow == host.slotPetOnRight;

    /// <summary>Of a team that helps out: what it does is no deed of the player's.</summary>
    public bool isPartner => host is { isPartner: true };

    public bool isSilent => silence != Silence.None;

    /// <summary>It stands still.</summary>
    public bool isPause { get; private set; }

    /// <summary>Nothing is seen of it and what it wears, but for a shield that it holds before the ship. What it swings hurts nobody.</summary>
    public bool IsHidden
    {
        get;
        set
        {
            field = value;
            foreach (var part in Object.Children)
                part.IsHidden = value && part.Get<DroneShields>() == null;
            foreach (var gun in guns)
            {
                if (gun is GunOrbitController orbit)
                    orbit.IsHurting = !value;
            }
        }
    }

    public int currentLevel { get; private set; } = 1;

    public AuraController auraBerserk { get; private set; }

    /// <summary>
    /// Without a record the limit is 0, so nothing can be collected.
    /// </summary>
    public bool CanCollectPowerUp => powerUpCollected < (petDetail?.myInfo.maxItemLevelUpCanCollect ?? 0);

    private int Stars => petDetail?.levelEvolution ?? 1;

    /// <summary>
    /// Does nothing while installed, so ResetData must come before a change of ship. Without a
    /// record the drone starts at level 1 and keeps the element it had.
    /// </summary>
    public virtual void Install(PetDetail? detail, IMountController host)
    {
        if (isInstalled)
            return;
        (petDetail, this.host) = (detail, host);
        currentLevel = detail?.level ?? 1;
        powerUpCollected = 0;
        isInstalled = true;
        if (detail?.KnownInfo is { } info)
            element = info.element;
        foreach (var behaviour in behaviours)
            behaviour.TakeColours();
        PrefabNeedToCreateInPool.Preload(listPrefabNeedToCreateInPool);
        if (host?.myCallbackManager is not { } callbacks)
            return;
        // ResetData takes off these same three; one added here must be removed there too, or the
        // old ship would go on calling the drone.
        callbacks.onHideAndWaitToRevive += HideAndWaitToRevive;
        callbacks.onRevive += SetUpRevive;
        callbacks.onDestroy += SelfDestruction;
    }

    /// <summary>It goes on beside another ship.</summary>
    public void InstallAgainForNewMountInterChange(IMountController host)
    {
        // Must come first, as Install returns at once while the drone is installed. The record
        // outlives the reset, but the bonuses do not: skills and guns have to be installed again
        // afterwards.
        ResetData();
        Object.Active = true;
        Install(petDetail, host);
    }

    public void InstallPassiveSkill()
    {
        foreach (var skill in petDetail?.passiveSkills ?? [])
            UtilitiesForHost.InstallPassiveSkillToHost(this, parameterBonus, skill);
    }

    /// <summary>After everything that strengthens the drone.</summary>
    public void InstallGun()
    {
        if (!isInstalled)
            return;
        // Arming the main gun calls Armed on all behaviours, so here Armed runs before their own
        // guns are installed and before GunInstalled. An Armed must not count on what GunInstalled
        // sets up.
        if (gunController != null)
            InstallGun(gunController, 1);
        foreach (var behaviour in behaviours)
        {
            foreach (var gun in behaviour.guns)
                InstallGun(gun, behaviour.share, behaviour.PaceOfGuns);
            behaviour.GunInstalled();
        }
    }

    /// <summary>The skills of the collections that the squad fulfils, when this drone belongs to them.</summary>
    public void InitCollectionBonus(MountDetail mount, PetDetail? left, PetDetail? right)
    {
        foreach (var (collection, level) in GameInformation.instance.bonusCollectionDataSO.ReachedBy(mount, left, right))
        {
            if (collection.petPassiveBonus.Exists(member => member.petType == petDetail?.petType))
                UtilitiesForHost.InstallPassiveSkillToHost(this, parameterBonus, collection.GetPassiveSkillDetailForPet(petDetail, level));
        }
    }

    public virtual void SetUpFollow(SceneObject place)
    {
        // Before Install the place is dropped without a word, so the drone would have nothing to
        // follow.
        if (isInstalled)
            (objFollow, canFollow) = (place, true);
    }

    /// <summary>It stands still and holds its fire.</summary>
    public void SetPause(bool value)
    {
        isPause = value;
        foreach (var gun in guns)
        {
            if (value)
                gun.PauseShot();
            else
                gun.ResumeShot();
        }
    }

    /// <summary>The battle begins.</summary>
    public void SetUpFly()
    {
        if (!isInstalled || isFlying)
            return;
        isFlying = true;
        Begin(easeOfBullets);
    }

    public void SetUpSilent(Silence by = Silence.Scripted)
    {
        if (!isInstalled)
            return;
        // A second cause only adds its bit; the guns are held once, when the first one comes.
        bool wasSilent = isSilent;
        silence |= by;
        if (!wasSilent)
            HoldFire();
    }

    public void SetUpFinishSilent(Silence by = Silence.Scripted)
    {
        bool wasSilent = isSilent;
        silence &= ~by;
        // Fire resumes only when the last cause goes: with Gas and Scripted both set, the end of
        // Gas leaves Scripted, and the guns stay held.
        if (!isInstalled || !wasSilent || isSilent)
            return;
        foreach (var gun in guns)
            gun.ResumeShot();
    }

    /// <summary>
    /// The drone stays installed and subscribed, so that the ship's onRevive still reaches it.
    /// </summary>
    public void HideAndWaitToRevive()
    {
        if (!isInstalled)
            return;
        isFlying = false;
        silence = Silence.None;
        SetUpFinishEffectStatusBerserk();
        gunController?.SetUpStopShot();
        foreach (var behaviour in behaviours)
            behaviour.End();
        foreach (var gun in guns)
            gun.canAddParameterBonus = false;
        canFollow = true;
        // Jumps there at once instead of gliding, since the ship may have fallen far from where
        // the drone was.
        if (objFollow.Alive())
            Object.Position = objFollow.Position;
    }

    public void SetUpRevive()
    {
        if (!isInstalled)
            return;
        isFlying = true;
        Begin(Ease.Linear);
        foreach (var gun in guns)
            gun.canAddParameterBonus = true;
    }

    /// <summary>One level more for this battle.</summary>
    public virtual void GetItemLevelUp()
    {
        if (!isInstalled)
            return;
        // Told of each pick-up, even when the drone has reached its limit and gains no level.
        foreach (var behaviour in behaviours)
            behaviour.LevelPickedUp();
        if (!CanCollectPowerUp)
            return;
        powerUpCollected++;
        // Must rise before Strengthen, which reads it. With a limit of 3, a drone of level 5 ends
        // at 8, and a fourth pick-up changes no level.
        currentLevel++;
        if (gunController != null)
            Strengthen(gunController, 1);
        foreach (var behaviour in behaviours)
        {
            foreach (var gun in behaviour.guns)
                Strengthen(gun, behaviour.share, behaviour.PaceOfGuns);
            if (gunController == null)
                behaviour.Armed();
        }
    }

    public override void SetUpEffectStatusBerserk()
    {
        if (!isInstalled)
            return;
        SetClipSpeed(SpeedOfBerserk);
        // The aura is made once and then only hidden and shown; without a battle or a template
        // there is none.
        if (!auraBerserk.Alive() && GamePlayManager.instance?.playerManager?.auras.berserk.auraPrefab is { } template)
        {
            auraBerserk = template.Instantiate<AuraController>(Object);
            auraBerserk.Object.LocalScale *= SizeOfAura;
            // The setter of IsHidden reached only the children of that moment, so a new one has to
            // take over the state.
            auraBerserk.Object.IsHidden = IsHidden;
        }
        auraBerserk?.SetVisible();
    }

    public override void SetUpFinishEffectStatusBerserk()
    {
        SetClipSpeed(NormalSpeed);
        if (auraBerserk.Alive())
            auraBerserk.Hide();
    }

    public virtual void ResetData()
    {
        // Has to run while isInstalled is still true: SetClipSpeed ignores a drone that is not
        // installed, and its clips would stay at double speed.
        SetUpFinishEffectStatusBerserk();
        isInstalled = isFlying = isPause = false;
        silence = Silence.None;
        // A ship must not call one that has left it.
        if (host?.myCallbackManager is { } callbacks)
        {
            callbacks.onHideAndWaitToRevive -= HideAndWaitToRevive;
            callbacks.onRevive -= SetUpRevive;
            callbacks.onDestroy -= SelfDestruction;
        }
        host = null;
        currentLevel = 1;
        powerUpCollected = 0;
        parameterBonus.situations?.Destroy();
        parameterBonus.ResetData();
        clouds.Clear();
        StopRoutines();
        foreach (var behaviour in behaviours)
        {
            behaviour.End();
            behaviour.Left();
        }
        canFollow = true;
        // What the gun holds ends with its shooting.
        gunController?.SetUpStopShot();
        gunController?.ResetData();
        foreach (var behaviour in behaviours)
        {
            foreach (var gun in behaviour.guns)
                gun.ResetData();
        }
    }

    public virtual void SelfDestruction()
    {
        ResetData();
        // Only switched off, not destroyed; InstallAgainForNewMountInterChange can wake it.
        Object.Active = false;
    }

    protected override void OnCreated()
    {
        // Collected once, inactive ones included; a gun added later is not paused, silenced or
        // resumed with the others.
        Object.GetAllInChildren(guns, includeInactive: true);
        Object.GetAllInChildren(behaviours, includeInactive: true);
        foreach (var behaviour in behaviours)
            behaviour.drone = this;
    }

    protected override void OnFrame()
    {
        // At speedFollow 20, a frame of 0.01 s covers a fifth of the way that is left. A frame of
        // 0.1 s would give 2; the clamp makes it 1, so the drone lands on its place and does not
        // overshoot.
        if (isInstalled && !isPause && canFollow && objFollow.Alive())
            Object.Position = Vector2.Lerp(Object.Position, objFollow.Position, Math.Clamp(speedFollow * Time.Delta, 0, 1));
    }

    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag != Constant.tagSilentGas || host is { isImmune: true })
            return;
        // Clouds may overlap, so each is remembered, and the silence ends with the last one left.
        clouds.Add(other);
        SetUpSilent(Silence.Gas);
    }

    protected override void OnContactExit(Collider other)
    {
        // Remove is false for gas that was never felt, such as gas entered while the ship was
        // immune; leaving that changes nothing.
        if (clouds.Remove(other) && clouds.Count == 0)
            SetUpFinishSilent(Silence.Gas);
    }

    /// <summary>Gives a gun the record's strength, or a share of it, at the drone's level and pace or others.</summary>
    public void Arm(IGunController gun, float share = 1, int level = 0, float pace = 0)
    {
        if (level <= 0)
            level = currentLevel;
        if (petDetail?.KnownInfo is { } info)
        {
            gun.InitStatusEffectInfoAgain(Stars, level);
            var stat = info.mainStat.At(Stars, level);
            // Level 1 gets the basic damage alone. With 10 basic, 2 additional, level 5 and a
            // share of 0.5 it is (10 + 2 * 4) * 0.5 = 9. The share touches neither armour piercing
            // nor pace.
            gun.basicDamage = (stat.basicDamage + stat.additionalDamage * (level - 1)) * share;
            gun.basicArmorPierceDamage = stat.basicArmorPierceDamage;
            gun.basicAttackSpeed = pace > 0 ? pace : stat.basicAtkSpeed;
        }
        // Stands after the new values, since an Armed may read basicDamage as the full strength
        // and write back a part of it, as DroneGathersInRest does.
        if (gun == gunController)
        {
            foreach (var behaviour in behaviours)
                behaviour.Armed();
        }
        gun.SetInfoAgain();
        gun.ApplyAttackSpeedMultiplier();
    }

    private void InstallGun(IGunController gun, float share, float pace = 0)
    {
        gun.SetParameterBonusFromHost(parameterBonus);
        gun.currentElementOfBullet = element;
        gun.Install(this, currentLevel);
        Arm(gun, share, pace: pace);
        gun.canAddParameterBonus = true;
    }

    private void Strengthen(IGunController gun, float share, float pace = 0)
    {
        gun.InstallAgain(this, currentLevel);
        Arm(gun, share, pace: pace);
    }

    private void Begin(Ease ease)
    {
        // What others do counts before its first shot.
        foreach (var one in guns)
            one.SetCheckCallBackForGun();
        // Each behaviour begins, even after one has claimed the gun; a single claim is enough to
        // keep the main gun from being started here.
        bool isHeld = false;
        foreach (var behaviour in behaviours)
        {
            behaviour.Begin();
            isHeld |= behaviour.HoldsGun;
        }
        // Only a GunController takes an ease; other kinds start without one.
        if (!isHeld && gunController is GunController gun)
            gun.SetUpShot(ease);
        else if (!isHeld)
            gunController?.SetUpShot();
        // It may have come through gas.
        if (isSilent)
            HoldFire();
    }

    private void HoldFire()
    {
        foreach (var gun in guns)
            gun.PauseShot();
        foreach (var behaviour in behaviours)
            behaviour.Silenced();
    }

    private void SetClipSpeed(float speed)
    {
        if (isInstalled && myAnimator.Alive())
            myAnimator.Speed = speed;
    }
}
