/*
 * Checks how the squad's power is worked out, by two calculators: the static CalculateDps, which
 * gives the number shown to the player, and ShipPowerCalculator, which counts damage for battle.
 * The constructor strips one ship down to its gun, so a test adds a known source and compares the
 * power with a sum done by hand. The tests of announcing rely on static state in CalculateDps:
 * Record sets the number to compare with, CheckUpdate compares and announces, and currentTeamDps
 * holds what is shown. xUnit builds the class anew for each test case and disposes it afterwards.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PowerTests : IDisposable
{
    private readonly World world = new(1);
    private readonly DataManager save;
    private readonly MountDetail ship;
    private readonly GunInfo gun;

    public PowerTests()
    {
        // The new save has to be in Instance before its ships are read and changed.
        DataManager.Instance = save = new();
        // An empty list of ranks keeps rank bonuses out of the sums; tests that want one put in
        // their own.
        NavyRankInfo.Instance.list = [];
        ship = save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_00);
        ship.hasSummoned = true;
        save.mountData.currentMountDetail = ship;
        // The expected numbers grow from these values: 100 damage, two attacks a second, 10
        // percent critical hits.
        gun = ship.myInfo.gunInfo;
        (gun.basicDamage, gun.AtkSpeed, gun.criticalChance, gun.shipDifficulty) = (100, 2, 10, 1);
        // Without its skills the ship has only its gun.
        ship.passiveSkills = [];
        ship.activeSkills = [];
        // The lists of the design are emptied as well as those of the ship, so neither can bring a
        // skill or an effect into the sums.
        ship.myInfo.passiveSkill.skillsInfo = [];
        ship.myInfo.activeSkill.skillsInfo = [];
        ship.myInfo.bonusEffectData.effectsInfo = [];
        ship.bonusEffects = [];
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void ABareShipHasItsGunAndTheSharedExtra()
    {
        (ship.level, ship.levelEvolution) = (1, 1);
        // At level 1 with one star 100 damage becomes 150, and 150 * 2 * (1 + 0.1 * 0.2) = 306.
        Assert.Equal(306, CalculateDps.GetBaseDps(ship));  // 150 damage, twice a second, one in ten 1.2 times
        // GetDps puts a flat 200 on top of the base: 306 + 200.
        Assert.Equal(506, CalculateDps.GetDps(ship));
        // Critical damage is shown in percent, so 1.2 times appears as 120.
        Assert.Equal(new DisplayMountStat(150, 2, 10, 120), CalculateDps.GetDisplayMountStats(ship));
    }

    [Fact]
    public void EverySourceOfASquadCounts()
    {
        // 10 percent of the base of 306 is 30.6. The Fireball below does 100 percent of 150 damage
        // every other second, which is 75.
        Passive(IPassiveSkillInfo.Type.GreatAmmunition, 10);
        Passive(IPassiveSkillInfo.Type.Fireball, 100, speed: 0.5f);
        // 50 more damage at two attacks a second and with critical hits is 50 * 2 * 1.02 = 102.
        ship.cacheListWeapon[0] = new() { primaryStat = new() { id = EquipmentItemStatId.IncreaseMountFlatAttack, value = 50 } };
        NavyRankInfo.Instance.list = [new() { bonusEffectInfo = Effect(IBonusEffectInfo.Target.TEAM, IBonusEffectInfo.Type.ATTACK_SPEED, 50) }];
        save.playerData.vipData.vipLevel = 1;
        // 20 percent of 306 is 61.2, which the cast to int below turns into 61.
        GameInformation.instance.vipInfo.GetVipInfoForLevel(1).increaseShipAndDroneDmg = 20;
        var special = new ActiveSkillDetail();
        // Three shots of 100 damage every ten seconds come to 30 a second.
        special.OverrideSkillInfo(new() { levelInfo = [new() { cooldown = 10, numShotLoop = 3, basicDamagePerHit = 100 }] });
        ship.activeSkills = [special];

        var sources = CalculateDps.GetParamerterBonus(ship);
        float baseDps = CalculateDps.GetBaseDps(ship);
        // Each source works out its dps in this call, so it has to run before dps is read below.
        sources.ForEach(source => source.CalculateDps(ship, baseDps, ship.GetBaseAtk()));
        Assert.Equal(
            [
                (CalculateDps.SourceDps.Passive_Skill, 30 + 75), (CalculateDps.SourceDps.Equipment, 102 + 200),
                // Half as fast again; a fifth of what the drones gain counts as damage.
                (CalculateDps.SourceDps.Shared_Bonus, 198 + 200), (CalculateDps.SourceDps.VIP, 61), (CalculateDps.SourceDps.Active_Skill, 30),
            ],
            sources.Select(source => (source.sourceDps, (int)source.dps)));
        // The sum takes the unrounded dps; the casts to int above serve the comparison with whole
        // numbers alone.
        Assert.Equal(baseDps + sources.Sum(source => source.dps), ship.GetShipPower());
        // 20 percent for VIP is a fifth of the attack, shown rounded down.
        Assert.Equal(MathF.Floor(ship.GetBaseAtk() / 5), CalculateDps.GetDisplayMountStats(ship).vipAtk);
    }

    [Fact]
    public void DronesFlyWithWhateverShip()
    {
        var drone = save.petData.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        drone.passiveSkills.Clear();
        drone.level = 3;
        var stat = drone.myInfo.mainStat;
        (stat.basicDamage, stat.basicAtkSpeed) = (50, 0);      // counts as one attack a second
        // At level 3 the drone does 2.5 times its basic damage: 50 * 2.5 * 1 attack = 125.
        Assert.Equal(125, CalculateDps.GetDps(drone));
        float alone = CalculateDps.GetDpsTeam(ship);
        save.petData.SetPetOnLeftSlot(drone);
        // The drone adds its 125 to the ship's power unchanged, and without a ship (null) its 125
        // is the whole team.
        Assert.Equal((alone + 125, 125), (CalculateDps.GetDpsTeam(ship), CalculateDps.GetDpsTeam(null)));
    }

    /// <summary>Whoever lets the strongest fly along gets drones that fire.</summary>
    [Fact]
    public void HelpersAreWorthLessThanFightersOfTheirRarity()
    {
        // The key splits the roster into helpers, whose gun is empty (true), and fighters (false).
        // Entries from PetFoodExp on are left out, and power is taken at level 1 so that levels
        // play no part.
        var drones = Assets.Load<Roster>("roster").Drones.Where(entry => entry.Type < (int)IPetInfo.PetType.PetFoodExp).ToLookup(
            entry => DroneCatalogue.AttackOf(entry).gun == "", entry => (entry.Rarity, Power: CalculateDps.GetBaseDps(new() { petType = (IPetInfo.PetType)entry.Type }, 1)));
        // Each helper is held against each fighter of its rarity, so the strongest helper must
        // stay below the weakest fighter. A rarity without fighters compares nothing.
        Assert.All(drones[true], helper => Assert.All(drones[false].Where(fighter => fighter.Rarity == helper.Rarity), fighter => Assert.True(helper.Power < fighter.Power)));
    }

    [Fact]
    public void AChangeIsAnnouncedOnceAndNotWhileItIsLookedAwayFrom()
    {
        int announced = 0;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnChangeDps, _ => announced++);
        // Record takes the present power as the one to compare with, so the check that follows
        // finds no change and stays silent.
        CalculateDps.Record();
        CalculateDps.CheckUpdate(false, true);
        Assert.Equal(0, announced);

        ship.level++;
        // The level has changed the power by now, but while this flag is set CheckUpdate says
        // nothing. The change isn't lost: the first check after the flag is cleared announces it.
        CalculateDps.ignoreCheckUpdate = true;
        CalculateDps.CheckUpdate(false, true);
        Assert.Equal(0, announced);
        CalculateDps.ignoreCheckUpdate = false;
        CalculateDps.CheckUpdate(false, false);
        // The first call has stored the new power in currentTeamDps, so this one finds nothing new
        // and the count stays at 1.
        CalculateDps.CheckUpdate(false, false);
        Assert.Equal((1, CalculateDps.GetDpsTeam(ship)), (announced, CalculateDps.currentTeamDps));
    }

    /// <summary>From before the first one has learnt to after the last.</summary>
    [Fact]
    public void ABattleTellsWhatBothDronesHaveGained()
    {
        PetDetail[] drones = [save.petData.AddNewPet(IPetInfo.PetType.Pet_01, 3), save.petData.AddNewPet(IPetInfo.PetType.Pet_02, 3)];
        (save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail) = (drones[0], drones[1]);
        // Taken before either drone learns, this is the number that the gain of both is measured
        // from.
        CalculateDps.Record();
        float before = CalculateDps.GetDpsTeam(ship);
        // A check after the first drone would move currentTeamDps and split the gain in two. With
        // ignoreCheckUpdateDPS it keeps the value from before the battle.
        foreach (var drone in drones)
            drone.AddExp(100_000, ignoreCheckUpdateDPS: true);
        Assert.True(CalculateDps.GetDpsTeam(ship) > before);
        Assert.Equal(before, CalculateDps.currentTeamDps);
    }

    [Fact]
    public void ANewNavyRankIsShownBeforeItsBonusCounts()
    {
        ship.level = 4;
        // The first rank gives 0 and so changes nothing; the second asks for 5 points and doubles
        // the attack, which makes the moment it counts easy to see.
        NavyRankInfo.Instance.list = [new() { bonusEffectInfo = Effect(IBonusEffectInfo.Target.SHIP, IBonusEffectInfo.Type.CRIT_RATE, 0) },
            new() { pointRequire = 5, bonusEffectInfo = Effect(IBonusEffectInfo.Target.SHIP, IBonusEffectInfo.Type.ATTACK_POWER, 100) }];
        save.playerData.gold = 10000;
        // Feeding the whole expLimit takes the ship from level 4 to 5, and that reaches the second
        // rank.
        ship.Feed(ship.expLimit);
        float shown = CalculateDps.currentTeamDps;
        // The new rank is already the current one, but isBlockByNavyRank holds the shown power
        // back, so it lags behind the real one.
        Assert.Equal((1, true), (NavyRankData.GetCurrentRankIndex(), CalculateDps.isBlockByNavyRank));
        Assert.True(shown < CalculateDps.GetDpsTeam(ship));
        // Finishing the rank-up brings the shown power level with the real one and lets Record
        // work again.
        CalculateDps.FinishNavyRankUp();
        Assert.Equal((CalculateDps.GetDpsTeam(ship), false), (CalculateDps.currentTeamDps, CalculateDps.ignoreRecord));
    }

    [Theory]
    [InlineData(IBonusEffectInfo.Target.TEAM, IBonusEffectInfo.Type.ATTACK_POWER, 10, 10)]
    [InlineData(IBonusEffectInfo.Target.SHIP, IBonusEffectInfo.Type.ATTACK_POWER, 10, 0)]
    [InlineData(IBonusEffectInfo.Target.DRONE, IBonusEffectInfo.Type.ATTACK_POWER, 0, 10)]
    [InlineData(IBonusEffectInfo.Target.UTILITY, IBonusEffectInfo.Type.ATTACK_POWER, 0, 0)]
    public void AnEffectHelpsWhomItNames(IBonusEffectInfo.Target target, IBonusEffectInfo.Type type, float onShip, float onDrones)
    {
        CharactorParameterBonus bonus = new();
        CharacterPetParameterBonus petBonus = new();
        // Add files one effect into two sums, one for the ship and one for the drones. TEAM goes
        // into both, SHIP and DRONE into their own, and UTILITY into neither.
        LoadoutTable.Add(type, target, 10, bonus, petBonus);
        Assert.Equal((onShip, onDrones), (bonus.percentDamageBonus, petBonus.percentDamageBonusBuff));
    }

    [Fact]
    public void TheBattleCountsCriticalHitsAsAShare()
    {
        gun.burnStatusEffect = new();
        // This calculator counts differently from CalculateDps: the same kind of ship gives 250 *
        // 2 * 1.1 = 550 here, not 306.
        var power = new ShipPowerCalculator { MainMountDetail = ship };
        // 100 damage of the gun and 150 at this level, twice a second, one in ten counting double.
        Assert.Equal(250 * 2 * 1.1f, power.CalculatorAllDamage(), 0.01f);
        // The chance of 10 percent appears as 0.1; the space before the line break is part of the
        // text.
        Assert.Contains("Critrate: 0.1 \n", power.DamangeNoteForShip());
    }

    /// <summary>As waves that scale themselves count it, in shares of what the ship does without it.</summary>
    [Theory]
    [InlineData(IPassiveSkillInfo.Type.WanderingSouls, 3, 2.1f)]
    [InlineData(IPassiveSkillInfo.Type.Fireball, 2, 0.28f)]
    [InlineData(IPassiveSkillInfo.Type.Fearless, 5, 0)]
    public void TheBattleCountsSkillsThatShootByThemselves(IPassiveSkillInfo.Type type, int level, float share)
    {
        gun.burnStatusEffect = new();
        var power = new ShipPowerCalculator { MainMountDetail = ship };
        // Read before the skill is added, since share is a multiple of the bare ship's damage: 2.1
        // means a little over twice as much on top.
        float without = power.TotalShipDamage;
        ship.passiveSkills.Add(new() { typeHost = PassiveSkillDetail.TypeHost.mount, myType = type, unLocked = true, level = level });
        // Called for what it leaves in TotalDPSFromExtraAttack; the total that it returns isn't
        // needed. Fearless doesn't shoot, so its share stays 0.
        power.CalculatorAllDamage();
        Assert.Equal(without * share, power.TotalDPSFromExtraAttack, 0.01f);
    }

    private static IBonusEffectInfo Effect(IBonusEffectInfo.Target target, IBonusEffectInfo.Type type, float value) =>
        new() { myTarget = target, myType = type, myStatValue = value };

    private void Passive(IPassiveSkillInfo.Type type, float value, float speed = 0)
    {
        var skill = new PassiveSkillDetail { typeHost = PassiveSkillDetail.TypeHost.mount, myType = type, unLocked = true };
        // The forced info has a single level with the given numbers, so the sums don't depend on
        // the skill tables. A speed of 0 is for skills that don't shoot.
        skill.ForceSetMyInfo(new() { myType = type, levelInfo = [new() { value = value, atkSpeed = speed }] });
        ship.passiveSkills.Add(skill);
    }
}
