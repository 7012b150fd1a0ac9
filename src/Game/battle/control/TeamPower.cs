/*
 * Turns a squad into one number, damage per second, by adding the ship's part and those of two
 * drones. The ship's part comes from its record through ShipPowerCalculator. A drone has to be
 * found among the petControllers of the running battle, so without a battle it gives 0. Its gun
 * there is asked first, with status effects priced as extra damage; without a gun the main stat of
 * its record serves. The guns are read anew on each call, so the result changes with their current
 * bonuses.
 */
using System.Globalization;

namespace Cindertide.Game;

/// <summary>Estimates what a squad does to its enemies in a second: the ship by its record, the drones by the guns that they have in the battle.</summary>
public static class TeamPower
{
    public static float OfSquad()
    {
        if (GamePlayManager.instance?.playerManager is not { } squad)
            return 0;
        return OfShip(squad.mainMountDetail) + OfDrone(squad.mainPetLeftDetail) + OfDrone(squad.mainPetRightDetail);
    }

    /// <summary>Of squads that fly one after the other: their mean, but never less than half of the best.</summary>
    public static float OfSquads(IReadOnlyList<SquadData> squads)
    {
        // A drone counts here only if it has a controller in the running battle; a squad whose
        // drones are not out is measured by its ship alone.
        float[] powers = [.. squads.Select(squad => OfShip(squad.mountDetail) + OfDrone(squad.leftPet) + OfDrone(squad.rightPet))];
        // Average and Max throw on an empty array, hence the check before them. Powers of 100, 20
        // and 0 have a mean of 40, but half of the best is 50, so the result is 50.
        return powers.Length == 0 ? 0 : MathF.Max(powers.Average(), powers.Max() / 2);
    }

    public static float OfShip(MountDetail ship) => ship == null ? 0 : new ShipPowerCalculator { MainMountDetail = ship }.CalculatorAllDamage();

    /// <summary>0 for a drone that does not fly.</summary>
    public static float OfDrone(PetDetail? pet)
    {
        if (Flying(pet) is not { } drone)
            return 0;
        // The null-forgiving mark holds because Flying gives null for a null drone, and that has
        // returned already.
        var stat = pet!.myInfo.mainStat;
        return GunOf(drone) is { } gun
            ? OfGun(gun, BulletsOf(pet)) / pet.myInfo.ControlDifficulty
            : stat.basicAtkSpeed * stat.GetValue(pet.levelEvolution, pet.level) * stat.numerOfBulletEachShot;
    }

    /// <summary>What that is made of, for whoever wonders; empty for a drone without a gun in the battle.</summary>
    public static string NoteOfDrone(PetDetail pet)
    {
        if (Flying(pet) is not { } drone || GunOf(drone) is not { } gun)
            return "";
        int bullets = BulletsOf(pet);
        return string.Create(CultureInfo.InvariantCulture, $"""
            {pet.petType}
            baseDroneDmg: {gun.basicDamage}
            baseDroneAtkSpd: {gun.basicAttackSpeed}
            actualDroneDmg: {gun.currentDamageOfBullet}
            actualDroneAtkSpd: {gun.currentAttackSpeed}
            NumerOfBulletEachShot: {bullets}
            eDroneDmg: {gun.eDamageOfBullet}
            eDroneAtkSpd: {gun.eAttackSpeed * bullets}
            eDmgBonus: {(gun.parameterBonusFromHost?.ePercentDamageBonus ?? 0) / 100}
            eCritDmg: {gun.currentCriticalDamageRatio / 100}
            eCritChance: {gun.eCriticalChance / 100}
            ControlDifficulty: {pet.myInfo.ControlDifficulty}
            eDPSFromDroneStatusEffect: {OfStatusEffects(gun, gun.currentAttackSpeed * bullets)}
            eTotalDPS: {OfDrone(pet)}
            """);
    }

    private static IPetController? Flying(PetDetail? pet) =>
        pet == null ? null : GamePlayManager.instance?.playerManager?.petControllers.Find(flying => flying.petDetail == pet);

    private static IGunController? GunOf(IPetController drone) => drone.Object.GetInChildren<IGunController>(includeInactive: true);

    /// <summary>
    /// MathF.Round takes halves to the even neighbour: 2.5 becomes 2, 3.5 becomes 4.
    /// </summary>
    private static int BulletsOf(PetDetail pet) => (int)MathF.Round(pet.myInfo.mainStat.numerOfBulletEachShot);

    private static float OfGun(IGunController gun, int bullets)
    {
        float shots = gun.eAttackSpeed * bullets;
        // The mean gain from criticals, as a share of a plain hit. A ratio of 50 and a chance of
        // 20 give 1.5 * 20 / 100 = 0.3, so OfGun multiplies by 1.3.
        float criticals = (1 + gun.currentCriticalDamageRatio / 100) * gun.eCriticalChance / 100;
        return gun.eDamageOfBullet * shots * (1 + criticals) + OfStatusEffects(gun, gun.currentAttackSpeed * bullets);
    }

    private static float OfStatusEffects(IGunController gun, float shots)
    {
        var knockBack = gun.currentKnockBackInfo;
        // Freezing is weighed by the chance to slow, if the gun slows at all; otherwise the factor
        // is 1 and leaves it whole. With a slow chance of 40 the freezing term counts 0.4 times.
        float slowing = gun.currentTimeSlow > 0 ? gun.currentSlowChance / 100 : 1;
        return shots * (
            gun.currentSlowChance / 100 * gun.currentTimeSlow * gun.currentPercentSpeedSlow / 100 * 250
            + slowing * gun.currentFreezingChance / 100 * gun.currentTimeFreezing * 350
            + gun.currentBurnChance / 100 * gun.currentPercentDamageBonusWhenBurn / 100 * 150 * gun.currentTimeBurn
            + gun.currentPoisonChance / 100 * gun.currentDamagePoison * gun.currentTimePoison * 0.8f
            + knockBack.knockBackChance / 100 * knockBack.knockBackRange * knockBack.timeKnockBack * 250);
    }
}
