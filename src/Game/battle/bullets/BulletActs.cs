using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Splits on each hit into a fan of copies, for some generations. They pass through those that were hit before.</summary>
public class BulletAutoSunderController : BulletController
{
    public int numBulletClone = 2;

    /// <summary>Degrees between two copies.</summary>
    public float dDegreeSunder = 40;

    public int maxTimeSunder = 2;

    [NotCopied] private Action<SceneObject> sunder;

    public int countTimeSunder { get; private set; }

    protected override void Prepare(IGunController gun) => bulletInfo.callbackHitOfBullet = sunder ??= SetUpSunder;

    public override void Install(BulletController other, Vector2 destination)
    {
        if (isInstalled)
            return;
        base.Install(other, destination);
        bulletInfo.callbackHitOfBullet = sunder ??= SetUpSunder;
    }

    public override void ResetData()
    {
        base.ResetData();
        countTimeSunder = 0;
    }

    private void SetUpSunder(SceneObject target)
    {
        if (!isInstalled || countTimeSunder >= maxTimeSunder || Object.Template is not { } template)
            return;
        countTimeSunder++;
        float range = bulletInfo.whichGun?.currentRangeShot ?? 12;
        for (int i = 0; i < numBulletClone; i++)
        {
            float heading = myCompass.Rotation + dDegreeSunder * ((numBulletClone - 1) / 2f - i);
            var copy = Pools.Of(isBulletOfEnemy ? Constant.poolNameBulletsOfEnemy : Constant.poolNameBulletsOfPlayer)
                .Spawn<BulletAutoSunderController>(template, Object.Position, heading, Object.Parent);
            copy.Install(this, Object.Position + Angles.Rotate(new(0, range), heading));
            copy.bulletInfo.hasSetCritical = false;
            copy.countTimeSunder = countTimeSunder;
            copy.isBulletOfEnemy = isBulletOfEnemy;
            copy.SpareLike(this);
            if (target.Get<IEnemyController>() is { } enemy)
                copy.Spare(enemy);
            copy.SetUpMove();
        }
    }
}

/// <summary>Whom it kills may leave something behind.</summary>
public class BulletCreateItemController : BulletController
{
    /// <summary>Chance of a pickup from whom it kills, from 0 to 1.</summary>
    public float itemDropRate;

    public List<ItemTypeDrop> listItemCanDrop = [];
    public RandomValue numItemCanDrop = new(1, 1);

    [NotCopied] private Action<SceneObject> drop;

    protected override void Prepare(IGunController gun) => bulletInfo.callbackHitOfBullet = drop ??= CreateItemWhenKillTarget;

    private void CreateItemWhenKillTarget(SceneObject target)
    {
        if (target.Get<IEnemyController>() is not { IsOfBoss: false, hp: <= 0 } || listItemCanDrop.Count == 0 || World.Random.Value > itemDropRate)
            return;
        int count = World.Random.Range((int)numItemCanDrop.min, (int)numItemCanDrop.max + 1);
        if (count <= 0 || GamePlayManager.instance?.itemManager is not { } items)
            return;
        items.CreateItems(listItemCanDrop, count, Object.Position);
        if (bulletInfo.whoShot is IPetController { isPartner: false })
            GamePlayManager.instance.collectionInfo.coinDrakeGoldCount += count;
    }
}

/// <summary>Whom it kills may be replaced by a decoy.</summary>
public class BulletCreatePuppetController : BulletController
{
    public Template puppetPrefab;

    /// <summary>Chance of a decoy from whom it kills, from 0 to 1.</summary>
    public float createPuppetRate;

    public float timeLifeOfPuppet = 5;
    public int hpOfPuppet = 3;

    [NotCopied] private Action<SceneObject> replace;

    protected override void Prepare(IGunController gun) => bulletInfo.callbackHitOfBullet = replace ??= CreatePuppet;

    private void CreatePuppet(SceneObject target)
    {
        if (target.Get<IEnemyController>() is { IsOfBoss: false, hp: <= 0 } && World.Random.Value < createPuppetRate)
            PuppetController.SetOut(puppetPrefab, Object.Position, timeLifeOfPuppet, hpOfPuppet);
    }
}

/// <summary>Wipes the shots of enemies away. One that does not pierce is spent by the first, unless it keeps itself for enemies.</summary>
public class BulletDestroyBulletController : BulletController
{
    /// <summary>It goes on when it has met a shot. Then it does not burst bubbles, either.</summary>
    public bool outlastsShots;

    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag != Constant.tagBulletOfEnemy
            || other.Owner<IBulletController>() is not { bulletInfo: { style: not IBulletInfo.BulletStyle.Unknown and var style, callbackSelfDestruction: { } end } } shot
            || outlastsShots && style == IBulletInfo.BulletStyle.bubble)
            return;
        ShowEnd(shot);
        shot.Spend();
        end();
        if (bulletInfo.canPenetrated || outlastsShots)
            return;
        ShowEnd(this);
        SelfDestruction();
    }

    private static void ShowEnd(IBulletController shot) => GamePlayManager.instance?.ShowFizzle(shot.Object.Position);
}

/// <summary>Passes through some enemies and ends in the next.</summary>
public class BulletOfPet93Controller : BulletController
{
    public int numHitToTransform = 2;

    private int countHit;
    [NotCopied] private Action<SceneObject> count;

    protected override void Prepare(IGunController gun)
    {
        countHit = 0;
        bulletInfo.canPenetrated = true;
        // The enemy asks afterwards whether the shot goes on.
        bulletInfo.callbackHitOfBullet = count ??= _ => bulletInfo.canPenetrated = ++countHit <= numHitToTransform;
    }
}

/// <summary>Flies to its place and bursts into rays there, or on its way.</summary>
public class FrozenOrbController : BulletController
{
    public Template frozenRayPrefab;
    public int numFrozenRay = 5;
    public float speedOfFrozenRay = 6;
    public float rangeShot = 12;

    /// <summary>Degrees between two of its rays.</summary>
    public float dDegree = 15;

    /// <summary>The fan lies around its own heading; otherwise it begins straight up and turns to the right.</summary>
    public bool isCentred = true;

    /// <summary>The rays look for somebody.</summary>
    public bool shootsHoming;

    /// <summary>Seconds between bursts on its way; 0 bursts only at the end.</summary>
    public float timeBetweenBursts;

    /// <summary>It bursts once, not time after time.</summary>
    public bool burstsOnce;

    /// <summary>The rays follow its arms.</summary>
    public ArchimedesSpiralPoints? spiral;

    public string burstSfx = "battle/frozenOrb";

    private readonly List<Vector2> arm = [];
    private float timeToBurst;

    protected override void Prepare(IGunController gun) => timeToBurst = timeBetweenBursts;

    /// <summary>One that bursts at its end glides into its place.</summary>
    public override void SetUpMove(Ease ease = Ease.Linear) => base.SetUpMove(ease == Ease.Linear && timeBetweenBursts <= 0 ? Ease.OutCubic : ease);

    protected override void Fly(float delta)
    {
        base.Fly(delta);
        if (timeBetweenBursts <= 0 || state != State.move || (timeToBurst -= delta) > 0)
            return;
        timeToBurst += burstsOnce ? float.PositiveInfinity : timeBetweenBursts;
        ShotFrozenRay();
    }

    protected override void EndFlight()
    {
        if (burstSfx != "")
            AudioManager.PlaySound(burstSfx);
        ShotFrozenRay();
        base.EndFlight();
    }

    private void ShotFrozenRay()
    {
        float first = isCentred ? myCompass.Rotation + dDegree * (numFrozenRay - 1) / 2 : 0;
        var place = Object.Position;
        for (int i = 0; i < numFrozenRay; i++)
        {
            float heading = first - dDegree * i;
            var ray = Pools.Of(isBulletOfEnemy ? Constant.poolNameBulletsOfEnemy : Constant.poolNameBulletsOfPlayer)
                .Spawn<BulletController>(frozenRayPrefab, place, heading);
            ray.Install(this, place + Angles.Rotate(new(0, rangeShot), heading));
            ray.isBulletOfEnemy = isBulletOfEnemy;
            ray.bulletInfo.hasSetCritical = false;
            ray.speed = speedOfFrozenRay;
            if (spiral != null)
                ray.SetUpMoveWithPoints(Ease.Linear, spiral.GetSpiralPoints(place, 360f / numFrozenRay * i, arm));
            else if (shootsHoming)
                ray.SetUpFollow(null, heading);
            else
                ray.SetUpMove();
        }
    }
}

/// <summary>
/// Waits at its gun and answers every hostile touch: a ring of rays leaves it, the other shot ends, and it is away for a while.
/// </summary>
public class BulletIdleController : BulletController
{
    public Template subRayPrefab;
    public int numRay = 12;
    public float speedOfRay = 6;

    /// <summary>Seconds.</summary>
    public float respawnTime = 10;

    public float fadeTime = 0.5f;

    /// <summary>Grows in its place while it is away.</summary>
    public SceneObject glowRespawn;

    private float away;

    /// <summary>Nothing that it touches ends it.</summary>
    protected override void Prepare(IGunController gun) => bulletInfo.callbackSelfDestruction = null;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
    }

    protected override void OnContactEnter(Collider other)
    {
        if (away > 0 || !isInstalled || other.Object.Tag is Tags.Untagged or Constant.tagPet or Constant.tagBulletOfPlayer or Constant.tagExplosion)
            return;
        ShotRay();
        HitEffects.ShowHit(effectHit, bulletInfo.valueDetail.element, null, Object.Position, null);
        if (other.Owner<IBulletController>() is { bulletInfo: { canPenetrated: false, style: not IBulletInfo.BulletStyle.bubble, callbackSelfDestruction: { } end } } shot)
        {
            shot.Spend();
            end();
        }
        Leave();
    }

    protected override void OnFrame()
    {
        if (away <= 0)
            return;
        away -= Time.Delta;
        if (glowRespawn != null)
            glowRespawn.LocalScale = new(1 - away / respawnTime);
        if (away > 0)
            return;
        ComeBack();
        if (mySprite is not { } look)
            return;
        look.Color = look.Color with { A = 0 };
        Tween.Fade(look, 1, fadeTime);
    }

    public override void ResetData()
    {
        base.ResetData();
        ComeBack();
    }

    /// <summary>As strong as its gun is by now: it stays for a whole battle.</summary>
    private void ShotRay()
    {
        if (bulletInfo.whichGun is GunController gun && gun.Alive())
        {
            bulletInfo.valueDetail.Take(gun);
            bulletInfo.SetRatioDamage(gun.damageRatio);
        }
        for (int i = 0; i < numRay; i++)
        {
            var ray = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(subRayPrefab, Object.Position, 360 / numRay * i);
            ray.Install(this, Object.Position);
            ray.speed = speedOfRay;
            ray.SetUpFollow(null);
        }
    }

    private void Leave()
    {
        away = respawnTime;
        mySprite?.Enabled = false;
        bulletInfo.mainCollider.Enabled = false;
        if (glowRespawn == null)
            return;
        glowRespawn.LocalScale = Vector2.Zero;
        glowRespawn.Active = true;
        if (glowRespawn.Get<Sprite>() is { } glow)
            glow.Palette = Needed(mySprite).Palette;
    }

    private void ComeBack()
    {
        away = 0;
        mySprite?.Enabled = true;
        mySprite?.Color = mySprite.Color with { A = 1 };
        bulletInfo.mainCollider.Enabled = true;
        if (glowRespawn != null)
            glowRespawn.Active = false;
    }
}
