using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place to which a bullet goes first.</summary>
public class AnchorPointToStartPursue
{
    /// <summary>From the gun.</summary>
    public Vector2 point;

    /// <summary>Degrees in which it goes on, 0 is up.</summary>
    public float rotation;

    public RandomValue localPosRandomX = new();
    public RandomValue localPosRandomY = new();
}

/// <summary>Throws a bullet to each of its anchors; there they wait, and then go after the target or on.</summary>
public class GunSpreadAndPursueController : GunController
{
    public List<AnchorPointToStartPursue> anchorPoints = [];

    /// <summary>Anchor of the last one, if their number is odd.</summary>
    public AnchorPointToStartPursue? middle;

    /// <summary>Seconds at the anchor.</summary>
    public float timeDelayToPursue = 0.5f;

    /// <summary>Seconds of the way there.</summary>
    public float timeToAnchor = 0.4f;

    /// <summary>Seconds between two of them, for a gun as fast as its table says.</summary>
    public float dTime;

    public bool isPursue;

    protected override float TimeBetweenBullets => GunValue is { atkSpeed: > 0 and var usual } && basicAttackSpeed > 0 ? dTime * usual / basicAttackSpeed : dTime;

    /// <summary>With levels, the first anchors of the list.</summary>
    protected override int BulletsInWave(int wave) => listLevel.Count > 0 ? Math.Min(numerOfBulletPerWave, anchorPoints.Count) : anchorPoints.Count;

    protected override void BeginTurn() => targetLocked = Target();

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (index > 0 && dTime > 0)
            ShowShot();
        var anchor = middle != null && index % 2 == 0 && index == BulletsInWave(wave) - 1 ? middle : anchorPoints[index];
        var bullet = CreateBullet(index, Object.Position, anchor.rotation);
        bullet.timeMoveToFirstPoint = timeToAnchor;
        var first = Object.Position + anchor.point + new Vector2(anchor.localPosRandomX.Random(), anchor.localPosRandomY.Random());
        bullet.SetUpMoveToFirstPointAndShot(
            first, timeDelayToPursue / speedOfBulletMultiplierByLevel, currentRangeShot, anchor.rotation, orientate, isPursue, targetLocked, Ease.OutCirc, ease);
    }
}

/// <summary>Sends a bullet along each of its ways, which begin at the gun.</summary>
public class GunWithPointsController : GunController
{
    /// <summary>Anchors of smooth ways, from the gun.</summary>
    public List<List<Vector2>> listBezier = [];

    /// <summary>Each way has a mirror image.</summary>
    public bool flip;

    protected override int BulletsInWave(int wave) => listBezier.Count * (flip ? 2 : 1);

    /// <summary>The ways leave from where the gun is now; bullets under way keep theirs.</summary>
    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        var anchors = listBezier[flip ? index / 2 : index];
        var side = new Vector2(flip && index % 2 == 1 ? -1 : 1, 1);
        var bullet = CreateBullet(index, Object.Position, Object.Rotation);
        bullet.Object.LocalScale *= side;
        Span<Vector2> points = stackalloc Vector2[anchors.Count + 1];
        points[0] = Object.Position;
        for (int i = 0; i < anchors.Count; i++)
            points[i + 1] = Object.Position + Angles.Rotate(anchors[i] * side, Object.Rotation);
        var way = bullet.OwnPath;
        way.Set(points, SplineKind.Bezier);
        bullet.SetUpMoveWithSpline(ease, way, canRotate: true);
    }
}

/// <summary>A mortar: one shell after the other comes down on each mark of its level, wherever the enemies are.</summary>
public class GunMortarController : GunController
{
    /// <summary>Seconds between two shells.</summary>
    public float dTime = 0.03f;

    /// <summary>Degrees at which it throws them; 0 sends them off at the speed of its bullets.</summary>
    public float angle;

    protected override float TimeBetweenBullets => dTime;

    protected override int BulletsInWave(int wave) => StepOfLevel?.marks.Count ?? 0;

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        // A level that came in the middle of a turn may have fewer.
        if (StepOfLevel == null || index >= StepOfLevel.marks.Count)
            return;
        var bullet = CreateBullet(index, Object.Position, Object.Rotation);
        var mark = Object.Position + Angles.Rotate(StepOfLevel.marks[index], Object.Rotation);
        if (angle > 0 && bullet is BulletBombController shell)
        {
            shell.StartThrowingProjectile(Object.Position, mark, angle, 2);
            return;
        }
        bullet.SetDestination(mark);
        bullet.SetUpMove(ease);
    }
}

/// <summary>Each bullet of its sweep leaves from a holder of its own, in the holder's direction.</summary>
public class GunHoldersController : GunController
{
    public List<SceneObject> listBulletHolder = [];

    /// <summary>Seconds between two of them.</summary>
    public float delayTime = 0.05f;

    /// <summary>The sound of the shot comes again with every so manieth; 0 only with the first.</summary>
    public int bulletsPerSound;

    protected override float TimeBetweenBullets => delayTime;

    protected override int BulletsInWave(int wave) => listBulletHolder.Count;

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (bulletsPerSound > 0 && index > 0 && index % bulletsPerSound == 0 && sfxShot != null)
            AudioManager.PlaySound(sfxShot);
        var holder = listBulletHolder[index];
        CreateBullet(index, holder.Position, holder.Rotation).SetUpMove(ease);
    }
}

/// <summary>Shows a shield for some seconds each turn. What it stops and hurts lies on the shield.</summary>
public class GunShieldController : GunController
{
    public SceneObject shield;
    public float lifeTime = 2;

    /// <summary>Units a second by which it moves ahead meanwhile.</summary>
    public float drift;

    /// <summary>Seconds in which it opens and closes.</summary>
    private const float TimeToOpen = 0.1f;

    private readonly List<BulletController> parts = [];
    private Vector2 place;
    private float left;

    protected override bool IsReadyToShoot => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        place = shield.LocalPosition;
    }

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        Hide();
    }

    public override void ResetData()
    {
        base.ResetData();
        Hide();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Hide();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        left = lifeTime;
        shield.LocalPosition = place;
        shield.LocalScale = Vector2.Zero;
        shield.Active = true;
        foreach (var part in Parts())
        {
            part.ResetData();
            part.Install(this, part.Object.Position);
            part.bulletInfo.SetRatioDamage(damageRatio);
            part.isBulletOfEnemy = isGunOfEnemy;
        }
    }

    protected override void OnFrame()
    {
        if (left <= 0)
            return;
        shield.LocalPosition += new Vector2(0, drift * Time.Delta);
        if ((left -= Time.Delta) <= 0)
            Hide();
        else
            shield.LocalScale = new(Math.Clamp(MathF.Min(left, lifeTime - left) / TimeToOpen, 0, 1));
    }

    private void Hide()
    {
        left = 0;
        if (shield != null)
            shield.Active = false;
    }

    private List<BulletController> Parts()
    {
        parts.Clear();
        shield.GetAllInChildren(parts);
        return parts;
    }
}

/// <summary>Hangs on a gun and shows how much of the wait for its next turn is over.</summary>
public class GunWaitBar : Component
{
    public Sprite fill;

    private GunController? gun;

    protected override void OnStarted() => gun = Object.Parent!.Get<GunController>();

    protected override void OnFrame() => fill.FillAmount = gun!.ShareOfWait;
}
