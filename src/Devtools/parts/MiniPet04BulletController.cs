using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A shot of small helpers that can play any of their roles.</summary>
public sealed class MiniPet04BulletController : BulletController
{
    public enum Role
    {
        /// <summary>Straight to its destination.</summary>
        Lightning,

        /// <summary>Round its host, and with each hit a web opens.</summary>
        Sword,

        /// <summary>Upwards, from side to side.</summary>
        Weave,

        /// <summary>To a place, where it shows its hit.</summary>
        Strike,
    }

    private const float SizeOfWeave = 0.4f;

    public Role currentActiveGun;
    public SceneObject? host;

    /// <summary>What opens where a sword hits.</summary>
    public Template? explosionEffect;

    /// <summary>Units, and degrees a second.</summary>
    public float distanceOffset = 2;

    public float rotateSpeedGun4 = 200;

    /// <summary>Degrees from which a sword sets out.</summary>
    public float startAngle;

    /// <summary>Units from one side to the other, and how often a second it covers one.</summary>
    public float offsetMoveX = 4;

    public float rotateSpeed = 10;
    public Vector2 destinationHit;

    private float age;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (currentActiveGun == Role.Strike)
            SetDestination(destinationHit);
        if (currentActiveGun is Role.Lightning or Role.Strike)
        {
            base.SetUpMove(ease);
            return;
        }
        if (!BeginMove())
            return;
        age = 0;
        if (currentActiveGun == Role.Weave)
            Object.LocalScale = new(SizeOfWeave);
    }

    public override void AddEffectHit(SceneObject? target, Vector2 posOfHit, IEnemyController? enemy)
    {
        if (currentActiveGun == Role.Sword)
            GamePlayManager.instance?.explosionManager?.CreateExplosion(explosionEffect, posOfHit, bulletInfo);
        else
            base.AddEffectHit(target, posOfHit, enemy);
    }

    protected override void EndFlight()
    {
        if (currentActiveGun == Role.Strike)
            AddEffectHit(null, Object.Position, null);
        base.EndFlight();
    }

    protected override void Fly(float delta)
    {
        if (state != State.move || currentActiveGun is Role.Lightning or Role.Strike)
            return;
        age += delta;
        if (currentActiveGun == Role.Sword)
        {
            float at = startAngle + rotateSpeedGun4 * age;
            Object.Position = (host ?? Object.Parent!).Position + Angles.Direction(at) * distanceOffset;
            Object.Rotation = at - 90;
            return;
        }
        float way = age * rotateSpeed % (2 * offsetMoveX), aside = MathF.Min(way, 2 * offsetMoveX - way) - offsetMoveX / 2;
        Object.Position += new Vector2(aside, speed) * delta;
        Object.Rotation = -Angles.Of(new(speed, aside));
    }
}
