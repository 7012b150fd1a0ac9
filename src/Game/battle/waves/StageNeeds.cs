/*
 * Walks the original templates of waves without spawning anything and adds up, per pool and
 * template, what they would need. Add handles one group at a time: AddWave goes down through
 * nested waves, AddFighter through a member's parts, guns, trail and skills, and both end in
 * Count. The group's sums are then merged into Counts by maximum. AddLateOnes belongs after the
 * last Add, since it raises the finished counts.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What the pools must hold so that nothing is created while a stage is played: of each template as many as the most demanding
/// group of waves shows at the same time.
/// </summary>
internal sealed class StageNeeds
{
    private const int MostShots = 220;

    // In the air at the same time.
    private const int TurnsOfOneGun = 2;
    private const int ShotsOfOneGun = 6;
    private const int PuffsOfOneTrail = 12;
    private const int SignsOfOneSkill = 4;
    private const int WavesThatLinger = 2;

    /// <summary>
    /// Sums for the group in hand only. The pool is part of the key, so a template used in two
    /// pools is counted for each.
    /// </summary>
    private readonly Dictionary<(string Pool, Template Template), int> together = [];
    private readonly List<GunController> guns = [];
    private readonly List<BossSkillCall> calls = [];

    public Dictionary<(string Pool, Template Template), int> Counts { get; } = [];

    /// <summary>Waves that can be on the field together. They are originals.</summary>
    public void Add(IEnumerable<WaveController> waves)
    {
        together.Clear();
        foreach (var wave in waves)
            AddWave(wave);
        // Groups don't add up: if one needs 3 of a template and another 5, the count is 5.
        foreach (var (need, count) in together)
            Counts[need] = Math.Max(Counts.GetValueOrDefault(need), count);
    }

    /// <summary>When waves begin, the last ones of the former may still be there, and pickups that came as a wave.</summary>
    public void AddLateOnes(int few)
    {
        foreach (var (need, count) in Counts.ToArray())
        {
            // Raises what is there, so a second call would raise it again. Gold movers double,
            // while other monsters get a fixed extra: with few = 3, a count of 10 becomes 16.
            if (need.Pool == Constant.poolNameWave)
                Counts[need] += WavesThatLinger;
            else if (need.Pool == Constant.poolNameMonster)
                Counts[need] += need.Template.Get<ItemGoldMover>() != null ? count : few * WavesThatLinger;
        }
    }

    private void AddWave(WaveController wave)
    {
        Count(Constant.poolNameWave, wave.Object.Template!, 1);
        foreach (var container in wave.monsters)
        {
            if (container.defaultPrefab is not { } member)
                continue;
            // A nested wave takes an object of the wave pool itself, besides its members.
            if (member.Get<WaveController>() is { } inner)
                AddWave(inner);
            else
                AddFighter(container.prefabPoolName, member);
        }
    }

    private void AddFighter(string pool, Template fighter)
    {
        Count(pool, fighter, 1);
        foreach (var part in fighter.Get<IEnemyController>()?.listPrefabNeedToCreateInPool ?? [])
            Count(PoolOf(part.myType), part.prefab, part.Quantity);
        if (fighter.Get<IEnemyController>() is { hpBarPrefab: { } bar, EnableHPBar: true })
            Count(Constant.poolNameMonster, bar, 1);
        guns.Clear();
        fighter.Prototype.GetAllInChildren(guns, includeInactive: true);
        foreach (var gun in guns)
        {
            // The first level's bullet stands for the gun. An ordinary gun with 3 waves of 5
            // bullets counts 2 * 3 * 5 = 30; one with 1 wave of 2 gets the minimum of 6.
            if (gun.GunValue?.gunsLevelDetail is [{ bulletPrefab: { } bullet }, ..])
                Count(
                    Constant.poolNameBulletsOfEnemy, bullet,
                    gun is IGunOfBossController many ? many.ShotsInAir : Math.Max(ShotsOfOneGun, TurnsOfOneGun * gun.numWavePerShot * gun.numerOfBulletPerWave));
        }
        if (fighter.Get<MonsterTrail>()?.trailPrefab is { } puff)
            Count(Constant.poolNameExplosion, puff, PuffsOfOneTrail);
        calls.Clear();
        fighter.Prototype.GetAllInChildren(calls, includeInactive: true);
        // The array is needed because AddWave can come back to this method, which clears the
        // shared list of calls.
        foreach (string path in calls.SelectMany(call => call.waves).ToArray())
        {
            if (GamePlayModeInfo.LoadWave(path) is { } helpers)
                AddWave(helpers);
        }
        // A list of its own for each call, as the helpers below run through this method while it
        // is still in use.
        var skills = new List<BossSkill>();
        fighter.Prototype.GetAllInChildren(skills, includeInactive: true);
        foreach (var skill in skills)
        {
            if (skill.ChargeEffect is { } charge)
                Count(Constant.poolNameEffectOfEnemy, charge, SignsOfOneSkill);
        }
        // Once per fighter, however many skills it has.
        if (skills.Count > 0 && GamePlayManager.instance?.poolManager?.effectShotFizzles is { } fizzle)
            Count(Constant.poolNameEffectOfEnemy, fizzle, GamePlayManager.MostSparks);
        foreach (var (helper, count) in skills.SelectMany(skill => skill.Needs).ToArray())
        {
            // Each copy is counted as a full fighter, so its shots and effects add up too.
            for (int i = 0; i < count && helper != null; i++)
                AddFighter(Constant.poolNameBoss, helper);
        }
    }

    private void Count(string pool, Template template, int count)
    {
        int sum = together.GetValueOrDefault((pool, template)) + count;
        // Monsters and waves are never cut. Other sums stop at the limit: 200 and 36 more give
        // 220.
        together[(pool, template)] = pool is Constant.poolNameMonster or Constant.poolNameWave ? sum : Math.Min(sum, MostShots);
    }

    private static string PoolOf(PrefabNeedToCreateInPool.Type type) => type switch
    {
        PrefabNeedToCreateInPool.Type.Enemy => Constant.poolNameMonster,
        PrefabNeedToCreateInPool.Type.Bullet => Constant.poolNameBulletsOfEnemy,
        PrefabNeedToCreateInPool.Type.Explosion => Constant.poolNameExplosion,
        _ => Constant.poolNameEffectOfEnemy,
    };
}
