using System.Numerics;
using System.Runtime.InteropServices;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Hurts whoever it touches again and again, as long as the touch lasts: beams, saws. Its collider has no tag, so that
/// enemies do not take the first touch for a hit of its own.
/// </summary>
public class PulseAmmoController : BulletController
{
    /// <summary>Draws in whom it touches.</summary>
    public GravityInfo? gravityInfo;

    /// <summary>Seconds for which whoever it touches is slow.</summary>
    public float slows;

    /// <summary>Percent by which it slows whom it touches.</summary>
    public float slowsBy = BulletValueDetail.PercentOfSlowShots;

    /// <summary>It belongs to its gun and stays when it ends.</summary>
    public bool notDespawn;

    /// <summary>Seconds between two hits on the same collider.</summary>
    public float timeBetweenHits = 0.1f;

    /// <summary>Seconds between two hit effects on the same collider.</summary>
    public float timeEffectHit = 0.3f;

    private readonly List<Touch> touches = [];

    protected override void Prepare(IGunController gun)
    {
        bulletInfo.canPenetrated = true;
        if (slows > 0)
            bulletInfo.valueDetail.Slow(slows, slowsBy);
        if (gravityInfo != null)
            gravityInfo.canMagnet = true;
    }

    public override void ResetData()
    {
        base.ResetData();
        touches.Clear();
    }

    /// <summary>A beam that something ends goes out with its gun.</summary>
    public override void SelfDestruction()
    {
        if (!notDespawn)
            base.SelfDestruction();
        else if (Object.ActiveInScene)
            bulletInfo.whichGun?.SetUpStopShot();
    }

    protected override void OnContactEnter(Collider other)
    {
        base.OnContactEnter(other);
        if (gravityInfo != null && other.Owner<IEnemyController>() is { } enemy)
            enemy.SetUpGravitated(gravityInfo);
    }

    protected override void OnContactExit(Collider other)
    {
        if (other.Owner<IEnemyController>() is { } enemy)
            bulletInfo.Leave(enemy);
    }

    protected override void OnContactStay(Collider other)
    {
        bool isObstacle = other.Object.Tag == Constant.tagObstacle;
        if (!isInstalled || !isObstacle && other.Object.Tag != Constant.tagEnemy || other.Owner<IEnemyController>() is not { } enemy)
            return;
        // However many pieces of a wall it goes through.
        ref var touch = ref TouchWith(isObstacle ? enemy.mainCollider ?? other : other);
        if (Time.Now < touch.NextHit)
            return;
        touch.NextHit = Time.Now + timeBetweenHits;
        bool showsHit = Time.Now >= touch.NextEffect;
        if (showsHit)
            touch.NextEffect = Time.Now + timeEffectHit;
        bulletInfo.callbackShowEffectHit = null;
        // A wall is hit where the beam enters it.
        var place = isObstacle ? Vector2.Clamp(Object.Position, other.Bounds.Min, other.Bounds.Max) : enemy.bodyCentre;
        enemy.isHitInVain = !enemy.canBeDamaged;
        if (!enemy.isHitInVain)
            enemy.SetUpHit(bulletInfo, place);
        if (showsHit)
            AddEffectHit(null, place, enemy);
        // Each hit has a critical roll of its own.
        bulletInfo.hasSetCritical = false;
    }

    /// <summary>Old touches make room for new ones.</summary>
    private ref Touch TouchWith(Collider other)
    {
        int free = -1;
        for (int i = 0; i < touches.Count; i++)
        {
            if (touches[i].Other == other)
                return ref CollectionsMarshal.AsSpan(touches)[i];
            if (touches[i].NextEffect < Time.Now - 1 && touches[i].NextHit < Time.Now)
                free = i;
        }
        if (free < 0)
        {
            free = touches.Count;
            touches.Add(default);
        }
        touches[free] = new() { Other = other };
        return ref CollectionsMarshal.AsSpan(touches)[free];
    }

    private struct Touch
    {
        public Collider Other;
        public double NextHit;
        public double NextEffect;
    }
}
