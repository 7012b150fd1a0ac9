using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The visible play field and plain overlap tests. The view is fixed: 5.76 x 10.24 units around the origin.
/// Boxes are given by their minimum corner and size.
/// </summary>
public static partial class Constant
{
    public static Vector2 SizeOfCamera() => sizeOfSceneGamePlay;

    public static Vector2 HalfSizeOfCamera() => sizeOfSceneGamePlay * 0.5f;

    public static float RatioWidth() => SizeOfCamera().X / 5.76f;

    public static Vector2 CameraBottomLeft() => -HalfSizeOfCamera();

    public static Vector2 CameraTopRight() => HalfSizeOfCamera();

    public static bool IsOutOfSceneGamePlay(Vector2 point)
    {
        var corner = CameraTopRight();
        return MathF.Abs(point.X) > corner.X + nearCamera || MathF.Abs(point.Y) > corner.Y + nearCamera;
    }

    public static bool IsOutOfCamera(Vector2 point) => IsOutOfSceneGamePlay(point);

    /// <summary>The whole box around the point lies outside the view.</summary>
    public static bool IsOutOfCameraForBullet(Vector2 point, Vector2 size) => IsOutOfRange(point, SizeOfCamera(), size);

    /// <summary>The whole box around the point lies outside a rectangle around the origin.</summary>
    public static bool IsOutOfRange(Vector2 point, Vector2 range, Vector2 size) =>
        MathF.Abs(point.X) - size.X / 2 > range.X / 2 || MathF.Abs(point.Y) - size.Y / 2 > range.Y / 2;

    public static Vector2 ClaimPositionInsideSceneGamePlay(Vector2 point, bool checkBottomY = true)
    {
        var corner = CameraTopRight();
        point.X = point.X < -corner.X ? -corner.X + 0.01f : point.X > corner.X ? corner.X - 0.01f : point.X;
        if (point.Y > corner.Y)
            point.Y = corner.Y - 0.01f;
        else if (checkBottomY && point.Y < -corner.Y)
            point.Y = -corner.Y + 0.01f;
        return point;
    }

    public static Vector2 ClaimPositionInsideSceneGamePlayIgnoreLowerY(Vector2 point) => ClaimPositionInsideSceneGamePlay(point, checkBottomY: false);

    public static bool IsOverLap(Vector2 posA, Vector2 posB, Rect b) =>
        MathF.Abs(posA.X - (posB.X + b.X)) <= (b.Width + 0.1f) / 2 && MathF.Abs(posA.Y - (posB.Y + b.Y)) <= (b.Height + 0.1f) / 2;

    /// <summary>Touching edges overlap.</summary>
    public static bool IsOverLap(Rect a, Rect b) =>
        a.X <= b.X + b.Width && b.X <= a.X + a.Width && a.Y <= b.Y + b.Height && b.Y <= a.Y + a.Height;

    public static bool IsOverLap(Vector2 posA, Rect a, Vector2 posB, Rect b) =>
        MathF.Abs(posA.X + a.X - posB.X - b.X) <= (a.Width + b.Width) / 2 && MathF.Abs(posA.Y + a.Y - posB.Y - b.Y) <= (a.Height + b.Height) / 2;

    public static bool IsOverLap(Circle a, Circle b) => Vector2.Distance(a.point, b.point) <= a.radius + b.radius;

    public static bool IsOverLap(Circle a, Rect b)
    {
        var nearest = Vector2.Clamp(a.point, new(b.X, b.Y), new(b.X + b.Width, b.Y + b.Height));
        return Vector2.DistanceSquared(nearest, a.point) <= a.radius * a.radius;
    }

    /// <summary>The point of the first circle's edge that faces the second one's centre.</summary>
    public static Vector2 ColisionPoint(Vector2 sphere1, Vector2 sphere2, float sphere1Radius)
    {
        var way = sphere2 - sphere1;
        float length = way.Length();
        return length < 0.00001f ? sphere1 : sphere1 + way / length * sphere1Radius;
    }

    public static bool V2Equal(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 0.0001f;

    /// <summary>Turns the object's upper side toward a point, by at most a speed in degrees a second. Once a physics step.</summary>
    public static void TweenLookAt(SceneObject sceneObject, Vector2 destination, float rotSpeed)
    {
        float target = Angles.Of(destination - sceneObject.Position) - 90;
        float current = sceneObject.Rotation;
        float way = Angles.Difference(current, target), step = rotSpeed * Time.PhysicsStep;
        sceneObject.Rotation = MathF.Abs(way) <= step ? target : current + MathF.CopySign(step, way);
    }

    /// <summary>Moves an object along the upper side of its compass. Once a physics step.</summary>
    public static void TweenMoveAtObjBaseOnCompass(SceneObject sceneObject, SceneObject compass, float speedMove) =>
        sceneObject.Position += compass.Up * (Time.PhysicsStep * speedMove);
}

/// <summary>A rectangle by its minimum corner and size.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Size => new(Width, Height);
}

public sealed class Circle(Vector2 point, float radius)
{
    public Vector2 point = point;
    public float radius = radius;
}

public sealed class Bound(float xLeft, float xRight, float yTop, float yBottom)
{
    public float xLeft = xLeft;
    public float xRight = xRight;
    public float yTop = yTop;
    public float yBottom = yBottom;
}
