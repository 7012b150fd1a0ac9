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

    /// <summary>Of ships that fly one after the other: their mean, but never less than half of the best.</summary>
    public static float OfShips(IReadOnlyList<MountDetail> ships)
    {
        float[] powers = [.. ships.Select(OfShip)];
        return powers.Length == 0 ? 0 : MathF.Max(powers.Average(), powers.Max() / 2);
    }

    public static float OfShip(MountDetail ship) => ship == null ? 0 : new ShipPowerCalculator { MainMountDetail = ship }.CalculatorAllDamage();

    /// <summary>0 for a drone that does not fly.</summary>
    public static float OfDrone(PetDetail? pet)
    {
        var drone = pet == null ? null : GamePlayManager.instance?.playerManager?.petControllers.Find(flying => flying.petDetail == pet);
        if (drone == null)
            return 0;
        var gun = drone.Object.GetInChildren<IGunController>(includeInactive: true);
        var stat = pet!.myInfo.mainStat;
        return gun == null
            ? stat.basicAtkSpeed * stat.GetValue(pet.levelEvolution, pet.level) * stat.numerOfBulletEachShot
            : OfGun(gun, (int)MathF.Round(stat.numerOfBulletEachShot)) / pet.myInfo.ControlDifficulty;
    }

    private static float OfGun(IGunController gun, int bullets)
    {
        float shots = gun.eAttackSpeed * bullets;
        float criticals = (1 + gun.currentCriticalDamageRatio / 100) * gun.eCriticalChance / 100;
        return gun.eDamageOfBullet * shots * (1 + criticals) + OfStatusEffects(gun, gun.currentAttackSpeed * bullets);
    }

    private static float OfStatusEffects(IGunController gun, float shots)
    {
        var knockBack = gun.currentKnockBackInfo;
        float slowing = gun.currentTimeSlow > 0 ? gun.currentSlowChance / 100 : 1;
        return shots * (
            gun.currentSlowChance / 100 * gun.currentTimeSlow * gun.currentPercentSpeedSlow / 100 * 250
            + slowing * gun.currentFreezingChance / 100 * gun.currentTimeFreezing * 350
            + gun.currentBurnChance / 100 * gun.currentPercentDamageBonusWhenBurn / 100 * 150 * gun.currentTimeBurn
            + gun.currentPoisonChance / 100 * gun.currentDamagePoison * gun.currentTimePoison * 0.8f
            + knockBack.knockBackChance / 100 * knockBack.knockBackRange * knockBack.timeKnockBack * 250);
    }
}
