using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Sends one bullet after another while it turns: sweeps, spirals, stars that turn.</summary>
public class GunSpiralController : GunController
{
    public enum StyteRotate
    {
        clockwise,
        counter_Clockwise,
    }

    public StyteRotate styteRotate;

    /// <summary>Another direction each time the gun is started, over the same arc.</summary>
    public bool randomRotate;

    /// <summary>Degrees at which the first bullet leaves, 0 is up. A gun that aims starts from its target instead.</summary>
    public float degreeStart;

    /// <summary>Degrees to both sides, by which each start is turned.</summary>
    public float startsWithin;

    /// <summary>Degrees that a wave sweeps.</summary>
    public float angleZ = 360;

    /// <summary>Seconds between two bullets; at least a frame.</summary>
    public float dTimeRotate = 0.05f;

    /// <summary>Units from the gun to where a bullet starts, along the gun's direction.</summary>
    public float dyStartOfBullet;

    /// <summary>Sweeps back and forth instead of starting anew.</summary>
    public bool shotChangeStyleRotate;

    /// <summary>The waves of a turn sweep there and back, and each turn begins half a gap further than the one before: a star that rocks.</summary>
    public bool rocks;

    /// <summary>Bullets at a time, evenly around.</summary>
    public int numGun = 1;

    /// <summary>The waves of a turn begin evenly around.</summary>
    public bool wavesAround;

    /// <summary>Degrees a second in which the bullets turn in flight, the way the gun turns.</summary>
    public float rotateSpeedOfBullet;

    /// <summary>Turns that make a sweep: each sends one bullet and the next goes on from there. 0 sweeps within a turn.</summary>
    public int numBulletInARound;

    /// <summary>Hears where each turn points, in degrees: a head may turn with it.</summary>
    public Action<float> OnShotWithRotation;

    private float angle;
    private float direction;
    private int turnOfRound;
    private bool isBetweenGaps;

    protected override float TimeBetweenBullets => numBulletInARound > 0 ? 0 : MathF.Max(dTimeRotate, 0.001f);

    /// <summary>One bullet alone has no arc.</summary>
    private float Step => Steps > 1 ? direction * angleZ / (Steps - 1) : 0;

    private int Steps => numBulletInARound > 0 ? numBulletInARound : numerOfBulletPerWave;

    protected override void BeginShooting()
    {
        if (randomRotate)
            styteRotate = (StyteRotate)World.Random.Range(0, 2);
        direction = styteRotate == StyteRotate.clockwise ? -1 : 1;
        turnOfRound = 0;
        angle = randomRotate && direction > 0 ? degreeStart - angleZ : degreeStart;
        if (startsWithin > 0)
            angle += World.Random.Range(-startsWithin, startsWithin);
    }

    protected override void BeginTurn()
    {
        if (!orientate)
            return;
        SetUpOrientate();
        angle = Object.Rotation;
    }

    protected override int BulletsInWave(int wave) => numBulletInARound > 0 ? 1 : numerOfBulletPerWave;

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        int step = rocks && wave % 2 == 1 ? Steps - 1 - index : index;
        float heading = angle + Step * (step + turnOfRound) + (wavesAround ? 360f / numWavePerShot * wave : 0) + (isBetweenGaps ? 180f / numGun : 0);
        Object.Rotation = heading;
        OnShotWithRotation?.Invoke(heading);
        var place = Object.Position + Object.Up * dyStartOfBullet;
        for (int arm = 0; arm < numGun; arm++)
        {
            var bullet = CreateBullet(index, place, heading + 360f / numGun * arm);
            if (rotateSpeedOfBullet != 0)
                bullet.SetUpCurl(direction * rotateSpeedOfBullet * speedOfBulletMultiplierByLevel);
            else
                bullet.SetUpMove(ease);
        }
    }

    protected override void EndTurn()
    {
        if (numBulletInARound > 0 && ++turnOfRound < numBulletInARound)
            return;
        turnOfRound = 0;
        isBetweenGaps = rocks && !isBetweenGaps;
        if (!shotChangeStyleRotate)
            return;
        angle += direction * angleZ;
        direction = -direction;
    }
}
