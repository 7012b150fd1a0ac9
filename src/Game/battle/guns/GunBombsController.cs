using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Its bombs circle it and then come down on a crosshair that hunts by itself. Guns of this kind on the same ship share the
/// crosshair of the first, and all their bombs burst as large as those of the strongest.
/// </summary>
public class GunBombsController : GunRingController
{
    /// <summary>The way to the mark bends aside by this share of its length, to the side from which the bomb comes.</summary>
    private const float Bend = 0.25f;

    public HuntingCrosshair crosshair;
    public float scaleExplosion = 1;

    private readonly List<GunBombsController> guns = [];
    private HuntingCrosshair shared;
    private BulletController? aimed;
    private float timeToLeave;
    private float scale;

    protected override void BeginTurn()
    {
        guns.Clear();
        whoShot?.Object.GetAllInChildren(guns);
        shared = guns.Count > 0 ? guns[0].crosshair : crosshair;
        aimed = null;
        scale = guns.Count > 0 ? guns.Max(static gun => gun.scaleExplosion) : scaleExplosion;
        base.BeginTurn();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        base.ShootBullet(wave, index, ease);
        if (Last is not { } bomb)
            return;
        bomb.explosionBonusCustomScale = scale;
        shared.Expect(bomb);
    }

    /// <summary>The crosshair flashes first.</summary>
    protected override bool MayLeave(BulletController? bomb)
    {
        if (aimed != bomb)
        {
            (aimed, timeToLeave) = (bomb, HuntingCrosshair.TimeToFlash);
            shared.Flash();
        }
        return (timeToLeave -= Time.Delta) <= 0;
    }

    protected override void Send(BulletController bomb)
    {
        aimed = null;
        var from = bomb.Object.Position;
        var to = shared.Strike(bomb);
        var way = to - from;
        var aside = new Vector2(way.Y, -way.X) * (from.X < Object.Position.X ? -Bend : Bend);
        // It hurts nobody on its way to the crosshair.
        bomb.bulletInfo.mainCollider.Enabled = false;
        bomb.SetDestination(to);
        bomb.OwnPath.Set([from, from + way / 2 + aside, to], SplineKind.Bezier);
        bomb.SetUpMoveWithSpline(Ease.InBack, bomb.OwnPath, canRotate: false);
    }
}

/// <summary>
/// Glides from enemy to enemy as long as there are bombs that want to come down on it. It flashes before one leaves for it,
/// and then stands still until that one has burst.
/// </summary>
public class HuntingCrosshair : CrosshairTargetController
{
    private const float Speed = 9;
    private const float Spin = 120;
    private const float TimeToSnap = 0.2f;
    private const float TimeOfFlash = 0.05f;
    private const int Flashes = 3;

    public const float TimeToFlash = TimeOfFlash * 2 * Flashes;

    public FindTargetController findTarget;

    /// <summary>The place where it rests when there is nobody.</summary>
    public Vector2 targetDefault = new(0, 2);

    private readonly List<Held<BulletController>> bombs = [];
    private Held<BulletController> struck;
    private Vector2 place;
    private float flashes;

    /// <summary>From now on it hunts for this one, too.</summary>
    public void Expect(BulletController bomb)
    {
        bombs.Add(new(bomb));
        if (Object.Active)
            return;
        place = targetDefault;
        Activate(true);
    }

    /// <summary>The place where the bomb will come down.</summary>
    public Vector2 Strike(BulletController bomb)
    {
        struck = new(bomb);
        return place;
    }

    /// <summary>A bomb is about to leave.</summary>
    public void Flash()
    {
        flashes = TimeToFlash;
        Tween.RotateLocal(Object, 90 * (MathF.Floor(Object.LocalRotation / 90) + 1), TimeToSnap);
        Tween.Sequence().Append(Tween.Fade(sprite, 0, TimeOfFlash)).Append(Tween.Fade(sprite, 1, TimeOfFlash)).Loop(Flashes).LinkTo(Object);
    }

    protected override void OnFrame()
    {
        bombs.RemoveAll(static bomb => bomb.Current is not { isInstalled: true });
        if (bombs.Count == 0)
        {
            Activate(false);
            return;
        }
        if (Time.Delta <= 0 || struck.Current is { isInstalled: true })
            return;
        if ((flashes -= Time.Delta) <= 0)
            Object.LocalRotation += Spin * Time.Delta;
        findTarget.SetUpAutoLockTarget();
        var way = (findTarget.targetLocked.IsThere() ? findTarget.targetLocked!.PlaceToHit() : targetDefault) - place;
        place += way * MathF.Min(1, Speed * Time.Delta / MathF.Max(way.Length(), 0.001f));
    }

    /// <summary>It hangs on the ship and keeps a place of its own.</summary>
    protected override void OnAfterFrame() => Object.Position = place;
}
