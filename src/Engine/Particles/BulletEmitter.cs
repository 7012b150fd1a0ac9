using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Shoots many bullets that are mere data. They fly on in the world while the emitter moves, meet the colliders in their
/// way once a frame, and vanish with the frame in which they end. While the emitter is inactive they stand still unseen.
/// </summary>
public sealed class BulletEmitter : Drawable
{
    /// <summary>What a new bullet starts with.</summary>
    public Picture? Picture;

    public float Size = 0.3f;

    public float Life = 10;

    public Vector2 Acceleration;

    public float Sway;

    public float SwaysPerSecond = 1;

    /// <summary>How size and opacity change over a life from 0 to 1; null changes nothing.</summary>
    public Curve? SizeOverLife, AlphaOverLife;

    /// <summary>The nose follows the flight; otherwise it keeps the direction of the shot.</summary>
    public bool TurnsWithFlight = true;

    /// <summary>The side of the square that hits, as a share of the bullet's size.</summary>
    public float HitShare = 0.8f;

    /// <summary>Bullets wholly outside of this area around the origin end; zero lets them fly anywhere.</summary>
    public Vector2 Area = new(11, 16);

    /// <summary>Shots beyond this number of live bullets are dropped.</summary>
    public int Limit = 500;

    /// <summary>Goes on in a pause.</summary>
    public bool InRealTime;

    private readonly Collider[] hits = new Collider[20];
    private Bullet[] bullets = new Bullet[32];
    private Bullet[] arriving = [];
    private Bullet dropped;
    private int count;
    private int arrivingCount;
    private bool isSweeping;
    private uint lastId;
    private readonly Ribbon ribbon = new();

    /// <summary>The layers that bullets hit; at first those that the emitter's own layer meets.</summary>
    public uint? HitMask { get; set; }

    /// <summary>Decides about each new contact. Without it bullets hit nothing.</summary>
    public BulletHit? Hit { get; set; }

    /// <summary>Called for each live bullet before it flies on, also while its gun is put away.</summary>
    public BulletEvent? Steer { get; set; }

    /// <summary>Called for each bullet that vanishes, whatever ended it.</summary>
    public BulletEvent? Ended { get; set; }

    public int Count => count;

    /// <summary>All bullets in flight, the oldest first. To be read anew after the next shot.</summary>
    public Span<Bullet> Live => bullets.AsSpan(0, count);

    /// <summary>Shoots from where the emitter is; a direction without length is to the right. The result may be refined until the next shot.</summary>
    public ref Bullet Emit(Vector2 direction, float speed) => ref Emit(Object.Position, direction, speed);

    public ref Bullet Emit(Vector2 position, Vector2 direction, float speed)
    {
        if (count + arrivingCount >= Limit)
        {
            dropped = default;
            return ref dropped;
        }
        direction = direction == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(direction);
        ref var bullet = ref isSweeping ? ref Next(ref arriving, ref arrivingCount) : ref Next(ref bullets, ref count);
        bullet = new Bullet
        {
            Id = ++lastId,
            Position = position,
            Velocity = direction * speed,
            Acceleration = Acceleration,
            Sway = Sway,
            SwaysPerSecond = SwaysPerSecond,
            Up = direction,
            Size = Size,
            Life = Life,
            Picture = Picture,
            Color = Color,
        };
        return ref bullet;
    }

    /// <summary>All bullets vanish at once, without a word.</summary>
    public void Clear()
    {
        arrivingCount = 0;
        if (isSweeping)
        {
            foreach (ref var bullet in Live)
                bullet.End();
            return;
        }
        Array.Clear(bullets, 0, count);
        count = 0;
    }

    protected internal override void OnEnabled()
    {
        // What they touched before may be hit again.
        foreach (ref var bullet in Live)
            bullet.Touched = default;
    }

    protected internal override void OnFrame()
    {
        if (count == 0)
            return;
        float delta = InRealTime ? World.Clock.RealDelta : World.Clock.Delta;
        if (delta <= 0)
            return;
        uint mask = HitMask ?? World.Layers.MaskOf(Object.Layer);
        var contacts = World.Get<Contacts>();
        isSweeping = true;
        try
        {
            for (int i = 0; i < count; i++)
            {
                ref var bullet = ref bullets[i];
                Steer?.Invoke(ref bullet);
                var from = bullet.Position;
                Advance(ref bullet, delta);
                if (Area != Vector2.Zero && IsOutside(bullet))
                    bullet.End();
                else if (Hit != null && !bullet.IsOver)
                {
                    // However the square is turned.
                    var reach = new Vector2(bullet.Size * HitShare * 0.71f);
                    if (contacts.IsClear(new(Vector2.Min(from, bullet.Position) - reach, Vector2.Max(from, bullet.Position) + reach), mask))
                        bullet.Touched = default;
                    else
                        Sweep(ref bullet, from, mask);
                }
            }
        }
        finally
        {
            isSweeping = false;
            for (int i = 0; i < arrivingCount; i++)
                Next(ref bullets, ref count) = arriving[i];
            arrivingCount = 0;
        }
    }

    protected internal override void OnAfterFrame()
    {
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            if (!bullets[i].IsOver)
            {
                if (kept != i)
                    bullets[kept] = bullets[i];
                kept++;
                continue;
            }
            Ended?.Invoke(ref bullets[i]);
        }
        // Ended may have shot new ones; they lie behind the old end and moved up with the rest.
        Array.Clear(bullets, kept, count - kept);
        count = kept;
    }

    protected internal override void Draw(DrawList list)
    {
        // All trails lie below all bullets.
        foreach (ref readonly var bullet in Live)
        {
            if (bullet.Trail != null)
                DrawTrail(list, bullet);
        }
        foreach (ref readonly var bullet in Live)
        {
            if (bullet.Picture is not { } picture)
                continue;
            picture.IsWanted = true;
            if (picture.Region is not { } region)
                continue;
            float share = bullet.Life > 0 ? bullet.Age / bullet.Life : 1;
            var half = picture.Size * (bullet.Size * (SizeOverLife?.At(share) ?? 1) / 2 / MathF.Max(picture.Size.X, picture.Size.Y));
            var color = AlphaOverLife == null ? bullet.Color : bullet.Color.Faded(AlphaOverLife.At(share));
            var place = new Matrix3x2(bullet.Up.Y, -bullet.Up.X, bullet.Up.X, bullet.Up.Y, bullet.Position.X, bullet.Position.Y);
            list.Quad(region, place, -half, half, new Look(color, Tint), Blend);
        }
    }

    private void DrawTrail(DrawList list, in Bullet bullet)
    {
        if (Line.PictureOf(this, bullet.Trail) is not { } region)
            return;
        ribbon.Clear();
        int count = bullet.Behind.Count;
        for (int i = 0; i < count; i++)
            ribbon.Add(bullet.Behind.At(i), bullet.TrailWidth, bullet.Color, (float)i / count);
        ribbon.Add(bullet.Position, bullet.TrailWidth, bullet.Color, 1);
        ribbon.Draw(list, region, isPlain: false, Matrix3x2.Identity, new(Color.White, Tint), Blend);
    }

    private static ref Bullet Next(ref Bullet[] list, ref int length)
    {
        if (length == list.Length)
            Array.Resize(ref list, Math.Max(16, length * 2));
        return ref list[length++];
    }

    private void Advance(ref Bullet bullet, float delta)
    {
        if (bullet.Trail != null)
            bullet.Behind.Add(bullet.Position, delta, bullet.TrailTime);
        float before = bullet.Age;
        bullet.Age += delta;
        bullet.Velocity += bullet.Acceleration * delta;
        var way = bullet.Velocity * delta;
        if (bullet.Sway != 0 && way != Vector2.Zero)
        {
            float turn = bullet.SwaysPerSecond * 2 * MathF.PI;
            float aside = bullet.Sway * (MathF.Sin(bullet.Age * turn) - MathF.Sin(before * turn));
            way += Vector2.Normalize(new Vector2(-way.Y, way.X)) * aside;
        }
        bullet.Position += way;
        if (bullet.Spin != 0)
            bullet.Up = Angles.Rotate(bullet.Up, bullet.Spin * delta);
        else if (TurnsWithFlight && way != Vector2.Zero)
            bullet.Up = bullet.Turn == 0 ? Vector2.Normalize(way) : Angles.Rotate(Vector2.Normalize(way), bullet.Turn);
    }

    private bool IsOutside(in Bullet bullet)
    {
        var reach = (Area + new Vector2(bullet.Size)) / 2;
        return MathF.Abs(bullet.Position.X) > reach.X || MathF.Abs(bullet.Position.Y) > reach.Y;
    }

    /// <summary>Tests the whole stretch of this frame, so that a fast bullet skips nothing.</summary>
    private void Sweep(ref Bullet bullet, Vector2 from, uint mask)
    {
        float side = bullet.Size * HitShare;
        var way = bullet.Position - from;
        float length = way.Length();
        int found = length <= side
            ? Contacts.Box(bullet.Position, new(side), 0, mask, hits)
            : Contacts.Box((from + bullet.Position) / 2, new(length + side, side), Angles.Of(way), mask, hits);
        var touched = default(TouchedList);
        for (int i = 0; i < found && !bullet.IsOver; i++)
        {
            var other = hits[i];
            uint serial = other.Serial;
            if (!other.IsRunning)
                continue;
            if (bullet.Touched.Has(serial))
            {
                touched.Add(serial);
                continue;
            }
            switch (Hit!(ref bullet, other))
            {
                case BulletFate.Ends:
                    bullet.End();
                    break;
                case BulletFate.Pierces:
                    touched.Add(serial);
                    break;
            }
        }
        bullet.Touched = touched;
    }
}
