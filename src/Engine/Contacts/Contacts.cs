/*
 * Keeps a sorted list of pair keys for this step and the former one and merges the two: a key only
 * in the former list is an exit, one only in the new list an enter, one in both a stay. Colliders
 * sit in one ContactLayer per layer number, whose grid narrows the candidates before Shape
 * decides. The static queries use the same layers and refresh them before asking, so they also see
 * what changed between steps. Hooks run only after search and sort are over.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Finds in every physics step which colliders overlap, among the layers that meet (<see cref="Layers"/>), and tells both
/// sides: enter once, stay in every later step, exit. In a step all exits come first.
/// <para>A collider that is new or enabled again reports from the next physics step on, never inside the call that made
/// it, and enters afresh whatever it lies over. One that was disabled, deactivated, despawned or destroyed still causes
/// the exit on the other side at the next step.</para>
/// </summary>
public sealed class Contacts : WorldSystem
{
    /// <summary>
    /// LayerOf fills an entry on first use; null means that no collider has been put there yet.
    /// </summary>
    private readonly ContactLayer?[] layers = new ContactLayer?[Layers.Count];
    /// <summary>
    /// Shared by the box, circle and point queries; each sets it anew and is done with it on
    /// return.
    /// </summary>
    private readonly Shape probe = new();
    /// <summary>
    /// keys[i] belongs to contacts[i] and formerKeys[i] to former[i], so the arrays are swapped,
    /// grown and sorted in pairs.
    /// </summary>
    private ulong[] keys = new ulong[256], formerKeys = new ulong[256];
    private Contact[] contacts = new Contact[256], former = new Contact[256];
    private int count, formerCount;
    private uint lastSerial;

    public override FramePhase Phase => FramePhase.Contacts;

    /// <summary>The colliders of the masked layers that a box touches, turned by an angle. Fills the buffer in the order in which they were enabled and returns how many.</summary>
    public static int Box(Vector2 center, Vector2 size, float angle, uint mask, Span<Collider> buffer)
    {
        var contacts = World.Current.Get<Contacts>();
        // Built round the origin, then turned, then moved, so the box turns about its own centre.
        // The angle is in degrees.
        contacts.probe.SetBox(Vector2.Zero, size, Matrix3x2.CreateRotation(angle * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(center));
        return contacts.Query(mask, buffer);
    }

    public static int Circle(Vector2 center, float radius, uint mask, Span<Collider> buffer)
    {
        var contacts = World.Current.Get<Contacts>();
        contacts.probe.SetCircle(center, radius);
        return contacts.Query(mask, buffer);
    }

    /// <summary>
    /// A radius of 0 marks the probe as empty, but Query does not ask for that: the point still
    /// hits what it lies in.
    /// </summary>
    public static int Point(Vector2 point, uint mask, Span<Collider> buffer) => Circle(point, 0, mask, buffer);

    /// <summary>The nearest hits along a ray, nearest first.</summary>
    public static int Ray(Vector2 origin, Vector2 direction, float length, uint mask, Span<RayHit> buffer) =>
        World.Current.Get<Contacts>().Cast(origin, direction, length, mask, buffer);

    public static bool Ray(Vector2 origin, Vector2 direction, float length, uint mask, out RayHit nearest)
    {
        nearest = default;
        // A buffer of one place over the out variable: Insert keeps just the nearest hit there.
        return Ray(origin, direction, length, mask, new Span<RayHit>(ref nearest)) > 0;
    }

    /// <summary>
    /// The swap turns the last step's contacts into the former ones and reuses the older arrays.
    /// The sort must precede both Tell methods, which walk the two key lists side by side.
    /// </summary>
    public override void Run()
    {
        (formerKeys, keys) = (keys, formerKeys);
        (former, contacts) = (contacts, former);
        (formerCount, count) = (count, 0);
        FindContacts();
        Array.Sort(keys, contacts, 0, count);
        TellExits();
        TellEntersAndStays();
        // Lets go of the colliders and objects that the old contacts refer to.
        Array.Clear(former, 0, formerCount);
    }

    internal void Add(Collider collider)
    {
        // A new serial means new keys: after disabling and enabling, the old contact exits and the
        // same overlap enters again.
        collider.Serial = ++lastSerial;
        collider.EnabledAtStep = World.Clock.PhysicsStepNumber;
        LayerOf(collider).Add(collider);
    }

    internal void Remove(Collider collider) => collider.ContactLayer?.Remove(collider);

    /// <summary>
    /// Serial and step of enabling stay, so contacts that outlast the change go on as stays.
    /// Object.Layer must already be the new one; Remove finds the old one through
    /// collider.ContactLayer.
    /// </summary>
    internal void FollowLayer(Collider collider)
    {
        Remove(collider);
        LayerOf(collider).Add(collider);
    }

    private ContactLayer LayerOf(Collider collider) => layers[collider.Object.Layer] ??= new ContactLayer(World);

    private void FindContacts()
    {
        // All layers first: a refresh may compact a layer and renumber its slots, which must not
        // happen during the walk below.
        foreach (var layer in layers)
            layer?.Refresh();
        for (int a = 0; a < layers.Length; a++)
        {
            for (int b = a; b < layers.Length; b++)
            {
                if (layers[a] is not { Count: > 0 } first || layers[b] is not { Count: > 0 } second || !World.Layers.Meet(a, b))
                    continue;
                // Each collider of the first costs a grid search in the second, so the shorter
                // list leads.
                if (first.Count > second.Count)
                    (first, second) = (second, first);
                FindContacts(first, second);
            }
        }
    }

    private void FindContacts(ContactLayer few, ContactLayer many)
    {
        long step = World.Clock.PhysicsStepNumber;
        for (int i = 0; i < few.Count; i++)
        {
            // Enabled at step 7, a collider is passed over while the step is 7 and takes part from
            // 8 on.
            if (few[i] is not { } one || one.Shape.IsEmpty || one.EnabledAtStep >= step)
                continue;
            foreach (int slot in many.Find(one.Shape.Bounds))
            {
                var other = many[slot]!;
                // Within one layer the grid yields the collider itself and each pair from both
                // sides: of slots 2 and 5, only i = 2 with slot 5 passes. Colliders of one body do
                // not meet.
                if (few == many && slot <= i || other.EnabledAtStep >= step || !one.Shape.Overlaps(other.Shape) || one.BodyObject == other.BodyObject)
                    continue;
                if (one.Serial < other.Serial)
                    Record(one, other);
                else
                    Record(other, one);
            }
        }
    }

    private void Record(Collider first, Collider second)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref contacts, count * 2);
        }
        // Serials 3 and 7 give 3 * 2^32 + 7 = 12884901895. With the lower serial in front, a pair
        // has the same key whichever side found it.
        keys[count] = (ulong)first.Serial << 32 | second.Serial;
        contacts[count++] = new(new(first), new(second));
    }

    /// <summary>
    /// Both lists ascend, so next never goes back. Former keys 10, 20, 30 against 20, 40: 10 and 30
    /// exit.
    /// </summary>
    private void TellExits()
    {
        int next = 0;
        for (int i = 0; i < formerCount; i++)
        {
            while (next < count && keys[next] < formerKeys[i])
                next++;
            if (next < count && keys[next] == formerKeys[i])
                continue;
            var (first, second) = former[i];
            first.Tell(second.Collider, static (component, other) => component.OnContactExit(other));
            second.Tell(first.Collider, static (component, other) => component.OnContactExit(other));
        }
    }

    /// <summary>
    /// Packs the remaining contacts to the front while walking; kept never passes i, so nothing
    /// unread is overwritten.
    /// </summary>
    private void TellEntersAndStays()
    {
        int next = 0, kept = 0;
        for (int i = 0; i < count; i++)
        {
            while (next < formerCount && formerKeys[next] < keys[i])
                next++;
            var (first, second) = contacts[i];
            bool isNew = next >= formerCount || formerKeys[next] != keys[i];
            // An earlier callback of this step may have ended one side. A contact that nobody heard of needs no exit.
            bool stands = first.Collider.Serial == (uint)(keys[i] >> 32) && first.Collider.IsRunning
                && second.Collider.Serial == (uint)keys[i] && second.Collider.IsRunning;
            // The serials matter besides IsRunning: a side that a hook disabled and enabled again
            // runs, but under another serial.
            if (stands && isNew)
            {
                first.Tell(second.Collider, static (component, other) => component.OnContactEnter(other));
                second.Tell(first.Collider, static (component, other) => component.OnContactEnter(other));
            }
            else if (stands)
            {
                first.Tell(second.Collider, static (component, other) => component.OnContactStay(other));
                second.Tell(first.Collider, static (component, other) => component.OnContactStay(other));
            }
            else if (isNew)
            {
                continue;
            }
            // A known contact with an ended side is kept without a call, so that the next step
            // misses its key and sends the exit.
            keys[kept] = keys[i];
            contacts[kept++] = contacts[i];
        }
        Array.Clear(contacts, kept, count - kept);
        count = kept;
    }

    /// <summary>Nobody of the masked layers is near: far cheaper to know than whom something touches.</summary>
    internal bool IsClear(Bounds bounds, uint mask)
    {
        // Drops the lowest set bit each round: mask 12 visits layer 2, then 3. Only grid cells are
        // compared, so false may mean no more than a shared cell.
        for (; mask != 0; mask &= mask - 1)
        {
            if (layers[BitOperations.TrailingZeroCount(mask)] is not { Count: > 0 } layer)
                continue;
            layer.Refresh();
            if (!layer.IsClear(bounds))
                return false;
        }
        return true;
    }

    private int Query(uint mask, Span<Collider> buffer)
    {
        probe.FindBounds();
        int hits = 0;
        for (int i = 0; i < layers.Length; i++)
        {
            if ((mask & 1u << i) == 0 || layers[i] is not { Count: > 0 } layer)
                continue;
            layer.Refresh();
            foreach (int slot in layer.Find(probe.Bounds))
            {
                var collider = layer[slot]!;
                if (!probe.Overlaps(collider.Shape))
                    continue;
                // Layers come one after another, so insertion restores the order of enabling. If
                // two places hold serials 5 and 9, serial 7 goes to place 1 and 9 drops out.
                int place = hits;
                while (place > 0 && buffer[place - 1].Serial > collider.Serial)
                    place--;
                Insert(buffer, ref hits, place, collider);
            }
        }
        return hits;
    }

    private int Cast(Vector2 origin, Vector2 direction, float length, uint mask, Span<RayHit> buffer)
    {
        // A zero vector has no direction, and normalizing it would give NaN.
        if (direction == Vector2.Zero)
            return 0;
        direction = Vector2.Normalize(direction);
        var end = origin + direction * length;
        var bounds = new Bounds(Vector2.Min(origin, end), Vector2.Max(origin, end));
        int hits = 0;
        for (int i = 0; i < layers.Length; i++)
        {
            if ((mask & 1u << i) == 0 || layers[i] is not { Count: > 0 } layer)
                continue;
            layer.Refresh();
            foreach (int slot in layer.Find(bounds))
            {
                var collider = layer[slot]!;
                if (!collider.Shape.Meets(origin, direction, length, out float distance))
                    continue;
                int place = hits;
                // Equal distances are ordered by serial, so the order of layers and cells does not
                // show in the result.
                while (place > 0 && (buffer[place - 1].Distance, buffer[place - 1].Collider.Serial).CompareTo((distance, collider.Serial)) > 0)
                    place--;
                Insert(buffer, ref hits, place, new RayHit(collider, origin + direction * distance, distance));
            }
        }
        return hits;
    }

    /// <summary>What no longer fits falls off the end.</summary>
    private static void Insert<T>(Span<T> buffer, ref int count, int place, T item)
    {
        if (place == buffer.Length)
            return;
        if (count < buffer.Length)
            count++;
        buffer[place..(count - 1)].CopyTo(buffer[(place + 1)..]);
        buffer[place] = item;
    }

    private readonly record struct Contact(Side First, Side Second);

    /// <summary>One side as it was when the contact began: the exit goes where the enter went, unless a new life began there.</summary>
    private readonly struct Side
    {
        public readonly Collider Collider;
        private readonly SceneObject body, lifeHolder;
        private readonly int life;

        /// <summary>
        /// Runs anew in each step that finds the pair, so an exit goes by the body and life of the
        /// last such step.
        /// </summary>
        public Side(Collider collider)
        {
            Collider = collider;
            body = collider.BodyObject;
            lifeHolder = body.LifeHolder;
            life = lifeHolder.LifeNumber;
        }

        public void Tell(Collider other, Action<Component, Collider> hook)
        {
            if (lifeHolder.LifeNumber != life)
                return;
            Tell(Collider.Object, other, hook);
            // Where the collider sits on the body itself, its components must not hear of it
            // twice.
            if (body != Collider.Object)
                Tell(body, other, hook);
        }

        private static void Tell(SceneObject target, Collider other, Action<Component, Collider> hook)
        {
            // A copy, since a hook may add or remove components. The round ends once the target is
            // inactive, and components destroyed meanwhile are skipped.
            var components = target.World.RentComponentList();
            components.AddRange(target.Components);
            for (int i = 0; i < components.Count && target.ActiveInScene; i++)
            {
                if (components[i] is { IsCreated: true, IsDestroyed: false } component)
                    World.Guard(component, other, hook);
            }
            target.World.Return(components);
        }
    }
}

public readonly record struct RayHit(Collider Collider, Vector2 Point, float Distance);
