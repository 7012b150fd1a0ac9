/*
 * Keeps an object's local position, depth, rotation and scale, and derives its world matrix and
 * world depth from them on demand. The local setters call MarkMoved, which flags the object and
 * its descendants; the next read of Matrix or Depth then runs Update, which brings the parent up
 * to date on the way. World setters convert the wanted value to the parent's terms and go through
 * the local ones. Rotation and Scale bypass the cache and walk up the parents at each read, so
 * they leave out a frame's squeeze, which only Update applies.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A position, a rotation in degrees (counter-clockwise) and a scale in one.</summary>
public readonly record struct Place(Vector2 Position, float Depth, float Rotation, Vector2 Scale);

public sealed partial class SceneObject
{
    private Vector2 localPosition;
    private float localDepth;
    private float localRotation;
    private Vector2 localScale = Vector2.One;
    private Matrix3x2 matrix = Matrix3x2.Identity;
    private float depth;
    /// <summary>
    /// Starts true so that the first read computes; code that writes the local fields directly on a
    /// new object, as CopyAlone does, relies on this.
    /// </summary>
    private bool moved = true;

    /// <summary>Changes whenever <see cref="Matrix"/> does; to be read after it.</summary>
    internal int PlaceVersion { get; private set; }

    public Vector2 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>Orders pictures of the same sorting order: the lower one is drawn on top.</summary>
    public float LocalDepth
    {
        get => localDepth;
        set
        {
            localDepth = value;
            MarkMoved();
        }
    }

    public float LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkMoved();
        }
    }

    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkMoved();
        }
    }

    /// <summary>From this object's own space to the world.</summary>
    public ref readonly Matrix3x2 Matrix
    {
        // The reference leads to the cached field itself, so a caller that holds on to it sees
        // later updates.
        get
        {
            if (moved)
                Update();
            return ref matrix;
        }
    }

    public Vector2 Position
    {
        get => Matrix.Translation;
        set
        {
            Frame?.Prepare();
            LocalPosition = Parent == null ? value : Parent.ToLocal(value);
        }
    }

    public float Depth
    {
        get
        {
            if (moved)
                Update();
            return depth;
        }
        set => LocalDepth = value - (Parent?.Depth ?? 0);
    }

    public float Rotation
    {
        get
        {
            float total = localRotation;
            // A mirrored parent reverses the sense of turning: local 30 below a parent at 10 with
            // scale (-1, 1) gives 10 - 30 = -20.
            for (var parent = Parent; parent != null; parent = parent.Parent)
                total = parent.localScale.X * parent.localScale.Y < 0 ? parent.localRotation - total : parent.localRotation + total;
            return total;
        }
        set
        {
            float outer = Parent?.Rotation ?? 0;
            // Inverts the getter: with a mirrored outer rotation of 10, asking for -20 stores 10 -
            // (-20) = 30.
            LocalRotation = Parent is { IsMirrored: true } ? outer - value : value - outer;
        }
    }

    /// <summary>The scale with all parents; exact as long as no stretched parent is turned.</summary>
    public Vector2 Scale
    {
        get
        {
            var total = localScale;
            for (var parent = Parent; parent != null; parent = parent.Parent)
                total *= parent.localScale;
            return total;
        }
    }

    /// <summary>The direction of the object's own upper side; setting it turns the object.</summary>
    public Vector2 Up
    {
        get => Angles.Direction(Rotation + 90);
        set => Rotation = Angles.Of(value) - 90;
    }

    public Vector2 Right
    {
        get => Angles.Direction(Rotation);
        set => Rotation = Angles.Of(value);
    }

    public Place WorldPlace
    {
        get => new(Position, Depth, Rotation, Scale);
        set
        {
            Position = value.Position;
            Depth = value.Depth;
            Rotation = value.Rotation;
            var outer = Parent?.Scale ?? Vector2.One;
            // Divides the parents' scale out, so 3 below an outer 2 stores 1.5; an axis that the
            // parents flatten to 0 gets 0 instead of a division by zero.
            LocalScale = new(outer.X == 0 ? 0 : value.Scale.X / outer.X, outer.Y == 0 ? 0 : value.Scale.Y / outer.Y);
        }
    }

    /// <summary>
    /// Flipping both axes is a half turn and not a mirroring, hence the sign of the product; two
    /// mirrored levels cancel out.
    /// </summary>
    private bool IsMirrored => Scale is var scale && scale.X * scale.Y < 0;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, Matrix);

    /// <summary>
    /// A matrix flattened by a zero scale has no inverse; then only the translation is taken off.
    /// </summary>
    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(Matrix, out var inverse) ? Vector2.Transform(world, inverse) : world - Matrix.Translation;

    internal void MarkMoved()
    {
        // Stopping here relies on Update cleaning the parents along with a child: below an object
        // still flagged, the descendants are flagged already.
        if (moved)
            return;
        moved = true;
        World.Moves++;
        for (int i = 0; i < children.Count; i++)
            children[i].MarkMoved();
    }

    private void Update()
    {
        moved = false;
        PlaceVersion++;
        float cos = 1, sin = 0;
        if (localRotation != 0)
            (sin, cos) = MathF.SinCos(localRotation * (MathF.PI / 180));
        var scale = localScale;
        float y = localPosition.Y;
        if (Frame is { IsSqueezed: true } frame)
        {
            scale *= frame.Squeeze.Scale;
            y -= frame.Squeeze.Drop;
        }
        var own = new Matrix3x2(
            cos * scale.X, sin * scale.X,
            -sin * scale.Y, cos * scale.Y,
            localPosition.X, y);
        if (Parent == null || Parent == World.Root)
        {
            matrix = own;
            depth = localDepth;
        }
        else
        {
            // Row vectors: the object's own transform applies first, then the parent's. Reading
            // Parent.Matrix also refreshes Parent.depth, so the next line may use that field
            // directly only after this one.
            matrix = own * Parent.Matrix;
            depth = Parent.depth + localDepth;
        }
    }
}
