/*
 * Eases the eye each frame toward its rest position, shifted by a fixed radius in the ship's
 * direction.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A pupil that follows the ship.</summary>
public class MonsterEye : MonsterBehaviour
{
    private const float Haste = 10;

    public SceneObject eye;

    /// <summary>Units from the middle of its hole.</summary>
    public float eyeHoleRadius = 0.06f;

    private Vector2 rest;

    protected override void OnCreated() => rest = eye.LocalPosition;

    protected override void OnFrame()
    {
        if (GamePlayManager.instance?.playerManager?.GetMount() is not { } ship)
            return;
        var way = ship.Position - monster.Object.Position;
        // Normalizing a zero vector gives NaN, which would then stick in the eye's position.
        var look = way == Vector2.Zero ? way : Vector2.Normalize(way) * eyeHoleRadius;
        // The same share per second at any frame rate: 0.1 s closes 1 - 1/e, about 63%, of the
        // gap.
        eye.LocalPosition = Vector2.Lerp(eye.LocalPosition, rest + look, 1 - MathF.Exp(-Haste * Time.Delta));
    }
}
