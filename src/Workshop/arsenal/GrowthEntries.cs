using System.Globalization;
using System.Numerics;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Each pickup in a battle brings the next level of a gun: with it the ship does no less than before, neither to a crowd nor to a boss.</summary>
internal static class GrowthEntries
{
    /// <summary>Chance differs from battle to battle.</summary>
    private const int Battles = 3;

    /// <summary>Of what was done before.</summary>
    private const float Least = 0.85f;

    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var ship in DOListShip.Instance.listShip)
        {
            var guns = ShipGuns.GunsOf(ship.gunInfo.myName);
            for (int gun = 0; gun < guns.Count; gun++)
            {
                List<RangePlan> levels = [.. Enumerable.Range(0, ShipGuns.Strengths.Length).Select(level => InBattle(RangePlan.For(ship.mountType, ship.basicLevelEvolution, gun, level)))];
                yield return new($"{ship.gunInfo.myName} {gun + 1}", guns[gun].name, () => Try(levels));
            }
        }
    }

    private static RangePlan InBattle(RangePlan gun)
    {
        var battle = RangePlan.LikeBattle;
        return battle with { Ship = gun.Ship, Stars = gun.Stars, Begin = gun.Begin, Frame = gun.Frame + battle.Frame + Sway };
    }

    /// <summary>Nobody stays exactly below an enemy.</summary>
    private static void Sway(ShootingRange range) => range.Ship.Object.Position += new Vector2(0.04f * MathF.Cos(4.1f * range.Seconds), 0);

    /// <summary>The worst step is judged, all are told: what they did to a crowd, and to a boss.</summary>
    private static ArsenalResult Try(List<RangePlan> levels)
    {
        var damage = levels.ConvertAll(Damage);
        List<(float Crowd, float Boss)> steps = [.. damage.Zip(damage.Skip(1), (before, after) => (after.Crowd / before.Crowd, after.Boss / before.Boss))];
        return ArsenalResult.Of(steps.Min(step => MathF.Min(step.Crowd, step.Boss)), 1, "x", Least, float.PositiveInfinity) with
        {
            Note = string.Join(", ", steps.Select((step, i) => string.Create(CultureInfo.InvariantCulture, $"to {i + 2}: {step.Crowd:0.00} {step.Boss:0.00}"))) + "  ",
        };
    }

    private static (float Crowd, float Boss) Damage(RangePlan plan)
    {
        float crowd = 0, all = 0;
        for (int seed = 1; seed <= Battles; seed++)
        {
            all += ShootingRange.Watch(plan with
            {
                Frame = range =>
                {
                    plan.Frame?.Invoke(range);
                    range.Every(ShootingRange.BossAt, () => crowd += range.Damage);
                },
            }, 2 * ShootingRange.BossAt - 1, range => range.Damage, seed);
        }
        return (crowd, all - crowd);
    }
}
