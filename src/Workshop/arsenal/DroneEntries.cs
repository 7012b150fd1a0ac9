using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Every drone, in pairs. They must do the damage that their power promises, and whatever else their text speaks of; those
/// that do not fight are measured by their help alone.
/// </summary>
internal static class DroneEntries
{
    /// <summary>What a text promises besides damage, by the part or the gun that does it.</summary>
    private static readonly Dictionary<string, Func<ShootingRange, bool>> promises = new()
    {
        ["eats-firework"] = HasEaten,
        ["eats-seekers"] = HasEaten,
        ["fetches-fast"] = HasFetched,
        ["fetches-hole"] = HasFetched,
        ["column"] = HasCadets,
        ["column-quick"] = HasCadets,
        ["column-by-level"] = HasCadets,
        ["changes-element"] = range => range is { Burning: > 0, Slowed: > 0, Poisoned: > 0 },
        ["poisons"] = range => range.Poisoned > 0,
        ["orbits"] = HasTurned,
        ["orbits-turning"] = HasTurned,
    };

    /// <summary>Parts without which their drone has to keep quiet.</summary>
    private static readonly string[] waitForTaps = ["rams-on-tap", "rams-by-compass", "saves-shots"];

    /// <summary>Target by target: from so many seconds on somebody sees that they are slow.</summary>
    private const float LeastSlow = 10;

    /// <summary>Where it fetches something it fires so many times as fast.</summary>
    private const float FastFire = 10;

    /// <summary>Of the turns of a gun that goes with the ship's course, or against it.</summary>
    private const float MostTurns = 0.6f;

    /// <summary>Seconds, at most, from one hit to the next.</summary>
    private const float LongestPause = 8;

    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var entry in Assets.Load<Roster>("roster")!.Drones.Where(entry => entry.Type < (int)IPetInfo.PetType.PetFoodExp))
        {
            var attack = DroneCatalogue.AttackOf(entry);
            var plan = RangePlan.For((IPetInfo.PetType)entry.Type);
            yield return new(entry.Name, $"{attack.name}: {attack.about}", () => attack.gun == "" ? TryHelper(attack, plan) : TryFighter(attack, plan));
        }
    }

    private static ArsenalResult TryFighter(DroneSheet.Attack attack, RangePlan plan)
    {
        if (attack.parts.Exists(waitForTaps.Contains) && ShootingRange.Watch(plan with { Frame = null! }, 5, range => range.Damage) > 0)
            return new(0, 0, "", "does not wait for a tap");
        if ((attack.parts.Contains("kite") || attack.shot == "ally-decoy")
            && Enumerable.Range(1, 3).All(seed => ShootingRange.Watch(plan with { TargetHp = 200 }, 10, range => range.Battle.playerManager.listPuppet.Count, seed) == 0))
            return new(0, 0, "", "leaves no decoys");
        if (attack.parts.Contains("tilts") && ShareAlong(plan) < MostTurns || attack.parts.Contains("turns-with-course") && 1 - ShareAlong(plan) < MostTurns)
            return new(0, 0, "", "does not mind the course");
        if (attack.parts.Contains("fetches-fast") && HasteOfFetcher(plan) is var haste && MathF.Abs(haste / FastFire - 1) > 0.2f)
            return new(haste, FastFire, "x pace", "does not fire as fast as it says");
        string broken = "";
        var (did, promised) = ShootingRange.Watch(plan, ArsenalEntry.Seconds, range =>
        {
            broken = attack.parts.Find(part => promises.TryGetValue(part, out var holds) && !holds(range)) ?? "";
            if (attack.slows > 0 && range.Slowed < LeastSlow)
                broken = "slowing";
            if (range.Quiet > LongestPause)
                broken = "going on";
            return (range.Damage / range.Seconds, range.Ship.myPets.Sum(drone => TeamPower.OfDrone(drone.petDetail)));
        });
        return broken == "" ? ArsenalResult.Of(did, promised, "damage/s", 0.5f, 2) : new(did, promised, "damage/s", "not seen: " + broken);
    }

    /// <summary>Of the turns, those that leave to the side to which the ship flies: a second from one edge to the other.</summary>
    private static float ShareAlong(RangePlan plan)
    {
        const float edge = 2;
        int turns = 0, along = 0;
        return ShootingRange.Watch(plan with
        {
            Begin = range =>
            {
                var gun = range.Ship.myPets[0].Gun;
                gun.callbackStartWaveShot += () =>
                {
                    turns++;
                    along += gun.Object.Up.X * (range.Seconds % 2 < 1 ? 1 : -1) > 0 ? 1 : 0;
                };
            },
            Frame = range => range.Ship.Object.Position = new(edge * (1 - 2 * MathF.Abs(range.Seconds % 2 - 1)), range.Ship.Object.Position.Y),
        }, 2 * ArsenalEntry.Seconds, _ => (float)along / turns);
    }

    /// <summary>How many times as many turns it fires in a second where it has fetched something.</summary>
    private static float HasteOfFetcher(RangePlan plan)
    {
        int turns = 0;
        float seconds = 0;
        return ShootingRange.Watch(plan with
        {
            Drones = [plan.Drones[0]],
            Begin = range => range.Ship.myPets[0].Gun.callbackStartWaveShot += () => turns += range.Ship.myPets[0].canFollow ? 0 : 1,
            Frame = range =>
            {
                plan.Frame!(range);
                seconds += range.Ship.myPets[0].Gun is { canShot: true } && !range.Ship.myPets[0].canFollow ? Time.Delta : 0;
            },
        }, ArsenalEntry.Seconds, range => turns / seconds / range.Ship.myPets[0].Gun.currentAttackSpeed);
    }

    /// <summary>Counts how often a pair has helped.</summary>
    private static ArsenalResult TryHelper(DroneSheet.Attack attack, RangePlan plan)
    {
        var seen = new HashSet<(object, int)>();
        Func<ShootingRange, IEnumerable<Component>> help = attack.parts[0] switch
        {
            "finds-pickups" => range => range.Battle.powerUpContainer.listItem.Concat<Component>(range.Battle.itemGoldContainer.listItem),
            "balloon" => range => range.Battle.playerManager.listPuppet,
            _ => range => range.Ship.myPets.Select(drone => drone.Object.GetInChildren<DroneShields>()!).Where(shield => !shield.IsUp),
        };
        int did = ShootingRange.Watch(plan with { Frame = range => { plan.Frame!(range); Look(range); } }, 2 * ArsenalEntry.Seconds, _ => seen.Count);
        // Deaths come once a second, special skills every six seconds, and a shield needs about ten to grow.
        float promised = 2 * (attack.parts[0] switch { "finds-pickups" => 20, "balloon" => 6, _ => 1 });
        return ArsenalResult.Of(did, promised, "times", 0.5f, 2);

        void Look(ShootingRange range)
        {
            foreach (var helper in help(range))
                seen.Add((helper, helper.Object.LifeNumber));
        }
    }

    private static bool HasEaten(ShootingRange range) => range.Battle.collectionInfo.numBulletsDestroyed > 0;

    private static bool HasFetched(ShootingRange range) => range.Battle.collectionInfo.doubleScoreCollectedCount > 0;

    private static bool HasCadets(ShootingRange range) => range.Ship.myPets.TrueForAll(drone => drone.Object.GetInChildren<DroneColumn>()!.Count > 0);

    private static bool HasTurned(ShootingRange range) => range.Ship.slotPetOnLeft.Parent!.LocalRotation != 0;
}
