using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How the bullets of a particle gun look and fly.</summary>
public class GunBullet
{
    /// <summary>Taken in the colours of the gun's element.</summary>
    public Picture? picture;

    /// <summary>In its place for the first and the last shot of a series, which is a beam.</summary>
    public Picture head, tail;

    /// <summary>Of the picture's size, drawn for each shot.</summary>
    public RandomValue size = new(1, 1);

    /// <summary>Of its size, at the muzzle and at the end of its life.</summary>
    public Vector2 grows = Vector2.One;

    /// <summary>Seconds in which it comes out of the muzzle.</summary>
    public float emerges;

    /// <summary>It pales towards the end of its life.</summary>
    public bool fades;

    /// <summary>Degrees, for pictures that do not point up: 90 if their right side is ahead.</summary>
    public float turn;

    /// <summary>Degrees a second about itself; otherwise its nose follows its way.</summary>
    public float spins;

    /// <summary>Seconds of its way that glow behind it.</summary>
    public float trail;

    /// <summary>Degrees to both sides, drawn for each shot.</summary>
    public float spread;

    /// <summary>Units a second.</summary>
    public float speed = 14;

    /// <summary>Added to the speed each second, along the flight.</summary>
    public float boost;

    /// <summary>Pushes outwards, in units a second squared, drawn for each shot: each bends in its own way.</summary>
    public RandomValue drift;

    /// <summary>Pulls down, in units a second squared.</summary>
    public float gravity;

    /// <summary>Percent, for all that it hits from the first on that it meets while it hardly climbs any more.</summary>
    public float criticalWhenFalling;

    /// <summary>Units to both sides of its way, and how often a second.</summary>
    public float sway;

    public float swaysPerSecond = 2;

    /// <summary>Degrees to both sides: it flies in straight legs, as often as it would sway.</summary>
    public float zigzag;

    /// <summary>Degrees a second by which its way bends; less and less, so that it runs along the arm of a spiral.</summary>
    public float curl;

    /// <summary>A way that is drawn: points from the muzzle on, upwards is ahead; and the seconds for all of it.</summary>
    public Vector2[] path = [];

    /// <summary>Its way is the arm of a spiral: units that it winds outwards with a radian, and how far.</summary>
    public Vector2 spiral;

    public float timeOfPath = 1.2f;

    /// <summary>The whole way moves with the gun.</summary>
    public bool fliesAlong;

    /// <summary>Side walls that turn it back.</summary>
    public int bounces;

    /// <summary>Enemies to which it jumps from the one that it hit.</summary>
    public int leaps;

    /// <summary>Seconds; without them it flies until it is off the screen.</summary>
    public RandomValue life;

    /// <summary>Degrees a second in which it turns after the nearest enemy, and the seconds until it begins to.</summary>
    public float turnSpeed;

    public float turnsAfter;

    /// <summary>All of a volley turn after the enemy that was nearest to the gun.</summary>
    public bool huntsTogether;

    /// <summary>It flies through those that it hits.</summary>
    public bool pierces;

    /// <summary>Of its strength, that is left after each hit.</summary>
    public float keeps = 0.6f;

    /// <summary>Only this blast hurts, not the bullet itself.</summary>
    public Template explosion;

    /// <summary>Besides its hit: opens around whomever it hits, for everybody there, with a share of its damage.</summary>
    public Template snare;

    public float snareRatio = 0.3f;

    /// <summary>One shot in so many hurts, as much as all of them, and is larger; the others only slow, burn and push.</summary>
    public int pulse = 1;

    /// <summary>What it breaks into.</summary>
    public GunBurst burst;

    /// <summary>In place of the gun's own, if it has a time.</summary>
    public KnockBackInfo knockBack = new();

    /// <summary>Seconds for which whoever is hit is slow or burns, in place of the gun's own.</summary>
    public float slows, burns;

    /// <summary>Percent.</summary>
    public float slowsBy = BulletValueDetail.PercentOfSlowShots;

    /// <summary>A mist: its small slows add up as long as somebody stands in it.</summary>
    public bool slowsAgain;

    /// <summary>Of an enemy's gun: what it does to the ship besides its damage.</summary>
    public StatusEffectCast effect;

    /// <summary>Only that effect, no damage; without one it flies through everything.</summary>
    public bool isHarmless;

    public bool HasWay => path.Length > 0 || spiral != default;

    /// <summary>Something has to be done for it in each frame.</summary>
    public bool IsSteered => HasWay || turnSpeed > 0 || zigzag != 0 || curl != 0 || bounces > 0 || leaps > 0 || fades || grows != Vector2.One || emerges > 0 || burst is { every: > 0 };

    /// <summary>The same, but it sways to the other side.</summary>
    public GunBullet Twin()
    {
        var twin = (GunBullet)MemberwiseClone();
        twin.sway = -sway;
        return twin;
    }

    private Spline line;

    /// <summary>A place on the drawn way, from 0 at its beginning to 1.</summary>
    public Vector2 OnPath(float share)
    {
        if (line == null)
        {
            line = new();
            if (spiral == default)
                line.Set([Vector2.Zero, .. path], SplineKind.CatmullRom);
            else
                line.Set([.. ArchimedesSpiralPoints.Arm([], default, spiral.X, spiral.Y, firstAngle: 90)], SplineKind.Linear);
        }
        return line.At(share);
    }
}

/// <summary>The pieces of a bullet that has ended, or that fly out of whomever it hits.</summary>
public class GunBurst
{
    public GunBullet bullet = new();
    public int count = 6;

    /// <summary>Pieces that each level of the gun adds; together they are worth as much.</summary>
    public int more;

    /// <summary>Units from the middle at which they begin, each on its way, and units above it.</summary>
    public float beside, above;

    /// <summary>Degrees over which they spread, ahead of the bullet; 360 is all around.</summary>
    public float arc = 360;

    /// <summary>Of the bullet's damage, for each piece.</summary>
    public float damageRatio = 0.2f;

    /// <summary>With each hit; otherwise only where the bullet ends, hit or not.</summary>
    public bool withEachHit;

    /// <summary>Seconds: on its way, again and again, and not at its end.</summary>
    public float every;

    /// <summary>With each level of the gun it leaves this share of them more, and each is worth less.</summary>
    public float denser;

    /// <summary>Where the bullet breaks.</summary>
    public AudioClip sound;

    /// <summary>Their way is told from the screen, not from the bullet's.</summary>
    public bool isLevel;
}
