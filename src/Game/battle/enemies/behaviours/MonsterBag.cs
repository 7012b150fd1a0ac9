using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Keeps beside the ship, high above it. For a while it swallows all shots and its bag grows with them; then it shoots them
/// back, the larger the more it has had.
/// </summary>
public class MonsterBag : MonsterMover
{
    private const float GrowthOfFullBag = 0.4f;
    private const float Outside = 3.4f;

    public MonsterShooter shooter;
    public SceneObject bulletBag;
    public Template powerUpEffect;

    /// <summary>Units above the middle of the view where it stays.</summary>
    public RandomValue yPositionRange = new(1, 3);

    // Seconds at the base level.
    public float timeToDefend = 3;
    public float timeToAttack = 3.5f;

    public float BulletSizePrecentIncreasePerHit = 0.07f;
    public int maxHitReceived = 20;

    private int hitReceived;
    private bool isDefending;
    private float timeLeft;

    public override bool StandsFirm => isDefending;

    public override void Run()
    {
        base.Run();
        Object.Position = new(World.Random.Value > 0.5f ? Outside : -Outside, yPositionRange.Random());
        hitReceived = 0;
        Swell();
        Defend();
    }

    public override void Reset() => bulletBag.LocalScale = Vector2.One;

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (!isDefending || hitReceived >= maxHitReceived || monster.state != IEnemyController.State.attack)
            return;
        hitReceived++;
        GamePlayManager.instance?.effectManager?.CreateEffectPoolOfEnemy(powerUpEffect, place);
        Swell();
    }

    /// <summary>Special skills tear it open all the same.</summary>
    public override bool Absorbs(IBulletInfo shot) => isDefending && shot?.style != IBulletInfo.BulletStyle.skill;

    protected override void Move(float step)
    {
        if ((timeLeft -= monster.OwnDelta) <= 0)
        {
            if (isDefending)
                Attack();
            else
                Defend();
        }
        if (GamePlayManager.instance?.playerManager?.GetMount() is not { } ship)
            return;
        float way = ship.Position.X - Object.Position.X;
        Object.Position += new Vector2(Math.Clamp(way, -speed * step, speed * step), 0);
    }

    private void Defend()
    {
        isDefending = true;
        timeLeft = timeToDefend;
        shooter.Stop();
    }

    private void Attack()
    {
        isDefending = false;
        timeLeft = timeToAttack;
        foreach (var gun in shooter.guns)
            gun.bulletScale = 1 + BulletSizePrecentIncreasePerHit * hitReceived;
        shooter.StartShot();
    }

    private void Swell() => bulletBag.LocalScale = new(1 + GrowthOfFullBag * hitReceived / maxHitReceived);
}
