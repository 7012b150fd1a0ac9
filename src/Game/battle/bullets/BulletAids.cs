using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Marks where something will land, or whom it will hit.</summary>
public class CrosshairTargetController : Component
{
    private const float TimeToZoomIn = 0.5f;
    private const float FirstScale = 6;
    private const float FirstAngle = 35;

    /// <summary>It rushes in from far; otherwise it is there at once.</summary>
    public bool zoomsIn = true;

    // It pulses between the two sizes, with so many seconds for each way.
    public float scaleInFactor = 0.85f;
    public float scaleOutFactor = 1;
    public float scaleInTime = 0.25f;
    public float scaleOutTime = 0.25f;

    public Sprite sprite;

    private SceneObject? transformToFollow;
    private Vector2 offset;
    [NotCopied] private Action pulse;

    public void SetTransformToFollow(SceneObject? followed) => transformToFollow = followed;

    /// <summary>From whom it follows.</summary>
    public void SetOffset(Vector2 offset) => this.offset = offset;

    public void Activate(bool enable)
    {
        Tween.KillAll(Object);
        Object.Active = enable;
        if (!enable)
            return;
        Follow();
        if (!zoomsIn)
        {
            Pulse();
            return;
        }
        Object.LocalScale = new(FirstScale);
        Object.LocalRotation = FirstAngle;
        sprite.Color = sprite.Color with { A = 0 };
        Tween.Fade(sprite, 1, TimeToZoomIn);
        Tween.RotateLocal(Object, 0, TimeToZoomIn);
        Tween.Scale(Object, scaleOutFactor, TimeToZoomIn).OnComplete(pulse ??= Pulse);
    }

    protected override void OnFrame() => Follow();

    private void Follow()
    {
        if (transformToFollow.IsThere())
            Object.Position = transformToFollow.Position + offset;
    }

    private void Pulse()
    {
        Object.LocalScale = new(scaleOutFactor);
        Tween.Sequence().Append(Tween.Scale(Object, scaleInFactor, scaleInTime)).Append(Tween.Scale(Object, scaleOutFactor, scaleOutTime)).Loop().LinkTo(Object);
    }
}

/// <summary>On a heavy shot: it thunders on its way, again and again.</summary>
public class BulletRumble : Component
{
    public float delayTimeExplosion = 0.45f;
    public AudioClip explodeSfx;

    // The view shakes for so many tenths of a second, by so many units.
    public float shakeTime = 0.5f;
    public float shakeIntensity = 0.2f;

    private float left;

    protected override void OnSpawned() => left = delayTimeExplosion;

    protected override void OnFrame()
    {
        if ((left -= Time.Delta) > 0)
            return;
        left += delayTimeExplosion;
        AudioManager.PlaySound(explodeSfx);
        GamePlayManager.instance?.shakeController?.SetUpShakeWorldPoint(shakeTime, shakeIntensity);
    }
}

/// <summary>Arms of a spiral that grows evenly: ways for bullets and heads.</summary>
public class ArchimedesSpiralPoints : Component
{
    private const float StepOfAngle = 5;

    public int numSpirals = 3;

    /// <summary>Units that the radius grows with a radian.</summary>
    public float A = 1;

    public float max_r = 5;

    /// <summary>It turns the other way.</summary>
    public bool isOpposite;

    /// <summary>Degrees between two arms.</summary>
    public float dStart => 360f / numSpirals;

    public List<Vector2> GetSpiralPoints(Vector2 center, float angle_offset, List<Vector2> points) => Arm(points, center, A, max_r, angle_offset, isOpposite);

    /// <summary>From the centre to the first point beyond the radius; none without growth or radius.</summary>
    public static List<Vector2> Arm(List<Vector2> points, Vector2 center, float growth, float most, float firstAngle, bool isOpposite = false)
    {
        points.Clear();
        if (growth <= 0 || most <= 0)
            return points;
        float radius = 0;
        for (float angle = 0; radius <= most; angle += StepOfAngle)
        {
            radius = growth * angle * MathF.PI / 180;
            points.Add(center + Angles.Direction(firstAngle + (isOpposite ? -angle : angle)) * radius);
        }
        return points;
    }
}

/// <summary>
/// Falls like a seed, harmless, grows where it lands and hurts there for a while, then withers. A clip "Grow" and one "Destroy"
/// do it; without them it swells and shrinks.
/// </summary>
public class PoisonuosMushroomController : PulseAmmoController
{
    private const float TimeToWither = 0.3f;

    /// <summary>Seconds from the landing to the end.</summary>
    public float selfDestructionTime = 3;

    /// <summary>Units that it may land beside its destination.</summary>
    public float scatter = 1;

    public Animator? animator;

    /// <summary>One is drawn for each.</summary>
    public List<Picture> variations = [];

    private Vector2 fullScale;
    private float left;
    private bool hasGrown;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        (hasGrown, left, fullScale) = (false, selfDestructionTime, Object.LocalScale);
        if (variations.Count > 0)
            mySprite?.Picture = World.Random.Pick(variations).In(bulletInfo.valueDetail.element.Palette());
        destination.X += World.Random.Range(-scatter, scatter);
        bulletInfo.mainCollider.Enabled = false;
        Object.LocalScale = fullScale * 0.35f;
        base.SetUpMove(ease);
    }

    protected override void EndFlight()
    {
        hasGrown = true;
        bulletInfo.mainCollider.Enabled = true;
        Object.Rotation = 0;
        if (animator != null)
            animator.Trigger("Grow");
        Tween.Scale(Object, fullScale, TimeToWither).Eased(Ease.OutBack);
    }

    protected override void Fly(float delta)
    {
        if (!hasGrown)
            return;
        float before = left;
        left -= delta;
        if (before > TimeToWither && left <= TimeToWither)
        {
            if (animator != null)
                animator.Trigger("Destroy");
            Tween.Scale(Object, 0, TimeToWither).Eased(Ease.InBack);
        }
        if (left <= 0)
            SelfDestruction();
    }
}

/// <summary>A blast out of which pieces fly when it is over.</summary>
public class Pet69ExplosionController : ExplosionController
{
    public Template bulletPrefab;

    /// <summary>Degrees of the first, and between two.</summary>
    public float startAngle = 60;

    public float dDegree = 30;
    public int numberOfBullet = 5;
    public float speedOfBullet = 5;
    public float rangeShot = 2;

    /// <summary>Share of the blast's damage that each hit of a piece does.</summary>
    public float damageRatio = 1;

    public override void SelfDestruction()
    {
        if (Object.ActiveInScene)
            Scatter();
        base.SelfDestruction();
    }

    private void Scatter()
    {
        for (int i = 0; i < numberOfBullet; i++)
        {
            float heading = startAngle - dDegree * i;
            var piece = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(bulletPrefab, Object.Position, heading);
            piece.Install(bulletInfo, Object.Position + Angles.Rotate(new(0, rangeShot), heading));
            piece.bulletInfo.SetRatioDamage(damageRatio);
            piece.bulletInfo.valueDetail.WeakenEffects(damageRatio);
            piece.speed = speedOfBullet;
            piece.SetUpMove();
        }
    }
}
