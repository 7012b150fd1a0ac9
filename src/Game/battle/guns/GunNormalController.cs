using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rows of bullets side by side, straight ahead.</summary>
public class GunNormalController : GunController
{
    /// <summary>Otherwise it aims anew for each bullet.</summary>
    public bool onlyOrientateOncePerShot;

    /// <summary>The bullets of a row touch; otherwise <see cref="dxPos"/> lies between them.</summary>
    public bool hasArrangeBySizeOfBullet = true;

    public float dxPos;
    private Vector2 size;

    protected override void BeginTurn()
    {
        size = SizeOfBullet();
        if (onlyOrientateOncePerShot)
            SetUpOrientate();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (!onlyOrientateOncePerShot)
            SetUpOrientate();
        CreateBullet(index + numerOfBulletPerWave * wave, PlaceInRow(index), Object.Rotation).SetUpMove(ease);
    }

    protected Vector2 PlaceInRow(int index)
    {
        float spacing = hasArrangeBySizeOfBullet ? size.X : dxPos;
        return Object.Position + Angles.Rotate(new(spacing * (index - (numerOfBulletPerWave - 1) / 2f), size.Y / 2), Object.Rotation);
    }
}
