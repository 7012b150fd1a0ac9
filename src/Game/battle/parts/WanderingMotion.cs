using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Roams the view: from each edge it comes back in a direction of its own.</summary>
public sealed class MoveOnScreen : Component
{
    /// <summary>Units a second.</summary>
    public float speed = 5;

    /// <summary>Degrees to both sides by which it leaves an edge otherwise than it came.</summary>
    public float randomRange = 40;

    /// <summary>Turns with the way.</summary>
    public SceneObject rotateTransform;

    public Action onCollideScreen;

    private Vector2 direction;

    public void Install(float speed) => this.speed = speed;

    /// <summary>Without a direction it leaves upwards.</summary>
    public void StartMove(Vector2 direction) =>
        this.direction = Vector2.Normalize(direction == default ? new(World.Random.Range(-1f, 1f), 1) : direction);

    public void StopMove() => direction = default;

    protected override void OnFrame()
    {
        if (direction == default)
            return;
        Object.Position += direction * (speed * Time.Delta);
        if (rotateTransform != null)
            rotateTransform.Rotation = Angles.Of(direction) - 90;
        var edge = Constant.SizeOfCamera() / 2;
        var place = Object.Position;
        bool isBeside = MathF.Abs(place.X) >= edge.X && place.X * direction.X > 0;
        bool isAbove = MathF.Abs(place.Y) >= edge.Y && place.Y * direction.Y > 0;
        if (!isBeside && !isAbove)
            return;
        var inwards = direction * new Vector2(isBeside ? -1 : 1, isAbove ? -1 : 1);
        var turned = Angles.Rotate(inwards, World.Random.Range(-randomRange, randomRange));
        // A turn must not lead out again.
        direction = new(isBeside ? MathF.CopySign(turned.X, inwards.X) : turned.X, isAbove ? MathF.CopySign(turned.Y, inwards.Y) : turned.Y);
        onCollideScreen?.Invoke();
    }
}

/// <summary>Goes round a closed way, which may itself move, and tells when it passes its beginning and its middle.</summary>
public sealed class MoveByPath : Component
{
    /// <summary>In this object's space.</summary>
    public List<Vector2> points = [];

    /// <summary>Units a second.</summary>
    public float speedFollow = 7;

    /// <summary>What goes round, and turns with the way.</summary>
    public SceneObject myCompass;

    public Action onReachTarget;

    [NotCopied] private Spline way;
    private float passed = -1;

    public bool IsMoving => passed >= 0;

    public void Move()
    {
        if (passed >= 0 || points.Count < 3)
            return;
        way ??= new();
        way.Set(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(points), SplineKind.CatmullRom, closed: true);
        passed = 0;
    }

    public void Stop() => passed = -1;

    /// <summary>The other way round, from the next start on.</summary>
    public void Reverse() => points.Reverse();

    protected override void OnDisabled() => Stop();

    protected override void OnFrame()
    {
        if (passed < 0 || Time.Delta <= 0)
            return;
        float length = way.Length, before = passed;
        passed += speedFollow * Time.Delta;
        bool isTold = before < length / 2 && passed >= length / 2 || passed >= length;
        passed %= length;
        myCompass.Position = Vector2.Transform(way.AtDistance(passed), Object.Matrix);
        myCompass.Rotation = Object.Rotation + Angles.Of(way.DirectionAtDistance(passed)) - 90;
        if (isTold)
            onReachTarget?.Invoke();
    }
}
