using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Fans of bullets from one point, around the gun's direction. With 360 degrees in all it is a ring.</summary>
public class GunSpreadController : GunController
{
    /// <summary>Degrees between two bullets.</summary>
    public float dDegree;

    /// <summary>Taken from each bullet's angle, drawn anew.</summary>
    public RandomValue dRandomDegree = new();

    /// <summary>The bullets follow the target.</summary>
    public bool isPursue;

    /// <summary>Each wave of a turn has one bullet more than the last.</summary>
    public bool growsWithWaves;

    private float first;

    protected override int BulletsInWave(int wave) => numerOfBulletPerWave + (growsWithWaves ? wave : 0);

    protected override void BeginWave(int wave)
    {
        if (wave == 0 || growsWithWaves)
            first = Object.Rotation + dDegree * (BulletsInWave(wave) - 1) / 2;
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        var bullet = CreateBullet(index, Object.Position, first - dDegree * index - dRandomDegree.Random());
        if (isPursue)
            bullet.SetUpFollow(findTargetController?.FindTarget());
        else
            bullet.SetUpMove(ease);
    }
}

/// <summary>Some bullets at random speeds, in random directions that do not depend on the gun's.</summary>
public class GunSpreadRandomController : GunController
{
    public RandomValue randomSpeed = new(2, 4);

    /// <summary>Degrees, 0 is up.</summary>
    public RandomValue randomDegree = new(0, 360);

    public RandomValue randomBullet = new(3, 5);

    protected override void BeginTurn() => numerOfBulletPerWave = World.Random.Range((int)randomBullet.min, (int)randomBullet.max + 1);

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        speedOfBullet = randomSpeed.Random();
        CreateBullet(index, Object.Position, randomDegree.Random()).SetUpMove(ease);
    }
}
