/*
 * Times shots behind a visible aim or glow. DroneAims and DroneChangesElement are run by
 * DroneBehaviour: Begin and End lead to Started and Stopped, and between them OnFrame does the
 * work, counting left down to the next step. DroneAims casts a ray upward, keeps the enemy it
 * finds and hands it to the gun. DroneChangesElement goes round through rest, glow and burst and
 * rewrites the gun's status effects. AimedLauncherController is a gun itself: it puts a routine
 * before its blast, during which line and mark show the destination.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Points a line of light straight ahead. Whom it meets stays its target as long as he is there: the gun fires at him, or
/// everything that it has in the air turns to him.
/// </summary>
public class DroneAims : DroneBehaviour
{
    private const float BeyondView = 1;
    private const float TimeToFade = 0.2f;

    public Line line;

    /// <summary>Shown on the target.</summary>
    public SceneObject mark;

    public bool steers;

    private readonly RayHit[] met = new RayHit[16];
    private SceneObject? target;
    private int lifeOfTarget;
    private Vector2 end;
    private float left;

    public override bool HoldsGun => !steers;

    /// <summary>
    /// LifeNumber is compared with the one noted in Find, so an object that is on the field again
    /// in another life does not pass for the old target.
    /// </summary>
    private bool HasTarget => FindTargetController.IsOnField(target) && target.LifeNumber == lifeOfTarget;

    public override void GunInstalled()
    {
        gun.canAddBulletToSaveList = steers;
        if (!steers && gun is GunController launcher)
            launcher.numberOfShot = 1;
    }

    /// <summary>Whoever only steers goes on firing, blind.</summary>
    public override void Silenced()
    {
        if (steers)
            gun.ResumeShot();
    }

    protected override void OnCreated() => Fade(-1);

    /// <summary>
    /// The line grows out of the drone, and with left at 0 the first target is fired at without a
    /// wait.
    /// </summary>
    protected override void Started() => (target, end, left) = (null, drone.Object.Position, 0);

    protected override void Stopped() => target = null;

    protected override void OnFrame()
    {
        // Runs on through silence and pause, so that time counts towards the next shot.
        left -= Time.Delta;
        // A negative duration turns the same step into fading out: a frame of 0.02 seconds moves
        // alpha by 0.1 up or down.
        Fade(Time.Delta / (CanAct ? TimeToFade : -TimeToFade));
        // This can only hide the mark; it is shown again further down, once a target is confirmed.
        mark.Active &= CanAct;
        if (!CanAct || gun is not GunController launcher)
            return;
        float top = Constant.SizeOfCamera().Y / 2 + BeyondView;
        if (!HasTarget)
            Find(top);
        // Without a target the end covers half of the remaining way each frame: towards a height
        // of 8 it goes from 0 to 4, 6, 7. With one it jumps there at once.
        end = HasTarget ? target!.PlaceToHit() : Vector2.Lerp(end, new(drone.Object.Position.X, top), 0.5f);
        line.Set(drone.Object.Position, end);
        mark.Active = HasTarget;
        if (!HasTarget)
            return;
        mark.Position = end;
        if (steers)
            launcher.ChangeCurrentTarget(target);
        else if (left <= 0)
        {
            left = launcher.timeDelayToShot;
            launcher.SetTarget(target);
            launcher.SetUpShot();
        }
    }

    private void Find(float top)
    {
        var from = drone.Object.Position;
        // The length shrinks as the drone climbs, so the ray ends at the same height wherever it
        // starts.
        int count = Contacts.Ray(from, Vector2.UnitY, top - from.Y, World.Layers.Mask(BattleLayers.Enemy), met);
        target = null;
        // It shines past what nobody aims at: shells, bombs.
        for (int i = 0; i < count && target == null; i++)
        {
            if (met[i].Collider.Owner<IEnemyController>() is { IsTarget: true } enemy && FindTargetController.IsOnField(enemy.Object))
                target = enemy.Object;
        }
        lifeOfTarget = target?.LifeNumber ?? 0;
    }

    private void Fade(float by)
    {
        line.Color = line.Color with { A = Math.Clamp(line.Color.A + by, 0, 1) };
        line.Enabled = line.Color.A > 0;
    }
}

/// <summary>Shows for a moment where its blast will be.</summary>
public class AimedLauncherController : ExplosionLauncherController
{
    public Line line;

    /// <summary>Shown on the target.</summary>
    public Sprite mark;

    public float aimLineDuration = 0.2f;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        base.Install(host, levelOfBullet, gunInfo);
        mark.Palette = currentElementOfBullet.Palette();
        line.Picture = line.Picture!.In(mark.Palette);
    }

    protected override void CreateExplosion(Vector2 position, Vector2 destination) => StartRoutine(Aim(position, destination));

    protected override void OnCreated()
    {
        base.OnCreated();
        Show(false);
    }

    public override void ResetData()
    {
        base.ResetData();
        // Skipped while the line is not created yet; OnCreated hides both anyway.
        if (line.IsCreated)
            Show(false);
    }

    /// <summary>
    /// The line's start follows the gun while its end stays put, and the blast gets the position
    /// handed in at the beginning. With 0.2 seconds and frames of 0.06 it shows for four frames; a
    /// duration of 0 skips the loop and the wait.
    /// </summary>
    private System.Collections.IEnumerator Aim(Vector2 position, Vector2 destination)
    {
        Show(true);
        for (float left = aimLineDuration; left > 0; left -= Time.Delta)
        {
            line.Set(Object.Position, destination);
            mark.Object.Position = destination;
            yield return null;
        }
        Show(false);
        base.CreateExplosion(position, destination);
    }

    private void Show(bool isShown) => line.Enabled = mark.Object.Active = isShown;
}

/// <summary>Its beam gathers, glows, burns, and after some bursts takes the next element, with what that does.</summary>
public class DroneChangesElement : DroneBehaviour
{
    public float timeShowEnergy = 0.5f;
    public float timeShotDuration = 1.5f;

    /// <summary>Bursts of each element.</summary>
    public int timeShotToChangeElement = 2;

    /// <summary>Shown while it glows.</summary>
    public Sprite energy;

    private float left;
    private int bursts;
    private bool isGlowing;
    private bool isBurning;

    public override bool HoldsGun => true;

    public override void Armed() => Take(gun.currentElementOfBullet);

    protected override void OnCreated() => energy.Enabled = false;

    protected override void Started()
    {
        bursts = 0;
        BeginAnew();
        // Stopped takes this off again; otherwise a second start would subscribe twice.
        GamePlayManager.Current.callbackManager.callbackChangeStage += BeginAnew;
    }

    protected override void Stopped()
    {
        energy.Enabled = false;
        if (Battle is { } battle)
            battle.callbackManager.callbackChangeStage -= BeginAnew;
    }

    /// <summary>
    /// The countdown is the last test, so left stands still whenever an earlier one holds. A
    /// silence during rest or burst does not stop it.
    /// </summary>
    protected override void OnFrame()
    {
        // A silence holds the glow, a change of stage everything.
        if (!IsAtWork || drone.isPause || GamePlayManager.Current.waveManager?.currentState == WaveManager.State.ChangeStage || isGlowing && drone.isSilent || (left -= Time.Delta) > 0)
            return;
        if (isBurning)
        {
            gun.SetUpStopShot();
            (isBurning, left) = (false, gun.timeDelayToShot);
        }
        else if (isGlowing)
        {
            ((GunLaserController)gun).SetupShotNow();
            (isGlowing, isBurning, left) = (false, true, timeShotDuration);
        }
        else
        {
            // Counted when a glow begins, so the glow already has the new colours. With 2, the
            // third glow finds 3 > 2, takes the next element and counts as its first.
            if (++bursts > timeShotToChangeElement)
            {
                bursts = 1;
                Take(gun.currentElementOfBullet.Next());
            }
            (isGlowing, left) = (true, timeShowEnergy);
            energy.Palette = gun.currentElementOfBullet.Palette();
        }
        energy.Enabled = isGlowing;
    }

    /// <summary>
    /// Leaves bursts alone: a glow or burst that is cut off still counts for its element.
    /// </summary>
    private void BeginAnew()
    {
        gun.SetUpStopShot();
        (isGlowing, isBurning, left) = (false, false, gun.timeDelayToShot);
        energy.Enabled = false;
    }

    private void Take(ICharacterController.Element element)
    {
        gun.currentElementOfBullet = element;
        // Each case below sets only its own three values, so those of the element before must be
        // cleared first.
        gun.ResetBasicStatusEffect();
        switch (element)
        {
            case ICharacterController.Element.fire or ICharacterController.Element.unknown:
                (gun.basicBurnChance, gun.basicTimeBurn, gun.basicPercentDamageBonusWhenBurn) = (100, 1, 15);
                break;
            case ICharacterController.Element.water:
                (gun.basicSlowChance, gun.basicTimeSlow, gun.basicPercentSpeedSlow) = (100, 1, 40);
                break;
            // Poison is taken from basicDamage, 2 for a damage of 500, which is why Armed calls
            // this again at each level.
            default:
                (gun.basicPoisonChance, gun.basicTimePoison, gun.basicDamagePoison) = (100, 2, gun.basicDamage * 0.004f);
                break;
        }
    }
}
