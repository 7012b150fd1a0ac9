using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// The part of the world that the player sees: 5.76 x 10.24 units, whatever the window's size. Moving or turning it
/// (a shake) moves the battle but not the screens.
/// </summary>
public sealed class View
{
    public const float Width = 5.76f;
    public const float Height = 10.24f;

    /// <summary>Units of the screens' canvas to a world unit.</summary>
    public const float CanvasScale = 768 / Width;

    /// <summary>Pixels of battle pictures to a world unit.</summary>
    public const float PixelsPerUnit = 100;

    public static readonly Vector2 Size = new(Width, Height);

    public Vector2 Position { get; set; }

    public float Rotation { get; set; }

    public Vector2 Min => Position - Size / 2;

    public Vector2 Max => Position + Size / 2;

    public bool IsMoved => Position != default || Rotation != 0;

    /// <summary>From the world to the picture that is shown.</summary>
    public Matrix3x2 Matrix => Matrix3x2.CreateTranslation(-Position) * Matrix3x2.CreateRotation(-Rotation * MathF.PI / 180);

    /// <summary>Whether a box around the point touches the view.</summary>
    public bool Sees(Vector2 point, Vector2 size = default, float margin = 0)
    {
        var reach = (Size + size) / 2 + new Vector2(margin);
        var distance = Vector2.Abs(point - Position);
        return distance.X <= reach.X && distance.Y <= reach.Y;
    }
}
