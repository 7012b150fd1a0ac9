using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Bursts where it lands, and when its time is up. Its shot has to be one that explodes; an enemy on its way sets it off as
/// well. It can be thrown in an arc, and grow on its way.
/// </summary>
public class BulletBombController : BulletController
{
    /// <summary>Units that it may land beside its destination.</summary>
    public float scatter = 1;

    /// <summary>Thrown: it grows to this size at the top of its way, and back.</summary>
    public float scaleAtTop = 1;

    /// <summary>Seconds in which it grows from nothing.</summary>
    public float scaleTime;

    public float shakeTime;
    public float shakeIntensity = 0.2f;

    /// <summary>Lies where it will come down as long as it flies.</summary>
    public Template? mark;

    /// <summary>Units a second squared.</summary>
    private const float Gravity = 9.8f;

    private Held<EffectController> marked;
    private Vector2 fullScale;
    private Vector2 start;

    /// <summary>It comes down where it should, even if its way leads over the edge of the view.</summary>
    public BulletBombController() => autoDestroyWhenOutOfCamera = false;

    public override void ResetData()
    {
        base.ResetData();
        marked.Current?.SelfDestruction();
        marked = default;
    }

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        destination.X += World.Random.Range(-scatter, scatter);
        if (mark != null && isInstalled)
            Mark();
        base.SetUpMove(ease);
    }

    /// <summary>
    /// Thrown like a stone: the steeper the angle, the longer it is in the air. With a multiplier of 2 it is a throw that just
    /// reaches the place.
    /// </summary>
    public void StartThrowingProjectile(Vector2 from, Vector2 to, float angle, float velocityMultiplier)
    {
        float force = MathF.Sqrt(Vector2.Distance(from, to) * Gravity / MathF.Max(MathF.Sin(float.DegreesToRadians(velocityMultiplier * angle)), 0.01f));
        speed = force * MathF.Cos(float.DegreesToRadians(angle));
        Object.Position = from;
        SetDestination(to);
        SetUpMove();
    }

    protected override bool BeginMove()
    {
        if (!base.BeginMove())
            return false;
        (fullScale, start) = (Object.LocalScale, Object.Position);
        if (scaleTime > 0)
        {
            Object.LocalScale = Vector2.Zero;
            Tween.Scale(Object, fullScale, scaleTime);
        }
        return true;
    }

    protected override void Fly(float delta)
    {
        base.Fly(delta);
        if (scaleAtTop == 1 || state != State.move)
            return;
        float share = Vector2.Distance(start, Object.Position) / MathF.Max(Vector2.Distance(start, destination), 0.01f);
        Object.LocalScale = fullScale * (1 + (scaleAtTop - 1) * 4 * share * (1 - share));
    }

    protected override void EndFlight() => Burst();

    protected override void EndByAge() => Burst();

    private void Mark()
    {
        if (GamePlayManager.instance?.effectManager?.CreateEffect(mark, destination) is not { } sign)
            return;
        marked = new(sign);
        if (sign.Get<Sprite>() is { } look)
            look.Palette = bulletInfo.valueDetail.element.Palette();
    }

    private void Burst()
    {
        Explode();
        if (shakeTime > 0)
            GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(shakeTime, shakeIntensity);
        SelfDestruction();
    }
}

/// <summary>Skips over the field like a stone over water: where it touches down it bursts, at the end with more.</summary>
public class StoneSkippingBullet : BulletController
{
    /// <summary>Of its pace and its size at the top of a hop.</summary>
    private const float AtTouch = 0.2f;

    /// <summary>With each touch.</summary>
    private const float GrowthOfExplosion = 0.1f;

    /// <summary>Units below the upper edge, where it touches down last if its way leads further: nobody would see that one, or be hit.</summary>
    private const float BelowEdge = 0.5f;

    public int hops = 4;
    public float scaleAtTop = 1.35f;

    /// <summary>Units that each hop leads aside, in turn; the mirror image for every second bullet.</summary>
    public float aside;

    /// <summary>Size of the last of several explosions, as a multiple of the first one's.</summary>
    public float growthOfLastExplosion = 2;

    /// <summary>Share of the others' damage that it does: it reaches many.</summary>
    public float damageOfLastExplosion = 0.4f;

    /// <summary>They fly as two mirror images that touch down in one place: only the first of them bursts.</summary>
    public bool inPairs;

    /// <summary>Shown where the stone touches down.</summary>
    public Template ripple;

    private Vector2 fullScale;
    private Vector2 start;
    private float share;
    private int touched;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        (fullScale, start, share, touched) = (Object.LocalScale, Object.Position, 0, 0);
        float highest = Constant.CameraTopRight().Y - BelowEdge;
        if (start.Y < highest && destination.Y > highest)
            SetDestination(destination with { Y = highest });
        // Only its blasts hit or miss.
        bulletInfo.callbackShotMiss = null;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        var way = destination - start;
        // Slow and small where it touches down, fast and large at the top of each hop.
        share = MathF.Min(share + speed * 2 * ShareOfTop(share * hops % 1) * delta / MathF.Max(way.Length(), 0.1f), 1);
        float hop = share * hops, inHop = hop % 1;
        float side = (touched + indexOfBullet) % 2 == 0 ? 1 : -1;
        Object.Position = start + way * share + new Vector2(side * aside * MathF.Sin(MathF.PI * inHop), 0);
        Object.LocalScale = fullScale * (scaleAtTop * ShareOfTop(inHop));
        if ((int)(hop + 0.001f) <= touched)
            return;
        touched++;
        if (!inPairs || indexOfBullet % 2 == 0)
            TouchDown();
        if (touched >= hops)
            SelfDestruction();
    }

    private void TouchDown()
    {
        if (ripple != null)
            GamePlayManager.instance?.effectManager?.CreateEffect(ripple, Object.Position);
        bool isGreatest = touched >= hops && hops > 1;
        float growth = isGreatest ? growthOfLastExplosion : 1 + GrowthOfExplosion * (touched - 1);
        if (isGreatest)
            bulletInfo.valueDetail.damageBasic *= damageOfLastExplosion;
        HitEffects.Explode(explosionBonus, bulletInfo, Object.Position, explosionBonusCustomScale * growth);
        bulletInfo.hasSetCritical = false;
    }

    private static float ShareOfTop(float inHop) => AtTouch + 2 * (1 - AtTouch) * MathF.Min(inHop, 1 - inHop);
}

/// <summary>Bursts however it ends, then shrinks away.</summary>
public class BulletDarkHoleController : BulletController
{
    private const float TimeToFade = 0.2f;

    private bool isEnding;

    /// <summary>Only once: whoever it hits asks for the blast, and so does its end.</summary>
    public override void AddEffectExplode(IBulletInfo shot, SceneObject? target, Vector2 posOfHit)
    {
        bulletInfo.callbackCreateExplosion = null;
        base.AddEffectExplode(shot, target, posOfHit);
    }

    public override void SelfDestruction()
    {
        if (isEnding || !Object.ActiveInScene)
            return;
        isEnding = true;
        state = State.none;
        bulletInfo.mainCollider.Enabled = false;
        Explode();
        Tween.KillAll(Object);
        Tween.Scale(Object, 0, TimeToFade).Eased(Ease.InSine).OnComplete(base.SelfDestruction);
    }

    public override void ResetData()
    {
        base.ResetData();
        isEnding = false;
    }
}

/// <summary>A well that grows on its way and holds the enemies that it meets; it ends below the upper edge.</summary>
public class GravityBulletController : BulletController
{
    private const float ScaleAtEnd = 3;

    public GravityInfo gravityInfo;
    public Template effDestroy;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!isInstalled || state == State.move)
            return;
        gravityInfo.canMagnet = true;
        base.SetUpMove(ease);
        if (speed > 0)
            Tween.Scale(Object, Object.LocalScale * ScaleAtEnd, Vector2.Distance(Object.Position, destination) / speed);
    }

    public override void ResetData()
    {
        base.ResetData();
        if (gravityInfo != null)
            gravityInfo.canMagnet = false;
    }

    protected override void Fly(float delta)
    {
        base.Fly(delta);
        if (state != State.move || Object.Position.Y < Constant.sizeOfSceneGamePlay.Y / 2 - bodyInfo.sizeOnCamera.Y / 3)
            return;
        if (effDestroy != null)
            GamePlayManager.instance?.effectManager?.CreateEffect(effDestroy, Object.Position);
        SelfDestruction();
    }

    protected override void OnContactEnter(Collider other)
    {
        if (other.Owner<IEnemyController>() is { } enemy)
            enemy.SetUpGravitated(gravityInfo);
    }
}

/// <summary>
/// Strikes the first enemy that it touches, rides on it and draws the others to it, until that one falls. Its colliders have
/// no tag: what they do to enemies is up to this.
/// </summary>
public class ElectrifiedBulletController : BulletController
{
    private const float TimeBetweenPulls = 0.5f;

    public GravityInfo gravityInfo;
    public Collider myNormalCollider;
    public Collider myMagnetCollider;

    /// <summary>Seconds that it draws; -1 is as long as the struck one lives.</summary>
    public float selfDestructionTime = -1;

    private Held<IEnemyController> struck;
    private double nextPull;
    private float magnetLeft;
    private bool isMagnet;

    public override void ResetData()
    {
        base.ResetData();
        (struck, isMagnet, nextPull) = (default, false, 0);
        gravityInfo.canMagnet = myMagnetCollider.Enabled = false;
        myNormalCollider.Enabled = true;
    }

    protected override void OnContactEnter(Collider other) => Touch(other);

    protected override void OnContactStay(Collider other)
    {
        if (!isMagnet || Time.Now < nextPull)
            return;
        nextPull = Time.Now + TimeBetweenPulls;
        Touch(other);
    }

    protected override void Fly(float delta)
    {
        if (!isMagnet)
        {
            base.Fly(delta);
            return;
        }
        if (selfDestructionTime >= 0)
            magnetLeft -= delta;
        if (magnetLeft >= 0 && struck.Current is { IsFighting: true } enemy && enemy.Object.IsThere())
            Object.Position = enemy.bodyCentre;
        else
            SelfDestruction();
    }

    private void Touch(Collider other)
    {
        if (!isInstalled || other.Owner<IEnemyController>() is not { } enemy)
            return;
        if (isMagnet)
        {
            if (enemy != struck.Current)
                enemy.SetUpGravitated(gravityInfo);
            return;
        }
        if (!enemy.IsTarget)
        {
            // Nobody to ride on: walls, shells.
            enemy.SetUpHit(bulletInfo, Object.Position);
            SelfDestruction();
            return;
        }
        (isMagnet, struck, magnetLeft) = (true, new(enemy), MathF.Max(selfDestructionTime, 0));
        Tween.KillAll(Object);
        myNormalCollider.Enabled = false;
        myMagnetCollider.Enabled = gravityInfo.canMagnet = true;
        bulletInfo.canPenetrated = true;
        enemy.SetUpHit(bulletInfo, Object.Position);
    }
}
