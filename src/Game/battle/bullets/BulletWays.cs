using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Flies straight along its nose and comes back from the sides of the view, each time as another shot if it likes.</summary>
public class BouncingBulletController : BulletController
{
    /// <summary>Share of its first damage that each bounce adds.</summary>
    public float damageRatioIncreasePerbouncing;

    public float speedMultiplierPerBouncing = 1;

    /// <summary>Share of its green and blue that each bounce takes away.</summary>
    public float glowPerBouncing;

    /// <summary>Share of its first size that each bounce adds.</summary>
    public float scaleIncreasePerBouncing;

    private float firstDamage;
    private Vector2 firstScale;

    public int bounces { get; private set; }

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        (firstDamage, firstScale, bounces) = (bulletInfo.valueDetail.damageBasic, Object.LocalScale, 0);
        Glow();
    }

    protected override void Fly(float delta)
    {
        if (state != State.move || styleMove == StyleMove.follow)
        {
            base.Fly(delta);
            return;
        }
        // One that was wiped away goes on shrinking.
        if (TurnAtSides() && !IsSpent)
            Bounce();
        Advance(speed * delta);
    }

    protected void Bounce()
    {
        bounces++;
        bulletInfo.valueDetail.damageBasic += firstDamage * damageRatioIncreasePerbouncing;
        speed *= speedMultiplierPerBouncing;
        Object.LocalScale = firstScale * (1 + scaleIncreasePerBouncing * bounces);
        Glow();
    }

    private void Glow()
    {
        float cold = MathF.Max(1 - glowPerBouncing * bounces, 0);
        if (mySprite != null)
            mySprite.Color = new(1, cold, cold);
    }
}

/// <summary>Swings to both sides of its way.</summary>
public class BulletControllerMoveSin : BulletController
{
    /// <summary>Units to each side.</summary>
    public float SinMagnitude = 0.4f;

    // Radians a second, drawn for each flight.
    public float MinSinFrequency = 6;
    public float MaxSinFrequency = 8;

    private float sinFrequency;
    private float swingTime;
    private float wayLeft;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        sinFrequency = World.Random.Range(MinSinFrequency, MaxSinFrequency);
        (swingTime, wayLeft) = (0, Vector2.Distance(Object.Position, destination));
        myCompass.Rotation = Angles.Of(destination - Object.Position) - 90;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move || styleMove == StyleMove.follow)
        {
            base.Fly(delta);
            return;
        }
        float before = MathF.Sin(swingTime * sinFrequency);
        swingTime += delta;
        var up = myCompass.Up;
        var right = new Vector2(up.Y, -up.X);
        Object.Position += up * (speed * delta) + right * (SinMagnitude * (MathF.Sin(swingTime * sinFrequency) - before));
        if ((wayLeft -= speed * delta) <= 0)
            EndFlight();
    }
}

/// <summary>Turns to its target, takes a run-up in which it grows, and shoots past it.</summary>
public class BulletController_Monster56 : BulletController
{
    /// <summary>Units beyond its destination.</summary>
    public float multiplyVector = 5;

    public SceneObject transSwordFish;
    public float scaleTime = 0.5f;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        var way = destination - Object.Position;
        if (isInstalled && way != default)
        {
            Object.Rotation = Angles.Of(way) - 90;
            destination += Vector2.Normalize(way) * multiplyVector;
        }
        base.SetUpMove(ease);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (transSwordFish == null)
            return;
        transSwordFish.LocalScale = Vector2.Zero;
        Tween.Scale(transSwordFish, 1, scaleTime).Eased(Ease.OutBack);
    }
}

/// <summary>Flies straight after turning through an angle.</summary>
public class FrozenRayController : BulletController
{
    /// <summary>Degrees, turned at the bullet's own turning speed.</summary>
    public float deltaRot;

    private float turned;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (BeginMove())
            turned = 0;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move || styleMove == StyleMove.follow)
        {
            base.Fly(delta);
            return;
        }
        if (turned < deltaRot)
        {
            myCompass.Rotation += rotSpeed * delta;
            turned += MathF.Abs(rotSpeed) * delta;
        }
        Advance(speed * delta);
    }
}

/// <summary>A missile: it leaves slowly, gathers speed and steers after its target.</summary>
public class HomingBulletController : BulletController
{
    /// <summary>Degrees to both sides within which it leaves.</summary>
    public float spread;

    public float originVelocty = 1;

    /// <summary>Units a second squared.</summary>
    public float originAcceleration = 8;

    public override void SetUpMove(Ease ease = Ease.Linear) => SetUpFollow(null);

    public override void SetUpFollow(SceneObject? target, float defaultAngle = -1)
    {
        if (!isInstalled || state == State.move)
            return;
        speed = originVelocty;
        myCompass.Rotation += World.Random.Range(-spread, spread);
        base.SetUpFollow(target, defaultAngle);
    }

    protected override void Fly(float delta)
    {
        if (state == State.move)
            speed += originAcceleration * delta;
        base.Fly(delta);
    }
}

/// <summary>Climbs, waits for a moment and leaves upwards; a saw that hurts whom it touches.</summary>
public class BulletChakram : PulseAmmoController
{
    public float waitTime = 1;

    /// <summary>Units of the first leg, and the speed of the second.</summary>
    public float distanceFront = 4;

    public float secondSpeed = 9;

    private float climbed;
    private float waited;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (BeginMove())
            climbed = waited = 0;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        if (climbed < distanceFront)
        {
            climbed += speed * delta;
            Advance(speed * delta);
        }
        else if ((waited += delta) > waitTime)
            Advance(secondSpeed * delta);
    }
}

/// <summary>Sweeps between the upper and the lower edge and drifts against its gun's own moves.</summary>
public class BulletOfPet98Controller : PulseAmmoController
{
    // Units a second.
    public float moveXSpeed = 3;
    public float moveYSpeed = 3;

    /// <summary>It drifts with its gun.</summary>
    public bool isOppositve;

    private Vector2 course;
    private float lastX;
    private bool isMirrored;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        // The drones on the two sides weave against each other.
        isMirrored = isOppositve != (bulletInfo.whoShot is IPetController { slotIndex: 1 });
        course = new(isMirrored ? -1 : 1, 1);
        lastX = bulletInfo.whichGun?.Object.Position.X ?? 0;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        if (bulletInfo.whichGun.Alive())
        {
            float x = bulletInfo.whichGun.Object.Position.X;
            if (x != lastX)
                course.X = x > lastX == isMirrored ? 1 : -1;
            lastX = x;
        }
        var edge = (Constant.SizeOfCamera() - bodyInfo.sizeOnCamera) / 2;
        var place = Object.Position;
        if (MathF.Abs(place.X) > edge.X)
            course.X = -MathF.Sign(place.X);
        if (MathF.Abs(place.Y) > edge.Y)
            course.Y = -MathF.Sign(place.Y);
        Object.Position += course * new Vector2(moveXSpeed, moveYSpeed) * delta;
    }
}

/// <summary>
/// Climbs in half turns, to one side and to the other in turn; the second of a pair is the mirror image of the first, and
/// each further pair climbs in longer ones. Only the first of a pair bursts where it arrives.
/// </summary>
public class ClimbingBullet : BulletController
{
    /// <summary>Units that a half turn leads aside, and up.</summary>
    public Vector2 radius = new(0.9f, 1.2f);

    /// <summary>Units that the half turns of the next pair are longer.</summary>
    public float increaseRange = 0.3f;

    public int numberOfTurns = 4;
    public float scaleOfExplosion = 1.6f;

    private Vector2 start;
    private float climbed;

    private float HeightOfTurn => radius.Y + increaseRange * (indexOfBullet / 2);

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (BeginMove())
            (start, climbed) = (Object.Position, 0);
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        climbed += speed * delta;
        float turns = MathF.Min(climbed / HeightOfTurn, numberOfTurns);
        float side = indexOfBullet % 2 == 0 ? 1 : -1;
        Object.Position = start + new Vector2(side * radius.X * MathF.Sin(MathF.PI * turns), turns * HeightOfTurn);
        if (turns < numberOfTurns)
            return;
        if (side > 0)
            HitEffects.Explode(explosionBonus, bulletInfo, Object.Position, scaleOfExplosion);
        SelfDestruction();
    }
}
