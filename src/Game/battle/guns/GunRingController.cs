using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Its bullets open into a ring that turns around it. They wait there until the time is up or somebody calls
/// <see cref="Release"/>, and then leave one after the other or all at once.
/// </summary>
public class GunRingController : GunController
{
    public enum Way
    {
        AtTarget,
        Upwards,
        Outwards,
    }

    public Way way;

    /// <summary>Units, and degrees a second.</summary>
    public float radius = 1;

    public float spin = 90;

    /// <summary>Those that follow circle further out, the other way round; 0 has one ring for all.</summary>
    public int mostInRing;

    /// <summary>Seconds in which the ring opens.</summary>
    public float timeToOpen = 0.5f;

    /// <summary>It unrolls from above to both sides, pair after pair, and turns only when all are in their places.</summary>
    public bool unrolls;

    /// <summary>Seconds that it holds them; negative until it is told. Such a ring has no second one beside it.</summary>
    public float delayTimeShot = 2;

    /// <summary>Seconds between two that leave; -1 spreads them over the time until the next ring is due.</summary>
    public float timeBetweenReleases;

    /// <summary>Whoever touches the ring is hurt.</summary>
    public bool hurtsWhileHeld;

    /// <summary>They come down on the target instead of passing through it.</summary>
    public bool landsOnTarget;

    /// <summary>Lies on the target as long as the ring is there.</summary>
    public CrosshairTargetController? aim;

    /// <summary>Multiple of the speed that they have once they leave.</summary>
    public float speedAtRelease = 1;

    /// <summary>
    /// Units: time after time the whole ring darts ahead so far and comes back, and hurts only on the way there. Such a ring
    /// stays and goes on in a silence.
    /// </summary>
    public float thrust;

    /// <summary>Units more, as long as its owner flies upwards.</summary>
    public float thrustAhead;

    /// <summary>
    /// Units to both sides of the middle, over which the places above the view lie to which they fly upwards. They leave away
    /// from there and come round.
    /// </summary>
    public float strays;

    /// <summary>Held, they do not turn with the ring.</summary>
    public bool keepsUpright;

    /// <summary>It turns the other way, and lets go to the other side.</summary>
    public bool isMirrored { get; set; }

    // Seconds of a thrust: it draws back, darts, holds and returns. A faster ship shortens all but the dart, which would leap over enemies.
    private const float TimeToDrawBack = 0.2f, TimeToDart = 0.2f, TimeToHold = 0.1f, TimeToReturn = 0.3f;
    private const float WayBack = 0.3f;

    /// <summary>Seconds, for each of those that unroll.</summary>
    private const float TimeToComeOut = 0.2f;

    /// <summary>Units.</summary>
    private const float AboveView = 2;

    /// <summary>Of the first one's radius.</summary>
    private const float WayToNextRing = 0.55f;

    /// <summary>Units a second by which it reaches further.</summary>
    private const float Stretches = 2;

    private readonly List<Held<BulletController>> ring = [];
    private float sinceThrust;
    private bool isOutdated;
    private float ahead;
    private float lastHeight;
    private float angle;
    private float age;
    private float toRelease;
    private bool isReleasing;
    private bool isComplete;

    /// <summary>The newest that it holds.</summary>
    protected BulletController? Last => ring.Count > 0 ? ring[^1].Current : null;

    /// <summary>In the ring's own time.</summary>
    private float EvenPause => MathF.Max(timeDelayToShot / attackSpeedMultiplier * OwnTime - timeToOpen - delayTimeShot, 0) / numerOfBulletPerWave;

    /// <summary>Those that it holds leave, and it can open the next ring.</summary>
    public void Release()
    {
        isReleasing = true;
        toRelease = 0;
        targetLocked = Target();
        aim?.SetTransformToFollow(targetLocked);
    }

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        Clear();
        aim?.Activate(false);
    }

    public override void PauseShot()
    {
        base.PauseShot();
        // A ring that has its time goes on, like any shot that is out. One that turns as long as its owner fires ends here.
        if (thrust <= 0 && delayTimeShot < 0)
            Clear();
    }

    public override void ResumeShot()
    {
        base.ResumeShot();
        Renew();
    }

    public override void ResetData()
    {
        Clear();
        base.ResetData();
        isReleasing = false;
    }

    /// <summary>Rings can last for a whole battle. One that grinds all the time does as much more as it turns faster.</summary>
    public override void SetInfoAgain()
    {
        bool grinds = hurtsWhileHeld && delayTimeShot < 0;
        foreach (var held in ring)
        {
            if (held.Current is { } bullet)
                bullet.bulletInfo.valueDetail.damageBasic = currentDamageOfBullet * damageRatio * (grinds ? Turning : 1);
        }
    }

    protected override bool IsReadyForBullet() => base.IsReadyForBullet() && (ring.Count == 0 || !isReleasing && !isComplete);

    /// <summary>The old ring gives way to the next one at once. If it is one that is let go, all that it holds leave.</summary>
    protected override void LevelChanged()
    {
        if (thrust <= 0 && delayTimeShot >= 0 && Object.ActiveInScene)
        {
            Release();
            while (ring.Count > 0)
                LetGo();
        }
        else if (thrust <= 0)
            Clear();
        isOutdated = true;
        Renew();
    }

    private void Renew()
    {
        if (!isOutdated || currentState != State.shot || !canShot || !Object.ActiveInScene)
            return;
        base.SetUpStopShot();
        SetUpShot();
    }

    /// <summary>Nobody would turn or release them any more.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
        aim?.Activate(false);
    }

    /// <summary>What it holds still leaves.</summary>
    protected override void RunOut() => base.SetUpStopShot();

    protected override void EndTurn() => isComplete = true;

    /// <summary>A ring that thrusts stays.</summary>
    protected override int BulletsInWave(int wave) => thrust > 0 && ring.Count > 0 ? 0 : base.BulletsInWave(wave);

    protected override void BeginTurn()
    {
        bool isNew = isOutdated;
        isOutdated = false;
        if (thrust > 0)
        {
            if (isNew || ring.Count < numerOfBulletPerWave)
                Clear();
            return;
        }
        // A ring that is still there when the next one is due goes first.
        if (ring.Count > 0 && delayTimeShot >= 0)
            Release();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (index == 0)
            BeginRing();
        var bullet = CreateBullet(index, Object.Position, Object.Rotation);
        if (bullet.bulletInfo.mainCollider is { } collider)
            collider.Enabled = hurtsWhileHeld;
        ring.Add(new(bullet));
        SetInfoAgain();
    }

    protected override void OnAfterFrame()
    {
        if (ring.Count == 0 || Time.Delta <= 0)
            return;
        age += Time.Delta * OwnTime;
        if (!unrolls || age > timeToOpen)
            angle += spin * Turning * Time.Delta;
        var dart = thrust > 0 ? new Vector2(0, Thrust()) : default;
        for (int i = ring.Count - 1; i >= 0; i--)
        {
            if (ring[i].Current is not { isInstalled: true } bullet)
            {
                ring.RemoveAt(i);
                continue;
            }
            float at = PlaceInRing(bullet.indexOfBullet, out float far);
            if (isMirrored)
                at = 180 - at;
            bullet.Object.Position = Object.Position + Angles.Direction(at) * far + dart;
            bullet.myCompass.Rotation = thrust > 0 || keepsUpright ? 0 : at - 90;
        }
        if (!isReleasing && thrust <= 0 && delayTimeShot >= 0 && age >= timeToOpen + delayTimeShot)
            Release();
        if (!isReleasing)
            return;
        toRelease -= Time.Delta * OwnTime;
        while (toRelease <= 0 && ring.Count > 0 && MayLeave(ring[0].Current))
        {
            toRelease += timeBetweenReleases < 0 ? EvenPause : timeBetweenReleases;
            LetGo();
        }
    }

    /// <summary>Who shoots faster also turns it faster.</summary>
    private float Turning => attackSpeedMultiplier * Haste;

    /// <summary>It also opens and lets go faster. Those of enemies keep to the clock.</summary>
    private float OwnTime => isGunOfEnemy ? 1 : Turning;

    /// <summary>In degrees and units around the gun.</summary>
    private float PlaceInRing(int index, out float far)
    {
        int most = mostInRing > 0 ? mostInRing : numerOfBulletPerWave;
        int ring = index / most;
        far = radius * (1 + WayToNextRing * ring);
        float step = 360f / Math.Min(most, numerOfBulletPerWave - ring * most), place = step * (index % most);
        if (unrolls)
            return 90 + angle + Unroll(Angles.Difference(0, place + step / 2), ref far);
        far *= Open(age, timeToOpen);
        // One alone thrusts from straight ahead of its owner, and not from beside it.
        if (thrust > 0 && numerOfBulletPerWave == 1)
            place = 90;
        return (ring % 2 == 0 ? angle : -angle) + place;
    }

    private static float Open(float since, float time) => Ease.OutBack.At(Math.Clamp(since / MathF.Max(time, 0.01f), 0, 1));

    /// <summary>Those with the longest way leave first, so that all arrive together.</summary>
    private float Unroll(float way, ref float far)
    {
        float late = timeToOpen * (1 - MathF.Abs(way) / 180);
        far *= Open(age - late, TimeToComeOut);
        return way * Math.Clamp((age - late) / (timeToOpen - late), 0, 1);
    }

    /// <summary>How far the ring is ahead of its place now.</summary>
    private float Thrust()
    {
        float height = Object.Position.Y;
        float change = height > lastHeight ? Stretches : -Stretches;
        (ahead, lastHeight) = (Math.Clamp(ahead + change * Time.Delta, 0, thrustAhead), height);
        float pace = timeDelayToShot / attackSpeedMultiplier;
        if ((sinceThrust += Time.Delta) >= pace)
        {
            sinceThrust = 0;
            if (sfxShot != null)
                AudioManager.PlaySound(sfxShot);
        }
        float haste = Math.Clamp((pace - TimeToDart) / (TimeToDrawBack + TimeToHold + TimeToReturn), 0.1f, 1);
        float dart = TimeToDrawBack * haste, end = dart + TimeToDart, back = end + TimeToHold * haste;
        bool hurts = sinceThrust >= dart && sinceThrust < back;
        foreach (var held in ring)
        {
            if (held.Current?.bulletInfo.mainCollider is { } collider && collider.Enabled != hurts)
                collider.Enabled = hurts;
        }
        float reach = thrust + ahead;
        return sinceThrust <= 0 ? 0
            : sinceThrust < dart ? -WayBack * Ease.OutSine.At(sinceThrust / dart)
            : sinceThrust < end ? float.Lerp(-WayBack, reach, (sinceThrust - dart) / TimeToDart)
            : sinceThrust < back ? reach
            : reach * (1 - Ease.InOutSine.At(MathF.Min((sinceThrust - back) / (TimeToReturn * haste), 1)));
    }

    private void BeginRing()
    {
        (age, angle, sinceThrust, isReleasing, isComplete) = (0, 0, -timeToOpen, false, false);
        if (aim == null || !(targetLocked = Target()).IsThere())
            return;
        aim.SetTransformToFollow(targetLocked);
        aim.Activate(true);
    }

    private void Clear()
    {
        foreach (var held in ring)
            held.Current?.SelfDestruction();
        ring.Clear();
    }

    private void LetGo()
    {
        if (ring[0].Current is { } bullet)
        {
            bullet.speed *= speedAtRelease;
            if (bullet.bulletInfo.mainCollider is { } collider)
                collider.Enabled = true;
            Send(bullet);
        }
        ring.RemoveAt(0);
        if (ring.Count == 0)
            aim?.Activate(false);
    }

    /// <summary>Its time has come; until it may, it stays in the ring.</summary>
    protected virtual bool MayLeave(BulletController? next) => true;

    /// <summary>It leaves the ring.</summary>
    protected virtual void Send(BulletController bullet)
    {
        var place = bullet.Object.Position;
        var direction = way switch
        {
            Way.AtTarget when targetLocked.IsThere() => targetLocked.PlaceToHit() - place,
            Way.Outwards => place - Object.Position,
            Way.Upwards when strays > 0 => new Vector2(World.Random.Range(-strays, strays), View.Height / 2 + AboveView) - place,
            _ => isGunOfEnemy ? -Vector2.UnitY : Vector2.UnitY,
        };
        float heading = Angles.Of(direction) - 90;
        if (strays > 0)
        {
            // Not quite away: it comes round on the side on which it stays in view.
            bullet.myCompass.Rotation = heading + (place.X < 0 ? 181 : 179);
            bullet.SetUpFollowPlace(place + direction);
            return;
        }
        bullet.myCompass.Rotation = heading;
        bullet.SetDestination(place + (landsOnTarget && way == Way.AtTarget ? direction : Angles.Rotate(new(0, currentRangeShot), heading)));
        bullet.SetUpMove();
    }
}
