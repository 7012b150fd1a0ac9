using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Two drones and the guns of a ship below some bosses, from where players fly: low, and never quite still. Who fires in vain at most of them
/// has a gap where a lone boss is, or does not reach that far.
/// </summary>
internal static class ReachEntries
{
    /// <summary>In which the boss goes through all his phases, and the ship through all its guns.</summary>
    private const float Seconds = 36;

    /// <summary>Until he is there, and while he is gone.</summary>
    private const float LongestWait = 60;

    /// <summary>Seconds without hurting anybody, though the boss could be hurt.</summary>
    private const float LongestPause = 10;

    private const float Lives = 10_000;

    /// <summary>Each so many-th: they differ in size, place and helpers.</summary>
    private const int BossesToSkip = 7;

    private static readonly Vector2 place = new(0, -3.1f);

    public static IEnumerable<ArsenalEntry> All()
    {
        // Who helps has no gun, and a ward only answers shots.
        List<RosterEntry> drones = [.. Roster.Instance.Drones.Where(static drone => drone.Type < (int)IPetInfo.PetType.PetFoodExp && DroneCatalogue.AttackOf(drone).gun is not ("" or "ally-ward"))];
        var ships = DOListShip.Instance.listShip;
        List<TrialPlan> bosses = [.. BossTrials.Plan("", 1).Where(static plan => plan is { Killed: "", Speed: 1 }).Where(static (_, i) => i % BossesToSkip == 0)];
        for (int i = 0; i < Math.Max(ships.Count, (drones.Count + 1) / 2); i++)
        {
            var (ship, left, right) = (ships[i % ships.Count], drones[2 * i % drones.Count], drones[(2 * i + 1) % drones.Count]);
            yield return new($"{left.Name} {right.Name}", ship.gunInfo.myName, () => Try(bosses, ship.mountType, (IPetInfo.PetType)left.Type, (IPetInfo.PetType)right.Type));
        }
    }

    private static ArsenalResult Try(List<TrialPlan> bosses, IMountInfo.MountType ship, IPetInfo.PetType left, IPetInfo.PetType right)
    {
        var inVain = bosses.SelectMany(boss => InVain(boss, ship, left, right)).GroupBy(static name => name).ToDictionary(static group => group.Key, static group => group.Count());
        int most = inVain.Values.DefaultIfEmpty().Max();
        return new(bosses.Count - most, bosses.Count, "bosses", most > bosses.Count / 2 ? "in vain" : "") { Note = string.Concat(inVain.Select(static one => $"{one.Key} misses {one.Value}, ")) };
    }

    /// <summary>Who hurts nobody for too long.</summary>
    private static List<string> InVain(TrialPlan plan, IMountInfo.MountType type, IPetInfo.PetType left, IPetInfo.PetType right)
    {
        using var world = new World(plan.Seed);
        DataManager.Instance = new();
        var battle = BossTrials.Begin(world, plan, "battle/waves/boss/" + plan.Fighter, () => Board(plan, type, left, right));
        Dictionary<string, (float Now, float Longest)> pauses = [];
        IBossController? boss = null;
        string gun = "";
        float fought = 0, waited = 0;
        battle.callbackManager.callbackHurtEnemy += (shot, lost) =>
        {
            string name = shot.whoShot is IPetController drone ? drone.petDetail!.myInfo.petName : gun;
            if (lost > 0 && shot.style != IBulletInfo.BulletStyle.skill && pauses.TryGetValue(name, out var pause))
                pauses[name] = (0, pause.Longest);
        };
        while (fought < Seconds && waited < LongestWait)
        {
            world.Frame();
            world.Get<Input>().EndFrame();
            if (battle.Mount is not { } ship)
                continue;
            ship.hp = Lives;
            boss ??= battle.enemyContainer.listEnemies.OfType<IBossController>().FirstOrDefault();
            if (boss is not { state: IEnemyController.State.attack, IsFighting: true })
            {
                waited += Clock.FrameLength;
                continue;
            }
            int turn = (int)(fought / Seconds * ShipGunSheet.GunsOfAShip);
            if (gun != $"gun {turn + 1}")
            {
                gun = $"gun {turn + 1}";
                ship.SwitchGun(turn);
                ship.currentActiveGun.SetGunLevel(0);
                pauses[gun] = default;
                foreach (var drone in ship.myPets)
                    pauses.TryAdd(drone.petDetail!.myInfo.petName, default);
            }
            fought += Clock.FrameLength;
            Steer(ship, boss.Object.PlaceToHit().X, fought);
            if (fought % 1.1f < Clock.FrameLength)
                battle.callbackManager.callbackTap?.Invoke(default);
            if (fought % 4 < Clock.FrameLength)
                battle.callbackManager.callbackEnemyDie?.Invoke();
            Weaken(boss, boss.maxHp * MathF.Max(1 - fought / Seconds, 0.04f));
            if (!(boss.canBeDamaged && boss.IsInsideView) && !boss.Bodies.Any(static body => body.canBeDamaged && body.IsInsideView))
                continue;
            foreach (string name in pauses.Keys.Where(name => name == gun || !name.StartsWith("gun ", StringComparison.Ordinal)).ToList())
            {
                float pause = pauses[name].Now + Clock.FrameLength;
                pauses[name] = (pause, MathF.Max(pauses[name].Longest, pause));
            }
        }
        return world.Log.Errors.Count > 0 ? throw new InvalidOperationException(world.Log.Errors[0])
            : pauses.Count == 0 ? throw new InvalidOperationException($"{plan.Fighter} does not fight")
            : [.. pauses.Where(static pause => pause.Value.Longest > LongestPause).Select(static pause => pause.Key)];
    }

    /// <summary>A ship that fits the boss, with its guns alone.</summary>
    public static void Board(TrialPlan plan, IMountInfo.MountType ship, params ReadOnlySpan<IPetInfo.PetType> drones)
    {
        BattleSetup.Story(plan.Map, ship, StorySheet.Instance.FittingLevel(plan.Map), drones);
        foreach (var skill in DataManager.Instance.mountData.currentMountDetail.passiveSkills)
            (skill.unLocked, skill.levelCanBeUnlocked) = (false, int.MaxValue);
    }

    /// <summary>After him, but not as fast as he can be.</summary>
    public static void Steer(IMountController ship, float goal, float time)
    {
        const float speed = 2.5f, edge = 2.3f;
        float x = ship.Object.Position.X, way = Math.Clamp(goal, -edge, edge) + 0.35f * MathF.Sin(2.2f * time) - x;
        ship.Object.Position = place + new Vector2(x + Math.Clamp(way, -speed * Clock.FrameLength, speed * Clock.FrameLength), 0.3f * MathF.Sin(0.9f * time));
    }

    /// <summary>He has so much left at that moment, whoever shoots at him.</summary>
    private static void Weaken(IBossController boss, float hp)
    {
        if (boss.Bodies is [var body, ..])
            body.TakeDamage(null, Math.Clamp(boss.hp - hp, 0, body.hp * 0.9f));
        else if (boss.hp < hp)
            boss.hp = hp;
        else if (boss.canBeDamaged)
            boss.TakeDamage(null, boss.hp - hp);
    }
}
