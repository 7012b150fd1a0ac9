using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A shape that meets others. Nothing is pushed: contacts are only reported, to all components of the collider's object
/// and of the nearest object above it that carries a <see cref="Body"/>. When they are reported: see <see cref="Contacts"/>.
/// </summary>
public abstract class Collider : Component
{
    private Vector2 offset;
    private Shape? shape;
    [NotCopied] private SceneObject? bodyObject;
    private int bodySeenAt = -1;
    private int placeSeen = -1;
    private bool resized = true;

    public Vector2 Offset
    {
        get => offset;
        set
        {
            offset = value;
            Resized();
        }
    }

    /// <summary>The object that moves this shape: the nearest one with a <see cref="Body"/>, or the collider's own.</summary>
    public SceneObject BodyObject
    {
        get
        {
            if (bodySeenAt != World.HierarchyVersion || bodyObject == null)
            {
                bodySeenAt = World.HierarchyVersion;
                bodyObject = Object.GetInParents<Body>()?.Object ?? Object;
            }
            return bodyObject;
        }
    }

    /// <summary>The upright rectangle around the shape where it is now.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return Shape.Bounds;
        }
    }

    internal Shape Shape => shape ??= new Shape();

    /// <summary>Where this collider stands in its contact layer while it is enabled.</summary>
    internal ContactLayer? ContactLayer { get; set; }

    internal int ContactSlot { get; set; }

    /// <summary>Grows with every enabling in the world, so it names one enabled stretch of this collider.</summary>
    internal uint Serial { get; set; }

    /// <summary>The physics step during or after which it was enabled; contacts begin with the next one.</summary>
    internal long EnabledAtStep { get; set; }

    /// <summary>Brings the shape to the object's present place.</summary>
    internal void Refresh()
    {
        ref readonly var matrix = ref Object.Matrix;
        if (!resized && shape != null && placeSeen == Object.PlaceVersion)
            return;
        resized = false;
        placeSeen = Object.PlaceVersion;
        Place(Shape, matrix);
        Shape.FindBounds();
    }

    internal void FollowLayer()
    {
        if (ContactLayer != null)
            World.Get<Contacts>().FollowLayer(this);
    }

    protected internal sealed override void OnEnabled()
    {
        // Pools enable what they make ready: nothing is left to be made in play.
        shape ??= new();
        World.Get<Contacts>().Add(this);
    }

    protected internal sealed override void OnDisabled() => World.Get<Contacts>().Remove(this);

    protected void Resized()
    {
        resized = true;
        ContactLayer?.Disturb();
    }

    private protected abstract void Place(Shape shape, in Matrix3x2 matrix);
}

/// <summary>Marks the object that owns the colliders below it; they do not meet each other.</summary>
public sealed class Body : Component;

public sealed class BoxCollider : Collider
{
    private Vector2 size = Vector2.One;

    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Resized();
        }
    }

    private protected override void Place(Shape shape, in Matrix3x2 matrix) => shape.SetBox(Offset, size, matrix);
}

public sealed class CircleCollider : Collider
{
    private float radius = 0.5f;

    /// <summary>Grows with the larger side of a stretched object's scale.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            Resized();
        }
    }

    private protected override void Place(Shape shape, in Matrix3x2 matrix)
    {
        float scale = MathF.Max(new Vector2(matrix.M11, matrix.M12).Length(), new Vector2(matrix.M21, matrix.M22).Length());
        shape.SetCircle(Vector2.Transform(Offset, matrix), radius * scale);
    }
}

/// <summary>A circle drawn out along the object's own vertical axis.</summary>
public sealed class CapsuleCollider : Collider
{
    private Vector2 size = new(0.5f, 1);

    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Resized();
        }
    }

    private protected override void Place(Shape shape, in Matrix3x2 matrix) => shape.SetCapsule(Offset, size, matrix);
}

/// <summary>A shape drawn point by point.</summary>
public abstract class PointsCollider : Collider
{
    private Vector2[] points = [];

    /// <summary>Corners in the object's own space. Set the list again after changing single points.</summary>
    public Vector2[] Points
    {
        get => points;
        set
        {
            points = value;
            Resized();
        }
    }
}

/// <summary>A chain of thin lines.</summary>
public sealed class EdgeCollider : PointsCollider
{
    private protected override void Place(Shape shape, in Matrix3x2 matrix) => shape.SetPoints(Points, Offset, matrix, isChain: true);
}

/// <summary>A convex shape.</summary>
public sealed class PolygonCollider : PointsCollider
{
    private protected override void Place(Shape shape, in Matrix3x2 matrix) => shape.SetPoints(Points, Offset, matrix, isChain: false);
}
