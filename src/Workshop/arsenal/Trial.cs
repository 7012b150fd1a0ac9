/*
 * Measures what a bonus changes by watching the same situation with it and without it. Run puts
 * both plans through Situation, averages Read over several seeds and turns the two averages into a
 * percentage or a difference, which is held against the promised value. Trials supplies the shared
 * figures, the situations in which conditional bonuses count, and two tables from passive skills
 * and equipment stats to trials. Many table rows are copies of a shared figure with another
 * Situation.
 */
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// How a bonus shows: the situation in which it holds, and the figure that it changes. The figure is read with the bonus and
/// without it.
/// </summary>
internal sealed record Trial(string Unit, Func<ShootingRange, float> Read)
{
    /// <summary>Battles over which a figure is averaged: hits and criticals are drawn.</summary>
    public int Battles { get; init; } = 6;

    /// <summary>Of the promised value.</summary>
    private const float Least = 0.5f, Most = 2;

    /// <summary>The bonus is a share of the figure; otherwise it is added to it.</summary>
    public bool IsShare { get; init; } = true;

    /// <summary>The same with the left drone in place of the ship. It fires less.</summary>
    public Trial ByDrone(IPetInfo.PetType drone) => this with { Battles = 3 * Battles, Situation = plan => Situation(plan) with { IsAboutDrone = true, Drones = [drone, .. plan.Drones.Skip(1)] } };

    /// <summary>Of the value, on average over the trial.</summary>
    public float Holds { get; init; } = 1;

    /// <summary>What a skill promises, where that is not its value.</summary>
    public Func<PassiveSkillLevel, float> Promised { get; init; } = row => row.value;

    /// <summary>
    /// The counterpart of Promised for equipment stats, and by default the value itself. A stat
    /// that is meant to lower its figure by one promises -1 whatever its value.
    /// </summary>
    public Func<float, float> PromisedByStat { get; init; } = value => value;

    /// <summary>
    /// Turns a bare plan into one in which the bonus can act. It is applied to both plans, so it
    /// must not bring in the bonus under test. Setting it in a copy replaces the earlier situation;
    /// to keep both, the new one has to call the old one, as ByDrone does.
    /// </summary>
    public Func<RangePlan, RangePlan> Situation { get; init; } = plan => plan;

    /// <summary>
    /// The two plans should differ in nothing but the bonus, as any other difference would be
    /// counted as its effect.
    /// </summary>
    public ArsenalResult Run(RangePlan with, RangePlan without, float value)
    {
        float did = Average(with), before = Average(without);
        // As a share, 120 with the bonus and 100 without give 20. As a difference, 35 and 20 give
        // 15. The promise is scaled by Holds: a value of 30 that holds for half of the trial is
        // expected to show as 15. A share needs a figure that is not zero without the bonus.
        return ArsenalResult.Of(MathF.Round(IsShare ? (did / before - 1) * 100 : did - before, 1), value * Holds, Unit, Least, Most);
    }

    /// <summary>
    /// Both plans get the same seeds, 1 to Battles, so luck differs as little as it can between
    /// them and a repeated run starts from the same draws. Situation is called again for each
    /// battle.
    /// </summary>
    private float Average(RangePlan plan) => Enumerable.Range(1, Battles).Average(seed => ShootingRange.Watch(Situation(plan), ArsenalEntry.Seconds, Read, seed));
}

/// <summary>The figures that bonuses change, and the situations that they ask for.</summary>
internal static class Trials
{
    /// <summary>
    /// Damage for each hit, not for each second, so that faster fire or fewer misses don't pass for
    /// strength. The least divisor of 1 avoids a division by zero when nothing is hit.
    /// </summary>
    private static readonly Trial damage = new("% damage", range => range.Damage / Math.Max(range.Hits, 1));
    /// <summary>
    /// Criticals among a hundred hits. The bonus adds points: 12 of 80 hits read as 15, and a
    /// promise of 10 should make that 25.
    /// </summary>
    private static readonly Trial critical = new("% critical", range => range.Criticals * 100f / Math.Max(range.Hits, 1)) { IsShare = false };
    /// <summary>
    /// The count needs no division by time, since both plans are watched for equally long.
    /// </summary>
    private static readonly Trial speed = new("% speed", range => range.Turns);
    /// <summary>
    /// Average damage of the critical hits alone, so that their number does not matter.
    /// </summary>
    private static readonly Trial ofCriticals = new("% crit.dmg", range => range.CriticalDamage / Math.Max(range.Criticals, 1));

    /// <summary>
    /// Plans share this array, so it must not be written to; ByDrone makes a new one.
    /// </summary>
    private static readonly IPetInfo.PetType[] drones = [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_02];

    // Situations.

    private static Func<RangePlan, RangePlan> Always(Action<ShootingRange> frame) => plan => plan with { Frame = frame };

    /// <summary>
    /// Like Always, this replaces the plan's hook and does not add to it: a second Begin would push
    /// out the first.
    /// </summary>
    private static Func<RangePlan, RangePlan> Once(Action<ShootingRange> begin) => plan => plan with { Begin = begin };

    private static Func<RangePlan, RangePlan> Against(ICharacterController.Element element) => plan => plan with { TargetElement = element };

    /// <summary>
    /// Sets the state of the wave only; the plan's targets stay as they were.
    /// </summary>
    private static RangePlan Boss(RangePlan plan) => plan with { Begin = range => range.Battle.waveManager.currentState = WaveManager.State.CreateWaveBoss };

    /// <summary>Everybody in the line of fire is near.</summary>
    private static RangePlan Near(RangePlan plan) => plan with { Begin = range => range.Ship.Object.Position = new(0, 0.5f) };

    /// <summary>Only one target is in the line of fire.</summary>
    private static RangePlan One(RangePlan plan) => plan with
    {
        Stars = 1,
        Begin = range => range.Ship.Object.Position = new(-2.35f + range.Ship.Object.Position.X - range.Shooter.Object.Position.X, -1.6f),
    };

    /// <summary>The gun goes through its targets.</summary>
    private static RangePlan Through(RangePlan plan) => plan with { Ship = IMountInfo.MountType.Pombrel_06 };

    /// <summary>
    /// With the ship holding its fire, hits and damage are those of the drones.
    /// </summary>
    private static RangePlan WithDrones(RangePlan plan) => plan with { HoldsFire = true, Drones = drones };

    /// <summary>
    /// Health is refilled on every frame. Otherwise only the first hit on a target would find it
    /// unhurt.
    /// </summary>
    private static RangePlan Unhurt(RangePlan plan) => Always(range => SetHealth(range, 1))(plan);

    /// <summary>
    /// Announces a finished skill without pressing one, so that no damage of the skill gets into
    /// the figure. This happens once, at the start; a bonus that runs out covers only part of the
    /// trial, which Holds can allow for.
    /// </summary>
    private static RangePlan AfterSkill(RangePlan plan) => Once(range => range.Battle.callbackManager.callbackActiveSkillFinished?.Invoke())(plan);

    private static void SetHealth(ShootingRange range, float share)
    {
        // The share is of each target's own maximum: 0.2 leaves 100 of 500.
        foreach (var target in range.Targets)
            target.hp = target.maxHp * share;
    }

    /// <summary>
    /// Needs no real winnings: when the figure is read, the tally is overwritten with 1000
    /// everywhere, the bonus callbacks run on it, and one amount is taken. A gold bonus of 10%
    /// makes 1100 of 1000, which Run reports as 10.
    /// </summary>
    private static Trial EndOfBattle(string unit, Func<GamePlayManager, float> read) => new(unit, range =>
    {
        var tally = range.Battle.collectionInfo;
        (tally.basicGold, tally.gold, tally.basicScore, tally.score, tally.basicExp, tally.exp) = (1000, 1000, 1000, 1000, 1000, 1000);
        // The amounts must be set before this, as the callbacks work on them. Where nobody
        // listens, the amount stays 1000 and the bonus reads as zero.
        range.Battle.callbackManager.callbackBonusGold?.Invoke();
        range.Battle.callbackManager.callbackBonusScore?.Invoke();
        range.Battle.callbackManager.callbackBonusExpToPet?.Invoke();
        return read(range.Battle);
    })
    { Situation = plan => plan with { Drones = drones } };

    private static readonly Trial gold = EndOfBattle("% gold", battle => battle.collectionInfo.gold);
    private static readonly Trial score = EndOfBattle("% score", battle => battle.collectionInfo.score);
    private static readonly Trial experience = EndOfBattle("% exp", battle => battle.collectionInfo.exp);

    /// <summary>
    /// Static fields are set in the order of the text, so the shared figures that these rows copy,
    /// such as damage and gold, must stay above the table. A skill without a row here is judged by
    /// its power in SkillEntries.
    /// </summary>
    public static readonly IReadOnlyDictionary<IPassiveSkillInfo.Type, Trial> OfSkills = new Dictionary<IPassiveSkillInfo.Type, Trial>
    {
        [IPassiveSkillInfo.Type.Leadership] = damage with { Situation = WithDrones },
        [IPassiveSkillInfo.Type.EagleEyes] = new("% critical", range => range.Gun.currentCriticalChance)
        {
            // A hit would end it.
            IsShare = false,
            Situation = plan => plan with { Begin = range => range.Gun.SetUpStopShot(), Frame = range => range.Every(20, () => range.Gun.callbackShotMiss?.Invoke()) },
        },
        [IPassiveSkillInfo.Type.BossSharpshooter] = critical with { Situation = Boss },
        [IPassiveSkillInfo.Type.SwiftHands] = speed,
        [IPassiveSkillInfo.Type.ExploitTheUnbenefitcal] = damage with { Situation = Always(range => range.Every(1, () => range.Targets.ToList().ForEach(target => target.SetUpSlow(2, 10)))) },
        [IPassiveSkillInfo.Type.ExploitTheWeak] = damage with { Situation = Always(range => SetHealth(range, 0.2f)) },
        [IPassiveSkillInfo.Type.GreatAmmunition] = damage,
        [IPassiveSkillInfo.Type.ElementalAbuse] = damage with { Situation = plan => plan with { TargetsAreBeaten = true } },
        [IPassiveSkillInfo.Type.BossFighter] = damage with { Situation = Boss },
        [IPassiveSkillInfo.Type.ComboStrike] = damage with { Situation = One },
        [IPassiveSkillInfo.Type.SteadyAim] = critical,
        [IPassiveSkillInfo.Type.CloseCombat] = damage with { Situation = Near, Holds = 0.8f },
        [IPassiveSkillInfo.Type.Sharpshooter] = critical,
        [IPassiveSkillInfo.Type.InspiringCompanion] = experience,
        [IPassiveSkillInfo.Type.Alchemy] = gold,
        [IPassiveSkillInfo.Type.QuickLearner] = damage with { Situation = Once(range => range.PickUp(TypePowerUp.TeamLevelUp)) },
        [IPassiveSkillInfo.Type.Medalist] = score,
        [IPassiveSkillInfo.Type.TormentBoost] = new("% chance", range => range.Gun.currentSlowChance) { IsShare = false, Situation = plan => plan with { Ship = IMountInfo.MountType.Pombrel_02 } },
        [IPassiveSkillInfo.Type.TormentExtender] = new("% time", range => range.Gun.currentTimeSlow) { Situation = plan => plan with { Ship = IMountInfo.MountType.Pombrel_02 } },
        [IPassiveSkillInfo.Type.ChainPower] = damage with { Situation = Through, Holds = 0.5f },
        // One hit of five is on a next enemy.
        [IPassiveSkillInfo.Type.ChainCrit] = critical with { Situation = Through, Holds = 0.2f },
        [IPassiveSkillInfo.Type.NearSight] = critical with { Situation = Near },
        [IPassiveSkillInfo.Type.Fearless] = damage,
        [IPassiveSkillInfo.Type.SpeedDose] = speed with { Situation = AfterSkill, Holds = 0.65f },
        [IPassiveSkillInfo.Type.CritDose] = critical with { Situation = AfterSkill, Holds = 0.65f },
        [IPassiveSkillInfo.Type.AttackStimulant] = damage with { Situation = AfterSkill },
        [IPassiveSkillInfo.Type.CritStimulant] = critical with { Situation = AfterSkill },
        [IPassiveSkillInfo.Type.SpeedStimulant] = speed with { Situation = AfterSkill },
        [IPassiveSkillInfo.Type.FirstTouch] = damage with { Situation = Unhurt, Holds = 0.7f },
        [IPassiveSkillInfo.Type.FirstCrit] = critical with { Situation = Unhurt },
        [IPassiveSkillInfo.Type.ThirdShot] = damage with { Holds = 1 / 3f },
        [IPassiveSkillInfo.Type.ThirdCrit] = critical with { Holds = 1 / 3f },
        [IPassiveSkillInfo.Type.Bleeding] = speed with { Situation = Once(range => range.Battle.callbackManager.callbackMountIsBleeding?.Invoke()) },
        [IPassiveSkillInfo.Type.BreakOut] = damage,
        [IPassiveSkillInfo.Type.QuickCooldown] = new("% sooner", range => 1 / range.Battle.btnSkill.timeDelay) { Situation = Once(range => range.Battle.btnSkill.StartRegenerateManaFirstTime()) },
        [IPassiveSkillInfo.Type.BloodThirsty] = damage with { Situation = Always(range => range.Every(0.4f, Kill(range))), Promised = row => row.limit, Holds = 0.8f },
        [IPassiveSkillInfo.Type.Berserk] = speed with { Situation = Always(range => range.Every(0.1f, Kill(range))), Promised = row => row.bonus, Holds = 0.7f },
        [IPassiveSkillInfo.Type.SuddenDeath] = new("% finished", range => range.Kills * 100f / Math.Max(range.Hits, 1))
        {
            IsShare = false, Promised = _ => 100, Situation = Always(range => SetHealth(range, 0.019f)),
        },
        [IPassiveSkillInfo.Type.WealthyMagic] = new("% coins", range => range.Battle.collectionInfo.gold)
        {
            Battles = 40, Situation = plan => plan with { TargetHp = 50, Begin = range => range.Ship.SetupBigmagnet(IMountController.Pull.Rush) },
        },
        [IPassiveSkillInfo.Type.TormentReimburser] = new("% chance", range => range.Gun.currentSlowChance)
        {
            IsShare = false,
            Situation = plan => plan with
            {
                Ship = IMountInfo.MountType.Pombrel_02,
                HoldsFire = true,
                Frame = range => range.Every(20, () => range.Gun.callbackShotMissEffectConditionBefore?.Invoke()),
            },
        },
        [IPassiveSkillInfo.Type.TheGoldenFleece] = new("hits taken", range => range.Battle.collectionInfo.healthLost)
        {
            // One in the first seconds, one more when it has grown again.
            IsShare = false, Promised = _ => -2,
            Situation = Always(range =>
            {
                // Restored on every frame, so that the hits don't use up the ship's health while
                // healthLost goes on counting them.
                range.Ship.hp = 3;
                // A ship under this protection would not show what the skill itself keeps off.
                range.Ship.Unprotect(IMountController.Protection.Scripted);
                // Hits come by the clock and not from enemies, so both plans get equally many.
                range.Every(18.5f, range.Ship.SetUpHitByEnemy);
            }),
        },
    };

    /// <summary>
    /// Some rows only read a field of the gun, ship or battle, which shows that the stat arrives
    /// there but not what it does to enemies. The rows for slowing, burning and poisoning read the
    /// chance only if the effect was seen in the battle, and 0 otherwise, so a chance that never
    /// acts fails.
    /// </summary>
    public static readonly IReadOnlyDictionary<EquipmentItemStatId, Trial> OfStats = new Dictionary<EquipmentItemStatId, Trial>
    {
        [EquipmentItemStatId.IncreaseMountAttack] = damage,
        [EquipmentItemStatId.IncreaseMountCriticalRate] = critical,
        [EquipmentItemStatId.IncreaseMountAttackSpeed] = speed,
        [EquipmentItemStatId.IncreasePetAttack] = damage with { Situation = WithDrones },
        [EquipmentItemStatId.IncreasePetCriticalRate] = critical with { Situation = WithDrones },
        [EquipmentItemStatId.IncreasePetAttackSpeed] = speed with { Situation = WithDrones },
        [EquipmentItemStatId.IncreaseMountDamageVSBoss] = damage with { Situation = Boss },
        [EquipmentItemStatId.IncreaseMountCriticalRateVSBoss] = critical with { Situation = Boss },
        [EquipmentItemStatId.IncreaseMountFlatAttack] = new("damage", range => range.Gun.currentDamageOfBullet) { IsShare = false },
        [EquipmentItemStatId.IncreaseDamageVsFireMonster] = damage with { Situation = Against(ICharacterController.Element.fire) },
        [EquipmentItemStatId.IncreaseDamageVsWaterMonster] = damage with { Situation = Against(ICharacterController.Element.water) },
        [EquipmentItemStatId.IncreaseDamageVsWoodMonster] = damage with { Situation = Against(ICharacterController.Element.wood) },
        [EquipmentItemStatId.IncreaseCriticalRateVsFireMonster] = critical with { Situation = Against(ICharacterController.Element.fire) },
        [EquipmentItemStatId.IncreaseCriticalRateVsWaterMonster] = critical with { Situation = Against(ICharacterController.Element.water) },
        [EquipmentItemStatId.IncreaseCriticalRateVsWoodMonster] = critical with { Situation = Against(ICharacterController.Element.wood) },
        [EquipmentItemStatId.SlowEnemyWhenAttack] = new("% chance", range => range.Slowed > 0 ? range.Gun.currentSlowChance : 0) { IsShare = false, Situation = By(IMountInfo.MountType.Pombrel_06) },
        [EquipmentItemStatId.BurnEnemyWhenAttack] = new("% chance", range => range.Burning > 0 ? range.Gun.currentBurnChance : 0) { IsShare = false },
        [EquipmentItemStatId.PoisonEnemyWhenAttack] = new("% chance", range => range.Poisoned > 0 ? range.Gun.currentPoisonChance : 0)
        { IsShare = false, Situation = By(IMountInfo.MountType.Pombrel_01) },
        [EquipmentItemStatId.IncreaseScore] = score,
        [EquipmentItemStatId.IncreaseGold] = gold,
        [EquipmentItemStatId.IncreasePetExp] = experience,
        [EquipmentItemStatId.Immune] = new("silenced", range =>
        {
            // The attempt is made while the figure is read. A ship that can be silenced gives 1
            // and an immune one 0, hence the promised -1.
            range.Ship.SetUpSilent(false, ICharacterController.Silence.Gas);
            return range.Ship.isSilent ? 1 : 0;
        })
        { IsShare = false, PromisedByStat = _ => -1 },
        [EquipmentItemStatId.DropEggEarlier] = new("chests", range => range.Battle.waveManager.indexOfMagicChestContainEgg) { IsShare = false, PromisedByStat = _ => -1 },
        [EquipmentItemStatId.DecreaseMagicalChestCountdown] = new("% sooner", range => range.Battle.waveManager.percentDecreaseMagicalChestCountdown) { IsShare = false },
        [EquipmentItemStatId.IncreaseChangeToDropSpecialSkill] = new("% drops", range => range.Ship.parameterBonus.percentIncreaseChangeToDropSpecialSkillPowerUp) { IsShare = false },
        [EquipmentItemStatId.IncreasePercentTimeUseDoubleScore] = TimeOf(TypePowerUp.DoubleScore, range => range.Ship.isUsingDoubleScore),
        [EquipmentItemStatId.IncreasePercentTimeUseDoubleGun] = TimeOf(TypePowerUp.DualGun, range => range.Ship.myCallbackManager.onStopUseOtherTempoGun != null),
        [EquipmentItemStatId.IncreasePercentDamageBonusWhenUseSpecialSkill] = new("% damage", range => range.Damage)
        {
            Situation = plan => plan with { HoldsFire = true, Frame = range => range.Every(5, range.PressSkill) },
        },
        [EquipmentItemStatId.IncreaseShipPercentCriticalDamage] = ofCriticals with { Situation = Critical },
        [EquipmentItemStatId.IncreaseDronePercentCriticalDamage] =
            new("% crit.dmg", range => range.Battle.playerManager.petControllers[0].Gun.currentCriticalDamageRatio) { Situation = WithDrones },
        [EquipmentItemStatId.IncreaseShipCriticalDamageFireMonster] = AddedToCriticals(ICharacterController.Element.fire),
        [EquipmentItemStatId.IncreaseShipCriticalDamageWaterMonster] = AddedToCriticals(ICharacterController.Element.water),
        [EquipmentItemStatId.IncreaseShipCriticalDamageWoodMonster] = AddedToCriticals(ICharacterController.Element.wood),
        [EquipmentItemStatId.IncreaseAtk_FireShip] = damage,
        [EquipmentItemStatId.IncreaseAtk_WaterShip] = damage with { Situation = By(IMountInfo.MountType.Pombrel_06) },
        [EquipmentItemStatId.IncreaseAtk_WoodShip] = damage with { Situation = By(IMountInfo.MountType.Pombrel_01) },
    };

    /// <summary>
    /// For bonuses that depend on which ship fires.
    /// </summary>
    private static Func<RangePlan, RangePlan> By(IMountInfo.MountType ship) => plan => plan with { Ship = ship };

    /// <summary>
    /// The skill is in both plans, so it cancels out; it is there to give enough criticals for an
    /// average.
    /// </summary>
    private static RangePlan Critical(RangePlan plan) => plan with { Skill = IPassiveSkillInfo.Type.Sharpshooter };

    /// <summary>
    /// A difference, unlike ofCriticals: an average critical of 1.5 reads as 150 and one of 1.7 as
    /// 170, so 20 was added. Critical is called inside because a new Situation would replace it.
    /// </summary>
    private static Trial AddedToCriticals(ICharacterController.Element element) =>
        new("% crit.dmg", range => range.CriticalDamage * 100 / Math.Max(range.Criticals, 1)) { IsShare = false, Situation = plan => Critical(plan) with { TargetElement = element } };

    /// <summary>How long something lasts that is picked up once.</summary>
    private static Trial TimeOf(TypePowerUp kind, Func<ShootingRange, bool> lasts)
    {
        // One trial serves many battles, so each range has its own counter. The keys are weak, and
        // a counter can go when its range does.
        var seconds = new System.Runtime.CompilerServices.ConditionalWeakTable<ShootingRange, float[]>();
        // Counts frames, not seconds, which is enough for a share: 360 frames against 300 give
        // 20%. Begin must add the counter before Frame or Read asks for it, because
        // GetOrCreateValue cannot make an array itself.
        return new("% time", range => seconds.GetOrCreateValue(range)[0])
        {
            Situation = plan => plan with { Begin = range => { seconds.Add(range, new float[1]); range.PickUp(kind); }, Frame = range => seconds.GetOrCreateValue(range)[0] += lasts(range) ? 1 : 0 },
        };
    }

    /// <summary>
    /// Only announces a death; no target is removed, so the supply of targets stays the same. It
    /// returns an action because Every takes one to call at its beats.
    /// </summary>
    private static Action Kill(ShootingRange range) => () => range.Battle.callbackManager.callbackEnemyDie?.Invoke();
}
