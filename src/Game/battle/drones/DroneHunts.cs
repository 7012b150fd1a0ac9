using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leaves its place, flies to an enemy and bites him until he is gone. Without anybody left, or when the battle is over, it comes home.</summary>
public class DroneBites : DroneBehaviour
{
    /// <summary>Below its victim.</summary>
    private const float Distance = 0.5f;

    private const float Near = 2;

    /// <summary>Units from there within which its teeth meet.</summary>
    private const float Reach = 0.3f;

    // Units a second.
    public float speedPush = 9;
    public float speedComeback = 8;

    private float left;

    public override bool HoldsGun => true;

    protected override void Started()
    {
        left = 0;
        gun.currentState = IGunController.State.shot;
    }

    protected override void Stopped() => drone.canFollow = true;

    protected override void OnFrame()
    {
        if (!IsAtWork || drone.isPause || gun is not SlashLauncher jaws)
            return;
        left -= Time.Delta;
        // A silence does not stop teeth.
        jaws.canShot = true;
        if (!GamePlayManager.Current.IsEnding && jaws.findTargetController?.targetLocked is { } target && target.IsThere())
            Hunt(jaws, target);
        else if (!drone.canFollow)
            FlyHome(speedComeback);
    }

    private void Hunt(SlashLauncher jaws, SceneObject target)
    {
        drone.canFollow = false;
        var way = target.PlaceToHit() - new Vector2(0, Distance) - drone.Object.Position;
        float length = way.Length();
        drone.Object.Position += length <= Near
            ? way * Math.Clamp(drone.speedFollow * Time.Delta, 0, 1)
            : way * (speedPush * Time.Delta / length);
        if (length > Reach || left > 0 || !CheckLogicGamePlay.CanAttack(jaws))
            return;
        left = jaws.timeDelayToShot / jaws.attackSpeedMultiplier;
        jaws.Strike(target);
        drone.myAnimator.Play("Attack");
    }
}

/// <summary>Keeps its place and cuts everybody who comes into its reach, all of them at once.</summary>
public class DroneSlashes : DroneBehaviour
{
    /// <summary>The stroke over its reach.</summary>
    public Sprite stroke;

    public string sfx = "";

    private readonly EnemiesInside inside = new();
    private float left;

    public override bool HoldsGun => true;

    /// <summary>On the right of the ship it is the mirror image of its brother.</summary>
    public override void GunInstalled() => drone.Object.LocalScale = new(drone.IsRightPet ? -1 : 1, 1);

    protected override void Started()
    {
        (left, stroke.Color) = (0, stroke.Color with { A = 0 });
        gun.currentState = IGunController.State.shot;
        gun.canShot = true;
    }

    protected override void OnFrame()
    {
        left -= Time.Delta;
        if (!CanAct || left > 0 || gun is not SlashLauncher blade || !CheckLogicGamePlay.CanAttack(blade))
            return;
        var struck = inside.Fighting();
        if (struck.Count == 0)
            return;
        left = blade.timeDelayToShot / blade.attackSpeedMultiplier;
        foreach (var enemy in struck)
            blade.ShotAtTarget(enemy.Object);
        drone.myAnimator.Play("Attack");
        stroke.Palette = drone.element.Palette();
        stroke.Color = stroke.Color with { A = 1 };
        Tween.Fade(stroke, 0, 0.2f);
        if (sfx != "")
            AudioManager.PlaySound(sfx);
    }

    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag == Constant.tagEnemy && other.Owner<IEnemyController>() is { } enemy)
            inside.Add(enemy);
    }

    protected override void OnContactExit(Collider other)
    {
        if (other.Owner<IEnemyController>() is { } enemy)
            inside.Remove(enemy);
    }
}

/// <summary>A tap sends it off. One that comes too early counts as soon as it has rested.</summary>
public class DroneRamsOnTap : DroneBehaviour
{
    /// <summary>Swings on the drone and says where it will ram; without one it finds its way.</summary>
    public SceneObject? needle;

    /// <summary>The rose around the needle. Both are away while the drone is.</summary>
    public SceneObject? compass;

    /// <summary>Degrees to either side.</summary>
    public float swing = 15;

    /// <summary>Degrees a second.</summary>
    public float speedOfSwing = 50;

    private bool isCalled;
    private float left;

    public override bool HoldsGun => true;

    /// <summary>On its place, and not about to leave it.</summary>
    private bool IsHome => drone.canFollow && gun.currentState != IGunController.State.shot;

    /// <summary>The clock turns all needles of a squad alike.</summary>
    private float Heading => MathF.Abs((float)(Time.Now * speedOfSwing % (4 * swing)) - 2 * swing) - swing;

    public override void GunInstalled()
    {
        if (gun is ButtController ram)
            (ram.numberOfShot, ram.pushAtTarget) = (1, needle == null);
    }

    protected override void Started() => (isCalled, left) = (false, 0);

    protected override void Tapped(Vector2 place) => isCalled |= CanAct && IsHome;

    protected override void OnFrame()
    {
        left -= Time.Delta;
        if (needle != null)
            (Needed(compass).Active, needle.LocalRotation) = (drone.canFollow, Heading);
        if (!isCalled || !CanAct || left > 0 || !IsHome)
            return;
        (isCalled, left) = (false, gun.timeDelayToShot / gun.attackSpeedMultiplier);
        if (needle != null)
            drone.Object.Rotation = needle.LocalRotation;
        gun.SetUpShot();
    }
}

/// <summary>Pressed and let go on a drone of its kind, its gun stays with the element that it fires, or goes on.</summary>
public class DroneKeepsElement : DroneBehaviour
{
    /// <summary>Units around their bodies.</summary>
    public float touchRadius = 0.2f;

    private bool isPressed;

    protected override void OnFrame()
    {
        foreach (var pointer in World.Get<Input>().Pointers)
        {
            if (pointer.Number != 0)
                continue;
            if (pointer.IsNew)
                isPressed = IsOnDrone(pointer.Position);
            if (pointer.IsReleased && isPressed && IsOnDrone(pointer.Position))
                (gun as OddsGunNormalController)?.LockGun();
        }
    }

    private bool IsOnDrone(Vector2 place) => drone.host?.myPets.Exists(pet =>
        pet.petDetail?.petType == drone.petDetail!.petType && Vector2.Distance(place, pet.Object.Position) <= touchRadius + pet.bodyCharInfo.bodySize.X / 2) == true;
}
