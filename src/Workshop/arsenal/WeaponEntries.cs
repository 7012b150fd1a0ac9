using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The weapons of pickups, and the super shot of every ship.</summary>
internal static class WeaponEntries
{
    /// <summary>Shots of the ship's gun whose damage a weapon does in a second.</summary>
    private const float ShotsASecond = 10;

    public static IEnumerable<ArsenalEntry> All()
    {
        for (var weapon = TypePowerUp.ThunderBall; weapon < TypePowerUp.SuperShot; weapon++)
            yield return Of(weapon.ToString(), BattleSetup.DefaultShip, weapon);
        // Twelve balls at 60% in five seconds.
        yield return new("Mini ultimate", "Seven shots of the ship in one burst", () => ArsenalResult.Of(ShotsOf(RangePlan.MiniUltimate), 12 * 0.6f / 5, "shots/s", 0.5f, 2));
        foreach (var ship in Assets.Load<Roster>("roster")!.Ships)
            yield return Of("Super shot of " + ship.Name, (IMountInfo.MountType)ship.Type, TypePowerUp.SuperShot);
    }

    private static ArsenalEntry Of(string name, IMountInfo.MountType ship, TypePowerUp weapon)
    {
        var plan = RangePlan.For(weapon, ship);
        return new(name, "As much as ten shots of the ship in a second", () => ArsenalResult.Of(ShotsOf(plan), ShotsASecond, "shots/s", 0.5f, 2));
    }

    private static float ShotsOf(RangePlan plan) =>
        ShootingRange.Watch(plan, ArsenalEntry.Seconds, range => range.Damage / range.Seconds / range.Ship.currentActiveGun.currentDamageOfBullet);
}
