/*
 * Builds a lazy list of entries, one for each ship, distinct model, gun and strength level; no
 * shot is fired until an entry's delegate runs. All picks the combinations and passes them to Of,
 * which plans a range for each and compares the damage per second seen there with the gun's base
 * figure times the strength of the level. NoteOf adds the hits and effects to the result.
 */
using System.Globalization;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Every gun of every ship in each of its models, at each level and in the super level.</summary>
internal static class ShipEntries
{
    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var ship in DOListShip.Instance.listShip)
        {
            var guns = ShipGuns.GunsOf(ship.gunInfo.myName);
            // Stars count from 1. Those below the basic evolution go first, so a prefab that
            // several models share keeps its lowest allowed star: with prefabs A, A, B and a basic
            // level of 2, stars 2 and 3 remain.
            int[] stars = [.. ship.models.Select((model, i) => (model.prefabPath, Stars: i + 1))
                .Where(model => model.Stars >= ship.basicLevelEvolution).DistinctBy(model => model.prefabPath).Select(model => model.Stars)];
            foreach (int star in stars)
            {
                for (int gun = 0; gun < guns.Count; gun++)
                {
                    for (int level = 0; level < ShipGuns.Strengths.Length; level++)
                        yield return Of(ship, star, gun, level, guns[gun].name);
                }
            }
        }
    }

    private static ArsenalEntry Of(IMountInfo ship, int stars, int gun, int level, string name)
    {
        string step = level < DOStraightGun.NormalLevels ? $"level {level + 1}" : "super level";
        return new($"{ship.gunInfo.myName} {stars}* {gun + 1} {step}", name, () => ShootingRange.Watch(RangePlan.For(ship.mountType, stars, gun, level), ArsenalEntry.Seconds, range =>
        {
            float promised = CalculateDps.GetBaseDps(DataManager.Instance.mountData.currentMountDetail) * ShipGuns.Strengths[level];
            return ArsenalResult.Of(range.Damage / range.Seconds, promised, "damage/s", 0.5f, 2) with { Note = NoteOf(range) };
        }));
    }

    private static string NoteOf(ShootingRange range) => string.Create(CultureInfo.InvariantCulture,
        $"{range.Hits,5} hits, {range.Slowed,4:0} s slow, {range.Burning,4:0} s burning, {range.Poisoned,4:0} s poisoned  ");
}
