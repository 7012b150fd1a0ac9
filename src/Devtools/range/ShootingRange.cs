using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Who shoots at the range, with what, and at whom.</summary>
public sealed record RangePlan(IMountInfo.MountType Ship = BattleSetup.DefaultShip)
{
    public int Level { get; init; } = 20;

    /// <summary>What a player has, in place of a ship of its own and whatever else is said of it here, but for its special skill.</summary>
    public PlayersSquad Squad { get; init; }

    /// <summary>Of the ship; 0 are those that its level brings.</summary>
    public int Stars { get; init; }

    public IPetInfo.PetType[] Drones { get; init; } = [];

    /// <summary>The only passive skill that the ship has.</summary>
    public IPassiveSkillInfo.Type Skill { get; init; }

    /// <summary>On whose shots that one rides. They do no harm themselves.</summary>
    public IPassiveSkillInfo.Type Carrier { get; init; }

    /// <summary>Otherwise the ship's own.</summary>
    public string Special { get; init; } = "";

    /// <summary>Of both skills.</summary>
    public int SkillLevel { get; init; } = 3;

    /// <summary>The only piece of equipment.</summary>
    public EquipmentItemStatData Stat { get; init; }

    /// <summary>The ship's own guns stay silent.</summary>
    public bool HoldsFire { get; init; }

    /// <summary>Hit points of a target; those that fall are put out again.</summary>
    public float TargetHp { get; init; } = 1e7f;

    /// <summary>Targets lose their hit points in so many seconds, whoever hits them, and are fresh again, each time of the next element: equal shots meet equal targets.</summary>
    public float SecondsToFall { get; init; }

    public ICharacterController.Element TargetElement { get; init; }

    /// <summary>Of the element that the ship's own beats.</summary>
    public bool TargetsAreBeaten { get; init; }

    /// <summary>Only as many as there usually are in a battle, all over the field.</summary>
    public bool FewTargets { get; init; }

    /// <summary>One target alone, as large as a guardian. The ship sways below it: nobody flies exactly below an enemy.</summary>
    public bool MeetsGuardian { get; init; }

    /// <summary>The ship goes below one target after the other, as pilots do.</summary>
    public bool Aims { get; init; }

    public bool DronesHoldFire { get; init; }

    /// <summary>It is about the left drone, which alone fires, and which has the skill.</summary>
    public bool IsAboutDrone { get; init; }

    /// <summary>Enemies' shots come down on the ship and on each of its drones.</summary>
    public bool IsUnderFire { get; init; }

    /// <summary>When the ship begins to fire.</summary>
    public Action<ShootingRange> Begin { get; init; }

    /// <summary>In every frame from then on.</summary>
    public Action<ShootingRange> Frame { get; init; }

    /// <summary>A special skill, used again and again by the first ship that has it.</summary>
    public static RangePlan ForSpecial(string special) => new(DOListShip.Instance.listShip.Find(ship => ship.activeSkill.skillsInfo[0].info == SkillCatalogue.Active(special))!.mountType)
    {
        Special = special, HoldsFire = true, FewTargets = true, Frame = range => range.Every(6, range.PressSkill),
    };

    /// <summary>A passive skill alone, with whatever it waits for: a level-up, taps, the call of its button.</summary>
    public static RangePlan For(IPassiveSkillInfo.Type skill) => new()
    {
        Skill = skill,
        Carrier = CarrierOf(skill),
        HoldsFire = SkillCatalogue.Passive(skill).skillLauncherPath != "",
        Drones = SquadronMove.Is(SkillCatalogue.Passive(skill)) ? [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02] : [],
        DronesHoldFire = true,
        Begin = range =>
        {
            if (range.Ship.Object.GetInChildren<ExtraGunsWeapon>() != null)
                range.PickUp(TypePowerUp.TeamLevelUp);
            if (range.Ship.Object.GetInChildren<RidingWeapon>() != null)
                DisarmCarrier(range.Ship.Object);
        },
        Frame = range =>
        {
            range.Every(1.1f, () => range.Battle.callbackManager.callbackTap?.Invoke(default));
            if (SquadronMove.Of(range.Ship) is { } move)
                range.Every(move.Cooldown, move.Call);
        },
    };

    /// <summary>One of the ship's guns, from 0, held at a level; the one past the last is the super level.</summary>
    public static RangePlan For(IMountInfo.MountType ship, int stars, int gun, int level) => new(ship)
    {
        Stars = stars,
        Begin = range =>
        {
            range.Ship.SwitchGun(gun);
            range.Ship.currentActiveGun.SetGunLevel(level);
        },
        Frame = range =>
        {
            var active = range.Ship.currentActiveGun;
            if (level >= active.TotalNormalLevel() && active.shotState == IGunController.ShotState.NORMAL)
                active.IncreaseLevel();
        },
    };

    /// <summary>A pair of drones alone, with whatever may set one off: taps, deaths, special skills, pickups, hostile shots.</summary>
    public static RangePlan For(IPetInfo.PetType drone) => new()
    {
        Drones = [drone, drone],
        HoldsFire = true,
        // A flail reaches for where enemies are in a battle, and no nearer.
        FewTargets = IPetInfo.Of(drone).models[0].prefab!.Prototype.GetInChildren<FlailController>(includeInactive: true) != null,
        // Cadets fall with the first hit.
        IsUnderFire = !IsColumn(drone),
        Begin = range =>
        {
            if (IsColumn(drone))
                range.Ship.myPets.ForEach(static pet => pet.GetItemLevelUp());
        },
        Frame = range =>
        {
            var calls = range.Battle.callbackManager;
            range.Every(1.1f, () => calls.callbackTap?.Invoke(default));
            range.Every(1, () => calls.callbackEnemyDie?.Invoke());
            range.Every(6, () => calls.callbackActiveSkillFinished?.Invoke());
            if (range.Ship.myPets.Exists(static drone => drone.Object.GetInChildren<DroneFetches>() != null))
                range.Every(20, () => range.Battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/score"), new(1.5f, 2)));
        },
    };

    /// <summary>
    /// As a battle is: targets do not last, and from <see cref="ShootingRange.BossAt"/> on there is a boss. Pickups, taps and a hit come as often as
    /// they do there, and the end of special skills.
    /// </summary>
    public static RangePlan LikeBattle => new()
    {
        Level = 100,
        Drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02],
        DronesHoldFire = true,
        SecondsToFall = 1.5f,
        TargetHp = 1e12f,
        Aims = true,
        Frame = range =>
        {
            range.Every(1.1f, () => range.Battle.callbackManager.callbackTap?.Invoke(default));
            if (range.Targets.Count > 1)
                range.Every(0.6f, () => range.Battle.callbackManager.callbackEnemyDie?.Invoke());
            range.Every(ShootingRange.BossAt / 2, () => range.PickUp(TypePowerUp.TeamLevelUp));
            range.Every(ShootingRange.BossAt, () =>
            {
                if (range.Seconds > 1)
                    range.MeetBoss();
                range.Battle.callbackManager.callbackActiveSkillFinished?.Invoke();
                range.Battle.callbackManager.callbackMountIsBleeding?.Invoke();
            });
        },
    };

    private static void DisarmCarrier(SceneObject ship)
    {
        var weapons = new List<TemporaryWeapon>();
        ship.GetAllInChildren(weapons);
        foreach (var gun in weapons.Where(static weapon => weapon is not RidingWeapon).SelectMany(static weapon => weapon.guns).OfType<GunController>())
            (gun.damageRatio, gun.basicPoisonChance) = (0, 0);
    }

    private static IPassiveSkillInfo.Type CarrierOf(IPassiveSkillInfo.Type skill)
    {
        if (Assets.Load<Template>(SkillCatalogue.Passive(skill).skillLauncherPath)?.Get<RidingWeapon>() is not { } rider)
            return IPassiveSkillInfo.Type.Unknown;
        return Enum.Parse<IPassiveSkillInfo.Type>(Assets.Load<WeaponSheet>("battle/weapons")!.skills.First(IsRidden).Key);

        bool IsRidden(KeyValuePair<string, WeaponSheet.Weapon> line) => Assets.Load<Template>("battle/guns/" + line.Value.gun)!.Get<GunController>()?.announcement == rider.rides;
    }

    private static bool IsColumn(IPetInfo.PetType drone) =>
        IPetInfo.Of(drone).models[0].prefab!.Prototype.GetInChildren<DroneColumn>(includeInactive: true) is { distanceMin: <= 0 };

    /// <summary>The small skill, called every five seconds.</summary>
    public static RangePlan MiniUltimate => new() { HoldsFire = true, Frame = range => range.Every(5, range.Ship.SetUpMiniUlti) };

    /// <summary>The weapon of a pickup, picked up anew before it ends.</summary>
    public static RangePlan For(TypePowerUp weapon, IMountInfo.MountType ship = BattleSetup.DefaultShip) => new(ship)
    {
        HoldsFire = true, Frame = range => range.Every(2, () => range.PickUp(weapon)),
    };
}

/// <summary>
/// A battle without waves: the squad of a <see cref="RangePlan"/> fires at targets that stand, move and come close, and what
/// it does is counted.
/// </summary>
public sealed class ShootingRange : Component
{
    /// <summary>Seconds until everything that goes with the ship fires, too.</summary>
    private const float WarmUp = 2;

    /// <summary>Seconds for which the ship stays below a target.</summary>
    private const float Aim = 2;

    /// <summary>Seconds in which a moving target comes and goes. No gun has this rhythm.</summary>
    private const float Swing = 3.7f;

    /// <summary>Seconds until a plan like a battle has its boss.</summary>
    public const float BossAt = 20;

    /// <summary>Units to either side by which the ship sways below a guardian, and seconds to and fro.</summary>
    private const float Stray = 0.6f, TimeToStray = 1.5f;

    private static readonly (Vector2 At, Vector2 Sway) placeOfGuardian = (new(0, 2.4f), new(1.4f, 0));

    /// <summary>Where it is in a battle, most of the time.</summary>
    private static readonly Vector2 placeOfShip = new(0, -3.1f);

    /// <summary>Where they stand, and how far they move to and fro: most enemies of a battle are 4 to 8 units away.</summary>
    private static readonly (Vector2 At, Vector2 Sway)[] places =
    [
        (new(-2.2f, 3.6f), default), (new(-1.1f, 3.4f), default), (new(0, 3.6f), default), (new(1.1f, 3.4f), default), (new(2.2f, 3.6f), default),
        (new(-1.7f, 2.6f), default), (new(1.7f, 2.6f), default), (new(0, 2.4f), new(1.8f, 0)), (new(0, 1.4f), new(-1.8f, 0)),
        // These two come down towards the ship and go again.
        (new(-1.15f, 0.6f), new(0, 1.7f)), (new(1.15f, 0.6f), new(0, -1.7f)),
    ];

    private readonly List<IMonsterController> targets = [];
    private RangePlan plan;
    private float age;

    public IMountController Ship => Battle.Mount!;

    public GamePlayManager Battle => GamePlayManager.Current;

    /// <summary>Whom the plan is about.</summary>
    public ICharacterController Shooter => plan.IsAboutDrone ? Battle.playerManager.petControllers[0] : Ship;

    public IGunController Gun => plan.IsAboutDrone ? Battle.playerManager.petControllers[0].Gun : Ship.currentActiveGun;

    public IReadOnlyList<IMonsterController> Targets => targets;

    /// <summary>Since the warm-up.</summary>
    public float Seconds => MathF.Max(age - WarmUp, 0);

    public bool HasBegun { get; private set; }

    public float Damage { get; private set; }

    /// <summary>What of it special skills did.</summary>
    public float BySpecial { get; private set; }

    /// <summary>Seconds since the last of it.</summary>
    public float Quiet { get; private set; }

    // Of the ship's own guns and those of its drones, or of whom the plan is about.
    public int Turns { get; private set; }

    public int Hits { get; private set; }

    public int Criticals { get; private set; }

    /// <summary>What criticals added, in shares of their shots.</summary>
    public float CriticalDamage { get; private set; }

    public int Kills { get; private set; }

    // Seconds, summed over all targets.
    public float Frozen { get; private set; }

    public float Slowed { get; private set; }

    public float Poisoned { get; private set; }

    public float Burning { get; private set; }

    /// <summary>Puts the squad of the plan into the save. The next battle is its range as soon as one of these joins it.</summary>
    public static ShootingRange Prepare(RangePlan plan)
    {
        BattleSetup.Endless(plan.Ship, plan.Level, plan.Drones);
        plan.Squad?.Board();
        var ship = DataManager.Instance.mountData.currentMountDetail;
        if (plan.Special != "")
            ship.activeSkills[0].OverrideSkillInfo(SkillCatalogue.Active(plan.Special));
        if (plan.Squad != null)
            return new() { plan = plan };
        if (plan.Stars > 0)
            ship.levelEvolution = plan.Stars;
        var passives = ship.passiveSkills;
        foreach (var skill in passives)
            (skill.unLocked, skill.levelCanBeUnlocked) = (false, int.MaxValue);
        foreach (var effect in ship.bonusEffects)
            (effect.unLocked, effect.levelCanBeUnlocked) = (false, int.MaxValue);
        if (plan.IsAboutDrone)
        {
            var drone = DataManager.Instance.petData.currentPetOnLeftDetail;
            drone!.passiveSkills = plan.Skill == IPassiveSkillInfo.Type.Unknown ? [] : [new(drone.id, new WSPassiveSkillDetail { type = plan.Skill, level = plan.SkillLevel }, 0)];
        }
        else if (plan.Skill != IPassiveSkillInfo.Type.Unknown)
        {
            passives[0].OverrideSkillInfo(SkillCatalogue.Passive(plan.Skill));
            (passives[0].unLocked, passives[0].level) = (true, plan.SkillLevel);
        }
        if (plan.Carrier != IPassiveSkillInfo.Type.Unknown)
        {
            passives[1].OverrideSkillInfo(SkillCatalogue.Passive(plan.Carrier));
            (passives[1].unLocked, passives[1].level) = (true, plan.SkillLevel);
        }
        (ship.activeSkills[0].unLocked, ship.activeSkills[0].level) = (true, plan.SkillLevel);
        ship.cacheListWeapon = [(plan.Stat == null ? null : new() { id = "tried", primaryStat = plan.Stat, substats = [] })!, null!];
        return new() { plan = plan };
    }

    /// <summary>Without a window, for some seconds after the warm-up.</summary>
    public static T Watch<T>(RangePlan plan, float seconds, Func<ShootingRange, T> read, int seed = 1)
    {
        using var world = new World(seed);
        DataManager.Instance = new();
        var range = Prepare(plan);
        Scenes.LoadNow("GamePlay");
        GamePlayManager.Current.Object.Add(range);
        var input = world.Get<Input>();
        for (int frame = 0; range.Seconds < seconds; frame++)
        {
            if (frame > 1200 && !range.HasBegun)
                throw new InvalidOperationException("The battle does not begin.");
            world.Frame();
            input.EndFrame();
        }
        if (world.Log.Errors.Count > 0)
            throw new InvalidOperationException(string.Join('\n', world.Log.Errors.Distinct().Take(3)));
        return read(range);
    }

    /// <summary>By its button, which is ready at once.</summary>
    public void PressSkill()
    {
        Battle.btnSkill.Show(setNow: true);
        Battle.btnSkill.FillNow();
        Battle.btnSkill.OnBtnSkillClicked();
    }

    /// <summary>It flies to the ship.</summary>
    public void PickUp(TypePowerUp kind) => Battle.itemManager
        .CreateItem(Assets.LoadFolder<Template>("battle/items").First(item => item.Get<PowerUpController>()?.typePowerUp == kind), Ship.Object.Position)!.SetUpAutoFollowCurrentMount();

    /// <summary>Asked in each frame: now, and again after so many seconds.</summary>
    public void Every(float seconds, Action act)
    {
        if (Seconds > 0 && Seconds % seconds < Clock.FrameLength * 1.01f)
            act();
    }

    protected override void OnFrame()
    {
        if (!HasBegun)
        {
            if (Battle.Mount is { canTouch: true, currentState: IMountController.State.intro })
                BeginToShoot();
            return;
        }
        float before = age;
        age += Time.Delta;
        Quiet += Time.Delta;
        if (before < WarmUp && age >= WarmUp)
            (Damage, BySpecial, Turns, Hits, Criticals, CriticalDamage, Kills, Frozen, Slowed, Poisoned, Burning) = (0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0);
        MoveTargets();
        if (plan.MeetsGuardian)
            Ship.Object.Position = placeOfShip with { X = targets[0].Object.Position.X + Stray * MathF.Sin(age * MathF.Tau / TimeToStray) };
        if (plan.Aims)
            Every(Aim, () => Ship.Object.Position = new(targets[(int)(Seconds / Aim + 0.5f) % targets.Count].Object.Position.X, placeOfShip.Y));
        plan.Frame?.Invoke(this);
    }

    private void BeginToShoot()
    {
        HasBegun = true;
        var ship = Ship;
        ship.myCallbackManager.onFirstTouch = null;
        ship.movermentController.FirstTouch = true;
        foreach (var panel in (HudPart[])[Battle.handGuide, Battle.consumableItems, Battle.stageGoals, Battle.listPartner])
            panel?.Hide(true);
        ship.Object.Position = placeOfShip;
        foreach (var drone in ship.myPets)
            drone.Object.Position = drone.objFollow.Position;
        ship.Protect(IMountController.Protection.Scripted);
        Battle.currentState = GamePlayManager.State.play;
        Battle.callbackManager.callbackShowDamageEfficient += (damage, _) => (Damage, Quiet) = (Damage + damage, 0);
        Battle.callbackManager.callbackHurtEnemy += (shot, damage) => BySpecial += shot.style == IBulletInfo.BulletStyle.skill ? damage : 0;
        Battle.callbackManager.callbackEnemyDie += () => Kills++;
        var gunsOfDrone = new List<IGunController>();
        if (plan.IsAboutDrone)
            Shooter.Object.GetAllInChildren(gunsOfDrone, includeInactive: true);
        foreach (var gun in plan.IsAboutDrone ? gunsOfDrone : ship.listGunController.Concat(Battle.playerManager.GetCurrentPetDetail().Select(drone => drone.gunController)))
        {
            // Some drones only help.
            if (gun == null)
                continue;
            gun.callbackStartWaveShot += () => Turns++;
            gun.callbackHitEnemy += (_, shot) => Count(shot);
        }
        ship.SetUpFly();
        foreach (var drone in Battle.playerManager.GetCurrentPetDetail())
        {
            if (!plan.DronesHoldFire && (!plan.IsAboutDrone || drone == Shooter))
                drone.SetUpFly();
        }
        for (int i = 0; i < (plan.MeetsGuardian ? 1 : places.Length); i += plan.FewTargets ? 3 : 1)
            targets.Add(PutOut(i));
        if (plan.HoldsFire || plan.IsAboutDrone)
            ship.currentActiveGun.SetUpStopShot();
        if (plan.IsUnderFire)
        {
            FireAt(ship.Object);
            foreach (var drone in ship.myPets)
                FireAt(drone.Object);
        }
        plan.Begin?.Invoke(this);
    }

    private void FireAt(SceneObject victim)
    {
        var gun = Assets.Load<Template>("battle/guns/foe-normal")!.Instantiate<GunController>(Battle.Object, victim.Position + new Vector2(0, 1.5f));
        gun.Object.Rotation = 180;
        gun.numberOfShot = -1;
        gun.Install(targets[0], 1);
        gun.basicAttackSpeed = 0.7f;
        gun.SetUpShot();
    }

    private void Count(IBulletInfo shot)
    {
        Hits++;
        if (!shot.IsCritical)
            return;
        Criticals++;
        CriticalDamage += shot.damageCritical / shot.valueDetail.damageBasic;
    }

    private IMonsterController PutOut(int index)
    {
        var target = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl")!, places[index].At);
        target.element = plan.TargetsAreBeaten ? Enum.GetValues<ICharacterController.Element>().First(element => IBulletInfo.Advantage(Shooter.element, element) > 0) : plan.TargetElement;
        target.Install(1, 1, index);
        target.hp = target.maxHp = plan.TargetHp;
        target.Run();
        if (plan.MeetsGuardian)
            Enlarge(target);
        return target;
    }

    private static void Enlarge(IMonsterController target) => target.Object.LocalScale *= 3;

    /// <summary>One target that does not fall, in place of all others.</summary>
    public void MeetBoss()
    {
        var boss = targets[targets.Count / 2];
        foreach (var other in targets.Where(target => target != boss))
            other.DestroyEnemy();
        targets.RemoveAll(target => target != boss);
        Enlarge(boss);
        Battle.waveManager.currentState = WaveManager.State.CreateWaveBoss;
    }

    private void MoveTargets()
    {
        for (int i = 0; i < targets.Count; i++)
        {
            if (!targets[i].IsFighting)
                targets[i] = PutOut(targets[i].index);
            var target = targets[i];
            var place = plan.MeetsGuardian ? placeOfGuardian : places[target.index];
            target.Object.Position = place.At + place.Sway * MathF.Sin(age * MathF.Tau / Swing);
            if (plan.SecondsToFall > 0)
            {
                float turns = age / plan.SecondsToFall + i * 0.37f;
                target.hp = target.maxHp * MathF.Min(1.25f * (1 - turns % 1), 1);
                target.element = ICharacterController.Elements[(int)turns % ICharacterController.Elements.Count];
            }
            Frozen += target.isFreeze ? Time.Delta : 0;
            Slowed += target.isSlow ? Time.Delta : 0;
            Poisoned += target.isPoisoned ? Time.Delta : 0;
            Burning += target.isBurned ? Time.Delta : 0;
        }
    }
}
