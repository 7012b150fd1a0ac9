using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The weapons of pickups, and the super shot of every ship.</summary>
internal static class WeaponEntries
{
    /// <summary>Shots of the ship's gun whose damage a weapon does in a second.</summary>
    private const float ShotsASecond = 10;

    /// <summary>Shots go astray by luck.</summary>
    private const int Battles = 3;

    public static IEnumerable<ArsenalEntry> All()
    {
        for (var weapon = TypePowerUp.ThunderBall; weapon < TypePowerUp.SuperShot; weapon++)
            yield return Of(weapon.ToString(), BattleSetup.DefaultShip, weapon);
        // Twelve balls at 60% in five seconds.
        yield return new("Mini ultimate", "Seven shots of the ship in one burst", () => ArsenalResult.Of(ShotsOf(RangePlan.MiniUltimate), 12 * 0.6f / 5, "shots/s", 0.5f, 2));
        foreach (var ship in Assets.Load<Roster>("roster")!.Ships)
        {
            var type = (IMountInfo.MountType)ship.Type;
            yield return Of("Super shot of " + ship.Name, type, TypePowerUp.SuperShot);
            // What sweeps a crowd may leave a gap where the only foe is.
            yield return new($"{ship.Name}, one guardian", "More than the ship's own gun at first", () =>
                ArsenalResult.Of(AtGuardian(RangePlan.For(TypePowerUp.SuperShot, type)), AtGuardian(RangePlan.For(type, stars: 0, gun: 0, level: 0)), "damage/s", 1, float.PositiveInfinity));
        }
    }

    private static ArsenalEntry Of(string name, IMountInfo.MountType ship, TypePowerUp weapon)
    {
        var plan = RangePlan.For(weapon, ship);
        return new(name, "As much as ten shots of the ship in a second", () => ArsenalResult.Of(ShotsOf(plan), ShotsASecond, "shots/s", 0.5f, 2));
    }

    private static float ShotsOf(RangePlan plan) =>
        ShootingRange.Watch(plan, ArsenalEntry.Seconds, range => range.Damage / range.Seconds / range.Ship.currentActiveGun.currentDamageOfBullet);

    private static float AtGuardian(RangePlan plan) =>
        Enumerable.Range(1, Battles).Average(seed => ShootingRange.Watch(plan with { MeetsGuardian = true }, ArsenalEntry.Seconds, static range => range.Damage / range.Seconds, seed));
}
