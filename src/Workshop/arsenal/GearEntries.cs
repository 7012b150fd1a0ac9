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
        }
    }

    private static float PowerOfPiece()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        return CalculateDps.GetBaseDps(ship) / 10;
    }
}
