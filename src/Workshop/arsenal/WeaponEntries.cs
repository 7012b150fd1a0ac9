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
        foreach (var ship in Assets.Load<Roster>("roster")!.Ships)
            yield return Of("Super shot of " + ship.Name, (IMountInfo.MountType)ship.Type, TypePowerUp.SuperShot);
    }

    private static ArsenalEntry Of(string name, IMountInfo.MountType ship, TypePowerUp weapon)
    {
        var plan = RangePlan.For(weapon, ship);
        return new(name, "As much as ten shots of the ship in a second", () =>
            ArsenalResult.Of(ShootingRange.Watch(plan, ArsenalEntry.Seconds, range => range.Damage / range.Seconds / range.Ship.currentActiveGun.currentDamageOfBullet), ShotsASecond, "shots/s", 0.5f, 2));
    }
}
