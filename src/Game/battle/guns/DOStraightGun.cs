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

    /// <summary>What the second and the third model of a ship add to each level.</summary>
    public List<List<DOStraightGunElement>> listEscort = [];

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
            if (barrels.Any(barrel => barrel.shots < 1 || barrel.size <= 0))
                yield return $"has a barrel without shots at {name}";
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

    /// <summary>Of the time between two shots of the first barrel, by which it fires after that: 0.5 is in the middle.</summary>
    public float share;

    /// <summary>Shots of a turn, one after the other, and the seconds between them.</summary>
    public int shots = 1;

    public float timeBetweenShots = 0.05f;

    /// <summary>Seconds between two turns, however fast the ship shoots: faster ones hit harder instead.</summary>
    public float leastPause;

    /// <summary>Each shot takes the rotation of any barrel of its level.</summary>
    public bool drawsRotation;

    /// <summary>Units to both sides: it takes all places of a row, in another order each time.</summary>
    public float strays;

    /// <summary>Of its bullet's size.</summary>
    public float size = 1;

    /// <summary>It sits below the middle of the lower edge, wherever the gun is.</summary>
    public bool fromBelow;

    /// <summary>It came with a grander ship and has no share in what the gun does with its shots.</summary>
    public bool isEscort;

    /// <summary>It sits on this pair of the gun's helpers, from 1; 0 is the gun itself.</summary>
    public int helper;

    /// <summary>All helpers have it, and fire one after the other.</summary>
    public bool helpersInTurn;

    public GunBullet? bullet;

    /// <summary>This barrel and its mirror image, each by itself.</summary>
    public IEnumerable<DOStraightGunElement> OneByOne()
    {
        for (int side = 1; side >= (mirrored ? -1 : 1); side -= 2)
        {
            var one = (DOStraightGunElement)MemberwiseClone();
            (one.gunPosition, one.rotation, one.mirrored, one.drawsRotation) = (gunPosition * new Vector2(side, 1), rotation * side, false, true);
            yield return one;
        }
    }

    /// <summary>The same barrel at another level.</summary>
    public DOStraightGunElement With(float damageRatio, float size)
    {
        var other = (DOStraightGunElement)MemberwiseClone();
        (other.damageRatio, other.size) = (damageRatio, this.size * size);
        return other;
    }
}
