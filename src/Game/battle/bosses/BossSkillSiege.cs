using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Its shots go round the ship like a chain of charms, close in a little, and then fly at it one after the other.</summary>
public class BossSkillSiege : BossSkillWithGuns
{
    /// <summary>From the boss into the ring.</summary>
    private const float TimeToJoin = 0.6f;

    /// <summary>How fast the ring follows the ship: less than the ship itself.</summary>
    private const float Following = 3;

    public int count = 8;
    public float radius = 2.1f;

    /// <summary>Degrees a second.</summary>
    public float spin = 75;

    /// <summary>Seconds until the first one leaves.</summary>
    public float circlingTime = 1.9f;

    public float timeBetweenReleases = 0.28f;

    /// <summary>Clips with which it lets them go, to the left and to the right of itself.</summary>
    public string leftTrigger = "ShotLeft";

    public string rightTrigger = "ShotRight";

    private readonly List<Held<BulletController>> ring = [];

    /// <summary>Degrees that each goes round the ship on its way into the ring: none flies through it.</summary>
    private readonly List<float> turns = [];

    private Vector2 centre;
    private float age;

    // Around whom it goes. When he is gone it stays there: on its way to somebody else it would sweep across the ship.
    private SceneObject? besieged;
    private int lifeOfBesieged;

    // From the ship to the boss when they left him, in degrees and units.
    private float from;
    private float far;

    public override void Install(IBossController boss)
    {
        base.Install(boss);
        ring.Clear();
    }

    public override IEnumerator Play()
    {
        var gun = (IGunOfBossController)guns[0];
        ShowCharge(gun);
        Sound(sfxCharge);
        yield return boss.Act(trigger);
        if (boss.transformPlayer is not { } ship)
            yield break;
        Sound(sfxShot);
        (centre, age, besieged, lifeOfBesieged) = (ship.Position, 0, ship, ship.LifeNumber);
        var toBoss = gun.Object.Position - centre;
        (from, far) = (Angles.Of(toBoss), toBoss.Length());
        float first = World.Random.Range(0f, 360f);
        turns.Clear();
        for (int i = 0; i < count; i++)
        {
            ring.Add(new(gun.Load(gun.Object.Position, -Vector2.UnitY, gun.speedOfBullet)));
            turns.Add(Angles.Difference(from, first + 360f / count * i));
        }
        yield return boss.WaitForSeconds(circlingTime);
        boss.Clips.Trigger(centre.X > boss.Object.Position.X ? rightTrigger : leftTrigger);
        while (ring.Count > 0)
        {
            LetGo();
            yield return boss.WaitForSeconds(timeBetweenReleases);
        }
        yield return boss.WaitForSeconds(0.5f);
    }

    public override void Stop()
    {
        base.Stop();
        // All at once nobody could dodge them.
        foreach (var held in ring)
        {
            if (held.Current is not { isInstalled: true } charm)
                continue;
            GamePlayManager.instance?.ShowFizzle(charm.Object.Position);
            charm.SelfDestruction();
        }
        ring.Clear();
    }

    protected override void OnFrame()
    {
        if (ring.Count == 0)
            return;
        age += Time.Delta;
        if (boss.transformPlayer is { } ship && ship == besieged && ship.LifeNumber == lifeOfBesieged)
            centre = Vector2.Lerp(centre, ship.Position, 1 - MathF.Exp(-Following * Time.Delta));
        float way = Ease.Smooth.At(MathF.Min(age / TimeToJoin, 1));
        for (int i = 0; i < ring.Count; i++)
        {
            if (ring[i].Current is not { isInstalled: true } charm)
                continue;
            int place = count - ring.Count + i;
            charm.Object.Position = centre + Angles.Direction(from + turns[place] * way + spin * age) * float.Lerp(far, radius, way);
        }
    }

    /// <summary>The first one: where the ship is now.</summary>
    private void LetGo()
    {
        var charm = ring[0].Current;
        ring.RemoveAt(0);
        if (charm is not { isInstalled: true })
            return;
        var way = boss.DirectionToShip(charm.Object.Position);
        charm.Object.Rotation = Angles.Of(way) - 90;
        charm.SetDestination(charm.Object.Position + way * guns[0].currentRangeShot);
        charm.SetUpMove();
    }
}
