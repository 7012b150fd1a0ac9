using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A boss's gun. Its volleys leave one muzzle or several, aim, turn, close, and fall between each other: rings, fans, whirls
/// and streams are only fields. Who wants single bullets calls <see cref="Emit"/>.
/// </summary>
public class IGunOfBossController : GunController
{
    private const int VolleysInAir = 4;

    /// <summary>Objects at which the bullets leave; none is the gun itself. Every second one turns the other way.</summary>
    public List<SceneObject> muzzles = [];

    /// <summary>Degrees between two bullets of a volley.</summary>
    public float dDegree;

    /// <summary>Degrees by which the first and the last volley are turned.</summary>
    public Vector2 turn;

    /// <summary>Times <see cref="turn"/> in its owner's last phase: 0 does not turn any more, -1 turns the other way.</summary>
    public float turnLate = 1;

    /// <summary>The share of the volleys in which it turns; the others keep the last angle.</summary>
    public float shareToTurn = 1;

    /// <summary>Bullets of a volley when its owner is nearly dead; 0 is always the same.</summary>
    public int mostBullets;

    /// <summary>Each start turns the other way.</summary>
    public bool changesSides;

    /// <summary>Every second volley falls between the bullets of the one before.</summary>
    public bool fillsGaps;

    /// <summary>Bullets that are missing side by side, elsewhere in each volley: the way out of a ring.</summary>
    public int gap;

    /// <summary>It follows its target from volley to volley.</summary>
    public bool aimsAnew;

    /// <summary>Units a second by which each volley is faster than the last.</summary>
    public float speedStep;

    /// <summary>Degrees a second in which the bullets turn in flight, and the seconds until they turn the other way; 0 is never.</summary>
    public float curl;

    public float timeToCurlBack;

    private float side = -1;
    private float turnNow = 1;
    private int firstOfGap;
    private int inVolley = 1;

    /// <summary>How many of its bullets fly at the same time, more or less.</summary>
    public int ShotsInAir => Math.Max(numerOfBulletPerWave, mostBullets) * Math.Max(muzzles.Count, 1) * Math.Min(numWavePerShot, VolleysInAir);

    protected override float TimeBetweenWaves => timeDelayForEachWave / MathF.Max(speedOfBulletMultiplierByLevel, 0.1f);

    /// <summary>One bullet, now. The speed is that before any level.</summary>
    public BulletController Emit(Vector2 from, Vector2 direction, float speed)
    {
        var bullet = Load(from, direction, speed);
        Send(bullet, 1);
        return bullet;
    }

    /// <summary>The same, but somebody else sends it on its way.</summary>
    public BulletController Load(Vector2 from, Vector2 direction, float speed)
    {
        var bullet = CreateBullet(1, from, Angles.Of(direction) - 90);
        bullet.speed = speed * speedOfBulletMultiplierByLevel;
        return bullet;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        canAddBulletToSaveList = true;
    }

    protected override void BeginShooting()
    {
        side = changesSides ? -side : 1;
        turnNow = whoShot is IBossController { numPhase: > 1 } boss ? float.Lerp(1, turnLate, (boss.phase - 1f) / (boss.numPhase - 1)) : 1;
    }

    protected override void BeginWave(int wave)
    {
        inVolley = mostBullets > 0 && whoShot is IBossController boss ? (int)boss.ByDamage(numerOfBulletPerWave, mostBullets + 0.5f) : numerOfBulletPerWave;
        if (wave > 0 && aimsAnew)
            SetUpOrientate();
        // Near enough to the last one that nobody has to hurry.
        if (gap > 0)
            firstOfGap = wave == 0 ? World.Random.Range(0, inVolley) : firstOfGap + (World.Random.Chance(0.5f) ? gap : -gap);
    }

    protected override int BulletsInWave(int wave) => inVolley * Math.Max(muzzles.Count, 1);

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        int place = index % inVolley, muzzle = index / inVolley;
        int fromGap = ((place - firstOfGap) % inVolley + inVolley) % inVolley;
        if (fromGap < gap)
            return;
        float way = numWavePerShot > 1 ? MathF.Min(wave / (numWavePerShot - 1f) / shareToTurn, 1) : 0;
        float sideOfMuzzle = muzzle % 2 == 0 ? side : -side;
        float heading = Object.Rotation + sideOfMuzzle * turnNow * float.Lerp(turn.X, turn.Y, Ease.Smooth.At(way))
            + dDegree * (place - (inVolley - 1) / 2f + (fillsGaps && wave % 2 == 1 ? 0.5f : 0));
        var bullet = CreateBullet(index, muzzles.Count > 0 ? muzzles[muzzle].Position : Object.Position, heading);
        bullet.speed += speedStep * wave * speedOfBulletMultiplierByLevel;
        Send(bullet, sideOfMuzzle);
    }

    private void Send(BulletController bullet, float side)
    {
        if (curl != 0)
            bullet.SetUpCurl(side * curl * speedOfBulletMultiplierByLevel, timeToCurlBack / speedOfBulletMultiplierByLevel);
        else
            bullet.SetUpMove();
    }
}
