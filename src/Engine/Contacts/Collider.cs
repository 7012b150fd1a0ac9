using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A shape that meets others. Nothing is pushed: contacts are only reported, to all components of the collider's object
/// and of the nearest object above it that carries a <see cref="Body"/>.
/// </summary>
public abstract class Collider : Component
{
    public Vector2 Offset;

    /// <summary>The object that moves this shape: the nearest one with a <see cref="Body"/>, or the collider's own.</summary>
    public SceneObject BodyObject => Object.GetInParents<Body>()?.Object ?? Object;
}

/// <summary>Marks the object that owns the colliders below it.</summary>
public sealed class Body : Component;

public sealed class BoxCollider : Collider
{
    public Vector2 Size = Vector2.One;
}

public sealed class CircleCollider : Collider
{
    public float Radius = 0.5f;
}

/// <summary>A circle drawn out along the object's own vertical axis.</summary>
public sealed class CapsuleCollider : Collider
{
    public Vector2 Size = new(0.5f, 1);
}

/// <summary>A chain of thin lines.</summary>
public sealed class EdgeCollider : Collider
{
    public Vector2[] Points = [];
}

/// <summary>A convex shape.</summary>
public sealed class PolygonCollider : Collider
{
    public Vector2[] Points = [];
}
