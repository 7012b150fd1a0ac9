using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Every gun of every ship, at its first and its last level, at other paces than its own and with a dual gun.</summary>
internal static class PaceEntries
{
    /// <summary>Of what is promised.</summary>
    private const float Least = 0.75f, Most = 1.35f;

    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var ship in DOListShip.Instance.listShip)
        {
            var guns = ShipGuns.GunsOf(ship.gunInfo.myName);
            for (int gun = 0; gun < guns.Count; gun++)
            {
                foreach (int level in (int[])[0, DOStraightGun.NormalLevels - 1])
                {
                    var plan = RangePlan.For(ship.mountType, ship.basicLevelEvolution, gun, level);
                    yield return new($"{ship.gunInfo.myName} {gun + 1} level {level + 1}", guns[gun].name, () => Try(plan));
                }
            }
        }
    }

    private static ArsenalResult Try(RangePlan plan)
    {
        float usual = Damage(plan, RangePace.Usual);
        return Worst(RangePace.Others.Select(pace => (pace.Name, pace.Promised, Damage(plan, pace) / usual)), Least, Most);
    }

    /// <summary>The pace at which it does worst is judged, the others are told.</summary>
    public static ArsenalResult Worst(IEnumerable<(string Name, float Promised, float Did)> paces, float least, float most)
    {
        var results = paces.ToList();
        var worst = results.MaxBy(result => MathF.Abs(MathF.Log(MathF.Max(result.Did, 0.001f) / result.Promised)));
        return ArsenalResult.Of(worst.Did, worst.Promised, "x " + worst.Name, least, most) with
        {
            Note = string.Join(", ", results.Select(result => string.Create(CultureInfo.InvariantCulture, $"{result.Name} {result.Did:0.00}"))) + "  ",
        };
    }

    private static float Damage(RangePlan plan, RangePace pace) => ShootingRange.Watch(pace.Of(plan), ArsenalEntry.Seconds, range => range.Damage);
}
