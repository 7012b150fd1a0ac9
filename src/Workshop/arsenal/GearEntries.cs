using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The stats of equipment.</summary>
internal static class GearEntries
{
    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var line in Assets.Load<EquipmentSheet>("equipment")!.stats)
        {
            // What counts on treasure hunts does nothing in battles.
            if (line.id is >= EquipmentItemStatId.IncreaseMiningPowerOnEveryLand and <= EquipmentItemStatId.DecreaseMiningTimeByMinune)
                continue;
            // A main stat is worth twice the usual range. The power knows only whether there is a weapon: a middling one must fit it.
            bool isWeapon = !Trials.OfStats.ContainsKey(line.id);
            var stat = new EquipmentItemStatData { id = line.id, value = isWeapon ? (line.min + line.max * 2) / 2 : line.max * 2 };
            string text = string.Format(System.Globalization.CultureInfo.InvariantCulture, line.text, stat.value);
            if (Trials.OfStats.TryGetValue(line.id, out var trial))
                yield return new(line.id.ToString(), text, () => trial.Run(new() { Stat = stat }, new(), trial.PromisedByStat(stat.value)));
            else
                yield return ArsenalEntry.ForPower(line.id.ToString(), text, new() { Stat = stat, HoldsFire = true }, PowerOfPiece);
            if (effects.TryGetValue(line.id, out var effect))
            {
                foreach (var ship in DOListShip.Instance.listShip.Where(ship => ship.element == effect.Element && effect.IsOwn(ship.gunInfo)))
                    yield return new($"{effect.Element} gear, {ship.gunInfo.myName}", text, () => TryOnOwn(ship.mountType, stat, effect.Read));
            }
        }
    }

    /// <summary>Frost, fire and poison: the ships that such gear is for, which of them have some of their own, and what it is like, chance, seconds and strength.</summary>
    private static readonly Dictionary<EquipmentItemStatId,
        (ICharacterController.Element Element, Func<GunInfo, bool> IsOwn, Func<IGunController, (float Chance, float Seconds, float Strength)> Read)> effects = new()
        {
            [EquipmentItemStatId.SlowEnemyWhenAttack] =
            (ICharacterController.Element.water, gun => gun.freezeStatusEffect.currentSlowChance > 0, gun => (gun.currentSlowChance, gun.currentTimeSlow, gun.currentPercentSpeedSlow)),
            [EquipmentItemStatId.BurnEnemyWhenAttack] =
            (ICharacterController.Element.fire, gun => gun.burnStatusEffect.currentBurnChance > 0, gun => (gun.currentBurnChance, gun.currentTimeBurn, gun.currentPercentDamageBonusWhenBurn)),
            [EquipmentItemStatId.PoisonEnemyWhenAttack] =
            (ICharacterController.Element.wood, gun => gun.poisonStatusEffect.currentPoisonChance > 0, gun => (gun.currentPoisonChance, gun.currentTimePoison, gun.currentDamagePoison)),
        };

    /// <summary>It comes on top of what the ship has, and makes nothing of that weaker.</summary>
    private static ArsenalResult TryOnOwn(IMountInfo.MountType ship, EquipmentItemStatData stat, Func<IGunController, (float Chance, float Seconds, float Strength)> read)
    {
        var own = ShootingRange.Watch(new(ship), 1, range => read(range.Gun));
        var with = ShootingRange.Watch(new(ship) { Stat = stat }, 1, range => read(range.Gun));
        var result = ArsenalResult.Of(with.Chance - own.Chance, stat.value, "% chance", 0.99f, 1.01f);
        return with.Seconds < own.Seconds || with.Strength < own.Strength ? result with { Fault = "makes it weaker" } : result;
    }

    private static float PowerOfPiece()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        return CalculateDps.GetBaseDps(ship) / 10;
    }
}
