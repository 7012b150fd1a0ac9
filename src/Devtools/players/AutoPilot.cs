/*
 * Steers the ship by moving a simulated finger in the input phase of each frame. Run first deals
 * with offers, pauses and dialogue, then on every few frames lets Look gather the nearest threats,
 * Decide weigh seventeen movements against them with Cost, and UseSkill press the skill button.
 * Between decisions the finger keeps moving along the way chosen earlier. Look must run before
 * Decide, because both share the list of threats, and FindEmitters refreshes more rarely the lists
 * that Look reads.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Plays a battle as a fair player would: it drags the ship with one finger, dodges what it sees coming, collects, and
/// uses the special skill. It decides a few times a second, acts on each decision one later, and minds only a few dangers at
/// the same time.
/// </summary>
public sealed class AutoPilot : WorldSystem
{
    private const int FramesToLook = 30;
    private const float Speed = 7;
    private const float ShipRadius = 0.16f;
    private const float Sight = 2.6f;
    private const float RadiusOfBeam = 0.1f;

    /// <summary>Closer than this a threat frightens.</summary>
    private const float SafeDistance = 0.75f;

    private static readonly Vector2 home = new(0, -3.2f);

    /// <summary>Who flies: how soon they act on what they see, and how many dangers, the nearest ones, they mind at a time.</summary>
    public sealed record Skill(string Name, int FramesToDecide, int Attention)
    {
        public static readonly Skill Good = new("good", 9, 6), Average = new("average", 12, 5), Slow = new("slow", 14, 4);
    }

    private readonly Pointer finger = new() { Number = 0 };
    private readonly List<Threat> threats = [];
    /// <summary>
    /// Its length is the limit: at most 96 colliders are noticed in one look.
    /// </summary>
    private readonly Collider[] seen = new Collider[96];
    private readonly List<BulletEmitter> emitters = [];
    private readonly List<DangerMark> marks = [];
    private readonly List<GunLaserController> beams = [];
    /// <summary>
    /// Centres of the colliders at this look and at the one before; their difference gives a speed.
    /// </summary>
    private Dictionary<Collider, Vector2> places = [];
    private Dictionary<Collider, Vector2> formerPlaces = [];
    private Comparison<Threat> nearestFirst;
    private Vector2 lookedFrom;
    /// <summary>
    /// The movement in effect now, in units a second; decided waits for the next decision to take
    /// its place.
    /// </summary>
    private Vector2 way;
    private Vector2 decided;

    public Skill Pilot { get; set; } = Skill.Good;

    private const int FramesToRead = 2 * Clock.FramesPerSecond;

    /// <summary>Comes back when that costs nothing.</summary>
    public bool TakesFreeReturns { get; set; }

    public override FramePhase Phase => FramePhase.Input;

    public override void Run()
    {
        var battle = GamePlayManager.instance;
        long frame = World.Clock.FrameNumber;
        var input = World.Get<Input>();
        // It pays for nothing.
        if (battle?.panelAskForRevive is { IsShown: true } offer)
        {
            if (TakesFreeReturns)
                offer.OnButtonReviveFree();
            offer.OnButtonNext();
        }
        // Past this check battle is not null and ship is a mount that can be touched; the rest of
        // Run relies on both.
        if (battle?.Mount is not { canTouch: true } ship || battle.IsEnding || battle.IsPauseGame || Time.Scale == 0 || Dialogue_Manager.isShow)
        {
            // Some words wait until they are read.
            if (Dialogue_Manager.IsSpeaking && Time.Scale == 0 && battle?.Mount is { } reader && frame % FramesToRead == 0)
                Press(input, reader.Object.Position);
            else
                Release();
            return;
        }
        // A finger that lies too long without effect is lifted and set down anew.
        if (battle.currentState != GamePlayManager.State.play && frame % 60 == 0)
            Release();
        else if (!input.Pointers.Contains(finger))
            Press(input, ship.Object.Position);
        // Searching the whole scene is rarer than deciding, so something new may go unnoticed for
        // up to 30 frames, and what has gone since must be filtered out in Look.
        if (frame % FramesToLook == 0)
            FindEmitters();
        if (frame % Pilot.FramesToDecide == 0)
        {
            Look(ship.Object.Position);
            // The earlier decision takes effect before a new one is made. With Good, what is
            // decided at frame 9 moves the ship from frame 18 on, so Decide is given the place the
            // ship will have reached by then.
            way = decided;
            decided = Decide(battle, ship.Object.Position + way * (Pilot.FramesToDecide * Clock.FrameLength));
            UseSkill(battle);
        }
        // Divided by the sensitivity: at 2, a way of 7 units a second moves the finger 3.5. The
        // floor of 0.1 keeps a sensitivity of zero from dividing by zero.
        finger.Delta = way * (Clock.FrameLength / MathF.Max(DataManager.Instance.sensitivity, 0.1f));
    }

    /// <summary>
    /// The same pointer is used for each touch, so the marks of the last one have to be reset here.
    /// </summary>
    private void Press(Input input, Vector2 position)
    {
        finger.Position = position;
        finger.IsNew = true;
        finger.IsReleased = false;
        input.Pointers.Add(finger);
    }

    /// <summary>
    /// Only marks the finger as released; it is not taken out of the list here, and Run presses
    /// again only once it is gone from there.
    /// </summary>
    private void Release()
    {
        if (World.Get<Input>().Pointers.Contains(finger))
            finger.IsReleased = true;
    }

    private void FindEmitters()
    {
        emitters.Clear();
        World.Root.GetAllInChildren(emitters);
        marks.Clear();
        World.Root.GetAllInChildren(marks);
        emitters.RemoveAll(static emitter => emitter.Object.Layer != World.Current.Layers[BattleLayers.BulletOfEnemy]);
        beams.Clear();
        World.Root.GetAllInChildren(beams);
        beams.RemoveAll(static beam => !beam.isGunOfEnemy);
    }

    private void Look(Vector2 ship)
    {
        threats.Clear();
        (places, formerPlaces) = (formerPlaces, places);
        // After the swap this is the older set, which is emptied for reuse; the last look's
        // centres are now in formerPlaces.
        places.Clear();
        uint mask = World.Layers.Mask(BattleLayers.BulletOfEnemy, BattleLayers.Enemy, BattleLayers.Obstacle);
        int count = Contacts.Circle(ship, Sight, mask, seen);
        for (int i = 0; i < count; i++)
        {
            if (seen[i].Owner<PulseAmmoController>() != null)
                continue;
            var bounds = seen[i].Bounds;
            var centre = (bounds.Min + bounds.Max) / 2;
            places[seen[i]] = centre;
            // Colliders are given no speed of their own, so it comes from the way covered since
            // the last look. One seen for the first time counts as standing still.
            var speed = formerPlaces.TryGetValue(seen[i], out var former) ? (centre - former) / (Pilot.FramesToDecide * Clock.FrameLength) : default;
            // 2.83 is about twice the root of two, so a square box of side 1, with a diagonal of
            // 1.41, gets a radius of 0.5.
            threats.Add(new(centre, speed, (bounds.Max - bounds.Min).Length() / 2.83f));
        }
        foreach (var emitter in emitters)
        {
            if (!emitter.Alive())
                continue;
            foreach (ref readonly var bullet in emitter.Live)
            {
                if (Vector2.DistanceSquared(bullet.Position, ship) < Sight * Sight)
                    threats.Add(new(bullet.Position, bullet.Velocity, bullet.Size * emitter.HitShare / 2));
            }
        }
        foreach (var mark in marks)
        {
            if (mark.Alive() && mark.Object.ActiveInScene)
                threats.Add(new(mark.Object.Position, default, mark.radius));
        }
        foreach (var beam in beams)
        {
            if (beam.Alive() && beam.Object.ActiveInScene)
                LookAlong(beam);
        }
        lookedFrom = ship;
        // Sorted by the distance to the centre, without the radius, so that the cut below drops
        // the farthest. The comparison is kept and reads lookedFrom, a field, because a captured
        // parameter would stay at its first value.
        threats.Sort(nearestFirst ??= (a, b) => a.DistanceTo(lookedFrom).CompareTo(b.DistanceTo(lookedFrom)));
        if (threats.Count > Pilot.Attention)
            threats.RemoveRange(Pilot.Attention, threats.Count - Pilot.Attention);
    }

    /// <summary>Where it burns or, as its sighting line shows, will burn in a moment.</summary>
    private void LookAlong(GunLaserController beam)
    {
        var line = beam.IsLit ? beam.lineRendererOfBullets.FirstOrDefault() : beam.ready is { Active: true } sight ? sight.Get<Line>() : null;
        // Each pair of neighbouring points becomes one long threat and counts singly towards
        // Attention. Without a line the comparison with null is false and nothing is added.
        for (int i = 1; i < line?.Points.Count; i++)
        {
            var from = line.Object.ToWorld(line.Points[i - 1]);
            threats.Add(new(from, default, RadiusOfBeam) { Along = line.Object.ToWorld(line.Points[i]) - from });
        }
    }

    private Vector2 Decide(GamePlayManager battle, Vector2 ship)
    {
        var goal = Goal(battle, ship);
        var best = Vector2.Zero;
        float least = float.PositiveInfinity;
        // Standing still comes first, then eight directions at full speed and eight at 0.4 of it:
        // 10 gives 90 degrees at 2.8. Only a lower cost replaces the best, so a tie keeps the
        // earlier choice.
        for (int i = -1; i < 16; i++)
        {
            var direction = i < 0 ? Vector2.Zero : Angles.Direction(i % 8 * 45) * (i < 8 ? Speed : Speed * 0.4f);
            float cost = Cost(ship, direction, goal);
            if (cost < least)
                (best, least) = (direction, cost);
        }
        return best;
    }

    private float Cost(Vector2 ship, Vector2 direction, Vector2 goal)
    {
        float cost = 0;
        // Looks 0.45 seconds ahead in five steps; threats move on for all of it, the ship only for
        // the first 0.2.
        for (int step = 1; step <= 5; step++)
        {
            float time = step * 0.09f;
            // It stops after a moment, so that it does not run from one danger into the next.
            var place = ship + direction * MathF.Min(time, 0.2f);
            if (MathF.Abs(place.X) > 2.55f || place.Y is > 1.5f or < -4.6f)
                cost += 4;
            foreach (ref readonly var threat in CollectionsMarshal.AsSpan(threats))
            {
                float distance = threat.DistanceTo(place, time) - threat.Radius - ShipRadius;
                // The gap is measured between edges. From 0.75 up it costs nothing, at 0.25 it
                // costs 0.67, and at 0.05 or less a flat 60, which outweighs leaving the field in
                // all five steps.
                if (distance < SafeDistance)
                    cost += distance <= 0.05f ? 60 : 2 * (SafeDistance - distance) * (SafeDistance - distance) / SafeDistance;
            }
        }
        // The pull of the goal is weak, half a point per unit, so that it mostly decides between
        // ways of similar danger.
        return cost + Vector2.Distance(ship + direction * 0.2f, goal) * 0.5f;
    }

    /// <summary>A pickup in reach, else the enemy that is easiest to hit.</summary>
    private static Vector2 Goal(GamePlayManager battle, Vector2 ship)
    {
        ItemController? nearest = null;
        // Distances are squared here, so 9 means a reach of 3 units. Gold counts double, which
        // shortens its reach to about 2.1.
        float least = 9;
        foreach (var container in (ReadOnlySpan<ItemContainerController>)[battle.powerUpContainer, battle.itemContainer, battle.itemGoldContainer])
        {
            foreach (var item in container?.listItem ?? [])
            {
                if (!item.Alive() || item.Object.Position.Y > 1.5f)
                    continue;
                float distance = Vector2.DistanceSquared(item.Object.Position, ship) * (container == battle.itemGoldContainer ? 2 : 1);
                if (distance < least)
                    (nearest, least) = (item, distance);
            }
        }
        if (nearest != null)
            return nearest.Object.Position;
        // Takes the column of the lowest enemy between heights -1 and 6, or the middle if there is
        // none, and stays at the height of home.
        float x = home.X, lowest = 6;
        foreach (var enemy in battle.enemyContainer.listEnemies)
        {
            if (enemy.IsThere() && enemy.Object.Position.Y is > -1 and var y && y < lowest)
                (x, lowest) = (enemy.Object.Position.X, y);
        }
        return new(Math.Clamp(x, -2.4f, 2.4f), home.Y);
    }

    private static void UseSkill(GamePlayManager battle)
    {
        var enemies = battle.enemyContainer.listEnemies;
        // Needs more than five enemies in the list or a living boss.
        if (battle.btnSkill is { canBeTouched: true } skill && (enemies.Count > 5 || enemies.Exists(enemy => enemy.Alive() && enemy.isBoss)))
            skill.OnBtnSkillClicked();
    }

    private readonly record struct Threat(Vector2 Position, Vector2 Speed, float Radius)
    {
        /// <summary>To its other end, where it is long.</summary>
        public Vector2 Along { get; init; }

        /// <summary>
        /// Measures to the centre, or to the nearest point of a long threat, after moving it on by
        /// its speed; the caller subtracts the radius.
        /// </summary>
        public float DistanceTo(Vector2 place, float time = 0)
        {
            var way = place - Position - Speed * time;
            // The clamp keeps the nearest point between both ends: with Along (2, 0) and a place 3
            // along it, the share 1.5 becomes 1 and the distance is 1. A threat without length is
            // handled first, as it would divide by zero.
            return Along == default ? way.Length() : Vector2.Distance(way, Along * Math.Clamp(Vector2.Dot(way, Along) / Along.LengthSquared(), 0, 1));
        }
    }
}
