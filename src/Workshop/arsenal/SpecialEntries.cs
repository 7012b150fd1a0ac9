/*
 * Judges each active skill in several ways: by its power at the first and last level, and by what
 * one press is worth to the squads of players at three maps. Skills that turn shots into coins or
 * hold enemies get a further entry for that effect. All yields the entries, and their delegates
 * run the range later; most plans press through Use, while CountCoins presses on its own beat.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Special skills, at their first and last levels, and with what players have on their way through the story.</summary>
internal static class SpecialEntries
{
    /// <summary>Seconds for which those that hold their enemies must do so.</summary>
    private const float LeastHold = 5;

    /// <summary>Seconds, at least, that the squad would need for what one press does.</summary>
    private const float WorthOfPress = 5;

    /// <summary>
    /// Map numbers as players count them, from 1; the squads are looked up with map - 1.
    /// </summary>
    private static readonly int[] maps = [10, 30, 95];

    public static IEnumerable<ArsenalEntry> All()
    {
        // Made into lists at once, so that the entries of all skills share the same squads and
        // don't build them again.
        var squads = maps.Select(map => (Map: map, Of: Enumerable.Range(0, PlayersSquads.Instance.players.Count).Select(player => PlayersSquads.Instance.At(map - 1, player)).ToList())).ToList();
        foreach (var line in Assets.Load<SkillSheet>("skills")!.active)
        {
            var skill = SkillCatalogue.Active(line.Key);
            foreach (int level in (int[])[1, skill!.levelMax])
            {
                var plan = new RangePlan { Special = line.Key, SkillLevel = level, HoldsFire = true, FewTargets = true, Frame = Use };
                yield return ArsenalEntry.ForPower($"{skill.myName} {level}", skill.description, plan, Power, skill.GetLevel(level)!.cooldown, battles: 6);
            }
            foreach (var (map, of) in squads)
                yield return new($"{skill.myName}, map {map}", "A press is worth it, however strong the ship is.", () => TryPress(line.Key, of));
            if (line.type == IActiveSkillInfo.Type.CauldronBurst)
                yield return new($"{skill.myName}, coins", "Shots that are in the air turn into coins, each time.", () => CountCoins(line.Key));
            if (line.type is IActiveSkillInfo.Type.FrostBurst or IActiveSkillInfo.Type.CharmBurst)
            {
                var plan = new RangePlan { Special = line.Key, HoldsFire = true, Frame = Use };
                yield return new($"{skill.myName}, held", "Whoever is hit stands still.", () =>
                    ArsenalResult.Of(ShootingRange.Watch(plan, ArsenalEntry.Seconds, range => range.Frozen), LeastHold, "seconds", 1, float.PositiveInfinity));
            }
        }
    }

    /// <summary>Presses after which there are more coins than before.</summary>
    private static ArsenalResult CountCoins(string special)
    {
        // With a pause of 5 s, the beats at 5, 10, 15 and 20 s can each count once. The extra 0.1
        // s of the watch lets the last one in.
        const int presses = 4;
        const float pause = 5;
        int paid = 0, before = 0;
        var plan = new RangePlan
        {
            Special = special, HoldsFire = true, IsUnderFire = true,
            Begin = range =>
            {
                var guns = new List<GunController>();
                range.Battle.Object.GetAllInChildren(guns);
                guns.FindAll(static gun => gun.isGunOfEnemy).ForEach(static gun => gun.basicAttackSpeed = 5);
            },
            Frame = range => range.Every(pause, () =>
            {
                // Each beat judges the press before it, so count first, then note the new total,
                // then press. The beat in the first second has no press behind it and is left out.
                paid += range.Seconds > 1 && Coins(range) > before ? 1 : 0;
                before = Coins(range);
                range.PressSkill();
            }),
        };
        ShootingRange.Watch(plan, presses * pause + 0.1f, _ => paid);
        return ArsenalResult.Of(paid, presses, "times", 1, 1);

        // Coins that still lie about count as well as collected ones, so picking them up does not
        // matter.
        static int Coins(ShootingRange range) => range.Battle.collectionInfo.gold + range.Battle.itemGoldContainer.listItem.Count;
    }

    private static ArsenalResult TryPress(string special, List<PlayersSquad> squads)
    {
        var plan = new RangePlan { Special = special, TargetHp = 1e9f, FewTargets = true, Aims = true, Frame = Use };
        // The special damage divided by the squad's other damage per second. If 3000 of 12000
        // damage in 30 s is special, the rest does 300 a second, and the press is worth 10 s. The
        // squads' results are averaged.
        float seconds = squads.Average(squad => ShootingRange.Watch(plan with { Squad = squad }, ArsenalEntry.Seconds, range => range.BySpecial * range.Seconds / (range.Damage - range.BySpecial)));
        return ArsenalResult.Of(seconds, WorthOfPress, "seconds", 1, float.PositiveInfinity);
    }

    /// <summary>Once: the trial lasts as long as the skill needs to be ready again.</summary>
    private static void Use(ShootingRange range) => range.Every(100, range.PressSkill);

    private static float Power()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        return CalculateDps.GetParamerterBonus(ship).Find(source => source.sourceDps == CalculateDps.SourceDps.Active_Skill)!.parameterBonus.bonusDps;
    }
}
