using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The levels of a particle gun. Past the last one comes the super level for a while.</summary>
public class DOStraightGun : DataAsset
{
    public const int NormalLevels = 5;

    /// <summary>What all barrels send that have no bullet of their own.</summary>
    public GunBullet bullet = new();

    /// <summary>A level is a row of barrels.</summary>
    public List<List<DOStraightGunElement>> listLevel = [];

    public List<DOStraightGunElement> listGunSuperLevel = [];

    /// <summary>Seconds.</summary>
    public float timeSuper = GamePlayManager.GeneralOverClockTime;

    /// <summary>Seconds, drawn before and after each shot: a gun that stutters.</summary>
    public RandomValue randomDelayTimeShot = new();

    /// <summary>What would end a battle, or a player's patience.</summary>
    public override IEnumerable<string> Problems()
    {
        if (listLevel.Count != NormalLevels)
            yield return $"has {listLevel.Count} levels in place of {NormalLevels}";
        foreach (var (name, barrels) in listLevel.Select((level, i) => ($"level {i + 1}", level)).Append(("the super level", listGunSuperLevel)))
        {
            if (barrels.Count == 0)
                yield return $"has no barrel at {name}";
            if (barrels.Any(barrel => barrel.shotSpeedRatio <= 0 || (barrel.bullet ?? bullet).speed <= 0))
                yield return $"has a barrel without speed at {name}";
            if (barrels.Any(barrel => (barrel.bullet ?? bullet).picture == null))
                yield return $"has a bullet without a picture at {name}";
        }
    }
}

/// <summary>One barrel: where it sits and how often it fires. Angles are degrees from straight ahead, positive to the right.</summary>
public class DOStraightGunElement
{
    /// <summary>Of the gun's damage.</summary>
    public float damageRatio = 1;

    /// <summary>Of the gun's rate.</summary>
    public float shotSpeedRatio = 1;

    public Vector2 gunPosition;

    /// <summary>There is another one at the left, its mirror image.</summary>
    public bool mirrored;

    public float rotation;

    /// <summary>Seconds after the others: barrels can take turns.</summary>
    public float delayTime;

    public GunBullet bullet;
}

/// <summary>How the bullets of a particle gun look and fly.</summary>
public class GunBullet
{
    /// <summary>Taken in the colours of the gun's element.</summary>
    public Picture picture;

    /// <summary>Of the picture's size, drawn for each shot.</summary>
    public RandomValue size = new(1, 1);

    /// <summary>Degrees to both sides, drawn for each shot.</summary>
    public float spread;

    /// <summary>Units a second.</summary>
    public float speed = 14;

    /// <summary>Added to the speed each second, along the flight.</summary>
    public float boost;

    /// <summary>Pulls down, in units a second squared.</summary>
    public float gravity;

    /// <summary>Percent, for each hit while it hardly climbs any more.</summary>
    public float criticalWhenFalling;

    /// <summary>Units to both sides of its way, and how often a second.</summary>
    public float sway;

    public float swaysPerSecond = 2;

    /// <summary>Seconds; without them it flies until it is off the screen.</summary>
    public RandomValue life;

    /// <summary>Degrees a second in which it turns after the nearest enemy.</summary>
    public float turnSpeed;

    /// <summary>It flies through those that it hits.</summary>
    public bool pierces;

    /// <summary>Only this blast hurts, not the bullet itself.</summary>
    public Template explosion;

    /// <summary>In place of the gun's own, if it has a time.</summary>
    public KnockBackInfo knockBack = new();

    /// <summary>Of an enemy's gun: what it does to the ship besides its damage.</summary>
    public StatusEffectCast effect;

    /// <summary>Only that effect, no damage.</summary>
    public bool isHarmless;
}
