using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Every drone that fights, beside the same one with gear that lets drones shoot faster.</summary>
internal static class DronePaceEntries
{
    private const int Battles = 4;

    /// <summary>Of what is promised. What grows with each shot on the same enemy gains more.</summary>
    private const float Least = 0.8f, Most = 1.6f;

    /// <summary>Percent: a good piece, and as much as gear, stars and skills give together.</summary>
    private static readonly int[] bonuses = [25, 100];

    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var entry in Roster.Instance.Drones.Where(entry => entry.Type < (int)IPetInfo.PetType.PetFoodExp && DroneCatalogue.AttackOf(entry).gun != ""))
        {
            var drone = (IPetInfo.PetType)entry.Type;
            var usual = RangePace.OfDrones(drone, 0);
            var faster = bonuses.Select(bonus => (Name: $"+{bonus}%", Promised: 1 + bonus / 100f, Plan: RangePace.OfDrones(drone, bonus))).ToList();
            yield return new(entry.Name, DroneCatalogue.AttackOf(entry).name, () =>
            {
                float before = Damage(usual);
                return PaceEntries.Worst(faster.Select(pace => (pace.Name, pace.Promised, Damage(pace.Plan) / before)), Least, Most);
            });
        }
    }

    private static float Damage(RangePlan plan) => Enumerable.Range(1, Battles).Sum(seed => ShootingRange.Watch(plan, 2 * ArsenalEntry.Seconds, range => range.Damage, seed));
}
