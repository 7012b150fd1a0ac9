using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rows of bullets side by side, straight ahead. Most guns are this one with other switches.</summary>
public class GunNormalController : GunController
{
    private const float JitterAside = 0.2f;
    private const float JitterAhead = 1;

    public enum StartOfRow
    {
        Muzzle,

        /// <summary>The middle of an edge of the view, outside of it.</summary>
        BelowView,

        AboveView,
    }

    /// <summary>Otherwise it aims anew for each bullet.</summary>
    public bool onlyOrientateOncePerShot;

    /// <summary>The bullets of a row touch; otherwise <see cref="dxPos"/> lies between them.</summary>
    public bool hasArrangeBySizeOfBullet = true;

    public float dxPos;

    /// <summary>Seconds from one bullet of a row to the next.</summary>
    public float dTime;

    public StartOfRow startOfRow;

    /// <summary>Units beyond the edge.</summary>
    public float offsetBullet = 0.5f;

    /// <summary>All leave from one point and fan out to the row's width, like threads.</summary>
    public bool fansOut;

    /// <summary>Every second one is its mirror image.</summary>
    public bool mirrorsEverySecond;

    /// <summary>Each bullet flies its own distance.</summary>
    public RandomValue? rangeShotRandom;

    /// <summary>Every so manieth bullet comes from another gun.</summary>
    public GunController? gunWithBigBullet;

    public int shootBigBulletAt;

    /// <summary>The next bullet has to wait until the last one is gone, and some seconds more; -1 is the pause between two turns.</summary>
    public bool oneAtATime;

    public float timeSpawn;

    /// <summary>Its one bullet ends with the shooting.</summary>
    public bool takesBulletBack;

    /// <summary>It asks its host for each turn (<see cref="callbackShot"/>) and waits for <see cref="triggerShot"/>.</summary>
    public bool waitsForHost;

    public Action callbackShot;
    private Vector2 size;
    private int numberOfBulletShooted;
    private bool hasAsked;
    [NotCopied] private Action<BulletController> load;

    /// <summary>The host's clip has come to the shot.</summary>
    public bool triggerShot { get; set; }

    /// <summary>Of a gun that has one at a time.</summary>
    public BulletController? bulletInPlay { get; protected set; }

    /// <summary>When it may send the next one.</summary>
    protected double loadedAt { get; set; }

    public override float currentRangeShot
    {
        get => rangeShotRandom is { max: > 0 } ? rangeShotRandom.Random() : base.currentRangeShot;
        set => base.currentRangeShot = value;
    }

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        base.Install(host, levelOfBullet, gunInfo);
        gunWithBigBullet?.Install(host, levelOfBullet, gunInfo);
    }

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        hasAsked = triggerShot = false;
        if (takesBulletBack)
            bulletInPlay?.SelfDestruction();
    }

    public override void ResetData()
    {
        base.ResetData();
        (bulletInPlay, loadedAt, hasAsked, triggerShot) = (null, 0, false, false);
    }

    protected override bool KeepsPace => oneAtATime || base.KeepsPace;

    protected override float TimeBetweenBullets => dTime;

    protected override bool IsReadyForBullet()
    {
        if (!base.IsReadyForBullet() || oneAtATime && (bulletInPlay is { Object.IsSpawned: true } || Time.Now < loadedAt))
            return false;
        if (!waitsForHost)
            return true;
        if (!hasAsked)
        {
            hasAsked = true;
            callbackShot?.Invoke();
        }
        return triggerShot;
    }

    protected override void BeginTurn()
    {
        size = SizeOfBullet();
        if (onlyOrientateOncePerShot)
            SetUpOrientate();
    }

    protected override void EndTurn() => hasAsked = triggerShot = false;

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (!onlyOrientateOncePerShot)
            SetUpOrientate();
        bool isBig = shootBigBulletAt > 0 && gunWithBigBullet != null && ++numberOfBulletShooted % shootBigBulletAt == 0;
        var bullet = CreateBullet(index + numerOfBulletPerWave * wave, PlaceInRow(index), Object.Rotation, isBig ? gunWithBigBullet! : this);
        if (fansOut)
            FanOut(bullet, index);
        if (mirrorsEverySecond && index % 2 == 1)
            bullet.Object.LocalScale *= new Vector2(-1, 1);
        if (oneAtATime)
        {
            bulletInPlay = bullet;
            bullet.callbackDestroyed = load ??= Load;
        }
        Send(bullet, ease);
    }

    private void Load(BulletController gone)
    {
        if (gone == bulletInPlay)
            (bulletInPlay, loadedAt) = (null, Time.Now + (timeSpawn < 0 ? timeDelayToShot / attackSpeedMultiplier : timeSpawn));
    }

    /// <summary>It lies at its place and has to move.</summary>
    protected virtual void Send(BulletController bullet, Ease ease) => bullet.SetUpMove(ease);

    protected Vector2 PlaceInRow(int index)
    {
        float aside = fansOut ? 0 : Aside(index);
        float edge = Constant.SizeOfCamera().Y / 2 + offsetBullet;
        return startOfRow switch
        {
            StartOfRow.BelowView => new(aside, -edge),
            StartOfRow.AboveView => new(aside, edge),
            _ => Object.Position + Angles.Rotate(new(aside, size.Y / 2), Object.Rotation),
        };
    }

    private float Aside(int index) => (hasArrangeBySizeOfBullet ? size.X : dxPos) * (index - (numerOfBulletPerWave - 1) / 2f);

    private void FanOut(BulletController bullet, int index)
    {
        var way = new Vector2(Aside(index) + World.Random.Range(-JitterAside, JitterAside), currentRangeShot + World.Random.Range(-JitterAhead, JitterAhead));
        bullet.SetDestination(bullet.Object.Position + Angles.Rotate(way, Object.Rotation));
        bullet.myCompass.Rotation = Angles.Of(bullet.destination - bullet.Object.Position) - 90;
    }
}

/// <summary>Its bullets do no harm themselves: where they touch an enemy, the real ones gather around him.</summary>
public class GunBubbleController : GunNormalController
{
    /// <summary>What it sends; the gun's own bullet is the real one.</summary>
    public Template HarmlessBulletPrefab;

    /// <summary>Turns a second.</summary>
    public float bulletRotationSpeed = 0.5f;

    private Template realBullet;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        base.Install(host, levelOfBullet, gunInfo);
        if (bulletPrefab != HarmlessBulletPrefab)
            (realBullet, bulletPrefab) = (bulletPrefab, HarmlessBulletPrefab);
    }

    /// <summary>An enemy that has enough of them lets the carrier fly on.</summary>
    public void OnTouchEnemy(BulletController carrier, IEnemyController enemy)
    {
        if (realBullet == null)
            return;
        var kind = realBullet.Prototype.Get<BulletHeldController>();
        BulletsHolder holder = kind!.burstsTogether ? enemy.Object.GetOrAdd<BubbleBulletsHolder>() : enemy.Object.GetOrAdd<OrbitBulletsHolder>();
        if (holder.Count >= kind.mostOnEnemy)
            return;
        if (holder.Count == 0)
            holder.rotationSpeed = bulletRotationSpeed;
        var place = carrier.Object.Position;
        carrier.SelfDestruction();
        var bullet = PoolOfBullets.Spawn<BulletHeldController>(realBullet, place, Object.Rotation, parentOfBullet);
        bullet.Object.LocalScale *= bulletScale;
        holder.AddNewBullet(bullet, this);
    }
}

/// <summary>Throws boomerangs that come back to it.</summary>
public class GunBoomerangController : GunNormalController
{
    /// <summary>The room in which it catches them.</summary>
    public MyCollider2D myCollider;

    protected override void Send(BulletController bullet, Ease ease)
    {
        (bullet as BoomerangController)?.SetUpReturnToGun(this);
        base.Send(bullet, ease);
    }
}

/// <summary>
/// Has one boomerang in play. It falls back down the view, and each gun of the squad of this kind may catch it and throw it
/// again, turned by the side from which it came.
/// </summary>
public class GunBoomerangType02Controller : GunBoomerangController
{
    /// <summary>Multiple of the angle at which it comes.</summary>
    public float angleMultiplier = 1;

    /// <summary>Degrees by which a catch turns it at most.</summary>
    public float widestTurn = 180;

    /// <summary>One that is in the air is nobody's then: the next start brings another.</summary>
    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        (bulletInPlay, loadedAt) = (null, 0);
    }

    /// <summary>It loads only while it may shoot.</summary>
    protected override void OnFrame()
    {
        if (!CheckLogicGamePlay.CanAttack(this))
            loadedAt += Time.Delta;
    }

    public void SetUpGetBulletBack(BoomerangController boomerang)
    {
        float side = Angles.Difference(0, Angles.Of(boomerang.Object.Position - Object.Position) - 90) * angleMultiplier;
        boomerang.SetUpContinueMove(Object.Rotation + Math.Clamp(side, -widestTurn, widestTurn), rangeShot);
    }
}
