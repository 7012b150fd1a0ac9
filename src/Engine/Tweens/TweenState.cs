using System.Numerics;

namespace Cindertide.Engine;

internal enum TweenKind
{
    Position,
    LocalPosition,
    X,
    Y,
    LocalX,
    LocalY,
    Scale,
    Rotation,
    LocalRotation,
    Alpha,
    Color,
    Value,
    Call,
    Shake,
    Sequence,
}

/// <summary>What a <see cref="Tween"/> handle points at. Pooled; its life number tells old handles from the present one.</summary>
internal sealed class TweenState(World world)
{
    private const double Tolerance = 1e-5;

    public Vector4 From, To;
    public Action<float>? Apply;
    public Action? Completed;
    public Ease Ease;
    public float TimeScale = 1;
    public bool IsRelative, IsRealTime, IsSteady, IsPaused;

    /// <summary>One way, without the delay.</summary>
    public float Length;

    private readonly List<TweenState> parts = [];
    private TweenKind kind;
    private Pace pace;
    private SceneObject? target, lifeHolder;
    private Component? component;
    private int life;
    private int loops;
    private bool isPingPong;
    private float delay;
    private double elapsed;
    private bool hasBegun;
    private long loop;
    private float partStart;
    private bool partIsDone;

    public int Life { get; private set; } = 1;

    public bool IsOver { get; private set; }

    /// <summary>Belongs to a sequence, which moves and recycles it.</summary>
    public bool IsPart { get; private set; }

    /// <summary>Had no length and did its work in the call that made it.</summary>
    public bool WasInstant { get; private set; }

    public long MadeInFrame { get; private set; }

    public float LastPartStart => parts.Count == 0 ? 0 : parts[^1].partStart;

    /// <summary>The pooled object that the target belongs to.</summary>
    public SceneObject? LifeHolder => lifeHolder;

    public bool HasLostTarget => target != null && (target.IsDestroyed || lifeHolder!.LifeNumber != life || component is { IsDestroyed: true });

    private double Way => isPingPong ? 2.0 * Length : Length;

    private double Total => delay + (Length == 0 ? 0 : loops == Tween.Endless ? double.PositiveInfinity : Way * loops);

    public void Reset(TweenKind newKind, Pace newPace)
    {
        kind = newKind;
        pace = newPace;
        From = To = default;
        Ease = Ease.Default;
        TimeScale = loops = 1;
        Length = pace.IsSpeed ? 0 : pace.For(0);
        delay = partStart = 0;
        elapsed = loop = 0;
        IsRelative = IsRealTime = IsSteady = IsPaused = IsOver = IsPart = WasInstant = isPingPong = hasBegun = partIsDone = false;
        MadeInFrame = world.Clock.FrameNumber;
    }

    /// <summary>Outdates all handles and lets go of everything held.</summary>
    public void Release(Stack<TweenState> pool)
    {
        Life++;
        Apply = null;
        Completed = null;
        target = lifeHolder = null;
        component = null;
        foreach (var part in parts)
            part.Release(pool);
        parts.Clear();
        pool.Push(this);
    }

    public Tween Launch()
    {
        if (Length == 0 && !pace.IsSpeed && kind is not (TweenKind.Call or TweenKind.Sequence))
        {
            Seek(0);
            WasInstant = true;
        }
        return new Tween(this);
    }

    public void SetTarget(SceneObject newTarget, Component? newComponent)
    {
        target = newTarget;
        lifeHolder = newTarget.LifeHolder;
        life = lifeHolder.LifeNumber;
        component = newComponent;
    }

    public bool Has(object wanted) => target == wanted || component == wanted;

    public void SetDelay(float seconds)
    {
        TakeBack();
        delay = MathF.Max(0, seconds);
    }

    public void SetLoops(int count, bool pingPong)
    {
        loops = Math.Max(1, count);
        isPingPong = pingPong;
    }

    public void Add(Tween handle, float start)
    {
        if (kind != TweenKind.Sequence || handle.Current is not { IsPart: false } part || part == this)
        {
            world.Log.Error("Only a running tween can become part, once, of a sequence");
            return;
        }
        part.TakeBack();
        part.IsPart = true;
        part.partStart = start;
        if (part.loops == Tween.Endless)
            part.loops = 1;
        if (part.pace.IsSpeed)
        {
            var to = part.To;
            part.FindEnds();
            part.To = to;
        }
        if (target == null && part.target != null)
            SetTarget(part.target, part.component);
        parts.Add(part);
        Length = MathF.Max(Length, start + (float)part.Total);
    }

    public void Advance()
    {
        if (WasInstant)
        {
            Finish();
            return;
        }
        elapsed += (IsRealTime ? world.Clock.RealDelta : IsSteady ? world.Clock.SteadyDelta : world.Clock.Delta) * (double)TimeScale;
        Seek(elapsed);
        if (!IsOver && elapsed >= Total - Tolerance)
            Finish();
    }

    public void Kill(bool complete)
    {
        if (IsOver)
            return;
        if (complete && loops != Tween.Endless)
        {
            Finish();
            return;
        }
        IsOver = true;
        if (kind == TweenKind.Shake && hasBegun)
            Write(1);
    }

    /// <summary>Ends at once, leaving everything as it is.</summary>
    public void Abandon() => IsOver = true;

    private void Finish()
    {
        IsOver = true;
        if (!hasBegun)
            Seek(delay);
        if (!WasInstant)
            Seek(Total);
        Completed?.Invoke();
    }

    /// <summary>Undoes what an instant tween did before it was told to wait.</summary>
    private void TakeBack()
    {
        if (!WasInstant)
            return;
        WasInstant = hasBegun = false;
        Write(0);
        if (IsRelative)
            To -= From;
    }

    private void Seek(double time)
    {
        time -= delay;
        if (time < 0)
        {
            if (hasBegun)
                Place(0);
            return;
        }
        if (!hasBegun)
        {
            hasBegun = true;
            FindEnds();
        }
        if (Length == 0)
        {
            Place(isPingPong ? 0 : 1);
            return;
        }
        double way = Way;
        long nowIn = Math.Min((long)((time + Tolerance) / way), loops - 1);
        double local = Math.Clamp(nowIn == 0 ? time : time - nowIn * way, 0, way);
        if (nowIn != loop)
        {
            loop = nowIn;
            if (kind == TweenKind.Sequence)
            {
                Place(isPingPong ? 0 : 1);
                RewindParts();
            }
        }
        Place((float)((local > Length ? way - local : local) / Length));
    }

    /// <summary>Reads the start value; for a speed also the length of the way.</summary>
    private void FindEnds()
    {
        if (kind is not (TweenKind.Value or TweenKind.Call or TweenKind.Sequence or TweenKind.Shake))
        {
            From = Read();
            if (IsRelative)
                To += From;
            else if (kind is TweenKind.Rotation or TweenKind.LocalRotation)
                To.X = From.X + Angles.Difference(From.X, To.X);
        }
        if (pace.IsSpeed)
            Length = pace.For((To - From).Length());
    }

    private void Place(float progress)
    {
        float share = Ease.At(progress);
        if (kind == TweenKind.Sequence)
            PlaceParts(share * Length);
        else
            Write(share);
    }

    private void PlaceParts(float time)
    {
        bool isBack = time < From.X;
        From.X = time;
        if (isBack)
        {
            for (int i = parts.Count - 1; i >= 0; i--)
            {
                var part = parts[i];
                if (part.IsOver || !part.hasBegun || part.partStart + part.Total <= time)
                    continue;
                part.partIsDone = false;
                part.Seek(Math.Max(0, time - part.partStart));
            }
            return;
        }
        for (int i = 0; i < parts.Count; i++)
        {
            var part = parts[i];
            if (part.IsOver || part.partIsDone || part.partStart > time + Tolerance || part.HasLostTarget)
                continue;
            double total = part.Total;
            part.partIsDone = time - part.partStart >= total - Tolerance;
            part.Seek(part.partIsDone ? total : time - part.partStart);
            if (part.partIsDone)
                part.Completed?.Invoke();
        }
    }

    private void RewindParts()
    {
        From.X = 0;
        for (int i = parts.Count - 1; i >= 0; i--)
        {
            if (parts[i].hasBegun)
                parts[i].Seek(0);
            parts[i].partIsDone = false;
            if (parts[i].kind == TweenKind.Sequence)
                parts[i].RewindParts();
        }
    }

    private Vector4 Read() => kind switch
    {
        TweenKind.Position => new(target!.Position, 0, 0),
        TweenKind.LocalPosition => new(target!.LocalPosition, 0, 0),
        TweenKind.X => new(target!.Position.X, 0, 0, 0),
        TweenKind.Y => new(target!.Position.Y, 0, 0, 0),
        TweenKind.LocalX => new(target!.LocalPosition.X, 0, 0, 0),
        TweenKind.LocalY => new(target!.LocalPosition.Y, 0, 0, 0),
        TweenKind.Scale => new(target!.LocalScale, 0, 0),
        TweenKind.Rotation => new(target!.Rotation, 0, 0, 0),
        TweenKind.LocalRotation => new(target!.LocalRotation, 0, 0, 0),
        TweenKind.Alpha => new(((Drawable)component!).Color.A, 0, 0, 0),
        TweenKind.Color => ((Drawable)component!).Color is var color ? new(color.R, color.G, color.B, color.A) : default,
        _ => From,
    };

    private void Write(float share)
    {
        var value = share == 1 ? To : From + (To - From) * share;
        switch (kind)
        {
            case TweenKind.Position:
                target!.Position = new(value.X, value.Y);
                break;
            case TweenKind.LocalPosition:
                target!.LocalPosition = new(value.X, value.Y);
                break;
            case TweenKind.X:
                target!.Position = target.Position with { X = value.X };
                break;
            case TweenKind.Y:
                target!.Position = target.Position with { Y = value.X };
                break;
            case TweenKind.LocalX:
                target!.LocalPosition = target.LocalPosition with { X = value.X };
                break;
            case TweenKind.LocalY:
                target!.LocalPosition = target.LocalPosition with { Y = value.X };
                break;
            case TweenKind.Scale:
                target!.LocalScale = new(value.X, value.Y);
                break;
            case TweenKind.Rotation:
                target!.Rotation = value.X;
                break;
            case TweenKind.LocalRotation:
                target!.LocalRotation = value.X;
                break;
            case TweenKind.Alpha:
                var faded = (Drawable)component!;
                faded.Color = faded.Color with { A = value.X };
                break;
            case TweenKind.Color:
                ((Drawable)component!).Color = new(value.X, value.Y, value.Z, value.W);
                break;
            case TweenKind.Value:
                Apply!(value.X);
                break;
            case TweenKind.Shake:
                Tremble(share);
                break;
        }
    }

    /// <summary>Adds only what changed since the last time, so that the object may move meanwhile.</summary>
    private void Tremble(float share)
    {
        int swings = Math.Max(1, (int)MathF.Round(To.Y * Length));
        float way = Math.Clamp(share, 0, 1) * swings;
        int swing = Math.Min((int)way, swings - 1);
        var offset = Vector2.Lerp(Swing(swing, swings), Swing(swing + 1, swings), way - swing);
        target!.LocalPosition += offset - new Vector2(From.X, From.Y);
        From = new(offset, 0, 0);
    }

    private Vector2 Swing(int number, int count)
    {
        if (number == 0 || number == count)
            return Vector2.Zero;
        // Steps of the golden angle never repeat and leave no gap.
        float strength = To.Z == 0 ? To.X : To.X * (count - number) / count;
        return Angles.Direction(number * 137.5f + MadeInFrame % 360) * strength;
    }
}
