using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// A wave comes, and whatever can take hold of a monster does so at any moment of its life: pushes, pulls, stuns, ice. Each of them has
/// to go on afterwards, and to fall when it is shot down. Tells of those who don't. A battle has to be there in which nothing else happens.
/// </summary>
public sealed class MonsterOrdeal(World world, Rng dice)
{
    // Seconds of a wave: how long it is bothered, and when everybody has to be gone.
    private const float TimeOfTrouble = 20;
    private const float LongestStay = 90;

    /// <summary>The longest last run, with room.</summary>
    private const float LongestFall = 5;

    /// <summary>Units in a frame; not even who hurries back to a dance is that fast.</summary>
    private const float Jump = 1;

    private const float Deadly = 1e9f;

    private static readonly string[] troubles = ["a push", "a nudge", "a stun", "ice", "a hole"];

    private readonly List<Victim> victims = [];

    private sealed class Victim(IMonsterController monster, float next, float end)
    {
        private readonly int life = monster.Object.LifeNumber;

        public readonly string Name = monster.Object.Name;

        public IMonsterController Monster => monster;

        public float Next = next;

        /// <summary>When it is shot down.</summary>
        public readonly float End = end;

        public float? ShotDown;
        public bool IsDead;
        public Vector2? Place;
        public string Deeds = "";

        public bool IsThere => monster.Object.LifeNumber == life && monster.isInstalled && monster.Object.Active;
    }

    /// <summary>One of the waves that the sheet of formations knows; the index goes through all kinds of monsters.</summary>
    public static string WaveOf(int kind, int formation)
    {
        var sheet = Assets.Load<FormationSheet>(FormationSheet.Path)!;
        var (name, line) = sheet.kinds.ElementAt(kind % sheet.kinds.Count);
        return $"{line.comes[formation % line.comes.Count]}-{name}";
    }

    public IEnumerable<string> Play(string name)
    {
        victims.Clear();
        var holes = new SceneObject("Holes");
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>($"battle/waves/{name}")!, Vector2.Zero);
        bool isOver = false;
        wave.Install(1, 100, 0);
        while (!wave.waitInstall)
            world.Frame();
        wave.Membership.OnFinished = _ => isOver = true;
        wave.Run();
        var enemies = GamePlayManager.Current.enemyContainer.listEnemies;
        for (float time = 0; time < LongestStay && (!isOver || enemies.Count > 0); time += 1f / Clock.FramesPerSecond)
        {
            world.Frame();
            foreach (var enemy in enemies)
            {
                if (enemy is IMonsterController { IsInsideView: true, isInstalled: true } monster && !victims.Exists(victim => victim.Monster == monster && victim.IsThere))
                    Meet(monster, time);
            }
            foreach (var victim in victims)
            {
                if (Bother(victim, time, holes) is { } fault)
                    yield return $"{name}: {victim.Name} {fault} after{victim.Deeds}";
            }
            victims.RemoveAll(static victim => !victim.IsThere);
        }
        foreach (var left in victims)
            yield return $"{name}: {left.Name} is still there at {left.Monster.Object.Position} after{left.Deeds}";
        if (!isOver)
            yield return $"{name} has no end";
        holes.Destroy();
    }

    /// <summary>Half of them are shot down, the others only bothered. Who crosses the view never leaves it otherwise.</summary>
    private void Meet(IMonsterController monster, float time)
    {
        var victim = new Victim(monster, time + dice.Range(0f, 2f), dice.Chance(0.5f) || monster.Get<MonsterCrossing>() != null ? time + dice.Range(0f, 12f) : float.PositiveInfinity);
        monster.callbackDie += () => victim.IsDead = true;
        victims.Add(victim);
    }

    private string? Bother(Victim victim, float time, SceneObject holes)
    {
        var monster = victim.Monster;
        if (!victim.IsThere)
            return victim is { ShotDown: not null, IsDead: false } ? "got away, shot down," : null;
        if (victim.ShotDown is { } shotDown)
        {
            if (time - shotDown < LongestFall || victim.IsDead)
                return null;
            victim.IsDead = true;
            return "does not fall, shot down";
        }
        var place = monster.Object.Position;
        bool jumps = victim.Place is { } before && Vector2.Distance(before, place) > Jump && monster.IsInsideView && !Constant.IsOutOfCamera(before) && !monster.isGravitated && monster.Get<MonsterTeleport>() == null;
        victim.Place = place;
        // No shot reaches whom a hole has dragged out of the view.
        if (monster is { IsFighting: true, IsInsideView: true } && (time >= victim.End || time >= victim.Next && time < TimeOfTrouble))
        {
            victim.Next = time + dice.Range(0.1f, 2.5f);
            monster.SetUpHit(Trouble(victim, time >= victim.End ? Deadly : 0.01f, holes), place);
            if (monster.hp <= 0)
                victim.ShotDown = time;
        }
        return jumps ? $"jumps to {place}" : null;
    }

    private IBulletInfo Trouble(Victim victim, float damage, SceneObject holes)
    {
        var shot = new IBulletInfo { isInstalled = true, canPenetrated = true, heading = Angles.Direction(dice.Range(0f, 360f)), valueDetail = { damageBasic = damage } };
        int kind = dice.Range(0, troubles.Length);
        victim.Deeds += $" {troubles[kind]}";
        switch (kind)
        {
            case 0:
                shot.valueDetail.knockBackInfo = new() { knockBackChance = 101, timeKnockBack = dice.Range(0.2f, 1), knockBackRange = dice.Range(0.2f, 1.5f) };
                break;
            case 1:
                shot.valueDetail.knockBackInfo = new() { knockBackChance = 101, timeKnockBack = 0.1f, knockBackRange = 0.02f };
                break;
            case 2:
                shot.valueDetail.canParalyzed = true;
                break;
            case 3:
                (shot.valueDetail.hasStunnedEffect, shot.valueDetail.willBeStunned, shot.valueDetail.timeFreezing) = (true, true, dice.Range(0.3f, 2));
                break;
            default:
                var hole = new SceneObject("Hole", holes) { Position = victim.Monster.Object.Position + shot.heading }.Add<GravityInfo>();
                (hole.letEnemyOut, hole.rangeTimeGetOut) = (true, new(0.3f, 1.5f));
                victim.Monster.SetUpGravitated(hole);
                break;
        }
        return shot;
    }
}
