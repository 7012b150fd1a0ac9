using System.Numerics;

namespace Cindertide.Engine;

public enum EmitterShape
{
    /// <summary>From one place in all directions.</summary>
    Point,

    /// <summary>Outwards from a disc, or from its edge.</summary>
    Circle,

    /// <summary>From a disc around the object's nose direction, up to half of the angle to each side.</summary>
    Cone,

    /// <summary>From a rectangle in the nose direction.</summary>
    Box,
}

/// <summary>Particles that come all at once, some seconds after the start.</summary>
public readonly record struct Burst(float Time, Spread Count)
{
    public Burst(int count) : this(0, count) { }
}

/// <summary>
/// Many small pictures that only look good: sparks, smoke, jets. They move when they are drawn, so a fight that nobody
/// watches does not pay for them. Bullets are the business of <see cref="BulletEmitter"/>.
/// </summary>
public sealed class ParticleEmitter : Drawable
{
    /// <summary>Each particle takes one of them.</summary>
    public Picture[] Pictures = [];

    /// <summary>Element whose colours the pictures take; empty keeps theirs.</summary>
    public string Palette = "";

    public bool PlayAtOnce = true;

    /// <summary>Starts again after its duration.</summary>
    public bool Loop;

    public float Delay;

    /// <summary>Seconds in which particles come.</summary>
    public float Duration = 1;

    /// <summary>Particles a second.</summary>
    public float Rate;

    public Burst[] Bursts = [];

    public int Limit = 300;

    public EmitterShape Shape;

    public float Radius;

    public bool FromEdge;

    /// <summary>The particles of a burst spread evenly around the circle.</summary>
    public bool Evenly;

    public float Angle = 40;

    public Vector2 BoxSize = Vector2.One;

    public Spread Speed = 1;

    public Spread Life = 1;

    /// <summary>Width in world units.</summary>
    public Spread Size = 0.3f;

    /// <summary>Degrees, from the flight's direction if the particle turns with it.</summary>
    public Spread Rotation;

    /// <summary>Degrees a second.</summary>
    public Spread Spin;

    /// <summary>Each particle starts with a mixture of neighbours in this row.</summary>
    public Color[] StartColors = [];

    /// <summary>Units a second squared; gravity is [0, -3].</summary>
    public Vector2 Force;

    /// <summary>Share of the speed that is lost in a second.</summary>
    public float Drag;

    public Curve? SizeOverLife, AlphaOverLife;

    /// <summary>Spread evenly over the life and multiplied.</summary>
    public Color[] ColorOverLife = [];

    /// <summary>The picture's upper side points where the particle flies.</summary>
    public bool TurnsWithFlight;

    /// <summary>Particles stay with the object instead of the world.</summary>
    public bool InOwnSpace;

    /// <summary>Goes on while the game is paused.</summary>
    public bool InRealTime;

    private const float LongestStep = 1 / 30f;
    private const double LongestGap = 3;

    [NotCopied] private Particle[]? particles;
    [NotCopied] private int count;
    [NotCopied] private double started;
    [NotCopied] private double reached;
    [NotCopied] private double lastBirth;
    [NotCopied] private float due;
    [NotCopied] private Vector2 formerPlace;
    [NotCopied] private double fadesFrom;
    [NotCopied] private float timeToFade;

    public bool IsPlaying { get; private set; }

    /// <summary>Nothing comes any more and the last particle is gone, whether they were drawn or not.</summary>
    public bool IsOver
    {
        get
        {
            if (IsPlaying && (Loop || Now < started + Delay + Duration))
                return false;
            if (Visibility <= 0)
                return true;
            return Now >= Math.Max(lastBirth, IsPlaying ? started + Delay + LastBirthAfterDelay : 0) + Life.Max;
        }
    }

    public int Count
    {
        get
        {
            Advance();
            return count;
        }
    }

    /// <summary>Of what flies, once it fades out.</summary>
    private float Visibility => timeToFade <= 0 ? 1 : Math.Clamp(1 - (float)(Now - fadesFrom) / timeToFade, 0, 1);

    private double Now => InRealTime ? World.Clock.RealNow : World.Clock.Now;

    private float LastBirthAfterDelay
    {
        get
        {
            float last = Rate > 0 ? Duration : 0;
            foreach (var burst in Bursts)
                last = Math.Max(last, burst.Time);
            return last;
        }
    }

    /// <summary>From the start; what still flies goes on.</summary>
    public void Play(bool withChildren = true)
    {
        if (withChildren)
        {
            ForAll(Object, static emitter => emitter.Play(withChildren: false));
            return;
        }
        Advance();
        IsPlaying = true;
        timeToFade = 0;
        started = reached = Now;
        due = 0;
        formerPlace = Object.Position;
    }

    /// <summary>No more particles come; those in flight go on.</summary>
    public void Stop(bool withChildren = true)
    {
        if (withChildren)
        {
            ForAll(Object, static emitter => emitter.Stop(withChildren: false));
            return;
        }
        Advance();
        IsPlaying = false;
    }

    /// <summary>For looks that have to be gone by then: no more particles come, and those in flight pale.</summary>
    public void FadeOut(float seconds)
    {
        Stop(withChildren: false);
        (fadesFrom, timeToFade) = (Now, seconds);
    }

    public void Clear(bool withChildren = true)
    {
        if (withChildren)
            ForAll(Object, static emitter => emitter.Clear(withChildren: false));
        count = 0;
        lastBirth = 0;
    }

    /// <summary>Particles now, whether it plays or not.</summary>
    public void Emit(int number)
    {
        Advance();
        for (int i = 0; i < number; i++)
            Add(Object.Position, 0);
    }

    protected internal override void OnEnabled()
    {
        reached = Now;
        if (PlayAtOnce)
            Play(withChildren: false);
    }

    protected internal override void OnDisabled()
    {
        IsPlaying = false;
        timeToFade = 0;
        Clear(withChildren: false);
    }

    protected internal override void Draw(DrawList list)
    {
        Advance();
        float visibility = Visibility;
        if (count == 0 || Color.A * visibility <= 0)
            return;
        var matrix = InOwnSpace ? Object.Matrix : Matrix3x2.Identity;
        for (int i = 0; i < count; i++)
        {
            ref var particle = ref particles![i];
            if (particle.Picture is not { } picture)
                continue;
            particle.Picture = picture = picture.In(Palette);
            picture.IsWanted = true;
            if (picture.Region is not { } region)
                continue;
            float share = particle.Age / particle.Life;
            float width = particle.Size * (SizeOverLife?.At(share) ?? 1);
            var color = particle.Color * Color * Color.Along(ColorOverLife, share);
            if (AlphaOverLife != null)
                color = color.Faded(AlphaOverLife.At(share));
            color = color.Faded(visibility);
            if (width <= 0 || color.A <= 0.002f)
                continue;
            float rotation = particle.Rotation + (TurnsWithFlight ? Angles.Of(particle.Velocity) - 90 : 0);
            var right = Angles.Direction(rotation) * width;
            var up = new Vector2(-right.Y, right.X) * (picture.Size.Y / picture.Size.X);
            var place = new Matrix3x2(right.X, right.Y, up.X, up.Y, particle.Position.X, particle.Position.Y);
            list.Quad(region, InOwnSpace ? place * matrix : place, new(-0.5f), new(0.5f), new(color, Tint), Blend);
        }
    }

    private static void ForAll(SceneObject place, Action<ParticleEmitter> call)
    {
        foreach (var component in place.ComponentSpan)
        {
            if (component is ParticleEmitter emitter)
                call(emitter);
        }
        foreach (var child in place.ChildSpan)
            ForAll(child, call);
    }

    private void Advance()
    {
        double now = Now;
        if (now <= reached)
            return;
        if (now - reached > LongestGap)
            reached = now - LongestGap;
        var place = Object.Position;
        double gap = now - reached;
        int steps = Math.Max(1, (int)Math.Ceiling(gap / LongestStep - 1e-3));
        for (int i = 1; i <= steps; i++)
        {
            float delta = (float)(gap / steps);
            Move(delta);
            if (IsPlaying)
                Give(delta, Vector2.Lerp(formerPlace, place, (float)i / steps));
            reached += delta;
        }
        reached = now;
        formerPlace = place;
    }

    private void Move(float delta)
    {
        float kept = Drag <= 0 ? 1 : MathF.Pow(Math.Max(0, 1 - Drag), delta);
        int alive = 0;
        for (int i = 0; i < count; i++)
        {
            ref var particle = ref particles![i];
            particle.Age += delta;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity = (particle.Velocity + Force * particle.Scale * delta) * kept;
            particle.Position += particle.Velocity * delta;
            particle.Rotation += particle.Spin * delta;
            if (alive != i)
                particles[alive] = particle;
            alive++;
        }
        count = alive;
    }

    /// <summary>Adds what is born within the step that ends at this place.</summary>
    private void Give(float delta, Vector2 place)
    {
        double from = reached - started - Delay, to = from + delta;
        if (to <= 0)
            return;
        if (Loop && Duration > 0)
        {
            double round = Math.Floor(Math.Max(0, from) / Duration) * Duration;
            GiveBursts(from - round, to - round, place);
            if (to - round >= Duration)
                GiveBursts(-1e-9, to - round - Duration, place);
        }
        else
        {
            GiveBursts(from, to, place);
            if (from >= Duration)
                return;
        }
        due += Rate * delta;
        int number = (int)due;
        due -= number;
        for (int i = 0; i < number; i++)
            Add(Vector2.Lerp(formerPlace, place, (i + 1f) / number), delta * (number - i - 1) / number);
    }

    private void GiveBursts(double from, double to, Vector2 place)
    {
        foreach (var burst in Bursts)
        {
            if (burst.Time < from || burst.Time >= to)
                continue;
            int number = (int)MathF.Round(burst.Count.Pick(Chance));
            float first = Chance.Range(0f, 360);
            for (int i = 0; i < number; i++)
                Add(place, (float)(to - burst.Time), Evenly ? first + i * 360f / number : null);
        }
    }

    private void Add(Vector2 place, float age, float? way = null)
    {
        if (count >= Limit)
            return;
        particles ??= new Particle[Math.Clamp(Limit, 1, 16)];
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Min(Limit, count * 2));
        var chance = Chance;
        var (offset, heading) = Start(chance, way ?? chance.Range(0f, 360));
        float scale = 1;
        if (!InOwnSpace)
        {
            scale = MathF.Sqrt(Math.Abs(Object.Matrix.GetDeterminant()));
            float turn = Object.Rotation;
            offset = Angles.Rotate(offset * scale, turn);
            heading += turn;
        }
        float life = Math.Max(1e-3f, Life.Pick(chance));
        ref var particle = ref particles[count++];
        particle = new()
        {
            Velocity = Angles.Direction(heading) * Speed.Pick(chance) * scale,
            Size = Size.Pick(chance) * scale,
            Scale = scale,
            Rotation = Rotation.Pick(chance) + (InOwnSpace || TurnsWithFlight ? 0 : Object.Rotation),
            Spin = Spin.Pick(chance),
            Life = life,
            Age = Math.Clamp(age, 0, life),
            Color = StartColors.Length == 0 ? Color.White : Color.Along(StartColors, chance.Value),
            Picture = Pictures.Length == 0 ? null : chance.Pick(Pictures),
        };
        particle.Position = (InOwnSpace ? offset : place + offset) + particle.Velocity * particle.Age;
        lastBirth = Math.Max(lastBirth, Now);
    }

    /// <summary>Offset and direction in the object's own space.</summary>
    private (Vector2 Offset, float Heading) Start(Rng chance, float way)
    {
        const float nose = 90;
        switch (Shape)
        {
            case EmitterShape.Box:
                return (new(chance.Range(-BoxSize.X, BoxSize.X) / 2, chance.Range(-BoxSize.Y, BoxSize.Y) / 2), nose);
            case EmitterShape.Cone:
                return (OnDisc(), nose + chance.Range(-Angle, Angle) / 2);
            case EmitterShape.Circle:
                return (OnDisc(), way);
            default:
                return (default, way);
        }

        Vector2 OnDisc() => Radius <= 0 ? default : Angles.Direction(way) * Radius * (FromEdge ? 1 : MathF.Sqrt(chance.Value));
    }

    /// <summary>Not the world's own: what is only drawn must not change the course of a battle.</summary>
    private Rng Chance => World.Get<LooksChance>().Rng;

    private sealed class LooksChance
    {
        public Rng Rng { get; } = new(1);
    }

    private struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Size;
        public float Scale;
        public float Rotation;
        public float Spin;
        public float Age;
        public float Life;
        public Color Color;
        public Picture? Picture;
    }
}
